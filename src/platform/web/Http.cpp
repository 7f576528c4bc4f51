/*
 * Sends requests through libcurl's multi interface without blocking the frame. SendHttp checks the
 * request and its address, then starts one Transfer per hop and awaits its Answer. Transfers owns
 * the running ones and, in a step of the frame loop, drops the unwanted, lets libcurl move bytes
 * and completes what has ended. Redirects are left to SendHttp instead of libcurl, so that each
 * hop is checked for its address, server and remaining time. Failures travel as text in the
 * response, with Status 0 when the exchange broke off.
 */
#include "platform/web/Http.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <netdb.h>

#include "base/FrameLoop.h"
#include "base/Log.h"
#include "base/Singletons.h"
#include "platform/web/OwnNetwork.h"
#include "platform/web/WebAddress.h"

namespace Engine {

namespace {

constexpr long SecondsToConnect = 10;
constexpr long SecondsWithoutAByte = 30;
constexpr long SecondsOfIdleConnection = 15;  // then the network may be another one, and nobody hears it any more
constexpr int MaxRedirects = 10;

struct Answer {
    HttpResponse Response;
    std::string RedirectedTo;
    double Seconds = 0;  // that it took
};

bool IsAt(const WebAddress& address, const ServerAddress& server) {
    return WebAddress::Parse(server.HttpAddress())->Host == address.Host && std::to_string(server.Port) == address.Port;
}

// Called with what the name was resolved to, before anything is sent there.
curl_socket_t ConnectToInternetOnly(void*, curlsocktype, curl_sockaddr* to) {
    char address[NI_MAXHOST] = "";
    // If this fails, the text stays empty, IsInInternet can't parse it, and the connection is
    // refused.
    getnameinfo(&to->addr, to->addrlen, address, sizeof address, nullptr, 0, NI_NUMERICHOST);
    return IsInInternet(address) ? socket(to->family, to->socktype, to->protocol) : CURL_SOCKET_BAD;
}

// One exchange with a server.
class Transfer {
public:
    // libcurl keeps the addresses of this object and of _error, so a Transfer must not move once
    // it is built. The unique_ptr in Transfers keeps it in place while the vector grows.
    Transfer(const HttpRequest& request, const WebAddress& address)
        : _isWanted(request.IsWanted),
          _maxBytes(request.MaxBytes),
          _curl(curl_easy_init(), curl_easy_cleanup),
          _headers(nullptr, curl_slist_free_all) {
        Set(CURLOPT_URL, address.Text.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        // libcurl unpacks the body before Receive sees it, so MaxBytes limits the unpacked size.
        Set(CURLOPT_ACCEPT_ENCODING, "deflate");
        const bool isForInternetOnly = request.OnlyServerNearby && !IsAt(address, *request.OnlyServerNearby);
        if (isForInternetOnly) {
            Set(CURLOPT_OPENSOCKETFUNCTION, ConnectToInternetOnly);
            // A reused connection opens no socket, so ConnectToInternetOnly wouldn't be asked.
            Set(CURLOPT_FRESH_CONNECT, 1L);
        }
        // A proxy would look up the name by itself, and may see what lies nearby.
        if (address.IsOnThisMachine() || isForInternetOnly) Set(CURLOPT_PROXY, "");
        SetMethodAndBody(request);
        SetHeaders(request);
        Set(CURLOPT_CONNECTTIMEOUT, SecondsToConnect);
        Set(CURLOPT_MAXAGE_CONN, SecondsOfIdleConnection);
        // Zero would mean no limit to libcurl. So 0.0004 seconds, or a budget that redirects have
        // used up, becomes 1 millisecond.
        Set(CURLOPT_TIMEOUT_MS, std::max(long(request.MaxSeconds * 1000), 1L));
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, SecondsWithoutAByte);
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L);  // a name that is still being looked up doesn't hold up the end of the game
        Set(CURLOPT_ERRORBUFFER, _error);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
    }

    CURL* Handle() const { return _curl.get(); }
    Task<Answer> GetTask() const { return _source.GetTask(); }
    bool IsWanted() const { return !_isWanted || _isWanted(); }

