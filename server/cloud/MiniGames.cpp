#include "server/cloud/MiniGames.h"

#include <algorithm>

namespace Tavrinomek::Common {

std::vector<MiniGameData> MiniGames::GetInfo(const Caller& caller, const GetMiniGamesForm& form) const {
    std::vector<MiniGameData> games;
    for (const auto& game : caller.Catalog->MiniGames()) {
        if (!form.miniGameId.empty() && form.miniGameId != game.Id) continue;
        const auto wait = FindWait(caller, game);
        games.push_back({game.Id, wait.End, game.Price, game.Prizes, wait.IsShorterAfterGame});
    }
    return games;
}

PlayedMiniGameData MiniGames::Play(const Caller& caller, const PlayMiniGameForm& form) {
    const std::string& userId = caller.User.UserId;
    const auto* game = caller.Catalog->FindMiniGame(form.miniGameId);
    if (!game) throw Refusal();
    const auto prize = std::ranges::find(game->Prizes, form.prizeId, &MiniGamePrizeData::id);
    if (prize == game->Prizes.end()) throw Refusal();
    const auto result = [&](int64_t earned) {
        const auto wait = FindWait(caller, *game);
        return PlayedMiniGameData{{prize->currencyId, earned}, wait.End, wait.IsShorterAfterGame};
    };
    if (!_database.Note(caller.Request())) return result(prize->amount);
    const bool mustWait = !game->MostInAnHour.contains(prize->currencyId);  // else the limit is enough
    const bool isWaiting = mustWait && FindWait(caller, *game).End > caller.Now;
    if (isWaiting || !CanWin(caller, *game, *prize)) throw Refusal();

    for (const auto& price : game->Price) _wallets.Pay(caller, price.currencyId, price.amount, game->Id);
    if (mustWait && game->IdlePauseSeconds > 0)
        _database.Waiting.Insert({userId, game->Id, caller.Now + game->IdlePauseSeconds});
    return result(_wallets.Earn(caller, prize->currencyId, prize->amount, prize->id));
}

void MiniGames::OnDominoesPlayed(const Caller& caller) {
    _database.Execute("UPDATE WAITING SET HAS_PLAYED = 1 WHERE USER_ID = ?", {caller.User.UserId});
}

// Nobody waits longer than the pause: the clock may have been wrong when it began.
MiniGames::Wait MiniGames::FindWait(const Caller& caller, const MiniGameOffer& game) const {
    const int64_t savedByGame = game.IdlePauseSeconds - game.PauseSeconds;
    Wait wait;
    _database.Select("SELECT AVAILABLE_AT, HAS_PLAYED FROM WAITING WHERE USER_ID = ? AND MINI_GAME_ID = ?",
                     {caller.User.UserId, game.Id}, [&](const SqlRow& row) {
                         const bool hasPlayed = row.GetInteger(1);
                         wait = {row.GetInteger(0) - (hasPlayed ? savedByGame : 0), !hasPlayed && savedByGame > 0};
                     });
    return wait.End <= caller.Now + game.IdlePauseSeconds ? wait : Wait();
}

// The screen draws the prize and the game names it. Within an hour that may give no more than luck could.
bool MiniGames::CanWin(const Caller& caller, const MiniGameOffer& game, const MiniGamePrizeData& prize) const {
    constexpr int64_t hour = 3600;
    int64_t won = prize.amount;
    for (const auto& earlier : game.Prizes)
        _database.Select(
            "SELECT SUM(AMOUNT) FROM BOOKINGS WHERE USER_ID = ? AND REASON = ? AND BOOKED_AT BETWEEN ? AND ? AND "
            "CURRENCY_ID = ?",
            {caller.User.UserId, earlier.id, caller.Now - hour + 1, caller.Now, prize.currencyId},
            [&](const SqlRow& row) { won += row.GetInteger(0); });
    const auto most = game.MostInAnHour.find(prize.currencyId);
    return most == game.MostInAnHour.end() || won <= most->second;
}

}  // namespace Tavrinomek::Common
