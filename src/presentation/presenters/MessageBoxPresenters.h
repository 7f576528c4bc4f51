// The two dialogs that every screen uses: a message with up to two buttons, and a list to choose from.
#pragma once

#include "presentation/models/DialogViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IMessageBoxView : public IView {
public:
    virtual void SetMessageBox(const MessageBoxDialogViewModel& messageBox) = 0;
    virtual void Close(const MessageBoxDialogResult& dialogResult) = 0;
};

class MessageBoxPresenter final : public Presenter<IMessageBoxView> {
public:
    void Initialize(MessageBoxDialogViewModel messageBox);

    void OnBtnPositiveClick() { Close(DialogResultVariant::Positive); }
    void OnBtnNegativeClick() { Close(DialogResultVariant::Negative); }
    void OnBtnCancelClick() { Close(DialogResultVariant::None); }

private:
    void Close(DialogResultVariant variant);

    MessageBoxDialogViewModel _messageBox;
};

class IChoicesDialogView : public IView {
public:
    virtual void SetTitle(const std::string& title) = 0;
    virtual void SetChoices(const std::vector<ChoiceViewModel>& choices) = 0;
    virtual void SetSelectedChoice(const ChoiceViewModel& choice) = 0;
    virtual void Close(const ChoicesDialogResult& result) = 0;
};

// A tap only selects; what is selected when the dialog closes is the answer.
class ChoicesDialogPresenter final : public Presenter<IChoicesDialogView> {
public:
    void Initialize(const ChoicesDialogViewModel& choicesRequest);

    void OnChoiceClick(const ChoiceViewModel& choice) { _selectedItem.Set(choice); }
    void OnBtnCloseClick();

private:
    void OnAttachView() override;

    DataSource<std::string> _title;
    DataSource<std::vector<ChoiceViewModel>> _choices;
    BehaviorProperty<ChoiceViewModel> _selectedItem{ChoiceViewModel::None()};
    int _requestCode = 0;
};

}  // namespace Tavrinomek::Common
