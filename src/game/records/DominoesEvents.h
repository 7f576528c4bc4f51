// The names of everything that is reported to the analytics services, and of the parameters that go with it. The
// services have stored them as they stand here, misspelt ones too.
#pragma once

#include <string>
#include <utility>
#include <vector>

namespace Tavrinomek::Common {

// What goes with an event: keys and values, in the order in which they are sent.
using EventArgs = std::vector<std::pair<std::string, std::string>>;
inline std::string EventText(bool value) { return value ? "True" : "False"; }

}  // namespace Tavrinomek::Common

namespace Tavrinomek::Common::DominoesEvents {

inline constexpr const char* FirstOpen = "first_open";
inline constexpr const char* AppOpen = "app_open";
inline constexpr const char* CriticalError = "critical_error";
inline constexpr const char* LeaderboardOpen = "leaderboard_open";
inline constexpr const char* TournamensOpen = "tournaments_open";
inline constexpr const char* ProfileOpen = "profile_open";
inline constexpr const char* ProfileUpdate = "profile_update";
inline constexpr const char* ProfileDialogOpen = "profile_dialog_open";
inline constexpr const char* ProfileCardOpen = "profile_card_open";
inline constexpr const char* OnlineSearchStart = "online_search_start";
inline constexpr const char* OnlineSearchComplete = "online_search_complete";
inline constexpr const char* OnlineSearchCancel = "online_search_cancel";
inline constexpr const char* InterOpen = "inter_open";
inline constexpr const char* InterClose = "inter_close";
inline constexpr const char* RewardedOpen = "rewarded_open";
inline constexpr const char* RewardedClose = "rewarded_close";
inline constexpr const char* GameStart = "game_start";
inline constexpr const char* GameEnd = "game_end";
inline constexpr const char* GameWin = "game_win";
inline constexpr const char* GameLose = "game_lose";
inline constexpr const char* RoundStart = "round_start";
inline constexpr const char* EditMyProfileOpen = "edit_my_profile_open";
inline constexpr const char* RoundEnd = "round_end";
inline constexpr const char* RoundWin = "round_win";
inline constexpr const char* RoundLose = "round_lose";
inline constexpr const char* MainMenuOpen = "main_menu_open";
inline constexpr const char* HomeFragmentOpen = "home_fragment_open";
inline constexpr const char* MyProfileFragmentOpen = "my_profile_fragment_open";
inline constexpr const char* ShopFragmentOpen = "shop_fragment_open";
inline constexpr const char* ShopDialogOpen = "shop_dialog_open";
inline constexpr const char* LeaderboardFragmentOpen = "leaderboard_fragment_open";
inline constexpr const char* LeagueFragmentOpen = "league_fragment_open";
inline constexpr const char* LeagueTourneyFragmentOpen = "league_tourney_fragment_open";
inline constexpr const char* InventoryFragmentOpen = "inventory_fragment_open";
inline constexpr const char* AchievementsFragmentOpen = "achievements_fragment_open";
inline constexpr const char* AchievementDialogOpen = "achievement_dialog_open";
inline constexpr const char* LobbyFragmentOpen = "lobby_fragment_open";
inline constexpr const char* PauseMenuOpen = "pause_menu_open";
inline constexpr const char* SettingsDialogOpen = "settings_dialog_open";
inline constexpr const char* AppodealConsentDialogOpen = "appodeal_consent_dialog_open";
inline constexpr const char* AppodealConsentDialogResult = "appodeal_consent_dialog_result";
inline constexpr const char* DesignDialogOpen = "design_dialog_open";
inline constexpr const char* DesignDiceChanged = "design_dice_changed";
inline constexpr const char* DesignApplicationChanged = "design_application_changed";
inline constexpr const char* E15EndGameBeforeD8 = "15EndGame_BeforeD8";
inline constexpr const char* AboutDialogOpen = "about_dialog_open";
inline constexpr const char* NotEnoughBalanceDialogOpen = "not_enough_balance_dialog_open";
inline constexpr const char* NotEnoughBalanceDialogWatchAdsClick = "not_enough_balance_dialog_watch_ads_click";
inline constexpr const char* NotEnoughBalanceDialogGoToChopClick = "not_enough_balance_dialog_open_shop_click";
inline constexpr const char* RateDialogOpen = "rate_dialog_open";
inline constexpr const char* RateDialogResult = "rate_dialog_result";
inline constexpr const char* ChatPannelOpen = "chat_pannel_open";
inline constexpr const char* ChatPannelSend = "chat_pannel_send";
inline constexpr const char* WatchAdsForCoins = "watch_ads_for_coins";
inline constexpr const char* DailyGiftOpen = "daily_gift_open";
inline constexpr const char* DailyGiftWatchAds = "daily_gift_watch_ads";
inline constexpr const char* DailyGiftCollect = "daily_gift_collect";
inline constexpr const char* LobbyInviteSend = "lobby_invite_send";
inline constexpr const char* LobbyInviteAccept = "lobby_invite_accept";
inline constexpr const char* LobbyGameStart = "lobby_game_start";
inline constexpr const char* LobbyGameEnd = "lobby_game_end";
inline constexpr const char* LobbyChatMessageSend = "lobby_chat_message_send";
inline constexpr const char* LobbyInviteInstall = "lobby_invite_install";
inline constexpr const char* LobbyOpen = "lobby_open";
inline constexpr const char* LoginFacebook = "login_facebook";
inline constexpr const char* LogoutFacebook = "logout_facebook";
inline constexpr const char* QuitGameDialogOpen = "quit_game_dialog_open";
inline constexpr const char* QuitGameDialogResultPlay = "quit_game_dialog_result_play";
inline constexpr const char* QuitGameDialogResultLeave = "quit_game_dialog_result_leave";
inline constexpr const char* GameScoreMultiplierRouletteOpen = "game_score_multiplier_roulette_open";
inline constexpr const char* GameScoreMultiplierRouletteWatchAds = "game_score_multiplier_roulette_watch_ads";
inline constexpr const char* GameScoreMultiplierRouletteSpin = "game_score_multiplier_roulette_spin";
inline constexpr const char* GameScoreMultiplierRouletteSkip = "game_score_multiplier_roulette_skip";
inline constexpr const char* RequestStartGame = "request_start_game";
inline constexpr const char* AdMiniGameOpen = "ad_mini_game_open";
inline constexpr const char* AdMiniGameWatchedAd = "ad_mini_game_watched_ad";
inline constexpr const char* AdMiniGameRequestMore = "ad_mini_game_request_more";
inline constexpr const char* JackpotOpen = "jackpot_open";
inline constexpr const char* JackpotPlay = "jackpot_play";
inline constexpr const char* JackpotWonJackpot = "jackpot_won_jackpot";

// Keys of the parameters.
namespace Args {
inline constexpr const char* Design = "design";
inline constexpr const char* PersonalizedAdsEnabled = "personalized_ads_enabled";
inline constexpr const char* GameType = "game_type";
inline constexpr const char* RealUser = "real_user";
inline constexpr const char* IsNewGame = "is_new_game";
inline constexpr const char* Multiplayer = "multiplayer";
inline constexpr const char* Win = "win";
inline constexpr const char* Success = "success";
inline constexpr const char* Message = "message";
inline constexpr const char* Type = "type";
inline constexpr const char* IsFirstSession = "is_first_session";
inline constexpr const char* Session = "session";
inline constexpr const char* Multiply = "multiply";
inline constexpr const char* AppVersion = "app_version";
inline constexpr const char* GamesPlayed = "games_played";
inline constexpr const char* RoundsPlayed = "rounds_played";
inline constexpr const char* Stars = "stars";
inline constexpr const char* Placement = "placement";
}  // namespace Args

// Pairs around interstitial ads.
namespace UA {
inline constexpr const char* ShowInterstitialOnGameLose = "show_interstitial_on_game_lose";
inline constexpr const char* CloseInterstitialOnGameLose = "close_interstitial_on_game_lose";
inline constexpr const char* ShowInterstitialOnGameWin = "show_interstitial_on_game_win";
inline constexpr const char* CloseInterstitialOnGameWin = "close_interstitial_on_game_win";
inline constexpr const char* ShowInterstitialOnGameOver = "show_interstitial_on_game_over";
inline constexpr const char* CloseInterstitialOnGameOver = "close_interstitial_on_game_over";
inline constexpr const char* ShowInterstitialOnRoundLose = "show_interstitial_on_round_lose";
inline constexpr const char* CloseInterstitialOnRoundLose = "close_interstitial_on_round_lose";
inline constexpr const char* ShowInterstitialOnRoundWin = "show_interstitial_on_round_win";
inline constexpr const char* CloseInterstitialOnRoundWin = "close_interstitial_on_round_win";
inline constexpr const char* ShowInterstitialOnRoundOver = "show_interstitial_on_round_over";
inline constexpr const char* CloseInterstitialOnRoundOver = "close_interstitial_on_round_over";
}  // namespace UA

// How many days a player has kept coming back.
inline std::string NDay(int day) { return "n_day_" + std::to_string(day); }
inline std::string RDay(int day) { return "r_day_" + std::to_string(day); }
inline std::string SDay(int day) { return "s_day_" + std::to_string(day); }

}  // namespace Tavrinomek::Common::DominoesEvents
