// The short notice, above everything else on the screen, that what the player shared now lies in the clipboard.
#pragma once

#include "app/animation/AbstractAnimation.h"

namespace Tavrinomek::Core {

class CopiedNotice : public Engine::Component {
public:
    static void ShowWhenShared();  // from now on

protected:
    void OnStart() override { StartRoutine(ComeAndGo()); }

private:
    static void Show();
    Engine::Routine ComeAndGo();

    Engine::Handle<AbstractAnimation> _enterAnimation;
    Engine::Handle<AbstractAnimation> _exitAnimation;

    BOOST_DESCRIBE_CLASS(CopiedNotice, (Component), (), (), (_enterAnimation, _exitAnimation))
};

}  // namespace Tavrinomek::Core
