#pragma once

#include "hexmap/cells/ABaseCell.h"
#include "hexmap/graphics/MapGraphics.h"
#include "hexmap/presets/CityPreset.h"
#include "hexmap/records/OwnerRecords.h"
#include "hexmap/research/AvailableTechnology.h"

namespace vexa
{

class BaseCity;
class BaseUnitPreset;
class IGameWorldState;
enum class ResearchScope;

/// How a city looks; it also hears when its land is selected.
class IBaseCityGraphic : public IMapEntityGraphic
{
public:
    virtual void OnSelectionChange(const BaseCity& city, bool selected) = 0;
};

/// The piece of interface over a city.
class IBaseCityUIController : public IMapObjectUIController
{
public:
    virtual void OnLandSelectionChange(bool selected) = 0;
    virtual void SetObserver(int observerPlayerNumber, bool update) = 0;
};

/// A city on a cell: it belongs to a player and owns its land, what is built there and the units it raised. It grows
/// with its population, earns every turn, and can be besieged. When it gets its turn, its population and a siege is up
/// to the game.
class BaseCity : public AOwnedOwnerObject, public virtual IMapObject, public virtual IVisualMapEntity
{
public:
    struct SpawnableUnit
    {
        vexa::AvailableTechnology AvailableTechnology;
        bool Spawnable;
    };

    engine::Event<BaseCity&, bool> OnCityLandSelectionChanged;
    /// Its saved values, its owner, or what it owns.
    engine::Event<BaseCity&> OnDataChanged;

    void Initialize(std::shared_ptr<CityPersistentData> data, ABaseCell& cell);

    ABaseCell* BaseCell() const { return _baseCell.Get(); }
    std::int32_t EntityID() const override { return _persistentData->EntityID(); }
    CityPersistentData* PersistentData() const override { return _persistentData.get(); }
    IMapEntityLocation* EntityLocation() const override { return _baseCell.Get(); }
    glm::vec3 GetPosition() const override;

    // --- Its values ---

    const vexa::CityPreset& CityPreset() const { return *_persistentData->CityPreset; }
    int Level() const { return _persistentData->Level; }
    void SetLevel(int level, bool notify) { Set(_persistentData->Level, level, notify); }
    int TotalPopulation() const { return _persistentData->TotalPopulation; }
    void SetTotalPopulation(int population, bool notify) { Set(_persistentData->TotalPopulation, population, notify); }
    int PopulationProgress() const { return _persistentData->PopulationProgress; }
    void SetPopulationProgress(int progress, bool notify)
    {
        Set(_persistentData->PopulationProgress, progress, notify);
    }
    /// The turn in which the siege began; below 0 there is none.
    int SiegeTurn() const { return _persistentData->SiegeTurn; }
    void SetSiegeTurn(int siegeTurn, bool notify);

    // --- Growth and income ---

    int GetTotalPopulationNeededToLevelUp() const
    {
        return CityPreset().GetCurrentLevelBonus(Level()).LevelUpPopulation;
    }
    int GetPopulationNeededToLevelUp() const { return GetTotalPopulationNeededToLevelUp() - PopulationProgress(); }
    /// May raise several levels.
    void AddPopulation(int amount);
    void LevelUp();
    /// More with each level, and in the player's capital.
    virtual int GetIncomePerTurn() const;
    /// Of no currency when it earns nothing.
    CurrencyAmountInt GetCityIncome() const;
    virtual void OnStartTurn(IGameWorldState& world);

    // --- Land and units ---

    /// Its own cell first.
    std::vector<ABaseCell*> GetCityLandCells() const;
    int TotalOwnedUnits() const;
    int UnitCap() const { return CityPreset().GetTotalUnitCap(Level()); }
    /// Is there room for one more, here and under its cap?
    virtual bool CanSpawnUnit() const;
    /// Is it big enough for these?
    virtual bool CanSpawnSpecificUnit(const BaseUnitPreset& unitPreset) const;
    bool CanSpawnUnit(const BaseUnitPreset& unitPreset) const
    {
        return CanSpawnUnit() && CanSpawnSpecificUnit(unitPreset);
    }
    // The same for a technology that builds units.
    bool CanSpawnSpecificUnit(const AvailableTechnology& technology) const;
    bool CanSpawnUnit(const AvailableTechnology& technology) const
    {
        return CanSpawnUnit() && CanSpawnSpecificUnit(technology);
    }
    /// What its player could build here, with prices.
    std::vector<AvailableTechnology> GetUnitTechnologies(ResearchScope scope) const;
    /// The technologies must be those that build units.
    virtual std::vector<SpawnableUnit> GetSpawnableUnits(const std::vector<AvailableTechnology>& technologies) const;

    bool IsCityLandSelected() const { return _isCityLandSelected; }
    void OnCityLandSelected() { SetLandSelected(true); }
    void OnCityLandDeselected() { SetLandSelected(false); }

    // --- Looks ---

    IBaseCityGraphic* Graphic() const override { return _graphic.get(); }
    /// How it looks unless a game says otherwise; SetGraphic takes it.
    virtual std::unique_ptr<IBaseCityGraphic> GetCityGraphic(AWorldGraphics* worldGraphics) const;
    void SetGraphic(std::unique_ptr<IBaseCityGraphic> graphic) { _graphic = std::move(graphic); }
    /// The model of its level, on its cell; null when there is none.
    virtual engine::Transform* CreateModel(engine::SceneObject* parent) const;

    // --- Its end ---

    void RemoveFromGameWorld() override;
    void Destroy() override;
    engine::Event<IMapEntity&>& OnMapEntityRemoveFromMap() override { return _onMapEntityRemoveFromMap; }
    engine::Event<IMapEntity&>& OnMapEntityDestroy() override { return _onMapEntityDestroy; }

protected:
    IOwnerEntityData* OwnerEntityData() const override { return _persistentData.get(); }
    void DispatchOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner) override;
    void OnOwnedEntityRegistered(IOwnedEntity&) override { OnDataChanged.Dispatch(*this); }
    void OnOwnedEntityUnregistered(IOwnedEntity&) override { OnDataChanged.Dispatch(*this); }
    virtual void OnSiegeChanged(bool besieged) {}
    void OnDestroyed() override;

private:
    void Set(int& value, int newValue, bool notify);
    void SetLandSelected(bool selected);

    std::shared_ptr<CityPersistentData> _persistentData;
    engine::Ref<ABaseCell> _baseCell;
    std::unique_ptr<IBaseCityGraphic> _graphic;
    engine::Event<IMapEntity&> _onMapEntityRemoveFromMap;
    engine::Event<IMapEntity&> _onMapEntityDestroy;
    bool _isCityLandSelected = false;
};

/// The city that owns it itself; null when none does.
inline BaseCity* CastOwnerToCity(const IOwnedEntity& ownedEntity)
{
    return dynamic_cast<BaseCity*>(ownedEntity.Owner());
}

} // namespace vexa
