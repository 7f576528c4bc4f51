#include "platform/web/Http.h"

#include <gtest/gtest.h>

#include "base/Log.h"
#include "platform/web/OwnNetwork.h"
#include "platform/web/WebAddress.h"
#include "tests/base/Waiting.h"
#include "tests/platform/web/LoopbackServer.h"

namespace Engine {
namespace {

HttpResponse Send(HttpRequest request) { return Await(SendHttp(std::move(request))); }

std::string Redirect(const std::string& to, const std::string& status = "302 Found") {
    return LoopbackServer::Answer("", status, "Location: " + to + "\r\n");
}

std::string LineOf(const std::string& request) { return request.substr(0, request.find(" HTTP/")); }

TEST(Http, SendsWhatItIsGivenAndNothingElse) {
    std::string received;
    LoopbackServer server([&](const std::string& request) {
        received = request;
        return LoopbackServer::Answer("{\"ok\":true}");
    });
    const auto response = Send({.Address = server.Address("/users?id=1"),
                                .Method = "POST",
                                .Headers = {{"gameToken", "abc"}, {"Content-Type", "application/json"}, {"lang", ""}},
                                .Body = "{\"name\":null}"});
    EXPECT_EQ(response.Status, 200);
    EXPECT_TRUE(response.IsSuccess()) << response.Error;
    EXPECT_EQ(response.Body, "{\"ok\":true}");
    EXPECT_EQ(received, "POST /users?id=1 HTTP/1.1\r\nHost: " + server.Address("").substr(7) +
                            "\r\nAccept: */*\r\nAccept-Encoding: deflate\r\ngameToken: abc"
                            "\r\nContent-Type: application/json\r\nlang:\r\n"
                            "Content-Length: 13\r\n\r\n{\"name\":null}");
}

TEST(Http, SeveralRequestsRunSideBySide) {
    std::atomic<int> waiting = 0;
    const auto answerOnceBothAreHere = [&](const std::string&) {
        ++waiting;
        while (waiting < 2) std::this_thread::yield();
        return LoopbackServer::Answer("both");
    };
    LoopbackServer one(answerOnceBothAreHere), two(answerOnceBothAreHere);
    const auto first = SendHttp({.Address = one.Address()});
    const auto second = SendHttp({.Address = two.Address()});
    EXPECT_EQ(Await(first).Body + Await(second).Body, "bothboth");
}

TEST(Http, FailuresAreToldInTheResponse) {
    LoopbackServer server([](const std::string& request) {
        const auto line = LineOf(request);
        if (line == "GET /missing") return LoopbackServer::Answer("no such thing", "404 Not Found");
        if (line == "GET /long") return LoopbackServer::Answer(std::string(1001, 'x'));
        if (line == "GET /cut") return std::string("HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf");
        return std::string();
    });
    const auto missing = Send({.Address = server.Address("/missing")});
    EXPECT_EQ(missing.Status, 404);
    EXPECT_EQ(missing.Body, "no such thing");
    EXPECT_FALSE(missing.IsSuccess());

    std::string nobodyListens;
    {
        nobodyListens = LoopbackServer([](const std::string&) { return ""; }).Address();
    }
    const LogCapture log;
    for (const auto& address :
         {server.Address("/long"), server.Address("/cut"), server.Address("/silent"), nobodyListens}) {
        const auto response = Send({.Address = address, .MaxBytes = 1000});
        EXPECT_EQ(response.Status, 0) << address;
        EXPECT_EQ(response.Body, "") << address;
        EXPECT_FALSE(response.IsSuccess()) << address;
        EXPECT_TRUE(log.Contains(response.Error)) << address;
    }
}

TEST(Http, NobodyWaitsForAnAnswerThatNeverEnds) {
    std::atomic<bool> isGivenUp = false;
    LoopbackServer server([&](const std::string& request) {
        if (LineOf(request) == "GET /first") return Redirect("/second");
        while (!isGivenUp) std::this_thread::yield();
        return std::string();
    });
    const auto response = Send({.Address = server.Address("/first"), .MaxSeconds = 0.1});
    isGivenUp = true;
    EXPECT_EQ(response.Status, 0);
    EXPECT_NE(response.Error, "");
}

TEST(Http, RefusesWhatIsNoProperRequest) {
    LoopbackServer server([](const std::string&) { return LoopbackServer::Answer(""); });
    const auto address = server.Address();
    const HttpRequest refused[] = {
        {.Address = "file:///etc/passwd"},
        {.Address = "picture.png"},
        {.Address = ""},
        {.Address = address, .Method = "GET / HTTP/1.1\r\nX: y"},
        {.Address = address, .Headers = {{"lang", "en\r\ngameToken: stolen"}}},
        {.Address = address, .Headers = {{"lang: en\nX", "y"}}},
    };
    for (const auto& request : refused) {
        const auto response = Send(request);
        EXPECT_EQ(response.Status, 0);
        EXPECT_NE(response.Error, "") << request.Address;
    }
    EXPECT_EQ(server.RequestCount(), 0);
}

TEST(Http, WhatARequestCarriesGoesToNoOtherHost) {
    std::vector<std::string> elsewhere;
    LoopbackServer other([&](const std::string& request) {
        elsewhere.push_back(LineOf(request));
        return LoopbackServer::Answer("other");
    });
    LoopbackServer server([&](const std::string& request) {
        const auto line = LineOf(request);
        if (line.ends_with("/away")) return Redirect(other.Address("/"));
        if (line.ends_with("/near")) return Redirect("/here");
        if (line.ends_with("/again")) return Redirect("/here", "307 Temporary Redirect");
        if (line.ends_with("/file")) return Redirect("file:///etc/passwd");
        if (line.ends_with("/round")) return Redirect("/round");
        return LoopbackServer::Answer(line);
    });
    EXPECT_EQ(Send({.Address = server.Address("/away")}).Body, "other");
    elsewhere.clear();

    const std::vector<std::pair<std::string, std::string>> token = {{"gameToken", "abc"}};
    EXPECT_FALSE(Send({.Address = server.Address("/away"), .Headers = token}).IsSuccess());
    EXPECT_FALSE(Send({.Address = server.Address("/away"), .Method = "POST", .Body = "name"}).IsSuccess());
    EXPECT_TRUE(elsewhere.empty());

    EXPECT_EQ(Send({.Address = server.Address("/near"), .Method = "POST", .Headers = token, .Body = "a"}).Body,
              "GET /here");
    EXPECT_EQ(Send({.Address = server.Address("/again"), .Method = "POST", .Headers = token, .Body = "a"}).Body,
              "POST /here");
    EXPECT_FALSE(Send({.Address = server.Address("/file")}).IsSuccess());
    EXPECT_FALSE(Send({.Address = server.Address("/round")}).IsSuccess());
}

TEST(Http, TheGameMayEndInTheMiddleOfARequest) {
    LoopbackServer server([](const std::string&) { return ""; });
    SendHttp({.Address = server.Address()}).Forget();
    SendHttp({.Address = server.Address()}).Forget();
    FrameLoop::Instance().RunFrame(0.1);
}

TEST(OwnNetwork, IsToldFromTheInternet) {
    for (const char* address : {"93.184.216.34", "172.32.0.1", "2606:2800:220:1::1", "::ffff:93.184.216.34"})
        EXPECT_TRUE(IsInInternet(address)) << address;
    for (const char* address : {"127.0.0.1",
                                "127.9.9.9",
                                "0.0.0.0",
                                "10.1.2.3",
                                "172.31.0.1",
                                "192.168.0.7",
                                "169.254.169.254",
                                "100.64.0.1",
                                "224.0.0.1",
                                "255.255.255.255",
                                "::1",
                                "::",
                                "fe80::1",
                                "fe80::1%lo",
                                "fd00::1",
                                "ff02::1",
                                "::ffff:10.0.0.1",
                                "64:ff9b::7f00:1",
                                "2002:7f00:1::",
                                "example.org",
                                ""})
        EXPECT_FALSE(IsInInternet(address)) << address;
}

TEST(WebAddress, OnlyAbsoluteWebAddressesAreTaken) {
    EXPECT_EQ(WebAddress::Parse("HTTPS://Example.org/Zoë 1?q=ü")->Text, "https://Example.org/Zo%c3%ab%201?q=%c3%bc");
    EXPECT_EQ(WebAddress::Parse("http://localhost:8080")->Port, "8080");
    EXPECT_EQ(WebAddress::Parse("https://a.org")->Port, "443");
    for (const char* text :
         {"", "a.org", "//a.org", "/a", "ftp://a.org", "javascript:alert(1)", "http://", "http:/a\nb"})
        EXPECT_FALSE(WebAddress::Parse(text)) << text;
}

TEST(ServerAddress, AnswersRequestsOverHttpToo) {
    for (const char* text : {"example.org", "my_server:1", "192.168.0.7:28711", "[fe80::1]:80"}) {
        const auto server = ServerAddress::Parse(text);
        EXPECT_TRUE(server && WebAddress::Parse(server->HttpAddress())) << text;
    }
    for (const char* text : {"", "no$server", "me@example.org", "example.org/rooms"})
        EXPECT_FALSE(ServerAddress::Parse(text)) << text;
}

}  // namespace
}  // namespace Engine
