#include "presentation/presenters/PrizeGamePresenter.h"

#include "core/Log.h"
#include "core/text/Localization.h"
#include "presentation/mappers/ImagePathMappers.h"
#include "repositories/PlayersRepository.h"

namespace Tavrinomek::Common {

MessageBoxDialogViewModel RetryServerRequestBox() {
    return MessageBoxDialogViewModel::CreateChoice(
        ToText(StringId::App_Error_Title), ToText(StringId::App_Error_Message), ToText(StringId::App_Button_TryAgain),
        ToText(StringId::App_Button_Cancel), RetryServerRequestRequestCode);
}

Task<bool> SucceedsWithoutFailure(Task<bool> work) {
    try {
        co_return co_await work;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return false;
    }
}

Task<std::string> LoadOwnAvatar(std::shared_ptr<IPlayersRepository> players) {
    const auto profile = co_await players->GetPlayerProfile(LoadingMode::Local, "");
    co_return profile && !profile->AvatarUrl.empty() ? AvatarImagePathMapper::Map(profile->AvatarUrl) : "";
}

}  // namespace Tavrinomek::Common
