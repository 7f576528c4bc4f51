#include "ui/views/RankingViews.h"

#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(TournamentPlayerItemView)
ENGINE_COMPONENT(LeaguePlayerItemView)
ENGINE_COMPONENT(LeagueItemView)
ENGINE_COMPONENT(LeagueZoneHeaderView)
ENGINE_COMPONENT(LeagueRecyclerItemView)
ENGINE_COMPONENT(LaurelAvatarView)
ENGINE_COMPONENT(PlayerLeagueAlbumItemView)

void PlayerItemView::SetPlayer(const PlayerViewModel& player, const std::string& position, int score,
                               const std::vector<ImageViewModel>& prizes) {
    _avatar->SetImage(player.Avatar);
    _country->SetImage(player.Country);
    _nameText->SetText(player.Name);
    _positionText->SetText(position);
    _scoreText->SetText(ToReadableNumber(score));
    _outline->SetActive(player.IsMe);
    for (size_t i = 0; i < _prizeViews.size(); ++i) {
        _prizeViews[i]->Object().SetActive(i < prizes.size());
        if (i < prizes.size()) _prizeViews[i]->SetModel(prizes[i]);
    }
}

void LeagueZoneHeaderView::SetModel(LeagueZoneVariant zone) {
    _title->SetText(ToText(zone == LeagueZoneVariant::Promotion     ? StringId::PromotionZone
                           : zone == LeagueZoneVariant::Elimination ? StringId::EliminationZone
                                                                    : StringId::SafeZone));
    _promotionZoneView->SetActive(zone == LeagueZoneVariant::Promotion);
    _safetyZoneView->SetActive(zone == LeagueZoneVariant::Safe);
    _eliminationZoneView->SetActive(zone == LeagueZoneVariant::Elimination);
}

void LeagueRecyclerItemView::SetModel(const LeagueRecyclerItemViewModel& item) {
    _leagueZoneHeader->Object().SetActive(item.IsHeader());
    _leaguePlayer->Object().SetActive(!item.IsHeader());
    if (item.IsHeader())
        _leagueZoneHeader->SetModel(item.ZoneVariant);
    else
        _leaguePlayer->SetModel(*item.LeaguePlayer);
}

void LaurelAvatarView::SetModel(const std::optional<TournamentPlayerViewModel>& player) {
    _canvasGroup->SetOpacity(player ? 1 : 0.6f);
    _avatarView->SetImage(player ? player->Avatar : "");
    _nameText->SetText(player ? player->Name : "");
    _scoreText->SetText(player ? ToReadableNumber(player->Score) : "");
}

void PlayerLeagueAlbumItemView::SetModel(const PlayerLeagueOverviewViewModel& league) {
    _leagueName->SetText(fmt::format("{} {}", league.LeagueName, league.Tier));
    _leagueIcon->SetLeague(league.DivisionIconPath, league.Tier);
    _light->SetActive(league.LeagueState == PlayerLeagueState::Active);
    _statusActive->SetActive(league.LeagueState == PlayerLeagueState::Active);
    _statusCompleted->SetActive(league.LeagueState == PlayerLeagueState::Completed);
    _statusLocked->SetActive(league.LeagueState == PlayerLeagueState::Locked);
}

void PlayerLeagueAlbumItemView::SetConectionVisible(bool left, bool right) {
    _connectionLeft->SetActive(left);
    _connectionRight->SetActive(right);
}

void PlayerLeagueAlbumItemView::ShowTransition(float value) {
    const float presence = value < 0 ? value + 1 : value;
    for (const auto& connection : {_connectionLeft, _connectionRight})
        connection->Rect().SetLocalScale({presence * presence, presence * presence, 1});
    auto& icon = _playerLeagueIcon->Rect();
    const float scale = Lerp(0.6f, 1, std::min(presence, 1.0f));
    icon.SetLocalScale({scale, scale, 1});
    const float side = value < 0 ? 1 : -1;
    icon.SetAnchoredPosition({side * (1 - presence) * Rect().Size().X / 1.9f, 0});
}

}  // namespace Tavrinomek::Common
