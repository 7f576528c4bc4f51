/*
 * Loads a picture from the nearest place that has it: memory, then the file cache, then the web.
 * Callers asking for the same address share one loading, which goes on while at least one of them
 * still wants it. Downloads and decodings each have a limit and wait frame by frame for a turn.
 * The lists and counters for this lie in Loader, and only the decoding itself is handed to side
 * work.
 */
#include "app/images/DavinciJob.h"

#include "app/Limits.h"
#include "app/images/DavinciFilesCache.h"
#include "base/SideWork.h"
#include "base/Singletons.h"
#include "core/Log.h"
#include "platform/rooms/RoomClient.h"
#include "platform/web/Http.h"
#include "platform/web/WebAddress.h"

namespace Tavrinomek::Core {

namespace {

// A picture that is being loaded.
struct Loading {
    Task<Picture> Result;
    std::vector<std::function<bool()>> Questions;  // to those who wait for it

    bool IsWanted() const {
        return std::ranges::any_of(Questions, [](const auto& isWanted) { return isWanted(); });
    }
};

// What all jobs share.
struct Loader {
    static Loader& Instance() { return Singletons::Get<Loader>(); }

    // None when it hasn't been shown lately.
    Picture FindLoaded(const std::string& path) {
        const auto found = std::ranges::find(Loaded, path, &std::pair<std::string, Picture>::first);
        if (found == Loaded.end()) return {};
        // Moves the picture to the end: A, B, C becomes B, C, A when A is shown, so B is now the
        // next to be dropped.
        std::rotate(found, found + 1, Loaded.end());
        return Loaded.back().second;
    }
    void Keep(const std::string& path, const Picture& picture) {
        Loaded.emplace_back(path, picture);
        if (Loaded.size() > PictureLimits::InMemory) Loaded.pop_front();
    }

    DavinciFilesCache Cache;
    std::map<std::string, Loading> ActiveTasks;          // by address
    int Downloads = 0;                                   // under way
    int Decodings = 0;                                   // likewise
    std::deque<std::pair<std::string, Picture>> Loaded;  // the one shown last comes last
};

// at throws for an unknown address, so the entry must stay until its loading has settled.
bool IsWanted(const std::string& path) { return Loader::Instance().ActiveTasks.at(path).IsWanted(); }

// Ends with OperationCancelled when nobody waits for the picture any more.
Task<> WaitForTurn(std::string path, const int& underWay, int most) {
    while (IsWanted(path) && underWay == most) co_await NextFrame();
    if (!IsWanted(path)) throw OperationCancelled();
}

// A large photograph takes a third of a second, and whoever chose it isn't the one who waits.
Task<Picture> Decode(std::string path, std::string bytes) {
    auto& underWay = Loader::Instance().Decodings;
    co_await WaitForTurn(path, underWay, PictureLimits::Decodings);
    ++underWay;
    const auto decoded = WorkBeside([bytes = std::move(bytes)] {
        const auto picture = Picture::FromFileContent(bytes);
        const Vector2 size = picture.Size();
        // If Side were 1000, a picture of 4000 by 3000 would get 0.25 and become 1000 by 750.
        // Smaller ones keep their size, and the 1.0f in the divisor prevents a division by zero.
        const float share = std::min(1.0f, PictureLimits::Side / std::max({size.X, size.Y, 1.0f}));
        return picture.ForDrawing(size * share, true);
    });
    co_await decoded.Settled();
    // Given back before Result, which throws when the decoding failed; otherwise the turn would be
    // lost for good.
    --underWay;
    co_return decoded.Result();
}

// None when the file is missing or damaged; a damaged one is deleted, so that the picture is downloaded again.
Task<Picture> ReadCached(std::string path) {
    const auto& cache = Loader::Instance().Cache;
    if (!cache.IsFileChached(path)) co_return Picture();
    try {
        const auto picture = co_await Decode(path, cache.ReadCacheFile(path));
        if (picture.IsNone()) cache.DeleteCacheFile(path);
        co_return picture;
    } catch (const OperationCancelled&) {
        // Passed on, because an empty picture would make ReadOrDownload go on to a download that
        // nobody wants. Other failures do lead there.
        throw;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return Picture();
    }
}

Task<HttpResponse> DownloadFile(std::string path) {
    auto& underWay = Loader::Instance().Downloads;
    co_await WaitForTurn(path, underWay, PictureLimits::Downloads);
    ++underWay;
    // Remembers the last answer given to the transfer, so that one given up is told apart from one
    // that failed.
    bool isWanted = true;
    const auto response = co_await SendHttp({.Address = path,
                                             .MaxBytes = PictureLimits::Bytes,
                                             .MaxSeconds = PictureLimits::Seconds,
                                             .IsWanted = [&] { return isWanted = IsWanted(path); },
                                             .OnlyServerNearby = RoomClient::Instance().Server()});
    --underWay;
    if (!isWanted) throw OperationCancelled();
    co_return response;
}

Task<Picture> Download(std::string path) {
    const auto response = co_await DownloadFile(path);
    const auto picture = response.IsSuccess() ? co_await Decode(path, response.Body) : Picture();
    if (picture.IsNone()) {
        const std::string reason = response.IsSuccess() ? "the answer is no picture" : response.Error;
        throw std::runtime_error("load image " + path + " failed with error: " + reason);
    }
    // Only after decoding has worked, so an answer that is no picture isn't kept. The file holds
    // the bytes as received, not the scaled picture.
    Loader::Instance().Cache.CacheFile(path, response.Body);
    co_return picture;
}

Task<Picture> ReadOrDownload(std::string path) {
    auto picture = co_await ReadCached(path);
    if (picture.IsNone()) picture = co_await Download(path);
    Loader::Instance().Keep(path, picture);
    co_return picture;
}

Task<Picture> Load(std::string path, std::function<bool()> isWanted) {
    if (!WebAddress::Parse(path)) throw std::invalid_argument("Not valid path: " + path);
    if (const auto loaded = Loader::Instance().FindLoaded(path); !loaded.IsNone()) co_return loaded;

    auto& active = Loader::Instance().ActiveTasks;
    const bool isOwner = !active.contains(path);
    // The question must be in place before the loading starts, since a loading without any counts
    // as unwanted.
    active[path].Questions.push_back(isWanted);
    if (isOwner) active[path].Result = ReadOrDownload(path);
    // A copy, since the owner may erase the entry before the others go on.
    const auto task = active[path].Result;
    co_await task.Settled();
    // Only the owner erases; a later waiter could otherwise remove a new loading of the same
    // address.
    if (isOwner) active.erase(path);
    // Happens when this caller joined after the others had given up and the loading was already
    // ending. It then starts over instead of being cancelled with them.
    const bool wasGivenUpTooEarly = task.IsCancelled() && isWanted();
    if (!wasGivenUpTooEarly) co_return task.Result();
    co_await NextFrame();  // its owner may not have removed it yet
    co_return co_await Load(path, isWanted);
}

}  // namespace

Task<Picture> DavinciJob::Execute(std::function<bool()> isWanted) const { return Load(Path, std::move(isWanted)); }

}  // namespace Tavrinomek::Core
