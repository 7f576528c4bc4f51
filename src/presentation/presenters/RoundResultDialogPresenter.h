// The pause after a round, with an advertisement where there is one.
#pragma once

#include "presentation/models/RoundResultViewModel.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IAdsModel;

class IRoundResultDialogView : public IView {
public:
    virtual void ShowMrecAd(const std::string& placement) = 0;
    virtual void CloseMrecAd() = 0;
    virtual void SetRoundResult(const RoundResultViewModel& roundResult) = 0;
    virtual void Close() = 0;
};

class RoundResultDialogPresenter final : public Presenter<IRoundResultDialogView> {
public:
    RoundResultDialogPresenter();
    explicit RoundResultDialogPresenter(std::shared_ptr<IAdsModel> ads) : _adsModel(std::move(ads)) {}

    void Initialize(const RoundResultViewModel& roundResult) { _gameResult.Accept(roundResult); }
    void OnViewReady();
    void OnBtnContinueClick() { Close(); }
    void OnTimerExpire() { Close(); }

private:
    void OnAttachView() override { Show(_gameResult, &IRoundResultDialogView::SetRoundResult); }
    void OnDetachView() override { Tell(&IRoundResultDialogView::CloseMrecAd); }
    void Close();

    const std::shared_ptr<IAdsModel> _adsModel;
    DataSource<RoundResultViewModel> _gameResult;
};

}  // namespace Tavrinomek::Common
