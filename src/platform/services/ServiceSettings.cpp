/*
 * Looks up how a service is to behave in the "Services" library and gives its answers that
 * behaviour; a missing library or service yields an empty object.
 */
#include "platform/services/ServiceSettings.h"

#include <thread>

#include "platform/scene/Resources.h"

namespace Engine {

Task<> ServiceBehaviour::Work() const { return AnswersAfter > 0 ? Delay(AnswersAfter) : NextFrame(); }

void ServiceBehaviour::Report(const std::function<void()>& answer) const {
    // The caller waits for the thread, so the answer has been given when Report returns, whichever
    // branch ran.
    if (AnswersFromAnotherThread)
        std::thread(answer).join();  // so that the thread never outlives the game
    else
        answer();
}

boost::json::value FindServiceSettings(const std::string& service) {
    constexpr const char* file = "Services";
    const boost::json::object none;
    if (!Resources::Instance().Has(ResourceKind::Library, file)) return none;
    const auto services = ParseJson(Resources::Instance().Read(ResourceKind::Library, file));
    const auto* found = FindMember(ReadObject(services), service);
    return found ? *found : none;
}

}  // namespace Engine
