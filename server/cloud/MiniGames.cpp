#include "server/cloud/MiniGames.h"

#include <algorithm>

namespace Tavrinomek::Common {

std::vector<MiniGameData> MiniGames::GetInfo(const Caller& caller, const GetMiniGamesForm& form) const {
    std::vector<MiniGameData> games;
    for (const auto& game : caller.Catalog->MiniGames())
        if (form.miniGameId.empty() || form.miniGameId == game.Id)
            games.push_back({game.Id, AvailableAt(caller.User.UserId, game.Id), game.Price, game.Prizes});
    return games;
}

MoneyData MiniGames::Play(const Caller& caller, const PlayMiniGameForm& form) {
    const std::string& userId = caller.User.UserId;
    const auto* game = caller.Catalog->FindMiniGame(form.miniGameId);
    if (!game) throw Refusal();
    const auto prize = std::ranges::find(game->Prizes, form.prizeId, &MiniGamePrizeData::id);
    if (prize == game->Prizes.end()) throw Refusal();
    if (caller.IsRepeated) return {prize->currencyId, prize->amount};
    if (AvailableAt(userId, game->Id) > caller.Now) throw Refusal();

    for (const auto& price : game->Price) _wallets.Pay(caller, price.currencyId, price.amount, game->Id);
    if (game->PauseSeconds > 0) _database.Waiting.Insert({userId, game->Id, caller.Now + game->PauseSeconds});
    return {prize->currencyId, _wallets.Earn(caller, prize->currencyId, prize->amount, prize->id)};
}

int64_t MiniGames::AvailableAt(const std::string& userId, const std::string& miniGameId) const {
    int64_t time = 0;
    _database.Select("SELECT AVAILABLE_AT FROM WAITING WHERE USER_ID = ? AND MINI_GAME_ID = ?", {userId, miniGameId},
                     [&](const SqlRow& row) { time = row.GetInteger(0); });
    return time;
}

}  // namespace Tavrinomek::Common
