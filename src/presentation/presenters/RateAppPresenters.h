// Asks players who have won a few games whether they want to rate this one. An unseen screen opens the question and
// deals with the answer.
#pragma once

#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

enum class RateAppDialogResultVariant { Rate = 0, Later = 1 };

class IRateAppView : public IView {
public:
    virtual void OpenRateAppDialog() = 0;
    virtual void ShowThanks() = 0;  // and closes a moment later
    virtual void Close() = 0;
};

class RateAppPresenter final : public Presenter<IRateAppView> {
public:
    void OnViewReady();
    void OnRateAppDialogResult(RateAppDialogResultVariant result);
};

class IRateAppDialogView : public IView {
public:
    virtual void Close(RateAppDialogResultVariant result) = 0;
};

class RateAppDialogPresenter final : public Presenter<IRateAppDialogView> {
public:
    void OnBtnRateClick() { Tell(&IRateAppDialogView::Close, RateAppDialogResultVariant::Rate); }
    void OnBtnLaterClick() { Tell(&IRateAppDialogView::Close, RateAppDialogResultVariant::Later); }
};

}  // namespace Tavrinomek::Common
