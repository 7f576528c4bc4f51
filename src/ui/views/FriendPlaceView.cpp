#include "ui/views/FriendPlaceView.h"

#include "presentation/mappers/FriendPlaceWords.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(FriendPlaceView)

void FriendPlaceView::SetPlace(FriendPlace place) {
    _place = place;
    const auto& words = WordsFor(place);
    const bool isElsewhere = words.OnCard != StringId{};
    Object().SetActive(isElsewhere);
    if (!isElsewhere) return;
    _words->SetLocalizedText(words.OnCard);
    _sign->SetPicture(Picture::Named(words.Icon));
}

}  // namespace Tavrinomek::Common
