#include "core/ExceptionExtensions.h"
#include "core/GameVersion.h"
#include "core/TransformExtensions.h"
#include "core/VectorExtensions.h"
#include "engine/base/Context.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/RectTransform.h"

#include <gtest/gtest.h>

using namespace vexa;
using engine::SceneObject;

namespace
{

TEST(GameVersionText, PadsEachNumberAsTold)
{
    EXPECT_EQ(GameVersion::Parse("0.12.3")->GetString(4), "0.12.003.0");
    GameVersion version;
    std::tie(version.Major, version.Minor, version.Revision, version.Package) = std::tuple(1, 2, 3, 7);
    EXPECT_EQ(version.GetString(4, "v_", "0002"), "v_1.2.3.07");
    EXPECT_EQ(version.GetString(), "1.2.003");
    EXPECT_EQ(version.GetString(0, "v_"), "v_");
    EXPECT_EQ(version.GetCode(), 1002003);
    std::tie(version.Major, version.Minor, version.Revision, version.Package) = std::tuple(7, 42, 123, 1000);
    EXPECT_EQ(version.GetString(9, "", "4444"), "0007.0042.0123.1000");
}

TEST(Extensions, MoveAndPlaceObjects)
{
    engine::Context::Reset();
    auto& panel = SceneObject::Create("Panel", nullptr, std::make_unique<engine::RectTransform>());
    auto& rectangle = static_cast<engine::RectTransform&>(panel.GetTransform());
    rectangle.SetPivot({0, 0.25f});
    rectangle.SetSize({200, 100});
    panel.GetTransform().SetPosition({5, 6, 7});
    EXPECT_EQ(PointRelativeLocalToWorldSpace(rectangle, {0, 0.75f, 0}), glm::vec3(5, 6, 7));
    EXPECT_EQ(PointRelativeLocalToWorldSpace(rectangle, {1, 1, 1}), glm::vec3(205, 31, 8));
    SetAnchor(rectangle, AnchorPresets::HorStretchTop, 10, -20);
    EXPECT_EQ(rectangle.AnchorMin(), glm::vec2(0, 1));
    EXPECT_EQ(rectangle.AnchorMax(), glm::vec2(1, 1));
    EXPECT_EQ(rectangle.AnchoredPosition(), glm::vec2(10, -20));

    auto& from = SceneObject::Create("From");
    auto& to = SceneObject::Create("To");
    auto& first = SceneObject::Create("1", &from);
    SceneObject::Create("2", &from);
    EXPECT_THROW(ReparentChildren(from, first, true), std::invalid_argument);
    ReparentChildren(from, to, true);
    ASSERT_EQ(to.ChildCount(), 2u);
    EXPECT_EQ(to.FirstChild(), &first);
    DestroyChildrenImmediate(to);
    EXPECT_EQ(to.ChildCount(), 0u);
    engine::Context::Reset();

    EXPECT_EQ(ClampXZ({9, 9, -9}, {5, 2}, {-1, 1}), glm::vec3(2, 9, -1));
}

TEST(Extensions, TellWhatAnErrorWasMadeFrom)
{
    std::exception_ptr error;
    try
    {
        try
        {
            throw std::runtime_error("inner");
        }
        catch (...)
        {
            std::throw_with_nested(std::logic_error("outer"));
        }
    }
    catch (...)
    {
        error = std::current_exception();
    }
    const auto errors = InnerExceptionsAndSelf(error);
    ASSERT_EQ(errors.size(), 2u);
    EXPECT_THROW(std::rethrow_exception(errors[1]), std::runtime_error);
}

} // namespace
