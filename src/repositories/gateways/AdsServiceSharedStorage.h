// What the device remembers about ads: whether the player agrees to personalised ones, and what is switched off.
#pragma once

#include "base/Log.h"
#include "storage/stores/Preference.h"

namespace Tavrinomek::Common {

struct AdsServiceSharedStorage {
    Preference<int64_t> ConsentRequestDateTime{"tk-d-d-h-s-asss-consent-request-time"};
    Preference<bool> HasUserAgreement{"tk-d-d-h-s-asss-agreement", false};  // the question is dealt with
    Preference<bool> HasConsent{"tk-d-d-h-s-asss-consent-status", true};

    // No such ads until then, in ticks of UTC.
    Preference<int64_t> MrecAdRemoveTime{"tk-d-d-h-s-asss-mrec-ad-rmd"};
    Preference<int64_t> InterstitialAdRemoveTime{"tk-d-d-h-s-asss-interstitial-ad-rmd"};
    Preference<int64_t> BannerAdRemoveTime{"tk-d-d-h-s-asss-banner-ad-rmd"};

    // For trying things out.
    Preference<std::set<std::string>> DisabledNetworks{"tk-c-d-a-asss-disabled-networks"};
    Preference<bool> IsTestModeEnabled{"tk-c-d-a-asss-test-moden-enabled", false};
    Preference<bool> IsLoggingEnabled{"tk-c-d-a-asss-logging-enabled", IsDevelopmentBuild()};
};

}  // namespace Tavrinomek::Common
