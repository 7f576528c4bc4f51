#include "repositories/DominoesGamesRepository.h"

#include <ranges>

#include "core/Collections.h"
#include "core/Log.h"
#include "core/text/Localization.h"
#include "game/DominoesVariants.h"
#include "storage/stores/RuntimeConfig.h"

namespace Tavrinomek::Common {

namespace {

DominoesGame Describe(const DominoesVariant& variant) {
    return {variant.Game, ToText(variant.Description), ToText(variant.Name), ToText(variant.ShortName),
            RuntimeConfigValues().GamePrice.Get()};
}

}  // namespace

std::vector<DominoesGame> DominoesGamesRepository::GetDominoesGames() const {
    std::vector<DominoesGame> games;
    for (const auto part : std::views::split(RuntimeConfigValues().MainMenuItems.Get(), '|')) {
        const std::string item(part.begin(), part.end());
        const auto& variant = FindVariant(&DominoesVariant::MenuWord, item);
        if (variant.Game == GameId::None) {
            Log::Warning("There are no such dominoes game with id " + item);
            continue;
        }
        games.push_back(Describe(variant));
    }
    return games.empty() ? MapTo(DominoesVariants(), Describe) : games;
}

}  // namespace Tavrinomek::Common
