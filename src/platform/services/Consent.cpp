#include "platform/services/Consent.h"

#include "base/Singletons.h"
#include "platform/scene/SceneFile.h"
#include "platform/services/ConsentForm.h"
#include "platform/services/Overlay.h"

namespace Engine {

ConsentQuestion& ConsentQuestion::Instance() { return Singletons::Get<ConsentQuestion>(); }

ConsentQuestion::ConsentQuestion() : ConsentQuestion(ReadServiceSettings<Settings>("Consent")) {}

void ConsentQuestion::RequestConsent(const std::string&, std::function<void(std::optional<AdsConsent>)> onAnswer) {
    Find(std::move(onAnswer)).Forget();
}

Task<> ConsentQuestion::Find(std::function<void(std::optional<AdsConsent>)> onAnswer) {
    co_await _settings.Work();
    std::optional<AdsConsent> consent;
    if (!_settings.Fails) {
        _need = _settings.IsNeeded ? ConsentNeed::Yes : ConsentNeed::No;
        consent = AdsConsent::Unknown;
    }
    _settings.Report([&] { onAnswer(consent); });
}

void ConsentQuestion::LoadForm(std::function<void()> onEnd) { Load(std::move(onEnd)).Forget(); }

Task<> ConsentQuestion::Load(std::function<void()> onEnd) {
    co_await _settings.Work();
    _isFormLoaded = !_settings.Refuses;
    _settings.Report(onEnd);
}

void ConsentQuestion::ShowForm(std::function<void()> onOpened,
                               std::function<void(std::optional<AdsConsent>)> onClosed) {
    Show(std::move(onOpened), std::move(onClosed)).Forget();
}

Task<> ConsentQuestion::Show(std::function<void()> onOpened, std::function<void(std::optional<AdsConsent>)> onClosed) {
    co_await _settings.Work();
    if (!_isFormLoaded || _settings.LosesForm) {
        _settings.Report([&] { onClosed(std::nullopt); });
        co_return;
    }
    auto& form = *SceneFile::CreateWidget("ConsentForm", CreateOverlay("Consent")).Find<ConsentForm>();
    _settings.Report(onOpened);
    form.OnAnswer = [settings = _settings, onClosed](std::optional<bool> agrees) {
        std::optional<AdsConsent> consent;
        if (agrees) consent = *agrees ? AdsConsent::Personalized : AdsConsent::NonPersonalized;
        settings.Report([&] { onClosed(consent); });
    };
}

}  // namespace Engine
