// Keeps the graphics of all tiles of a table. When the place of a tile goes away, its graphic stays where it is, and
// the tile takes it along to its next place: it is seen to move from the boneyard to the hand and from there to the
// board.
#pragma once

#include "game/rules/Dice.h"
#include "ui/ContentHolderView.h"
#include "ui/table/DiceView.h"

namespace Tavrinomek::Common {

class DiceViewPoolManager : public Component {
public:
    // One that nobody needs, upright and in its own size at the owner's place, with that side up.
    DiceView& CreateDiceView(SceneObject& newOwner, DiceSide side);

    // The one that showed this tile at its last place, from now on in the hands of the caller; null when there is none.
    DiceView* FindDiceView(const Dice& dice);

    // Takes the graphic out of a place that goes away.
    void KeepDiceView(ContentHolderView& holder);

    // The same for one that nobody will ask for.
    void ReserveDiceView(ContentHolderView& holder);

    // Nobody will ask any more for those that were kept.
    void ReserveAll();

private:
    DiceView& TakeReserved(SceneObject& newOwner);
    void ReserveDiceView(DiceView& diceView);

    Handle<SceneObject> _reservedDicesHolder;  // not to be seen
    Handle<SceneObject> _activeDicesHolder;
    std::vector<Handle<DiceView>> _reservedPool;  // never empty: the last one is copied
    std::vector<Handle<DiceView>> _activePool;    // kept

    BOOST_DESCRIBE_CLASS(DiceViewPoolManager, (Component), (), (),
                         (_reservedDicesHolder, _activeDicesHolder, _reservedPool))
};

}  // namespace Tavrinomek::Common
