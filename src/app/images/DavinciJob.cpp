#include "app/images/DavinciJob.h"

#include "app/images/DavinciFilesCache.h"
#include "base/Singletons.h"
#include "core/Log.h"
#include "platform/web/Http.h"
#include "platform/web/WebAddress.h"

namespace Tavrinomek::Core {

namespace {

constexpr size_t LargestFile = 8 << 20;

// What all jobs share.
struct Loader {
    static Loader& Instance() { return Singletons::Get<Loader>(); }

    DavinciFilesCache Cache;
    std::map<std::string, Task<Picture>> ActiveTasks;  // downloads under way, by address
};

// None when the file is missing or damaged; a damaged one is deleted, so that the picture is downloaded again.
Picture ReadCached(const std::string& path) {
    const auto& cache = Loader::Instance().Cache;
    if (!cache.IsFileChached(path)) return {};
    try {
        const auto picture = Picture::FromFileContent(cache.ReadCacheFile(path));
        if (picture.IsNone()) cache.DeleteCacheFile(path);
        return picture;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        return {};
    }
}

Task<Picture> Download(std::string path) {
    const auto response = co_await SendHttp({.Address = path, .MaxBytes = LargestFile});
    const auto picture = response.IsSuccess() ? Picture::FromFileContent(response.Body) : Picture();
    if (picture.IsNone()) {
        const std::string reason = response.IsSuccess() ? "the answer is no picture" : response.Error;
        throw std::runtime_error("load image " + path + " failed with error: " + reason);
    }
    Loader::Instance().Cache.CacheFile(path, response.Body);
    co_return picture;
}

Task<Picture> Load(std::string path) {
    if (!WebAddress::Parse(path)) throw std::invalid_argument("Not valid path: " + path);
    if (const auto cached = ReadCached(path); !cached.IsNone()) co_return cached;

    auto& active = Loader::Instance().ActiveTasks;
    const bool isOwner = !active.contains(path);
    if (isOwner) active[path] = Download(path);
    const auto task = active[path];
    co_await task.Settled();
    if (isOwner) active.erase(path);
    co_return task.Result();
}

}  // namespace

Task<Picture> DavinciJob::Execute() const { return Load(Path); }

}  // namespace Tavrinomek::Core
