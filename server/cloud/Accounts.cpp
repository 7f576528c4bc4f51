#include "server/cloud/Accounts.h"

#include <algorithm>
#include <random>

#include <unicode/locid.h>

#include "base/UniqueId.h"
#include "core/text/Texts.h"
#include "server/Digest.h"
#include "server/Limits.h"

namespace Tavrinomek::Common {

namespace {

constexpr int64_t FirstTickets = 3;
constexpr int64_t Forever = std::numeric_limits<int64_t>::max();

// A guess, until the player chooses: where most players of a language live.
std::string UsualCountryOf(const std::string& language) {
    icu::Locale locale(language.c_str());
    UErrorCode status = U_ZERO_ERROR;
    locale.addLikelySubtags(status);
    return locale.getCountry();
}

size_t Draw(size_t count) {
    static std::random_device source;
    return std::uniform_int_distribution<size_t>(0, count - 1)(source);
}

// As others may see it; empty where there is nothing to see.
std::string TakeName(const std::string& given) {
    const auto length = std::ranges::count_if(given, [](char byte) { return (byte & 0xC0) != 0x80; });
    if (length > AccountLimits::LettersOfName) throw Refusal();
    return TidyName(given);
}

// How often a row was written or deleted so far.
int64_t CountChanges(SqlDatabase& database) {
    int64_t count = 0;
    database.Select("SELECT TOTAL_CHANGES()", {}, [&](const SqlRow& row) { count = row.GetInteger(0); });
    return count;
}

}  // namespace

AuthorizationResponse Accounts::SignIn(const AuthorizationForm& form, const CloudCatalog& catalog,
                                       const std::string& address, int64_t now) {
    if (form.deviceId.empty()) throw Refusal();
    auto user = First(
        SelectJoined<UserRow>(_database, {&_database.Users}, "FROM USERS WHERE DEVICE = ?", {DigestOf(form.deviceId)}));
    if (!user) {
        user = Create(form, catalog, now);
        AddUnused(user->UserId, DigestOf(address));
    }
    return {{"ok", ""}, NewToken(user->UserId, now), user->PlayerId, user->UserId};
}

UserRow Accounts::Create(const AuthorizationForm& form, const CloudCatalog& catalog, int64_t now) {
    const auto& avatars = catalog.Avatars();
    const std::string name = TakeName(form.displayName);
    const UserRow user{.UserId = "u-" + NewUniqueId(),
                       .PlayerId = "p-" + NewUniqueId(),
                       .Device = DigestOf(form.deviceId),
                       .Name = name.empty() ? fmt::format("Player{}", 1000 + Draw(9000)) : name,
                       .Avatar = form.avatarUrl.empty() ? avatars.at(Draw(avatars.size())) : form.avatarUrl,
                       .Country = form.locations.empty() ? UsualCountryOf(catalog.LanguageCode()) : form.locations,
                       .CreatedAt = now,
                       .UpdatedAt = now};
    _database.Users.Insert(user);
    _wallets.Open(user, std::clamp<int64_t>(form.import.chips, 0, AccountLimits::ImportedChips), FirstTickets);
    _possessions.GiveStyles(user.UserId, catalog, form.import.dominoesStyle, form.import.appStyles);
    return user;
}

// Nobody is turned away: where an address has too many, the oldest one gives way.
void Accounts::AddUnused(const std::string& userId, const std::string& address) {
    _database.UnusedAccounts.Insert({userId, address});
    std::vector<std::string> surplus;
    _database.Select("SELECT USER_ID FROM UNUSED_ACCOUNTS WHERE ADDRESS = ? ORDER BY ROWID DESC LIMIT -1 OFFSET ?",
                     {address, AddressLimits::UnusedAccounts},
                     [&](const SqlRow& row) { surplus.push_back(row.GetText(0)); });
    for (const auto& oldest : surplus) _database.DeleteUser(oldest);
}

std::string Accounts::Serve(const Caller& caller, const std::function<std::string()>& function) {
    const int64_t before = CountChanges(_database);
    std::string answer = function();
    const bool isUsed = CountChanges(_database) != before;
    if (isUsed) Keep(caller.User.UserId, caller.Now);
    return answer;
}

void Accounts::Keep(const std::string& userId, int64_t now) {
    const auto unused = _database.UnusedAccounts.Find(userId);
    if (!unused) return;
    _database.UnusedAccounts.DeleteOf(userId);
    if (!_usedAccounts.Spend(unused->Address, double(now))) throw Refusal{429};
}

// Earlier ones stay good for a while: another start of the game may still use them.
std::string Accounts::NewToken(const std::string& userId, int64_t now) {
    _database.Execute("DELETE FROM TOKENS WHERE USER_ID = ? AND ENDS_AT <= ?", {userId, now});
    _database.Execute("UPDATE TOKENS SET ENDS_AT = MIN(ENDS_AT, ?) WHERE USER_ID = ?",
                      {now + AccountLimits::SecondsOfEarlierToken, userId});
    const std::string token = NewUniqueId() + NewUniqueId();
    _database.Tokens.Insert({DigestOf(token), userId, Forever});
    _database.KeepNewestOf(userId, "TOKENS", PlayerLimits::Tokens);
    return token;
}

UserRow Accounts::FindUser(const std::string& token, int64_t now) const {
    const auto user = First(SelectJoined<UserRow>(
        _database, {&_database.Users},
        "FROM TOKENS JOIN USERS ON USERS.USER_ID = TOKENS.USER_ID WHERE TOKEN = ? AND ENDS_AT > ?",
        {DigestOf(token), now}));
    if (!user) throw Refusal{401};
    return *user;
}

std::optional<UserRow> Accounts::FindPlayer(const std::string& playerId) const {
    return First(SelectJoined<UserRow>(_database, {&_database.Users}, "FROM USERS WHERE PLAYER_ID = ?", {playerId}));
}

PlayerData Accounts::Describe(const UserRow& user) {
    return {.userId = user.UserId,
            .playerId = user.PlayerId,
            .userCountry = user.Country,
            .locations = user.Country,
            .displayName = user.Name,
            .avatar = user.Avatar,
            .createdAt = user.CreatedAt,
            .updatedAt = user.UpdatedAt,
            .league = PlayerLeagueData{std::to_string(user.League), user.League}};
}

void Accounts::Update(const Caller& caller, const UpdateUserForm& form) {
    const std::string name = TakeName(form.gameClient.displayName);
    if (name.empty() && !form.gameClient.displayName.empty()) throw Refusal();
    UserRow user = caller.User;
    const auto change = [](std::string& kept, const std::string& given) {
        if (!given.empty()) kept = given;
    };
    change(user.Name, name);
    change(user.Avatar, form.gameClient.avatarUrl);
    change(user.Country, form.globalUser.locations);
    user.UpdatedAt = std::max(caller.Now, user.UpdatedAt + 1);
    _database.Users.Insert(user);
}

}  // namespace Tavrinomek::Common
