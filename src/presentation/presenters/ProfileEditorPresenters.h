// The player's own name, picture and country: the screen on which they change them, and the dialog that greets a
// newcomer with the name that was picked for them. While something is being saved, nothing else is, and nobody leaves
// unless it takes long.
#pragma once

#include "domain/profile/MyProfileEditorModel.h"
#include "presentation/models/DialogViewModels.h"
#include "presentation/models/PlayerViewModels.h"
#include "presentation/presenters/Presenter.h"

namespace Tavrinomek::Common {

class IProfileEditorView : public IView {
public:
    virtual void SetUserName(const std::string& userName) = 0;
    virtual void SetSaving(bool isSaving) = 0;
    virtual void SetFacebookAvailable(bool isAvailable) = 0;  // else there is no account to connect
    virtual void Close() = 0;
};

// What both have in common.
template <class View>
class ProfileEditorPresenter : public Presenter<View> {
public:
    Task<> LoadData();
    bool MayLeave() const;
    void OnBtnLoginWithFacebookClick() { PerformAndClose(&IMyProfileEditorModel::ConnectFacebookAccount).Forget(); }

protected:
    using Operation = Task<> (IMyProfileEditorModel::*)();

    explicit ProfileEditorPresenter(std::shared_ptr<IMyProfileEditorModel> model) : _model(std::move(model)) {}
    void OnAttachView() override;

    IMyProfileEditorModel& Model() const { return *_model; }
    bool IsSaving() const { return _model->SavingState().Get() == OperationState::InProgress; }
    Task<bool> Perform(Operation operation);  // whether it has worked
    Task<bool> PerformAndClose(Operation operation);

private:
    const std::shared_ptr<IMyProfileEditorModel> _model;
    double _savingSince = 0;  // in seconds since the start of the game
};

class IEditMyProfileView : public IProfileEditorView {
public:
    virtual void SetUserAvatar(const std::string& avatar) = 0;  // by its id, like the country
    virtual void SetUserCountry(const std::string& country) = 0;
    virtual void SetAvailableAvatars(const std::vector<ResourcesRowItemViewModel>& avatars) = 0;
    virtual void SetAvailableCountries(const std::vector<ResourcesRowItemViewModel>& countries) = 0;
    virtual void SetFacebookLinked(bool isLinked) = 0;
    virtual void SetLoading(bool isLoading) = 0;
    virtual void ShowNotSaved(const std::string& message) = 0;  // until it is tried again
    virtual void OpenMessageBox(const MessageBoxDialogViewModel& messageBox) = 0;
};

class EditMyProfilePresenter final : public ProfileEditorPresenter<IEditMyProfileView> {
public:
    EditMyProfilePresenter();
    explicit EditMyProfilePresenter(std::shared_ptr<IMyProfileEditorModel> model)
        : ProfileEditorPresenter(std::move(model)) {}

    void TrackEditMyProfileOpen();

    void OnEndEditUserName(const std::string& userName) { Model().SetUserName(userName); }
    void OnAvatarClick(const ResourceViewModel& avatar) { Model().SetUserAvatar(avatar.Id); }
    void OnCountryClick(const ResourceViewModel& country) { Model().SetUserCountry(country.Id); }
    void OnBtnSaveClick() { Save().Forget(); }
    void OnBtnLogoutFromFacebookClick() { Perform(&IMyProfileEditorModel::DisconnectFacebookAccount).Forget(); }
    void OnBtnBackClick();
    void OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult);

private:
    void OnAttachView() override;
    Task<> Save();
};

class IWhoAreYouDialogView : public IProfileEditorView {
public:
    virtual void SetUserAvatar(const std::string& avatarPath) = 0;
};

class WhoAreYouDialogPresenter final : public ProfileEditorPresenter<IWhoAreYouDialogView> {
public:
    WhoAreYouDialogPresenter();
    explicit WhoAreYouDialogPresenter(std::shared_ptr<IMyProfileEditorModel> model)
        : ProfileEditorPresenter(std::move(model)) {}

    void OnBtnBtnUseRandomNameClick();
    void OnBtnCloseClick();

private:
    void OnAttachView() override;
};

}  // namespace Tavrinomek::Common
