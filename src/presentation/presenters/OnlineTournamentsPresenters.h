// The tournaments of the three variants of the game: the page with the player's league and its tabs, and what each tab
// shows and starts.
#pragma once

#include "presentation/presenters/RankingPresenter.h"
#include "presentation/presenters/StartGameBehaviour.h"

namespace Tavrinomek::Common {

// Declarations are enough here because a shared_ptr can hold an incomplete type; the constructors
// that create the objects are in the .cpp, where the types are complete.
class DominoesGamesModel;
class IApplicationInfoRepository;
class IStartGameModel;
class PlayerLeagueCard;

class IOnlineTournamentsFragmentView : public IView {
public:
    // A request to open the page. The tab is marked separately, by SetActiveTournamentsPage, once
    // OnOpenTournamentsPage has been called.
    virtual void NavigateTo(OnlineTournamentsPage page) = 0;
    virtual void SetActiveTournamentsPage(OnlineTournamentsPage page) = 0;
    virtual void SetLeague(const std::optional<PlayerLeagueViewModel>& league) = 0;  // none: it is on its way
    virtual void OpenLeague() = 0;
    virtual void OpenHelp(const std::string& info) = 0;
    virtual void GoBack() = 0;
};

class OnlineTournamentsFragmentPresenter final : public Presenter<IOnlineTournamentsFragmentView> {
public:
    OnlineTournamentsFragmentPresenter();
    OnlineTournamentsFragmentPresenter(std::shared_ptr<PlayerLeagueCard> leagueCard,
                                       std::shared_ptr<IApplicationInfoRepository> info)
        : _leagueCard(std::move(leagueCard)), _info(std::move(info)) {}

    void LoadData();  // opens the tab that was open last
    // To be called when a page has really opened, however that came about: it remembers the page
    // for the next LoadData and marks its tab.
    void OnOpenTournamentsPage(OnlineTournamentsPage page);

    void OnTabClick(OnlineTournamentsPage page) { Tell(&IOnlineTournamentsFragmentView::NavigateTo, page); }
    void OnBackClick() { Tell(&IOnlineTournamentsFragmentView::GoBack); }
    void OnInfoClick();
    void OnLeagueCardClick() { Tell(&IOnlineTournamentsFragmentView::OpenLeague); }

private:
    void OnAttachView() override;

    const std::shared_ptr<PlayerLeagueCard> _leagueCard;
    const std::shared_ptr<IApplicationInfoRepository> _info;
    // Changed only by OnOpenTournamentsPage. It outlives a detached view, so the next one is told
    // the page on attach.
    DataSource<OnlineTournamentsPage> _activePage;
};

class IOnlineTournamentsPageFragmentView : public IRankingView<TournamentPlayerViewModel>, public IStartGameView {
public:
    virtual void SetDominoesGame(const std::optional<DominoesGameViewModel>& dominoesGame) = 0;  // none isn't offered
};

class OnlineTournamentsPageFragmentPresenter final
    : public TournamentRankingPresenter<IOnlineTournamentsPageFragmentView> {
public:
    // Bundled so that the base can be given the repository while the whole set is kept. The
    // default constructor fills it by position, so the order of the fields matters.
    struct Models {
        std::shared_ptr<DominoesGamesModel> DominoesGames;
        std::shared_ptr<IStartGameModel> StartGame;
        std::shared_ptr<ITournamentsRepository> Tournaments;
    };
    OnlineTournamentsPageFragmentPresenter();
    // The base is initialized before the members, so it copies its pointer while models is still
    // whole; only then is the rest moved away.
    explicit OnlineTournamentsPageFragmentPresenter(Models models)
        : TournamentRankingPresenter(models.Tournaments), _models(std::move(models)) {}

    // Has to come before the other calls, since it decides which game and which tournament they
    // are about.
    Task<> OnViewReady(OnlineTournamentsPage page);
    void OnStartGameClick();
    void OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult);

private:
    void OnAttachView() override;
    // Reads the class at the time of the call, so a load before OnViewReady would ask for
    // Undefined.
    Task<> Load(LoadingMode loadingMode) override { return LoadTournament(_tournamentClass, loadingMode); }
    std::optional<DominoesGameViewModel> FindDominoesGame() const;

    const Models _models;
    // Both hold these placeholders until OnViewReady derives them from the page.
    DominoesGameId _dominoesGameId = DominoesGameId::None;
    TournamentClass _tournamentClass = TournamentClass::Undefined;
};

}  // namespace Tavrinomek::Common
