// The scenes behind the pages of the main menu and behind the tabs of some pages.
#pragma once

#include "base/Words.h"
#include "presentation/IDominoesNavigator.h"

namespace Tavrinomek::Common {

inline constexpr Word<MainMenuPage> MainMenuPageEndpoints[] = {{MainMenuPage::Home, "HomeFragment"},
                                                               {MainMenuPage::Lobby, "LobbyFragment"},
                                                               {MainMenuPage::Shop, "ShopFragment"},
                                                               {MainMenuPage::Profile, "MyProfileFragment"},
                                                               {MainMenuPage::Inventory, "InventoryFragment"},
                                                               {MainMenuPage::League, "LeagueFragment"},
                                                               {MainMenuPage::Tourney, "OnlineTournamentsFragment"},
                                                               {MainMenuPage::Achievements, "AchievementsFragment"},
                                                               {MainMenuPage::Leaderboard, "LeaderboardFragment"}};

inline MainMenuPage PageOrHome(std::string_view endpoint) {
    const auto page = FindValue(MainMenuPageEndpoints, endpoint);
    return page == MainMenuPage::None ? MainMenuPage::Home : page;
}

inline constexpr Word<InventoryPage> InventoryPageEndpoints[] = {
    {InventoryPage::Application, "InventoryApplicationPageFragment"},
    {InventoryPage::Dominoes, "InventoryDominoesPageFragment"}};

inline constexpr Word<LeaderboardPage> LeaderboardPageEndpoints[] = {
    {LeaderboardPage::Daily, "LeaderboardPageDailyFragment"},
    {LeaderboardPage::Monthly, "LeaderboardPageMonthlyFragment"},
    {LeaderboardPage::General, "LeaderboardPageOverviewFragment"}};

inline constexpr Word<OnlineTournamentsPage> OnlineTournamentsPageEndpoints[] = {
    {OnlineTournamentsPage::AllFives, "OnlineTournamentsPageAllFivesFragment"},
    {OnlineTournamentsPage::Draw, "OnlineTournamentsPageDrawFragment"},
    {OnlineTournamentsPage::Block, "OnlineTournamentsPageBlockFragment"}};

}  // namespace Tavrinomek::Common
