// The tips that shorten the search for an opponent: shuffled, one at a time, round and round.
#pragma once

#include "base/flow/Property.h"
#include "game/records/GameAdvice.h"

namespace Tavrinomek::Common {

class IGameAdvicesRepository;

class GameAdvicesModel {
public:
    GameAdvicesModel();
    explicit GameAdvicesModel(std::shared_ptr<IGameAdvicesRepository> advices) : _repository(std::move(advices)) {}

    const IProperty<GameAdvice>& ActiveGameAdive() const { return _activeAdvice; }

    void Initialize();  // shuffles them and shows the first one
    void NextAdvice() { Turn(1); }
    void PrevAdvice() { Turn(-1); }

private:
    void Turn(int step);

    const std::shared_ptr<IGameAdvicesRepository> _repository;
    std::vector<GameAdvice> _advices;
    int _index = 0;
    BehaviorProperty<GameAdvice> _activeAdvice{{}};
};

}  // namespace Tavrinomek::Common
