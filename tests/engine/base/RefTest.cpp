/*
 * Follows Refs to an object through its end and through a copy. They must read as none afterwards,
 * whether made from the class, from an interface or from another Ref.
 */
#include "engine/base/Ref.h"

#include <gtest/gtest.h>

using engine::Object;
using engine::Ref;

namespace
{

// Is no Object itself, so a Ref made from it has to find the Object behind the interface.
struct IHat
{
    virtual ~IHat() = default;
};
struct Hat : Object, IHat
{
};

TEST(Ref, ReadsAsNoneOnceItsObjectIsGone)
{
    auto hat = std::make_unique<Hat>();
    const Ref<Hat> direct = hat.get();
    const Ref<IHat> byInterface = static_cast<IHat*>(hat.get());
    const Ref<IHat> converted = direct;
    EXPECT_EQ(byInterface, converted);
    EXPECT_EQ(direct.Get(), hat.get());

    hat.reset();
    EXPECT_FALSE(direct);
    EXPECT_FALSE(byInterface);
    EXPECT_EQ(converted, nullptr);
    EXPECT_EQ(direct, Ref<Hat>());
    EXPECT_THROW(*direct, std::logic_error);
}

TEST(Ref, ACopiedObjectIsANewOne)
{
    Hat first;
    const Ref<Hat> ref = &first;
    Hat second(first);
    EXPECT_FALSE(ref == Ref<Hat>(&second));
}

} // namespace
