// Asks players whether ads may be chosen by what is known about them, where the law wants them to be asked.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "platform/services/ServiceSettings.h"

namespace Engine {

enum class AdsConsent { Unknown, NonPersonalized, PartlyPersonalized, Personalized };
enum class ConsentNeed { Unknown, Yes, No };

// Every answer comes once, from any thread.
class IConsentService {
public:
    virtual ~IConsentService() = default;

    // What is known of the player's consent; none when it can't be found out. Then the service also knows whether they
    // have to be asked.
    virtual void RequestConsent(const std::string& appKey, std::function<void(std::optional<AdsConsent>)> onAnswer) = 0;
    virtual ConsentNeed ShouldAsk() const = 0;

    virtual void LoadForm(std::function<void()> onEnd) = 0;
    virtual bool IsFormLoaded() const = 0;

    // What they have chosen; none when the form can't be shown.
    virtual void ShowForm(std::function<void()> onOpened, std::function<void(std::optional<AdsConsent>)> onClosed) = 0;
};

// Nobody has to be asked here unless the settings say so. Then there is a form with two answers.
class ConsentQuestion final : public IConsentService, public std::enable_shared_from_this<ConsentQuestion> {
public:
    // Fails: nothing can be found out. Refuses: there is no form.
    struct Settings : ServiceBehaviour {
        bool IsNeeded = false;
        bool LosesForm = false;  // it has loaded and then can't be shown
    };

    static ConsentQuestion& Instance();
    ConsentQuestion();  // as the settings file says
    explicit ConsentQuestion(Settings settings) : _settings(std::move(settings)) {}

    void RequestConsent(const std::string& appKey, std::function<void(std::optional<AdsConsent>)> onAnswer) override;
    ConsentNeed ShouldAsk() const override { return _need; }
    void LoadForm(std::function<void()> onEnd) override;
    bool IsFormLoaded() const override { return _isFormLoaded; }
    void ShowForm(std::function<void()> onOpened, std::function<void(std::optional<AdsConsent>)> onClosed) override;

private:
    Task<> Find(std::function<void(std::optional<AdsConsent>)> onAnswer);
    Task<> Load(std::function<void()> onEnd);
    Task<> Show(std::function<void()> onOpened, std::function<void(std::optional<AdsConsent>)> onClosed);

    const Settings _settings;
    ConsentNeed _need = ConsentNeed::Unknown;
    bool _isFormLoaded = false;
};
BOOST_DESCRIBE_STRUCT(ConsentQuestion::Settings, (ServiceBehaviour), (IsNeeded, LosesForm))

}  // namespace Engine
