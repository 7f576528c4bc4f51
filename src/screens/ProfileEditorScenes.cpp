#include "screens/ProfileEditorScenes.h"

#include "platform/scene/Fields.h"
#include "presentation/IDominoesNavigator.h"
#include "screens/MessageBoxDialogs.h"
#include "ui/table/GameConsoleMessenger.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(EditMyProfileScene)
ENGINE_COMPONENT(WhoAreYouDialogScene)

void EditMyProfileScene::OnCreateScene() {
    DominoesScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData().Forget();
    Presenter().TrackEditMyProfileOpen();
}

void EditMyProfileScene::BindView() {
    _avatarsAdapter->OnClickListener = [this](const ResourceViewModel& avatar) { Presenter().OnAvatarClick(avatar); };
    _avatarsRecycler->SetAdapter(_avatarsAdapter);
    _countriesAdapter->OnClickListener = [this](const ResourceViewModel& country) {
        Presenter().OnCountryClick(country);
    };
    _countriesRecycler->SetAdapter(_countriesAdapter);
    _btnBack->OnClickListener = [this] { Presenter().OnBtnBackClick(); };
    _btnSave->OnClickListener = [this] { Presenter().OnBtnSaveClick(); };
    _btnLoginFB->OnClickListener = [this] { Presenter().OnBtnLoginWithFacebookClick(); };
    _btnLogoutFB->OnClickListener = [this] { Presenter().OnBtnLogoutFromFacebookClick(); };
    Subscriptions().Add(_inputName->OnEndEditing.Subscribe(
        Bind(this, [this](const std::string& userName) { Presenter().OnEndEditUserName(userName); })));
}

// The menu knows the way.
void EditMyProfileScene::OnInvitation() {
    PostDelay([this] { Presenter().OnBtnBackClick(); }, Wait::Until([this] { return Presenter().MayLeave(); }));
}

void EditMyProfileScene::OnDialogResult(SceneController& dialog) {
    if (const auto* messageBox = dynamic_cast<MessageBoxDialogScene*>(&dialog))
        Presenter().OnMessageBoxDialogResult(messageBox->Result());
}

void EditMyProfileScene::SetAvailableAvatars(const std::vector<ResourcesRowItemViewModel>& avatars) {
    _avatarsAdapter->SetData(avatars);
}
void EditMyProfileScene::SetAvailableCountries(const std::vector<ResourcesRowItemViewModel>& countries) {
    _countriesAdapter->SetData(countries);
}

void EditMyProfileScene::SetFacebookLinked(bool isLinked) {
    _btnLoginFB->Object().SetActive(!isLinked);
    _btnLogoutFB->Object().SetActive(isLinked);
    _facebookLocker->SetActive(isLinked);
}
void EditMyProfileScene::SetLoading(bool isLoading) {
    _loadingIndicator->SetActive(isLoading);
    _content->SetActive(!isLoading);
}
void EditMyProfileScene::SetSaving(bool isSaving) {
    _savingIndicator->SetActive(isSaving);
    _btnSave->Object().SetActive(!isSaving);
    if (isSaving) _notSaved->Hide();
}
void EditMyProfileScene::ShowNotSaved(const std::string& message) {
    _notSaved->SetMessage(message);
    _notSaved->Show();
}

void EditMyProfileScene::OpenMessageBox(const MessageBoxDialogViewModel& messageBox) {
    Navigator().OpenMessageBoxDialog(*this, messageBox);
}
void EditMyProfileScene::Close() { Navigator().GoBackOrDefault(); }

void WhoAreYouDialogScene::OnCreateScene() {
    DialogScene::OnCreateScene();
    Presenter().AttachView(this);
    Presenter().LoadData().Forget();
}

void WhoAreYouDialogScene::BindView() {
    _btnSaveName->OnClickListener = [this] { Presenter().OnBtnBtnUseRandomNameClick(); };
    _btnLoginWithFacebook->OnClickListener = [this] { Presenter().OnBtnLoginWithFacebookClick(); };
}

}  // namespace Tavrinomek::Common
