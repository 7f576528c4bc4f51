// How many pips are left in a player's hand at the end of a round, or the mark of somebody who has laid their last
// tile.
#pragma once

#include "platform/canvas/Label.h"
#include "ui/HideableView.h"

namespace Tavrinomek::Common {

class HandWeightView : public HideableView {
public:
    Vector3 PlaceBeside() const;  // in the world, for the points that the other player gets
    void SetWeight(int weight);   // negative: the mark

private:
    Handle<Label> _weight;
    Handle<SceneObject> _weightPlaceholder;
    Handle<SceneObject> _dominoPlaceholder;

    BOOST_DESCRIBE_CLASS(HandWeightView, (HideableView), (), (), (_weight, _weightPlaceholder, _dominoPlaceholder))
};

}  // namespace Tavrinomek::Common
