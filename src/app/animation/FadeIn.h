// Lets what belongs to it fade in whenever it appears.
//
//     <FadeIn id="again" active="false"> <SecondButton id="_btnWatchAgain" content="again"/> </FadeIn>
#pragma once

#include "platform/canvas/Canvas.h"

namespace Tavrinomek::Core {

class FadeIn : public CanvasGroup {
    void OnEnable() override;
    Routine Appear();

    RoutineHandle _appearing;

    BOOST_DESCRIBE_CLASS(FadeIn, (CanvasGroup), (), (), ())
};

}  // namespace Tavrinomek::Core
