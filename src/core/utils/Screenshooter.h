// Takes pictures of the square of the screen in which it lies.
#pragma once

#include <functional>

#include "platform/canvas/Picture.h"
#include "platform/scene/Component.h"

namespace Tavrinomek::Core {

class Screenshooter : public Component {
public:
    // Takes one at the end of the frame, as high as the component's rectangle, and hands it over.
    Routine Take(std::function<void(const Picture&)> callback);

    const Picture& Result() const { return _result; }  // the last one

private:
    Picture _result;

    BOOST_DESCRIBE_CLASS(Screenshooter, (Component), (), (), ())
};

}  // namespace Tavrinomek::Core
