/*
 * Plays the profile, its editor, the album of badges, the inbox and the account settings through
 * taps and keys, and checks what the player then sees. The fixture loads the launcher, then puts a
 * fake cloud in place of the real one, so a test sets the answers first, opens a page through the
 * navigator and reads the recorded requests afterwards. Saving a profile stays pending until the
 * test completes it, which lets a test act while a save is under way.
 */
#include <gmock/gmock.h>

#include "cloud/ClientData.h"
#include "core/Collections.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Label.h"
#include "platform/device/DataFolder.h"
#include "platform/device/OpenedLink.h"
#include "platform/input/InputField.h"
#include "platform/rooms/RoomClient.h"
#include "platform/scene/Resources.h"
#include "presentation/IDominoesNavigator.h"
#include "storage/stores/PlayerPrefsRepository.h"
#include "tests/repositories/FakeCloud.h"
#include "tests/screens/ScreenPlayer.h"
#include "ui/views/PictureViews.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

// Takes its time to save a profile.
struct SlowCloud : FakeCloud {
    // The base class gets the form too, so the request is recorded among those asked, but its own
    // answer is dropped. The caller waits for Saved instead, which the test completes, fails or
    // leaves open.
    Task<FirebaseResponse> UpdateUser(UpdateUserForm form) override {
        FakeCloud::UpdateUser(form).Forget();
        return Saved.GetTask();
    }
    // One source serves all saves until it is replaced. If it is completed or failed before a save
    // begins, that save ends at once, so a test that needs another pending save must put in a
    // fresh source.
    TaskCompletionSource<FirebaseResponse> Saved;
};

struct ProfileTest : testing::Test {
    void SetUp() override {
        RoomClient::Instance().SetServer({"127.0.0.1", 1});  // not one that happens to run here
        Scenes::Instance().Load("Launcher");
        ASSERT_TRUE(Player.WaitUntil([&] { return Player.Sees("Draw Dominoes"); }, 60));
        FakeCloud::PutInto(DominoesCloudServices::Instance(), Cloud);
        ClientData::SetPlayerId("me");
        ClientData::SetUserId("user");
        Answer("GetPlayer", R"({"playerId": "me", "userId": "user", "displayName": "Ann", "userCountry": "DE"})");
        Answer("GetStats", R"({"stats": [{"type": "overall", "gamesPlayed": 1348}, {"type": "draw"}]})");
        Answer("GetWallet", R"({"wallet": [{"currencyId": "chips", "amount": 5000}]})");
        Answer("MarkMessagesAsRead", "{}");
        Cloud->Answers["UpdateUser"] = "{}";
    }
    void Answer(const std::string& request, const std::string& result) const {
        // Wraps the result in the envelope of a callable function: "{}" for MarkMessagesAsRead is
        // stored as {"result": {}}. The answer to UpdateUser is set without it.
        Cloud->Answers[request] = R"({"result": )" + result + "}";
    }
    std::vector<std::string> Asked(const std::vector<std::string>& requests) const {
        // Compares beginnings, because a recorded request carries its arguments after the name:
        // "Mark" finds MarkMessagesAsRead ["1"].
        return Filter(Cloud->Asked, [&](const std::string& asked) {
            return std::ranges::any_of(requests, [&](const std::string& name) { return asked.starts_with(name); });
        });
    }
    IDominoesNavigator& Navigator() const { return IDominoesNavigator::Instance(); }

    const std::shared_ptr<SlowCloud> Cloud = std::make_shared<SlowCloud>();
    ScreenPlayer Player;
};

