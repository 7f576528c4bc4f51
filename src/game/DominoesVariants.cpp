#include "game/DominoesVariants.h"

#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

namespace {

constexpr std::vector<DominoesVariant> Rows() {
    using enum StringId;
    return {{.Game = GameId::AllFives,
             .CountsFives = true,
             .WinScore = 250,
             .RoomWord = "all-fives",
             .MenuWord = "five",
             .WinScoreWord = "allfives",
             .SavedNumber = 3,
             .SentNumber = SerializableGameVariant::AllFives,
             .Statistics = GameStatisticsType::AllFives,
             .Tournament = TournamentClass::LeagueAllFives,
             .Icon = EnvironmentPropertyId::GameAllFivesIconSprite,
             .Name = Game_Name_AllFives,
             .ShortName = Game_ShortName_AllFives,
             .Description = Game_ShortDescription_AllFives,
             .DialogTitle = DominoesAllFives,
             .TableName = AllFives,
             .RulesTitle = Help_Rules_AllFivesDominoes,
             .Example = "AllFivesExample",
             .Rules = {Help_Rules_Spinner, Help_Rules_AllFivesScores, Help_Rules_HasBoneyard,
                       Help_Rules_WinnerStartNextRound},
             .RulesInBrief = {{"RuleFives", Help_Rules_AllFivesScores},
                              {"RuleSpinner", Help_Rules_Spinner},
                              {"RuleDraw", Help_Rules_HasBoneyard}}},
            {.Game = GameId::Draw,
             .WinScore = 200,
             .RoomWord = "draw",
             .MenuWord = "draw",
             .WinScoreWord = "draw",
             .SavedNumber = 1,
             .SentNumber = SerializableGameVariant::Draw,
             .Statistics = GameStatisticsType::Draw,
             .Tournament = TournamentClass::LeagueDraw,
             .Icon = EnvironmentPropertyId::GameDrawIconSprite,
             .Name = Game_Name_Draw,
             .ShortName = Game_ShortName_Draw,
             .Description = Game_ShortDescription_Draw,
             .DialogTitle = DrawDominoes,
             .TableName = Draw,
             .RulesTitle = Help_Rules_DrawDominoes,
             .Example = "DrawExample",
             .Rules = {Help_Rules_NoSpinner, Help_Rules_HasBoneyard, Help_Rules_PlayersStartsAlternatively},
             .RulesInBrief = {{"RuleLastTile", Help_Rules_RoundDuration},
                              {"RuleDraw", Help_Rules_HasBoneyard},
                              {"RuleTwoEnds", Help_Rules_NoSpinner}}},
            {.Game = GameId::Block,
             .HasBoneyard = false,
             .WinScore = 150,
             .RoomWord = "block",
             .MenuWord = "block",
             .WinScoreWord = "block",
             .SavedNumber = 2,
             .SentNumber = SerializableGameVariant::Block,
             .Statistics = GameStatisticsType::Block,
             .Tournament = TournamentClass::LeagueBlock,
             .Icon = EnvironmentPropertyId::GameBlockIconSprite,
             .Name = Game_Name_Block,
             .ShortName = Game_ShortName_Block,
             .Description = Game_ShortDescription_Block,
             .DialogTitle = BlockDominoes,
             .TableName = Block,
             .RulesTitle = Help_Rules_BlockDominoes,
             .Example = "BlockExample",
             .Rules = {Help_Rules_NoSpinner, Help_Rules_NoBoneyard, Help_Rules_PlayersStartsAlternatively},
             .RulesInBrief = {{"RuleLastTile", Help_Rules_RoundDuration},
                              {"RulePass", Help_Rules_NoBoneyard},
                              {"RuleTwoEnds", Help_Rules_NoSpinner}}}};
}

// A game with the number or the word of another one would be booked, saved or sent as that one.
template <class T>
consteval bool IsUnique(T DominoesVariant::* column) {
    const auto rows = Rows();
    return std::ranges::all_of(rows,
                               [&](const auto& row) { return std::ranges::count(rows, row.*column, column) == 1; });
}
static_assert(IsUnique(&DominoesVariant::Game));
static_assert(IsUnique(&DominoesVariant::RoomWord));
static_assert(IsUnique(&DominoesVariant::MenuWord));
static_assert(IsUnique(&DominoesVariant::WinScoreWord));
static_assert(IsUnique(&DominoesVariant::SavedNumber));
static_assert(IsUnique(&DominoesVariant::SentNumber));

}  // namespace

const std::vector<DominoesVariant>& DominoesVariants() {
    static const std::vector<DominoesVariant> variants = Rows();
    return variants;
}

}  // namespace Tavrinomek::Common
