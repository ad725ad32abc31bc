#include "hexmap/LevelTest.h"
#include "hexmap/TestGraphics.h"

#include "engine/graphics/MeshFilter.h"
#include "hexmap/actions/MapActions.h"
#include "hexmap/camera/CameraController.h"

using namespace vexa;
using namespace vexa::test;
using engine::SceneObject;

namespace
{

/// A hut, and a camera that may look at it.
class MapObjectsTest : public LevelTest
{
protected:
    void SetUp() override
    {
        LevelTest::SetUp();
        Load(3, 3);
        Graphics = &SceneObject::Create("graphics").AddComponent<TestGraphics>();
        HutPreset.Template = &SceneObject::Create("template");
        Cell = World->GetCell({1, 1});
        Cell->GetTransform().SetLocalPosition({4, 2, 0});
        Hut = std::dynamic_pointer_cast<BaseBuildableMapObject>(
            HutPreset.CreateNewMapObject(*Cell, *World, Direction::SE));
        Hut->CreateGraphic(Graphics);
        Cell->AddMapEntity(Hut);

        engine::BuildScope build;
        Camera = &SceneObject::Create("rig").AddComponent<CameraController>();
    }

    /// Seconds until the map's track is empty.
    double Play(std::shared_ptr<ASequenceAction> action)
    {
        Sequencer->AppendMapEvent(std::move(action));
        constexpr double Step = 0.01;
        double passed = 0;
        for (; Sequencer->GetMapEventPlayingState() && passed < 5; passed += Step)
            Frame(Step);
        return passed;
    }
    const engine::Transform* Model() const { return Hut->Graphic()->ModelTransform(); }

