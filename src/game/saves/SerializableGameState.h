// A game as it is kept in a file. The fields carry the names that stand there; enumerations are numbers of the file's
// own, which SerializableGameStateMapper knows.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include <boost/describe/class.hpp>

#include "base/DateTime.h"

namespace Tavrinomek::Common {

namespace Serializables {

struct SerializableDice {
    int _sideA = -1;
    int _sideB = -1;
};
BOOST_DESCRIBE_STRUCT(SerializableDice, (), (_sideA, _sideB))

struct SerializableDiceConnection {
    SerializableDice _target;
    int _score = 0;
};
BOOST_DESCRIBE_STRUCT(SerializableDiceConnection, (), (_target, _score))

struct SerializablePlayerDice : SerializableDice {
    std::string _ownerId;
    std::vector<SerializableDiceConnection> _connections;
    bool _canBePlaced = false;
};
BOOST_DESCRIBE_STRUCT(SerializablePlayerDice, (SerializableDice), (_ownerId, _connections, _canBePlaced))

struct SerializableBoardDice : SerializableDice {
    std::vector<SerializableDice> _connectedDices;
    bool _isSpinner = false;
};
BOOST_DESCRIBE_STRUCT(SerializableBoardDice, (SerializableDice), (_connectedDices, _isSpinner))

struct SerializablePlayerHand {
    std::string _ownerId;
    std::vector<SerializablePlayerDice> _dices;
    bool _firstMove = false;
    bool _activeHand = false;
};
BOOST_DESCRIBE_STRUCT(SerializablePlayerHand, (), (_ownerId, _dices, _firstMove, _activeHand))

struct SerializablePlayerScore {
    std::string _ownerId;
    int _score = 0;
};
BOOST_DESCRIBE_STRUCT(SerializablePlayerScore, (), (_ownerId, _score))

struct SerializablePlayerActionResult {
    int _moveScore = 0;
    bool _spinnerPlaced = false;
    bool _activePlayerChanged = false;
};
BOOST_DESCRIBE_STRUCT(SerializablePlayerActionResult, (), (_moveScore, _spinnerPlaced, _activePlayerChanged))

struct SerializablePlayerAction {
    std::string _instigatorId;
    int _actionVariantId = 0;
    std::optional<SerializableDice> _actionDice;
    std::optional<SerializableDice> _targetDice;
    SerializablePlayerActionResult _result;
};
BOOST_DESCRIBE_STRUCT(SerializablePlayerAction, (),
                      (_instigatorId, _actionVariantId, _actionDice, _targetDice, _result))

struct SerializableRoundResult {
    int _round = 0;
    float _roundEndTime = 0;
    int _reasonId = 0;
    std::string _winnerId;
    int _winnerScore = 0;
    std::string _firstMovePlayerId;
    std::vector<SerializablePlayerScore> _playersRoundScore;
    std::vector<SerializablePlayerScore> _playerTotalScore;
    std::vector<SerializablePlayerScore> _playerDicesScore;
};
BOOST_DESCRIBE_STRUCT(SerializableRoundResult, (),
                      (_round, _roundEndTime, _reasonId, _winnerId, _winnerScore, _firstMovePlayerId,
                       _playersRoundScore, _playerTotalScore, _playerDicesScore))

}  // namespace Serializables

struct SerializableGameState {
    std::vector<std::string> _playersIds;
    std::vector<Serializables::SerializableDice> _boneyard;
    std::vector<Serializables::SerializablePlayerHand> _playersHands;
    std::vector<Serializables::SerializablePlayerScore> _playersTotalScore;
    std::vector<Serializables::SerializablePlayerScore> _playersRoundScore;
    std::vector<Serializables::SerializableBoardDice> _boardDices;
    std::vector<Serializables::SerializablePlayerAction> _roundActions;
    std::vector<Serializables::SerializableRoundResult> _roundResults;
    std::string _firstMovePlayerId;
    std::string _activePlayerId;
    int _roundStateId = 0;
    int _gameStateId = 0;
    int _gameId = 0;
    int _maxScore = 0;
    int _maxRound = 0;
    int _round = 0;
    float _gameStartTime = 0;
    float _serializationTime = 0;  // on the engine's clock
    int64_t _gameStartTimeUnix = 0;

    bool HasRoundActions() const { return !_roundActions.empty(); }
    bool IsRoundJustStarted() const { return _roundActions.empty(); }

    // To the end of the last round, or to the moment of saving when none has ended.
    TimeSpan GetGameDuration() const;
};
BOOST_DESCRIBE_STRUCT(SerializableGameState, (),
                      (_playersIds, _boneyard, _playersHands, _playersTotalScore, _playersRoundScore, _boardDices,
                       _roundActions, _roundResults, _firstMovePlayerId, _activePlayerId, _roundStateId, _gameStateId,
                       _gameId, _maxScore, _maxRound, _round, _gameStartTime, _serializationTime, _gameStartTimeUnix))

}  // namespace Tavrinomek::Common
