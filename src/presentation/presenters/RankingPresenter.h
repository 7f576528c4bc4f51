// What every page with a ranking does: it shows at once what this device remembers, asks the server, shows what is new,
// and leads to the player's own row.
//
//     class LeagueFragmentPresenter : public RankingPresenter<ILeagueFragmentView> {
//         Task<> Load(LoadingMode loadingMode) override {
//             const auto league = co_await _leagues->GetPlayerLeagueInfo(loadingMode);
//             ShowContest(league.League.SeasonEnd, league.League.PlayerParticipating, loadingMode);
//             ShowPlayers(ToRows(league.Members), loadingMode);
//         }
#pragma once

#include "core/Collections.h"
#include "presentation/models/ContentState.h"
#include "presentation/models/LeagueViewModels.h"
#include "presentation/models/TournamentViewModels.h"
#include "presentation/presenters/CachedThenNew.h"
#include "presentation/presenters/Presenter.h"
#include "repositories/TournamentsRepository.h"

namespace Tavrinomek::Common {

template <class RowModel>
class IRankingView : public IView {
public:
    using Row = RowModel;

    virtual void SetContentState(ContentState contentState) = 0;          // of the whole page
    virtual void SetPlayersContentState(ContentState contentState) = 0;   // of the list on it
    virtual void SetEndDate(const std::optional<DateTime>& endDate) = 0;  // none: nothing counts down
    virtual void SetNotInRankingIndicatorVisible(bool visible) = 0;
    virtual void SetPlayers(const std::vector<Row>& players) = 0;
    virtual void ScrollToPlayerPosition(int position, bool smoothScroll) = 0;
    virtual void OpenPlayerProfile(const std::string& playerId) = 0;
};

// Who is in a row; nobody in a header.
inline const PlayerViewModel* PlayerIn(const TournamentPlayerViewModel& row) { return &row; }
inline const PlayerViewModel* PlayerIn(const LeagueRecyclerItemViewModel& row) {
    return row.IsHeader() ? nullptr : &*row.LeaguePlayer;
}

// The first one that matches, or −1.
template <class Item, class Condition>
int FindPosition(const std::vector<Item>& items, Condition isMeant) {
    const auto found = std::ranges::find_if(items, isMeant);
    return found == items.end() ? -1 : int(found - items.begin());
}

template <class View>
class RankingPresenter : public Presenter<View> {
public:
    using Row = typename View::Row;
    using IView = IRankingView<Row>;

    Task<> LoadData() {
        co_await CachedThenNew(this, [this](LoadingMode loadingMode) { return LoadAndSettle(loadingMode); });
    }

    void OnPlayerClick(const Row& row) {
        if (const auto* player = PlayerIn(row)) this->Tell(&IView::OpenPlayerProfile, player->PlayerId);
    }

protected:
    void OnAttachView() override {
        this->Show(_contentState, &IView::SetContentState);
        this->Show(_playersState, &IView::SetPlayersContentState);
        this->Show(_endDate, &IView::SetEndDate);
        this->Show(_players, &IView::SetPlayers);
    }

    // Tells what it finds by the functions below. What it throws is logged, and what is shown already stays.
    virtual Task<> Load(LoadingMode loadingMode) = 0;

    void ShowContest(std::optional<DateTime> endDate, bool isPlayerParticipating, LoadingMode loadingMode) {
        _endDate.Set(endDate);
        _contentState.Set(ContentState::Available);
        const bool isKnownForSure = loadingMode == LoadingMode::Remote;
        if (isKnownForSure) this->Tell(&IView::SetNotInRankingIndicatorVisible, !isPlayerParticipating);
    }
    void ShowNoContest() { _contentState.Set(ContentState::Loading); }  // the server may still know one

    void ShowPlayers(std::vector<Row> players, LoadingMode loadingMode) {
        const bool isNew = loadingMode == LoadingMode::Remote;
        const int own = FindPosition(players, [](const Row& row) { return PlayerIn(row) && PlayerIn(row)->IsMe; });
        _playersState.Set(players.empty() ? ContentState::Loading : ContentState::Available);
        _players.Set(std::move(players));
        if (_isLookingAround || (own < 0 && !isNew)) return;
        this->Tell(&IView::ScrollToPlayerPosition, std::max(own, 0), isNew);
        _isLookingAround = isNew && !_players.Get().empty();
    }

private:
    // Once the server has had its say, nobody waits for anything any more.
    Task<> LoadAndSettle(LoadingMode loadingMode) {
        const auto load = Load(loadingMode);
        co_await load.Settled();
        if (loadingMode == LoadingMode::Remote) {
            const bool isAnybodyKnown = !_players.Get().empty();
            if (load.IsFaulted() && !isAnybodyKnown) _contentState.Set(ContentState::Empty);
            for (auto* state : {&_contentState, &_playersState})
                if (state->Get() == ContentState::Loading) state->Set(ContentState::Empty);
        }
        load.Result();
    }

    BehaviorProperty<ContentState> _contentState{ContentState::Loading};
    BehaviorProperty<ContentState> _playersState{ContentState::Loading};
    BehaviorProperty<std::optional<DateTime>> _endDate{std::nullopt};
    BehaviorProperty<std::vector<Row>> _players{{}};
    bool _isLookingAround = false;  // the player has been led to their row, and is free to go from there
};

// The ranking of a tournament, with what each place wins.
template <class View>
class TournamentRankingPresenter : public RankingPresenter<View> {
protected:
    explicit TournamentRankingPresenter(std::shared_ptr<ITournamentsRepository> tournaments)
        : _tournaments(std::move(tournaments)) {}

    Task<> LoadTournament(TournamentClass tournamentClass, LoadingMode loadingMode) {
        const auto info = co_await _tournaments->GetPlayerTournamentInfo(loadingMode, tournamentClass);
        if (!info) co_return this->ShowNoContest();
        const auto& tournament = info->Tournament;
        const bool isNextOne = std::exchange(_tournamentId, tournament.Id) != tournament.Id;
        if (isNextOne) this->ShowPlayers({}, loadingMode);
        this->ShowContest(tournament.EndDate, info->HasPlayerInfo() && tournament.PlayerParticipating, loadingMode);
        const auto players = co_await _tournaments->GetTournamentPlayers(loadingMode, tournament.Id);
        const bool isNextOneShown = _tournamentId != tournament.Id;
        if (isNextOneShown) co_return;
        this->ShowPlayers(MapTo(players,
                                [&](const TournamentPlayer& player) {
                                    return TournamentPlayerViewModelMapper::Map(player, tournament.Awards);
                                }),
                          loadingMode);
    }

private:
    const std::shared_ptr<ITournamentsRepository> _tournaments;
    std::string _tournamentId;
};

}  // namespace Tavrinomek::Common
