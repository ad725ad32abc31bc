#pragma once

#include "hexmap/coordinates/Direction.h"

#include <memory>
#include <vector>

namespace vexa
{

class ABaseUnit;
class AGameWorldBase;
class AWorldGraphics;
class ATransportUnit;
class BaseUnitPersistentData;
class BaseUnitPreset;
class HexUnit;
class IGameWorldState;
class IMapEntityLocation;
class IOwnerEntity;

// The units of a world, by their players.

std::vector<ABaseUnit*> GetOwnedUnits(const IGameWorldState& world, int playerNumber);
/// Of other players; units without one are nobody's enemies. `onlyVisible`: on cells that the player has seen.
std::vector<ABaseUnit*> GetEnemyUnits(const IGameWorldState& world, int playerNumber, bool onlyVisible);
/// Whatever does not belong to the player goes to `others`.
void SplitUnits(const IGameWorldState& world, int playerNumber, std::vector<ABaseUnit*>& owned,
                std::vector<ABaseUnit*>& others);

/// The live unit of a saved record; the world knows it then. Throws for a preset that is no HexUnitPreset.
std::shared_ptr<HexUnit> LoadUnit(AGameWorldBase& world, std::shared_ptr<BaseUnitPersistentData> record,
                                  IMapEntityLocation* location, AWorldGraphics* worldGraphics);
/// A new one of level 0 and full strength, in its place and with its owner, if any.
HexUnit& CreateNewUnit(AGameWorldBase& world, const BaseUnitPreset& preset, IMapEntityLocation& location,
                       IOwnerEntity* owner, Direction direction, AWorldGraphics* worldGraphics);

/// Gives a transport its hold, with the live units of its record in it.
void InitializeMapEntitiesInTransportUnit(AGameWorldBase& world, ATransportUnit& transport,
                                          AWorldGraphics* worldGraphics);

} // namespace vexa
