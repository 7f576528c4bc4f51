#include "ui/views/BalanceView.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(BalanceView)

void BalanceView::OnStartView() {
    AbstractButton::OnStartView();
    _btnAdd->OnClickListener = [this] { OnClickListener(*this); };
}

}  // namespace Tavrinomek::Common