    // CURLE_OK only says that the exchange was completed: a 404 comes here too and keeps its
    // Status and Body beside the error "HTTP status 404".
    void Complete(CURLcode code) {
        Answer answer;
        curl_easy_getinfo(Handle(), CURLINFO_TOTAL_TIME, &answer.Seconds);
        if (code == CURLE_OK) {
            long status = 0;
            curl_easy_getinfo(Handle(), CURLINFO_RESPONSE_CODE, &status);
            const char* redirect = nullptr;
            curl_easy_getinfo(Handle(), CURLINFO_REDIRECT_URL, &redirect);
            answer.RedirectedTo = redirect ? redirect : "";
            answer.Response = {int(status), status < 400 ? "" : fmt::format("HTTP status {}", status), std::move(_body),
                               Date()};
        } else if (_isTooLong) {
            answer.Response.Error = fmt::format("the answer is longer than {} bytes", _maxBytes);
        } else {
            answer.Response.Error = *_error ? _error : curl_easy_strerror(code);
        }
        _source.TrySetResult(std::move(answer));
    }

private:
    std::optional<int64_t> Date() const {
        curl_header* date = nullptr;
        if (curl_easy_header(Handle(), "Date", 0, CURLH_HEADER, -1, &date) != CURLHE_OK) return std::nullopt;
        const int64_t seconds = curl_getdate(date->value, nullptr);
        return seconds < 0 ? std::nullopt : std::optional(seconds);
    }

    // curl_easy_setopt takes variable arguments and doesn't convert them, so T must be just what
    // the option reads: a long such as 1L, or curl_off_t for a _LARGE one.
    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(Handle(), option, value);
    }

    void SetMethodAndBody(const HttpRequest& request) {
        const bool sendsBody = request.Body || request.Method == "POST" || request.Method == "PUT";
        if (sendsBody) {
            const std::string body = request.Body.value_or("");
            // The size comes first because COPYPOSTFIELDS copies that many bytes at once: the body
            // may hold zero bytes, and the local string ends with this block.
            Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
            Set(CURLOPT_COPYPOSTFIELDS, body.data());
        }
        // CUSTOMREQUEST only replaces the word in the request. Without NOBODY libcurl would wait
        // for a body that the answer to a HEAD never has.
        if (request.Method == "HEAD") Set(CURLOPT_NOBODY, 1L);
        Set(CURLOPT_CUSTOMREQUEST, request.Method.c_str());
    }

    void SetHeaders(const HttpRequest& request) {
        // These two the library would add by itself.
        Add("Expect:");
        Add("Content-Type:");
        // After "Name:" with no value libcurl would leave the header out; "Name;" sends it with an
        // empty value.
        for (const auto& [name, value] : request.Headers) Add(value.empty() ? name + ";" : name + ": " + value);
        Set(CURLOPT_HTTPHEADER, _headers.get());
    }

    void Add(const std::string& line) { _headers.reset(curl_slist_append(_headers.release(), line.c_str())); }

    // libcurl passes 1 as the size, so count is the number of bytes. With a limit of 10 and 8
    // bytes held, 2 more are taken and 3 end the transfer; _isTooLong then tells Complete the
    // reason.
    static size_t Receive(const char* data, size_t, size_t count, void* transfer) {
        auto& self = *static_cast<Transfer*>(transfer);
        self._isTooLong = self._body.size() + count > self._maxBytes;
        if (self._isTooLong) return CURL_WRITEFUNC_ERROR;
        self._body.append(data, count);
        return count;
    }

    const std::function<bool()> _isWanted;
    size_t _maxBytes;
    bool _isTooLong = false;
    std::string _body;
    char _error[CURL_ERROR_SIZE] = "";
    TaskCompletionSource<Answer> _source;
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> _curl;
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> _headers;
};

// All exchanges under way, carried on once a frame.
class Transfers {
public:
    Transfers() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        FrameLoop::Instance().AddStep(FramePhase::Posted, [this] { CarryOn(); });
    }

    ~Transfers() {
        for (const auto& transfer : _running) curl_multi_remove_handle(_multi, transfer->Handle());
        _running.clear();
        curl_multi_cleanup(_multi);
        curl_global_cleanup();
    }

    Task<Answer> Start(const HttpRequest& request, const WebAddress& address) {
        const auto& transfer = _running.emplace_back(std::make_unique<Transfer>(request, address));
        curl_multi_add_handle(_multi, transfer->Handle());
        return transfer->GetTask();
    }

