// The course of play, as it is counted on this device and reported to the analytics services.
//
//     GameEndHandlerFunction().Execute(DominoesGameId::Draw, multiplayer, won);
#pragma once

#include "base/EnumName.h"
#include "domain/analytics/EventFunctions.h"
#include "game/rules/GameId.h"

namespace Tavrinomek::Common {

class IConfigRepository;

// "Multiplayer" means against a person, not a bot.

class GameStartHandlerFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    void Execute(DominoesGameId gameType, bool multiplayer) const;
};

class GameEndHandlerFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    void Execute(DominoesGameId gameType, bool multiplayer, bool won) const;
};

class RoundStartHandlerFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    void Execute(DominoesGameId gameType, bool multiplayer) const;
};

class RoundEndHandlerFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    void Execute(DominoesGameId gameType, bool win, bool multiplayer, bool realUser) const;
};

class LobbyInviteAcceptHandlerFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    void Execute() const;
};

class SearchOnlineCompleteHandlerFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    void Execute(DominoesGameId gameType, bool success) const;
};

// Events that name only the variant.
template <const char* const& Event>
class GameEventFunction : public EventFunction {
public:
    using EventFunction::EventFunction;
    void Execute(DominoesGameId gameType) const { Log(Event, {{DominoesEvents::Args::GameType, EnumName(gameType)}}); }
};
using LobbyGameStartHandlerFunction = GameEventFunction<DominoesEvents::LobbyGameStart>;
using LobbyGameEndHandlerFunction = GameEventFunction<DominoesEvents::LobbyGameEnd>;
using SearchOnlineGameHandlerFunction = GameEventFunction<DominoesEvents::OnlineSearchStart>;
using SearchOnlineCancelHandlerFunction = GameEventFunction<DominoesEvents::OnlineSearchCancel>;
using RequestStartGameHandlerFunction = GameEventFunction<DominoesEvents::RequestStartGame>;

// Whether the wheel for a higher score is offered: once so many games were started on this device.
class CheckGameScoreMultiplierAvailabilityFunction {
public:
    CheckGameScoreMultiplierAvailabilityFunction();
    explicit CheckGameScoreMultiplierAvailabilityFunction(std::shared_ptr<IConfigRepository> config)
        : _config(std::move(config)) {}
    bool Execute() const;

private:
    std::shared_ptr<IConfigRepository> _config;
};

}  // namespace Tavrinomek::Common
