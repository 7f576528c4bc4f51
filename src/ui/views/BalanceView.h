// How much the player owns of a currency, with a sign to get more. A tap on either is a tap on the balance.
#pragma once

#include "core/text/Localization.h"
#include "platform/canvas/Label.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

class BalanceView : public AbstractButton {
public:
    void SetBalance(const std::string& balance) { _text->SetText(balance); }
    void SetBalance(int64_t balance) { _text->SetText(ToReadableNumber(balance)); }
    void SetBtnAddVisible(bool isVisible) { _btnAdd->SetVisible(isVisible); }

private:
    void OnStartView() override;

    Handle<Label> _text;
    Handle<AbstractButton> _btnAdd;

    BOOST_DESCRIBE_CLASS(BalanceView, (AbstractButton), (), (), (_text, _btnAdd))
};

}  // namespace Tavrinomek::Common
