/*
 * Lets libcurl's URL parser take an address apart, and accepts it only if it is complete and its
 * scheme is http or https.
 */
#include "platform/web/WebAddress.h"

#include <curl/curl.h>

namespace Engine {

namespace {

using Parts = std::unique_ptr<CURLU, decltype(&curl_url_cleanup)>;

std::string Part(const Parts& parts, CURLUPart which, unsigned flags = 0) {
    char* text = nullptr;
    if (curl_url_get(parts.get(), which, &text, flags) != CURLUE_OK) return {};
    const std::string part = text;
    curl_free(text);
    return part;
}

}  // namespace

std::optional<WebAddress> WebAddress::Parse(const std::string& text) {
    // c_str() would end at a zero byte, and the rest of the address would be lost unnoticed.
    const bool isCut = text.find('\0') != std::string::npos;
    const Parts parts(curl_url(), curl_url_cleanup);
    if (isCut || curl_url_set(parts.get(), CURLUPART_URL, text.c_str(), CURLU_URLENCODE) != CURLUE_OK) return {};
    const auto scheme = Part(parts, CURLUPART_SCHEME);
    if (scheme != "http" && scheme != "https") return {};
    // With CURLU_DEFAULT_PORT an http address without a port gets "80" instead of an empty text.
    return WebAddress{Part(parts, CURLUPART_URL), scheme, Part(parts, CURLUPART_HOST),
                      Part(parts, CURLUPART_PORT, CURLU_DEFAULT_PORT)};
}

bool WebAddress::IsOnThisMachine() const { return Host == "localhost" || Host == "127.0.0.1" || Host == "[::1]"; }

}  // namespace Engine
