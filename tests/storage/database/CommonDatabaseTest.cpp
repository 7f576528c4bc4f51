#include "storage/database/CommonDatabase.h"

#include <csignal>
#include <fstream>

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <unistd.h>

#include "base/Log.h"
#include "core/Collections.h"
#include "platform/device/DataFolder.h"

namespace Tavrinomek::Common {
namespace {

// A record with another value in each field.
template <class Record>
Record Filled() {
    Record record;
    int number = 1;
    boost::mp11::mp_for_each<MembersOf<Record>>([&](auto member) {
        auto& field = record.*member.pointer;
        using Field = std::remove_reference_t<decltype(field)>;
        ++number;
        if constexpr (std::is_same_v<Field, std::string>)
            field = "O'Neil; -- " + std::to_string(number);
        else if constexpr (std::is_same_v<Field, bool>)
            field = true;
        else if constexpr (std::is_same_v<Field, int64_t>)
            field = 4'102'444'800 + number;
        else
            field = Field(number + 0.5f);
    });
    return record;
}

template <class Record>
void ExpectToKeep(Table<Record>& table) {
    const auto record = Filled<Record>();
    table.Insert(record);
    const auto kept = table.Select();
    ASSERT_EQ(kept.size(), 1u) << table.Columns();
    EXPECT_EQ(ToJson(kept.front()), ToJson(record));
}

class CommonDatabaseTest : public testing::Test {
protected:
    const std::filesystem::path File = DataFolder::Path() / "cache.db";

    void Keep(const std::string& nickname) const {
        CommonDatabase database(File);
        database.InTransaction([&] { database.Players.Insert({.Id = "ann", .Nickname = nickname}); });
    }

    static std::string NameIn(CommonDatabase& database) {
        const auto player = database.Players.Find("ann");
        return player ? player->Nickname : "nobody";
    }
};

TEST_F(CommonDatabaseTest, EveryRowComesBackAsItWasWritten) {
    CommonDatabase database(File);
    ExpectToKeep(database.Players);
    ExpectToKeep(database.Statistics);
    ExpectToKeep(database.Currency);
    ExpectToKeep(database.Balance);
    ExpectToKeep(database.LeaderboardPlayers);
    ExpectToKeep(database.Leagues);
    ExpectToKeep(database.LeaguePlayers);
    ExpectToKeep(database.LeagueAwards);
    ExpectToKeep(database.Score);
    ExpectToKeep(database.PlayersInventory);
    ExpectToKeep(database.Tournaments);
    ExpectToKeep(database.TournamentPlayers);
    ExpectToKeep(database.TournamentAwards);
    ExpectToKeep(database.CatalogItems);
    ExpectToKeep(database.Shop);
    ExpectToKeep(database.ShopItems);
    ExpectToKeep(database.MiniGames);
    ExpectToKeep(database.MiniGamesPrices);
    ExpectToKeep(database.MiniGamesPrizes);
}

TEST_F(CommonDatabaseTest, OnlyACacheOfThisVersionIsKept) {
    Keep("Ann");
    {
        CommonDatabase sameVersion(File);
        EXPECT_EQ(NameIn(sameVersion), "Ann");
    }
    Database(File).Execute("UPDATE META SET VERSION = 12");
    CommonDatabase emptied(File);
    EXPECT_EQ(NameIn(emptied), "nobody");
}

TEST_F(CommonDatabaseTest, ACacheOfAnEarlierBuildGetsWhatHasComeSince) {
    Keep("Ann");
    for (const char* change : {"ALTER TABLE PLAYERS DROP COLUMN COUNTRY", "DROP TABLE SHOP"})
        Database(File).Execute(change);
    CommonDatabase database(File);
    EXPECT_EQ(NameIn(database), "Ann");
    EXPECT_EQ(database.Players.Find("ann")->Country, "");
    ExpectToKeep(database.Shop);
}

TEST_F(CommonDatabaseTest, AFailedSaveLeavesEverythingAsItWas) {
    Keep("Ann");
    CommonDatabase database(File);
    const auto fail = [&] {
        database.Players.Insert({.Id = "ann", .Nickname = "Bob"});
        throw std::runtime_error("no such award");
    };
    EXPECT_THROW(database.InTransaction(fail), std::runtime_error);
    EXPECT_EQ(NameIn(database), "Ann");
    database.InTransaction([&] { database.Players.Insert({.Id = "ann", .Nickname = "Cleo"}); });
    EXPECT_EQ(NameIn(database), "Cleo");

    database.Close();
    EXPECT_THROW(NameIn(database), DatabaseError);
}

TEST_F(CommonDatabaseTest, AGameKilledInTheMiddleOfASaveFindsWhatWasThereBefore) {
    Keep("Ann");
    const auto saveAndDie = [&] {
        CommonDatabase database(File);
        database.InTransaction([&] {
            database.Players.Insert({.Id = "ann", .Nickname = "Bob"});
            raise(SIGKILL);
        });
    };
    EXPECT_EXIT(saveAndDie(), testing::KilledBySignal(SIGKILL), "");
    CommonDatabase database(File);
    EXPECT_EQ(NameIn(database), "Ann");
}

// While it lives, nothing can be written to any file.
class FullDisk {
public:
    FullDisk() {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &_usual);
        const rlimit nothing{0, _usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &nothing);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &_usual); }

private:
    rlimit _usual;
};

// While it lives, the program belongs to a user who may only read the files of the tests.
class Stranger {
public:
    explicit Stranger(const std::filesystem::path& folder) : _folder(folder) {
        for (const auto& file : std::filesystem::directory_iterator(folder))
            std::filesystem::permissions(file, std::filesystem::perms(0444));
        std::filesystem::permissions(folder, std::filesystem::perms(0555));
        if (_isRoot) EXPECT_EQ(seteuid(65534), 0);
    }
    ~Stranger() {
        if (_isRoot) EXPECT_EQ(seteuid(0), 0);
        std::filesystem::permissions(_folder, std::filesystem::perms::owner_all);
    }

private:
    const std::filesystem::path _folder;
    const bool _isRoot = geteuid() == 0;
};

