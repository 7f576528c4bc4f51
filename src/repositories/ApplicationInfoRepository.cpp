#include "repositories/ApplicationInfoRepository.h"

#include <boost/algorithm/string/join.hpp>
#include <boost/algorithm/string/replace.hpp>

#include "core/Collections.h"
#include "core/text/Localization.h"
#include "core/text/Texts.h"

namespace Tavrinomek::Common {

namespace {

using Texts = std::vector<StringId>;

std::string Lines(const Texts& texts) { return boost::join(MapTo(texts, ToText), "\n"); }
std::string Paragraphs(const std::vector<std::string>& texts) { return boost::join(texts, "\n\n"); }
std::string Paragraphs(const Texts& texts) { return Paragraphs(MapTo(texts, ToText)); }
std::string Sections(const std::vector<std::string>& sections) { return boost::join(sections, "\n\n\n"); }

std::string Heading(StringId text) { return ToUpper(ToText(text)); }
std::string Section(StringId heading, const Texts& texts) { return Paragraphs({Heading(heading), Paragraphs(texts)}); }

std::string WhoWins(int score) {
    return boost::replace_all_copy(ToText(StringId::Help_Rules_nFirstPlayerWins), "[n]", std::to_string(score));
}

}  // namespace

std::string ApplicationInfoRepository::GetDominoesRules(int allFiveWinScore, int drawWinScore,
                                                        int blockWinScore) const {
    const auto rules = [](const Texts& texts, int winScore) { return Lines(texts) + "\n" + WhoWins(winScore); };
    return Paragraphs({Lines({StringId::Help_Rules_StartGame, StringId::Help_Rules_RoundDuration}),

                       Heading(StringId::Help_Rules_BlockDominoes),
                       rules({StringId::Help_Rules_NoSpinner, StringId::Help_Rules_NoBoneyard,
                              StringId::Help_Rules_PlayersStartsAlternatively},
                             blockWinScore),

                       Heading(StringId::Help_Rules_DrawDominoes),
                       rules({StringId::Help_Rules_NoSpinner, StringId::Help_Rules_HasBoneyard,
                              StringId::Help_Rules_PlayersStartsAlternatively},
                             drawWinScore),

                       Heading(StringId::Help_Rules_AllFivesDominoes),
                       rules({StringId::Help_Rules_Spinner, StringId::Help_Rules_AllFivesScores,
                              StringId::Help_Rules_HasBoneyard, StringId::Help_Rules_WinnerStartNextRound},
                             allFiveWinScore)});
}

std::string ApplicationInfoRepository::GetAllFivesDominoesRules(int) const {
    return Paragraphs(
        {StringId::Help_Rules_AllFivesScores, StringId::Help_Rules_Spinner, StringId::Help_Rules_HasBoneyard});
}

std::string ApplicationInfoRepository::GetDrawDominoesRules(int) const {
    return Paragraphs(
        {StringId::Help_Rules_RoundDuration, StringId::Help_Rules_HasBoneyard, StringId::Help_Rules_NoSpinner});
}

std::string ApplicationInfoRepository::GetBlockDominoesRules(int) const {
    return Paragraphs(
        {StringId::Help_Rules_RoundDuration, StringId::Help_Rules_NoBoneyard, StringId::Help_Rules_NoSpinner});
}

std::string ApplicationInfoRepository::GetLobbyInfo() const {
    return Sections({Section(StringId::Help_Lobby_WhatIs_Header, {StringId::Help_Lobby_WhatIs_Description}),
                     Section(StringId::Help_Lobby_HowTo_Header, {StringId::Help_Lobby_HowTo_Description})});
}

std::string ApplicationInfoRepository::GetShopInfo() const {
    return Sections(
        {Section(StringId::Help_Shop_Welcome_Title, {StringId::Help_Shop_Welcome_Description}),
         Section(StringId::Help_Shop_HowToGetForFree_Title, {StringId::Help_Shop_HowToGetForFree_Description})});
}

std::string ApplicationInfoRepository::GetLeaderboardInfo() const {
    return Sections(
        {Section(StringId::Help_Leaderboard_WhoAre_Title, {StringId::Help_Leaderboard_WhoAre_Description}),
         Section(StringId::Help_Leaderboard_HowIs_Title, {StringId::Help_Leaderboard_HowIs_Description}),
         Section(StringId::Help_Leaderboard_ForWhat_Title, {StringId::Help_Leaderboard_ForWhat_Description})});
}

std::string ApplicationInfoRepository::GetLeagueInfo() const {
    return Sections({Section(StringId::Help_League_HowDoes_Header, {StringId::Help_League_HowDoes_Description}),
                     Section(StringId::Help_League_HowLong_Header, {StringId::Help_League_HowLong_Description}),
                     Section(StringId::Help_League_Zones_Header, {StringId::Help_League_Zones_Description_PromotionZone,
                                                                  StringId::Help_League_Zones_Description_DemotionZone,
                                                                  StringId::Help_League_Zones_Description_SafetyZone,
                                                                  StringId::Help_League_Zones_Description_Summary})});
}

std::string ApplicationInfoRepository::GetProfileInfo() const {
    return Section(StringId::Help_Profile_WhatIs_Title, {StringId::Help_Profile_WhatIs_Description});
}

std::string ApplicationInfoRepository::GetAchievementsInfo() const {
    return Section(StringId::Help_Achievements_Title, {StringId::Help_Achievements_Description});
}

std::string ApplicationInfoRepository::GetInventoryInfo() const {
    return Section(StringId::Help_Inventory_Title, {StringId::Help_Inventory_Description});
}

std::string ApplicationInfoRepository::GetLeagueTurneyInfo() const {
    return Sections(
        {Section(StringId::Help_LeagueTourney_WhatIsIt_Title, {StringId::Help_LeagueTourney_WhatIsIt_Description}),
         Section(StringId::Help_LeagueTourney_HowToParticipate_Title,
                 {StringId::Help_LeagueTourney_HowToParticipate_Description})});
}

}  // namespace Tavrinomek::Common
