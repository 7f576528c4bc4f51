// The dialogs over a running game: whether to leave it, and the short pause between rounds for an advertisement.
#pragma once

#include "game/records/Ads.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IAdsModel;

class IQuitGameDialogView : public IView {
public:
    virtual void SetQuitGameInfo(const QuitGameInfoViewModel& quitGameInfo) = 0;
    virtual void CloseWithResult(bool leaveCurrentGame) = 0;
    virtual void ShowMrec(const std::string& placement) = 0;
    virtual void HideMrec() = 0;
};

class QuitGameDialogPresenter final : public Presenter<IQuitGameDialogView> {
public:
    void Initialize(QuitGameInfo info);
    void TrackQuitGameDialogOpen();
    void OnViewReady();
    void OnBtnLeaveClick();
    void OnBtnStayClick();

private:
    void OnDetachView() override { Tell(&IQuitGameDialogView::HideMrec); }

    QuitGameInfo _info;
};

class IQuitSoloGameDialogView : public IView {
public:
    virtual void CloseWithResult(DialogResultVariant result) = 0;
    virtual void ShowMrec(const std::string& placement) = 0;
    virtual void HideMrec() = 0;
};

class QuitSoloGameDialogPresenter final : public Presenter<IQuitSoloGameDialogView> {
public:
    void OnViewReady();
    void OnBtnRestartGameClick() { Tell(&IQuitSoloGameDialogView::CloseWithResult, DialogResultVariant::Positive); }
    void OnBtnMainMenuClick() { Tell(&IQuitSoloGameDialogView::CloseWithResult, DialogResultVariant::Negative); }
    void OnBtnCloseClick() { Tell(&IQuitSoloGameDialogView::CloseWithResult, DialogResultVariant::None); }

private:
    void OnDetachView() override { Tell(&IQuitSoloGameDialogView::HideMrec); }
};

class IAdBreakDialogView : public IView {
public:
    virtual void ShowInterstitialAd(const std::string& placement, const std::vector<CustomAdEvent>& customEvents) = 0;
    virtual void Close() = 0;
};

class AdBreakDialogPresenter final : public Presenter<IAdBreakDialogView> {
public:
    AdBreakDialogPresenter();
    explicit AdBreakDialogPresenter(std::shared_ptr<IAdsModel> ads) : _adsModel(std::move(ads)) {}

    void Initialize(std::string placement, std::vector<CustomAdEvent> customEvents);
    void OnViewReady();
    void OnViewInterstitialAd(bool /*isWatched*/) { Tell(&IAdBreakDialogView::Close); }

private:
    const std::shared_ptr<IAdsModel> _adsModel;
    std::string _placement;
    std::vector<CustomAdEvent> _customEvents;
};

}  // namespace Tavrinomek::Common
