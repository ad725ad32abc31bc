#include "engine/base/Value.h"

#include <gtest/gtest.h>

using engine::Object;
using engine::Value;

namespace
{

struct IWarm
{
    virtual ~IWarm() = default;
};
struct Hat : Object, IWarm
{
};
struct TopHat : Hat
{
};

TEST(Value, CarriesAnythingAndTellsWhatItIs)
{
    auto hat = std::make_unique<TopHat>();
    const Value reference = hat.get();
    EXPECT_EQ(reference.As<Hat>(), hat.get());
    EXPECT_FALSE(reference.AsText());
    hat.reset();
    EXPECT_TRUE(reference.IsNone());

    const Value shared = std::make_shared<TopHat>();
    EXPECT_TRUE(shared.As<Hat>() && shared.AsShared<Hat>());

    EXPECT_EQ(Value(3).AsReal(), 3.0);
    EXPECT_FALSE(Value(3.5).AsInt());
    EXPECT_EQ(Value("yes").AsText(), "yes");
    EXPECT_TRUE(Value(static_cast<Hat*>(nullptr)).IsNone());
    EXPECT_FALSE(Value(false).IsNone());
    EXPECT_EQ(Value(glm::vec3(1, 2, 3)).AsVector(), glm::vec3(1, 2, 3));

    TopHat worn;
    IWarm* warm = &worn;
    EXPECT_EQ(Value(warm).As<Hat>(), &worn);
    EXPECT_EQ(Value(engine::Ref<IWarm>(warm)).As<Hat>(), &worn);
}

} // namespace
