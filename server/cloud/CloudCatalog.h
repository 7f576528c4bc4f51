// What the cloud functions have to give: styles and awards to own, mini games, prizes for the best. All of it comes
// from the files of the game, in one of its languages.
#pragma once

#include <map>

#include "cloud/CloudRecords.h"
#include "core/text/StringId.h"

namespace Tavrinomek::Common {

// A mini game as assets/libraries/CloudCatalog.json describes it.
struct MiniGameOffer {
    std::string Id;
    int32_t PauseSeconds = 0;      // until the next play, for who finishes a game of dominoes meanwhile
    int32_t IdlePauseSeconds = 0;  // for everybody else
    std::vector<PriceData> Price;
    std::vector<MiniGamePrizeData> Prizes;
    std::map<std::string, int64_t> MostInAnHour;  // by currency, where luck has a limit
};
BOOST_DESCRIBE_STRUCT(MiniGameOffer, (), (Id, PauseSeconds, IdlePauseSeconds, Price, Prizes, MostInAnHour))

class CloudCatalog {
public:
    static constexpr const char* DominoesStyles = "dominoes-styles";
    static constexpr const char* ApplicationStyles = "application-styles";

    explicit CloudCatalog(const std::string& languageCode);  // on the main thread

    const std::string& LanguageCode() const { return _languageCode; }
    const std::string& Text(StringId id) const;

    // None for an id that it doesn't know.
    const CatalogItemData* FindItem(const std::string& id) const;
    const ShopItemData* FindShopItem(const std::string& id) const;
    const MiniGameOffer* FindMiniGame(const std::string& id) const;

    // The item of a style, such as "Wood" of the dominoes.
    const CatalogItemData* FindStyle(const std::string& group, const std::string& style) const;

    const std::vector<ShopItemData>& ShopItems() const { return _shopItems; }
    const std::vector<MiniGameOffer>& MiniGames() const { return _miniGames; }
    const std::vector<AwardData>& Awards(const std::string& competition) const;
    const std::vector<std::string>& DefaultItems() const { return _defaultItems; }  // everybody has them
    const std::vector<std::string>& Avatars() const { return _avatars; }
    const std::vector<std::string>& Countries() const { return _countries; }

private:
    struct Content;
    void AddStyles(const Content& content);
    void AddAwards(const Content& content);

    const std::string _languageCode;
    const std::map<std::string, std::string> _texts;
    std::map<std::string, CatalogItemData> _items;
    std::map<std::string, std::vector<AwardData>> _awards;
    std::vector<ShopItemData> _shopItems;
    std::vector<MiniGameOffer> _miniGames;
    std::vector<std::string> _defaultItems;
    std::vector<std::string> _avatars;
    std::vector<std::string> _countries;
};

}  // namespace Tavrinomek::Common
