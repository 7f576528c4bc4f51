#include "server/cloud/CloudCatalog.h"

#include <algorithm>

#include "core/Collections.h"
#include "core/Libraries.h"
#include "core/text/StringIds.h"
#include "storage/mappers/CloudWords.h"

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

constexpr const char* File = "assets/libraries/CloudCatalog.json";

template <class Value>
const Value& Get(const std::map<std::string, Value>& values, const std::string& name, const std::string& file) {
    const auto found = values.find(name);
    if (found == values.end()) throw ResourceError(file + " lacks \"" + name + "\"");
    return found->second;
}

// The game shows nothing of what it has no word for.
template <class Enum>
void CheckWord(const std::string& word) {
    if (FindValue(CloudWords<Enum>, word) == Enum())
        throw ResourceError(fmt::format("{} has \"{}\", which CloudWords.h doesn't know", File, word));
}

void Check(const MiniGameOffer& game) {
    CheckWord<MiniGameId>(game.Id);
    const bool hasOnePause = (game.PauseSeconds > 0) != (game.IdlePauseSeconds > 0);
    if (hasOnePause || game.IdlePauseSeconds < game.PauseSeconds)
        throw ResourceError(
            fmt::format("{}: \"{}\" needs both pauses, the longer one as IdlePauseSeconds", File, game.Id));
    for (const auto& price : game.Price) CheckWord<CurrencyId>(price.currencyId);
    for (const auto& prize : game.Prizes) CheckWord<CurrencyId>(prize.currencyId);
    for (const auto& [currency, most] : game.MostInAnHour) CheckWord<CurrencyId>(currency);
}

void Check(const AwardData& award) {
    const auto places = PlaceData::Parse(award.place);
    if (places.StartPlace < 1 || places.EndPlace < places.StartPlace)
        throw ResourceError(
            fmt::format("{} has awards for the place \"{}\", which isn't like \"1\" or \"2,3\"", File, award.place));
    for (const auto& given : award.content)
        if (!given.catalogItem) CheckWord<CurrencyId>(given.currencyId);
}

template <class Record>
const Record* FindById(const std::vector<Record>& records, std::string Record::* field, const std::string& id) {
    const auto found = std::ranges::find(records, id, field);
    return found == records.end() ? nullptr : &*found;
}

}  // namespace

struct CloudCatalog::Content {
    // One that the players see among their awards.
    struct AwardItem {
        std::string Source;
        StringId Name = StringId::NoText;
        StringId Description = StringId::NoText;
        BOOST_DESCRIBE_CLASS(AwardItem, (), (Source, Name, Description), (), ())
    };

    PriceData StylePrice;
    PriceData ElitePrice;
    std::vector<std::string> EliteStyles;
    std::vector<MiniGameOffer> MiniGames;
    std::vector<AwardItem> AwardItems;
    std::map<std::string, std::vector<AwardData>> Awards;  // by competition
    BOOST_DESCRIBE_CLASS(Content, (), (StylePrice, ElitePrice, EliteStyles, MiniGames, AwardItems, Awards), (), ())
};

CloudCatalog::CloudCatalog(const std::string& languageCode)
    : _languageCode(languageCode),
      _texts(
          FromJson<std::map<std::string, std::string>>(Resources::Instance().Read(ResourceKind::Text, languageCode))),
      _avatars(ReadList("avatars-library")),
      _countries(ReadList("countries-library")) {
    const auto content = ReadLibrary<Content>("CloudCatalog");
    _miniGames = content.MiniGames;
    for (const auto& game : _miniGames) Check(game);
    for (const auto& price : {content.StylePrice, content.ElitePrice}) CheckWord<CurrencyId>(price.currencyId);
    AddStyles(content);
    AddAwards(content);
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

void CloudCatalog::AddAwards(const Content& content) {
    for (const auto& award : content.AwardItems) {
        CatalogItemData item;
        item.id = "award-" + award.Source;
        item.name = Text(award.Name);
        item.src = award.Source;
        item.description = Text(award.Description);
        item.itemType = "achievement";
        item.power = PowerOfStyle;
        item.cumulative = true;
        _items[item.id] = item;
    }
    // The file names an item by its id alone.
    _awards = content.Awards;
    for (auto& [competition, awards] : _awards)
        for (auto& award : awards) {
            Check(award);
            for (auto& given : award.content)
                if (given.catalogItem) given.catalogItem = Get(_items, given.catalogItem->id, File);
        }
}

const std::string& CloudCatalog::Text(StringId id) const {
    return Get(_texts, std::string(NameOf(id)), "assets/strings/" + _languageCode + ".json");
}

const std::vector<AwardData>& CloudCatalog::Awards(const std::string& competition) const {
    return Get(_awards, competition, File);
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
