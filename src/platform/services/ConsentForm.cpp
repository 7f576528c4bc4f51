#include "platform/services/ConsentForm.h"

#include "platform/input/Keyboard.h"
#include "platform/scene/Fields.h"

namespace Engine {

ENGINE_COMPONENT(ConsentForm)

void ConsentForm::OnCreate() {
    Subscriptions().Add(_btnAccept->OnClick.Subscribe(Bind(this, [this] { Answer(true); })),
                        _btnDecline->OnClick.Subscribe(Bind(this, [this] { Answer(false); })));
    Keyboard::Instance().KeepFromOthers(*this);
}

void ConsentForm::Answer(std::optional<bool> agrees) {
    if (!OnAnswer) return;
    std::exchange(OnAnswer, nullptr)(agrees);
    if (agrees) Object().Parent()->Destroy();
}

}  // namespace Engine
