// The files that come with the game, found by name in a table that is built at the start: "Icons/Music" is
// assets/pictures/Icons/Music.png. A name never becomes a path.
#pragma once

#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

namespace Engine {

struct ResourceError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The folders of assets/; each kind has names of its own.
enum class ResourceKind { Picture, Sound, Text, Scene, Widget, Theme, Library, Font };

class Resources {
public:
    static Resources& Instance();
    Resources();  // finds assets/ beside the program or above it, or where TK_ASSETS says

    bool Has(ResourceKind kind, const std::string& name) const;
    std::vector<std::string> Names(ResourceKind kind) const;

    // Where the file lies; empty when there is none of that name.
    std::string Path(ResourceKind kind, const std::string& name) const;

    // The whole file. A missing one is logged and reads as empty.
    std::string Read(ResourceKind kind, const std::string& name) const;

    // Puts a file of that name into the table, in front of one that is there. For tests.
    void Define(ResourceKind kind, const std::string& name, std::string content);

    // What a loader has made of a file, kept for the next who asks: Cached<Picture>("Icons/Music", load).
    template <class T, class Load>
    std::shared_ptr<const T> Cached(const std::string& name, Load load) {
        auto& slot = _loaded[std::string(typeid(T).name()) + ':' + name];
        if (!slot) slot = std::shared_ptr<const T>(load());
        return std::static_pointer_cast<const T>(slot);
    }

    // Lets go of everything loaded that nobody else uses.
    void ReleaseUnused();

private:
    void AddFolder(ResourceKind kind, const std::string& folder);

    struct Entry {
        std::string Path;
        std::string Content;  // of a defined one
        bool IsDefined = false;
    };
    std::map<std::string, Entry> _entries[8];
    std::map<std::string, std::shared_ptr<const void>> _loaded;
};

}  // namespace Engine
