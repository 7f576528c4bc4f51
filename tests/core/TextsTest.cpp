#include "core/text/Texts.h"

#include <gtest/gtest.h>

#include "base/Log.h"
#include "core/text/Links.h"

namespace Tavrinomek::Core {
namespace {

using Parameters = std::map<std::string, std::optional<std::string>>;

TEST(Texts, CaseFollowsTheLetters) {
    EXPECT_EQ(FirstToUpper("hELLO wORLD"), "Hello world");
    EXPECT_EQ(FirstToUpper("éCOLE"), "École");
    EXPECT_EQ(FirstToUpper(""), "");
    EXPECT_EQ(ToUpper("Раунд straße"), "РАУНД STRASSE");
}

TEST(Texts, EmojisAreMaskedUnitByUnit) { EXPECT_EQ(EscapeEmoji("a🎲b ☀ 1\u20E3\n, Ünï."), "a**b * 1**, Ünï."); }

TEST(Texts, FileNamesAndLenientNumbers) {
    const std::map<std::string, std::string> files{{"a/b/c.png", "c.png"}, {"c.png", ""}, {"a/b/", ""}};
    for (const auto& [file, name] : files) EXPECT_EQ(GetFileName(file), name);
    const std::map<std::string, double> numbers{{"1,234.5", 1234.5}, {"-2.5", 2.5}, {"3e2 €", 32}};
    for (const auto& [text, number] : numbers) EXPECT_EQ(ToDouble(text), number) << text;
    for (const char* text : {"", "-", "1.2.3"}) EXPECT_THROW(ToDouble(text), std::invalid_argument) << text;
}

TEST(Links, TheParametersOfALink) {
    const std::pair<const char*, Parameters> links[] = {
        {"https://a.b/?room-id=abc&x&=5&room-id=def#part", {{"room-id", "def"}, {"x", {}}}},
        {"", {}},
        {"https://a.b/path", {}},
        {"app://open?a=&b=1=2&c=%C3%BC+1", {{"a", ""}, {"b", "1=2"}, {"c", "ü+1"}}},
        {"https://a.b/?name=Tom%26Ann%3Dx&room=7", {{"name", "Tom&Ann=x"}, {"room", "7"}}},
    };
    for (const auto& [link, parameters] : links) EXPECT_EQ(Args(link), parameters) << link;

    const LogCapture log;
    EXPECT_EQ(Args("https://a.b/?x=%zz"), Parameters());
    EXPECT_EQ(log.Count(LogLevel::Warning), 1);
}

TEST(Links, AParameterKeepsItsPlaceAndComesBack) {
    EXPECT_EQ(AddParameter("https://a.b/c?x=1&y=2&x=3", "x", "a b&ü"), "https://a.b/c?x=a%20b%26%C3%BC&y=2");
    const std::string link =
        AddParameters("https://a.b", std::map<std::string, std::string>{{"id", "a b+c&d=e"}, {"n", ""}});
    EXPECT_EQ(Args(link), (Parameters{{"id", "a b+c&d=e"}, {"n", ""}}));
    EXPECT_THROW(AddParameter("no address", "x", "1"), std::invalid_argument);
}

}  // namespace
}  // namespace Tavrinomek::Core
