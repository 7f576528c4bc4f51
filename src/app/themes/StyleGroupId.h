// What a style can be for: the whole application, its tiles, or one kind of widget.
#pragma once

#include <cstdint>

#include <boost/describe/enum.hpp>

namespace Tavrinomek::Core {

// The numbers never change.
enum class StyleGroupId : int32_t {
    // The style of this group also colours the artworks: EnvironmentSystem remembers it for
    // drawing, and ThemedArtwork repaints only when this group changes.
    Application = 14400000,
    // Numbers must fit into int32_t, which ends at 2147483647.
    LauncherDialogView = 2107723176,
    // Negative numbers are as good as positive ones, and they follow no order, so nothing can be
    // read from comparing two groups.
    SubHeaderView = -1590862463,
    ShadowView = 522110460,
    ContentCardView = 976518201,
    StartGameButton = 586295521,
    TabsHeaderView = 2010589913,
    TabButtonView = 864541929,
    LoaderCardView = -406591847,
    EmptyView = 340385167,
    IndicatorPremiumView = -1809076030,
    CardHeaderView = 1736268455,
    StylePreviewView = -1897787901,
    CardActionView = -1277487176,
    CardLabelView = -680403934,
    PlayerStatisticsOverviewView = 1829136445,
    PlayerStatisticSectionView = 9540616,
    LabelHeaderView = 28418633,
    GameStatisticItemView = -2138945863,
    ContentGraphicsView = 470288498,
    VersusIconView = 2066096875,
    PlayerItemView = -494765350,
    LeagueZoneHeaderView = -1920582990,
    DialogBackgroundView = -280782604,
    SelectableView = -1228377968,
    ForegroundContentView = -166654728,
    PlayerGameView = 2096056939,
    BoardView = -1624137026,
    // May begin like another group, because Style::Ids compares with the slash included:
    // "ApplicationPreview/" doesn't start with "Application/".
    ApplicationPreview = -432357620,
    BackgroundView = -1437009440,
    // ThemedGraphic leaves buttons unchanged by the beginning of the property's name, not by this
    // group.
    NegativeButton = -1108346078,
    PositiveButton = 488253282,
    NeutralButton = -1827480276,
    LauncherProgressBarView = 1305064238,
    RoundButton = 175506819,
    NavigationBarButtonView = 1886408265,
    FooterView = 1927041051,
    HeaderView = 775800753,
    AvatarView = -2057753763,
    BalanceView = 715289726,
    BalanceLayout = 187446945,
    ContentBackgroundView = -1563529637,
    PinView = 836954413,
    ContentSectionHeaderView = 1936419177,
    TournamentCardView = 1898600969,
    ProfileCardView = 1669780197,
    TournamentPlayerItemView = -1582584843,
    // Gets its first style in the constructor of EnvironmentSystem, like Application. A change
    // here leaves the cached artworks alone.
    DiceView = 1590244452,
    BoneyardView = 733465242
};
// Makes the names available at run time, which the enum alone can't do. Style.cpp uses them as the
// folder of a group's styles and as the name of its table, so a new group has to be entered here
// too, and renaming one means renaming its files.
BOOST_DESCRIBE_ENUM(StyleGroupId, Application, LauncherDialogView, SubHeaderView, ShadowView, ContentCardView,
                    StartGameButton, TabsHeaderView, TabButtonView, LoaderCardView, EmptyView, IndicatorPremiumView,
                    CardHeaderView, StylePreviewView, CardActionView, CardLabelView, PlayerStatisticsOverviewView,
                    PlayerStatisticSectionView, LabelHeaderView, GameStatisticItemView, ContentGraphicsView,
                    VersusIconView, PlayerItemView, LeagueZoneHeaderView, DialogBackgroundView, SelectableView,
                    ForegroundContentView, PlayerGameView, BoardView, ApplicationPreview, BackgroundView,
                    NegativeButton, PositiveButton, NeutralButton, LauncherProgressBarView, RoundButton,
                    NavigationBarButtonView, FooterView, HeaderView, AvatarView, BalanceView, BalanceLayout,
                    ContentBackgroundView, PinView, ContentSectionHeaderView, TournamentCardView, ProfileCardView,
                    TournamentPlayerItemView, DiceView, BoneyardView)

}  // namespace Tavrinomek::Core
