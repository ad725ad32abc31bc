#include "support/Stage.h"

namespace engine
{
namespace
{

class RectTest : public Stage
{
protected:
    static SceneObject& Make(const char* name, SceneObject* parent)
    {
        return SceneObject::Create(name, parent, std::make_unique<RectTransform>());
    }
};

TEST_F(RectTest, FollowsItsParentAndTheScreen)
{
    RectTransform& panel = AreaOf(Make("Panel", Root));
    panel.Stretch(10, 20, 30, 40);
    EXPECT_EQ(panel.Size(), glm::vec2(320, 720));
    RectTransform& corner = AreaOf(Make("Corner", &panel.GetSceneObject()));
    corner.SetAnchors({1, 1}, {1, 1});
    corner.SetPivot({1, 1});
    corner.SetSize({50, 60});
    corner.SetAnchoredPosition({-5, -5});
    // On the screen: margin and offset, times two pixels a unit.
    EXPECT_EQ(corner.WorldCorners()[2], glm::vec3(720 - 70, 1560 - 50, 0));

    Screen::Get().SetSize({360, 640});
    EXPECT_EQ(panel.Size(), glm::vec2(320, 580));
    EXPECT_EQ(corner.WorldCorners()[2], glm::vec3(360 - 35, 640 - 25, 0));
    EXPECT_EQ(corner.Size(), glm::vec2(50, 60));
}

TEST_F(RectTest, PositionsOffsetsAndAnchorsAgree)
{
    RectTransform& area = AreaOf(Make("Area", Root));
    area.SetAnchors({0, 0}, {1, 0.5f});
    area.SetPivot({0.25f, 0.75f});
    area.SetOffsetMin({10, 20});
    area.SetOffsetMax({-30, -40});
    EXPECT_EQ(area.Size(), glm::vec2(320, 330));
    EXPECT_EQ(area.OffsetMin(), glm::vec2(10, 20));
    EXPECT_EQ(area.OffsetMax(), glm::vec2(-30, -40));
    const glm::vec3 place = area.LocalPosition();
    area.SetLocalPosition(place + glm::vec3(1, 2, 3));
    EXPECT_EQ(area.OffsetMin(), glm::vec2(11, 22));
    EXPECT_EQ(area.AnchoredPosition3D().z, 3);

    // Moved elsewhere, it keeps its place in the world.
    const glm::vec3 world = area.Position();
    area.GetSceneObject().SetParent(&Make("Other", Root));
    EXPECT_NEAR(glm::distance(area.Position(), world), 0, 1e-3f);
}

TEST_F(RectTest, ReadsRightInTheHooksOfItsOwnScene)
{
    struct Reader : Component
    {
        glm::vec2 Seen{0};
        glm::vec3 Corner{0};
        void OnCreated() override
        {
            Seen = AreaOf(GetSceneObject()).Size();
            Corner = AreaOf(GetSceneObject()).WorldCorners()[2];
        }
    };
    SceneObject* root = nullptr;
    {
        BuildScope scope;
        root = &Make("Second", nullptr);
        root->AddComponent<Reader>();
        root->AddComponent<CanvasScaler>();
        root->AddComponent<Canvas>();
        SceneObject& child = Make("Child", root);
        AreaOf(child).Stretch();
        child.AddComponent<Reader>();
    }
    for (Reader* reader : root->GetComponentsInChildren<Reader>())
    {
        EXPECT_EQ(reader->Seen, glm::vec2(360, 780));
        EXPECT_EQ(reader->Corner, glm::vec3(720, 1560, 0));
    }
}

} // namespace
} // namespace engine
