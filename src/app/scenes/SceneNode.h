// What the scene manager knows of a loaded scene: who opened it, what lies on top of what, and how far it has come.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Handle.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Core {

class Bundle;
class SceneController;

enum class SceneState {
    Loading,    // its controller doesn't exist yet
    Awake,      // the controller has been created
    Started,    // and has had its first frame
    Unloading,  // the scene leaves
    Disabled,   // the controller was switched off
    Destroyed
};

enum class TransactionVariant {
    None,
    In,  // from the request until the enter animation has ended
    Out  // from the start of the exit animation on
};

struct SceneNode {
    TransactionVariant ActiveTransaction = TransactionVariant::None;
    bool ClosesOnceEntered = false;
    bool AnswersFirst = false;  // before it closes, and not once it is gone
    int Level = 0;              // the higher one is drawn on top and takes the back key
    bool IsDialog = false;
    bool IsFullscreenDialog = false;
    std::shared_ptr<SceneNode> ParentNode;  // of the scene that opened this one as its page or dialog
    SceneId Id;
    SceneState State = SceneState::Loading;
    Handle<SceneController> Controller;
    std::shared_ptr<Bundle> Args;

    const std::string& Endpoint() const { return Id.Name(); }
    bool IsEmpty() const;  // there is no controller, or no longer
    bool IsLeaving() const { return ActiveTransaction == TransactionVariant::Out; }

    // Never true for a scene that is being taken down, whatever the numbers of the states.
    bool StateAtLeaset(SceneState least) const { return State < SceneState::Unloading && State >= least; }
};

using SceneNodes = std::vector<std::shared_ptr<SceneNode>>;

}  // namespace Tavrinomek::Core
