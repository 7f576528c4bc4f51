#include "game/DominoesVariants.h"

#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

const std::vector<DominoesVariant>& DominoesVariants() {
    using enum StringId;
    static const std::vector<DominoesVariant> variants{
        {.Game = GameId::AllFives,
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
         .RulesInBrief = {Help_Rules_AllFivesScores, Help_Rules_Spinner, Help_Rules_HasBoneyard}},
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
         .RulesInBrief = {Help_Rules_RoundDuration, Help_Rules_HasBoneyard, Help_Rules_NoSpinner}},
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
         .RulesInBrief = {Help_Rules_RoundDuration, Help_Rules_NoBoneyard, Help_Rules_NoSpinner}}};
    return variants;
}

}  // namespace Tavrinomek::Common
