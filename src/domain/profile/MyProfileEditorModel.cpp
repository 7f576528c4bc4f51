#include "domain/profile/MyProfileEditorModel.h"

#include "core/Log.h"
#include "core/text/Texts.h"
#include "domain/analytics/AnalyticsManager.h"
#include "domain/analytics/EventFunctions.h"
#include "repositories/FacebookRepository.h"
#include "repositories/PlayersRepository.h"
#include "repositories/ResourcesRepository.h"
#include "repositories/UsersRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/SessionDataRepository.h"

namespace Tavrinomek::Common {

namespace {

std::vector<std::string> WithFirst(std::vector<std::string> choices, const std::string& first) {
    if (first.empty()) return choices;
    const auto found = std::ranges::find(choices, first);
    if (found != choices.end()) choices.erase(found);
    choices.insert(choices.begin(), first);
    return choices;
}

}  // namespace

MyProfileEditorModel::MyProfileEditorModel()
    : MyProfileEditorModel({std::make_shared<PlayersRepository>(), std::make_shared<UsersRepository>(),
                            std::make_shared<ResourcesRepository>(), std::make_shared<FacebookRepository>(),
                            std::make_shared<AnalyticsManager>()}) {}

Task<> MyProfileEditorModel::Initialize() {
    if (_loadingState.Get() != OperationState::None) co_return;
    _loadingState.Set(OperationState::InProgress);
    try {
        co_await Load();
        _loadingState.Set(OperationState::Completed);
    } catch (...) {
        _loadingState.Set(OperationState::None);
        throw;
    }
}

Task<> MyProfileEditorModel::Load() {
    const auto avatars = co_await _services.Resources->GetAvatars();
    const auto countries = co_await _services.Resources->GetCountries();
    _availableAvatars.Set(avatars);  // also for somebody whose profile can't be had
    _availableCountries.Set(countries);

    auto profile = co_await _services.Players->GetPlayerProfile(LoadingMode::Local, "");
    if (!profile) profile = co_await _services.Players->GetPlayerProfile(LoadingMode::Remote, "");
    SetProfile(profile ? Profile{profile->Nickname, profile->AvatarUrl, profile->Country} : Profile());
    _saved = GetProfile();
    SessionDataRepository::Instance().IsRequestedAuth.Set(true);  // who has seen their name here needn't be told of it

    _availableAvatars.Set(WithFirst(avatars, _saved.Avatar));
    _availableCountries.Set(WithFirst(countries, _saved.Country));
    _isFacebookAccountConnected.Set(_services.Facebook->IsLoggedIn());
    if (profile && !_isFacebookAccountConnected.Get()) KeepOwnProfile(_saved);
}

void MyProfileEditorModel::SetUserName(const std::string& name) {
    const bool canEdit = !IsSaving() && !_isFacebookAccountConnected.Get() && !IsBlank(name);
    _userName.Set(canEdit ? name : _userName.Get());
}

void MyProfileEditorModel::SetUserAvatar(const std::string& avatar) {
    if (!_isFacebookAccountConnected.Get()) _userAvatar.Set(avatar);
}

void MyProfileEditorModel::SetUserCountry(const std::string& country) {
    if (!IsSaving()) _userCountry.Set(country);
}

bool MyProfileEditorModel::HasChanges() const {
    const auto profile = GetProfile();
    const bool isRenamed = !profile.Name.empty() && profile.Name != _saved.Name;
    return isRenamed || profile.Avatar != _saved.Avatar || profile.Country != _saved.Country;
}

Task<> MyProfileEditorModel::Perform(Task<> (MyProfileEditorModel::*operation)()) {
    if (IsSaving()) co_return;
    _savingState.Set(OperationState::InProgress);
    try {
        co_await (this->*operation)();
        _savingState.Set(OperationState::Completed);
    } catch (...) {
        _savingState.Set(OperationState::None);
        throw;
    }
}

Task<> MyProfileEditorModel::SaveProfile() {
    const auto profile = GetProfile();
    const bool isUnknown = profile.Name.empty();  // the cloud couldn't be reached, and keeps what isn't told
    if (isUnknown && !HasChanges()) co_return;
    co_await UpdateProfile(profile);
    _saved = profile;  // what was changed meanwhile is still to be saved
    KeepOwnProfile(profile);
}

Task<> MyProfileEditorModel::UpdateProfile(Profile profile) {
    co_await _services.Users->UpdateUser(profile.Name, profile.Avatar, profile.Country);
    ProfileUpdateHandlerFunction(_services.Analytics).Execute();
}

Task<> MyProfileEditorModel::Connect() {
    auto& facebook = *_services.Facebook;
    if (!facebook.IsLoggedIn() && !co_await Login()) throw OperationCancelled();
    const auto account = co_await facebook.GetAccount();
    const bool isUsable = account && !account->Name.empty();
    if (!isUsable) throw std::runtime_error("!facebook account is null");

    LoginFacebookHandlerFunction(_services.Analytics).Execute();
    const Profile profile{account->Name, account->Avatar, _userCountry.Get()};
    co_await UpdateProfile(profile);
    _isFacebookAccountConnected.Set(facebook.IsLoggedIn());
    SetProfile(profile);
    _saved = profile;
}

bool MyProfileEditorModel::IsFacebookAvailable() const { return _services.Facebook->IsAvailable(); }

Task<bool> MyProfileEditorModel::Login() {
    try {
        const auto status = co_await _services.Facebook->GetFacebookAppLoginStatus();
        if (!status) co_return false;
        if (status->IsLoggedIn) co_return true;
        const auto credentials = co_await _services.Facebook->Login();
        co_return credentials && credentials->IsLoggedIn;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return false;
    }
}

// The own profile comes back first. Only then does the player leave the account: a server that can't be reached would
// otherwise leave them under its name for good.
Task<> MyProfileEditorModel::Disconnect() {
    const auto borrowed = GetProfile();
    const auto own = GetOwnProfile();
    co_await UpdateProfile({own.Name, own.Avatar, ""});
    _services.Facebook->Logout();
    LogoutFacebookHandlerFunction(_services.Analytics).Execute();
    _isFacebookAccountConnected.Set(_services.Facebook->IsLoggedIn());

    auto avatars = _availableAvatars.Get();
    std::erase(avatars, borrowed.Avatar);
    _availableAvatars.Set(WithFirst(std::move(avatars), own.Avatar));
    _availableCountries.Set(WithFirst(_availableCountries.Get(), own.Country));
    SetProfile(own);
    _saved = own;
}

MyProfileEditorModel::Profile MyProfileEditorModel::GetProfile() const {
    return {TidyName(_userName.Get()), _userAvatar.Get(), _userCountry.Get()};
}

void MyProfileEditorModel::SetProfile(const Profile& profile) {
    _userCountry.Set(profile.Country);
    _userAvatar.Set(profile.Avatar);
    _userName.Set(profile.Name);
}

// The present one when nothing was ever kept.
MyProfileEditorModel::Profile MyProfileEditorModel::GetOwnProfile() const {
    const PlayerPrefsRepository prefs;
    if (prefs.UserName.Get().empty()) return _saved;
    return {prefs.UserName.Get(), prefs.UserAvatar.Get(), prefs.UserCountry.Get()};
}

// Name and avatar of a social account are not the player's own.
void MyProfileEditorModel::KeepOwnProfile(const Profile& profile) const {
    const PlayerPrefsRepository prefs;
    prefs.UserCountry.Set(profile.Country);
    if (_isFacebookAccountConnected.Get()) return;
    prefs.UserName.Set(profile.Name);
    prefs.UserAvatar.Set(profile.Avatar);
}

}  // namespace Tavrinomek::Common
