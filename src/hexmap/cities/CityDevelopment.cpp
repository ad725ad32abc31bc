#include "hexmap/cities/CityDevelopment.h"

#include "hexmap/cities/BaseCity.h"
#include "hexmap/world/IGameWorld.h"

namespace vexa
{

void DevelopCity(AUniqueBuildableMapObject& building, const ICityDevelopmentSourcePreset& source,
                 IGameWorldState& world)
{
    auto* city = CastOwnerToCity(building);
    IMapEventAggregator* bus = world.GetMapEventAggregator();
    if (city && bus)
        bus->Trigger(
            AddPopulationToCityEvent(city, source.GetTotalPopulation(world, *building.BaseCell()).Value, &building));
}

} // namespace vexa
