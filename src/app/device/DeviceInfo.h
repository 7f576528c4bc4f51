// What app events tell the social platform about a device.
#pragma once

#include <cstdint>
#include <string>

namespace Tavrinomek::Core {

struct DeviceDisplay {
    // How many pixels make one unit of a layout that is the same on every screen.
    static float ScaleFactor();
};

struct BaseInfoProvider {
    std::string AdvertiserId;
    std::string Attribution;

    std::string ExtInfoVer;
    std::string AppPkgName;
    std::string PkgVerCode;
    std::string PkgInfoVerName;
    std::string OsVersion;
    std::string DevModelName;
    std::string Locale;
    std::string DevTimezoneAbv;
    std::string CarrierName;
    int64_t ScreenWidth = 0;
    int64_t ScreenHeight = 0;
    std::string ScreenDensity;
    int64_t CpuCores = 0;
    int64_t ExtStorageSize = 0;  // in gigabytes, as the next one
    int64_t AvlStorageSize = 0;
    std::string DevTimezone;

    // All from ExtInfoVer on as one JSON list of texts.
    std::string GetExtInfo() const;
};

// Stands for any device.
struct EmptyInfoProvider : BaseInfoProvider {
    EmptyInfoProvider();
};

// This device.
struct AndroidInfoProvider : BaseInfoProvider {
    AndroidInfoProvider();
};

struct OmbrelEnviroment {
    static const BaseInfoProvider& Info();  // asks the device once
};

}  // namespace Tavrinomek::Core
