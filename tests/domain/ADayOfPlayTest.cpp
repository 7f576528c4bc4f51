// What a player does in a day, through the real models, repositories and cache. Only the cloud is played by the test.
#include <gtest/gtest.h>
#include <unistd.h>

#include "base/Singletons.h"
#include "cloud/ClientData.h"
#include "domain/analytics/GameFlowFunctions.h"
#include "domain/economy/GameScoreMultiplierRouletteModel.h"
#include "domain/economy/MiniGamesModel.h"
#include "domain/economy/PlayerInventoryShopModel.h"
#include "domain/menu/MainMenuModel.h"
#include "domain/menu/StartGameModel.h"
#include "domain/profile/MyProfileEditorModel.h"
#include "domain/startup/ApplicationInitializationModel.h"
#include "platform/device/DataFolder.h"
#include "storage/stores/EnvironmentRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/SessionDataRepository.h"
#include "tests/base/Waiting.h"
#include "tests/repositories/FakeCloud.h"

namespace Tavrinomek::Common {
namespace {

struct ADayOfPlay : testing::Test {
    const std::filesystem::path Folder = std::filesystem::path(testing::TempDir()) / fmt::format("day-{}", getpid());
    std::shared_ptr<FakeCloud> Cloud;
    std::shared_ptr<MainMenuModel> Menu;

    ~ADayOfPlay() override { std::filesystem::remove_all(Folder); }

    void Answer(const std::string& request, const std::string& result) const {
        Cloud->Answers[request] = R"({"result": )" + result + "}";
    }
    void SetWallet(int chips) const {
        const auto wallet = fmt::format(R"({{"wallet": [{{"currencyId": "chips", "amount": {}}}]}})", chips);
        Answer("GetWallet", wallet);
        Answer("SpendMoney", wallet);
    }

    // The program starts anew, with the files of the last time, and opens its menu.
    void StartGame(bool hasCloud) {
        Menu.reset();
        Singletons::Clear();
        DataFolder::Use(Folder);
        Cloud = std::make_shared<FakeCloud>();
        FakeCloud::PutInto(DominoesCloudServices::Instance(), Cloud);
        DominoesEnvironment::Create();
        if (hasCloud) {
            ClientData::SetPlayerId("me");
            ClientData::SetUserId("user");
            Answer("GetPlayer",
                   R"({"playerId": "me", "userId": "user", "displayName": "Player 7", "userCountry": "DE"})");
            Answer("GetInfo", R"([{"id": "freeChips", "prizes": [{"id": "p", "currencyId": "chips", "amount": 50}]}])");
            Answer("GetInventory", R"({"inventory": []})");
            Answer("GetItems", R"({"items": [{"id": "offer", "name": "Black", "group": "dominoes-styles",
                "price": [{"currencyId": "chips", "amount": 300}],
                "content": [{"contentType": "inventory", "amount": 1, "catalogItem":
                    {"id": "black", "name": "Black", "src": "ClassicBlack", "itemType": "style", "itemClass": "style-dominoes"}}]}]})");
            SetWallet(1000);
        }
        const auto start = std::make_shared<ApplicationInitializationModel>();
        start->InitializeApplication();
        ASSERT_TRUE(RunUntil([&] { return start->IsApplicationInitialized().Get(); }));
        Menu = std::make_shared<MainMenuModel>();
        Menu->Initialize();
        FrameLoop::Instance().RunFor(0.1);
    }
    int64_t Chips() const { return Menu->Balance().Get().GetCurrencyAmount(CurrencyId::Chips); }
};

TEST_F(ADayOfPlay, IsThereAgainTheNextMorning) {
    StartGame(true);
    EXPECT_EQ(Chips(), 1000);

    // A game against the computer.
    const auto startGame = std::make_shared<StartGameModel>();
    std::optional<StartGameResult> answer;
    startGame->OnStartGameResult().Subscribe(Bind([&](const StartGameResult& result) { answer = result; }));
    startGame->StartGame(DominoesGameId::Draw, GameMode::Solo, false);
    ASSERT_TRUE(answer && answer->IsSuccess);
    GameStartHandlerFunction().Execute(DominoesGameId::Draw, false);
    GameEndHandlerFunction().Execute(DominoesGameId::Draw, false, true);

    // Free chips.
    const auto miniGames = std::make_shared<MiniGamesModel>();
    Complete(miniGames->LoadMiniGames(LoadingMode::Remote)).Result();
    Answer("Play", R"({"currencyId": "chips", "amount": 50})");
    SetWallet(1050);
    EXPECT_TRUE(Await(miniGames->Play(MiniGameId::FreeChips, CurrencyId::None, "")).IsSuccess());
    EXPECT_EQ(Chips(), 1050);

    // The wheel, until a spin has been paid or the greatest prize is won.
    const auto wheel = std::make_shared<GameScoreMultiplierRouletteModel>();
    wheel->Initialize();
    Await(wheel->Spin());
    SetWallet(950);
    const bool isPaid = wheel->ActiveSpin().Get() == SpinType::Paid;
    if (isPaid) EXPECT_TRUE(Await(wheel->Spin()).IsSuccess);
    EXPECT_EQ(Chips(), isPaid ? 950 : 1050);

    // Another look for the tiles.
    const auto styles = std::make_shared<PlayerInventoryShopModel>();
    const auto load = styles->Initialize(LoadingMode::Remote, PlayerInventoryShopItemGroup::Dominoes);
    FrameLoop::Instance().RunFor(1.1);
    ASSERT_EQ(load.Result(), OperationResult::Success);
    Answer("BuyItem", "{}");
    SetWallet(650);
    EXPECT_EQ(Await(styles->PurchaseInventoryItem("offer", "black")), PurchaseOperationResult::Success);
    EXPECT_EQ(styles->EquipInventoryItem("offer", "black"), EquipInventoryResult::Success);
    FrameLoop::Instance().RunFor(0.1);
    EXPECT_EQ(Chips(), 650);

    // A name of their own.
    const auto editor = std::make_shared<MyProfileEditorModel>();
    Complete(editor->Initialize()).Result();
    editor->SetUserName("Zoë");
    Cloud->Answers["UpdateUser"] = R"({"response": "ok"})";
    Complete(editor->Save()).Result();
    EXPECT_EQ(Menu->Profile().Get().Nickname, "Zoë");

    StartGame(false);
    EXPECT_EQ(Chips(), 650);
    EXPECT_EQ(Menu->Profile().Get().Nickname, "Zoë");
    EXPECT_EQ(SettingsRepository::Instance().ActiveDominoesStyle.Get().Value, "ClassicBlack");
    EXPECT_EQ(PlayerPrefsRepository().GamesWon.Get(), 1);
    EXPECT_FALSE(SessionDataRepository::Instance().IsFirstSession());
}

}  // namespace
}  // namespace Tavrinomek::Common
