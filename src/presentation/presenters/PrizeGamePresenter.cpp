/*
 * Supplies the retry box for a failed claim, and a wrapper that turns an exception into false, so
 * callers treat both kinds of failure alike.
 */
#include "presentation/presenters/PrizeGamePresenter.h"

#include "core/Log.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

MessageBoxDialogViewModel RetryServerRequestBox() {
    return MessageBoxDialogViewModel::CreateChoice(
        ToText(StringId::App_Error_Title), ToText(StringId::App_Error_Message), ToText(StringId::App_Button_TryAgain),
        ToText(StringId::App_Button_Cancel), RetryServerRequestRequestCode);
}

Task<bool> SucceedsWithoutFailure(Task<bool> work) {
    try {
        // Awaited inside the try block; otherwise the exception would get past the handler.
        co_return co_await work;
    } catch (const std::exception& failure) {
        Log::Warning(failure);
        co_return false;
    }
}

}  // namespace Tavrinomek::Common
