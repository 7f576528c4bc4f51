/*
 * Stores each picture under a file name made from its address, so finding one needs no index. Each
 * write is followed by a clean-up that holds the folder to a number of files and of bytes,
 * dropping the oldest. The time of the last write serves as the age, both there and when clearing
 * by age.
 */
#include "app/images/DavinciFilesCache.h"

#include <chrono>

#include <openssl/evp.h>

#include "app/Limits.h"
#include "base/Clock.h"
#include "base/Files.h"
#include "core/Log.h"
#include "platform/device/DataFolder.h"

namespace Tavrinomek::Core {

namespace fs = std::filesystem;

namespace {

// Gives 32 hex digits, a valid file name whatever characters the address holds.
std::string Md5(const std::string& text) {
    unsigned char digest[16];
    size_t size = 0;
    if (!EVP_Q_digest(nullptr, "MD5", nullptr, text.data(), text.size(), digest, &size))
        throw std::runtime_error("there is no MD5 digest");
    std::string name;
    for (const unsigned char byte : digest) name += fmt::format("{:02X}", byte);
    return name;
}

TimeSpan AgeOf(const fs::path& file) {
    // A cached file is never changed, only replaced, so this is the time of its creation.
    const auto written = std::chrono::file_clock::to_sys(fs::last_write_time(file)).time_since_epoch();
    // A DateTime tick is 100 nanoseconds, so one second, 1,000,000,000 of them, is 10,000,000
    // ticks.
    const auto ticks = std::chrono::duration_cast<std::chrono::nanoseconds>(written).count() / 100;
    return Clock::Instance().UtcNow() - DateTime(DateTime::UnixEpochTicks + ticks);
}

// Deletes the oldest files where there are more than the folder may keep.
void MakeSpace(const fs::path& folder) {
    struct File {
        fs::file_time_type WrittenAt;
        size_t Size;
        fs::path Path;
    };
    std::vector<File> files;
    for (const auto& file : fs::directory_iterator(folder))
        files.push_back({file.last_write_time(), file.file_size(), file.path()});
    // Newest first, so that the sums below reach the limits at the older files.
    std::ranges::sort(files, std::greater(), &File::WrittenAt);
    size_t count = 0;
    size_t bytes = 0;
    for (const auto& file : files) {
        bytes += file.Size;
        // Deleted files still count: with room for 100 bytes, sizes 60, 30, 20 and 5 add up to 60,
        // 90, 110 and 115, and the last two go, although the 5 alone would have fitted.
        if (++count > PictureLimits::FilesKept || bytes > PictureLimits::BytesKept) fs::remove(file.Path);
    }
}

}  // namespace

fs::path DavinciFilesCache::CachePath() { return DataFolder::Path() / "davinci"; }

void DavinciFilesCache::ClearAll(TimeSpan age) {
    // Iterating over a missing folder would throw.
    if (!fs::exists(CachePath())) return;
    for (const auto& file : fs::directory_iterator(CachePath()))
        if (AgeOf(file) > age) fs::remove(file);
}

void DavinciFilesCache::ClearAll() { fs::remove_all(CachePath()); }

fs::path DavinciFilesCache::GetCacheFilePath(const std::string& address) { return CachePath() / Md5(address); }

void DavinciFilesCache::CacheFile(const std::string& address, std::string_view bytes) {
    if (_isCachingDisabled) return;
    // A picture that can't be kept is no reason to fail its loading, so the failure ends here.
    // Files already kept can still be read.
    try {
        fs::create_directories(CachePath());
        ReplaceFile(GetCacheFilePath(address), bytes);
        MakeSpace(CachePath());
    } catch (const std::exception& failure) {
        _isCachingDisabled = true;
        Log::Error(failure);
    }
}

bool DavinciFilesCache::IsFileChached(const std::string& address) const {
    return fs::exists(GetCacheFilePath(address));
}

std::string DavinciFilesCache::ReadCacheFile(const std::string& address) const {
    const auto bytes = ReadFile(GetCacheFilePath(address));
    if (!bytes) throw std::runtime_error("image " + address + " not cached");
    return *bytes;
}

void DavinciFilesCache::DeleteCacheFile(const std::string& address) const { fs::remove(GetCacheFilePath(address)); }

}  // namespace Tavrinomek::Core
