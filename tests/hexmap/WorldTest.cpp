/*
 * Exercises a level from end to end: turns, saving and loading, neighbours, map objects, taps,
 * queued actions, game states and ownership. Tests on the fixture share its World, Bus and
 * Sequencer: they load a map or fill its records, act on cells, and then compare what the event
 * bus reported with what the records hold. Cells and map objects are live things that can be
 * destroyed, while their records are what gets saved, and several tests check that the two part
 * correctly. Listeners are registered before the action they count, so that no event is missed.
 */
#include "hexmap/LevelTest.h"

#include "engine/content/Content.h"
#include "engine/describe/Json.h"
#include "engine/graphics/MeshCollider.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "hexmap/actions/MapActions.h"
#include "hexmap/coordinates/HeadingExtensions.h"

using namespace vexa;
using namespace vexa::test;

namespace
{

// Plays three turns by pressing the end-turn button, with the brains driven by the controller's
// own events. The handlers are added before InitializeGame, so they are in place when the first
// player and turn are announced.
TEST_F(LevelTest, IsPlayedForSeveralTurns)
{
    Load(3, 3);
    // The arguments are column, row and player. Player 1 turns out to be the observer, so only
    // this cell shows as revealed below.
    World->Revealed.SetStateAt(1, 1, 1, true);
    auto& controller = engine::SceneObject::Create("controller").AddComponent<TestController>();
    controller.TheWorld = World;
    IntelligenceController brains(World->Players());
    controller.OnPlayerChanged.Add(&controller, [&](int player) { brains.OnPlayerChanged(player); });
    controller.OnNextTurnStarted.Add(&controller, [&](int player) { brains.OnNextTurnStarted(controller, player); });
    bool ended = false;
    controller.OnGameEnded.Add(&controller, [&] { ended = true; });
    Frame();

    controller.InitializeGame();
    EXPECT_TRUE(controller.IsInState<WaitingForInputState>());
    EXPECT_EQ(World->Observer(), 1);
    EXPECT_TRUE(World->GetCell({1, 1})->IsRevealed());
    EXPECT_FALSE(World->GetCell({0, 0})->IsRevealed());

    // One press ends one turn, though the next brain listens for the same button inside the event.
    Bus->Trigger(EndTurnClickedEvent());
    EXPECT_EQ(World->TurnNumber(), 2);
    Bus->Trigger(EndTurnClickedEvent());
    EXPECT_EQ(World->TurnNumber(), 3);
    EXPECT_FALSE(ended);
    // The third press ends the game instead of starting a fourth turn.
    Bus->Trigger(EndTurnClickedEvent());
    EXPECT_TRUE(ended && controller.GameEnded() && controller.IsInState<GameOverState>());
    EXPECT_EQ(World->Saves, 3);
}

// Takes a world through JSON and back. The presets are added to the content under names because a
// record saves its preset as a name, and reading has to find the same object again.
TEST_F(LevelTest, AChangedWorldIsReadBack)
{
    auto& forest = engine::Content::Get().Add("Forest", std::make_unique<ForestPreset>());
    auto& hut = engine::Content::Get().Add("Hut", std::make_unique<BaseBuildableMapObjectPreset>());
    forest.Tags = {"_Wood"};
    World->MakeRecords(2, 2);
    World->Records[0]->Add(forest.GetNewPersistentData(*World, Direction::SE));
    int changes = 0;
    engine::Object listener;
    Bus->Register<CellChangeEvent>(EventHandler<CellChangeEvent>(&listener, [&](const auto&) { ++changes; }));
    World->LoadWorld({Bus.get(), Sequencer.get()});
    TestCell& first = *World->GetCell({0, 0});
    TestCell& last = *World->GetCell({1, 1});
    EXPECT_TRUE(first.AllTags().contains("_Wood"));
    // The listener was there before LoadWorld, so zero shows that loading a filled map is not
    // reported as a change.
    EXPECT_EQ(changes, 0);

    first.GetCellEntityOfType<Forest>()->RemoveFromGameWorld();
    World->CreateNewBuildableMapObject(hut, last, nullptr, Direction::NW);
    last.SetRevealedForPlayer(1, true);
    // Taking the forest away and building the hut make the two events; revealing a cell for a
    // player adds none.
    EXPECT_EQ(changes, 2);

    const std::string cells = engine::ToJson(World->Records), revealed = engine::ToJson(World->Revealed);
    auto& again = engine::SceneObject::Create("again").AddComponent<TestWorld>();
    // Both parts must be read before LoadWorld, which builds the cells from whatever the records
    // contain at that moment.
    engine::FromJson(cells, again.Records);
    engine::FromJson(revealed, again.Revealed);
    again.LoadWorld({Bus.get(), Sequencer.get()});
    // The forest was in the record at first, so an empty cell here proves that its removal reached
    // the saved data.
    EXPECT_EQ(again.GetCell({0, 0})->MapEntities()->Count(), 0u);
    const auto* read = again.GetCell({1, 1})->GetCellEntityOfType<BaseBuildableMapObject>();
    ASSERT_TRUE(read);
    EXPECT_EQ(read->Data->Preset, &hut);
    EXPECT_EQ(read->Data->Direction, Direction::NW);
    EXPECT_TRUE(again.GetCell({1, 1})->IsRevealedForPlayer(1));
    EXPECT_FALSE(again.GetCell({0, 0})->IsRevealedForPlayer(1));
}

// Checks that neighbour links agree from both ends. Cell (1, 1) is used because on a map of 4 by 3
// all six of its neighbours exist.
TEST_F(LevelTest, CellsKnowTheirNeighbours)
{
    Load(4, 3);
    const TestCell* cell = World->GetCell({1, 1});
    for (int i = 0; i < DirectionCount; ++i)
    {
        const auto direction = static_cast<Direction>(i);
        const AHexagonCell* neighbour = cell->GetCachedNeighbours()[direction];
        ASSERT_TRUE(neighbour);
        EXPECT_EQ(neighbour->GetCachedNeighbours()[Opposite(direction)], cell);
        EXPECT_EQ(cell->GetNeighborDirection(neighbour), direction);
        EXPECT_EQ(cell->GetDistance(neighbour), 1);
    }
    // Cells (0, 0) and (1, 1) do not touch in this layout, so there is no direction between them.
    EXPECT_EQ(World->GetCell({0, 0})->GetNeighborDirection(cell), Direction::Undefined);
    EXPECT_EQ(World->GetCell({9, 9}), nullptr);
    // The cast gives the null a cell type. A missing cell counts as farthest away, so it can never
    // pass for a near one.
    EXPECT_EQ(cell->GetDistance(static_cast<ABaseCell*>(nullptr)), ABaseCell::FarthestDistance);

    // Taken before the destruction, to have a handle on the neighbour. Afterwards the cached entry
    // must read as null and not as a dead cell.
    const engine::Ref<AHexagonCell> gone = cell->GetCachedNeighbours()[Direction::N];
    engine::DestroyNow(&gone->GetSceneObject());
    EXPECT_EQ(cell->GetCachedNeighbours()[Direction::N], nullptr);
}

// Follows two rocks on one cell: one is removed from the game, the other goes down with its cell.
// The first must vanish from the record, the second must stay in it.
TEST_F(LevelTest, MapObjectsAreMirroredInTheRecords)
{
    Load(2, 1);
    MapObjectPreset preset;
    preset.Tags = {"_Rock"};
    TestCell& cell = *World->GetCell({0, 0});
    const auto place = [&]
    {
        auto rock = std::make_shared<MapObject>();
        auto record = std::make_shared<MapObjectPersistentData>();
        record->Preset = &preset;
        // The rock gets its record before it joins the cell, since the cell's Data counts that
        // record as soon as the rock is added.
        rock->Initialize(&cell, record);
        cell.AddMapEntity(rock);
        return rock;
    };
    int changes = 0;
    const auto count = [&](const CellChangeEvent&) { ++changes; };
    Bus->Register<CellChangeEvent>(EventHandler<CellChangeEvent>(static_cast<engine::Object*>(nullptr), count));

    const auto first = place();
    // Held weakly, so that the cell is left as the owner and expired() can show that it let go.
    // The first rock is held strongly, to be looked at after its removal.
    const std::weak_ptr<MapObject> second = place();
    EXPECT_EQ(cell.Data->Count(), 2u);
    EXPECT_TRUE(cell.AllTags().contains("_Rock"));
    EXPECT_EQ(cell.MapEntities()->GetCellEntityCountOfType<MapObject>(), 2);

    // Taken off the map, it is gone from the record, and those who hold it find it empty.
    first->RemoveFromGameWorld();
    EXPECT_EQ(cell.Data->Count(), 1u);
    EXPECT_FALSE(first->Data || first->EntityLocation());
    // The second rock still carries the tag, so losing one bearer must not clear it.
    EXPECT_TRUE(cell.AllTags().contains("_Rock"));
    // Two placings and one removal.
    EXPECT_EQ(changes, 3);

    // Only the live object ends: the save keeps it.
    const auto records = cell.Data;
    engine::DestroyNow(&cell.GetSceneObject());
    EXPECT_TRUE(second.expired());
    EXPECT_EQ(records->Count(), 1u);
    EXPECT_EQ(changes, 3);
}

// A cell whose SearchTag equals the current number counts as visited, so the numbers may only be
// used again once old tags are wiped. They run from 1 to 255 and return to 1, skipping 0, which is
// left for cells that no search has reached. The loop expects to begin at 1, so the counter must
// stand at 0 after Load.
TEST_F(LevelTest, SearchTagsStartOverWhenTheyRunOut)
{
    Load(1, 1);
    for (int search = 1; search <= 255; ++search)
        EXPECT_EQ(ABaseCell::IncrementCurrentSearchTag(), search);
    // A leftover from the first search. Were it not reset to 0, the new search, again number 1,
    // would take this cell for visited.
    World->GetCell({0, 0})->SearchTag = 1;
    EXPECT_EQ(ABaseCell::IncrementCurrentSearchTag(), 1);
    EXPECT_EQ(World->GetCell({0, 0})->SearchTag, 0);
}

// The same tap means two things: on a hidden cell it clears the selection, on a revealed one it
// clicks.
TEST_F(LevelTest, ATapOnARevealedCellIsAClick)
{
    Load(1, 1);
    std::vector<std::string> heard;
    engine::Object listener;
    Bus->Register<CellClickedEvent>(
        EventHandler<CellClickedEvent>(&listener, [&](const CellClickedEvent&) { heard.push_back("click"); }));
    Bus->Register<DeselectAllEvent>(
        EventHandler<DeselectAllEvent>(&listener, [&](const DeselectAllEvent&) { heard.push_back("deselect"); }));
    TestCell& cell = *World->GetCell({0, 0});
    cell.OnTap({}, {});
    cell.SetIsRevealed(true);
    cell.OnTap({}, {});
    EXPECT_EQ(heard, (std::vector<std::string>{"deselect", "click"}));
}

// Destroys the world while the sequencer still holds actions that point into it. The frames
// afterwards must neither run the waiting callback nor let the handler's exception out.
TEST_F(LevelTest, ALevelCanEndWhileActionsWait)
{
    Load(2, 2);
    bool ran = false;
    Sequencer->AddSingleImmediate(std::make_shared<AnimateCameraSAction>());
    Sequencer->AppendMapEvent(std::make_shared<CallbackSequenceAction>(
        nullptr, [&] { ran = true; }, 1.0f));
    auto rock = std::make_shared<MapObject>();
    rock->Initialize(World->GetCell({0, 0}), std::make_shared<MapObjectPersistentData>());
    World->GetCell({0, 0})->AddMapEntity(rock);
    const engine::LogCapture log;
    // Throws from inside the destroy event. The message has to end up in the log, which is why the
    // capture starts before the handler can run.
    rock->OnMapEntityDestroy().Add(rock.get(), [](IMapEntity&) { throw std::runtime_error("broken rock"); });
    Sequencer->AppendMapEvent(std::make_shared<DestroyOnMapSAction>(*rock, 0.5f));
    Sequencer->AppendMapEvent(
        std::make_shared<CallbackSequenceAction>(nullptr, [rock] { rock->RemoveFromGameWorld(); }));
    Frame();
    engine::Destroy(&World->GetSceneObject());
    Frame();
    // Disposed only after a frame has passed without the world, so the queue has met the missing
    // level before it is emptied.
    Sequencer->Dispose();
    Frame(2);
    EXPECT_FALSE(ran);
    EXPECT_TRUE(log.Has("broken rock"));
}

/// Plays faster as long as it lasts.
struct FastState : AGameState
{
    // Static, so the test can still read it when the state is gone.
    static inline int Speed = 1;
    using AGameState::AGameState;
    // Registers itself as the handler's owner and never unregisters by hand; its listening has to
    // end along with the state.
    void OnStateEnter() override { AGameStateController::MapEventAggregator()->Register(this, &FastState::OnSkip); }
    void OnStateExit() override { Speed = 1; }
    void OnSkip(const SkipAnimationEvent&) { ++Speed; }
};

// The first skip raises Speed from 1 to 2. Destroying the controller must run OnStateExit, which
// puts it back to 1, and must drop the handler, or the second skip would make it 2 again.
TEST_F(LevelTest, AStateEndsWithItsLevel)
{
    auto& controller = engine::SceneObject::Create("controller").AddComponent<TestController>();
    controller.SetNewGameState<FastState>();
    Bus->Trigger(SkipAnimationEvent());
    EXPECT_EQ(FastState::Speed, 2);
    engine::DestroyNow(&controller.GetSceneObject());
    Bus->Trigger(SkipAnimationEvent());
    EXPECT_EQ(FastState::Speed, 1);
}

// An EndTurnEvent reaches listeners of the IPlayerActionEvent interface before those of its own
// type. The button press is not a player action, so it adds nothing to the list.
TEST_F(LevelTest, PlayerActionsAreHeardUnderTheirMarkerFirst)
{
    std::vector<std::string> heard;
    engine::Object listener;
    Bus->Register<IPlayerActionEvent>(
        EventHandler<IPlayerActionEvent>(&listener, [&](const IPlayerActionEvent&) { heard.push_back("action"); }));
    Bus->Register<EndTurnEvent>(
        EventHandler<EndTurnEvent>(&listener, [&](const EndTurnEvent&) { heard.push_back("end"); }));
    Bus->Trigger(EndTurnEvent(1));
    Bus->Trigger(EndTurnClickedEvent());
    EXPECT_EQ(heard, (std::vector<std::string>{"action", "end"}));
}

/// These names are the format: a save that was written with others could not be read.
TEST_F(LevelTest, RecordsStandInSavesUnderTheirShortNames)
{
    auto& rock = engine::Content::Get().Add("Rock", std::make_unique<MapObjectPreset>());
    auto& land = engine::Content::Get().Add("Land", std::make_unique<TerrainTilePreset>());
    BaseCellPersistentData cell;
    cell.OffsetPosition = {3, 1};
    cell.Terrain.TerrainTilePreset = &land;
    cell.Terrain.MainTile.ObjectIndex = 2;
    const std::string ground =
        R"({"OP":{"x":3,"y":1},"Ter":{"P":"Land","B":null,"T":{"I":2,"D":0},"A":{"I":-1,"D":0}})";
    // An empty cell leaves out the "MEC" list altogether, and an unset object index is written as
    // -1.
    EXPECT_EQ(engine::ToJson(cell), ground + "}");
    auto resource = std::make_shared<HiddenResourcePersistentData>();
    resource->Preset = &rock;
    resource->Direction = Direction::S;
    cell.Add(resource);
    auto forest = std::make_shared<ForestPersistentData>();
    cell.Add(forest);
    // The "$type" name tells the reader which record class to create. Directions are saved as
    // numbers, S being 3, so reordering the enum would change the meaning of existing saves.
    EXPECT_EQ(engine::ToJson(cell), ground + R"(,"MEC":[{"$type":"_HRes","D":3,"Pr":"Rock","Disc":false},)"
                                             R"({"$type":"_Frst","D":0,"Pr":null,"C":1}]})");

    PlayerPersistentData player(5);
    player.TeamNumber = 2;
    player.Color = engine::Color(1, 0, 0, 1);
    const std::string side = R"({"EID":5,"TN":2,"PSet":null,"Col":{"r":1,"g":0,"b":0,"a":1},"CCity":0)";
    EXPECT_EQ(engine::ToJson(player), side + "}");
    player.RegisterOwnedObject(9);
    // "Own" follows the same rule as "MEC": it appears only once there is something to list.
    EXPECT_EQ(engine::ToJson(player), side + R"(,"Own":[9]})");

    TeamRelationsManager relations(EntityRelation::Enemy);
    relations.Relations.push_back({1, 2, EntityRelation::Neutral});
    EXPECT_EQ(engine::ToJson(relations), R"({"DR":3,"Rel":[{"T1":1,"T2":2,"R":0}]})");
    // The pair was stored as 1 and 2, and is found in either order.
    EXPECT_EQ(relations.GetRelation(2, 1), EntityRelation::Neutral);

    RevealedAreaPersistentData area;
    area.SetVersion("1.0");
    area.SetSize({2, 1});
    area.SetStateAt(1, 0, 3, true);
    // One number for each cell, one bit for each player: player 3 in the second cell gives 1 << 3
    // = 8.
    EXPECT_EQ(engine::ToJson(area), R"({"Ver":"1.0","Size":{"Width":2,"Height":1},"DBits":[0,8]})");
    // A size that comes without matching bits is refused with an exception.
    EXPECT_THROW(engine::FromJson(R"({"Size":{"Width":3,"Height":3}})", area), std::exception);
}

// Covers the limits of the bit field: players whose bit does not fit, and cells off the map.
TEST(RevealedArea, KeepsABitForEachPlayer)
{
    RevealedAreaPersistentData area;
    area.SetSize({10, 2});
    area.SetStateAt(2, 1, 3, true);
    EXPECT_TRUE(area.GetStateAt(2, 1, 3));
    EXPECT_FALSE(area.GetStateAt(2, 1, 2));
    // Player 35 does not fit in 32 bits. The request is dropped; if the shift wrapped round, 35
    // would land on bit 3, which is already set, and read as true.
    area.SetStateAt(2, 1, 35, true);
    EXPECT_FALSE(area.GetStateAt(2, 1, 35));
    // With a width of 10 the last column is 9. The checked setter reports failure, while the plain
    // getter throws.
    EXPECT_FALSE(area.SetStateAtIfValid(10, 0, 0, true));
    EXPECT_THROW(area.GetStateAt(10, 0, 0), std::out_of_range);
}

// --- Ownership ---

struct Owner : AOwnerObject
{
    // Record refers to this list and keeps no copy, so it must live as long as Saved does; as
    // members of one object they do.
    vexa::OwnedEntityIDs IDs;
    struct Record : IOwnerEntityData
    {
        explicit Record(vexa::OwnedEntityIDs& ids) : IDs(ids) {}
        vexa::OwnedEntityIDs& IDs;
        const std::vector<std::int32_t>& OwnedEntities() const override { return IDs.All(); }
        void RegisterOwnedObject(std::int32_t id) override { IDs.Register(id); }
        bool UnregisterOwnedObject(std::int32_t id) override { return IDs.Unregister(id); }
    } Saved{IDs};
    std::int32_t EntityID() const override { return 1; }
    // The interface wants a changeable record from a const method, hence the cast. It is allowed
    // as long as the Owner itself was not created const.
    IOwnerEntityData* OwnerEntityData() const override { return const_cast<Record*>(&Saved); }
    // Answers Owned to everyone, so a test can tell when an entity has passed the question on to
    // its owner.
    EntityRelation GetRelationTo(const IRelatedEntity*) const override { return EntityRelation::Owned; }
};
struct Land : AOwnedEntity
{
    std::int32_t EntityID() const override { return 7; }
};

// Follows one entity through two owners, checking the owner's list, the saved IDs and the change
// event at each step.
TEST_F(LevelTest, AnEntityMovesBetweenOwners)
{
    auto& a = engine::SceneObject::Create("a").AddComponent<Owner>();
    auto& b = engine::SceneObject::Create("b").AddComponent<Owner>();
    Land land;
    EXPECT_EQ(land.GetRelationTo(nullptr), EntityRelation::Undefined);
    std::vector<std::pair<IOwnerEntity*, IOwnerEntity*>> heard;
    land.OnOwnerChanged.Add(&land, [&](IOwnerEntity* now, IOwnerEntity* before) { heard.emplace_back(now, before); });

    a.RegisterOwnedEntity(land, true);
    // Registering again must change nothing: no second ID and no second event.
    a.RegisterOwnedEntity(land, true);
    EXPECT_EQ(a.OwnedEntityIDs(), std::vector<std::int32_t>{7});
    b.RegisterOwnedEntity(land, true);
    EXPECT_TRUE(a.OwnedEntities().empty() && a.OwnedEntityIDs().empty());
    EXPECT_EQ(land.RootOwner(), &b);
    EXPECT_EQ(land.GetRelationTo(nullptr), EntityRelation::Owned);
    // The entity is let go and the event is raised, yet the ID stays in the record.
    b.UnregisterAllOwnedEntities(false, false);
    EXPECT_EQ(b.OwnedEntityIDs(), std::vector<std::int32_t>{7});
    using Pair = std::pair<IOwnerEntity*, IOwnerEntity*>;
    // The move from a to b is one event, and it names null, not a, as the owner before.
    EXPECT_EQ(heard, (std::vector<Pair>{{&a, nullptr}, {&b, nullptr}, {nullptr, &b}}));

    b.RegisterOwnedEntity(land, false);
    // The entity outlives its owner here, so its link must be cleared when the owner dies.
    engine::DestroyNow(&b.GetSceneObject());
    EXPECT_EQ(land.Owner(), nullptr);
}

// Relations come from the teams: oneself is Owned, a teammate Friendly, and another team gets the
// manager's default, as no pair is listed. Things take the relation of their owner and are
// Undefined without one.
TEST_F(LevelTest, PlayersKnowFriendFromFoe)
{
    const TeamRelationsManager relations(EntityRelation::Enemy);
    const auto join = [&](int number, int team) -> Player&
    {
        auto& player = engine::SceneObject::Create("player").AddComponent<Player>();
        auto record = std::make_shared<PlayerPersistentData>(number);
        record->TeamNumber = team;
        player.Initialize(record, nullptr, {}, &relations);
        return player;
    };
    const Player &ann = join(1, 1), &ben = join(2, 1);
    Player& cleo = join(3, 2);
    Land land;
    EXPECT_EQ(ann.GetRelationTo(&land), EntityRelation::Undefined);
    cleo.RegisterOwnedEntity(land, true);
    EXPECT_EQ(ann.GetRelationTo(&ann), EntityRelation::Owned);
    EXPECT_EQ(ann.GetRelationTo(&ben), EntityRelation::Friendly);
    EXPECT_EQ(ann.GetRelationTo(&land), EntityRelation::Enemy);
    EXPECT_EQ(land.GetRelationTo(&cleo), EntityRelation::Owned);
}

} // namespace
