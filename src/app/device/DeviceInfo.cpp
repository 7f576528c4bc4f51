/*
 * Gathers facts about the device into plain fields and writes most of them as one JSON list. One
 * provider fills the fields with fixed values, the other asks the device, the clock and the disk
 * in its constructor. Info keeps a single instance of the latter, so a locale changed later isn't
 * noticed in the same process.
 */
#include "app/device/DeviceInfo.h"

#include <ctime>
#include <filesystem>
#include <thread>

#include "base/Clock.h"
#include "base/Json.h"
#include "base/Singletons.h"
#include "platform/device/DataFolder.h"
#include "platform/device/Device.h"

namespace Tavrinomek::Core {

namespace {

struct Extinfo {
    std::vector<std::string> extinfo;
};
// The member's name becomes the JSON key, which GetExtInfo cuts off by its length.
BOOST_DESCRIBE_STRUCT(Extinfo, (), (extinfo))

std::string LocalTimezoneName() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return local.tm_zone;
}

}  // namespace

// A screen with 320 dots per inch gives 2.
float DeviceDisplay::ScaleFactor() { return Device::Instance().DotsPerInch / 160; }

std::string BaseInfoProvider::GetExtInfo() const {
    // The list carries no names, so a value is known only by its place: keep the order.
    const Extinfo all{{ExtInfoVer, AppPkgName, PkgVerCode, PkgInfoVerName, OsVersion, DevModelName, Locale,
                       DevTimezoneAbv, CarrierName, std::to_string(ScreenWidth), std::to_string(ScreenHeight),
                       ScreenDensity, std::to_string(CpuCores), std::to_string(ExtStorageSize),
                       std::to_string(AvlStorageSize), DevTimezone}};
    // {"extinfo":["o0","100"]} becomes ["o0","100"]. The cut counts on ToJson writing no spaces
    // before the list.
    std::string json = ToJson(all).substr(std::string_view("{\"extinfo\":").size());
    std::erase(json, '}');
    return json;
}

EmptyInfoProvider::EmptyInfoProvider()
    : BaseInfoProvider{.AdvertiserId = "0000-00-0000-0000",
                       .Attribution = "0000-00-0000-0000",
                       .ExtInfoVer = "o0",
                       .AppPkgName = "ombrel.info.provider",
                       .PkgVerCode = "100",
                       .PkgInfoVerName = "v1",
                       .OsVersion = "OmbrelOS",
                       .DevModelName = "ombrel",
                       .Locale = "en_GB",
                       .DevTimezoneAbv = "GMT",
                       .CarrierName = "NoCarrier",
                       .ScreenWidth = 1020,
                       .ScreenHeight = 1980,
                       .ScreenDensity = "2.0",
                       .CpuCores = 8,
                       .ExtStorageSize = 5,
                       .AvlStorageSize = 1,
                       .DevTimezone = "0"} {}

AndroidInfoProvider::AndroidInfoProvider() {
    const auto& device = Device::Instance();
    const auto& clock = Clock::Instance();
    std::error_code unknown;
    // With an error code this doesn't throw. On failure the sizes are the largest unsigned value,
    // which turns into -1 below, and -1 divided by a gigabyte is 0.
    const auto storage = std::filesystem::space(DataFolder::Path(), unknown);
    constexpr int64_t gigabyte = 1 << 30;

    ExtInfoVer = "o0";
    AppPkgName = "dominoes";
    PkgVerCode = "100";
    PkgInfoVerName = "1.0";
    OsVersion = device.OperatingSystem;
    DevModelName = device.Model;
    Locale = device.Locale;
    DevTimezoneAbv = LocalTimezoneName();
    CarrierName = "NoCarrier";
    ScreenWidth = int64_t(device.ScreenSize.X);
    ScreenHeight = int64_t(device.ScreenSize.Y);
    ScreenDensity = fmt::format("{}", DeviceDisplay::ScaleFactor());
    // 0 where the number of cores can't be told.
    CpuCores = std::thread::hardware_concurrency();
    ExtStorageSize = int64_t(storage.capacity) / gigabyte;
    AvlStorageSize = int64_t(storage.available) / gigabyte;
    // Hours ahead of UTC, negative to the west of it.
    DevTimezone = fmt::format("{}", (clock.LocalNow() - clock.UtcNow()).TotalHours());
}

const BaseInfoProvider& OmbrelEnviroment::Info() { return Singletons::Get<AndroidInfoProvider>(); }

}  // namespace Tavrinomek::Core
