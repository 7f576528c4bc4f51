// Where a friend is who isn't with the player: a sign on their picture, and a few words. It lies on their card in the
// lobby and on their panel at the table.
#pragma once

#include "core/text/LocalizedText.h"
#include "game/records/TableFriend.h"
#include "platform/canvas/Image.h"
#include "ui/View.h"

namespace Tavrinomek::Common {

class FriendPlaceView : public View {
public:
    void SetPlace(FriendPlace place);

private:
    void OnCreateView() override { SetPlace(_place); }

    FriendPlace _place = FriendPlace::Here;
    Handle<LocalizedText> _words;
    Handle<Image> _sign;

    BOOST_DESCRIBE_CLASS(FriendPlaceView, (View), (), (), (_place, _words, _sign))
};

}  // namespace Tavrinomek::Common
