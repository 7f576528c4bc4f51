#include "repositories/GameAdvicesRepository.h"

#include "core/text/Localization.h"
#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

std::vector<GameAdvice> GameAdvicesRepository::GetAdvices() const {
    const auto advice = [](StringId title, StringId text) { return GameAdvice{ToText(title), ToText(text)}; };
    return {advice(StringId::AdviceTitleI, StringId::AdviceDescI),
            advice(StringId::AdviceTitleII, StringId::AdviceDescII),
            advice(StringId::AdviceTitleIII, StringId::AdviceDescIII),
            advice(StringId::AdviceTitleIV, StringId::AdviceDescIV),
            advice(StringId::AdviceTitleV, StringId::AdviceDescV),
            advice(StringId::FactTitleI, StringId::FactDescI),
            advice(StringId::FactTitleII, StringId::FactDescII),
            advice(StringId::FactTitleIII, StringId::FactDescIII),
            advice(StringId::FactTitleIV, StringId::FactDescIV),
            advice(StringId::FactTitleV, StringId::FactDescV)};
}

}  // namespace Tavrinomek::Common
