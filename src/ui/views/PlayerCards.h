// The cards of players, and of the styles that they have chosen.
#pragma once

#include <optional>

#include "platform/canvas/Image.h"
#include "platform/canvas/Label.h"
#include "presentation/models/InventoryShopItemViewModel.h"
#include "presentation/models/PlayerViewModels.h"
#include "ui/table/DiceView.h"
#include "ui/views/FriendPlaceView.h"
#include "ui/views/PictureViews.h"
#include "ui/views/ProgressViews.h"
#include "ui/views/StatisticsViews.h"

namespace Tavrinomek::Common {

// The ground of a screen as the player's style paints it, or another style for a look at it.
class BackgroundView : public View {
public:
    static void LieUnderAllScenes();  // so that one page follows another on the same table

private:
    void Invalidate() override;
    void OnEnvironmentChanged(const EnvironmentChangedEventArgs& change) override;

    Handle<Image> _image;

    BOOST_DESCRIBE_CLASS(BackgroundView, (View), (), (), (_image))
};

// A style of the table or of the tiles, with all that a shop says of it.
class StylePreviewView : public AbstractButton {
public:
    void SetModel(const InventoryShopItemViewModel& item);

private:
    void SetStylePreview(const std::string& styleId);
    void Welcome();  // the player has just put it on

    std::vector<Handle<DiceView>> _dices;          // of a preview of tiles
    OptionalHandle<BackgroundView> _previewImage;  // of a preview of the table
    OptionalHandle<SceneObject> _selectedIndicator;
    OptionalHandle<SceneObject> _eliteIndicator;
    OptionalHandle<SceneObject> _pricePlaceholder;
    OptionalHandle<Label> _priceLabel;
    OptionalHandle<ImageView> _priceIcon;
    OptionalHandle<IndeterminateProgressBar> _loader;

    std::string _shownStyle;
    bool _isSelected = false;
    RoutineHandle _welcome;

    BOOST_DESCRIBE_CLASS(StylePreviewView, (AbstractButton), (), (),
                         (_dices, _previewImage, _selectedIndicator, _eliteIndicator, _pricePlaceholder, _priceLabel,
                          _priceIcon, _loader))
};

// A player before the game, with the tiles and the table that they have chosen. A tap on any part is a tap on the card.
class PlayerPreviewCardView : public AbstractButton {
public:
    void SetModel(const DominoesPlayerViewModel& player);  // none: nobody is there yet
    void SetPlace(FriendPlace place) {
        if (_place) _place->SetPlace(place);
    }

private:
    void OnStartView() override;

    OptionalHandle<FriendPlaceView> _place;
    Handle<Label> _playerName;
    Handle<AvatarView> _playerAvatar;
    Handle<CountryView> _playerCountry;
    Handle<StylePreviewView> _diceStylePreviewView;
    Handle<StylePreviewView> _applicationStylePreviewView;
    Handle<SceneObject> _emptyDiceStylePreview;
    Handle<SceneObject> _emptyApplicationStylePreview;

    BOOST_DESCRIBE_CLASS(PlayerPreviewCardView, (AbstractButton), (), (),
                         (_place, _playerName, _playerAvatar, _playerCountry, _diceStylePreviewView,
                          _applicationStylePreviewView, _emptyDiceStylePreview, _emptyApplicationStylePreview))
};

// Who a player is: on their own page and in the dialog that others see.
class PlayerProfileCardView : public AbstractButton {
public:
    void SetModel(const std::optional<PlayerProfileViewModel>& profile);
    void SetStatistics(const std::optional<GameStatisticsViewModel>& statistics) {
        _statisticsOverview->SetModel(statistics);
    }

private:
    Handle<AvatarView> _playerAvatar;
    Handle<CountryView> _playerCountry;
    Handle<Label> _playerName;
    Handle<Label> _playerRegistrationDate;
    OptionalHandle<SceneObject> _leagueContent;
    OptionalHandle<Label> _leagueName;
    OptionalHandle<LeagueIconView> _leagueIcon;
    OptionalHandle<PlayerStatisticsOverviewView> _statisticsOverview;

    BOOST_DESCRIBE_CLASS(PlayerProfileCardView, (AbstractButton), (), (),
                         (_playerAvatar, _playerCountry, _playerName, _playerRegistrationDate, _leagueContent,
                          _leagueName, _leagueIcon, _statisticsOverview))
};

}  // namespace Tavrinomek::Common
