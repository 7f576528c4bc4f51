#include "domain/menu/GameAdvicesModel.h"

#include "core/Collections.h"
#include "repositories/GameAdvicesRepository.h"

namespace Tavrinomek::Common {

GameAdvicesModel::GameAdvicesModel() : GameAdvicesModel(std::make_shared<GameAdvicesRepository>()) {}

void GameAdvicesModel::Initialize() {
    _advices = _repository->GetAdvices();
    Shuffle(_advices);
    _index = 0;
    Turn(0);
}

void GameAdvicesModel::Turn(int step) {
    if (_advices.empty()) return;
    const int count = int(_advices.size());
    _index = (_index + step + count) % count;
    _activeAdvice.Set(_advices[_index]);
}

}  // namespace Tavrinomek::Common
