// Everything about places and leagues: the rows of the rankings, the first three, and the album of leagues.
#pragma once

#include <optional>

#include "core/text/Localization.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Label.h"
#include "presentation/models/LeagueViewModels.h"
#include "presentation/models/TournamentViewModels.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {

// A player in a ranking. The player's own row has a frame.
class PlayerItemView : public AbstractButton {
protected:
    void SetPlayer(const PlayerViewModel& player, const std::string& position, int score,
                   const std::vector<ImageViewModel>& prizes);

private:
    Handle<Label> _positionText;
    Handle<Label> _nameText;
    Handle<Label> _scoreText;
    Handle<ImageView> _avatar;
    Handle<ImageView> _country;
    Handle<SceneObject> _outline;
    std::vector<Handle<PrizeView>> _prizeViews;

    BOOST_DESCRIBE_CLASS(PlayerItemView, (AbstractButton), (), (),
                         (_positionText, _nameText, _scoreText, _avatar, _country, _outline, _prizeViews))
};

class TournamentPlayerItemView : public PlayerItemView {
public:
    void SetModel(const TournamentPlayerViewModel& player) {
        SetPlayer(player, std::to_string(player.Position), player.Score, player.Prizes);
    }
    void SetAfterGap(bool isAfterGap) { _gap->SetActive(isAfterGap); }  // the places before it aren't listed

private:
    Handle<SceneObject> _gap;

    BOOST_DESCRIBE_CLASS(TournamentPlayerItemView, (PlayerItemView), (), (), (_gap))
};

class LeaguePlayerItemView : public PlayerItemView {
public:
    void SetModel(const LeaguePlayerViewModel& player) {
        SetPlayer(player, ToReadableNumber(player.Position), player.Score, player.Prizes);
    }

    BOOST_DESCRIBE_CLASS(LeaguePlayerItemView, (PlayerItemView), (), (), ())
};

// One of the leagues in a list, with what it gives away.
class LeagueItemView : public AbstractButton {
public:
    void SetLeagueName(const std::string& name) { _leagueNameText->SetText(name); }
    void SetLeagueIcon(const std::string& icon) { _leagueIconView->SetImage(icon); }
    void SetPrizePool(const std::string& prize) { _prizeValueText->SetText(prize); }
    void SetIndicatorIsMe(bool isMe) { _indicatorIsMe->SetActive(isMe); }

private:
    Handle<Label> _leagueNameText;
    Handle<LeagueIconView> _leagueIconView;
    Handle<Label> _prizeValueText;
    Handle<SceneObject> _indicatorIsMe;

    BOOST_DESCRIBE_CLASS(LeagueItemView, (AbstractButton), (), (),
                         (_leagueNameText, _leagueIconView, _prizeValueText, _indicatorIsMe))
};

// What the places below it lead to.
class LeagueZoneHeaderView : public View {
public:
    void SetModel(LeagueZoneVariant zone);

private:
    Handle<Label> _title;
    Handle<SceneObject> _promotionZoneView;
    Handle<SceneObject> _safetyZoneView;
    Handle<SceneObject> _eliminationZoneView;

    BOOST_DESCRIBE_CLASS(LeagueZoneHeaderView, (View), (), (),
                         (_title, _promotionZoneView, _safetyZoneView, _eliminationZoneView))
};

// A row of the league's list: a player, or the header of a zone.
class LeagueRecyclerItemView : public View {
public:
    void SetModel(const LeagueRecyclerItemViewModel& item);
    LeaguePlayerItemView& LeaguePlayer() const { return *_leaguePlayer; }

private:
    Handle<LeaguePlayerItemView> _leaguePlayer;
    Handle<LeagueZoneHeaderView> _leagueZoneHeader;

    BOOST_DESCRIBE_CLASS(LeagueRecyclerItemView, (View), (), (), (_leaguePlayer, _leagueZoneHeader))
};

// One of the first three, or their empty place. Its file shows which place it is.
class LaurelAvatarView : public AbstractButton {
public:
    void SetModel(const std::optional<TournamentPlayerViewModel>& player);

private:
    Handle<Label> _nameText;
    Handle<AvatarView> _avatarView;
    Handle<Label> _scoreText;
    Handle<CanvasGroup> _canvasGroup;

    BOOST_DESCRIBE_CLASS(LaurelAvatarView, (AbstractButton), (), (), (_nameText, _avatarView, _scoreText, _canvasGroup))
};

// A league in the album of all leagues, joined to its neighbours.
class PlayerLeagueAlbumItemView : public View {
public:
    void SetModel(const PlayerLeagueOverviewViewModel& league);
    void SetConectionVisible(bool left, bool right);

    // While the page comes (0 to 1) and goes (0 to −1), the stone shrinks and stays near the middle.
    void ShowTransition(float value);

private:
    Handle<SceneObject> _connectionLeft;
    Handle<SceneObject> _connectionRight;
    Handle<SceneObject> _playerLeagueIcon;
    Handle<SceneObject> _light;  // around the player's own league
    Handle<LeagueIconView> _leagueIcon;
    Handle<Label> _leagueName;
    Handle<SceneObject> _statusActive;
    Handle<SceneObject> _statusCompleted;
    Handle<SceneObject> _statusLocked;

    BOOST_DESCRIBE_CLASS(PlayerLeagueAlbumItemView, (View), (), (),
                         (_connectionLeft, _connectionRight, _playerLeagueIcon, _light, _leagueIcon, _leagueName,
                          _statusActive, _statusCompleted, _statusLocked))
};

}  // namespace Tavrinomek::Common
