// Games of chance in which the players win money.
#pragma once

#include "server/cloud/Wallets.h"

namespace Tavrinomek::Common {

class MiniGames {
public:
    MiniGames(CloudDatabase& database, Wallets& wallets) : _database(database), _wallets(wallets) {}

    std::vector<MiniGameData> GetInfo(const Caller& caller, const GetMiniGamesForm& form) const;

    // Pays for the game and credits the prize that the player has drawn.
    PlayedMiniGameData Play(const Caller& caller, const PlayMiniGameForm& form);

    // Whoever has finished a game of dominoes waits less.
    void OnDominoesPlayed(const Caller& caller);

private:
    struct Wait {
        int64_t End = 0;
        bool IsShorterAfterGame = false;
    };
    Wait FindWait(const Caller& caller, const MiniGameOffer& game) const;
    bool CanWin(const Caller& caller, const MiniGameOffer& game, const MiniGamePrizeData& prize) const;

    CloudDatabase& _database;
    Wallets& _wallets;
};

}  // namespace Tavrinomek::Common
