// The short notice, above everything else on the screen, that what the player shared now lies in the clipboard.
#pragma once

#include "platform/canvas/Canvas.h"
#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

class CopiedNotice : public Engine::Component {
public:
    static void ShowWhenShared();  // from now on

protected:
    void OnStart() override { StartRoutine(ComeAndGo()); }

private:
    static void Show();
    Engine::Routine ComeAndGo();
    Engine::Routine FadeTo(float opacity);

    Engine::Handle<Engine::CanvasGroup> _group;

    BOOST_DESCRIBE_CLASS(CopiedNotice, (Component), (), (), (_group))
};

}  // namespace Tavrinomek::Core
