// The sound effects of the game.
#pragma once

#include <boost/describe/enum.hpp>

namespace Tavrinomek::Core {

enum class AudioId {
    None = 0,
    DiceSfx = 1,
    NavigationButtonClick = 2,
    AbstractButtonClick = 3,
    ToggleButtonClick = 4,
    RouletteStartSpin = 5,
    RouletteResultSpin = 6,
    OnScoreSfx = 7,
    OnWinSfx = 8,
    JackpotSfx = 9,
    RoundWin = 10,
    ChipSfx = 11,
    RouletteTick = 12,
    DealSfx = 13,
    PickSfx = 14,   // a tile out of the boneyard
    NoFitSfx = 15,  // a tile that can't be played
    RoundBlocked = 16,
    TurnTick = 17,  // the last seconds of the player's turn
    OpponentFound = 18,
    MessageSfx = 19,
    OnLoseSfx = 20
};
BOOST_DESCRIBE_ENUM(AudioId, None, DiceSfx, NavigationButtonClick, AbstractButtonClick, ToggleButtonClick,
                    RouletteStartSpin, RouletteResultSpin, OnScoreSfx, OnWinSfx, JackpotSfx, RoundWin, ChipSfx,
                    RouletteTick, DealSfx, PickSfx, NoFitSfx, RoundBlocked, TurnTick, OpponentFound, MessageSfx,
                    OnLoseSfx)

}  // namespace Tavrinomek::Core
