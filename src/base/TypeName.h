// The name of a type as the code writes it, for the log: "LobbyModel".
#pragma once

#include <string>
#include <typeinfo>

namespace Engine {

std::string TypeName(const std::type_info& type);

}  // namespace Engine
