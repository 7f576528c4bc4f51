/*
 * Offers the ways to get chips: the mini games, the shop's variants of that page, and the dialog
 * for a balance that is too low. LoadData sets the state to loading and runs Load through
 * CachedThenNew, Load has the model fetch the games, and the views are told through the model's
 * list and the presenters' own states. FindGame decides for both dialogs whether a game is offered
 * at all.
 */
#include "presentation/presenters/MiniGamesPresenters.h"

#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "domain/economy/MiniGamesModel.h"
#include "presentation/presenters/CachedThenNew.h"
#include "repositories/ApplicationInfoRepository.h"

namespace Tavrinomek::Common {

namespace {

// A game in which nothing can be won isn't offered.
std::optional<MiniGameViewModel> FindGame(const std::vector<MiniGame>& miniGames, MiniGameId id) {
    const auto found = std::ranges::find(miniGames, id, &MiniGame::Id);
    if (found == miniGames.end() || found->Prizes.empty()) return std::nullopt;
    return MiniGameViewModelMapper::Map(*found);
}

}  // namespace

MiniGamesDialogPresenter::MiniGamesDialogPresenter() : MiniGamesDialogPresenter(std::make_shared<MiniGamesModel>()) {}

void MiniGamesDialogPresenter::OnAttachView() {
    Show(_contentState, &IMiniGamesView::SetContentState);
    Show(_fetchingFreeChips, &IMiniGamesView::SetFetchingFreeChips);
    Listen(_miniGames->MiniGames(), Bind(this, &MiniGamesDialogPresenter::OnMiniGamesChanged));
}

void MiniGamesDialogPresenter::OnMiniGamesChanged(const std::vector<MiniGame>& miniGames) {
    // Each of the three places is told on every change, also with an empty value, so a game that
    // has left the list disappears from the view too.
    Tell(&IMiniGamesView::SetJackpotGameState, FindGame(miniGames, MiniGameId::Jackpot));
    Tell(&IMiniGamesView::SetFreeChipsState, FindGame(miniGames, MiniGameId::FreeChips));
    Tell(&IMiniGamesView::SetAdGameState, FindGame(miniGames, MiniGameId::AdGame));
    // The flag is derived from the list as well as set by the click, so a round that is already
    // running blocks a new one after the dialog is opened again.
    _fetchingFreeChips.Set(std::ranges::any_of(miniGames, [](const MiniGame& game) {
        return game.Id == MiniGameId::FreeChips && game.IsBeingPlayed;  // perhaps since an earlier visit
    }));
}

Task<> MiniGamesDialogPresenter::LoadData() {
    _contentState.Set(ContentState::Loading);
    co_await CachedThenNew(this, [this](LoadingMode loadingMode) { return Load(loadingMode); });
    // Still loading at this point means that no pass has found any game. The check keeps the
    // Available that Load may have set.
    if (_contentState.Get() == ContentState::Loading) _contentState.Set(ContentState::Empty);
}

Task<> MiniGamesDialogPresenter::Load(LoadingMode loadingMode) {
    co_await _miniGames->LoadMiniGames(loadingMode);
    // An empty list changes nothing here, because a later pass may still bring games; the verdict
    // Empty is left to LoadData.
    if (!_miniGames->MiniGames().Get().empty()) _contentState.Set(ContentState::Available);
}

Task<> MiniGamesDialogPresenter::OnFreeChipsCardClick() {
    if (_fetchingFreeChips.Get()) co_return Log::Info("Already fetching free chips");
    // Set before the first co_await, so that a second tap during the request is turned away by the
    // check above.
    _fetchingFreeChips.Set(true);
    const auto result = co_await _miniGames->Play(MiniGameId::FreeChips, CurrencyId::None, "");
    // Cleared before the result is looked at, so the card is released after a failure just as
    // after a win.
    _fetchingFreeChips.Set(false);
    // Besides success, only a server error is reported; any other result ends without a message.
    if (result.IsSuccess())
        Tell(&IMiniGamesView::ShowFreeChips, CurrencyAmount{result.AddedCurrency, result.Amount});
    else if (result.Result == OperationResult::ServerError)
        Tell(&IMiniGamesView::ShowGetFreeChipsError,
             MessageBoxDialogViewModel::CreateNegative(ToText(StringId::MiniGames_Error_GetFreeChips_Title),
                                                       ToText(StringId::MiniGames_Error_GetFreeChips_Message),
                                                       ToText(StringId::App_Button_OK)));
}

ShopFragmentPresenter::ShopFragmentPresenter()
    : ShopFragmentPresenter(std::make_shared<MiniGamesModel>(), std::make_shared<ApplicationInfoRepository>()) {}

void ShopFragmentPresenter::TrackShopFragmentOpen() { ShopFragmentOpenHandlerFunction().Execute(); }
void ShopFragmentPresenter::OnBtnInfoClick() { Tell(&IMiniGamesView::OpenHelp, _info->GetShopInfo()); }

void ShopDialogPresenter::TrackShopDialogOpen() { ShopDialogOpenHandlerFunction().Execute(); }

NotEnoughBalancePresenter::NotEnoughBalancePresenter()
    : NotEnoughBalancePresenter(std::make_shared<MiniGamesModel>()) {}

void NotEnoughBalancePresenter::OnAttachView() {
    Listen(_adMiniGame, Bind(this, &NotEnoughBalancePresenter::ShowAdGame));
    Listen(_contentState, Bind(this, &NotEnoughBalancePresenter::ShowContent));
}

// The option is hidden explicitly when there is no game, so the view needs no assumption about how
// it started.
void NotEnoughBalancePresenter::ShowAdGame(const std::optional<MiniGameViewModel>& adGame) {
    if (adGame)
        Tell(&INotEnoughBalanceView::ShowWatchAdOption, *adGame);
    else
        Tell(&INotEnoughBalanceView::HideWatchAdOption);
}

void NotEnoughBalancePresenter::ShowContent(ContentState state) {
    // Other states have no counterpart in this dialog and leave the view unchanged.
    if (state == ContentState::Available) Tell(&INotEnoughBalanceView::ShowEarnChipsOptions);
    if (state == ContentState::Loading) Tell(&INotEnoughBalanceView::ShowLoader);
}

void NotEnoughBalancePresenter::TrackNotEnoughBalanceDialogOpen() {
    NotEnoughBalanceDialogOpenHandlerFunction().Execute();
}

Task<> NotEnoughBalancePresenter::LoadData() {
    _contentState.Set(ContentState::Loading);
    co_await CachedThenNew(this, [this](LoadingMode loadingMode) { return Load(loadingMode); });
}

// The way to the shop is there even when nothing can be loaded.
Task<> NotEnoughBalancePresenter::Load(LoadingMode loadingMode) {
    // A failed load is logged and goes no further, so the state below still becomes Available and
    // the loader gives way to the options.
    try {
        co_await _miniGames->LoadMiniGames(loadingMode);
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
    // Set just when the game is found, and FindGame also rejects one without prizes. A pass
    // without it therefore keeps what an earlier pass found: found and then missing still offers
    // the ad.
    if (const auto adGame = FindGame(_miniGames->MiniGames().Get(), MiniGameId::AdGame)) _adMiniGame.Set(adGame);
    // Comes after the ad game, so that the option is settled before the options as a whole are
    // shown.
    _contentState.Set(ContentState::Available);
}

void NotEnoughBalancePresenter::OnBtnGoToShopClick() {
    // The click is recorded before the view is asked to open something else; OnBtnWatchAdClick
    // keeps the same order.
    NotEnoughBalanceDialogGoToShopClickHandlerFunction().Execute();
    Tell(&INotEnoughBalanceView::OpenShop);
}

void NotEnoughBalancePresenter::OnBtnWatchAdClick() {
    NotEnoughBalanceDialogWatchAdsClickHandlerFunction().Execute();
    Tell(&INotEnoughBalanceView::OpenAdMiniGame);
}

}  // namespace Tavrinomek::Common
