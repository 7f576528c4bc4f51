#include "ui/views/MessageViews.h"

#include "ui/views/Winnings.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(LeagueResultView)
ENGINE_COMPONENT(InboxMessageView)
ENGINE_COMPONENT(StubView)
ENGINE_COMPONENT(EndRoundReasonView)
ENGINE_COMPONENT(GameAdviceView)

void EndRoundReasonView::ShowBeside(const Engine::Rect& area) {
    constexpr float gap = 12;
    constexpr float stay = 0.45f;  // in seconds
    constexpr float duration = 0.25f;
    const Vector2 distance = Rect().ToCanvas().Apply(Rect().LocalRect().Center()) - area.Center();
    const Vector2 words = {_reason->WidthOf(_reason->Text()), _reason->FontSize() + 2 * gap};
    const Vector2 room = (words + area.Size()) / 2;
    const bool isInTheWay = area.Width > 0 && std::abs(distance.X) < room.X && std::abs(distance.Y) < room.Y;
    const float aside = isInTheWay ? std::copysign(room.Y, distance.Y) - distance.Y : 0;
    UIRect& reason = _reason->Rect();
    reason.SetAnchoredPosition({0, aside});
    _way.Stop();
    _way = StartContinuesAction(duration, stay, [&reason, aside](float progress) {
        reason.SetAnchoredPosition({0, aside * (1 - progress) * (1 - progress)});
    });
    Show();
}

void LeagueResultView::SetModel(const InboxMessageViewModel& message) {
    Object().SetActive(message.ActiveLeague.has_value());
    if (!message.ActiveLeague) return;
    const auto& now = *message.ActiveLeague;
    const auto before = message.PrevLeague.value_or(now);
    _label->SetText(message.LeagueResut);
    _change->SetActive(before.DivisionIconPath != now.DivisionIconPath || before.Tier != now.Tier);
    _prevLeagueIcon->SetLeague(before.DivisionIconPath, before.Tier);
    _activeLeagueIcon->SetLeague(now.DivisionIconPath, now.Tier);
}

void InboxMessageView::OnCreateView() {
    _btnContinue->OnClickListener = [this] { OnBtnContinueClickListener(); };
    _prizesContainer->SetAdapter(_prizes);
}

void InboxMessageView::SetModel(const InboxMessageViewModel& message) {
    _title->SetText(message.Title);
    _message->SetText(message.Message);
    for (size_t i = 0; i < _headers.size(); ++i) _headers[i]->SetActive(i == size_t(message.MessageVariant));
    _leagueResult->SetModel(message);
    _prizes->SetData(message.Rewards);
    _rewardsContent->SetActive(message.HasRewards());
    _currencies = message.Currencies;
}

void InboxMessageView::GivePrizes() {
    const auto given = std::exchange(_currencies, {});
    auto tile = _prizesContainer->Object().Children().begin() + _prizes->GetItemsCount() - int(given.size());
    for (const auto& prize : given) FlyToBalance(prize, (*tile++)->Rect());
}

}  // namespace Tavrinomek::Common
