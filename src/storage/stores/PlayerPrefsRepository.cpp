#include "storage/stores/PlayerPrefsRepository.h"

#include "core/text/Texts.h"

namespace Tavrinomek::Common {

namespace {

Preference<int32_t> CounterOf(const std::string& eventName) {
    return Preference<int32_t>("tk-c-d-r-custom-event-" + ToLower(eventName));
}

}  // namespace

void PlayerPrefsRepository::AccumulateEvent(const std::string& eventName) const {
    const auto counter = CounterOf(eventName);
    counter.Set(counter.Get() + 1);
}

int32_t PlayerPrefsRepository::GetEventsCount(const std::string& eventName) const { return CounterOf(eventName).Get(); }

}  // namespace Tavrinomek::Common
