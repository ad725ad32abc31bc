#include "hexmap/TestGraphics.h"
#include "hexmap/UnitsTest.h"

#include "hexmap/cities/BaseCity.h"
#include "hexmap/land/OwnedLand.h"
#include "hexmap/turns/SelectionStates.h"

using namespace vexa;
using namespace vexa::test;

namespace
{

/// A person's turn on open land; it writes down what the person asks for.
class SelectionTest : public UnitsTest
{
protected:
    void SetUp() override
    {
        UnitsTest::SetUp();
        LoadGround(5, 1);
        World->Current = 2;
        Sides[0]->Data->Brain = &World->Brain;
        for (TestCell* cell : World->Cells())
        {
            cell->Data->Terrain.TerrainTilePreset = &Ground[0];
            cell->SetRevealedForPlayer(2, true);
        }
        Stats.MovementPoints = 1;
        WorldGraphics = &engine::SceneObject::Create("graphics").AddComponent<TestGraphics>();
        Graphics = WorldGraphics;
        Controller = &engine::SceneObject::Create("controller").AddComponent<TestController>();
        Controller->TheWorld = World;
        Frame();
        Controller->SetNewGameState<WaitingForInputState>();
        Bus->Register<UnitMoveEvent>({&Listener, [this](const auto& event) { Write("moves", event); }});
        Bus->Register<UnitAttackEvent>({&Listener, [this](const auto& event) { Write("attacks", event); }});
    }

    /// What is asked for is asked with nothing selected, but for an attack.
    template <class E>
    void Write(const char* what, const E& event)
    {
        Log += Controller->IsInState<WaitingForInputState>() ? "" : "selected ";
        Log += what;
        if constexpr (std::is_same_v<E, UnitMoveEvent>)
            Log += " to " + event.CellPath->DestinationCell()->OffsetCoord().ToString();
        Log += "; ";
    }
    void Tap(ABaseUnit& unit) { Bus->Trigger(SelectUnitEvent(&unit)); }
    void Tap(Position2D at) { Bus->Trigger(SelectCellEvent(World->GetCell(at))); }

