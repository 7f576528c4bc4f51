/*
 * Holds the one data folder of the process as a singleton and keeps a file lock in it for as long
 * as the object lives. Use builds and locks the chosen folder, then puts it in place of the
 * current one; a program that never chooses works in a temporary folder, which the destructor
 * deletes. Path hands out a copy, so paths built from it before a call of Use still point to the
 * earlier folder.
 */
#include "platform/device/DataFolder.h"

#include <cerrno>
#include <cstdlib>
#include <system_error>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include "base/Singletons.h"

namespace Engine {

namespace {

std::filesystem::path NewTemporaryFolder() {
    // mkdtemp writes the real name over the six X's in place, so the same string names the new
    // folder afterwards.
    std::string path = (std::filesystem::temp_directory_path() / "dominoes.XXXXXX").string();
    if (!mkdtemp(path.data())) throw std::system_error(errno, std::generic_category(), path);
    return path;
}

// A folder that is there already keeps its access rights: it may be one that others use as well.
void CreateForOwnerOnly(const std::filesystem::path& folder) {
    if (std::filesystem::is_directory(folder)) return;
    std::filesystem::create_directories(folder.parent_path());
    // EEXIST is no failure: another process may have made the folder since the check above.
    if (mkdir(folder.c_str(), 0700) != 0 && errno != EEXIST)
        throw std::system_error(errno, std::generic_category(), folder.string());
}

// The system ends the lock with the process, however that ends.
int Lock(const std::filesystem::path& folder) {
    const auto path = folder / "lock";
    const int file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (file < 0) throw std::system_error(errno, std::generic_category(), path.string());
    // LOCK_NB makes flock answer at once instead of waiting until the other program ends.
    const bool isTaken = flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
    if (!isTaken) return file;
    close(file);
    throw DataFolderInUse(folder);
}

}  // namespace

DataFolderInUse::DataFolderInUse(std::filesystem::path folder)
    : std::runtime_error("A game with these files is already running; --data FOLDER gives a second player their own."),
      Folder(std::move(folder)) {}

std::filesystem::path DataFolder::Path() { return Singletons::Get<DataFolder>()._path; }

std::optional<std::filesystem::path> DataFolder::OfUser(const std::string& program) {
    // By the rules of the desktop a relative address there counts as none.
    const char* shared = std::getenv("XDG_DATA_HOME");
    if (shared && *shared == '/') return std::filesystem::path(shared) / program;
    const char* home = std::getenv("HOME");
    if (home && *home == '/') return std::filesystem::path(home) / ".local/share" / program;
    return {};
}

void DataFolder::UseThatOfUser() {
    const auto folder = OfUser("dominoes");
    if (!folder) throw std::runtime_error("no home folder to keep the player's files in; name a folder with --data");
    Use(*folder);
}

void DataFolder::Use(const std::filesystem::path& folder) {
    // Normalising keeps a slash at the end: "/tmp/a/" has no file name, and its parent path is
    // "/tmp/a". If the slash stayed, CreateForOwnerOnly would take the folder for its own parent
    // and make it with the usual access rights.
    const auto path = std::filesystem::absolute(folder).lexically_normal();
    const bool endsWithSlash = !path.has_filename();
    Singletons::Set(std::make_shared<DataFolder>(endsWithSlash ? path.parent_path() : path));
}

DataFolder::DataFolder() : _path(NewTemporaryFolder()), _isTemporary(true) {}

DataFolder::DataFolder(const std::filesystem::path& folder) : _path(folder), _isTemporary(false) {
    // The folder has to exist first, as the lock is a file inside it.
    CreateForOwnerOnly(folder);
    _lock = Lock(folder);
}

DataFolder::~DataFolder() {
    std::error_code ignored;
    if (_isTemporary) std::filesystem::remove_all(_path, ignored);
    if (_lock >= 0) close(_lock);
}

}  // namespace Engine
