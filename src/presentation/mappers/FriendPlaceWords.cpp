#include "presentation/mappers/FriendPlaceWords.h"

#include <algorithm>

#include "core/text/StringIds.h"

namespace Tavrinomek::Common {

const FriendPlaceWords& WordsFor(FriendPlace place) {
    using enum StringId;
    static const FriendPlaceWords none;
    static const FriendPlaceWords all[] = {
        {FriendPlace::Lobby, "Icons/Friends", App_Lobby_Place_Lobby, NoText, Game_Notice_OpponentInLobby},
        {FriendPlace::Table, "Icons/Tile", App_Lobby_Place_Game, App_Lobby_Friend_InGame, NoText},
        {FriendPlace::Result, "Icons/Tile", App_Lobby_Place_Result, App_Lobby_Friend_AtResult, NoText},
        {FriendPlace::Offline, "Icons/Clock", App_Lobby_Place_Offline, App_Lobby_Friend_Offline,
         Game_Notice_OpponentAway},
        {FriendPlace::Unheard, "Icons/Clock", App_Label_NoConnection, App_Lobby_Friend_Unheard,
         Game_Notice_FriendUnheard},
        {FriendPlace::OtherTable, "Icons/Tile", App_Lobby_Place_OtherTable, App_Lobby_Friend_AtOtherTable,
         App_Lobby_Friend_AtOtherTable},
        {FriendPlace::Gone, "Icons/Question", App_Lobby_Place_Gone, App_Lobby_Friend_Gone, App_Lobby_Friend_Gone}};
    const auto found = std::ranges::find(all, place, &FriendPlaceWords::Place);
    return found == std::end(all) ? none : *found;
}

}  // namespace Tavrinomek::Common
