// What this device shows to the cloud to sign its player in.
#pragma once

#include "cloud/FirebaseClient.h"
#include "platform/services/PlayerProfile.h"

namespace Tavrinomek::Common {

// Has to be held by a shared_ptr for shared_from_this to work.
class DominoesAuthPassportProvider final : public IAuthPassportProvider,
                                           public std::enable_shared_from_this<DominoesAuthPassportProvider> {
public:
    DominoesAuthPassportProvider();
    explicit DominoesAuthPassportProvider(std::shared_ptr<IPlayerProfileService> profiles);

    // FirebaseClient awaits this anew for each sign-in and sends the form as the body of its
    // CreateUser request.
    Task<AuthorizationForm> GetPassport() override;
    // Called before the client keeps the new credentials: if this throws, the sign-in fails and
    // none of them are stored.
    void OnAccessGranted(const std::string& userId, const std::string& playerId) override;

private:
    Task<PlayerAccount> FindAccount();

    const std::shared_ptr<IPlayerProfileService> _profiles;
};

}  // namespace Tavrinomek::Common
