// The question whether ads may be personalised, with two answers and no way around it.
#pragma once

#include "platform/input/Button.h"

namespace Engine {

class ConsentForm : public Component {
public:
    std::function<void(std::optional<bool> agrees)> OnAnswer;  // called once; none when the form went away unanswered

protected:
    void OnCreate() override;
    void OnDestroy() override { Answer(std::nullopt); }

private:
    void Answer(std::optional<bool> agrees);

    Handle<Button> _btnAccept;
    Handle<Button> _btnDecline;

    BOOST_DESCRIBE_CLASS(ConsentForm, (Component), (), (), (_btnAccept, _btnDecline))
};

}  // namespace Engine
