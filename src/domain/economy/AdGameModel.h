// The card game after an ad: three cards lie face down, and the one that the player picks is theirs. The longer they
// play, the better the cards they can pick.
#pragma once

#include "base/Task.h"
#include "base/flow/Property.h"
#include "cloud/Wish.h"
#include "game/records/Ads.h"
#include "game/records/MiniGame.h"
#include "game/records/Options.h"

namespace Tavrinomek::Common {

class IMiniGamesRepository;

class IAdGameModel {
public:
    virtual ~IAdGameModel() = default;

    virtual const IProperty<OperationState>& InitializationState() const = 0;
    virtual Task<bool> Initialize() = 0;  // true once there is a game to play
    virtual const IProperty<MiniGame>& AdGame() const = 0;

    // First a card is picked, then its prize is claimed. A claim that failed can be made again.
    virtual AdGameResult PickCard(AdType watchedAd, int card) = 0;
    virtual const IProperty<AdGameResult>& GameResult() const = 0;
    virtual Task<MiniGamePlayResult> Play() = 0;
    virtual const IProperty<OperationState>& GameState() const = 0;  // in progress from the pick to the claim
};

class AdGameModel final : public IAdGameModel, public std::enable_shared_from_this<AdGameModel> {
public:
    // Who has watched an ad that can't be skipped wins more than this.
    static constexpr int MinimalRewardForNonSkippableAd = 145;

    AdGameModel();
    explicit AdGameModel(std::shared_ptr<IMiniGamesRepository> miniGames) : _miniGames(std::move(miniGames)) {}

    const IProperty<OperationState>& InitializationState() const override { return _initializationState; }
    Task<bool> Initialize() override;
    const IProperty<MiniGame>& AdGame() const override { return _adGame; }

    AdGameResult PickCard(AdType watchedAd, int card) override;
    const IProperty<AdGameResult>& GameResult() const override { return _gameResult; }
    Task<MiniGamePlayResult> Play() override;
    const IProperty<OperationState>& GameState() const override { return _gameState; }

private:
    MiniGamePrize DrawFromWindow(const std::vector<MiniGamePrize>& prizes) const;
    void MoveWindow();

    const std::shared_ptr<IMiniGamesRepository> _miniGames;
    BehaviorProperty<OperationState> _initializationState{OperationState::None};
    BehaviorProperty<AdGameResult> _gameResult{AdGameResult::Empty()};
    BehaviorProperty<OperationState> _gameState{OperationState::None};
    BehaviorProperty<MiniGame> _adGame{MiniGame::None()};
    Wish _wish;  // for the picked card

    // The prizes that can be won are a window in the sorted list. It moves up and widens ever more slowly.
    int _windowStart = 0;
    int _windowSize = 5;
    int _winsToNextMove = 0;
};

}  // namespace Tavrinomek::Common
