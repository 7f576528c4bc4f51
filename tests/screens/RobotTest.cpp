#include "base/Clock.h"
#include "base/Log.h"
#include "base/Random.h"
#include "platform/canvas/Display.h"
#include "platform/canvas/Graphic.h"
#include "platform/input/Button.h"
#include "tests/game/rooms/Table.h"
#include "tests/screens/ScreenPlayer.h"

namespace Tavrinomek::Common {
namespace {

// Taps on whatever can be tapped, without knowing what it is for.
class Robot {
public:
    void Act() {
        const int choice = Random::Instance().Range(0, 20);
        if (choice == 0) return _player.PressEscape();
        if (choice == 1) return _player.Drag(AnyPlace(), AnyPlace());
        if (choice < 8 && _player.CanMove()) return _player.MakeMove();
        if (const auto* button = AnyButton()) {
            _tapped = button->Object().Name();
            _player.Tap(ScreenPlayer::PlaceOf(*button));
        }
    }
    const std::string& Tapped() const { return _tapped; }  // at last
    void Wait() { _player.Wait(Random::Instance().Range(0, 10) / 10.0); }

private:
    static Vector2 AnyPlace() {
        return {float(Random::Instance().Range(-540, 540)), float(Random::Instance().Range(-960, 960))};
    }

    static Button* AnyButton() {
        std::vector<Button*> buttons;
        for (auto* root : Scenes::Instance().Roots())
            for (auto* button : root->FindAllInChildren<Button>()) {
                const auto* touched = Display::Instance().Touched(ScreenPlayer::PlaceOf(*button));
                if (touched && touched->Object().FindInParents<Button>() == button) buttons.push_back(button);
            }
        return buttons.empty() ? nullptr : buttons[Random::Instance().Range(0, int(buttons.size()))];
    }

    ScreenPlayer _player;
    std::string _tapped;
};

// ./test_screens --gtest_filter=Screens.* --gtest_random_seed=7 goes another way.
TEST(Screens, WithstandTenMinutesOfRandomTaps) {
    Random::Instance().Seed(GTEST_FLAG_GET(random_seed));
    const LogCapture log;
    const auto server = StartTestServer();
    RoomClient::Instance().SetServer(server->Address());
    Scenes::Instance().Load("Launcher");
    Robot robot;
    for (int errors = 0; Clock::Instance().RealSinceStart() < 600;) {
        robot.Act();
        robot.Wait();
        if (std::exchange(errors, log.Count(LogLevel::Error)) != errors)
            ADD_FAILURE() << "after a tap on " << robot.Tapped() << ": " << log.Lines().back().Text;
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
