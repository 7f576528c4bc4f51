/*
 * Reads and replaces whole files through POSIX descriptors. Both replacing functions go through
 * Replace and differ in what they do to the new file before it is renamed. Errors travel in errno
 * up to Fail, so no other call may change it on the way.
 */
#include "base/Files.h"

#include <cerrno>
#include <cstdlib>
#include <system_error>

#include <fcntl.h>
#include <unistd.h>

namespace Engine {

namespace {

[[noreturn]] void Fail(const std::filesystem::path& path) {
    throw std::system_error(errno, std::generic_category(), path.string());
}

class Descriptor {
public:
    explicit Descriptor(int number) : _number(number) {}
    ~Descriptor() {
        if (_number >= 0) close(_number);
    }
    Descriptor(const Descriptor&) = delete;
    Descriptor& operator=(const Descriptor&) = delete;

    operator int() const { return _number; }
    // Gives the number up first, so that the destructor doesn't close it again, when it may
    // already belong to another file.
    bool Close() { return close(std::exchange(_number, -1)) == 0; }

private:
    int _number;
};

bool WriteAll(int file, std::string_view rest) {
    while (!rest.empty()) {
        const auto written = write(file, rest.data(), rest.size());
        // A write that a signal interrupted falls through both conditions and is tried again with
        // the same rest.
        if (written < 0 && errno != EINTR) return false;
        // One call may take only part of the text; the loop goes on with what remains.
        if (written > 0) rest.remove_prefix(size_t(written));
    }
    return true;
}

// Before the new file takes the old one's name, `finish` may do more to it.
template <class Finish>
void Replace(const std::filesystem::path& path, std::string_view content, Finish finish) {
    // In the same folder, because rename can't move a file to another file system.
    std::string beside = path.string() + ".XXXXXX";
    Descriptor file(mkostemp(beside.data(), O_CLOEXEC));  // with mode 0600
    if (file < 0) Fail(path);

    // The order matters: each step runs only if the one before succeeded, and closing can still
    // report a failed write, so the rename comes last.
    const bool isReplaced =
        WriteAll(file, content) && finish(file) && file.Close() && rename(beside.c_str(), path.c_str()) == 0;
    if (isReplaced) return;
    // Removing the temporary file may change errno, and the caller should learn of the first
    // failure.
    const int reason = errno;
    unlink(beside.c_str());
    errno = reason;
    Fail(path);
}

}  // namespace

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    const Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
    if (file < 0 && errno == ENOENT) return std::nullopt;
    if (file < 0) Fail(path);

    std::string content;
    char part[16384];
    for (;;) {
        const auto count = read(file, part, sizeof part);
        if (count == 0) return content;
        if (count > 0) content.append(part, size_t(count));
        if (count < 0 && errno != EINTR) Fail(path);
    }
}

void ReplaceFile(const std::filesystem::path& path, std::string_view content) {
    Replace(path, content, [](int) { return true; });
}

void ReplaceFileForGood(const std::filesystem::path& path, std::string_view content) {
    Replace(path, content, [](int file) { return fsync(file) == 0; });
    // Syncing a file doesn't cover its name; the rename is an entry of the folder, which needs its
    // own sync.
    const Descriptor folder(open(path.parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (folder < 0 || fsync(folder) != 0) Fail(path);
}

}  // namespace Engine
