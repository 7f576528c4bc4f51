/*
 * Writes the round after its localized word and starts the entrance animation, which later rounds
 * don't start again.
 */
#include "ui/table/GameInfoView.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(GameInfoView)

void GameInfoView::SetRound(int round) {
    _textRound->SetText(fmt::format("{} {}", ToText(StringId::Round), round));
    _enterAnimation->PlayIfNotStarted();
}

}  // namespace Tavrinomek::Common
