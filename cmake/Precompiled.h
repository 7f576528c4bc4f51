// What nearly every file uses. Of the project itself only its namespaces stand here.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <cstring>
#include <deque>
#include <exception>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include <boost/describe.hpp>
#include <fmt/format.h>

// The game names the engine's types without a prefix, and its upper layers those of the core.
namespace Engine {}
namespace Tavrinomek {
using namespace Engine;
namespace Core {}
namespace Common {
using namespace Core;
}
}  // namespace Tavrinomek
