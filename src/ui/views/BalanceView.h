// How much the player owns of a currency, with a sign to get more. A tap on either is a tap on the balance.
//
// The number counts to a new balance, from where the player has last seen it, be it on another screen. While winnings
// fly here (see Winnings.h) it counts only what has arrived.
#pragma once

#include "game/records/PlayerBalance.h"
#include "platform/canvas/Label.h"
#include "ui/buttons/AbstractButton.h"

namespace Tavrinomek::Common {

class BalanceView : public AbstractButton, public UpdateHandler {
public:
    void SetBalance(int64_t balance);
    void SetBtnAddVisible(bool isVisible) { _btnAdd->SetVisible(isVisible); }

    // The topmost one of that currency that isn't covered by another page, or none.
    static BalanceView* FindSeen(CurrencyId currency);

    // For winnings: what is still in the air, for as long as somebody holds it; where it goes; a piece has arrived.
    void Await(std::weak_ptr<const int64_t> inTheAir) { _inTheAir.push_back(std::move(inTheAir)); }
    Vector3 PlaceOfCurrency() const { return _icon->Rect().WorldPosition(); }
    void Welcome();

private:
    void OnStartView() override;
    void OnUpdate() override;
    bool IsCovered() const;
    int64_t ArrivedBalance();
    void ShowNumber(double number);

    CurrencyId _currency = CurrencyId::Chips;
    Handle<Label> _text;
    Handle<SceneObject> _icon;
    OptionalHandle<AbstractButton> _btnAdd;

    std::optional<int64_t> _balance;
    std::optional<double> _shown;  // none while nobody sees it
    int64_t _goal = 0;             // what the number counts to
    double _speed = 0;             // in units of the currency a second
    float _pause = 0;              // before it starts
    std::vector<std::weak_ptr<const int64_t>> _inTheAir;
    RoutineHandle _jump;

    BOOST_DESCRIBE_CLASS(BalanceView, (AbstractButton), (), (), (_currency, _text, _icon, _btnAdd))
};

}  // namespace Tavrinomek::Common
