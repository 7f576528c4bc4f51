#include "repositories/DominoesGamesRepository.h"

#include <ranges>

#include "core/Log.h"
#include "core/text/Localization.h"
#include "game/DominoesVariants.h"
#include "storage/stores/RuntimeConfig.h"

namespace Tavrinomek::Common {

std::vector<DominoesGame> DominoesGamesRepository::GetDominoesGames() const {
    const RuntimeConfigValues values;
    const int price = values.GamePrice.Get();
    std::vector<DominoesGame> games;
    for (const auto part : std::views::split(values.MainMenuItems.Get(), '|')) {
        const std::string item(part.begin(), part.end());
        const auto& variant = FindVariant(&DominoesVariant::MenuWord, item);
        if (variant.Game == GameId::None) {
            Log::Warning("There are no such dominoes game with id " + item);
            continue;
        }
        games.push_back(
            {variant.Game, ToText(variant.Description), ToText(variant.Name), ToText(variant.ShortName), price});
    }
    return games;
}

}  // namespace Tavrinomek::Common
