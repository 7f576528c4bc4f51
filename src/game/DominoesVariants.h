// What the variants of the game differ in, a row each, the hardest first. A new one needs its name in GameId, its row
// and the texts that the row asks for; it may share any of them with another, and its statistics and its tournament,
// too.
//
//     VariantOf(GameId::Draw).HasBoneyard                               true
//     FindVariant(&DominoesVariant::RoomWord, "all-fives").Game         GameId::AllFives
#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "app/themes/EnvironmentPropertyId.h"
#include "core/text/StringId.h"
#include "game/records/GameStatistics.h"
#include "game/records/Tournament.h"
#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

// A rule as it is told before a game: a widget with a small example, and the text below it.
struct PicturedRule {
    std::string_view Picture;
    StringId Text{};
};

struct DominoesVariant {
    GameId Game = GameId::None;

    // The rules.
    bool CountsFives = false;  // open ends score in fives, the first double is a spinner, and the winner goes first
    bool HasBoneyard = true;   // to draw from
    int WinScore = 100;        // the points that win, unless the cloud says otherwise

    // As others know it. Files and other players' devices keep to these for good.
    std::string_view RoomWord;      // also of its saved game
    std::string_view MenuWord;      // in the list of games that the cloud configures
    std::string_view WinScoreWord;  // under which the points that win are kept
    int SavedNumber = 0;
    SerializableGameVariant SentNumber = SerializableGameVariant::None;

    // Where its games count.
    GameStatisticsType Statistics = GameStatisticsType::None;
    TournamentClass Tournament = TournamentClass::League;

    // What players see.
    EnvironmentPropertyId Icon = EnvironmentPropertyId::GameAllFivesIconSprite;
    StringId Name{};
    StringId ShortName{};
    StringId Description{};
    StringId DialogTitle{};
    StringId TableName{};
    StringId RulesTitle{};
    std::string_view Example;                // the widget that draws what it is about
    std::vector<StringId> Rules;             // among those of all variants
    std::vector<PicturedRule> RulesInBrief;  // before a game
};

const std::vector<DominoesVariant>& DominoesVariants();

// The variant with this value in a column. One of no game when there is none.
template <class T>
const DominoesVariant& FindVariant(T DominoesVariant::* column, const std::type_identity_t<T>& value) {
    static const DominoesVariant none;
    const auto found = std::ranges::find(DominoesVariants(), value, column);
    return found == DominoesVariants().end() ? none : *found;
}
inline const DominoesVariant& VariantOf(GameId game) { return FindVariant(&DominoesVariant::Game, game); }

}  // namespace Tavrinomek::Common
