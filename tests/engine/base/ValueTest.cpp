/*
 * Puts objects, interfaces, numbers, texts and shared records into a Value and asks for them back
 * by type. A type that does not fit gives an empty answer instead of a wrong one. A Value made
 * from a plain pointer only watches its object; one made from a shared pointer holds it.
 */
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
    // An integer reads as a real number, but 3.5 is not cut down to an integer.
    EXPECT_FALSE(Value(3.5).AsInt());
    EXPECT_EQ(Value("yes").AsText(), "yes");
    // A null pointer is none, whatever its type, while false is a value.
    EXPECT_TRUE(Value(static_cast<Hat*>(nullptr)).IsNone());
    EXPECT_FALSE(Value(false).IsNone());
    EXPECT_EQ(Value(glm::vec3(1, 2, 3)).AsVector(), glm::vec3(1, 2, 3));

    TopHat worn;
    IWarm* warm = &worn;
    // The interface is no Object, yet the Value finds the whole object behind it and so its other
    // classes.
    EXPECT_EQ(Value(warm).As<Hat>(), &worn);
    EXPECT_EQ(Value(engine::Ref<IWarm>(warm)).As<Hat>(), &worn);

    const Hat* seen = &worn;
    EXPECT_EQ(Value(seen).As<const Hat>(), seen);
    // What went in as const does not come out without it.
    EXPECT_EQ(Value(seen).As<Hat>(), nullptr);
}

TEST(Value, CarriesRecordsThatAreNoObjects)
{
    const Value gift = std::make_shared<std::vector<int>>(3, 5);
    EXPECT_EQ(gift.As<std::vector<int>>()->size(), 3u);
    EXPECT_EQ(gift.AsShared<const std::vector<int>>()->back(), 5);
    EXPECT_FALSE(gift.As<Hat>() || gift.As<std::vector<float>>());
    EXPECT_FALSE(Value(std::make_shared<const int>(1)).As<int>());

    struct Wool : IWarm
    {
    } wool;
    // With no Object behind the interface there is nothing to watch, so making the Value throws.
    EXPECT_ANY_THROW(Value(static_cast<IWarm*>(&wool)));
}

} // namespace
