#include <gmock/gmock.h>

#include "base/Clock.h"
#include "core/text/StringIds.h"
#include "game/records/Award.h"
#include "platform/scene/Resources.h"
#include "presentation/mappers/ImagePathMappers.h"
#include "presentation/models/ChatViewModels.h"
#include "presentation/models/InboxMessageViewModel.h"
#include "presentation/models/LeagueViewModels.h"
#include "presentation/models/TournamentViewModels.h"

namespace Tavrinomek::Common {
namespace {

using testing::ElementsAre;

TEST(ViewModels, PicturesComeFromTheWebOrFromAFolderOfTheirKind) {
    EXPECT_EQ(AvatarImagePathMapper::Map("https://example.org/me.png"), "https://example.org/me.png");
    EXPECT_EQ(AvatarImagePathMapper::Map("Fox"), "Avatars/Fox");
}

TEST(ViewModels, EveryCurrencyDivisionAndScoreHasAPicture) {
    std::vector<std::string> pictures;
    for (int i = 0; i < 8; ++i) {
        pictures.push_back(CurrencyImagePathMapper::Map(CurrencyId(i)));
        pictures.push_back(DivisionImagePathMapper::Map(DivisionType(i)));
        pictures.push_back(ScoreIconPathMapper::Map(ScoreType(i)));
    }
    for (const auto& picture : pictures)
        EXPECT_TRUE(Resources::Instance().Has(ResourceKind::Picture, picture)) << picture;
}

TEST(ViewModels, TheLeagueListHasAHeaderForEachZoneThatHasPlayers) {
    std::vector<LeaguePlayer> players(5);
    const LeagueZone zones[] = {LeagueZone::Up, LeagueZone::Safe, LeagueZone::None, LeagueZone::Safe, LeagueZone::Up};
    for (int i = 0; i < 5; ++i) {
        players[i].Position = i + 1;
        players[i].Zone = zones[i];
    }
    const std::vector<Award> awards{{{1, 2}, {{.Currency = CurrencyId::Chips, .Amount = 1500}}},
                                    {{2, 5}, {{.CatalogItem = CatalogItem{}}, {.Score = ScoreType::LeagueScore}}}};
    std::string shown;
    for (const auto& row : LeagueRecyclerItemModelMapper::Map(players, awards)) {
        shown += row.IsHeader() ? "\nzone " + std::to_string(int(row.ZoneVariant)) + ":"
                                : " " + std::to_string(row.LeaguePlayer->Position);
        if (!row.IsHeader())
            for (const auto& prize : row.LeaguePlayer->Prizes) shown += "(" + prize.Text + ")";
    }
    EXPECT_EQ(shown, "\nzone 1: 1(1,500) 5(0)\nzone 0: 2(1,500) 4(0)");
}

TEST(ViewModels, ACardWithoutATournamentIsOver) {
    EXPECT_TRUE(PlayerTournamentViewModelMapper::Map({}).IsTournamentCompleted());
    PlayerTournamentInfo running;
    running.Tournament.EndDate = Clock::Instance().UtcNow() + TimeSpan::FromSeconds(9);
    running.Tournament.PlayerParticipating = true;
    const auto card = PlayerTournamentViewModelMapper::Map(running);
    EXPECT_FALSE(card.IsTournamentCompleted());
    EXPECT_FALSE(card.IsPlayerParticipating);
}

TEST(ViewModels, WhatIsSaidWithOneTapIsLookedUp) {
    const std::vector<EmojiMessage> emojis{{"smile", "Emojis/Smile"}};
    const std::vector<LocalizedMessage> phrases{{"hi", StringId::App_Header_Overview}};
    const auto map = [&](ChatMessageType type, std::string payload) {
        const auto shown = ChatMessageViewModelMapper::Map({.MessageType = type, .Payload = payload},
                                                           DominoesPlayer::None(), emojis, phrases);
        return shown.Message + "|" + shown.Emoji;
    };
    EXPECT_EQ(map(ChatMessageType::Emoji, "smile"), "smile|Emojis/Smile");
    EXPECT_EQ(map(ChatMessageType::Emoji, "frown"), "frown|");
    EXPECT_EQ(map(ChatMessageType::Localized, "hi"), "Overview|");
    EXPECT_EQ(map(ChatMessageType::Localized, "ho"), "|");
    EXPECT_EQ(map(ChatMessageType::Custom, "smile"), "smile|");
}

TEST(ViewModels, AMessageTellsWhatBecameOfTheLeague) {
    InboxMessage message;
    EXPECT_EQ(InboxMessageViewModelMapper::Map(message).LeagueResut, LeagueResultMapper::Map(0, 0));
    message.ActiveLeagueInfo.emplace().Index = 3;
    EXPECT_EQ(InboxMessageViewModelMapper::Map(message).LeagueResut, LeagueResultMapper::Map(3, 3));
    message.PrevLeagueInfo.emplace().Index = 2;
    EXPECT_EQ(InboxMessageViewModelMapper::Map(message).LeagueResut, LeagueResultMapper::Map(2, 3));
    EXPECT_NE(LeagueResultMapper::Map(2, 3), LeagueResultMapper::Map(3, 2));
}

}  // namespace
}  // namespace Tavrinomek::Common
