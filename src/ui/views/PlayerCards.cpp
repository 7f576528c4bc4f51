#include "ui/views/PlayerCards.h"

#include "core/text/Localization.h"
#include "platform/canvas/Canvas.h"
#include "platform/scene/SceneFile.h"
#include "platform/scene/Scenes.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(BackgroundView)
ENGINE_COMPONENT(StylePreviewView)
ENGINE_COMPONENT(PlayerPreviewCardView)
ENGINE_COMPONENT(PlayerProfileCardView)

void BackgroundView::LieUnderAllScenes() {
    constexpr int BelowAllScenes = -1'000'000;
    auto& table = Scenes::Instance().CreateRoot("Table");
    table.AddComponent<Canvas>().SetSortingOrder(BelowAllScenes);
    SceneFile::CreateWidget("Background", table);
}

void BackgroundView::Invalidate() { _image->SetPicture(GetEnvironmentSprite(EnvironmentPropertyId::BackgroundSprite)); }

void BackgroundView::OnEnvironmentChanged(const EnvironmentChangedEventArgs& change) {
    using enum StyleGroupId;
    if (change.GroupId == Application || change.GroupId == ApplicationPreview ||
        change.GroupId == StyleGroupId::BackgroundView)
        Invalidate();
}

void StylePreviewView::SetStylePreview(const std::string& styleId) {
    for (const auto& dice : _dices) dice->SetStyle(StyleGroupId::DiceView, styleId);
    if (_previewImage) _previewImage->SetStyle(StyleGroupId::ApplicationPreview, styleId);
}

void StylePreviewView::SetModel(const InventoryShopItemViewModel& item) {
    SetStylePreview(item.Preview);
    const bool isPutOn = item.IsSelected && !_isSelected && item.Preview == _shownStyle;
    if (isPutOn) Welcome();
    _shownStyle = item.Preview;
    _isSelected = item.IsSelected;
    _selectedIndicator->SetActive(item.IsSelected);
    _eliteIndicator->SetActive(item.IsElite);
    _pricePlaceholder->SetActive(!item.IsFree && !item.IsOwned && !item.IsSelected);  // the tick takes its place
    _priceIcon->SetImage(item.CurrencyIcon);
    _priceLabel->SetText(ToReadableNumber(item.Price));
    _loader->SetVisible(item.IsLoading);
}

// The frame closes around the style.
void StylePreviewView::Welcome() {
    constexpr float largest = 1.12f;
    PlayAudio(AudioId::ChipSfx);
    const auto close = [this](float progress) {
        const float size = Lerp(largest, 1, progress);
        _selectedIndicator->Rect().SetLocalScale({size, size, 1});
    };
    StopContinuesAction(_welcome);
    close(0);
    _welcome = StartContinuesAction(0.2f, 0, close);
}

void PlayerPreviewCardView::OnStartView() {
    AbstractButton::OnStartView();
    const auto tellAsOwn = [this] { OnClickListener(*this); };
    _playerAvatar->OnClickListener = tellAsOwn;
    _playerCountry->OnClickListener = tellAsOwn;
    _diceStylePreviewView->OnClickListener = tellAsOwn;
    _applicationStylePreviewView->OnClickListener = tellAsOwn;
}

namespace {

// Their tiles on their table. A style that isn't known leaves the one that was shown.
void ShowChosenStyles(const DominoesPlayerViewModel& player, const SceneObject& preview) {
    if (!player.DicesStyle.empty())
        for (auto* tile : preview.FindAllInChildren<DiceView>())
            tile->SetStyle(StyleGroupId::DiceView, player.DicesStyle);
    if (!player.ApplicationStyle.empty())
        for (auto* table : preview.FindAllInChildren<BackgroundView>())
            table->SetStyle(StyleGroupId::ApplicationPreview, player.ApplicationStyle);
}

}  // namespace

void PlayerPreviewCardView::SetModel(const DominoesPlayerViewModel& player) {
    const bool isThere = !player.IsNone();
    _diceStylePreviewView->Object().SetActive(isThere);
    _applicationStylePreviewView->Object().SetActive(isThere);
    _emptyDiceStylePreview->SetActive(!isThere);
    _emptyApplicationStylePreview->SetActive(!isThere);
    if (!isThere) return;
    _playerName->SetText(player.Name);
    _playerAvatar->SetImage(player.Avatar);
    _playerCountry->SetImage(player.Country);
    for (const auto& preview : {_diceStylePreviewView, _applicationStylePreviewView})
        ShowChosenStyles(player, preview->Object());
}

void PlayerProfileCardView::SetModel(const std::optional<PlayerProfileViewModel>& profile) {
    const auto player = profile.value_or(PlayerProfileViewModel());
    _playerAvatar->SetImage(player.Avatar);
    _playerCountry->SetImage(player.Country);
    _playerName->SetText(player.Name);
    _playerRegistrationDate->SetText(player.RegistrationDate);
    if (!_leagueContent) return;
    _leagueContent->SetActive(player.HasLeague());
    if (!player.League) return;
    _leagueName->SetText(player.League->LeagueName);
    _leagueIcon->SetLeague(player.League->DivisionIconPath, player.League->Tier);
}

}  // namespace Tavrinomek::Common
