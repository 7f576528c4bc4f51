#include "repositories/ApplicationInfoRepository.h"

#include <ranges>

#include <boost/algorithm/string/join.hpp>

#include "core/Collections.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "game/DominoesVariants.h"

namespace Tavrinomek::Common {

namespace {

using Texts = std::vector<StringId>;

std::string Lines(const std::vector<std::string>& lines) { return boost::join(lines, "\n"); }

std::string Section(const std::string& icon, StringId heading, const Texts& texts) {
    return Lines({"# " + icon + "|" + ToText(heading), Lines(MapTo(texts, ToText))});
}

std::string Rules(const Texts& texts) {
    return Lines(MapTo(texts, [](StringId text) { return "- " + ToText(text); }));
}

}  // namespace

std::string ApplicationInfoRepository::GetDominoesRules(const std::map<GameId, int>& winScores) const {
    std::vector<std::string> lines{"! LineExample",
                                   Rules({StringId::Help_Rules_StartGame, StringId::Help_Rules_RoundDuration})};
    for (const auto& variant : DominoesVariants() | std::views::reverse) {  // the easiest first
        const std::string winScore = ToReadableNumber(winScores.at(variant.Game));
        lines.push_back("# |" + ToText(variant.RulesTitle));
        lines.push_back(fmt::format("! {}", variant.Example));
        lines.push_back(Rules(variant.Rules));
        lines.push_back("- " + ToTextWith(StringId::Help_Rules_nFirstPlayerWins, winScore));
    }
    return Lines(lines);
}

std::string ApplicationInfoRepository::GetRulesOf(GameId game) const {
    return Lines(MapTo(VariantOf(game).RulesInBrief, [](const PicturedRule& rule) {
        return fmt::format("! {}\n{}", rule.Picture, ToText(rule.Text));
    }));
}

std::string ApplicationInfoRepository::GetLobbyInfo() const {
    return Lines({Section("Friends", StringId::Help_Lobby_WhatIs_Header, {StringId::Help_Lobby_WhatIs_Description}),
                  Section("Invite", StringId::Help_Lobby_HowTo_Header, {StringId::Help_Lobby_HowTo_Description})});
}

std::string ApplicationInfoRepository::GetShopInfo() const {
    return Lines({Section("Shop", StringId::Help_Shop_Welcome_Title, {StringId::Help_Shop_Welcome_Description}),
                  Section("Gift", StringId::Help_Shop_HowToGetForFree_Title,
                          {StringId::Help_Shop_HowToGetForFree_Description, StringId::App_Jackpot_HowToGetTickets})});
}

std::string ApplicationInfoRepository::GetLeaderboardInfo() const {
    return Lines(
        {Section("Leaderboard", StringId::Help_Leaderboard_WhoAre_Title,
                 {StringId::Help_Leaderboard_WhoAre_Description}),
         Section("Play", StringId::Help_Leaderboard_HowIs_Title, {StringId::Help_Leaderboard_HowIs_Description}),
         Section("Star", StringId::Help_Leaderboard_ForWhat_Title, {StringId::Help_Leaderboard_ForWhat_Description})});
}

std::string ApplicationInfoRepository::GetLeagueInfo() const {
    return Lines(
        {Section("Achievements", StringId::Help_League_HowDoes_Header, {StringId::Help_League_HowDoes_Description}),
         Section("Clock", StringId::Help_League_HowLong_Header, {StringId::Help_League_HowLong_Description}),
         Section(
             "Leaderboard", StringId::Help_League_Zones_Header,
             {StringId::Help_League_Zones_Description_PromotionZone,
              StringId::Help_League_Zones_Description_DemotionZone, StringId::Help_League_Zones_Description_SafetyZone,
              StringId::Help_League_Zones_Description_Summary})});
}

std::string ApplicationInfoRepository::GetProfileInfo() const {
    return Section("Edit", StringId::Help_Profile_WhatIs_Title, {StringId::Help_Profile_WhatIs_Description});
}

std::string ApplicationInfoRepository::GetAchievementsInfo() const {
    return Section("Achievements", StringId::Help_Achievements_Title, {StringId::Help_Achievements_Description});
}

std::string ApplicationInfoRepository::GetInventoryInfo() const {
    return Section("Styles", StringId::Help_Inventory_Title, {StringId::Help_Inventory_Description});
}

std::string ApplicationInfoRepository::GetLeagueTurneyInfo() const {
    return Lines({Section("Tournament", StringId::Help_LeagueTourney_WhatIsIt_Title,
                          {StringId::Help_LeagueTourney_WhatIsIt_Description}),
                  Section("Play", StringId::Help_LeagueTourney_HowToParticipate_Title,
                          {StringId::Help_LeagueTourney_HowToParticipate_Description})});
}

}  // namespace Tavrinomek::Common
