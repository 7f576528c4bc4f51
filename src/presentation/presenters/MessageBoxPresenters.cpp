/*
 * Passes a message or a list of choices to its view and sends the answer back with the code of the
 * request, so that the asker can match the two.
 */
#include "presentation/presenters/MessageBoxPresenters.h"

namespace Tavrinomek::Common {

void MessageBoxPresenter::Initialize(MessageBoxDialogViewModel messageBox) {
    _messageBox = std::move(messageBox);
    Tell(&IMessageBoxView::SetMessageBox, _messageBox);
}

void MessageBoxPresenter::Close(DialogResultVariant variant) {
    Tell(&IMessageBoxView::Close, MessageBoxDialogResult{variant, _messageBox.RequestCode});
}

void ChoicesDialogPresenter::OnAttachView() {
    Show(_title, &IChoicesDialogView::SetTitle);
    Show(_choices, &IChoicesDialogView::SetChoices);
    // None stands for "nothing selected" and isn't sent, since the view has no entry to mark for
    // it.
    Show(_selectedItem.Filter([](const ChoiceViewModel& choice) { return !choice.IsNone(); }),
         &IChoicesDialogView::SetSelectedChoice);
}

void ChoicesDialogPresenter::Initialize(const ChoicesDialogViewModel& choicesRequest) {
    _requestCode = choicesRequest.ReqestCode;
    _title.Accept(choicesRequest.Title);
    _choices.Accept(choicesRequest.Choices);
    const auto selected =
        std::ranges::find(choicesRequest.Choices, choicesRequest.SelectedItemId, &ChoiceViewModel::Id);
    // If the requested id isn't in the list, the selection becomes None, which also replaces the
    // choice of an earlier request. Closing without a tap then returns None.
    _selectedItem.Set(selected == choicesRequest.Choices.end() ? ChoiceViewModel::None() : *selected);
}

void ChoicesDialogPresenter::OnBtnCloseClick() {
    Tell(&IChoicesDialogView::Close, ChoicesDialogResult{_selectedItem.Get(), _requestCode});
}

}  // namespace Tavrinomek::Common
