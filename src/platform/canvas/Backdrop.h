// Covers the whole window, also what lies around the canvas there: the table, and the shade that falls on it.
#pragma once

#include "platform/scene/Component.h"

namespace Engine {

class Backdrop : public Component, public UpdateHandler {
protected:
    void OnCreate() override { OnUpdate(); }
    void OnUpdate() override;

    BOOST_DESCRIBE_CLASS(Backdrop, (Component), (), (), ())
};

}  // namespace Engine
