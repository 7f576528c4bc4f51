#include "ui/lists/Adapters.h"

namespace Tavrinomek::Common {

ENGINE_COMPONENT(SelectableDominoesGameView)

void ChoicesAdapter::SetSelected(int itemId) {
    _selectedItemId = itemId;
    NotifyDataSetChagned();
}

void ChoicesAdapter::OnBindView(ChoiceItemView& view, const ChoiceViewModel& choice, int) {
    view.SetText(choice.Name);
    view.SetSelected(choice.Id == _selectedItemId);
}

void ResourcesAdapter::SetSelected(std::string resourceId) {
    _selectedResourceId = std::move(resourceId);
    NotifyDataSetChagned();
}

void ResourcesAdapter::OnBindView(ResourcesRowItemView& view, const ResourcesRowItemViewModel& column, int) {
    BindCell(view.Top(), column.Top);
    BindCell(view.Bottom(), column.Bottom);
}

void ResourcesAdapter::BindCell(SelectableImageView& view, const ResourceViewModel& resource) {
    const bool isThere = !resource.Id.empty();
    view.Object().SetActive(isThere);
    if (!isThere) return;
    view.SetImage(resource.Path);
    view.SetSelected(resource.Id == _selectedResourceId);
    TellClicks(view, resource);
}

void LobbyGameModesAdapter::OnBindView(SelectableDominoesGameView& view, const SelectableDominoesGameViewModel& game,
                                       int) {
    auto shown = game.DominoesGame;
    shown.Name = shown.ShortName;
    view.SetModel(shown);
    view.SetSelected(game.IsSelected);
}

void LobbyWinScoresAdapter::OnBindView(SelectableButtonView& view, const SelectableLobbyWinScoreViewModel& score, int) {
    view.SetText(score.WinScore.Name);
    view.SetSelected(score.IsSelected);
}

void AdNetworksAdapter::OnBindView(SelectableButtonView& view, const AdNetworkViewModel& network, int) {
    view.SetText(network.Name);
    view.SetSelected(network.IsEnabled);
}

void CloudHostsAdapter::OnBindView(SelectableButtonView& view, const CloudHostViewModel& host, int) {
    view.SetText(host.Name);
    view.SetSelected(host.IsActive);
}

void TournamentPlayersAdapter::OnBindView(TournamentPlayerItemView& view, const TournamentPlayerViewModel& player,
                                          int index) {
    view.SetModel(player);
    view.SetAfterGap(index > 0 && GetData()[index - 1].Position + 1 < player.Position);
}

void LeagueRecyclerItemsAdapter::OnBindView(LeagueRecyclerItemView& view, const LeagueRecyclerItemViewModel& item,
                                            int) {
    view.SetModel(item);
    TellClicks(view.LeaguePlayer(), item);
}

void PlayerLeagueAlbumItemsAdapter::OnBindView(PlayerLeagueAlbumItemView& view,
                                               const PlayerLeagueOverviewViewModel& league, int index) {
    view.SetModel(league);
    view.SetConectionVisible(index > 0, index < GetItemsCount() - 1);
}

void PlayerLeagueAlbumItemsAdapter::ShowTransition(const ViewHolder& page, float value) {
    page.View->Find<PlayerLeagueAlbumItemView>()->ShowTransition(value);
}

}  // namespace Tavrinomek::Common
