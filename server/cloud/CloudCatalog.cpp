#include "server/cloud/CloudCatalog.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/Libraries.h"

namespace Tavrinomek::Common {

namespace {

constexpr int32_t PowerOfStyle = 3;
constexpr int32_t PowerOfEliteStyle = 8;

// How a group of styles is named in the shop, in the inventory and among the themes.
struct StyleGroup {
    const char* Group;
    const char* ItemClass;
    std::string Prefix;
    std::string Folder;
    const char* Default;
};

const StyleGroup StyleGroups[] = {
    {CloudCatalog::DominoesStyles, "style-dominoes", "dominoes-", "DiceView/", "ClassicWhite"},
    {CloudCatalog::ApplicationStyles, "style-application", "application-", "Application/", "DefaultGreen"}};

template <class Record>
const Record* FindById(const std::vector<Record>& records, std::string Record::* field, const std::string& id) {
    const auto found = std::ranges::find(records, id, field);
    return found == records.end() ? nullptr : &*found;
}

}  // namespace

struct CloudCatalog::Content {
    PriceData StylePrice;
    PriceData ElitePrice;
    std::vector<std::string> EliteStyles;
    std::vector<MiniGameOffer> MiniGames;
    BOOST_DESCRIBE_CLASS(Content, (), (StylePrice, ElitePrice, EliteStyles, MiniGames), (), ())
};

CloudCatalog::CloudCatalog() : _avatars(ReadList("avatars-library")), _countries(ReadList("countries-library")) {
    const auto content = ReadLibrary<Content>("CloudCatalog");
    _miniGames = content.MiniGames;
    AddStyles(content);
}

void CloudCatalog::AddStyles(const Content& content) {
    const auto themes = Resources::Instance().Names(ResourceKind::Theme);
    for (const auto& group : StyleGroups) {
        for (const auto& theme : themes) {
            if (!theme.starts_with(group.Folder)) continue;
            const std::string style = theme.substr(group.Folder.size());
            const bool isElite = std::ranges::count(content.EliteStyles, style) > 0;
            CatalogItemData item;
            item.id = group.Prefix + style;
            item.name = item.src = style;
            item.itemType = "style";
            item.itemClass = group.ItemClass;
            item.power = isElite ? PowerOfEliteStyle : PowerOfStyle;
            _items[item.id] = item;
            if (style == group.Default)
                _defaultItems.push_back(item.id);
            else
                _shopItems.push_back({.id = "shop-" + item.id,
                                      .price = {isElite ? content.ElitePrice : content.StylePrice},
                                      .group = group.Group,
                                      .src = style,
                                      .name = style,
                                      .content = {{ContentObjectData::Inventory, 1, item}}});
        }
    }
}

const CatalogItemData* CloudCatalog::FindItem(const std::string& id) const {
    const auto found = _items.find(id);
    return found == _items.end() ? nullptr : &found->second;
}

const CatalogItemData* CloudCatalog::FindStyle(const std::string& group, const std::string& style) const {
    const auto found = std::ranges::find(StyleGroups, group, &StyleGroup::Group);
    return found == std::end(StyleGroups) ? nullptr : FindItem(found->Prefix + style);
}

const ShopItemData* CloudCatalog::FindShopItem(const std::string& id) const {
    return FindById(_shopItems, &ShopItemData::id, id);
}

const MiniGameOffer* CloudCatalog::FindMiniGame(const std::string& id) const {
    return FindById(_miniGames, &MiniGameOffer::Id, id);
}

}  // namespace Tavrinomek::Common
