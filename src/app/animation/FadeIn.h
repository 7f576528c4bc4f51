// Lets what belongs to it fade in whenever it appears. With a delay, what is gone again sooner is never seen.
//
//     <FadeIn id="again" active="false"> <SecondButton id="_btnWatchAgain" content="again"/> </FadeIn>
//     <FadeIn delay="0.3"> <Loading/> </FadeIn>
#pragma once

#include "platform/canvas/Canvas.h"

namespace Tavrinomek::Core {

class FadeIn : public CanvasGroup {
    void OnEnable() override;
    Routine Appear();

    float _delay = 0;  // in seconds
    RoutineHandle _appearing;

    BOOST_DESCRIBE_CLASS(FadeIn, (CanvasGroup), (), (), (_delay))
};

}  // namespace Tavrinomek::Core
