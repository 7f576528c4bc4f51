#include "domain/menu/RateAppModel.h"

#include "storage/stores/PlayerPrefsRepository.h"

namespace Tavrinomek::Common {

bool RateAppModel::IsUserRatedApp() { return PlayerPrefsRepository().IsUserRatedApp.Get(); }

void RateAppModel::SetUserRatedApp(bool isRated) { PlayerPrefsRepository().IsUserRatedApp.Set(isRated); }

void RateAppModel::UpdateReviewState() {
    const PlayerPrefsRepository prefs;
    prefs.GamesWonOnLastAppReview.Set(prefs.GamesWon.Get());
}

}  // namespace Tavrinomek::Common