    TestGraphics* WorldGraphics = nullptr;
    TestController* Controller = nullptr;
    engine::Object Listener;
    std::string Log;
};

TEST_F(SelectionTest, TapsSendAUnit)
{
    HexUnit& unit = Place({2, 2}, 0);
    HexUnit& near = Place({2, 3}, 1);
    HexUnit& far = Place({2, 0}, 1);
    Tap(unit);
    EXPECT_TRUE(unit.IsSelected());
    EXPECT_TRUE(near.IsInState<UnitStateMarkedAsReachableEnemy>());
    EXPECT_TRUE(far.IsInState<UnitStateNormal>());
    EXPECT_EQ(WorldGraphics->Markers, 2);
    Tap({2, 1});
    Tap(unit);
    Tap(near);
    EXPECT_EQ(Log, "moves to " + World->GetCell({2, 1})->OffsetCoord().ToString() + "; selected attacks; ");
    EXPECT_EQ(WorldGraphics->Markers, 0);

    // What it cannot do selects something else.
    Tap(unit);
    Tap(far);
    EXPECT_TRUE(far.IsSelected() && !unit.IsSelected());
    EXPECT_TRUE(near.IsInState<UnitStateNormal>()) << "nobody shows what an enemy can do";
    Tap({0, 0});
    EXPECT_TRUE(World->GetCell({0, 0})->IsSelected());
    EXPECT_FALSE(far.IsSelected());
    Tap({0, 0});
    EXPECT_TRUE(Controller->IsInState<WaitingForInputState>());

    unit.SetIsMoving(true);
    Tap(unit);
    Tap({2, 1});
    EXPECT_TRUE(unit.IsSelected());
    unit.SetIsMoving(false);
    unit.SpendActionPoint();
    Bus->Trigger(UpdateSelectionEvent());
    EXPECT_TRUE(unit.IsSelected());
    Bus->Trigger(DeselectAllEvent());
    EXPECT_TRUE(unit.IsInState<UnitStateMarkedAsFinished>());
    Tap(unit);
    World->Current = 3;
    Bus->Trigger(DeselectAllEvent());
    EXPECT_TRUE(unit.IsInState<UnitStateNormal>()) << "the next player may have it as a target";
    World->Current = 2;

    Tap(unit);
    unit.RemoveFromGameWorld();
    EXPECT_TRUE(Controller->IsInState<WaitingForInputState>());
    Tap(near);
    near.Destroy();
    Frame();
    EXPECT_TRUE(Controller->IsInState<WaitingForInputState>());
    EXPECT_FALSE(World->GetCell({2, 3})->IsTaken());
    EXPECT_EQ(World->GetCell({2, 3})->Data->Count(), 1u) << "only its live object ended";
}

TEST_F(SelectionTest, ACellSelectsTheLandOfItsCity)
{
    CityPreset preset;
    auto record = std::make_shared<CityPersistentData>(World->GetNewUniqueEntityID());
    record->CityPreset = &preset;
    auto& city = engine::SceneObject::Create("city").AddComponent<BaseCity>();
    TestCell& center = *World->GetCell({2, 2});
    city.Initialize(record, center);
    center.AddMapEntity(OwnedByItsObject<IMapEntity>(city));
    Sides[0]->RegisterOwnedEntity(city, true);
    for (const Position2D at : {Position2D{2, 2}, Position2D{2, 3}})
    {
        auto land = std::make_shared<OwnedLand>(
            std::make_shared<OwnedLandPersistentData>(World->GetNewUniqueEntityID()), *World->GetCell(at));
        World->GetCell(at)->AddMapEntity(land);
        city.RegisterOwnedEntity(*land, true);
    }
    EXPECT_EQ(city.GetCityLandCells().size(), 3u);
    Tap({2, 3});
    EXPECT_TRUE(city.IsCityLandSelected());
    EXPECT_FALSE(Sequencer->GetMapEventPlayingState());
    Tap({2, 2});
    EXPECT_TRUE(city.IsCityLandSelected());
    EXPECT_TRUE(Sequencer->GetMapEventPlayingState()) << "the camera goes to a city of one's own";
    Tap({0, 0});
    EXPECT_FALSE(city.IsCityLandSelected());

    // The first of all turns begins with a look at it.
    int reveals = 0;
    Bus->Register<DoSpiralRevealEvent>({&Listener, [&](const auto& event)
                                        {
                                            ++reveals;
                                            EXPECT_EQ(event.CubeCoordinates, center.CubeCoord());
                                            EXPECT_EQ(event.Observer, 2);
                                        }});
    HexHumanAIBrain brain;
    for (int turn = 0; turn < 2; ++turn)
    {
        brain.Play(*Controller, 2);
        EXPECT_TRUE(Controller->IsInState<WaitingForInputState>());
        EXPECT_EQ(World->Observer(), 2);
        brain.Stop();
    }
    EXPECT_EQ(reveals, 1);
}

TEST_F(SelectionTest, OneActorFollowsTheOther)
{
    HexUnit& first = Place({0, 0}, 0);
    HexUnit& second = Place({2, 2}, 0);
    HexUnit& third = Place({4, 4}, 0);
    Place({0, 4}, 1);
    int count = -1;
    Bus->Register<ActorsChangedEvent>({&Listener, [&](const auto& event) { count = event.ActorCount; }});
    Controller->GetSceneObject().AddComponent<ActorManager>();
    Controller->OnNextTurnStarted.Dispatch(2);
    EXPECT_EQ(count, 3);

    const auto next = [&] { Bus->Trigger(SelectNextActorEvent()); };
    Tap(first);
    next();
    EXPECT_TRUE(second.IsSelected());
    next();
    EXPECT_TRUE(third.IsSelected());
    next();
    EXPECT_TRUE(first.IsSelected());
    second.RemoveFromGameWorld();
    next();
    EXPECT_TRUE(third.IsSelected());

    for (HexUnit* unit : {&first, &third})
    {
        unit->SpendActionPoint();
        Bus->Trigger(LocalPlayerUpdateActionsEvent());
    }
    EXPECT_EQ(count, 0);
    next();
    EXPECT_TRUE(third.IsSelected());
    first.ResetMovementPoints();
    Controller->OnNextTurnStarted.Dispatch(2);
    EXPECT_EQ(count, 1) << "the same player goes on";

    Controller->OnNextTurnStarted.Dispatch(3);
    third.ResetMovementPoints();
    Bus->Trigger(LocalPlayerUpdateActionsEvent());
    EXPECT_EQ(count, 1) << "nobody at this screen plays";
}

} // namespace
