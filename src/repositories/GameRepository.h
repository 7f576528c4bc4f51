// The room that the player is in and the game that is played there: the one door through which the rest of the game
// reaches both. Also keeps the solo games that the player has left.
#pragma once

#include <map>

#include "base/Task.h"
#include "base/flow/Property.h"
#include "game/records/DominoesRoom.h"
#include "game/records/LogMessage.h"
#include "game/records/TableFriend.h"
#include "game/rules/GameErrors.h"
#include "game/rules/GameEvent.h"

namespace Tavrinomek::Common {

class DominoesGameService;
class PhotonGameServer;
class PrivateTable;

class IGameRepository {
public:
    virtual ~IGameRepository() = default;

    // The room. The three sources begin with the latest value.
    virtual const ISource<DominoesRoom>& GetRoomState() const = 0;
    virtual const ISource<std::vector<DominoesPlayer>>& GetPlayersState() const = 0;
    virtual const ISource<DominoesPlayer>& GetLocalPlayersState() const = 0;
    virtual bool IsRoomOnline() const = 0;
    virtual bool IsRoomUnreachable() const = 0;  // there is none
    virtual bool IsRoomFilled() const = 0;
    virtual bool IsRoomLobby() const = 0;  // an online room for a friend

    // Only between these two there is a room.
    virtual void Connect() = 0;
    virtual void Disconnect() = 0;

    // A room for two: the one of that id, or any that fits, or a new one. Where that doesn't work out, the room that
    // comes is unreachable. Fails when there is a room already.
    virtual Task<DominoesRoom> CreateRoom(bool online, DominoesRoomProperties properties, std::string roomId) = 0;
    virtual std::optional<std::string> FindMissingServer() const = 0;  // the chosen one, if nobody answers there
    virtual bool IsLinkCut() const = 0;                                // for the time being
    virtual void LeaveCurrentRoom() = 0;
    virtual void SwitchRoomOffline() = 0;  // the game goes on without the others
    virtual void SetRoomClosed(bool closed) = 0;
    virtual void GiveSeatAway() = 0;               // that is kept for a friend who was cut off
    virtual std::string RoomVersion() const = 0;   // rooms of another version can't be entered
    virtual std::string CreateRoomId() const = 0;  // leads there also from other machines
    virtual std::string FindWayHere() const = 0;   // the room's id for other machines now; empty while they can't come
    virtual std::string GetClientId() const = 0;   // this player

    // The private table that the player shares with a friend.
    virtual const ISource<TableFriend>& GetFriendState() const = 0;  // begins with how it is now
    virtual std::string FindPrivateTable() const = 0;                // the room to come back to; empty without one
    virtual void ForgetPrivateTable() = 0;                           // the player doesn't want to come back
    virtual void ShowScreen(TableScreen screen) = 0;                 // where the player is; the friend hears of it

    // Who sits there.
    virtual void SetPlayerProperties(const DominoesPlayer& player) = 0;  // what the others see of this player
    virtual void AddBotPlayer(const DominoesPlayer& botPlayer) = 0;      // to an offline room
    virtual void ReplacePlayersWithBots(const std::map<std::string, DominoesPlayer>& players) = 0;  // by their ids
    virtual Task<DominoesPlayer> GetRandomBot() = 0;
    virtual Task<DominoesPlayer> GetDefaultBot() = 0;

    // The game. The state begins with the latest one. A request without an error is sent to everybody in the room.
    virtual const ISource<GameState>& GetGameState() const = 0;
    virtual const ISource<GameEvent>& OnGameEvent() const = 0;
    virtual const IProperty<GameState>& LastEnd() const = 0;  // the room's last game, until the next one; else empty
    virtual ErrorVariant CreateGame(GameId game, int maxScore) = 0;
    virtual void ReCreateGame() = 0;  // the same one anew, also after its room was lost
    virtual ErrorVariant StartGame() = 0;
    virtual ErrorVariant StartRound() = 0;
    virtual ErrorVariant CompleteMove(const std::string& playerId) = 0;  // the computer finishes their turn
    virtual ErrorVariant CompleteMove(const std::string& playerId, const Dice& dice, const Dice& connectTo) = 0;
    virtual ErrorVariant PickBoneyardDice(const std::string& playerId, const Dice& dice) = 0;
    virtual std::string GetMatchId() const = 0;      // the same for all who play the game that was dealt last
    virtual Task<bool> Delivery() const = 0;         // whether all moves have reached the others' room; once it's known
    virtual void SetMaxDoubles(int maxDoubles) = 0;  // in a hand that is dealt
    virtual void SetFastBotMode(bool fastBotMode) = 0;

