#include "repositories/DominoesGamesRepository.h"

#include <ranges>

#include "core/Log.h"
#include "core/text/Localization.h"
#include "storage/stores/RuntimeConfig.h"

namespace Tavrinomek::Common {

namespace {

// As the configuration lists them.
constexpr Word<DominoesGameId> MenuWords[] = {
    {DominoesGameId::AllFives, "five"}, {DominoesGameId::Draw, "draw"}, {DominoesGameId::Block, "block"}};

DominoesGame Describe(DominoesGameId game) {
    switch (game) {
        case DominoesGameId::Draw:
            return {game, ToText(StringId::Game_ShortDescription_Draw), ToText(StringId::Game_Name_Draw),
                    ToText(StringId::Game_ShortName_Draw)};
        case DominoesGameId::Block:
            return {game, ToText(StringId::Game_ShortDescription_Block), ToText(StringId::Game_Name_Block),
                    ToText(StringId::Game_ShortName_Block)};
        default:
            return {game, ToText(StringId::Game_ShortDescription_AllFives), ToText(StringId::Game_Name_AllFives),
                    ToText(StringId::Game_ShortName_AllFives)};
    }
}

}  // namespace

std::vector<DominoesGame> DominoesGamesRepository::GetDominoesGames() const {
    const RuntimeConfigValues values;
    const int price = values.GamePrice.Get();
    std::vector<DominoesGame> games;
    for (const auto part : std::views::split(values.MainMenuItems.Get(), '|')) {
        const std::string item(part.begin(), part.end());
        const auto id = FindValue(MenuWords, item);
        if (id == DominoesGameId::None) {
            Log::Warning("There are no such dominoes game with id " + item);
            continue;
        }
        games.push_back(Describe(id));
        games.back().Cost = price;
    }
    return games;
}

}  // namespace Tavrinomek::Common
