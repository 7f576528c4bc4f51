#include "session/GameLogSender.h"

#include "base/Files.h"
#include "platform/device/DataFolder.h"
#include "platform/services/ShareSheet.h"
#include "session/LocalGameModel.h"
#include "session/RemoteGameModel.h"

namespace Tavrinomek::Common {

namespace {

// A long log doesn't hold up a frame.
Task<std::string> GetReadableLog(std::vector<LogMessage> log) {
    std::string text;
    for (const auto& message : log) {
        text += message.ToString() + "\n\n";
        co_await NextFrame();
    }
    co_return text;
}

}  // namespace

Task<> SendGameLog(PresenterGameModel model) {
    const auto game = model.Remote->GetGameModelLog();
    const auto service = model.Remote->GetGameServiceLog();
    auto history = game;
    history.insert(history.end(), service.begin(), service.end());
    std::ranges::sort(history, {}, &LogMessage::Id);

    std::string text = "[SUMMARY]:\n\n";
    text += "[LOCAL LOG]\n" + co_await GetReadableLog(model.Local->GetLog());
    text += "\n[GAME LOG]\n" + co_await GetReadableLog(game);
    text += "\n[SERVICE LOG]\n" + co_await GetReadableLog(service);
    text += "\n\n\n[HISTORY]\n" + co_await GetReadableLog(history);
    const auto file = DataFolder::Path() / "game_log.txt";
    ReplaceFile(file, text);
    ShareSheet::Instance().ShareFile("Send game log", file);
}

}  // namespace Tavrinomek::Common
