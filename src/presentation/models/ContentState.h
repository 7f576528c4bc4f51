// What a page with a list shows: nothing yet, a sign that it loads, a friendly word that there is nothing, or the list.
#pragma once

namespace Tavrinomek::Common {

enum class ContentState { None = 0, Loading = 1, Empty = 2, Available = 3 };

}  // namespace Tavrinomek::Common
