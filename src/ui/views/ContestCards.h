// The cards of contests that run until a certain moment: the player's league and their tournament.
#pragma once

#include <optional>

#include "platform/canvas/Label.h"
#include "presentation/models/LeagueViewModels.h"
#include "presentation/models/TournamentViewModels.h"
#include "ui/views/PictureViews.h"
#include "ui/views/ProgressViews.h"
#include "ui/views/TimerView.h"

namespace Tavrinomek::Common {

class ContestCardView : public AbstractButton {
protected:
    struct State {
        bool IsLoading = false;
        bool IsNone = false;  // there is nothing to tell
        bool IsPlayerParticipating = false;
        bool IsCompleted = false;  // its result is being worked out
        DateTime EndDate;
    };
    void SetState(const State& state);

private:
    void SetCompleted(bool isCompleted);

    Handle<IndeterminateProgressBar> _loadingIndicator;
    Handle<SceneObject> _cardContent;
    Handle<SceneObject> _footerContent;     // how the player does
    Handle<SceneObject> _emptyViewContent;  // how to take part
    Handle<SceneObject> _subtitleInprogress;
    Handle<SceneObject> _subtitleCompleted;
    Handle<TimerView> _timerView;

    BOOST_DESCRIBE_CLASS(ContestCardView, (AbstractButton), (), (),
                         (_loadingIndicator, _cardContent, _footerContent, _emptyViewContent, _subtitleInprogress,
                          _subtitleCompleted, _timerView))
};

class LeagueCardView : public ContestCardView {
public:
    void SetModel(const std::optional<PlayerLeagueViewModel>& league);  // none while it is on its way

private:
    Handle<Label> _leagueNameText;
    Handle<Label> _leagueTierText;
    Handle<LeagueIconView> _leagueIconView;
    Handle<Label> _userZoneText;

    BOOST_DESCRIBE_CLASS(LeagueCardView, (ContestCardView), (), (),
                         (_leagueNameText, _leagueTierText, _leagueIconView, _userZoneText))
};

class TournamentCardView : public ContestCardView {
public:
    void SetModel(const PlayerTournamentViewModel& tournament);

private:
    Handle<Label> _cardTitleText;
    Handle<Label> _userNameText;
    Handle<Label> _userScoreText;
    Handle<Label> _userPlaceText;

    BOOST_DESCRIBE_CLASS(TournamentCardView, (ContestCardView), (), (),
                         (_cardTitleText, _userNameText, _userScoreText, _userPlaceText))
};

}  // namespace Tavrinomek::Common
