// The short notice, above everything else on the screen, that what the player shared now lies in the clipboard.
#pragma once

#include "app/animation/AbstractAnimation.h"

namespace Tavrinomek::Core {

class CopiedNotice : public Component {
public:
    static void ShowWhenShared();  // from now on

protected:
    void OnStart() override { StartRoutine(ComeAndGo()); }

private:
    static void Show();
    Routine ComeAndGo();

    Handle<AbstractAnimation> _enterAnimation;
    Handle<AbstractAnimation> _exitAnimation;

    BOOST_DESCRIBE_CLASS(CopiedNotice, (Component), (), (), (_enterAnimation, _exitAnimation))
};

}  // namespace Tavrinomek::Core
