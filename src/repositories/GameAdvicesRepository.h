// Tips and facts to read while waiting.
#pragma once

#include <vector>

#include "game/records/GameAdvice.h"

namespace Tavrinomek::Common {

class IGameAdvicesRepository {
public:
    virtual ~IGameAdvicesRepository() = default;

    virtual std::vector<GameAdvice> GetAdvices() const = 0;
};

class GameAdvicesRepository final : public IGameAdvicesRepository {
public:
    std::vector<GameAdvice> GetAdvices() const override;
};

}  // namespace Tavrinomek::Common
