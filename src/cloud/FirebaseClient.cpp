/*
 * Carries requests to the cloud functions and brings back their answers. ExecuteRequest limits the
 * waiting and demands a success, Exchange signs in and repeats, Send writes the request, and
 * SendAndWatch listens for the time and for lost answers. All requests share the credentials, the
 * language and the sign-in under way, which can change while one of them waits, so Send reads them
 * afresh each time. The credentials are also kept in the preferences, next to their host, for the
 * next start.
 */
#include "cloud/FirebaseClient.h"

#include "base/Clock.h"
#include "cloud/CloudNews.h"
#include "cloud/CloudProtocol.h"
#include "core/Log.h"
#include "core/async/Async.h"
#include "core/text/Links.h"
#include "platform/device/Preferences.h"

namespace Tavrinomek::Common {

namespace {

constexpr int HttpGetRequestRetriesCount = 2;
constexpr int HttpPostRequestRetriesCount = 3;
constexpr int LostAnswerRetriesCount = 2;
constexpr double PauseAfterLostAnswer = 1;
constexpr double PauseBetweenChecks = 2;
constexpr double LongestCheck = 5;
constexpr TimeSpan LongestWaitForWish = TimeSpan::Of(0, 0, 0, 12);  // the player sees nothing happen meanwhile

constexpr const char* GameTokenKey = "tk-c-a-d-h-f-fcp-gameToken";
constexpr const char* CredentialsUserIdKey = "tk-c-a-d-h-f-fcp-userId";
constexpr const char* CredentialsPlayerIdKey = "tk-c-a-d-h-f-fcp-playerId";
constexpr const char* HostKey = "tk-c-a-d-h-f-fcp-host";           // a token is shown to no other host
constexpr const char* SignOutsKey = "tk-c-a-d-h-f-fcp-sign-outs";  // after each one somebody new may play
constexpr const char* LanguageKey = "tk-c-a-d-h-f-fcp-language";
constexpr const char* FirstLanguage = "en";

FirebaseClientCredentials ReadCredentials(const std::string& host) {
    const auto& preferences = Preferences::Instance();
    // Credentials kept for another host count as none: they come out invalid, and the first
    // request that needs them signs in anew.
    if (FirebaseClient::LastHost() != host) return {};
    return {preferences.GetText(GameTokenKey), preferences.GetText(CredentialsUserIdKey),
            preferences.GetText(CredentialsPlayerIdKey)};
}

// Quotes within a text are escaped, so only a whole empty text is found.
std::string ReplaceEmptyStringValuesWithNull(std::string json) {
    constexpr std::string_view empty = ":\"\"";
    constexpr std::string_view null = ":null";
    // For example {"name":"","ids":[""]} becomes {"name":null,"ids":[""]}. The colon is part of
    // what is searched for, so an empty text in a list stays.
    for (size_t at = 0; (at = json.find(empty, at)) != std::string::npos; at += null.size())
        json.replace(at, empty.size(), null);
    return json;
}

void RequireSuccess(const std::string& endpoint, const HttpResponse& response) {
    if (!response.IsSuccess()) throw HttpException(endpoint + ": " + response.Error, response.Status, response.Body);
}

bool IsBusy(const HttpResponse& response) { return response.Status == 429 || response.Status == 500; }

bool IsLost(const HttpResponse& response) { return HttpException::IsAnswerLost(response.Status); }

int32_t CountSignOuts() { return Preferences::Instance().GetInt(SignOutsKey); }

}  // namespace

// Members are set up in the order of their declaration, and _hostProvider is declared before
// _credentials, so it can already be asked for the host here.
FirebaseClient::FirebaseClient(std::shared_ptr<IHostProvider> hostProvider,
                               std::shared_ptr<IAuthPassportProvider> passportProvider)
    : _hostProvider(std::move(hostProvider)),
      _passportProvider(std::move(passportProvider)),
      _credentials(ReadCredentials(_hostProvider->GetHost())),
      _language(Preferences::Instance().GetText(LanguageKey, FirstLanguage)) {}

std::string FirebaseClient::LastHost() { return Preferences::Instance().GetText(HostKey); }

void FirebaseClient::SetLanguage(const std::string& languageCode) {
    _language = languageCode;
    Preferences::Instance().SetText(LanguageKey, languageCode);
}

void FirebaseClient::Clear() {
    // This counter isn't among the keys deleted below. Person joins it to the host, so after a
    // sign-out its text changes, for example from ending in 3 to ending in 4.
    Preferences::Instance().SetInt(SignOutsKey, CountSignOuts() + 1);
    for (const char* key : {GameTokenKey, LanguageKey, CredentialsPlayerIdKey, CredentialsUserIdKey, HostKey})
        Preferences::Instance().Delete(key);
    _credentials = {};
    _language = FirstLanguage;
}

std::string FirebaseClient::Person() const { return fmt::format("{} {}", _hostProvider->GetHost(), CountSignOuts()); }

void FirebaseClient::SetCredentials(FirebaseClientCredentials credentials) {
    _credentials = std::move(credentials);
    auto& preferences = Preferences::Instance();
    preferences.SetText(GameTokenKey, _credentials.GameToken);
    preferences.SetText(CredentialsPlayerIdKey, _credentials.PlayerId);
    preferences.SetText(CredentialsUserIdKey, _credentials.UserId);
    // Kept with the credentials because ReadCredentials compares it with the current host at the
    // next start.
    preferences.SetText(HostKey, _hostProvider->GetHost());
}

Task<HttpResponse> FirebaseClient::ExecuteRequest(FirebaseRequest request) {
    const std::string endpoint = request.Endpoint;
    const bool isWish = !request.Id.empty();
    const auto exchange = Exchange(std::move(request));
    // The limit covers the whole exchange of a wish, with its sign-in, pauses and repeats. The
    // cloud may still have carried out a wish that is given up here as late.
    if (isWish) co_await Timeout(exchange, LongestWaitForWish);
    const bool isLate = isWish && !exchange.IsCompleted();
    if (isLate) throw HttpException(endpoint + ": no answer in time", 0, "");
    const auto response = co_await exchange;
    RequireSuccess(endpoint, response);
    co_return response;
}

Task<HttpResponse> FirebaseClient::Exchange(FirebaseRequest request) {
    if (request.IsAuthorized) co_await Authorize();
    // Copied after Authorize, because _credentials may be replaced while Send waits. On a 401 the
    // comparison shows whether the refused token is still the current one.
    const std::string token = _credentials.GameToken;
    auto response = co_await Send(request);

    if (response.Status == 401) {
        const bool isStillSignedIn = token == _credentials.GameToken;
        if (isStillSignedIn) _credentials = {};  // else another request has signed in anew meanwhile
        response = co_await Retry(request, response);
    }
    // The pauses grow as 1, 4 and 9 for a POST, and as 1 and 4 for a GET. A POST with an id is
    // sent at most 1 + 1 + 3 + 2 = 7 times: first, after a 401, while the cloud is busy, and after
    // lost answers.
    const int retries = request.Method == "GET" ? HttpGetRequestRetriesCount : HttpPostRequestRetriesCount;
    for (int i = 1; i <= retries && IsBusy(response); ++i) {
        co_await Delay(i * i);
        response = co_await Retry(request, response);
    }
    // The cloud may have done its work before the answer got lost, so only a request whose id
    // marks it as the same one is repeated.
    for (int i = 0; i < LostAnswerRetriesCount && !request.Id.empty() && IsLost(response); ++i) {
        co_await Delay(PauseAfterLostAnswer);
        response = co_await Retry(request, response);
    }
    co_return response;
}

// The answer to the same request, asked once more; the earlier answer when nobody can be signed in for it.
Task<HttpResponse> FirebaseClient::Retry(FirebaseRequest request, HttpResponse earlier) {
    try {
        // Returns at once while the credentials are valid, so a repeat after a pause doesn't sign
        // in again unless they have been emptied meanwhile.
        co_await Authorize();
    } catch (...) {
        Log::Warning(std::current_exception());
        // The caller then reports what the cloud said to the request, such as the 401, and not why
        // the sign-in failed.
        co_return earlier;
    }
    Log::Info("Interceptor: retry request " + request.Endpoint);
    co_return co_await Send(request);
}

// Neither headers nor bodies may be logged: they hold the token.
Task<HttpResponse> FirebaseClient::Send(FirebaseRequest request) {
    HttpRequest http{.Address = _hostProvider->GetHost() + request.Endpoint,
                     .Method = request.Method,
                     .Headers = {{CloudHeaders::ContentType, "application/json"}, {CloudHeaders::Language, _language}}};
    if (request.IsAuthorized) http.Headers.emplace_back(CloudHeaders::GameToken, _credentials.GameToken);
    if (!request.Id.empty()) {
        http.Headers.emplace_back(CloudHeaders::RequestId, request.Id);
        // Bounds this one sending, while ExecuteRequest bounds all of them together.
        http.MaxSeconds = LongestWaitForWish.TotalSeconds();
    }
    if (request.IsReqiredParamPlayerId) http.Address = AddParameter(http.Address, "playerId", _credentials.PlayerId);
    // The body and the header are written from the same credentials, so after a new sign-in both
    // carry the new token.
    if (request.Body) http.Body = ReplaceEmptyStringValuesWithNull(request.Body(_credentials, _language));
    co_return co_await SendAndWatch(std::move(http));
}

// Every answer also tells the time, and one that gets lost that the cloud can't be reached.
Task<HttpResponse> FirebaseClient::SendAndWatch(HttpRequest request) {
    const TimeSpan sentAt = Clock::Instance().Uptime();
    const auto response = co_await SendHttp(std::move(request));
    // The time on the way goes along with the date: sent at an uptime of 100 s and answered at
    // 100.4 s, it is 0.4 s.
    if (response.Date) CloudNews::Instance().OnAnswer(*response.Date, Clock::Instance().Uptime() - sentAt);
    // Not awaited, so the caller gets its lost answer now and not when the cloud is back.
    if (IsLost(response)) WaitForCloud().Forget();
    co_return response;
}

Task<> FirebaseClient::Check() {
    co_await SendAndWatch({.Address = _hostProvider->GetHost() + CloudPaths::HealthCheck, .MaxSeconds = LongestCheck});
}

void FirebaseClient::AskForTime() {
    // While the client waits for the cloud it sends checks anyway, and their answers tell the time
    // too.
    if (!_isWaitingForCloud) Check().Forget();
}

// Only one asks whether the cloud answers again, and then tells everybody.
Task<> FirebaseClient::WaitForCloud() {
    _hasLostAnswer = true;
    if (std::exchange(_isWaitingForCloud, true)) co_return;
    while (_hasLostAnswer) {
        co_await Delay(PauseBetweenChecks);
        // Lowered before the check, because a lost check comes back here through SendAndWatch,
        // raises the flag and returns, which keeps this loop going. The loop ends after a check
        // during which no answer got lost.
        _hasLostAnswer = false;
        co_await Check();
    }
    // Lowered before AskAgain, so that an answer lost by whatever that sets off can start a new
    // wait.
    _isWaitingForCloud = false;
    CloudNews::Instance().AskAgain();
}

// Requests that need a sign-in at the same time get the same task, so only one is sent. A
// completed task is replaced when the credentials are still invalid, so after a failure the next
// caller tries anew.
Task<> FirebaseClient::Authorize() {
    if (_credentials.IsValid()) return CompletedTask();
    const bool isUnderWay = _authorizationTask.IsValid() && !_authorizationTask.IsCompleted();
    if (!isUnderWay) _authorizationTask = PerformAuthorization();
    return _authorizationTask;
}

// Sent once only: whoever waits for the sign-in decides whether to ask again.
Task<> FirebaseClient::PerformAuthorization() {
    Log::Info("Interceptor: request credentials");
    const auto passport = co_await _passportProvider->GetPassport();
    const FirebaseRequest request{.Endpoint = CloudPaths::CreateUser,
                                  .Body = [&](const auto&, const auto&) { return ToJson(passport); },
                                  .IsAuthorized = false};
    // Exchange won't do here: on a 401 it would call Authorize, which could return this very task,
    // and wait for itself. The body refers to passport, which lives on in this coroutine until the
    // answer is there.
    const auto response = co_await Send(request);
    RequireSuccess(request.Endpoint, response);
    const auto answer = ReadAnswer<AuthorizationResponse>(request.Endpoint, response);
    FirebaseClientCredentials credentials{answer.gameToken, answer.userId, answer.playerId};
    if (!credentials.IsValid()) throw UnauthorizedAccessException("the cloud doesn't say who the player is");
    _passportProvider->OnAccessGranted(credentials.UserId, credentials.PlayerId);
    SetCredentials(std::move(credentials));
}

}  // namespace Tavrinomek::Common
