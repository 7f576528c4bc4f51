// What the scenes of all rankings share: the list of players with its states, and the countdown above it. Their
// elements stand in widgets/Ranking.xml.
//
//     class LeagueFragmentScene
//         : public RankingScene<LeagueFragmentPresenter, ILeagueFragmentView, LeagueRecyclerItemsAdapter>
#pragma once

#include "core/time/CloudClock.h"
#include "ui/lists/Adapters.h"
#include "ui/lists/ListView.h"
#include "ui/scenes/DominoesScene.h"
#include "ui/views/MessageViews.h"
#include "ui/views/TimerView.h"

namespace Tavrinomek::Common {

template <class PresenterClass, class View, class Adapter = TournamentPlayersAdapter>
class RankingScene : public DominoesFragmentScene<PresenterClass>, public View {
protected:
    void BindView() override {
        _playersAdapter->OnClickListener = [this](const auto& player) { this->Presenter().OnPlayerClick(player); };
        _playersList->SetAdapter(_playersAdapter);
        _timer->SetOnTimerEndsAction([this] { ShowCountdown(false, true); });
    }
    void OnExitScene() override { this->Presenter().DetachView(); }

    void SetContentState(ContentState contentState) override {
        _content->SetActive(contentState == ContentState::Available);
        _loadingIndicator->SetActive(contentState == ContentState::Loading);
        _emptyView->SetVisible(contentState == ContentState::Empty);
    }
    void SetPlayersContentState(ContentState contentState) override {
        _playersList->Content()->SetActive(contentState == ContentState::Available);
        _playersLoadingIndicator->SetActive(contentState == ContentState::Loading);
        _playersEmptyView->SetVisible(contentState == ContentState::Empty);
    }
    void SetEndDate(const std::optional<DateTime>& endDate) override {
        const bool isOver = endDate && CloudClock::Now() > *endDate;
        ShowCountdown(endDate && !isOver, isOver);
        if (endDate && !isOver) _timer->SetEndDate(*endDate);
    }
    void SetNotInRankingIndicatorVisible(bool visible) override {
        if (visible == _indicatorNotInRanking->IsVisible()) return;
        _indicatorNotInRanking->SetVisible(visible);
        const float height = _indicatorNotInRanking->Rect().Size().Y;
        EndListHigherBy(visible ? height : -height);
    }
    void SetPlayers(const std::vector<typename View::Row>& players) override { _playersAdapter->SetData(players); }
    void ScrollToPlayerPosition(int position, bool smoothScroll) override {
        ScrollInNextFrame(_playersList, *_playersAdapter, position, smoothScroll);
    }
    void OpenPlayerProfile(const std::string& playerId) override {
        this->Navigator().OpenPlayerProfileDialog(playerId);
    }

    // By then the list has its rows in their places, and perhaps fewer of them. Under a finger it stays where it is.
    template <class List>
    void ScrollInNextFrame(Handle<List> list, const IRecyclerViewAdapter& adapter, int position, bool smoothScroll) {
        this->Post([=, &adapter] {
            if (list->HasBeenTouched()) return;
            const int nearest = std::clamp(position, 0, std::max(adapter.GetItemsCount() - 1, 0));
            if (smoothScroll)
                list->SmoothScrollTo(nearest);
            else
                list->ScrollTo(nearest);
        });
    }

private:
    void EndListHigherBy(float distance) {
        auto& list = _playersList->Rect();
        list.SetSizeDelta(list.SizeDelta() - Vector2{0, distance});
        list.SetAnchoredPosition(list.AnchoredPosition() + Vector2{0, distance / 2});
    }
    void ShowCountdown(bool isInProgress, bool isCompleted) {
        _inProgressHeader->SetActive(isInProgress);
        _completedHeader->SetActive(isCompleted);
    }

    Handle<SceneObject> _content;
    Handle<SceneObject> _loadingIndicator;
    Handle<StubView> _emptyView;
    Handle<SceneObject> _playersLoadingIndicator;
    Handle<StubView> _playersEmptyView;
    Handle<SceneObject> _inProgressHeader;
    Handle<SceneObject> _completedHeader;  // its result is being worked out
    Handle<TimerView> _timer;
    Handle<StubView> _indicatorNotInRanking;
    Handle<ListView> _playersList;
    const std::shared_ptr<Adapter> _playersAdapter = std::make_shared<Adapter>();

    BOOST_DESCRIBE_CLASS(RankingScene, (DominoesFragmentScene<PresenterClass>), (), (),
                         (_content, _loadingIndicator, _emptyView, _playersLoadingIndicator, _playersEmptyView,
                          _inProgressHeader, _completedHeader, _timer, _indicatorNotInRanking, _playersList))
};

}  // namespace Tavrinomek::Common
