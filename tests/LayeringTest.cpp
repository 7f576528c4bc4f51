#include <filesystem>
#include <fstream>
#include <regex>

#include <gmock/gmock.h>

namespace {

namespace fs = std::filesystem;

const fs::path Root = TK_SOURCE_DIR;

// The folders of the program as the build lists them, lowest first.
std::vector<std::string> ReadFolders() {
    std::vector<std::string> folders;
    std::ifstream build(Root / "CMakeLists.txt");
    for (std::string line; std::getline(build, line);)
        if (line.starts_with("tk_folder(")) folders.push_back(line.substr(10, line.find_first_of(" )") - 10));
    return folders;
}

// Where the folder of a file stands in the list.
size_t PlaceOf(const std::string& file, const std::vector<std::string>& folders) {
    return size_t(std::ranges::find_if(folders, [&](const auto& folder) { return file.starts_with(folder + "/"); }) -
                  folders.begin());
}

// What stands between the quotes or brackets of an #include line.
std::string IncludedBy(const std::string& line) {
    if (!line.starts_with("#include ") || line.size() < 11) return {};
    return line.substr(10, line.find_first_of("\">", 10) - 10);
}

TEST(Layering, AFolderIncludesOnlyWhatStandsAboveIt) {
    const auto folders = ReadFolders();
    ASSERT_THAT(folders, testing::Contains("src/platform"));
    std::vector<std::string> faults;
    for (const char* top : {"src", "server"}) {
        for (const auto& entry : fs::recursive_directory_iterator(Root / top)) {
            const std::string file = entry.path().lexically_relative(Root);
            const bool mayUseTheScreen = file.starts_with("src/platform/") && file.ends_with(".cpp");
            std::ifstream text(entry.path());
            for (std::string line; std::getline(text, line);) {
                const std::string included = IncludedBy(line);
                const size_t place = std::min(PlaceOf("src/" + included, folders), PlaceOf(included, folders));
                const bool isOurs = place < folders.size();
                const bool isOfTheScreen = included.starts_with("SDL") || included.starts_with("X11/");
                if ((isOurs && place > PlaceOf(file, folders)) || (isOfTheScreen && !mayUseTheScreen))
                    faults.push_back(file + " includes " + included);
            }
        }
    }
    EXPECT_THAT(faults, testing::IsEmpty());
}

// What the unnamed namespaces of a file declare: constants and types by their names, functions with their parameters.
std::vector<std::string> NamesOfItsOwn(const fs::path& file) {
    static const std::regex type(R"(^(?:template.*> )?(?:struct|class|enum class|enum|using) (\w+))");
    static const std::regex other(R"(^[\w:<>,&* ]*?[ &*](\w+(?:\(.*)?)(?: = |\{|;|\[| \{|$).*)");
    std::vector<std::string> names;
    bool isUnnamed = false;
    std::ifstream text(file);
    for (std::string line; std::getline(text, line);) {
        if (line == "namespace {" || line == "}  // namespace") isUnnamed = line == "namespace {";
        std::smatch name;
        const bool isDeclaration = isUnnamed && !line.empty() && std::isalpha(line.front());
        if (isDeclaration && (std::regex_search(line, name, type) || std::regex_match(line, name, other)))
            names.push_back(name[1]);
    }
    return names;
}

// The game is built from some files of a folder at once: an equal name in two of them compiles until they are
// neighbours.
TEST(Layering, FilesOfAFolderShareNoNames) {
    std::map<std::pair<std::string, std::string>, std::string> owners;  // by folder and name
    std::vector<std::string> faults;
    for (const auto& folder : ReadFolders()) {
        for (const auto& entry : fs::recursive_directory_iterator(Root / folder)) {
            if (entry.path().extension() != ".cpp" || entry.path().filename() == "main.cpp") continue;
            const std::string file = entry.path().lexically_relative(Root);
            for (const auto& name : NamesOfItsOwn(entry.path())) {
                const auto& owner = owners.try_emplace({folder, name}, file).first->second;
                if (owner != file) faults.push_back(name + " is declared in " + owner + " and " + file);
            }
        }
    }
    EXPECT_THAT(faults, testing::IsEmpty());
}

}  // namespace