void ExpectToGoOnInMemory(CommonDatabase& database, const std::string& known) {
    EXPECT_EQ(database.Players.Find("ann")->Nickname, known);
    database.InTransaction([&] { database.Players.Insert({.Id = "bob", .Nickname = "Bob"}); });
    EXPECT_EQ(database.Players.Find("bob")->Nickname, "Bob");
    EXPECT_EQ(database.Players.Find("ann")->Nickname, known);
}

TEST_F(CommonDatabaseTest, WhereNothingCanBeWrittenTheGameGoesOnWithWhatItHas) {
    const LogCapture log;
    Keep("Ann");
    {
        CommonDatabase filledUpLater(File);
        const FullDisk disk;
        ExpectToGoOnInMemory(filledUpLater, "Ann");
    }
    {
        const FullDisk disk;
        CommonDatabase database(File);
        ExpectToGoOnInMemory(database, "Ann");
    }
    {
        const Stranger stranger(File.parent_path());
        CommonDatabase database(File);
        ExpectToGoOnInMemory(database, "Ann");
    }
    EXPECT_TRUE(log.Contains("nothing can be kept from now on"));
    CommonDatabase database(File);
    EXPECT_EQ(NameIn(database), "Ann");
    EXPECT_FALSE(database.Players.Find("bob"));
}

TEST_F(CommonDatabaseTest, ADamagedFileIsReplaced) {
    const LogCapture log;
    for (const int damagedFrom : {0, 4096}) {
        Keep("Ann");
        const auto size = std::filesystem::file_size(File);
        {
            std::fstream file(File, std::ios::in | std::ios::out | std::ios::binary);
            file.seekp(damagedFrom);
            file << std::string(size - damagedFrom, 'x');
        }
        {
            CommonDatabase database(File);
            EXPECT_EQ(NameIn(database), "nobody") << damagedFrom;
        }
        Keep("Bob");
        CommonDatabase database(File);
        EXPECT_EQ(NameIn(database), "Bob");
    }
}

TEST_F(CommonDatabaseTest, APlayerIsForgottenOnlyWhenNoRankingNamesThem) {
    CommonDatabase database(File);
    const auto names = [&] {
        const auto players = database.Players.Select();
        return Sorted(MapTo(players, [](const PlayerEntry& player) { return player.Id; }));
    };
    for (const char* id : {"me", "top", "league", "cup", "both", "friend"}) database.Players.Insert({.Id = id});
    for (const char* id : {"me", "top", "both"}) database.LeaderboardPlayers.Insert({.PlayerId = id});
    for (const char* id : {"me", "league", "both"}) database.LeaguePlayers.Insert({.PlayerId = id, .LeagueId = "gold"});
    database.TournamentPlayers.Insert({{.TournamentId = "daily", .PlayerId = "cup"},
                                       {.TournamentId = "monthly", .PlayerId = "cup"},
                                       {.TournamentId = "daily", .PlayerId = "league"}});

    database.ClearTournamentPlayers("daily", "me");
    EXPECT_EQ(names(), (std::vector<std::string>{"both", "cup", "friend", "league", "me", "top"}));
    database.ClearLeaderboard("me");
    EXPECT_EQ(names(), (std::vector<std::string>{"both", "cup", "friend", "league", "me"}));
    database.ClearLeaguePlayers("me");
    EXPECT_EQ(names(), (std::vector<std::string>{"cup", "friend", "me"}));
    EXPECT_EQ(database.LeaguePlayers.Select().size(), 1u);

    database.Players.Insert({.Id = "now"});
    database.Tournaments.Insert({.Id = "today"});
    database.TournamentPlayers.Insert(
        {{.TournamentId = "today", .PlayerId = "now"}, {.TournamentId = "monthly", .PlayerId = "me"}});
    database.TournamentAwards.Insert({{.OwnerId = "today"}, {.OwnerId = "monthly"}});
    database.ForgetPastTournaments("me");
    EXPECT_EQ(names(), (std::vector<std::string>{"friend", "me", "now"}));
    EXPECT_EQ(database.TournamentPlayers.Select().size(), 1u);
    EXPECT_EQ(database.TournamentAwards.Select().size(), 1u);
}

TEST_F(CommonDatabaseTest, ContentsComeWithTheirItems) {
    CommonDatabase database(File);
    database.CatalogItems.Insert({.Id = "wood", .Name = "Wood", .Power = 3});
    database.Shop.Insert({{.Id = "a", .GroupName = "chips", .Name = "A"}, {.Id = "b", .GroupName = "", .Name = "B"}});
    database.ShopItems.Insert({{.ShopId = "a", .PurchaseCatalogId = "wood", .PurchaseAmount = 2},
                               {.ShopId = "a", .PurchaseCurrencyId = "chips", .PurchaseAmount = 1},
                               {.ShopId = "b", .PurchaseCurrencyId = "chips", .PurchaseAmount = 1}});
    const auto items = database.SelectShopItems("chips");
    ASSERT_EQ(items.size(), 2u);
    EXPECT_FALSE(items[0].CatalogItem);
    EXPECT_EQ(items[0].Shop.Name, "A");
    EXPECT_EQ(items[1].CatalogItem.value().Name, "Wood");
    EXPECT_TRUE(database.SelectShopItems(std::nullopt).empty());
    EXPECT_EQ(database.SelectShopItems("").size(), 1u);
}

}  // namespace
}  // namespace Tavrinomek::Common