TEST_F(ProfileTest, ANameIsSavedByTheTapThatEndsItsTyping) {
    Navigator().OpenMainMenu(MainMenuPage::Profile, false);
    Player.Tap("Games");  // the card of the player
    Player.Tap("Edit profile");
    Player.Wait(1);
    Player.Tap(ScreenPlayer::PlaceOf(*Player.Find<InputField>([](auto&) { return true; })));
    // The text is added to the name that is there, so "Ann" becomes "Ann Zoë". Nothing ends the
    // typing before the tap on Save, so that one tap has to take over the text and save it.
    InputEvents::Instance().Send(TextEvent{" Zoë"});
    Player.Tap("Save");
    EXPECT_THAT(Asked({"UpdateUser"}), ElementsAre(HasSubstr(R"("displayName":"Ann Zoë")")));

    // Nobody leaves before it is saved.
    Player.PressEscape();
    Player.Wait(1);
    EXPECT_TRUE(Player.Sees("Edit profile"));

    // What is chosen meanwhile is saved, too.
    Player.Tap(ScreenPlayer::PlaceOf(*Player.Find<SelectableImageView>([](auto&) { return true; })));
    // The fresh source must be in place before the old one completes, since completion may start
    // the second save at once. With the old source still there, that save would be finished
    // immediately and the editor could close before the checks below.
    std::exchange(Cloud->Saved, {}).TrySetResult(FirebaseResponse{"ok", ""});
    Player.Wait(1);
    EXPECT_TRUE(Player.Sees("Edit profile"));
    // The first request carried the name, and the second follows from the picture chosen while the
    // first was pending. Only when the second is answered does the editor give way to the profile.
    EXPECT_EQ(Asked({"UpdateUser"}).size(), 2u);
    Cloud->Saved.TrySetResult(FirebaseResponse{"ok", ""});
    EXPECT_TRUE(Player.WaitUntil([&] { return Player.Sees("My profile"); }));
}

TEST_F(ProfileTest, WhoeverHasSeenTheirNameIsNotToldOfIt) {
    PlayerPrefsRepository().GamesStarted.Set(1);  // who hasn't played yet isn't told either
    Navigator().OpenMainMenu(MainMenuPage::Profile, false);
    Player.Tap("Games");  // the card of the player
    ASSERT_TRUE(Player.WaitUntil([&] { return Player.Sees("Edit profile"); }));
    Player.Wait(1);
    Player.PressEscape();
    ASSERT_TRUE(Player.WaitUntil([&] { return Player.Sees("My profile"); }));
    // Gives the question time to come up, as its absence right after the page opens would prove
    // nothing.
    Player.Wait(2);
    EXPECT_FALSE(Player.Sees("Who’s playing?"));
}

TEST_F(ProfileTest, TheBackKeyLeadsOutOfTheEditorAndOutOfTheGame) {
    Navigator().OpenMainMenu(MainMenuPage::Profile, false);
    Player.Wait(1);
    Navigator().OpenProfileEditor();
    ASSERT_TRUE(Player.SeesSoon("Edit profile"));
    const auto isAskedToQuit = [](const Label& label) { return label.Text() == "Once more to quit"; };
    for (int presses = 0; !Player.Find<Label>(isAskedToQuit); ++presses) {
        // Allows presses 0, 1 and 2, so the question about quitting must show after three presses
        // at the latest. Without this bound a key that leads nowhere would keep the loop going
        // forever.
        ASSERT_LT(presses, 3);
        Player.Wait(1);
        Player.PressEscape();
        Player.Wait(0.5);
    }
}

// They come by themselves, while the player is about to tap on something else.
TEST_F(ProfileTest, QuestionsNobodyAskedForWaitForTheirAnswer) {
    // A row holds the call that opens a dialog, the question it shows and the one answer that
    // closes it here.
    const std::tuple<void (IDominoesNavigator::*)(), const char*, const char*> questions[] = {
        {&IDominoesNavigator::OpenWhoAreYouDialog, "Who’s playing?", "Play with this name"},
        {&IDominoesNavigator::OpenRateApp, "Are you enjoying the game?", "Later"}};
    for (const auto& [ask, question, answer] : questions) {
        (Navigator().*ask)();
        ASSERT_TRUE(Player.SeesSoon(question));
        Player.Wait(1);
        // Neither the back key nor a tap away from the answer may close the dialog, so it must
        // still be there after both.
        Player.PressEscape();
        Player.Tap(Vector2{0, -900});
        Player.Wait(1);
        EXPECT_TRUE(Player.Sees(question));
        Player.Tap(answer);
        EXPECT_TRUE(Player.WaitUntil([&] { return !Player.Sees(question); }));
    }
}

