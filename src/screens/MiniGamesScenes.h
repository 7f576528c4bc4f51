// The places where the small games are offered: the shop as a page and as a dialog, the dialog of the menu, and the one
// for players who lack chips.
#pragma once

#include "core/text/LocalizedText.h"
#include "presentation/IDominoesNavigator.h"
#include "presentation/presenters/MiniGamesPresenters.h"
#include "ui/scenes/DialogScene.h"
#include "ui/views/GameCards.h"
#include "ui/views/Winnings.h"

namespace Tavrinomek::Common {

// The cards of the games, and what a tap on them does.
template <class Scene>
class OffersMiniGames : public Scene, public IMiniGamesView {
protected:
    void BindView() override {
        _freeChipsCard->OnClickListener = [this] { this->Presenter().OnFreeChipsCardClick().Forget(); };
        _adGameCard->OnClickListener = [this] { this->Presenter().OnAdGameCardClick(); };
        if (_jackpotCard) _jackpotCard->OnClickListener = [this] { this->Presenter().OnJackpotCardClick(); };
    }
    void OnCreateScene() override {
        Scene::OnCreateScene();
        this->Presenter().AttachView(this);
        this->Presenter().LoadData().Forget();
    }
    void OnExitScene() override { this->Presenter().DetachView(); }

    void SetJackpotGameState(const std::optional<MiniGameViewModel>& jackpotGame) override {
        if (_jackpotCard) _jackpotCard->SetModel(jackpotGame);
    }
    void SetFreeChipsState(const std::optional<MiniGameViewModel>& freeChips) override {
        _freeChipsCard->SetModel(freeChips);
    }
    void SetAdGameState(const std::optional<MiniGameViewModel>& adGame) override { _adGameCard->SetModel(adGame); }
    void SetFetchingFreeChips(bool fetching) override { _freeChipsCard->SetPlaying(fetching); }
    void ShowFreeChips(const CurrencyAmount& chips) override { FlyToBalance(chips, _freeChipsCard->PlaceOfPrize()); }
    void SetContentState(ContentState contentState) override {
        _loader->SetActive(contentState == ContentState::Loading);
        _content->SetActive(contentState == ContentState::Available);
        _emptyView->SetActive(contentState == ContentState::Empty);
    }
    void ShowGetFreeChipsError(const MessageBoxDialogViewModel& messageBox) override {
        this->Navigator().OpenMessageBoxDialog(*this, messageBox);
    }
    void OpenJackpotGame() override { this->Navigator().OpenJackpot(); }
    void OpenAdMiniGame() override { this->Navigator().OpenAdMiniGameDialog(); }
    void Close() override { this->CloseScene(); }

private:
    Handle<SceneObject> _content;
    Handle<SceneObject> _loader;
    Handle<SceneObject> _emptyView;
    Handle<MiniGameShopCardView> _freeChipsCard;
    OptionalHandle<MiniGameShopCardView> _jackpotCard;
    Handle<MiniGameShopCardView> _adGameCard;

    BOOST_DESCRIBE_CLASS(OffersMiniGames, (Scene), (), (),
                         (_content, _loader, _emptyView, _freeChipsCard, _jackpotCard, _adGameCard))
};

class MiniGamesDialogScene final : public OffersMiniGames<DialogScene<MiniGamesDialogPresenter>> {
    BOOST_DESCRIBE_CLASS(MiniGamesDialogScene, (OffersMiniGames), (), (), ())
};

class ShopFragmentScene final : public OffersMiniGames<DominoesFragmentScene<ShopFragmentPresenter>> {
    void BindView() override;
    void OnCreateScene() override;

    void OpenHelp(const std::string& info) override { Navigator().OpenInfoDialg(info); }
    void Close() override { Navigator().GoBackOrDefault(); }

    Handle<AbstractButton> _btnBack;
    Handle<AbstractButton> _btnInfo;

    BOOST_DESCRIBE_CLASS(ShopFragmentScene, (OffersMiniGames), (), (), (_btnBack, _btnInfo))
};

class ShopDialogScene final : public OffersMiniGames<DialogScene<ShopDialogPresenter>> {
    void OnCreateScene() override;

    void SetTitle(const std::string& title) override { _title->SetLocalizedText(title); }

    Handle<LocalizedText> _title;

    BOOST_DESCRIBE_CLASS(ShopDialogScene, (OffersMiniGames), (), (), (_title))
};

class NotEnoughBalanceDialogScene final : public DialogScene<NotEnoughBalancePresenter>, public INotEnoughBalanceView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void ShowWatchAdOption(const MiniGameViewModel& adMiniGame) override { _adGameCard->SetModel(adMiniGame); }
    void HideWatchAdOption() override { _adGameCard->SetModel(std::nullopt); }
    void ShowEarnChipsOptions() override { SetLoading(false); }
    void ShowLoader() override { SetLoading(true); }
    void OpenAdMiniGame() override { Navigator().OpenAdMiniGameDialog(); }
    void OpenShop() override;
    void Close() override { CloseScene(); }

    void SetLoading(bool isLoading) {
        _loader->SetActive(isLoading);
        _content->SetActive(!isLoading);
    }

    Handle<SceneObject> _content;
    Handle<SceneObject> _loader;
    Handle<MiniGameShopCardView> _adGameCard;
    Handle<AbstractButton> _goToShopCard;

    BOOST_DESCRIBE_CLASS(NotEnoughBalanceDialogScene, (DialogScene), (), (),
                         (_content, _loader, _adGameCard, _goToShopCard))
};

}  // namespace Tavrinomek::Common
