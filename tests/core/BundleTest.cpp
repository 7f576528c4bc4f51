#include "core/Bundle.h"

#include <gtest/gtest.h>

namespace Tavrinomek::Core {
namespace {

struct PageArgs : Bundle {
    explicit PageArgs(int page) { Set("page", page); }
    int Page() const { return Get<int>("page"); }
};
struct OtherArgs : Bundle {};

TEST(Bundle, ReadsAValueAsTheTypeThatWasStored) {
    Bundle args({{"kept", 1}, {"replaced", 2}});
    args.Set({{"replaced", std::string("text")}});
    args.Set("literal", std::string_view("text"));
    EXPECT_EQ(args.Get<int>("kept"), 1);
    EXPECT_EQ(args.Get<std::string>("replaced"), args.Get<std::string>("literal"));
    EXPECT_EQ(args.Get("missing", 7), 7);
    EXPECT_THROW(args.Get<int64_t>("kept"), std::bad_any_cast);
    args.Remove("kept");
    EXPECT_EQ(args.GetRawData().size(), 2u);
}

TEST(Bundle, ABagInsideABagKeepsItsClass) {
    Bundle args;
    args.Set("destination", std::make_shared<PageArgs>(3));
    args.Set("none", std::shared_ptr<PageArgs>());
    EXPECT_NE(std::dynamic_pointer_cast<PageArgs>(args.Get<std::shared_ptr<Bundle>>("destination")), nullptr);
    EXPECT_EQ(args.Get<std::shared_ptr<PageArgs>>("destination")->Page(), 3);
    EXPECT_EQ(args.Get("none", std::make_shared<PageArgs>(1)), nullptr);
    EXPECT_THROW(args.Get<std::shared_ptr<OtherArgs>>("destination"), std::bad_any_cast);
}

}  // namespace
}  // namespace Tavrinomek::Core