TEST_F(ProfileTest, WhoCannotSaveIsToldSoAndNeedNotWaitForASilentServer) {
    Navigator().OpenMainMenu(MainMenuPage::Profile, false);
    Player.Tap("Games");  // the card of the player
    Player.Tap("Edit profile");
    Player.Wait(1);
    // Set before the tap, so the save finds a task that has already failed.
    Cloud->Saved.TrySetException(std::make_exception_ptr(std::runtime_error("no network")));
    Player.Tap("Save");
    Player.Wait(1);
    EXPECT_TRUE(Player.Sees("Check your connection and try again."));
    // Nobody completes this source, so it plays the silent server. After the longer wait the back
    // key leads out, while in the first test, after a wait of 1, it does not.
    Cloud->Saved = {};
    Player.Tap("Save");
    Player.Wait(5);
    Player.PressEscape();
    EXPECT_TRUE(Player.WaitUntil([&] { return Player.Sees("My profile"); }));
}

TEST_F(ProfileTest, WhoeverIsInvitedWhileItIsSavedGoesThereInAnyCase) {
    Navigator().OpenMainMenu(MainMenuPage::Profile, false);
    Player.Tap("Games");  // the card of the player
    Player.Tap("Edit profile");
    Player.Wait(1);
    // Saved is never completed in this test, so the save is still pending when the link arrives
    // and must not hold the player back.
    Player.Tap("Save");
    OpenedLink::Leave(DataFolder::Path(), "https://example.org/?lobby_room_id=a");
    EXPECT_TRUE(Player.SeesSoon("New table"));
}

TEST_F(ProfileTest, IsThereWithoutANetworkOnceItWasSeen) {
    Navigator().OpenMainMenu(MainMenuPage::Profile, false);
    // The number has to be seen before the answers are removed, or there would be nothing to show
    // again later.
    ASSERT_TRUE(Player.WaitUntil([&] { return Player.Sees("1,348"); }));
    Navigator().OpenMainMenu(MainMenuPage::Home, false);
    Player.Wait(1);
    // From here on the fake has no answers left, so the number can only come from what the first
    // visit kept.
    Cloud->Answers.clear();
    Navigator().OpenMainMenu(MainMenuPage::Profile, false);
    EXPECT_TRUE(Player.WaitUntil([&] { return Player.Sees("1,348"); }));
    Player.Tap("Achievements");
    EXPECT_TRUE(Player.WaitUntil([&] { return Player.Sees("No badges yet.\nYour first one is out there!"); }));
}

TEST(Badges, CanAllBeWonAndHaveAPlaceInTheAlbum) {
    const std::string catalog = Resources::Instance().Read(ResourceKind::Library, "CloudCatalog");
    const std::string album = Resources::Instance().Read(ResourceKind::Scene, "AchievementsFragment");
    const auto content = ParseJson(catalog);
    for (const auto& item : content.at("AwardItems").as_array()) {
        const std::string badge(item.at("Source").as_string());
        // The search includes both quotation marks, so a badge is not found merely because a
        // longer name begins like it. For DailyFirst the text sought is "award-DailyFirst".
        EXPECT_TRUE(catalog.find("\"award-" + badge + '"') != std::string::npos) << badge << " is nobody's prize";
        EXPECT_TRUE(album.find("\"Awards/" + badge + '"') != std::string::npos)
            << badge << " has no place in the album";
    }
}

