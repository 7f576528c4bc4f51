#include "repositories/HostRepository.h"

#include "cloud/DominoesCloudServices.h"
#include "cloud/HostProvider.h"
#include "core/Log.h"
#include "platform/device/Device.h"

namespace Tavrinomek::Common {

HostRepository::HostRepository()
    : HostRepository(DominoesCloudServices::Instance(), DefaultHostProvider::Instance().shared_from_this()) {}

Task<bool> HostRepository::GetHostReachability() {
    if (!Device::Instance().CanReach(_hostProvider->GetHost())) co_return false;
    try {
        co_await _cloud.Host->CheckHostReachability();
        co_return true;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return false;
    }
}

}  // namespace Tavrinomek::Common
