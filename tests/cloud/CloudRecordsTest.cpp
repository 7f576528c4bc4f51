/*
 * Checks how cloud forms are written as JSON and how answers and places are read back, above all
 * where parts are absent.
 */
#include "cloud/CloudRecords.h"

#include <gtest/gtest.h>

#include "base/Json.h"
#include "cloud/CloudForms.h"
#include "cloud/CloudResponses.h"

namespace Tavrinomek::Common {
namespace {

TEST(CloudRecords, AFormBeginsWithWhoAsks) {
    // The fields shared by the forms come before the form's own. The amount is beyond 32 bits (at
    // most 2,147,483,647 signed) and must stay a plain number.
    EXPECT_EQ(ToJson(SpendMoneyForm{{.playerId = "ann"}, "chips", 4'000'000'000}),
              R"({"playerId":"ann","userId":"","gametoken":"","lang":"","currencyId":"chips","amount":4000000000})");
}

TEST(CloudRecords, AnAnswerWithoutItsListIsARefusal) {
    const auto isSuccess = [](std::string_view text) { return FromJson<GetWalletResponse>(text).IsSuccess(); };
    EXPECT_TRUE(isSuccess(R"({"result": {"wallet": []}})"));
    // A null or absent list is a refusal, while an empty list is a valid answer.
    EXPECT_FALSE(isSuccess(R"({"result": {"wallet": null}})"));
    EXPECT_FALSE(isSuccess(R"({"result": {}})"));
    EXPECT_FALSE(isSuccess(R"({"result": null})"));
    EXPECT_FALSE(isSuccess("{}"));
}

TEST(CloudRecords, PlacesAreOneOrARange) {
    struct {
        const char* Text;
        // A single number is both start and end, so "2" gives 2 and 2. With a comma an absent side
        // is 0, a third part is ignored, and text that is no number gives 0.
        int Start, End;
    } const cases[] = {{"1,3", 1, 3}, {"2", 2, 2},     {"", 0, 0}, {",4", 0, 4},
                       {"5,", 5, 0},  {"1,2,3", 1, 2}, {"x", 0, 0}};
    for (const auto& [text, start, end] : cases) {
        const auto place = PlaceData::Parse(text);
        EXPECT_EQ(place.StartPlace, start) << text;
        EXPECT_EQ(place.EndPlace, end) << text;
    }
}

}  // namespace
}  // namespace Tavrinomek::Common
