// The way to the cloud functions. It signs the player in when a request needs that, tells the cloud who asks, and asks
// again where that can help: once after another sign-in when the cloud doesn't know the player any more, a few times
// with growing pauses while it is too busy, and also when the answer to a wish of the player gets lost.
#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <variant>

#include "base/Json.h"
#include "cloud/CloudApi.h"
#include "cloud/HostProvider.h"
#include "cloud/HttpException.h"
#include "platform/web/Http.h"

namespace Tavrinomek::Common {

// The cloud doesn't say who the player is.
struct UnauthorizedAccessException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The cloud has done what it was asked to but says nothing, although something was asked.
struct EmptyAnswerException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct FirebaseClientCredentials {
    std::string GameToken;  // a secret
    std::string UserId;
    std::string PlayerId;

    bool IsValid() const { return !UserId.empty() && !PlayerId.empty(); }
};

// What the player shows to be signed in.
class IAuthPassportProvider {
public:
    virtual ~IAuthPassportProvider() = default;
    virtual Task<AuthorizationForm> GetPassport() = 0;
    virtual void OnAccessGranted(const std::string& userId, const std::string& playerId) = 0;
};

struct FirebaseRequest {
    // Called anew each time that the request is sent, perhaps for somebody else than before.
    using BodyWriter = std::function<std::string(const FirebaseClientCredentials&, const std::string& language)>;

    std::string Endpoint;
    BodyWriter Body;
    std::string Method = "POST";
    bool IsAuthorized = true;
    bool IsReqiredParamPlayerId = false;  // the address names the player, too
    std::string Id;                       // of what is done once, however often it is sent
};

class FirebaseClient final : public IFirebaseClient, public std::enable_shared_from_this<FirebaseClient> {
public:
    // Goes on as whoever was signed in at that host last time.
    FirebaseClient(std::shared_ptr<IHostProvider> hostProvider,
                   std::shared_ptr<IAuthPassportProvider> passportProvider);

    static std::string LastHost();  // that knew the player of this device; empty when there was none

    void SetLanguage(const std::string& languageCode) override;
    void Clear() override;
    Task<> Authorize() override;
    std::string Person() const override;
    const FirebaseClientCredentials& Credentials() const { return _credentials; }
    void AskForTime();  // CloudNews hears the answer

    // Fails with an HttpException when the answer isn't a success or none comes.
    template <class Answer>
    Task<Answer> Execute(FirebaseRequest request) {
        const std::string endpoint = request.Endpoint;
        const auto response = co_await ExecuteRequest(std::move(request));
        co_return ReadAnswer<Answer>(endpoint, response);
    }

private:
    template <class Answer>
    static Answer ReadAnswer(const std::string& endpoint, const HttpResponse& response) {
        if constexpr (!std::is_same_v<Answer, std::monostate>) {  // else any answer will do
            if (response.Body.empty()) throw EmptyAnswerException(endpoint + ": empty answer");
            return FromJson<Answer>(std::string_view(response.Body));
        }
        return {};
    }

    Task<HttpResponse> ExecuteRequest(FirebaseRequest request);
    Task<HttpResponse> Exchange(FirebaseRequest request);
    Task<HttpResponse> Retry(FirebaseRequest request, HttpResponse earlier);
    Task<HttpResponse> Send(FirebaseRequest request);
    Task<HttpResponse> SendAndWatch(HttpRequest request);
    Task<> Check();
    Task<> WaitForCloud();

    Task<> PerformAuthorization();
    void SetCredentials(FirebaseClientCredentials credentials);

    const std::shared_ptr<IHostProvider> _hostProvider;
    const std::shared_ptr<IAuthPassportProvider> _passportProvider;
    FirebaseClientCredentials _credentials;
    std::string _language;
    Task<> _authorizationTask;  // the latest one, shared by all who need it
    bool _isWaitingForCloud = false;
    bool _hasLostAnswer = false;  // since the cloud was last asked whether it is there
};

}  // namespace Tavrinomek::Common
