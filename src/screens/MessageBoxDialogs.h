// The small dialogs that everybody uses: a question, a list to choose from, a long text, and who made the game.
#pragma once

#include "core/text/LocalizedText.h"
#include "platform/canvas/Label.h"
#include "presentation/presenters/MessageBoxPresenters.h"
#include "ui/buttons/Buttons.h"
#include "ui/lists/Adapters.h"
#include "ui/lists/ScrollRecyclerView.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class MessageBoxDialogScene final : public DialogScene<MessageBoxPresenter>, public IMessageBoxView {
public:
    MessageBoxDialogResult Result() const { return GetSceneResult<MessageBoxDialogResult>(); }

private:
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnCloseDialog() override { Presenter().OnBtnCancelClick(); }

    void SetMessageBox(const MessageBoxDialogViewModel& messageBox) override;
    void Close(const MessageBoxDialogResult& dialogResult) override { CloseWith(dialogResult); }

    Handle<LocalizedText> _title;
    Handle<LocalizedText> _message;
    Handle<RegularButton> _btnPositive;
    Handle<RegularButton> _btnNegative;

    BOOST_DESCRIBE_CLASS(MessageBoxDialogScene, (DialogScene), (), (), (_title, _message, _btnPositive, _btnNegative))
};

class ChoicesDialogScene final : public DialogScene<ChoicesDialogPresenter>, public IChoicesDialogView {
public:
    ChoicesDialogResult Result() const { return GetSceneResult<ChoicesDialogResult>(); }

private:
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }

    void SetTitle(const std::string& title) override { _title->SetLocalizedText(title); }
    void SetChoices(const std::vector<ChoiceViewModel>& choices) override { _choicesAdapter->SetData(choices); }
    void SetSelectedChoice(const ChoiceViewModel& choice) override { _choicesAdapter->SetSelected(choice.Id); }
    void Close(const ChoicesDialogResult& result) override { CloseWith(result); }

    Handle<LocalizedText> _title;
    Handle<ScrollRecyclerView> _choicesRecycler;
    const std::shared_ptr<ChoicesAdapter> _choicesAdapter = std::make_shared<ChoicesAdapter>();

    BOOST_DESCRIBE_CLASS(ChoicesDialogScene, (DialogScene), (), (), (_title, _choicesRecycler))
};

// A text of the application info, each of its lines as a widget.
class InfoDialogScene final : public DialogScene<> {
    void OnCreateScene() override;

    Handle<SceneObject> _sections;

    BOOST_DESCRIBE_CLASS(InfoDialogScene, (DialogScene<>), (), (), (_sections))
};

// Some taps on the icon open the settings for developers.
class AboutDialogScene final : public DialogScene<> {
    void OnCreateScene() override;
    void OnIconClick();

    Handle<Button> _icon;
    Handle<Label> _version;
    int _clickCount = 0;

    BOOST_DESCRIBE_CLASS(AboutDialogScene, (DialogScene<>), (), (), (_icon, _version))
};

}  // namespace Tavrinomek::Common
