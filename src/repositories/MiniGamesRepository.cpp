#include "repositories/MiniGamesRepository.h"

#include "cloud/ClientData.h"
#include "cloud/CloudNews.h"
#include "cloud/DominoesCloudServices.h"
#include "core/Collections.h"
#include "core/time/CloudClock.h"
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
        _cache.MiniGames.Insert({game.id, game.availableAt, game.isSoonerAfterGame, game.pause});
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

// From the request on the game counts as paid and played; a refusal takes that back.
Task<MiniGamePlayResult> MiniGamesRepository::PlayMiniGame(MiniGameId miniGame, CurrencyId paymentCurrency,
                                                           int64_t paymentAmount, std::string prizeId, Wish wish) {
    const std::string gameId = ToCloudWord(miniGame).value_or("");
    const std::string currencyId = ToCloudWord(paymentCurrency).value_or("");
    const auto save = [&](const BaseMiniGameEntry& game) { SaveInTransaction([&] { _cache.MiniGames.Insert(game); }); };
    const auto before = _cache.MiniGames.Find(gameId).value_or(BaseMiniGameEntry());
    const bool hasPause = before.Pause > 0;
    if (hasPause) save({gameId, ToUnixTimestamp(CloudClock::Now()) + before.Pause, true, before.Pause});
    AddToPurse(currencyId, -paymentAmount, wish.MadeAt);
    KeptAnswers::About(CloudTopic::MiniGames).Change();

    const auto play = _cloud.MiniGames->Play({{}, gameId, prizeId}, wish.Id);
    co_await play.Settled();
    KeptAnswers::About(CloudTopic::MiniGames).Change();
    const bool isPlayed = play.IsCompletedSuccessfully() && play.Result().IsSuccess();
    if (isPlayed) {
        AddToPurse(play.Result().result->currencyId, play.Result().result->amount, wish.MadeAt);
    } else {
        AddToPurse(currencyId, paymentAmount, wish.MadeAt);
        if (hasPause) save(before);
    }
    const bool isCertain =
        play.IsCompletedSuccessfully() && !KeptAnswers::About(CloudTopic::Balance).IsToldSince(wish.MadeAt);
    if (!isCertain) std::make_shared<BalanceRepository>(_cloud, _cache)->RefreshPlayerBalance();
    co_return MiniGamePlayResultMapper::Map(play.Result());
}

}  // namespace Tavrinomek::Common
