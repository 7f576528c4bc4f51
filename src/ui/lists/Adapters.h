// The lists of the game's screens: which view shows an item of each.
#pragma once

#include "presentation/models/DialogViewModels.h"
#include "presentation/models/InternalSettingsViewModels.h"
#include "presentation/models/LobbySettingsViewModels.h"
#include "ui/lists/AlbumView.h"
#include "ui/lists/ListAdapter.h"
#include "ui/table/StartGameButton.h"
#include "ui/views/ChatViews.h"
#include "ui/views/PlayerCards.h"
#include "ui/views/RankingViews.h"

namespace Tavrinomek::Common {

using ChatMessagesAdapter = ModelAdapter<LobbyChatMessageView, ChatMessageViewModel>;
using DominoesGamesAdapter = ModelAdapter<StartGameButton, DominoesGameViewModel>;
using EmojiMessagesAdapter = ModelAdapter<EmojiMessageView, EmojiMessageViewModel>;
using InventoryAdapter = ModelAdapter<StylePreviewView, InventoryShopItemViewModel>;
using LocalizedMessagesAdapter = ModelAdapter<LocalizedMessageView, LocalizedMessageViewModel>;
using PlayerAchievementsAdapter = ModelAdapter<AchievementItemView, AchievementViewModel>;
using PrizesAdapter = ModelAdapter<PrizeView, ImageViewModel>;

// A game to choose, in few words.
class SelectableDominoesGameView : public SelectableView {
public:
    void SetModel(const DominoesGameViewModel& game) { _startGameButton->SetModel(game); }

private:
    Handle<StartGameButton> _startGameButton;

    BOOST_DESCRIBE_CLASS(SelectableDominoesGameView, (SelectableView), (), (), (_startGameButton))
};

class ChoicesAdapter : public ListAdapter<ChoiceItemView, ChoiceViewModel> {
public:
    void SetSelected(int itemId);

private:
    void OnBindView(ChoiceItemView& view, const ChoiceViewModel& choice, int index) override;

    std::optional<int> _selectedItemId;
};

// Two rows of avatars or flags, of which one is chosen.
class ResourcesAdapter : public ListAdapter<ResourcesRowItemView, ResourcesRowItemViewModel, ResourceViewModel> {
public:
    void SetSelected(std::string resourceId);

private:
    void OnBindView(ResourcesRowItemView& view, const ResourcesRowItemViewModel& column, int index) override;
    void BindCell(SelectableImageView& view, const ResourceViewModel& resource);

    std::string _selectedResourceId;
};
using AvatarsAdapter = ResourcesAdapter;
using CountriesAdapter = ResourcesAdapter;

class LobbyGameModesAdapter : public ListAdapter<SelectableDominoesGameView, SelectableDominoesGameViewModel> {
    void OnBindView(SelectableDominoesGameView& view, const SelectableDominoesGameViewModel& game, int index) override;
};

class LobbyWinScoresAdapter : public ListAdapter<SelectableButtonView, SelectableLobbyWinScoreViewModel> {
    void OnBindView(SelectableButtonView& view, const SelectableLobbyWinScoreViewModel& score, int index) override;
};

// The lists of the developers' panel.
class AdNetworksAdapter : public ListAdapter<SelectableButtonView, AdNetworkViewModel> {
    void OnBindView(SelectableButtonView& view, const AdNetworkViewModel& network, int index) override;
};
class CloudHostsAdapter : public ListAdapter<SelectableButtonView, CloudHostViewModel> {
    void OnBindView(SelectableButtonView& view, const CloudHostViewModel& host, int index) override;
};
class StringsAdapter : public ListAdapter<RegularButton, std::string> {
    void OnBindView(RegularButton& view, const std::string& text, int) override { view.SetText(text); }
};

class TournamentPlayersAdapter : public ListAdapter<TournamentPlayerItemView, TournamentPlayerViewModel> {
    void OnBindView(TournamentPlayerItemView& view, const TournamentPlayerViewModel& player, int index) override;
};

// Only players can be tapped.
class LeagueRecyclerItemsAdapter : public ListAdapter<LeagueRecyclerItemView, LeagueRecyclerItemViewModel> {
    void OnBindView(LeagueRecyclerItemView& view, const LeagueRecyclerItemViewModel& item, int index) override;
};

// All leagues; the album moves their stones by ShowTransition.
class PlayerLeagueAlbumItemsAdapter : public ListAdapter<PlayerLeagueAlbumItemView, PlayerLeagueOverviewViewModel> {
public:
    static void ShowTransition(const ViewHolder& page, float value);

private:
    void OnBindView(PlayerLeagueAlbumItemView& view, const PlayerLeagueOverviewViewModel& league, int index) override;
};

}  // namespace Tavrinomek::Common
