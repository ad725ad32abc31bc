#pragma once

#include "economy/CurrencyAmount.h"
#include "hexmap/entities/Buildables.h"

namespace vexa
{

/// Makes a city grow.
class ICityDevelopmentSourcePreset
{
public:
    virtual ~ICityDevelopmentSourcePreset() = default;
    virtual CurrencyAmountInt BasePopulation() const = 0;
    virtual CurrencyAmountInt GetTotalPopulation(IGameWorldState& world, ABaseCell& targetCell) const = 0;
};

class ABuildableCityDevelopmentPersistentData : public AUniqueBuildablePersistentData
{
public:
    using AUniqueBuildablePersistentData::AUniqueBuildablePersistentData;
    virtual const ICityDevelopmentSourcePreset& CityDevelopmentSourcePreset() const = 0;
};

/// Tells the game that the city whose building this is grows by what it gives; nothing without a city.
void DevelopCity(AUniqueBuildableMapObject& building, const ICityDevelopmentSourcePreset& source,
                 IGameWorldState& world);

/// A building that makes its city grow once, when it is built.
template <std::derived_from<ABuildableCityDevelopmentPersistentData> Record>
class ABuildableCityDevelopmentMO : public UniqueBuildableMapObjectTemplate<Record>, public IAddedToMapListener
{
public:
    void OnAddedToMap(IGameWorldState&) override {}
    void OnAddedToMapNewlyCreated(IGameWorldState& world) override
    {
        ActionOnNewlyCreated(world);
        DevelopCity(*this, this->Data->CityDevelopmentSourcePreset(), world);
    }

protected:
    virtual void ActionOnNewlyCreated(IGameWorldState& world) { ShowNewlyBuilt(*this, world); }
};

} // namespace vexa
