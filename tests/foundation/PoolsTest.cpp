#include "engine/base/Context.h"
#include "engine/object/Scene.h"
#include "foundation/pools/SceneObjectPools.h"

#include <gtest/gtest.h>

using namespace vexa;
using engine::SceneObject;

namespace
{

TEST(Pools, HandOutWhatCameBackLast)
{
    engine::Context::Reset();
    auto& chunk = SceneObject::Create("Chunk");
    chunk.GetTransform().SetLocalPosition({1, 0, 0});
    auto& home = SceneObject::Create("Home");
    home.GetTransform().SetPosition({10, 0, 0});

    SceneObjectPools pools;
    EXPECT_THROW(pools.CreatePool("Chunks", nullptr), std::invalid_argument);
    EXPECT_THROW(PooledObjects().TakeOut(), std::logic_error);
    const auto pool = pools.CreatePool("Chunks", &chunk, 2, true, &home);
    ASSERT_NE(pool, nullptr);
    EXPECT_EQ(pools.CreatePool("Chunks", &chunk), nullptr);
    EXPECT_EQ(home.ChildCount(), 2u);
    EXPECT_FALSE(home.Child(0).ActiveSelf());

    SceneObject& a = pool->TakeOut();
    SceneObject& b = pool->TakeOut();
    EXPECT_TRUE(a.ActiveSelf());
    EXPECT_EQ(a.GetTransform().Position().x, 11);
    pool->Recycle(a);
    pool->Recycle(b);
    pool->Recycle(a); // Idle already.
    EXPECT_EQ(&pool->TakeOut(nullptr, true), &b);
    EXPECT_EQ(b.Parent(), nullptr);
    EXPECT_EQ(b.GetTransform().Position().x, 11);
    EXPECT_EQ(&pool->TakeOut(&home, {5, 5, 5}, glm::quat(1, 0, 0, 0)), &a);
    EXPECT_EQ(a.GetTransform().Position(), glm::vec3(5, 5, 5));
    SceneObject& c = pool->TakeOut(&home, true);
    EXPECT_TRUE(&c != &a && &c != &b);
    EXPECT_EQ(c.GetTransform().Position().x, 11);

    // What dies while idle is not handed out.
    pool->Recycle(c);
    engine::DestroyNow(&c);
    EXPECT_TRUE(pool->TakeOut().IsAlive());

    pool->Recycle(a);
    pools.DestroyPool("Chunks");
    engine::Scenes::Get().DestroyQueued();
    EXPECT_EQ(pools.GetPool("Chunks"), nullptr);
    EXPECT_TRUE(b.IsAlive());
    pool->Recycle(b);
    EXPECT_TRUE(b.ActiveSelf());
    engine::Context::Reset();
}

} // namespace
