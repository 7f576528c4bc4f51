/*
 * Keeps an index from kind and name to a file or to content defined in code, and reads content on
 * demand. The constructor indexes the asset folders; AddFolder and Define can add to or replace
 * entries later. Read prefers defined content to the file.
 */
#include "platform/scene/Resources.h"

#include <cstdlib>
#include <filesystem>

#include "base/Files.h"
#include "base/Guard.h"
#include "base/Singletons.h"

namespace Engine {

namespace fs = std::filesystem;

namespace {

// Indexed by ResourceKind, so the order must match that enum.
constexpr const char* Folders[] = {"pictures", "sounds", "strings",   "scenes",
                                   "widgets",  "themes", "libraries", "fonts"};

// TK_ASSETS wins unchecked. Otherwise the search climbs from the executable's folder: for
// /opt/game/bin/run it tries /opt/game/bin/assets, then /opt/game/assets, and so on up to the
// root.
fs::path FindAssets() {
    if (const char* told = std::getenv("TK_ASSETS")) return told;
    std::error_code error;
    fs::path folder = fs::read_symlink("/proc/self/exe", error).parent_path();
    while (!fs::is_directory(folder / "assets", error) && folder.has_relative_path()) folder = folder.parent_path();
    return folder / "assets";
}

}  // namespace

Resources& Resources::Instance() { return Singletons::Get<Resources>(); }

Resources::Resources() {
    const fs::path assets = FindAssets();
    for (int kind = 0; kind < int(std::size(Folders)); ++kind)
        AddFolder(ResourceKind(kind), (assets / Folders[kind]).string());
}

void Resources::AddFolder(ResourceKind kind, const std::string& folder) {
    std::error_code error;
    // With the error code, a folder that can't be opened gives an empty range, so a missing kind
    // simply has no entries.
    for (const auto& file : fs::recursive_directory_iterator(folder, error)) {
        if (!file.is_regular_file()) continue;
        // "icons/close.png" becomes "icons/close". Files that differ only in their extension
        // therefore share one entry, and the last one visited sets its path.
        const std::string name = file.path().lexically_relative(folder).replace_extension().generic_string();
        _entries[int(kind)][name].Path = file.path().string();
    }
}

bool Resources::Has(ResourceKind kind, const std::string& name) const { return _entries[int(kind)].contains(name); }

std::vector<std::string> Resources::Names(ResourceKind kind) const {
    std::vector<std::string> names;
    for (const auto& [name, entry] : _entries[int(kind)]) names.push_back(name);
    return names;
}

std::string Resources::Path(ResourceKind kind, const std::string& name) const {
    const auto found = _entries[int(kind)].find(name);
    return found == _entries[int(kind)].end() ? "" : found->second.Path;
}

std::string Resources::Read(ResourceKind kind, const std::string& name) const {
    const auto found = _entries[int(kind)].find(name);
    if (found == _entries[int(kind)].end()) {
        WriteLog(LogLevel::Error, std::string("there is no \"") + name + "\" in " + Folders[int(kind)]);
        return {};
    }
    if (found->second.IsDefined) return found->second.Content;
    std::string content;
    Guarded("resources", [&] { content = ReadFile(found->second.Path).value_or(""); });
    return content;
}

void Resources::Define(ResourceKind kind, const std::string& name, std::string content) {
    // The path stays empty, so Path answers as for an unknown name, while Has and Read find the
    // entry.
    _entries[int(kind)][name] = {"", std::move(content), true};
}

void Resources::ReleaseUnused() {
    // A count of 1 means that _loaded itself is the only owner left.
    std::erase_if(_loaded, [](const auto& entry) { return entry.second.use_count() == 1; });
}

}  // namespace Engine
