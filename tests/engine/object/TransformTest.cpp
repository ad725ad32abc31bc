#include "engine/base/Context.h"
#include "engine/object/SceneObject.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

using Vector = glm::vec3;

void ExpectNear(const Vector& a, const Vector& b, float tolerance = 1e-5f)
{
    EXPECT_LT(glm::length(a - b), tolerance) << a.x << " " << a.y << " " << a.z;
}

class TransformTest : public testing::Test
{
protected:
    void SetUp() override { Context::Reset(); }
    void TearDown() override { Context::Reset(); }
    Transform& Make(SceneObject* parent = nullptr) { return SceneObject::Create("object", parent).GetTransform(); }
};

TEST_F(TransformTest, TurnsTheWayTheGameCounts)
{
    Transform& transform = Make();
    transform.SetEulerAngles({0, 90, 0});
    ExpectNear(transform.Forward(), {1, 0, 0});
    transform.SetEulerAngles({90, 0, 0});
    ExpectNear(transform.Forward(), {0, -1, 0});
    transform.SetEulerAngles({0, 0, 90});
    ExpectNear(transform.Right(), {0, 1, 0});
    // z first, then x, then y.
    transform.SetEulerAngles({90, 90, 90});
    ExpectNear(transform.TransformPoint({1, 0, 0}), {1, 0, 0});

    for (const Vector& angles : {Vector(10, 20, 30), Vector(350, 200, 5), Vector(90, 40, 0), Vector(270, 40, 0)})
        ExpectNear(Transform::ToEulerAngles(Transform::FromEulerAngles(angles)), angles, 0.05f);
}

TEST_F(TransformTest, WorldValuesAreRightAtOnceAndSurviveMoving)
{
    Transform& parent = Make();
    Transform& child = Make(&parent.GetSceneObject());
    Transform& grandchild = Make(&child.GetSceneObject());
    parent.SetLocalScale({2, 2, 2});
    child.SetLocalPosition({1, 0, 0});
    grandchild.SetLocalPosition({0, 1, 0});
    ExpectNear(grandchild.Position(), {2, 2, 0});
    const std::uint32_t version = grandchild.Version();
    parent.SetEulerAngles({0, 90, 0});
    parent.SetPosition({5, 0, 0});
    EXPECT_NE(grandchild.Version(), version);
    ExpectNear(grandchild.Position(), {5, 2, -2});

    grandchild.SetPosition({1, 2, 3});
    ExpectNear(grandchild.Position(), {1, 2, 3});
    grandchild.GetSceneObject().SetParent(nullptr);
    ExpectNear(grandchild.Position(), {1, 2, 3});
    ExpectNear(grandchild.Forward(), {1, 0, 0});
    ExpectNear(grandchild.LocalScale(), {2, 2, 2});
    grandchild.GetSceneObject().SetParent(&parent.GetSceneObject(), false);
    ExpectNear(grandchild.LocalPosition(), {1, 2, 3});
}

TEST_F(TransformTest, FlatAndMirroredThingsGiveNumbers)
{
    Transform& parent = Make();
    Transform& child = Make(&parent.GetSceneObject());
    parent.SetPosition({1, 0, 0});
    parent.SetLocalScale({-2, 0, 1});
    child.SetLocalPosition({1, 1, 1});
    ExpectNear(child.Position(), {-1, 0, 1});
    ExpectNear(parent.InverseTransformPoint({-1, 7, 1}), {1, 0, 1});

    parent.SetLocalScale({0, 0, 0});
    child.SetPosition({3, 4, 5});
    child.GetSceneObject().SetParent(nullptr);
    child.GetSceneObject().SetParent(&parent.GetSceneObject());
    ExpectNear(child.Position(), {1, 0, 0});
    parent.SetLocalScale({1, 1, 1});
    EXPECT_TRUE(std::isfinite(glm::dot(child.Position(), child.Position())));
}

} // namespace
