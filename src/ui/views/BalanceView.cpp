#include "ui/views/BalanceView.h"

#include "base/Clock.h"
#include "base/Singletons.h"
#include "core/text/Localization.h"
#include "platform/canvas/Canvas.h"
#include "platform/scene/Scenes.h"
#include "ui/views/PlayerCards.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(BalanceView)

namespace {

// What the player has last read of each currency, on whatever screen.
struct SeenNumbers {
    std::map<CurrencyId, double> Of;
};

int OrderOf(const SceneObject& root) {
    const auto* canvas = root.Find<Canvas>();
    return canvas ? canvas->SortingOrder() : 0;
}

}  // namespace

void BalanceView::OnStartView() {
    AbstractButton::OnStartView();
    if (_btnAdd) _btnAdd->OnClickListener = [this] { OnClickListener(*this); };
}

BalanceView* BalanceView::FindSeen(CurrencyId currency) {
    auto roots = Scenes::Instance().Roots();
    std::ranges::stable_sort(roots, std::greater(), [](const auto* root) { return OrderOf(*root); });
    for (const auto* root : roots) {
        if (Scenes::Instance().IsLeaving(root->Scene())) continue;
        for (auto* view : root->FindAllInChildren<BalanceView>())
            if (view->_currency == currency && view->IsOn() && !view->IsCovered()) return view;
        const auto* ground = root->FindInChildren<BackgroundView>();
        if (ground && ground->IsOn()) return nullptr;
    }
    return nullptr;
}

void BalanceView::SetBalance(int64_t balance) {
    constexpr float untilWinningsAreAnnounced = 0.2f;
    if (_balance && balance > *_balance) _pause = untilWinningsAreAnnounced;
    _balance = balance;
}

// A dialog that fills the screen switches the canvases below it off.
bool BalanceView::IsCovered() const {
    const auto* canvas = Object().FindInParents<Canvas>();
    return canvas && !canvas->IsEnabled();
}

void BalanceView::OnUpdate() {
    if (!_balance) return;
    if (IsCovered()) return _shown.reset();
    if (!_shown) {
        const auto& seen = Singletons::Get<SeenNumbers>().Of;
        const auto known = seen.find(_currency);
        _goal = known == seen.end() ? *_balance : int64_t(known->second);
        return ShowNumber(double(_goal));
    }

    const float time = Clock::Instance().DeltaTime();
    _pause = std::max(_pause - time, 0.0f);
    if (_pause > 0) return;
    if (const int64_t arrived = ArrivedBalance(); _goal != arrived) {
        const double countTime = _inTheAir.empty() ? 0.4 : 0.1;  // the next piece lands soon
        _goal = arrived;
        _speed = std::abs(double(_goal) - *_shown) / countTime;
    }
    const double step = _speed * time;
    const double rest = double(_goal) - *_shown;
    if (rest != 0) ShowNumber(std::abs(rest) <= step ? double(_goal) : *_shown + std::copysign(step, rest));
}

// Without what is still in the air; but that never takes back what has been shown.
int64_t BalanceView::ArrivedBalance() {
    std::erase_if(_inTheAir, [](const auto& amount) { return amount.expired(); });
    int64_t arrived = *_balance;
    for (const auto& amount : _inTheAir) arrived -= *amount.lock();
    return std::clamp(arrived, std::min(int64_t(*_shown), *_balance), *_balance);
}

void BalanceView::ShowNumber(double number) {
    _shown = Singletons::Get<SeenNumbers>().Of[_currency] = number;
    _text->SetText(ToReadableNumber(int64_t(number)));
}

void BalanceView::Welcome() {
    constexpr float largest = 1.25f;
    PlayAudio(AudioId::ChipSfx);
    StopContinuesAction(_jump);
    _jump = StartContinuesAction(0.16f, 0, [this](float progress) {
        const float size = Lerp(largest, 1, progress);
        _icon->Rect().SetLocalScale({size, size, 1});
    });
}

}  // namespace Tavrinomek::Common
