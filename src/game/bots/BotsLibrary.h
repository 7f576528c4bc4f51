// The faces that computer players show: each has a name, an avatar, a country and a taste, like anybody else.
#pragma once

#include <boost/describe/class.hpp>

#include "base/Task.h"

namespace Tavrinomek::Common {

struct BotsLibraryEntry {
    std::string Name;
    std::string Avatar;
    std::string Country;
    int64_t RegistrationDate = 0;  // in seconds since 1970
    std::string DicesStyle;
    std::string ApplicationStyle;
    std::string FirebasePlayerId;
    std::string FirebaseUserId;
};
BOOST_DESCRIBE_STRUCT(BotsLibraryEntry, (),
                      (Name, Avatar, Country, RegistrationDate, DicesStyle, ApplicationStyle, FirebasePlayerId,
                       FirebaseUserId))

struct BotsLibrary {
    static constexpr const char* LibResName = "DominoesBotsLibrary";

    BotsLibraryEntry DefaultBot;
    std::vector<BotsLibraryEntry> Bots;  // to draw from

    static Task<std::optional<BotsLibrary>> Load();
};
BOOST_DESCRIBE_STRUCT(BotsLibrary, (), (DefaultBot, Bots))

}  // namespace Tavrinomek::Common
