#include "repositories/MiniGamesRepository.h"

#include "cloud/ClientData.h"
#include "cloud/CloudNews.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "core/time/Dates.h"
#include "repositories/BalanceRepository.h"
#include "storage/database/CommonDatabase.h"
#include "storage/mappers/CloudWords.h"
#include "storage/mappers/EntityMappers.h"
#include "storage/mappers/EntryMappers.h"

namespace Tavrinomek::Common {

Task<std::vector<MiniGame>> MiniGamesRepository::GetMiniGames(LoadingMode loadingMode) {
    const auto save = [&](const std::vector<MiniGameData>& miniGames) {
        _cache.MiniGames.Delete();
        SaveMiniGames(miniGames);
    };
    co_return co_await ReadCached(
        loadingMode, CloudTopic::MiniGames, "", [&] { return _cloud.MiniGames->GetInfo({}); }, save,
        [&] { return MapTo(_cache.MiniGames.Select(), [&](const auto& entry) { return ToMiniGame(entry); }); });
}

Task<std::optional<MiniGame>> MiniGamesRepository::GetMiniGame(LoadingMode loadingMode, MiniGameId miniGame) {
    const auto id = ToCloudWord(miniGame);
    const auto read = [&] {
        const auto entry = _cache.MiniGames.Find(id);
        return entry ? std::optional(ToMiniGame(*entry)) : std::nullopt;
    };
    co_return co_await ReadCached(
        loadingMode, CloudTopic::MiniGames, id.value_or(""),
        [&] { return _cloud.MiniGames->GetInfo({{}, id.value_or("")}); },
        [&](const std::vector<MiniGameData>& miniGames) { SaveMiniGames(miniGames); }, read);
}

void MiniGamesRepository::SaveMiniGames(const std::vector<MiniGameData>& miniGames) const {
    for (const auto& game : miniGames) {
        CloudNews::Instance().AskAgainAt(ToDateTime(game.availableAt));
        _cache.MiniGames.Insert({game.id, game.availableAt, game.isSoonerAfterGame});
        _cache.MiniGamesPrices.DeleteOf(game.id);
        for (const auto& price : game.price) {
            _cache.Currency.InsertOrIgnore({price.currencyId});
            _cache.MiniGamesPrices.Insert(MiniGamePriceEntryMapper::Map(price, game.id));
        }
        _cache.MiniGamesPrizes.DeleteOf(game.id);
        for (const auto& prize : game.prizes) {
            _cache.Currency.InsertOrIgnore({prize.currencyId});
            _cache.MiniGamesPrizes.Insert(MiniGamePrizeEntryMapper::Map(prize, game.id));
        }
    }
}

MiniGame MiniGamesRepository::ToMiniGame(const BaseMiniGameEntry& entry) const {
    return MiniGameMapper::Map(entry, _cache.MiniGamesPrizes.SelectOf(entry.Id),
                               _cache.MiniGamesPrices.SelectOf(entry.Id));
}

Task<MiniGamePlayResult> MiniGamesRepository::PlayMiniGame(MiniGameId miniGame, CurrencyId paymentCurrency,
                                                           int64_t paymentAmount, std::string prizeId, Wish wish) {
    auto& balance = KeptAnswers::About(CloudTopic::Balance);
    const std::string gameId = ToCloudWord(miniGame).value_or("");
    const auto play = _cloud.MiniGames->Play({{}, gameId, prizeId}, wish.Id);
    co_await play.Settled();
    const bool mayBeAddedAlready = balance.IsToldSince(wish.MadeAt);
    balance.Change();
    KeptAnswers::About(CloudTopic::MiniGames).Change();
    const bool isCertain = play.IsCompletedSuccessfully() && !mayBeAddedAlready;
    if (!isCertain) std::make_shared<BalanceRepository>(_cloud, _cache)->RefreshPlayerBalance();

    const auto& response = play.Result();
    if (response.IsSuccess()) {
        const std::string ownId = ClientData::PlayerId();
        const bool isPaid = paymentCurrency != CurrencyId::None && paymentAmount > 0;
        const bool isSaved = SaveInTransaction([&] {
            if (response.result->availableAt > 0)
                _cache.MiniGames.Insert(
                    {gameId, response.result->availableAt, response.result->isSoonerAfterGame});
            if (mayBeAddedAlready) return;
            _cache.UpdateAddPlayerBalance(ownId, response.result->currencyId, response.result->amount);
            if (isPaid) _cache.UpdateAddPlayerBalance(ownId, ToCloudWord(paymentCurrency).value_or(""), -paymentAmount);
        });
        if (isSaved) _cache.Balance.NotifyDataSetChanged();
    }
    co_return MiniGamePlayResultMapper::Map(response);
}

}  // namespace Tavrinomek::Common
