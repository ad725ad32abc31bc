#include "hexmap/units/WorldUnits.h"

#include "hexmap/units/ATransportUnit.h"
#include "hexmap/units/HexUnit.h"
#include "hexmap/units/UnitGraphic.h"
#include "hexmap/world/AGameWorld.h"

#include <stdexcept>

namespace vexa
{
namespace
{

constexpr int NoPlayer = INT32_MIN;

int PlayerOf(const ABaseUnit& unit)
{
    const Player* player = CastRootOwnerToPlayer(&unit);
    return player ? player->PlayerNumber() : NoPlayer;
}

} // namespace

std::vector<ABaseUnit*> GetOwnedUnits(const IGameWorldState& world, int playerNumber)
{
    std::vector<ABaseUnit*> owned = world.Units();
    std::erase_if(owned, [&](const ABaseUnit* unit) { return PlayerOf(*unit) != playerNumber; });
    return owned;
}

std::vector<ABaseUnit*> GetEnemyUnits(const IGameWorldState& world, int playerNumber, bool onlyVisible)
{
    std::vector<ABaseUnit*> enemies = world.Units();
    std::erase_if(enemies,
                  [&](const ABaseUnit* unit)
                  {
                      const int player = PlayerOf(*unit);
                      const ABaseCell* cell = unit->Cell();
                      return player == playerNumber || player == NoPlayer ||
                             (onlyVisible && !(cell && cell->IsRevealedForPlayer(playerNumber)));
                  });
    return enemies;
}

void SplitUnits(const IGameWorldState& world, int playerNumber, std::vector<ABaseUnit*>& owned,
                std::vector<ABaseUnit*>& others)
{
    for (ABaseUnit* unit : world.Units())
        (PlayerOf(*unit) == playerNumber ? owned : others).push_back(unit);
}

std::shared_ptr<HexUnit> LoadUnit(AGameWorldBase& world, std::shared_ptr<BaseUnitPersistentData> record,
                                  IMapEntityLocation* location, AWorldGraphics* worldGraphics)
{
    const auto* preset = dynamic_cast<const HexUnitPreset*>(record->UnitPreset.Get());
    if (!preset)
        throw std::invalid_argument("Only unit presets of type HexUnitPreset are supported");

    auto& object = engine::SceneObject::Create("Unit_" + preset->Name(), &world.GetSceneObject());
    const bool isHumanoid = dynamic_cast<const LandHexUnitPreset*>(preset);
    HexUnit& unit = isHumanoid ? object.AddComponent<HumanoidHexUnit>() : object.AddComponent<HexUnit>();
    if (isHumanoid)
        object.AddComponent<BasicUnitHealing>();
    unit.SetGraphic(std::make_unique<HexUnitGraphic>(worldGraphics));
    unit.SetPool(dynamic_cast<IMapObjectsPool*>(worldGraphics));
    unit.SetEntityLocation(location);
    unit.Initialize(isHumanoid ? std::make_shared<HumanoidHexUnitData>(std::move(record))
                               : std::make_shared<HexUnitData>(std::move(record)));
    world.RegisterEntity(unit);
    return OwnedByItsObject(unit);
}

HexUnit& CreateNewUnit(AGameWorldBase& world, const BaseUnitPreset& preset, IMapEntityLocation& location,
                       IOwnerEntity* owner, Direction direction, AWorldGraphics* worldGraphics)
{
    auto record = std::make_shared<BaseUnitPersistentData>(world.GetNewUniqueEntityID());
    record->UnitPreset = &preset;
    record->Direction = direction;
    const auto unit = LoadUnit(world, std::move(record), &location, worldGraphics);
    unit->ResetHitPoints(false);
    unit->ResetMovementPoints();
    unit->ResetActionPoints();
    location.MapEntities()->Add(unit);
    if (owner)
        owner->RegisterOwnedEntity(*unit, true);
    unit->UpdateGraphic();
    return *unit;
}

void InitializeMapEntitiesInTransportUnit(AGameWorldBase& world, ATransportUnit& transport,
                                          AWorldGraphics* worldGraphics)
{
    const auto& records =
        dynamic_cast<TransportUnitPersistentData&>(*transport.PersistentData()).MapEntityDataContainer;
    std::vector<std::shared_ptr<IMapEntity>> carried;
    for (const auto& record : records->CellEntityData())
        if (auto unit = std::dynamic_pointer_cast<BaseUnitPersistentData>(record))
            carried.push_back(LoadUnit(world, std::move(unit), &transport, worldGraphics));
    transport.InitializeMapEntities(std::make_unique<MapEntitiesContainer>(records, std::move(carried)));
}

} // namespace vexa
