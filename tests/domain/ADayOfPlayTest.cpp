// What a player does in a day, through the real models, repositories and cache, on a real server.
#include <gtest/gtest.h>
#include <unistd.h>

#include "base/Singletons.h"
#include "cloud/DominoesAuthPassportProvider.h"
#include "cloud/DominoesCloudServices.h"
#include "cloud/FirebaseService.h"
#include "domain/analytics/GameFlowFunctions.h"
#include "domain/economy/GameScoreMultiplierRouletteModel.h"
#include "domain/economy/MiniGamesModel.h"
#include "domain/economy/PlayerInventoryShopModel.h"
#include "domain/menu/MainMenuModel.h"
#include "domain/menu/StartGameModel.h"
#include "domain/profile/MyProfileEditorModel.h"
#include "domain/startup/ApplicationInitializationModel.h"
#include "platform/device/DataFolder.h"
#include "platform/rooms/RoomClient.h"
#include "server/Server.h"
#include "server/cloud/CloudFunctions.h"
#include "storage/stores/EnvironmentRepository.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "storage/stores/RuntimeConfig.h"
#include "storage/stores/SessionDataRepository.h"
#include "tests/base/Waiting.h"
#include "tests/cloud/Savings.h"

namespace Tavrinomek::Common {
namespace {

struct ADayOfPlay : testing::Test {
    static constexpr int Savings = 10'000;
    const std::filesystem::path Folder = std::filesystem::path(testing::TempDir()) / fmt::format("day-{}", getpid());
    std::unique_ptr<Server> Cloud;
    std::shared_ptr<MainMenuModel> Menu;

    ~ADayOfPlay() override { std::filesystem::remove_all(Folder); }

    // The program starts anew, with the files of the last time, and opens its menu.
    void StartGame(bool hasCloud) {
        Menu.reset();
        Cloud.reset();
        Singletons::Clear();
        DataFolder::Use(Folder);
        SaveUp(Savings);
        StartServer();
        if (!hasCloud) Cloud.reset();
        DominoesEnvironment::Create();
        DominoesCloudServices::Instance().Create(DefaultHostProvider::Instance().shared_from_this(),
                                                 std::make_shared<DominoesAuthPassportProvider>());
        RuntimeConfig::Create(FirebaseService::Instance().shared_from_this());

        const auto start = std::make_shared<ApplicationInitializationModel>();
        start->InitializeApplication();
        ASSERT_TRUE(RunUntil([&] { return start->IsApplicationInitialized().Get(); }));
        Menu = std::make_shared<MainMenuModel>();
        Menu->Initialize();
        FrameLoop::Instance().RunFor(0.1);
    }

    void StartServer() {
        ServerSettings settings{.Address = {.Port = 0}};
        AddCloudFunctions(settings.Functions, {.Folder = Folder / "server", .Now = {}});
        Cloud = Server::Start(std::move(settings));
        RoomClient::Instance().SetServer(Cloud->Address());
    }

    int64_t Chips() const { return Menu->Balance().Get().GetCurrencyAmount(CurrencyId::Chips); }

    // What is shown must become what the server has.
    void ExpectChips(int64_t chips) const {
        const auto wallet = Await(DominoesCloudServices::Instance().Wallets->Get()).result->wallet;
        EXPECT_EQ(std::ranges::find(*wallet, "chips", &MoneyData::currencyId)->amount, chips);
        EXPECT_TRUE(RunUntil([&] { return Chips() == chips; })) << Chips();
    }
};

TEST_F(ADayOfPlay, IsThereAgainTheNextMorning) {
    StartGame(true);
    ExpectChips(Savings);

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
    const auto prize = Await(miniGames->Play(MiniGameId::FreeChips, CurrencyId::None, ""));
    ASSERT_TRUE(prize.IsSuccess());
    int64_t chips = Savings + prize.Amount;
    ExpectChips(chips);

    // The wheel, until a spin has been paid or the greatest prize is won.
    const auto wheel = std::make_shared<GameScoreMultiplierRouletteModel>();
    wheel->Initialize();
    Await(wheel->Spin());
    if (wheel->ActiveSpin().Get() == SpinType::Paid) {
        EXPECT_TRUE(Await(wheel->Spin()).IsSuccess);
        chips -= 100;
    }
    ExpectChips(chips);

    // Another look for the tiles.
    const auto styles = std::make_shared<PlayerInventoryShopModel>();
    const auto load = styles->Initialize(LoadingMode::Remote, PlayerInventoryShopItemGroup::Dominoes);
    FrameLoop::Instance().RunFor(1.1);
    ASSERT_EQ(Await(load), OperationResult::Success);
    const auto items = styles->InventoryItems().Get();
    const auto offer = std::ranges::find_if(items, [](const auto& item) { return !item.IsOwned && item.HasPayment(); });
    ASSERT_NE(offer, items.end());
    EXPECT_EQ(Await(styles->PurchaseInventoryItem(offer->ShopItemId, offer->CatalogItemId)),
              PurchaseOperationResult::Success);
    EXPECT_EQ(styles->EquipInventoryItem(offer->ShopItemId, offer->CatalogItemId), EquipInventoryResult::Success);
    const std::string style = offer->Catalog.Source;
    chips -= offer->Payment->Amount;
    ExpectChips(chips);

    // A name of their own.
    const auto editor = std::make_shared<MyProfileEditorModel>();
    Complete(editor->Initialize()).Result();
    editor->SetUserName("Zoë");
    Complete(editor->Save()).Result();
    EXPECT_EQ(Menu->Profile().Get().Nickname, "Zoë");

    for (const bool hasCloud : {false, true}) {
        StartGame(hasCloud);
        EXPECT_EQ(Chips(), chips);
        EXPECT_EQ(Menu->Profile().Get().Nickname, "Zoë");
        EXPECT_EQ(SettingsRepository::Instance().ActiveDominoesStyle.Get().Value, style);
        EXPECT_EQ(PlayerPrefsRepository().GamesWon.Get(), 1);
        EXPECT_FALSE(SessionDataRepository::Instance().IsFirstSession());
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
