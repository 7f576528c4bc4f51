#include "repositories/MiniGamesRepository.h"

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

namespace {

// Whoever pays for a game has seen how it ends. So it is owed, and what they have won is theirs.
PaymentEntry PaymentFor(MiniGameId miniGame, CurrencyId currency, int64_t amount, std::string prizeId) {
    return {.CurrencyId = ToCloudWord(currency).value_or(""),
            .Amount = amount,
            .What = ToCloudWord(miniGame).value_or(""),
            .PrizeId = std::move(prizeId),
            .IsOwed = amount > 0};
}

}  // namespace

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
    auto game = MiniGameMapper::Map(entry, _cache.MiniGamesPrizes.SelectOf(entry.Id),
                                    _cache.MiniGamesPrices.SelectOf(entry.Id));
    game.IsBeingPlayed = BalanceRepository::IsBeingPaid(entry.Id);
    return game;
}

void MiniGamesRepository::StartMiniGame(MiniGameId miniGame, CurrencyId paymentCurrency, int64_t paymentAmount,
                                        std::string leastPrizeId, const Wish& wish) {
    std::make_shared<BalanceRepository>(_cloud, _cache)
        ->PayAhead(wish, PaymentFor(miniGame, paymentCurrency, paymentAmount, std::move(leastPrizeId)));
}

Task<MiniGamePlayResult> MiniGamesRepository::PlayMiniGame(MiniGameId miniGame, CurrencyId paymentCurrency,
                                                           int64_t paymentAmount, std::string prizeId, Wish wish) {
    const std::string gameId = ToCloudWord(miniGame).value_or("");
    const auto keep = [&](const PlayMiniGameResponse& answer) -> MoneyData {
        const auto& played = *answer.result;
        if (played.availableAt > 0) _cache.MiniGames.Insert({gameId, played.availableAt, played.isSoonerAfterGame});
        return played;
    };
    const auto play = _cloud.MiniGames->Play({{}, gameId, prizeId}, wish.Id);
    co_return MiniGamePlayResultMapper::Map(
        co_await std::make_shared<BalanceRepository>(_cloud, _cache)
            ->Pay(wish, PaymentFor(miniGame, paymentCurrency, paymentAmount, prizeId), play, keep));
}

}  // namespace Tavrinomek::Common
