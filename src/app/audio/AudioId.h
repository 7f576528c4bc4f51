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
    RouletteTick = 12
};
BOOST_DESCRIBE_ENUM(AudioId, None, DiceSfx, NavigationButtonClick, AbstractButtonClick, ToggleButtonClick,
                    RouletteStartSpin, RouletteResultSpin, OnScoreSfx, OnWinSfx, JackpotSfx, RoundWin, ChipSfx,
                    RouletteTick)

}  // namespace Tavrinomek::Core
