// The kinds of ads and the places where they are shown, as the ads service knows them.
#pragma once

#include <string>

#include <boost/describe/enum.hpp>

namespace Tavrinomek::Common {

enum class AdType { None = 0, Interstitial = 1, Rewarded = 2, Banner = 3, Mrec = 4 };
BOOST_DESCRIBE_ENUM(AdType, None, Interstitial, Rewarded, Banner, Mrec)

struct AdNetwork {
    std::string Id;
    bool IsEnabled = false;
};

// The analytics events reported before and after an interstitial ad.
struct CustomAdEvent {
    std::string OnAdOpenEvent;
    std::string OnAdCloseEvent;
    bool IsCumulative = false;
};

// The service has every name stored as it stands here.
namespace AdPlacement {

namespace Rewarded {
inline constexpr const char* GetCoins = "Rewarded_GetCoins";
inline constexpr const char* GetSpin = "Rewarded_GetSpin";
}  // namespace Rewarded

namespace Interstitial {
inline constexpr const char* GameStart = "Inter_GameStart";
inline constexpr const char* RoundEnd = "Inter_RoundEnd";
inline constexpr const char* GameOver = "Inter_GameOver";
inline constexpr const char* GameQuit = "Inter_GameQuit";
inline constexpr const char* GetCoins = "Inter_GetCoins";
inline constexpr const char* GetSpin = "Inter_GetSpin";
inline constexpr const char* ReturnToMainMenu = "Inter_ReturnToMainMenu";
inline constexpr const char* AppRestore = "Inter_AppRestore";
}  // namespace Interstitial

namespace Mrec {
inline constexpr const char* StartGameDialog = "Mrec_StartGameDialog";
inline constexpr const char* PauseGameDialog = "Mrec_PauseGameDialog";
inline constexpr const char* RoundEndDialog = "Mrec_RoundEndDialog";
inline constexpr const char* SearchGameDialog = "Mrec_SearchGameDialog";
inline constexpr const char* WaitingFriendDialog = "Mrec_WaitingFriendDialog";
inline constexpr const char* QuitGameDialog = "Mrec_QuitGameDilaog";
inline constexpr const char* RestartGameDialog = "Mrec_RestartGameDialog";
}  // namespace Mrec

namespace Banner {
inline constexpr const char* MainMenu = "Banner_MainMenu";
inline constexpr const char* Game = "Banner_Game";
}  // namespace Banner

}  // namespace AdPlacement

}  // namespace Tavrinomek::Common
