/*
 * Remembers whether the view is wanted and brings its content there, by a transition or by
 * switching it directly.
 */
#include "ui/HideableView.h"

#include "app/animation/TransitionAnimation.h"
#include "platform/scene/Fields.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(HideableView)

void HideableView::OnCreateView() {
    if (_content) _content->SetActive(_visible);
}

bool HideableView::IsMoving() const {
    // Asking for one animation is enough, as CheckFields demands both or none.
    return _enterAnimation && (_enterAnimation->IsPlaying() || _exitAnimation->IsPlaying());
}

void HideableView::SetVisible(bool visible) {
    // A repeated call with the same value starts no transition but sets the content directly.
    const bool isNew = std::exchange(_visible, visible) != visible;
    if (isNew && _enterAnimation)
        AnimationsUtils::StartTransition(_enterAnimation, _exitAnimation, visible);
    else if (_content)
        _content->SetActive(visible);
}

void HideableView::CheckFields() const {
    if (bool(_enterAnimation) != bool(_exitAnimation)) throw FieldError("one animation is missing: enter or exit");
}

}  // namespace Tavrinomek::Common