private:
    void CarryOn() {
        if (_running.empty()) return;
        // Finish erases from _running, so the handles are collected first instead of erasing
        // within the loop.
        std::vector<CURL*> unwanted;
        for (const auto& transfer : _running)
            if (!transfer->IsWanted()) unwanted.push_back(transfer->Handle());
        for (CURL* handle : unwanted) Finish(handle, CURLE_ABORTED_BY_CALLBACK);
        int count = 0;
        curl_multi_perform(_multi, &count);
        // The message is gone once Finish removes its handle, so both fields are read as arguments
        // before that.
        while (const CURLMsg* message = curl_multi_info_read(_multi, &count))
            if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
    }

    void Finish(CURL* handle, CURLcode code) {
        curl_multi_remove_handle(_multi, handle);
        const auto found = std::find_if(_running.begin(), _running.end(),
                                        [handle](const auto& transfer) { return transfer->Handle() == handle; });
        // Taken out of the list before Complete, so that code which runs on the result may start a
        // new request without disturbing this step.
        const auto transfer = std::move(*found);
        _running.erase(found);
        transfer->Complete(code);
    }

    CURLM* _multi;
    std::vector<std::unique_ptr<Transfer>> _running;
};

bool IsName(const std::string& text) {
    return !text.empty() && std::all_of(text.begin(), text.end(), [](unsigned char c) {
        return std::isalnum(c) || std::string_view("!#$%&'*+-.^_`|~").find(char(c)) != std::string_view::npos;
    });
}

// What could smuggle further headers or a second request into the connection is refused.
std::string FaultOf(const HttpRequest& request) {
    if (!IsName(request.Method)) return "not a method: " + request.Method;
    for (const auto& [name, value] : request.Headers) {
        if (!IsName(name)) return "not the name of a header: " + name;
        // The length 3 is given because the text would otherwise end at its zero byte, which would
        // then go unnoticed.
        const bool isOneLine = value.find_first_of(std::string_view("\r\n\0", 3)) == std::string::npos;
        if (!isOneLine) return "line break in the header " + name;
    }
    return {};
}

// Parse fills in default ports, so a missing port equals an explicit 80 on http. A step from http
// on 80 to https on 443 of the same host passes; the way back doesn't.
bool IsSameServer(const WebAddress& from, const WebAddress& to) {
    const bool isUpgrade = from.Scheme == "http" && to.Scheme == "https";
    return from.Host == to.Host && (isUpgrade || (from.Scheme == to.Scheme && from.Port == to.Port));
}

// As browsers do it: all but a HEAD becomes a GET, unless the server asks for the same request once more.
void TurnIntoRedirected(HttpRequest& request, int status) {
    // A POST answered with 302 goes on as a GET without body and Content-Type; with 307 it stays
    // as it is.
    const bool asksForSameRequest = status == 307 || status == 308;
    const bool keepsMethod = request.Method == "GET" || request.Method == "HEAD";
    if (asksForSameRequest || keepsMethod) return;
    request.Method = "GET";
    request.Body.reset();
    std::erase_if(request.Headers, [](const auto& header) { return header.first == "Content-Type"; });
}

}  // namespace

Task<HttpResponse> SendHttp(HttpRequest request) {
    if (const auto fault = FaultOf(request); !fault.empty()) co_return HttpResponse{.Error = fault};
    auto address = WebAddress::Parse(request.Address);
    if (!address) co_return HttpResponse{.Error = "not an http or https address: " + request.Address};

    for (int redirects = 0;; ++redirects) {
        auto answer = co_await Singletons::Get<Transfers>().Start(request, *address);
        // Without the rest of the address, which may hold secrets.
        if (answer.Response.Status == 0)
            WriteLog(LogLevel::Warning, "http: " + address->Host + ": " + answer.Response.Error);
        if (answer.RedirectedTo.empty()) co_return std::move(answer.Response);

        const auto next = WebAddress::Parse(answer.RedirectedTo);
        // Judged before TurnIntoRedirected, so a POST with a body isn't followed to another server
        // even where it would become a GET without one.
        const bool carriesData = !request.Headers.empty() || request.Body;
        const bool mayFollow = next && redirects < MaxRedirects && (!carriesData || IsSameServer(*address, *next));
        if (!mayFollow) {
            answer.Response.Error = "refused the redirect to " + answer.RedirectedTo;
            co_return std::move(answer.Response);
        }
        TurnIntoRedirected(request, answer.Response.Status);
        // All hops share one budget: of 60 seconds, a first hop of 2.5 leaves 57.5.
        request.MaxSeconds -= answer.Seconds;
        address = next;
    }
}

}  // namespace Engine
