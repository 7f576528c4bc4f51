# One compiler, one set of warnings. g++ 12 frees coroutine frames twice, so it is refused here and not at run time.
if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
    message(FATAL_ERROR "The game is built with clang 19 or later (found ${CMAKE_CXX_COMPILER_ID} "
                        "${CMAKE_CXX_COMPILER_VERSION}). Run ./play or ./check, or use a CMake preset.")
endif()

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)

add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers -pthread -fno-omit-frame-pointer)
# std::stable_sort of Debian's standard library calls something that it has itself marked as deprecated.
add_compile_options(-Wno-deprecated-declarations)
add_link_options(-fuse-ld=lld-19 -pthread)

if(TK_SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -O1 -gline-tables-only)
    add_link_options(-fsanitize=address,undefined)
endif()

if(TK_FUZZ)
    add_compile_options(-fsanitize=fuzzer-no-link)
endif()

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
        CCACHE_SLOPPINESS=pch_defines,time_macros CCACHE_PCH_EXTSUM=1 ${CCACHE})
    add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
endif()
