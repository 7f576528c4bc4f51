#include "game/saves/GamesSavesStorage.h"

#include "base/Json.h"
#include "core/Log.h"
#include "game/DominoesVariants.h"
#include "game/rules/GameStateCheck.h"
#include "game/saves/SerializableGameStateMapper.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Common {

namespace {

SerializableGameState ReadSave(GameId game, const std::string& text) {
    auto save = FromJson<SerializableGameState>(text);
    const auto state = SerializableGameStateMapper::Map(save);
    if (state.Game != game) throw std::invalid_argument("it is of another variant");
    if (const auto fault = FindGameStateFault(state)) throw std::invalid_argument(*fault);
    return save;
}

}  // namespace

std::string GamesSavesStorage::PrefsKeys::GameSave(GameId game) { return "tk-c-d-g-gss-" + SerializeGameId(game); }

std::string GamesSavesStorage::PrefsKeys::SerializeGameId(GameId game) {
    const std::string_view word = VariantOf(game).RoomWord;
    if (word.empty()) throw std::invalid_argument(fmt::format("not implemented: a save of variant {}", int(game)));
    return std::string(word);
}

std::optional<SerializableGameState> GamesSavesStorage::GetGameSave(GameId game) {
    const auto text = Preferences::Instance().GetText(PrefsKeys::GameSave(game));
    if (text.empty()) return std::nullopt;
    try {
        return ReadSave(game, text);
    } catch (const std::exception& failure) {
        Log::PublicWarning(fmt::format("The saved game {} is damaged: {}", VariantOf(game).RoomWord, failure.what()));
        return std::nullopt;
    }
}

void GamesSavesStorage::SaveGame(GameId game, const SerializableGameState& save) {
    Preferences::Instance().SetText(PrefsKeys::GameSave(game), ToJson(save));
}

void GamesSavesStorage::DeleteGameSave(GameId game) { Preferences::Instance().Delete(PrefsKeys::GameSave(game)); }

}  // namespace Tavrinomek::Common
