#include "server/cloud/Competitions.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <set>

#include "base/Words.h"
#include "core/Collections.h"
#include "core/Log.h"
#include "core/text/StringIds.h"
#include "server/Limits.h"
#include "storage/mappers/CloudWords.h"

namespace Tavrinomek::Common {

namespace {

constexpr int32_t PlayersOfGroup = 10;
constexpr int LastToRise = 3;
constexpr int FirstToFall = 8;
constexpr int32_t HighestLeague = 14;
constexpr const char* Daily = "daily";
constexpr const char* AllLeagueGames = "league";
const std::string LeagueAwards = "ranks";  // the same in every league
const std::string LeaguePrefix = "rank-";  // "rank-0" is the lowest league as a competition

// In tournaments each level has groups of its own, numbered from such a number on. A league is a level by itself.
constexpr int32_t GroupsOfLevel = 25'000;
constexpr double PointsOnLowestLevel = 650;  // in a day, at most, by a rival there
constexpr double StepOfLevel = 1.15;         // it is so many times as much on the next one

constexpr int DaysToJudgeBy = 7;

constexpr Word<StringId> Tournaments[] = {{StringId::Tournament_Daily, Daily},
                                          {StringId::Tournament_Monthly, "monthly"},
                                          {StringId::App_LeagueTourney_Title, AllLeagueGames},
                                          {StringId::Game_Name_AllFives, "league_all_fives"},
                                          {StringId::Game_Name_Draw, "league_draw"},
                                          {StringId::Game_Name_Block, "league_block"}};

struct Member {
    StandingRow Standing;
    UserRow Player;
};
BOOST_DESCRIBE_STRUCT(Member, (), (Standing, Player))

bool IsTournament(const std::string& name) { return FindValue(Tournaments, name) != StringId::NoText; }
bool IsLeague(const std::string& competition) { return competition.starts_with(LeaguePrefix); }

int32_t LeagueOf(const std::string& competition) { return std::stoi(competition.substr(LeaguePrefix.size())); }

double MostPointsOfRivals(const std::string& competition, int32_t group) {
    if (IsLeague(competition)) return 200 * std::pow(1.5, LeagueOf(competition));
    return PointsOnLowestLevel * std::pow(StepOfLevel, group / GroupsOfLevel);
}

// The games that count for it: "league_draw" is about games of Draw.
std::string GamesOf(const std::string& competition) {
    const std::string prefix = "league_";
    return competition.starts_with(prefix) ? competition.substr(prefix.size()) : "overall";
}

// Numbers with a "-" between them, such as "41-0-1".
std::vector<int32_t> ReadNumbers(std::string_view text) {
    std::vector<int32_t> numbers;
    const char* const end = text.data() + text.size();
    for (const char* next = text.data(); next <= end; ++next) {
        const auto [rest, error] = std::from_chars(next, end, numbers.emplace_back());
        if (error != std::errc() || (rest != end && *rest != '-')) throw Refusal();
        next = rest;
    }
    return numbers;
}

Period ReadPeriod(const std::string& competition, int32_t number, int64_t now) {
    try {
        return FindPeriod(competition, number, now);
    } catch (const std::out_of_range&) {
        throw Refusal();
    }
}

std::string TournamentId(const std::string& name, const Period& period) {
    return name + "-" + std::to_string(period.Number);
}

std::string ZoneOf(int32_t position, int32_t league) {
    if (position <= LastToRise && league < HighestLeague) return "up";
    if (position >= FirstToFall && league > 0) return "down";
    return "safe";
}

// As the players know it: "Gold 3".
std::string TitleOf(const CloudCatalog& catalog, int32_t league) {
    return fmt::format("{} {}", catalog.Text(NameOf(DivisionOf(league))), LeagueTierOf(league));
}

std::string TextOfPlace(const CloudCatalog& catalog, int32_t position) {
    switch (position) {
        case 1: return catalog.Text(StringId::Tournament_PlaceFirst);
        case 2: return catalog.Text(StringId::Tournament_PlaceSecond);
        case 3: return catalog.Text(StringId::Tournament_PlaceThird);
        default: return fmt::format("{} {}", catalog.Text(StringId::Tournament_Place), position);
    }
}

LeagueDetailsData DescribeLeague(const CloudCatalog& catalog, int32_t league, const Period& season) {
    return {.scheduledStopAt = season.End,
            .state = "active",
            .createdAt = season.Start,
            .awards = catalog.Awards(LeagueAwards),
            .name = fmt::format("{} {}", catalog.Text(StringId::App_League_Title), league + 1),
            .index = league,
            .startedAt = season.Start,
            .season = season.Number,
            .groupSize = PlayersOfGroup,
            .duration = season.Seconds()};
}

LeaguePreviewData PreviewLeague(const CloudCatalog& catalog, int32_t league) {
    const std::string id = std::to_string(league);
    return {id, id, DescribeLeague(catalog, league, {}).name, league};
}

}  // namespace

void CheckCompetitions(const CloudCatalog& catalog) {
    catalog.Awards(LeagueAwards);
    for (const auto& tournament : Tournaments) {
        const std::string name(tournament.Text);
        catalog.Awards(name);
        FindPeriod(name, 0);
    }
}

// Taking part

void Competitions::Join(const Caller& caller, const std::vector<std::string>& names) {
    if (!std::ranges::all_of(names, IsTournament)) throw Refusal();
    for (const auto& name : std::set(names.begin(), names.end())) Enter(caller, name, 0);
}

void Competitions::AddScore(const Caller& caller, const std::vector<std::string>& names, int32_t score) {
    if (!std::ranges::all_of(names, IsTournament)) throw Refusal();
    std::set<std::string> all(names.begin(), names.end());
    const bool isLeagueGame =
        std::ranges::any_of(names, [](const auto& name) { return GamesOf(name) != GamesOf(AllLeagueGames); });
    if (isLeagueGame) all.insert({AllLeagueGames, LeaguePrefix + std::to_string(caller.User.League)});
    for (const auto& name : all) Enter(caller, name, score);
}

void Competitions::Enter(const Caller& caller, const std::string& competition, int32_t score) {
    const Period period = FindPeriod(competition, caller.Now);
    const std::string& userId = caller.User.UserId;
    auto standing = FindStanding(userId, competition, period.Number);
    if (standing && IsMisplaced(caller, *standing)) standing->Group = FindFreeGroup(caller, competition, period.Number);
    if (!standing)
        standing = StandingRow{.UserId = userId,
                               .Competition = competition,
                               .Period = period.Number,
                               .Group = FindFreeGroup(caller, competition, period.Number),
                               .JoinedAt = caller.Now,
                               .EndsAt = period.End};
    standing->Score = int32_t(std::min<int64_t>(int64_t(standing->Score) + score, std::numeric_limits<int32_t>::max()));
    _database.Standings.Insert(*standing);
}

// Groups

// Nothing is known of newcomers when they enter. Their first days count as soon as they are there.
bool Competitions::IsMisplaced(const Caller& caller, const StandingRow& standing) const {
    const bool isNew = caller.Now - caller.User.CreatedAt < DaysToJudgeBy * SecondsOfDay;
    return isNew && !IsLeague(standing.Competition) && std::abs(LevelOf(caller) - standing.Group / GroupsOfLevel) > 1;
}

std::optional<StandingRow> Competitions::FindStanding(const std::string& userId, const std::string& competition,
                                                      int32_t period) const {
    return First(SelectJoined<StandingRow>(_database, {&_database.Standings},
                                           "FROM STANDINGS WHERE USER_ID = ? AND COMPETITION = ? AND PERIOD = ? AND "
                                           "GROUP_NUMBER > 0",
                                           {userId, competition, period}));
}

// Those who don't take part see the group that they would come into.
Competitions::Group Competitions::GroupOf(const Caller& caller, const std::string& competition,
                                          const Period& period) const {
    const auto standing = FindStanding(caller.User.UserId, competition, period.Number);
    return {competition, period, standing ? standing->Group : FindFreeGroup(caller, competition, period.Number)};
}

// The best rivals make a little more than the player has made lately, on those days on which they have played. So who
// plays little wins on a lucky day, and who plays much on every other one.
int32_t Competitions::LevelOf(const Caller& caller) const {
    double pointsADay = 0;
    _database.Select(
        "SELECT AVG(SCORE) FROM (SELECT SCORE FROM STANDINGS WHERE USER_ID = ? AND COMPETITION = ? AND PERIOD < ? "
        "ORDER BY PERIOD DESC LIMIT ?)",
        {caller.User.UserId, Daily, FindPeriod(Daily, caller.Now).Number, DaysToJudgeBy},
        [&](const SqlRow& row) { pointsADay = row.GetReal(0); });
    const double goal = PointsOnLowestLevel + 1.2 * pointsADay;
    return int32_t(std::lround(std::log(goal / PointsOnLowestLevel) / std::log(StepOfLevel)));
}

int32_t Competitions::FindFreeGroup(const Caller& caller, const std::string& competition, int32_t period) const {
    return FindFreeGroup(competition, period, IsLeague(competition) ? 0 : LevelOf(caller));
}

// Players fill one group after the other, and rather one of the next level than a new one, so that as many of them as
// possible meet. A level with very many players goes on in the next one.
int32_t Competitions::FindFreeGroup(const std::string& competition, int32_t period, int32_t level) const {
    const auto findLast = [&](int32_t among) {
        std::pair<int32_t, int64_t> last{among * GroupsOfLevel, PlayersOfGroup};
        _database.Select(
            "SELECT GROUP_NUMBER, COUNT(*) FROM STANDINGS WHERE COMPETITION = ? AND PERIOD = ? AND "
            "GROUP_NUMBER > ? AND GROUP_NUMBER < ? GROUP BY GROUP_NUMBER ORDER BY GROUP_NUMBER DESC LIMIT 1",
            {competition, period, last.first, last.first + GroupsOfLevel},
            [&](const SqlRow& row) { last = {int32_t(row.GetInteger(0)), row.GetInteger(1)}; });
        return last;
    };
    for (const int32_t near : {level, level + 1, std::max(level - 1, 0)})
        if (const auto [group, players] = findLast(near); players < PlayersOfGroup) return group;
    const int32_t next = findLast(level).first + 1;
    const bool isFull = next == (level + 1) * GroupsOfLevel;
    return isFull ? FindFreeGroup(competition, period, level + 1) : next;
}

std::vector<Competitions::Ranked> Competitions::Rank(const Group& group, int64_t now) const {
    const auto members = SelectJoined<Member>(_database, {&_database.Standings, &_database.Users},
                                              "FROM STANDINGS JOIN USERS ON USERS.USER_ID = STANDINGS.USER_ID "
                                              "WHERE COMPETITION = ? AND PERIOD = ? AND GROUP_NUMBER = ? "
                                              "ORDER BY JOINED_AT",
                                              {group.Competition, group.Time.Number, group.Number});
    auto players = MapTo(members, [](const Member& member) {
        return Ranked{member.Player, member.Standing.Score, member.Standing.JoinedAt};
    });
    const auto rivals = RankRivals(group, players, now);
    players.insert(players.end(), rivals.begin(), rivals.end());
    std::ranges::sort(players, &Competitions::StandsBefore);
    for (size_t i = 0; i < players.size(); ++i) players[i].Position = int32_t(i) + 1;
    return players;
}

// A full group to begin with. Whoever joins takes the seat of the rival who is last at that moment.
std::vector<Competitions::Ranked> Competitions::RankRivals(const Group& group, const std::vector<Ranked>& players,
                                                           int64_t now) const {
    const auto& [competition, period, number] = group;
    const Rivals::Group company{.Name = fmt::format("{}-{}-{}", competition, period.Number, number),
                                .MostPointsADay = MostPointsOfRivals(competition, number),
                                .Type = GamesOf(competition),
                                .Time = period};
    auto rivals = MapTo(_rivals.Choose(company, PlayersOfGroup),
                        [&](const UserRow& rival) { return Ranked{rival, 0, period.Start}; });
    const auto rankAt = [&](int64_t time) {
        const int64_t end = std::clamp(time, period.Start, period.End);
        for (Ranked& rival : rivals)
            rival.Score = _rivals.ScoreOf(rival.Player.UserId, GamesOf(competition), period.Start, end);
        std::ranges::sort(rivals, &Competitions::StandsBefore);
    };
    for (size_t joined = 0; joined < players.size() && !rivals.empty(); ++joined) {
        rankAt(players[joined].JoinedAt);
        rivals.pop_back();
    }
    rankAt(now);
    return rivals;
}

// Equal scores are ranked by who was there first.
bool Competitions::StandsBefore(const Ranked& one, const Ranked& other) {
    return std::tie(other.Score, one.JoinedAt, one.Player.UserId) <
           std::tie(one.Score, other.JoinedAt, other.Player.UserId);
}

int32_t Competitions::PositionOf(const std::string& userId, const std::vector<Ranked>& players) {
    const auto found = std::ranges::find(players, userId, [](const Ranked& ranked) { return ranked.Player.UserId; });
    return found == players.end() ? 0 : found->Position;
}

// What the players see

std::vector<GroupedLeaderboardData> Competitions::GetTournaments(const Caller& caller) const {
    return MapTo(Tournaments, [&](const Word<StringId>& tournament) {
        const std::string name(tournament.Text);
        const Period period = FindPeriod(name, caller.Now);
        const auto standing = FindStanding(caller.User.UserId, name, period.Number);
        GroupedLeaderboardData data{.id = TournamentId(name, period),
                                    .name = caller.Catalog->Text(tournament.Value),
                                    .tourneyClass = name,
                                    .targetEntity = "score",
                                    .duration = period.Seconds(),
                                    .playerParticipating = standing.has_value(),
                                    .awards = caller.Catalog->Awards(name),
                                    .lastUpdate = caller.Now,
                                    .startedAt = period.Start,
                                    .finishedAt = period.End,
                                    .groupSize = PlayersOfGroup};
        if (standing) {
            data.position = PositionOf(caller.User.UserId, Rank({name, period, standing->Group}, caller.Now));
            data.score = standing->Score;
        }
        return data;
    });
}

GroupedLeaderboardResultData Competitions::GetTournamentResult(const Caller& caller,
                                                               const GetGroupedLeaderboardResultForm& form) const {
    const std::string& id = form.leaderboardId;
    const size_t dash = std::min(id.rfind('-'), id.size());
    const std::string name = id.substr(0, dash);
    if (!IsTournament(name) || dash == id.size()) throw Refusal();
    const Period period = ReadPeriod(name, ReadNumbers(id.substr(dash + 1)).front(), caller.Now);
    const Group group = GroupOf(caller, name, period);
    auto players = MapTo(Rank(group, caller.Now), [&](const Ranked& ranked) {
        const UserRow& player = ranked.Player;
        return GroupedLeaderboardPlayerData{.displayName = player.Name,
                                            .userId = player.UserId,
                                            .playerId = player.PlayerId,
                                            .avatarUrl = player.Avatar,
                                            .location = player.Country,
                                            .score = ranked.Score,
                                            .position = ranked.Position,
                                            .createdAt = player.CreatedAt,
                                            .groupId = fmt::format("{}-{}", id, group.Number)};
    });
    if (form.limit > 0 && size_t(form.limit) < players.size()) players.resize(size_t(form.limit));
    return {std::move(players)};
}

LeagueScoreData Competitions::GetLeagueScore(const Caller& caller) const {
    const int32_t league = caller.User.League;
    const std::string competition = LeaguePrefix + std::to_string(league);
    const Period season = FindPeriod(competition, caller.Now);
    const auto standing = FindStanding(caller.User.UserId, competition, season.Number);
    const Group group = GroupOf(caller, competition, season);
    return {.userId = caller.User.UserId,
            .season = season.Number,
            .leagueId = std::to_string(league),
            .amount = standing ? standing->Score : 0,
            .groupId = fmt::format("{}-{}-{}", season.Number, league, group.Number),
            .state = standing ? "involved.active" : "idle",
            .player = caller.User.Preview(),
            .league = DescribeLeague(*caller.Catalog, league, season)};
}

LeagueResultData Competitions::GetLeagueResult(const Caller& caller, const GetLeagueResultForm& form) const {
    const std::string groupId = form.groupId.empty() ? GetLeagueScore(caller).groupId : form.groupId;
    const auto numbers = ReadNumbers(groupId);
    const bool isGroup = numbers.size() == 3 && numbers[1] >= 0 && numbers[1] <= HighestLeague && numbers[2] > 0;
    if (!isGroup) throw Refusal();
    const int32_t league = numbers[1];
    const std::string competition = LeaguePrefix + std::to_string(league);
    const Period season = ReadPeriod(competition, numbers[0], caller.Now);
    const auto players = Rank({competition, season, numbers[2]}, caller.Now);
    return {.season = season.Number,
            .leagueId = std::to_string(league),
            .groupId = groupId,
            .type = "",
            .league = DescribeLeague(*caller.Catalog, league, season),
            .result = MapTo(players, [&](const Ranked& ranked) {
                return LeaguePlayerResultData{ranked.Position, ranked.Score, ranked.Player.UserId,
                                              ranked.Player.Preview(), ZoneOf(ranked.Position, league)};
            })};
}

// Ends

void Competitions::Settle(Caller& caller) {
    const auto ended = SelectJoined<StandingRow>(_database, {&_database.Standings},
                                                 "FROM STANDINGS WHERE USER_ID = ? AND IS_SETTLED = 0 AND ENDS_AT <= ? "
                                                 "ORDER BY ENDS_AT, COMPETITION",
                                                 {caller.User.UserId, caller.Now});
    for (const auto& standing : ended) {
        const bool isKnown = IsLeague(standing.Competition) || IsTournament(standing.Competition);
        if (!isKnown)
            Log::PublicWarning(fmt::format("cloud: {} was in \"{}\", which is no tournament any more",
                                           caller.User.UserId, standing.Competition));
        else if (!HasLeftLeague(standing))
            Settle(caller, standing);
        auto settled = standing;
        settled.IsSettled = true;
        _database.Standings.Insert(settled);
    }
    if (!ended.empty()) _database.KeepNewestOf(caller.User.UserId, "STANDINGS", PlayerLimits::Standings);
    SettleAbsence(caller);
}

// Only where the clock was ahead and has been set back: the season had ended already, in the league before.
bool Competitions::HasLeftLeague(const StandingRow& standing) const {
    bool hasLeft = false;
    if (IsLeague(standing.Competition))
        _database.Select(
            "SELECT 1 FROM STANDINGS WHERE USER_ID = ? AND PERIOD = ? AND IS_SETTLED = 1 AND GROUP_NUMBER > 0 AND "
            "COMPETITION LIKE ? || '%'",
            {standing.UserId, standing.Period, LeaguePrefix}, [&](const SqlRow&) { hasLeft = true; });
    return hasLeft;
}

void Competitions::Settle(Caller& caller, const StandingRow& standing) {
    const std::string& competition = standing.Competition;
    const Period period = FindPeriod(competition, standing.EndsAt - 1);
    const int32_t position =
        PositionOf(caller.User.UserId, Rank({competition, period, standing.Group}, standing.EndsAt));
    const auto& catalog = *caller.Catalog;
    MessageData message;
    auto& payload = message.payload.emplace();
    payload.place = std::to_string(position);
    payload.message = TextOfPlace(catalog, position);
    payload.award = GiveAward(caller, IsLeague(competition) ? LeagueAwards : competition, position);
    if (IsLeague(competition)) {
        const int32_t league = caller.User.League;
        const std::string zone = ZoneOf(position, league);
        MoveToLeague(caller, league + (zone == "up" ? 1 : zone == "down" ? -1 : 0), message);
    } else {
        message.event = "tourneyEnd";
        payload.title = catalog.Text(FindValue(Tournaments, competition));
        message.tourneyInfo = {TournamentId(competition, period), payload.title};
    }
    const bool isNews = IsLeague(competition) || !payload.award.empty();
    if (isNews) _inbox.Add(caller, std::move(message));
}

std::vector<ContentObjectData> Competitions::GiveAward(const Caller& caller, const std::string& competition,
                                                       int32_t position) {
    for (const auto& award : caller.Catalog->Awards(competition)) {
        const auto places = PlaceData::Parse(award.place);
        if (position < places.StartPlace || position > places.EndPlace) continue;
        for (const auto& content : award.content) {
            if (content.catalogItem)
                _possessions.Add(caller.User.UserId, content.catalogItem->id, content.amount);
            else
                _wallets.Earn(caller, content.currencyId, content.amount, competition);
        }
        return award.content;
    }
    return {};
}

// Whoever misses a season moves down a league, as if they had been last in it. However long they stay away, it costs no
// more than that, and nothing where they had already come down when they left.
void Competitions::SettleAbsence(Caller& caller) {
    const int32_t league = caller.User.League;
    if (league == 0) return;
    int32_t lastSeason = 0;
    int32_t lastLeague = HighestLeague + 1;  // for those who haven't been in any
    _database.Select(
        "SELECT PERIOD, COMPETITION FROM STANDINGS WHERE USER_ID = ? AND COMPETITION BETWEEN ? AND ? "
        "ORDER BY PERIOD DESC LIMIT 1",
        {caller.User.UserId, LeaguePrefix, LeaguePrefix + "~"}, [&](const SqlRow& row) {
            lastSeason = int32_t(row.GetInteger(0));
            lastLeague = LeagueOf(row.GetText(1));
        });
    const int32_t missed = std::max(lastSeason + 1, FindPeriod(LeaguePrefix, _database.WholeGamesSince()).Number);
    const bool isOver = missed < FindPeriod(LeaguePrefix, caller.Now).Number;
    if (league < lastLeague || !isOver) return;

    _database.Standings.Insert({.UserId = caller.User.UserId,
                                .Competition = LeaguePrefix + std::to_string(league),
                                .Period = missed,
                                .JoinedAt = caller.Now,
                                .EndsAt = caller.Now,
                                .IsSettled = true});
    MessageData message;
    message.payload = {.message = caller.Catalog->Text(StringId::League_Absence),
                       .place = std::to_string(PlayersOfGroup)};
    MoveToLeague(caller, league - 1, message);
    _inbox.Add(caller, std::move(message));
}

void Competitions::MoveToLeague(Caller& caller, int32_t league, MessageData& message) {
    const auto& catalog = *caller.Catalog;
    message.event = "leagueEnd";
    message.prevLeagueInfo = PreviewLeague(catalog, caller.User.League);
    message.activeLeagueInfo = PreviewLeague(catalog, league);
    message.payload->title = TitleOf(catalog, league);
    caller.User.League = league;
    _database.Users.Insert(caller.User);
}

}  // namespace Tavrinomek::Common
