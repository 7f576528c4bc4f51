// What the game says about itself: its variants, its rules, its tips and its configuration.
#include <gmock/gmock.h>

#include "base/Log.h"
#include "core/Collections.h"
#include "core/text/Localization.h"
#include "core/text/StringIds.h"
#include "game/DominoesVariants.h"
#include "platform/scene/Resources.h"
#include "repositories/ApplicationInfoRepository.h"
#include "repositories/ConfigRepository.h"
#include "repositories/DominoesGamesRepository.h"
#include "repositories/GameAdvicesRepository.h"
#include "repositories/ResourcesRepository.h"
#include "storage/stores/RuntimeConfig.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

TEST(DominoesGames, TheMenuFollowsTheConfiguration) {
    const DominoesGamesRepository repository;
    EXPECT_EQ(MapTo(repository.GetDominoesGames(), &DominoesGame::Id),
              MapTo(DominoesVariants(), &DominoesVariant::Game));
    EXPECT_EQ(repository.GetDominoesGames()[2].ShortName, ToText(StringId::Game_ShortName_Block));

    LogCapture log;
    RuntimeConfigValues().GamePrice.Set(70);
    RuntimeConfigValues().MainMenuItems.Set("draw||bridge|five");
    const auto games = repository.GetDominoesGames();
    EXPECT_THAT(games, ElementsAre(Field(&DominoesGame::Id, DominoesGameId::Draw),
                                   Field(&DominoesGame::Id, DominoesGameId::AllFives)));
    EXPECT_EQ(games[1].Cost, 70);
    EXPECT_EQ(log.Count(LogLevel::Warning), 2);
    RuntimeConfigValues().MainMenuItems.Set("bridge");
    EXPECT_THAT(repository.GetDominoesGames(), SizeIs(DominoesVariants().size())) << "nobody is left without a game";
}

TEST(Config, ScoresAndIdsComeFromTheirPlaces) {
    const auto config = std::make_shared<ConfigRepository>();
    EXPECT_THAT(config->GetLobbyWinScores(), ElementsAre(50, 150, 200, 250));
    EXPECT_EQ(config->GetGameWinScore(DominoesGameId::Draw), 200);
    EXPECT_EQ(config->GetGameWinScore(DominoesGameId::None), 100);
    EXPECT_EQ(config->GetRemoteUserInfo(), "##");
    EXPECT_THAT(config->GetPrivacyPolicyUrl(), HasSubstr("https://"));
    EXPECT_THROW(config->Initialize().Forget(), std::logic_error);
}

TEST(ApplicationInfo, EveryVariantHasItsOwnRules) {
    const ApplicationInfoRepository info;
    std::map<GameId, int> winScores;
    for (const auto& variant : DominoesVariants()) winScores[variant.Game] = variant.WinScore;
    const std::string rules = info.GetDominoesRules(winScores);
    for (const auto& variant : DominoesVariants()) {
        const auto start = rules.find("# |" + ToText(variant.RulesTitle) + "\n");
        ASSERT_NE(start, std::string::npos) << ToText(variant.Name);
        EXPECT_THAT(rules.substr(start, rules.find("\n# |", start) - start),
                    HasSubstr(fmt::format("reach {} points", variant.WinScore)));
    }
    EXPECT_LT(rules.find("Block Dominoes"), rules.find("All Fives Dominoes")) << "the easiest comes first";
    EXPECT_THAT(rules, Not(HasSubstr("[n]")));
    EXPECT_THAT(info.GetBlockDominoesRules(), HasSubstr(ToText(StringId::Help_Rules_NoBoneyard)));
}

TEST(ApplicationInfo, FollowsTheLanguage) {
    const ApplicationInfoRepository info;
    const std::string english = info.GetShopInfo();
    EXPECT_THAT(english, testing::StartsWith("# Shop|Welcome to the shop\n"));
    LocalizationSystem::Instance().SetLocalization(SystemLanguage::German);
    EXPECT_THAT(info.GetShopInfo(), testing::StartsWith("# Shop|Willkommen im Shop\n"));
    EXPECT_THAT(GameAdvicesRepository().GetAdvices(), SizeIs(10));
}

TEST(Resources, ListsHaveNoEmptyEntries) {
    auto& files = Resources::Instance();
    files.Define(ResourceKind::Library, "avatars-library", "Cat;;Fox;");
    const auto repository = std::make_shared<ResourcesRepository>();
    EXPECT_THAT(repository->GetAvatars().Result(), ElementsAre("Cat", "Fox"));
    EXPECT_THAT(repository->GetCountries().Result(), SizeIs(testing::Gt(100u)));
}

}  // namespace
}  // namespace Tavrinomek::Common
