/*
 * Connects the profile screen and the newcomer's dialog to the model that holds the edited data.
 * Sources of the model are bound to the view on attach, and operations run through Perform, which
 * refuses a second one during a save and turns exceptions into a result of false. MayLeave guards
 * the ways out while something is being saved.
 */
#include "presentation/presenters/ProfileEditorPresenters.h"

#include "base/Clock.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "domain/analytics/EventFunctions.h"
#include "presentation/mappers/ImagePathMappers.h"

namespace Tavrinomek::Common {

namespace {

bool IsInProgress(OperationState state) { return state == OperationState::InProgress; }

}  // namespace

template <class View>
void ProfileEditorPresenter<View>::OnAttachView() {
    // The base class depends on View, so its members are found only through this.
    this->Show(_model->UserName(), &View::SetUserName);
    this->Show(_model->SavingState().Map(IsInProgress), &View::SetSaving);
    this->Tell(&View::SetFacebookAvailable, _model->IsFacebookAvailable());
}

template <class View>
bool ProfileEditorPresenter<View>::MayLeave() const {
    constexpr double longestPatience = 4;
    // With a save begun at second 10, leaving is refused at 13.5 and allowed at 14.1.
    return !IsSaving() || Clock::Instance().RealSinceStart() - _savingSince > longestPatience;
}

template <class View>
Task<> ProfileEditorPresenter<View>::LoadData() {
    try {
        co_await _model->Initialize();
    } catch (const std::exception& failure) {
        Log::Warning(failure);
    }
}

template <class View>
Task<bool> ProfileEditorPresenter<View>::Perform(Operation operation) {
    // A refusal gives false just as a failure does, so callers who must tell them apart have to
    // check IsSaving first.
    if (IsSaving()) co_return false;
    // Set only past the check above, so that repeated clicks don't prolong the wait in MayLeave.
    _savingSince = Clock::Instance().RealSinceStart();
    try {
        co_await ((*_model).*operation)();
        co_return true;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return false;
    }
}

template <class View>
Task<bool> ProfileEditorPresenter<View>::PerformAndClose(Operation operation) {
    const bool isDone = co_await Perform(operation);
    if (isDone) this->Tell(&View::Close);
    co_return isDone;
}

// The template bodies are in this .cpp, so each view type that is used needs its instantiation
// here, or linking fails.
template class ProfileEditorPresenter<IEditMyProfileView>;
template class ProfileEditorPresenter<IWhoAreYouDialogView>;

EditMyProfilePresenter::EditMyProfilePresenter() : EditMyProfilePresenter(std::make_shared<MyProfileEditorModel>()) {}

void EditMyProfilePresenter::OnAttachView() {
    Show(Model().AvailableAvatars().Map(AvatarsResourcesRowItemViewModelMapper::Map),
         &IEditMyProfileView::SetAvailableAvatars);
    Show(Model().AvailableCountries().Map(CountriesResourcesRowItemViewModelMapper::Map),
         &IEditMyProfileView::SetAvailableCountries);
    Show(Model().UserCountry(), &IEditMyProfileView::SetUserCountry);
    Show(Model().UserAvatar(), &IEditMyProfileView::SetUserAvatar);
    Show(Model().IsFacebookAccountConencted(), &IEditMyProfileView::SetFacebookLinked);
    Show(Model().LoadingState().Map(IsInProgress), &IEditMyProfileView::SetLoading);
    // Adds the bindings both editors share: name, saving state and whether Facebook is available.
    ProfileEditorPresenter::OnAttachView();
}

void EditMyProfilePresenter::TrackEditMyProfileOpen() { EditMyProfileOpenHandlerFunction().Execute(); }

void EditMyProfilePresenter::OnBtnBackClick() {
    if (!MayLeave()) return;
    // Still saving at this point means that the patience of MayLeave has run out, so the screen
    // closes without a question.
    if (IsSaving() || !Model().HasChanges()) return Tell(&IEditMyProfileView::Close);
    Tell(&IEditMyProfileView::OpenMessageBox,
         MessageBoxDialogViewModel::CreateChoice(
             ToText(StringId::App_Warning_UnsavedChanges_Header), ToText(StringId::App_Warning_UnsavedChanges_Message),
             ToText(StringId::App_Button_YesSave), ToText(StringId::App_Button_NoLeave), NoAnswerExpected));
}

// With what is chosen meanwhile, also by somebody who doesn't wait for the end.
Task<> EditMyProfilePresenter::Save() {
    // Without this check, a second click during a save would get false from Perform and show an
    // error though nothing has failed.
    if (IsSaving()) co_return;
    do {
        if (!co_await Perform(&IMyProfileEditorModel::Save))
            co_return Tell(&IEditMyProfileView::ShowNotSaved, ToText(StringId::App_Error_Message));
    } while (Model().HasChanges());
    Tell(&IEditMyProfileView::Close);
}

void EditMyProfilePresenter::OnMessageBoxDialogResult(const MessageBoxDialogResult& dialogResult) {
    // Saving closes the screen itself once it succeeds. An answer that is neither positive nor
    // negative leaves the player on the screen.
    if (dialogResult.IsPositive()) OnBtnSaveClick();
    if (dialogResult.IsNegative()) Tell(&IEditMyProfileView::Close);
}

WhoAreYouDialogPresenter::WhoAreYouDialogPresenter()
    : WhoAreYouDialogPresenter(std::make_shared<MyProfileEditorModel>()) {}

void WhoAreYouDialogPresenter::OnAttachView() {
    Show(Model().UserAvatar().Map(AvatarImagePathMapper::Map), &IWhoAreYouDialogView::SetUserAvatar);
    ProfileEditorPresenter::OnAttachView();
}

// The name stays as it is, so nobody has to wait until the cloud has noted that.
void WhoAreYouDialogPresenter::OnBtnBtnUseRandomNameClick() {
    if (!MayLeave()) return;
    // Nobody waits for the result; a failure is only logged. If an earlier save is still running
    // after the patience is over, this one is refused and the dialog closes all the same.
    Perform(&IMyProfileEditorModel::Save).Forget();
    Tell(&IWhoAreYouDialogView::Close);
}

void WhoAreYouDialogPresenter::OnBtnCloseClick() {
    // Closes without saving; the click is ignored while a save is within its four seconds.
    if (MayLeave()) Tell(&IWhoAreYouDialogView::Close);
}

}  // namespace Tavrinomek::Common