    // The solo games that the player can go on with, one of each variant.
    virtual void SaveGame(const GameState& game) = 0;
    virtual std::optional<GameState> GetGameSave(GameId game) = 0;
    virtual void DeleteGameSave(GameId game) = 0;
    virtual void SetGameState(const GameState& game) = 0;  // goes on with it, if everybody in the room takes part

    virtual void SetLoggingEnabled(bool enabled) = 0;
    virtual std::vector<LogMessage> GetLog() const = 0;
};

class GameRepository final : public IGameRepository, public std::enable_shared_from_this<GameRepository> {
public:
    static constexpr const char* ActualRoomVersion = "1.0";

    GameRepository();
    explicit GameRepository(std::shared_ptr<PhotonGameServer> photonServer);

    const ISource<DominoesRoom>& GetRoomState() const override { return _roomState; }
    const ISource<std::vector<DominoesPlayer>>& GetPlayersState() const override { return _playersState; }
    const ISource<DominoesPlayer>& GetLocalPlayersState() const override { return _localPlayersState; }
    bool IsRoomOnline() const override;
    bool IsRoomUnreachable() const override;
    bool IsRoomFilled() const override;
    bool IsRoomLobby() const override;

    void Connect() override;
    void Disconnect() override;

    Task<DominoesRoom> CreateRoom(bool online, DominoesRoomProperties properties, std::string roomId) override;
    std::optional<std::string> FindMissingServer() const override;
    bool IsLinkCut() const override;
    void LeaveCurrentRoom() override;
    void SwitchRoomOffline() override;
    void SetRoomClosed(bool closed) override;
    void GiveSeatAway() override;
    std::string RoomVersion() const override { return ActualRoomVersion; }
    std::string CreateRoomId() const override;
    std::string FindWayHere() const override;
    std::string GetClientId() const override;

    const ISource<TableFriend>& GetFriendState() const override { return _friendState; }
    std::string FindPrivateTable() const override;
    void ForgetPrivateTable() override;
    void ShowScreen(TableScreen screen) override;

    void SetPlayerProperties(const DominoesPlayer& player) override;
    void AddBotPlayer(const DominoesPlayer& botPlayer) override;
    void ReplacePlayersWithBots(const std::map<std::string, DominoesPlayer>& players) override;
    Task<DominoesPlayer> GetRandomBot() override;
    Task<DominoesPlayer> GetDefaultBot() override;

    const ISource<GameState>& GetGameState() const override;
    const ISource<GameEvent>& OnGameEvent() const override;
    const IProperty<GameState>& LastEnd() const override;
    ErrorVariant CreateGame(GameId game, int maxScore) override;
    void ReCreateGame() override;
    ErrorVariant StartGame() override;
    ErrorVariant StartRound() override;
    ErrorVariant CompleteMove(const std::string& playerId) override;
    ErrorVariant CompleteMove(const std::string& playerId, const Dice& dice, const Dice& connectTo) override;
    ErrorVariant PickBoneyardDice(const std::string& playerId, const Dice& dice) override;
    std::string GetMatchId() const override;
    Task<bool> Delivery() const override;
    void SetMaxDoubles(int maxDoubles) override;
    void SetFastBotMode(bool fastBotMode) override;

    void SaveGame(const GameState& game) override;
    std::optional<GameState> GetGameSave(GameId game) override;
    void DeleteGameSave(GameId game) override;
    void SetGameState(const GameState& game) override;

    void SetLoggingEnabled(bool enabled) override;
    std::vector<LogMessage> GetLog() const override;

private:
    const std::shared_ptr<PhotonGameServer> _photonServer;
    const std::shared_ptr<DominoesGameService> _dominoesGameService;
    const std::shared_ptr<PrivateTable> _privateTable;
    const Flow<DominoesRoom> _roomState;
    const Flow<std::vector<DominoesPlayer>> _playersState;
    const Flow<DominoesPlayer> _localPlayersState;
    const Flow<TableFriend> _friendState;
};

}  // namespace Tavrinomek::Common
