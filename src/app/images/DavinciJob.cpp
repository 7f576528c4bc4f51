#include "app/images/DavinciJob.h"

#include "app/images/DavinciFilesCache.h"
#include "base/SideWork.h"
#include "base/Singletons.h"
#include "core/Log.h"
#include "platform/web/Http.h"
#include "platform/web/WebAddress.h"

namespace Tavrinomek::Core {

namespace {

constexpr size_t LargestFile = 8 << 20;
constexpr float LargestSide = 400;  // no avatar is shown larger

// What all jobs share.
struct Loader {
    static Loader& Instance() { return Singletons::Get<Loader>(); }

    // None when it hasn't been shown lately.
    Picture FindLoaded(const std::string& path) {
        const auto found = std::ranges::find(Loaded, path, &std::pair<std::string, Picture>::first);
        if (found == Loaded.end()) return {};
        std::rotate(found, found + 1, Loaded.end());
        return Loaded.back().second;
    }
    void Keep(const std::string& path, const Picture& picture) {
        constexpr size_t most = 60;
        Loaded.emplace_back(path, picture);
        if (Loaded.size() > most) Loaded.pop_front();
    }

    DavinciFilesCache Cache;
    std::map<std::string, Task<Picture>> ActiveTasks;    // what is being loaded, by address
    std::deque<std::pair<std::string, Picture>> Loaded;  // the one shown last comes last
};

// A large photograph takes a third of a second, and whoever chose it isn't the one who waits.
Task<Picture> Decode(std::string bytes) {
    return WorkBeside([bytes = std::move(bytes)] {
        const auto picture = Picture::FromFileContent(bytes);
        const Vector2 size = picture.Size();
        const float share = std::min(1.0f, LargestSide / std::max({size.X, size.Y, 1.0f}));
        return picture.ForDrawing(size * share, true);
    });
}

// None when the file is missing or damaged; a damaged one is deleted, so that the picture is downloaded again.
Task<Picture> ReadCached(std::string path) {
    const auto& cache = Loader::Instance().Cache;
    if (!cache.IsFileChached(path)) co_return Picture();
    try {
        const auto picture = co_await Decode(cache.ReadCacheFile(path));
        if (picture.IsNone()) cache.DeleteCacheFile(path);
        co_return picture;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return Picture();
    }
}

Task<Picture> Download(std::string path) {
    const auto response = co_await SendHttp({.Address = path, .MaxBytes = LargestFile});
    const auto picture = response.IsSuccess() ? co_await Decode(response.Body) : Picture();
    if (picture.IsNone()) {
        const std::string reason = response.IsSuccess() ? "the answer is no picture" : response.Error;
        throw std::runtime_error("load image " + path + " failed with error: " + reason);
    }
    Loader::Instance().Cache.CacheFile(path, response.Body);
    co_return picture;
}

Task<Picture> ReadOrDownload(std::string path) {
    auto picture = co_await ReadCached(path);
    if (picture.IsNone()) picture = co_await Download(path);
    Loader::Instance().Keep(path, picture);
    co_return picture;
}

Task<Picture> Load(std::string path) {
    if (!WebAddress::Parse(path)) throw std::invalid_argument("Not valid path: " + path);
    if (const auto loaded = Loader::Instance().FindLoaded(path); !loaded.IsNone()) co_return loaded;

    auto& active = Loader::Instance().ActiveTasks;
    const bool isOwner = !active.contains(path);
    if (isOwner) active[path] = ReadOrDownload(path);
    const auto task = active[path];
    co_await task.Settled();
    if (isOwner) active.erase(path);
    co_return task.Result();
}

}  // namespace

Task<Picture> DavinciJob::Execute() const { return Load(Path); }

}  // namespace Tavrinomek::Core
