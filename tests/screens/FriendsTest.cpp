#include "base/Random.h"
#include "core/text/Links.h"
#include "platform/device/ShareSheet.h"
#include "presentation/IDominoesNavigator.h"
#include "repositories/FirebaseRepository.h"
#include "session/LobbyModel.h"
#include "tests/screens/ScreenPlayer.h"
#include "tests/session/Table.h"

namespace Tavrinomek::Common {
namespace {

// Ann plays with her fingers on the screens; Bob comes from elsewhere.
class FriendsTest : public testing::Test {
protected:
    void SetUp() override {
        Random::Instance().Seed(5);
        SettingsRepository::Instance().FastGameMode.Set({OptionState::Enabled});
        ShareSheet::Instance().OnCopied = [this](const std::string&, const std::string& copied) { _copied = copied; };
        Preferences::Instance().Delete(PhotonPrefsManager::PhotonInstnaceIdKey);
        Preferences::Instance().Delete(PhotonPrefsManager::InstanceSecretKey);
        RoomClient::Instance().SetServer(_service->Address());
        Scenes::Instance().Load("Launcher");
        ASSERT_TRUE(_ann.WaitUntil([&] { return _ann.Sees("Draw Dominoes"); }, 60));
    }

    // Time passes only when both know the same.
    template <class Condition>
    bool PlayUntil(Condition isReached) {
        for (int step = 0; step < 20'000 && !isReached(); ++step) {
            if (_bob.Presenter) {
                _bob.View->Frame(*_bob.Presenter);
                if (_bob.IsAtTable() && _bob.View->IsReadyToMove()) _bob.View->Move(*_bob.Presenter);
            }
            if (_ann.Sees("Continue")) _ann.Tap("Continue");
            if (_ann.CanMove()) _ann.MakeMove();
            for (int i = 0; i < 3; ++i) FrameLoop::Instance().RunFrame(0);
            _ann.Wait(0.1);
        }
        return isReached();
    }

    LogCapture _log;
    std::unique_ptr<Server> _service = StartTestServer();
    TablePlayer _bob{"Bob", _service->Address()};
    ScreenPlayer _ann;
    std::string _copied;
};

TEST_F(FriendsTest, TwoStrangersMeetAndPlay) {
    DominoesGameViewModel game;
    game.Id = DominoesGameId::Draw;
    game.ShortName = "Draw";
    game.GameMode = GameMode::Online;
    IDominoesNavigator::Instance().OpenMatchmaking(game);
    ASSERT_TRUE(_ann.WaitUntil([&] { return _ann.Sees("Looking for an opponent…"); }));
    const auto search = _bob.MakeMatchmaking();
    search->SetGameMode(GameMode::Online);
    search->Connect();
    search->Login();
    search->FindGame(GameId::Draw);
    ASSERT_TRUE(RunUntil([&] { return search->GameCreationTask().IsCompleted(); }));
    search->Dispose();
    ASSERT_TRUE(RunUntil([&] { return _ann.Sees("Good luck!"); }));
    EXPECT_TRUE(_ann.Sees("Bob"));
    _bob.SitDown(GameId::Draw, GameMode::Online);
    ASSERT_TRUE(PlayUntil([&] { return !_bob.IsAtTable() && _ann.Sees("Continue"); }));
}

}  // namespace
}  // namespace Tavrinomek::Common
