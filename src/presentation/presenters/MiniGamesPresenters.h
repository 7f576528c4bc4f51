// The small games by which players get chips. They are offered in the shop, in a dialog of the menu, and in a dialog
// that other screens open when chips are missing.
#pragma once

#include <optional>

#include "base/Task.h"
#include "game/records/Options.h"
#include "game/records/PlayerBalance.h"
#include "presentation/models/ContentState.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/MiniGameViewModel.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IApplicationInfoRepository;
class IMiniGamesModel;

class IMiniGamesView : public IView {
public:
    // Without a game there is no card.
    virtual void SetJackpotGameState(const std::optional<MiniGameViewModel>& jackpotGame) = 0;
    virtual void SetFreeChipsState(const std::optional<MiniGameViewModel>& freeChips) = 0;
    virtual void SetAdGameState(const std::optional<MiniGameViewModel>& adGame) = 0;

    virtual void SetFetchingFreeChips(bool fetching) = 0;
    virtual void ShowFreeChips(const CurrencyAmount& chips) = 0;  // they are the player's now
    virtual void SetContentState(ContentState contentState) = 0;
    virtual void ShowGetFreeChipsError(const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void OpenJackpotGame() = 0;
    virtual void OpenAdMiniGame() = 0;
    virtual void Close() = 0;

    // Not every place has them.
    virtual void SetTitle(const std::string& /*title*/) {}
    virtual void OpenHelp(const std::string& /*info*/) {}
};

// Free chips are collected right on their card; the other games have screens of their own.
class MiniGamesDialogPresenter : public Presenter<IMiniGamesView> {
public:
    MiniGamesDialogPresenter();
    explicit MiniGamesDialogPresenter(std::shared_ptr<IMiniGamesModel> miniGames) : _miniGames(std::move(miniGames)) {}

    Task<> LoadData();

    Task<> OnFreeChipsCardClick();
    void OnAdGameCardClick() { Tell(&IMiniGamesView::OpenAdMiniGame); }
    void OnJackpotCardClick() { Tell(&IMiniGamesView::OpenJackpotGame); }
    void OnBtnCloseClick() { Tell(&IMiniGamesView::Close); }

private:
    void OnAttachView() override;
    void OnMiniGamesChanged(const std::vector<MiniGame>& miniGames);
    Task<> Load(LoadingMode loadingMode);

    const std::shared_ptr<IMiniGamesModel> _miniGames;
    BehaviorProperty<ContentState> _contentState{ContentState::None};
    BehaviorProperty<bool> _fetchingFreeChips{false};
};

class ShopFragmentPresenter final : public MiniGamesDialogPresenter {
public:
    ShopFragmentPresenter();
    ShopFragmentPresenter(std::shared_ptr<IMiniGamesModel> miniGames, std::shared_ptr<IApplicationInfoRepository> info)
        : MiniGamesDialogPresenter(std::move(miniGames)), _info(std::move(info)) {}

    void TrackShopFragmentOpen();
    void OnBtnInfoClick();

private:
    const std::shared_ptr<IApplicationInfoRepository> _info;
};

class ShopDialogPresenter final : public MiniGamesDialogPresenter {
public:
    void TrackShopDialogOpen();
    void Initialize(const ShopDialogViewModel& shopDialog) {
        if (!shopDialog.Title.empty()) Tell(&IMiniGamesView::SetTitle, shopDialog.Title);
    }
};

class INotEnoughBalanceView : public IView {
public:
    virtual void ShowWatchAdOption(const MiniGameViewModel& adMiniGame) = 0;
    virtual void HideWatchAdOption() = 0;
    virtual void ShowEarnChipsOptions() = 0;
    virtual void ShowLoader() = 0;
    virtual void OpenAdMiniGame() = 0;
    virtual void OpenShop() = 0;
    virtual void Close() = 0;
};

// Offers the card game and the way to the shop.
class NotEnoughBalancePresenter final : public Presenter<INotEnoughBalanceView> {
public:
    NotEnoughBalancePresenter();
    explicit NotEnoughBalancePresenter(std::shared_ptr<IMiniGamesModel> miniGames) : _miniGames(std::move(miniGames)) {}

    void TrackNotEnoughBalanceDialogOpen();
    Task<> LoadData();

    void OnBtnGoToShopClick();
    void OnBtnWatchAdClick();
    void OnBtnCloseClick() { Tell(&INotEnoughBalanceView::Close); }

private:
    void OnAttachView() override;
    void ShowContent(ContentState state);
    void ShowAdGame(const std::optional<MiniGameViewModel>& adGame);
    Task<> Load(LoadingMode loadingMode);

    const std::shared_ptr<IMiniGamesModel> _miniGames;
    BehaviorProperty<std::optional<MiniGameViewModel>> _adMiniGame{std::nullopt};
    BehaviorProperty<ContentState> _contentState{ContentState::None};
};

}  // namespace Tavrinomek::Common