// One that has no place in it yet follows at its end.
TEST_F(ProfileTest, BadgesLieInTheirPlacesOfTheAlbum) {
    Answer("GetInventory", R"({"inventory": [
        {"id": "a", "src": "HundredWins", "itemType": "achievement", "name": "A hundred wins", "amount": 1},
        {"id": "b", "src": "DailyFirst", "itemType": "achievement", "name": "Winner", "amount": 3}]})");
    Navigator().OpenMainMenu(MainMenuPage::Achievements, false);
    std::vector<AchievementItemView*> places;
    const auto isFilled = [&] {
        // Collected anew on each try, because the page may still be building its places and an
        // earlier list could be incomplete or hold stale pointers.
        places.clear();
        Player.Find<AchievementItemView>([&](auto& place) {
            places.push_back(&place);
            // Refusing each place makes the search go on through all of them, so it serves as a
            // loop here.
            return false;
        });
        // Counts different badges, not pieces: the one with an amount of 3 adds one, which gives
        // 2. The total includes the place added at the end.
        return Player.Sees(fmt::format("2 / {}", places.size()));
    };
    ASSERT_TRUE(Player.WaitUntil(isFilled));
    // Finds the place by the name written on it and is null if no label has that name, hence the
    // assertion before its result is dereferenced.
    const auto placeOf = [&](const char* badge) {
        const auto* name = Player.Find<Label>([&](const Label& label) { return label.Text() == badge; });
        return name ? name->Object().FindInParents<AchievementItemView>() : nullptr;
    };
    EXPECT_EQ(placeOf("A hundred wins"), places.back());
    ASSERT_TRUE(placeOf("Winner"));
    EXPECT_EQ(placeOf("Winner")->Object().FindInChildren<Image>()->GetPicture().Name(), "Awards/DailyFirst")
        << "is printed there";
    Player.Tap(ScreenPlayer::PlaceOf(*placeOf("Winner")));
    EXPECT_TRUE(Player.WaitUntil([&] { return Player.Sees("Winner"); }));
}

TEST_F(ProfileTest, ANewcomerSeesNoZeros) {
    // Replaces the statistics of the fixture with entries that have no number of games.
    Answer("GetStats", R"({"stats": [{"type": "overall"}, {"type": "draw"}]})");
    Navigator().OpenMainMenu(MainMenuPage::Profile, false);
    EXPECT_TRUE(Player.WaitUntil([&] { return Player.Sees("Your story starts with your first game."); }));
    EXPECT_FALSE(Player.Sees("Overview"));
}

TEST_F(ProfileTest, MessagesAreReadOneByOneAndFillThePurse) {
    // Only the first message brings an award, so reading it must also fetch the wallet again.
    Answer("GetMessages", R"({"userId": "user", "messages": [
        {"id": "1", "event": "tourneyEnd", "payload": {"title": "Second place!", "message": "Well done.",
            "award": [{"contentType": "currency", "currencyId": "chips", "amount": 5000}]}},
        {"id": "2", "event": "news", "payload": {"title": "Hello", "message": "Something is new."}},
        {"id": "3", "event": "news", "payload": {"title": "Goodbye", "message": "Something is old."}}]})");
    Navigator().OpenInboxDialog();
    ASSERT_TRUE(Player.WaitUntil([&] { return Player.Sees("Second place!"); }));
    Player.Wait(1);
    Player.Tap("Continue");
    Player.Tap("Continue");  // too early: the message is still leaving
    EXPECT_TRUE(Player.WaitUntil([&] { return Player.Sees("Hello"); }));
    // Had the second tap counted, message 2 would be marked here as well.
    EXPECT_THAT(Asked({"Mark", "GetWallet"}), ElementsAre(R"(MarkMessagesAsRead ["1"])", StartsWith("GetWallet")));
    // Set before the inbox closes, so a later request finds no messages and cannot bring them
    // back.
    Answer("GetMessages", R"({"userId": "user", "messages": []})");
    Player.PressEscape();
    Player.Wait(1);
    // This is the balance the wallet reports, not the award added to it, which would make 10,000.
    EXPECT_TRUE(Player.Sees("5,000"));
    EXPECT_FALSE(Player.Sees("Goodbye"));
    // Leaving the inbox marks the rest in one request, including message 3, which was never shown.
    EXPECT_THAT(Asked({"Mark"}), ElementsAre(R"(MarkMessagesAsRead ["1"])", R"(MarkMessagesAsRead ["2","3"])"));
}

TEST_F(ProfileTest, AnAccountThatCannotBeDeletedGoesOn) {
    Navigator().OpenInternalSettingsDialog();
    Player.Tap("Close");  // there are no mini games
    Player.Wait(1);
    // The fixture sets no answer for a deletion, so it cannot succeed, and the settings must still
    // offer it after the message is closed.
    Player.Tap("Delete account");
    Player.Tap("Close");
    Player.Wait(1);
    EXPECT_TRUE(Player.Sees("Delete account"));
}

}  // namespace
}  // namespace Tavrinomek::Common
