// A ground that goes on beyond its scene up to the edges of the window: the table, the shade that falls on it, the
// bars. Its object stretches over what it is the ground of.
#pragma once

#include "base/Math.h"
#include "platform/scene/Component.h"

namespace Engine {

// Where the ground touches the window's edge besides both sides.
enum class BackdropReach { Everywhere, Top, Bottom };
BOOST_DESCRIBE_ENUM(BackdropReach, Everywhere, Top, Bottom)

class Backdrop : public Component, public UpdateHandler {
protected:
    void OnCreate() override { OnUpdate(); }
    void OnUpdate() override;

private:
    BackdropReach _reach = BackdropReach::Everywhere;
    Margins _beyond;  // as far as it goes on now

    BOOST_DESCRIBE_CLASS(Backdrop, (Component), (), (), (_reach))
};

}  // namespace Engine
