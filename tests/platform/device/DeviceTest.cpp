/*
 * These tests ask the singletons around the device for facts and small services: its language and
 * id, whether a server can be reached, opening addresses and sharing. No real network or browser
 * result is judged; HasNetwork is replaced by a function, LastOpened tells what was accepted, and
 * the clipboard shows what was shared.
 */
#include "platform/device/Device.h"

#include <gtest/gtest.h>

#include "base/Log.h"
#include "base/Singletons.h"
#include "platform/canvas/Window.h"
#include "platform/device/DataFolder.h"
#include "platform/services/ShareSheet.h"
#include "platform/web/Browser.h"

namespace Engine {
namespace {

TEST(Device, KnowsTheMachine) {
    const auto& device = Device::Instance();
    EXPECT_NE(device.Model, "");
    EXPECT_NE(device.OperatingSystem, "");
    EXPECT_GE(device.Language().size(), 2u);
    // Found at 0 means the locale begins with the language.
    EXPECT_EQ(device.Locale.find(device.Language()), 0u);
}

TEST(Device, EveryPlayersFilesHaveAnIdOfTheirOwn) {
    const auto id = Device::Id();
    EXPECT_EQ(id.size(), 36u);
    EXPECT_EQ(Device::Id(), id);
    // The id is kept in files, and these go with the temporary data folder when the singletons are
    // cleared. Without that the second id would equal the first.
    Singletons::Clear();
    EXPECT_NE(Device::Id(), id);
}

TEST(Device, WithoutANetworkOnlyServersOnThisMachineAnswer) {
    Device::Instance().HasNetwork = [] { return false; };
    EXPECT_FALSE(Device::Instance().CanReach("https://a.org/healthCheck"));
    EXPECT_TRUE(Device::Instance().CanReach("http://127.0.0.1:8080"));
    EXPECT_TRUE(Device::Instance().CanReach("http://localhost:8080"));
    Device::Instance().HasNetwork = [] { return true; };
    EXPECT_TRUE(Device::Instance().CanReach("https://a.org"));
    // The network is on here, so the refusal comes from the address itself.
    EXPECT_FALSE(Device::Instance().CanReach("no address"));
}

TEST(Browser, OpensWebAndMailAddressesOnly) {
    LogCapture log;
    for (const std::string accepted :
         {"https://a.org/rules?lang=de", "http://a.org/", "mailto:help@a.org?subject=Hi"}) {
        EXPECT_TRUE(Browser::Instance().Open(accepted).Result());
        EXPECT_EQ(Browser::Instance().LastOpened(), accepted);
    }
    for (const char* refused : {"", "file:///etc/passwd", "/usr/bin/true", "javascript:alert(1)", "--help",
                                "mailto:a b", "mailto:a\nb", "steam://run/1"}) {
        EXPECT_FALSE(Browser::Instance().Open(refused).Result()) << refused;
        // A refused address must not replace the last accepted one, which is the mailto link from
        // the loop above.
        EXPECT_EQ(Browser::Instance().LastOpened(), "mailto:help@a.org?subject=Hi");
    }
}

TEST(ShareSheet, WhatIsSharedIsInTheClipboardAndThePlayerIsTold) {
    std::string told;
    // Nobody listens to OnCopied yet. This call has to work all the same, and it adds nothing to
    // what is told, so "Invite" appears once and not twice.
    ShareSheet::Instance().Share("Invite", "Play with me!", "https://a.org/room");
    ShareSheet::Instance().OnCopied = [&](const std::string& title, const std::string&) { told += title + ";"; };
    ShareSheet::Instance().Share("Invite", "Play with me!", "https://a.org/room");
    EXPECT_EQ(Window::Instance().ClipboardText(), "Play with me!\nhttps://a.org/room");
    ShareSheet::Instance().ShareFile("Send game log", DataFolder::Path() / "game_log.txt");
    EXPECT_EQ(Window::Instance().ClipboardText(), (DataFolder::Path() / "game_log.txt").string());
    EXPECT_EQ(told, "Invite;Send game log;");
}

}  // namespace
}  // namespace Engine
