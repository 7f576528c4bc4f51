// What can be collected: styles of tiles and tables, and achievements.
#pragma once

#include <string>
#include <vector>

namespace Tavrinomek::Common {

enum class CatalogItemType { Undefined = 0, Achievement = 1, Style = 2 };
enum class CatalogItemClass { Undefined = 0, Award = 1, DominoesStyle = 2, ApplicationStyle = 3 };

struct CatalogItem {
    std::string Id;
    std::string Name;
    std::string Description;
    std::string Source;  // names its pictures, and the style that it stands for
    CatalogItemType ItemType = CatalogItemType::Undefined;
    CatalogItemClass ItemClass = CatalogItemClass::Undefined;
    std::string ParentId;
    int Power = 0;
    std::vector<CatalogItem> Content;
};

// So many pieces of an item that a player owns.
struct PlayerInventoryItem {
    CatalogItem Item;
    int Amount = 0;
};

}  // namespace Tavrinomek::Common
