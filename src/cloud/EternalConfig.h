// What a build of the game is told about the world outside: addresses, and the ids and keys by which others know it.
// All of it stands in assets/libraries/Configuration.json.
#pragma once

#include <string>
#include <vector>

#include <boost/describe/class.hpp>

namespace Tavrinomek::Common {

struct EternalConfig {
    static constexpr const char* CoreAppVersion = "v3";
    static constexpr const char* FirebaseApiClientVersion = "1.0";
    static constexpr const char* Store = "googlePlay";  // whose prices the shop shows

    std::string GameId;  // of the project in the cloud
    std::string BundleId;

    // Servers of cloud functions. Where none is named, it is the one that the game brings up or was started with.
    std::string FirebaseProductionHost;
    std::string FirebaseSanboxHost;

    std::string WebPage;
    std::string TermsOfUse;
    std::string PrivacyPolicy;
    std::string ContactUsEmail;
    std::string DynamicLinkPrefix;  // of the links that friends invite each other with
    std::string StorePage;          // where the game is rated

    // Accounts of the older game to try the sign-in with, each followed by nine more letters.
    std::vector<std::string> RandomPlayFabIds;

    std::string AppStoreAppId;
    std::string AppodealAppId;
    std::string AppmetricaApiKey;
    std::string AppsflyerDevKey;

    static const EternalConfig& Instance();
};
BOOST_DESCRIBE_STRUCT(EternalConfig, (),
                      (GameId, BundleId, FirebaseProductionHost, FirebaseSanboxHost, WebPage, TermsOfUse, PrivacyPolicy,
                       ContactUsEmail, DynamicLinkPrefix, StorePage, RandomPlayFabIds, AppStoreAppId, AppodealAppId,
                       AppmetricaApiKey, AppsflyerDevKey))

}  // namespace Tavrinomek::Common