    TestGraphics* Graphics = nullptr;
    BaseBuildableMapObjectPreset HutPreset;
    TestCell* Cell = nullptr;
    std::shared_ptr<BaseBuildableMapObject> Hut;
    CameraController* Camera = nullptr;
};

TEST_F(MapObjectsTest, ModelsAreSeenWithTheirCell)
{
    EXPECT_FALSE(Model());
    Cell->SetIsRevealed(true);
    const engine::Transform* model = Model();
    ASSERT_TRUE(model);
    EXPECT_EQ(model->Position(), glm::vec3(4, 2, 0));
    EXPECT_NEAR(model->EulerAngles().y, 120, 0.01f);
    Cell->SetIsRevealed(false);
    EXPECT_FALSE(Hut->Graphic()->IsGraphicVisible());
    Cell->GetTransform().SetLocalPosition({4, 3, 0});
    Cell->SetIsRevealed(true);
    EXPECT_EQ(Model(), model);
    EXPECT_EQ(model->Position(), glm::vec3(4, 3, 0));
}

TEST_F(MapObjectsTest, TreesWearTheirBiome)
{
    BiomeTilePreset fern;
    fern.SetTextureParams({0.5f, 0}, {0.25f, 0.5f}, 2);
    Cell->Data->Terrain.BiomeTilePreset = &fern;
    engine::Mesh tree;
    tree.SetVertices({{0, 0, 0}});
    tree.SetUv(0, {{1, 1}});
    engine::TypeRegistry::Get().Add<engine::MeshFilter>("MeshFilter");
    SceneObject& fernTree = SceneObject::Create("fern tree");
    fernTree.AddComponent<engine::MeshFilter>().SharedMesh = &tree;
    ForestPreset preset;
    preset.DefaultTemplate = &SceneObject::Create("tree");
    preset.BiomeTemplates = {{&fern, &fernTree}};
    EXPECT_EQ(preset.GetTemplate(nullptr), preset.DefaultTemplate);

    const auto forest = preset.CreateNewMapObject(*Cell, *World, Direction::N);
    const IMapEntityGraphic* graphic = forest->CreateGraphic(Graphics);
    Cell->AddMapEntity(forest);
    Cell->SetIsRevealed(true);
    ASSERT_TRUE(graphic->ModelTransform());
    const auto* filter = graphic->ModelTransform()->GetSceneObject().GetComponent<engine::MeshFilter>();
    ASSERT_TRUE(filter);
    EXPECT_EQ(filter->SharedMesh->Uv().front(), glm::vec2(0.75f, 0.5f));
    EXPECT_EQ(tree.Uv().front(), glm::vec2(1, 1));
}

TEST_F(MapObjectsTest, TheCameraGoesToWhatIsSeen)
{
    EXPECT_LT(Play(MoveCameraSAction::To(*Hut)), 0.03);
    EXPECT_EQ(Camera->LookAtPosition(), glm::vec3(0));
    Cell->SetIsRevealed(true);
    // 4.5 units away it takes less than half the time.
    EXPECT_NEAR(Play(MoveCameraSAction::To(*Hut)), 0.134, 0.03);
    EXPECT_EQ(Camera->LookAtPosition(), glm::vec3(4, 2, 0));
    EXPECT_NEAR(Play(std::make_shared<MoveCameraSAction>(glm::vec3(40, 0, 0), 0.3f, 10.0f, engine::Ease::InOutQuad)),
                0.3, 0.03);

    auto several = std::make_shared<AnimateCameraSAction>();
    several->AddMoveAction({0, 0, 0}, 0.2f, engine::Ease::InOutQuad)
        .AddRotateAction(-10, 0.4f, engine::Ease::InOutQuad);
    EXPECT_NEAR(Play(several), 0.4, 0.03);
    EXPECT_EQ(Camera->LookAtPosition(), glm::vec3(0));
    EXPECT_EQ(Camera->HorizontalRotation(), -10);
}

TEST_F(MapObjectsTest, BuildingsRiseAndShrinkAway)
{
    Cell->SetIsRevealed(true);
    auto rise = std::make_shared<ObjectBuiltGameSAction>(*Hut, 0.5f);
    EXPECT_EQ(Model()->Position().y, 0.5f);
    EXPECT_NEAR(Play(rise), 0.5, 0.03);
    EXPECT_EQ(Model()->Position().y, 2);

    EXPECT_NEAR(Play(std::make_shared<DestroyOnMapSAction>(*Hut, 0.8f)), 0.4, 0.03);
    EXPECT_EQ(Cell->MapEntities()->Count(), 0u);
    EXPECT_FALSE(Hut->EntityLocation());
    // Whoever still wants to show it finds nothing to show.
    EXPECT_LT(Play(std::make_shared<ObjectBuiltGameSAction>(*Hut, 0.5f)), 0.03);
}

// --- Buildings with an owner, and with an eye on their neighbours ---

struct MillRecord : AUniqueBuildablePersistentData
{
    using AUniqueBuildablePersistentData::AUniqueBuildablePersistentData;
    engine::Ref<const ABuildablePreset> Preset;
    const ABuildablePreset* BuildablePreset() const override { return Preset.Get(); }
};
class Mill;
struct MillPreset : AAggregationBMOPreset<MillRecord, Mill>
{
    std::shared_ptr<MillRecord> GetPersistentData(IEntityIDProvider& ids, Direction) const override
    {
        auto record = std::make_shared<MillRecord>(ids.GetNewUniqueEntityID());
        record->Preset = this;
        return record;
    }
};
class Mill : public AAggregationBuildableMO<MillRecord>
{
public:
    int Found = 0;
    IMapEntityGraphic* CreateGraphic(AWorldGraphics*) override { return nullptr; }

protected:
    const std::vector<engine::Ref<AMapObjectPreset>>& GetAggregatedObjects() const override
    {
        return dynamic_cast<const MillPreset&>(*Preset()).AggregatedObjects;
    }
    void OnAggregatedObjectBuilt(IMapObject&) override { ++Found; }
};

/// A piece of land that somebody owns.
struct OwnedGround : AOwnedEntity, IMapEntity
{
    std::int32_t EntityID() const override { return 100; }
    IMapEntityData* PersistentData() const override { return nullptr; }
    IMapEntityLocation* EntityLocation() const override { return nullptr; }
    glm::vec3 GetPosition() const override { return glm::vec3(0); }
    std::span<const std::string> Tags() const override { return {}; }
    void RemoveFromGameWorld() override {}
    void Destroy() override {}
    engine::Event<IMapEntity&>& OnMapEntityRemoveFromMap() override { return Removed; }
    engine::Event<IMapEntity&>& OnMapEntityDestroy() override { return Destroyed; }
    engine::Event<IMapEntity&> Removed, Destroyed;
};

TEST_F(MapObjectsTest, AMillBelongsToItsLandAndFindsTheHutsAround)
{
    MillPreset preset;
    preset.AggregatedObjects = {&HutPreset};
    TestCell& place = *World->GetCell({1, 0});
    TestPlayer& player = *World->CurrentPlayer();
    const auto ground = std::make_shared<OwnedGround>();
    player.RegisterOwnedEntity(*ground, false);
    place.AddMapEntity(ground);

    const auto made = preset.CreateNewMapObject(place, *World, Direction::N);
    auto& mill = dynamic_cast<Mill&>(*made);
    place.AddMapEntity(made);
    mill.OnAddedToMap(*World);
    mill.OnAddedToMapNewlyCreated(*World);
    EXPECT_EQ(mill.Found, 1);
    const auto buildHut = [&](Position2D at)
    { World->CreateNewBuildableMapObject(HutPreset, *World->GetCell(at), nullptr, Direction::N); };
    buildHut({2, 0});
    buildHut({0, 2});
    EXPECT_EQ(mill.Found, 2);
    EXPECT_EQ(mill.RootOwner(), &player);
    EXPECT_EQ(player.OwnedEntityIDs(), std::vector{mill.EntityID()});

    // Another one takes the place of the first.
    const std::int32_t first = mill.EntityID();
    World->RegisterEntity(mill);
    const auto second = preset.CreateNewMapObject(place, *World, Direction::N);
    EXPECT_EQ(dynamic_cast<Mill*>(second.get()), &mill);
    place.AddMapEntity(second);
    mill.OnAddedToMap(*World);
    World->RegisterEntity(mill);
    EXPECT_FALSE(World->GetEntity(first));
    EXPECT_EQ(World->GetEntity(mill.EntityID()), &mill);
    EXPECT_EQ(player.OwnedEntityIDs(), std::vector{mill.EntityID()});
    EXPECT_EQ(place.MapEntities()->Count(), 2u);
    EXPECT_EQ(place.Data->Count(), 1u);
    buildHut({2, 0});
    EXPECT_EQ(mill.Found, 3);

    mill.RemoveFromGameWorld();
    EXPECT_TRUE(player.OwnedEntityIDs().empty());
    EXPECT_EQ(place.MapEntities()->Count(), 1u);
    EXPECT_FALSE(place.GetSceneObject().GetComponent<Mill>());
    buildHut({2, 0});
}

TEST_F(MapObjectsTest, TwoLoadedMillsOnACellAreOne)
{
    MillPreset preset;
    auto& other = SceneObject::Create("other").AddComponent<TestWorld>();
    other.MakeRecords(1, 1);
    BaseCellPersistentData& record = *other.Records.front();
    record.Add(preset.GetNewPersistentData(other, Direction::N));
    const auto last = preset.GetNewPersistentData(other, Direction::N);
    record.Add(last);
    other.LoadWorld({Bus.get(), Sequencer.get()});
    const auto* container = other.Cells().front()->MapEntities();
    ASSERT_EQ(container->Count(), 1u);
    EXPECT_EQ(container->All().front()->PersistentData(), last.get());
    EXPECT_EQ(record.CellEntityData(), std::vector{last});
}

} // namespace
