/*
 * Gathers the information texts of the repository and the model, adds the rules of the listed
 * dominoes variants, and builds them as lines under a scene root. A text passes if building it
 * throws nothing and logs nothing.
 */
#include "screens/InfoLines.h"

#include <gtest/gtest.h>

#include "base/Log.h"
#include "domain/menu/ApplicationInfoModel.h"
#include "game/DominoesVariants.h"
#include "platform/scene/Scenes.h"
#include "repositories/ApplicationInfoRepository.h"

namespace Tavrinomek::Common {
namespace {

// The code names them, so no scene file would miss one.
TEST(InfoLines, FindTheirPicturesAndSigns) {
    const ApplicationInfoRepository info;
    std::vector<std::string> texts{ApplicationInfoModel().GetDominoesRules(),
                                   info.GetLobbyInfo(),
                                   info.GetShopInfo(),
                                   info.GetLeaderboardInfo(),
                                   info.GetLeagueInfo(),
                                   info.GetProfileInfo(),
                                   info.GetAchievementsInfo(),
                                   info.GetInventoryInfo(),
                                   info.GetLeagueTurneyInfo()};
    for (const auto& variant : DominoesVariants()) texts.push_back(info.GetRulesOf(variant.Game));
    // Capture starts after the texts are fetched, so only what is logged while they are shown
    // fails the test.
    const LogCapture log;
    for (const auto& text : texts) EXPECT_NO_THROW(ShowInfoLines(text, Scenes::Instance().CreateRoot("Info"))) << text;
    for (const auto& line : log.Lines()) ADD_FAILURE() << line.Text;
}

}  // namespace
}  // namespace Tavrinomek::Common
