#include "repositories/ApplicationInfoRepository.h"

#include <ranges>

#include <boost/algorithm/string/join.hpp>
#include <boost/algorithm/string/replace.hpp>

#include "core/Collections.h"
#include "core/text/Localization.h"
#include "core/text/Texts.h"
#include "game/DominoesVariants.h"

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

std::string ApplicationInfoRepository::GetDominoesRules(const std::map<GameId, int>& winScores) const {
    std::vector<std::string> paragraphs{Lines({StringId::Help_Rules_StartGame, StringId::Help_Rules_RoundDuration})};
    for (const auto& variant : DominoesVariants() | std::views::reverse) {  // the easiest first
        paragraphs.push_back(Heading(variant.RulesTitle));
        paragraphs.push_back(Lines(variant.Rules) + "\n" + WhoWins(winScores.at(variant.Game)));
    }
    return Paragraphs(paragraphs);
}

std::string ApplicationInfoRepository::GetRulesOf(GameId game) const {
    return Paragraphs(VariantOf(game).RulesInBrief);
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
