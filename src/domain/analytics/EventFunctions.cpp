/*
 * Turns the values a screen hands over into named arguments and passes them to the analytics
 * manager. Each Execute builds its arguments and calls Log, which sends a regular event, so every
 * call is reported anew.
 */
#include "domain/analytics/EventFunctions.h"

#include "base/EnumName.h"

namespace Tavrinomek::Common {

// Makes a new manager for each function object; the other constructor lets several share one.
EventFunction::EventFunction() : EventFunction(std::make_shared<AnalyticsManager>()) {}

namespace Args = DominoesEvents::Args;

// Must not be null, since Log uses it unchecked.
EventFunction::EventFunction(std::shared_ptr<IAnalyticsManager> analyticsManager)
    : _analyticsManager(std::move(analyticsManager)) {}

void EventFunction::Log(const std::string& eventName, EventArgs args) const {
    _analyticsManager->LogRegularEvent(eventName, std::move(args));
}

void AppodealConsentDialogResultHandlerFunction::Execute(bool personalizedAdsEnabled) const {
    Log(DominoesEvents::AppodealConsentDialogResult,
        {{Args::PersonalizedAdsEnabled, EventText(personalizedAdsEnabled)}});
}

void ChatPanelSendHandlerFunction::Execute(ChatMessageType messageType, const std::string& message) const {
    Log(DominoesEvents::ChatPannelSend, {{Args::Type, EnumName(messageType)}, {Args::Message, message}});
}

void RewardedAdsCloseHandlerFunction::Execute(const std::string& placement, bool success) const {
    Log(DominoesEvents::RewardedClose, {{Args::Placement, placement}, {Args::Success, EventText(success)}});
}

}  // namespace Tavrinomek::Common
