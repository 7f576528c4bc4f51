// How far the start of the game has come.
#pragma once

#include <set>

#include "game/records/Options.h"

namespace Tavrinomek::Common {

enum class InitializationStep {
    InitializationStarted = 0,
    UserDataInitialization = 1,
    ConfigInitialization = 2,
    CoreInitialization = 3,
    InitializationCompleted = 4
};

struct InitializationState {
    OperationState State = OperationState::None;
    std::set<InitializationStep> CompletedSteps;
    std::set<InitializationStep> InitializationSteps = {
        InitializationStep::InitializationStarted, InitializationStep::UserDataInitialization,
        InitializationStep::ConfigInitialization, InitializationStep::CoreInitialization,
        InitializationStep::InitializationCompleted};
    float NomarlizedInitializationProgress = 0;  // from 0 to 1

    void AddCompletedStep(InitializationStep step) { CompletedSteps.insert(step); }
};

}  // namespace Tavrinomek::Common
