// The cross that closes something. That of a dialog hears no click before the dialog is there.
#pragma once

#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

class CloseButton : public AbstractButton {
private:
    bool HearsClicks() const override;

    BOOST_DESCRIBE_CLASS(CloseButton, (AbstractButton), (), (), ())
};

}  // namespace Tavrinomek::Common
