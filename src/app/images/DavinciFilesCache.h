// Keeps the pictures that were downloaded last as files, each named by the digest of its address.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>

#include "base/DateTime.h"

namespace Tavrinomek::Core {

class DavinciFilesCache {
public:
    static std::filesystem::path CachePath();

    static void ClearAll(TimeSpan age);  // what is older than that
    static void ClearAll();

    static std::filesystem::path GetCacheFilePath(const std::string& address);

    // After the first failure to write, nothing more is kept for the rest of the process.
    void CacheFile(const std::string& address, std::string_view bytes);

    bool IsFileChached(const std::string& address) const;
    std::string ReadCacheFile(const std::string& address) const;  // throws when there is none
    void DeleteCacheFile(const std::string& address) const;

private:
    bool _isCachingDisabled = false;
};

}  // namespace Tavrinomek::Core
