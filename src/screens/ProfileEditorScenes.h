// Where players choose their name, picture and country, and the dialog that greets newcomers with a name picked for
// them.
#pragma once

#include "platform/canvas/Label.h"
#include "platform/input/InputField.h"
#include "presentation/presenters/ProfileEditorPresenters.h"
#include "ui/lists/Adapters.h"
#include "ui/lists/ItemsView.h"
#include "ui/scenes/DialogScene.h"

namespace Tavrinomek::Common {

class ConsoleMessageView;

class EditMyProfileScene final : public DominoesScene<EditMyProfilePresenter>, public IEditMyProfileView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnBackButtonPressed() override { Presenter().OnBtnBackClick(); }
    void OnInvitation() override;
    void OnDialogResult(SceneController& dialog) override;

    void SetUserName(const std::string& userName) override { _inputName->SetText(userName); }
    void SetUserAvatar(const std::string& avatar) override { _avatarsAdapter->SetSelected(avatar); }
    void SetUserCountry(const std::string& country) override { _countriesAdapter->SetSelected(country); }
    void SetAvailableAvatars(const std::vector<ResourcesRowItemViewModel>& avatars) override;
    void SetAvailableCountries(const std::vector<ResourcesRowItemViewModel>& countries) override;
    void SetFacebookLinked(bool isLinked) override;
    void SetLoading(bool isLoading) override;
    void SetSaving(bool isSaving) override;
    void SetFacebookAvailable(bool isAvailable) override { _account->SetActive(isAvailable); }
    void ShowNotSaved(const std::string& message) override;
    void OpenMessageBox(const MessageBoxDialogViewModel& messageBox) override;
    void Close() override;

    Handle<AbstractButton> _btnBack;
    Handle<AbstractButton> _btnSave;
    Handle<InputField> _inputName;
    Handle<ItemsView> _avatarsRecycler;
    Handle<ScrollRecyclerView> _countriesRecycler;
    Handle<SceneObject> _savingIndicator;
    Handle<SceneObject> _loadingIndicator;
    Handle<SceneObject> _content;
    Handle<AbstractButton> _btnLoginFB;
    Handle<AbstractButton> _btnLogoutFB;
    Handle<SceneObject> _facebookLocker;
    Handle<SceneObject> _account;
    Handle<ConsoleMessageView> _notSaved;
    const std::shared_ptr<AvatarsAdapter> _avatarsAdapter = std::make_shared<AvatarsAdapter>();
    const std::shared_ptr<CountriesAdapter> _countriesAdapter = std::make_shared<CountriesAdapter>();

    BOOST_DESCRIBE_CLASS(EditMyProfileScene, (DominoesScene), (), (),
                         (_btnBack, _btnSave, _inputName, _avatarsRecycler, _countriesRecycler, _savingIndicator,
                          _loadingIndicator, _content, _btnLoginFB, _btnLogoutFB, _facebookLocker, _account, _notSaved))
};

class WhoAreYouDialogScene final : public DialogScene<WhoAreYouDialogPresenter>, public IWhoAreYouDialogView {
    void BindView() override;
    void OnCreateScene() override;
    void OnExitScene() override { Presenter().DetachView(); }
    void OnBackButtonPressed() override {}  // it comes by itself, perhaps just before the key was pressed

    void SetUserName(const std::string& userName) override { _nameText->SetText(userName); }
    void SetUserAvatar(const std::string& avatarPath) override { _avatar->SetImage(avatarPath); }
    void SetSaving(bool isSaving) override { _savingIndicator->SetActive(isSaving); }
    void SetFacebookAvailable(bool isAvailable) override { _btnLoginWithFacebook->Object().SetActive(isAvailable); }
    void Close() override { CloseScene(); }

    Handle<AbstractButton> _btnSaveName;
    Handle<AbstractButton> _btnLoginWithFacebook;
    Handle<AvatarView> _avatar;
    Handle<Label> _nameText;
    Handle<SceneObject> _savingIndicator;

    BOOST_DESCRIBE_CLASS(WhoAreYouDialogScene, (DialogScene), (), (),
                         (_btnSaveName, _btnLoginWithFacebook, _avatar, _nameText, _savingIndicator))
};

}  // namespace Tavrinomek::Common
