// The folder that keeps a player's files: preferences, caches, the log that they may send.
//
// A program has to say whose files it works with. One that doesn't, such as a test or a benchmark, gets an empty
// folder of its own that vanishes again, and so can't touch the files of a real player. A folder serves one program at
// a time: two would overwrite each other's files.
#pragma once

#include <filesystem>
#include <optional>
#include <stdexcept>
#include <string>

namespace Engine {

struct DataFolderInUse : std::runtime_error {
    explicit DataFolderInUse(std::filesystem::path folder);

    std::filesystem::path Folder;
};

class DataFolder {
public:
    static std::filesystem::path Path();

    // The place that the desktop gives to a program for the files of its user; none for a user without a home.
    static std::optional<std::filesystem::path> OfUser(const std::string& program);

    // To be chosen before anything is read. Both throw DataFolderInUse when another program uses the folder.
    static void UseThatOfUser();
    static void Use(const std::filesystem::path& folder);

    DataFolder();
    explicit DataFolder(const std::filesystem::path& folder);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

private:
    std::filesystem::path _path;
    bool _isTemporary;
    int _lock = -1;
};

}  // namespace Engine
