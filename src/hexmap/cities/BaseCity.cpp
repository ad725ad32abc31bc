#include "hexmap/cities/BaseCity.h"

#include "core/AGame.h"
#include "engine/content/Instantiate.h"
#include "hexmap/cells/ABaseCell.h"
#include "hexmap/cities/BaseCityGraphic.h"
#include "hexmap/coordinates/HeadingExtensions.h"
#include "hexmap/land/OwnedLand.h"
#include "hexmap/players/ABasePlayer.h"
#include "hexmap/research/TechnologyPresets.h"
#include "hexmap/units/ABaseUnit.h"

#include <algorithm>

namespace vexa
{

// --- Life ---

void BaseCity::Initialize(std::shared_ptr<CityPersistentData> data, ABaseCell& cell)
{
    _persistentData = std::move(data);
    _baseCell = &cell;
}

glm::vec3 BaseCity::GetPosition() const
{
    return _baseCell ? _baseCell->GetTransform().LocalPosition() : glm::vec3(0);
}

void BaseCity::RemoveFromGameWorld()
{
    _onMapEntityRemoveFromMap.Dispatch(*this);
    _onMapEntityRemoveFromMap.Clear();
    UnregisterAllOwnedEntities(true, false);
    UnregisterFromOwner(true);
    Destroy();
}

void BaseCity::Destroy()
{
    engine::DestroyNow(&GetSceneObject());
}

void BaseCity::OnDestroyed()
{
    UnregisterAllOwnedEntities(false, true);
    UnregisterFromOwnerSilently(false);
    _onMapEntityDestroy.Dispatch(*this);
    _onMapEntityDestroy.Clear();
    if (const auto graphic = std::move(_graphic))
        graphic->Destroy();
    _baseCell = nullptr;
    _persistentData = nullptr;
}

void BaseCity::DispatchOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner)
{
    AOwnedOwnerObject::DispatchOwnerChanged(newOwner, previousOwner);
    OnDataChanged.Dispatch(*this);
}

void BaseCity::Set(int& value, int newValue, bool notify)
{
    value = newValue;
    if (notify)
        OnDataChanged.Dispatch(*this);
}

void BaseCity::SetSiegeTurn(int siegeTurn, bool notify)
{
    _persistentData->SiegeTurn = siegeTurn;
    if (!notify)
        return;
    OnSiegeChanged(siegeTurn >= 0);
    OnDataChanged.Dispatch(*this);
}

// --- Growth and income ---

void BaseCity::AddPopulation(int amount)
{
    while (amount > 0)
    {
        // More than is needed may be there already when the preset has changed since.
        const int missing = std::max(GetPopulationNeededToLevelUp(), 0);
        if (amount < missing)
        {
            SetPopulationProgress(PopulationProgress() + amount, false);
            SetTotalPopulation(TotalPopulation() + amount, false);
            break;
        }
        // A level that costs nothing would never use the amount up.
        if (GetTotalPopulationNeededToLevelUp() <= 0)
            break;
        SetTotalPopulation(TotalPopulation() + missing, false);
        SetPopulationProgress(0, false);
        LevelUp();
        amount -= missing;
    }
    OnDataChanged.Dispatch(*this);
}

void BaseCity::LevelUp()
{
    SetLevel(Level() + 1, true);
    if (_graphic)
        _graphic->UpdateState(*this);
    if (auto* bus = AGame::Service<IMapEventAggregator>())
        bus->Trigger(CityLevelledUpEvent(this));
}

int BaseCity::GetIncomePerTurn() const
{
    const auto& earnings = CityPreset().BaseEarningsPerLevel;
    const int base = earnings.empty() ? 0 : earnings.front().Value * (Level() + 1);
    const Player* player = CastRootOwnerToPlayer(this);
    return base + (player && player->Data->CapitalCityEID == EntityID() ? 1 : 0);
}

CurrencyAmountInt BaseCity::GetCityIncome() const
{
    const auto& earnings = CityPreset().BaseEarningsPerLevel;
    return earnings.empty() ? CurrencyAmountInt() : earnings.front().CopySet(GetIncomePerTurn());
}

void BaseCity::OnStartTurn(IGameWorldState&)
{
    const Player* player = CastRootOwnerToPlayer(this);
    auto* bus = AGame::Service<IMapEventAggregator>();
    if (player && bus && !CityPreset().BaseEarningsPerLevel.empty())
        bus->Trigger(AddCurrencyToPlayerEvent(GetCityIncome(), player->PlayerNumber(), this));
}

// --- Land and units ---

std::vector<ABaseCell*> BaseCity::GetCityLandCells() const
{
    std::vector<ABaseCell*> cells{BaseCell()};
    for (const auto& entity : OwnedEntities())
        if (const auto* land = dynamic_cast<const OwnedLand*>(entity.Get()); land && land->BaseCell)
            cells.push_back(land->BaseCell.Get());
    return cells;
}

int BaseCity::TotalOwnedUnits() const
{
    return GetCountOfOwnedEntitiesOfType<ABaseUnit>(*this);
}

std::unique_ptr<IBaseCityGraphic> BaseCity::GetCityGraphic(AWorldGraphics* worldGraphics) const
{
    return std::make_unique<BaseCityGraphic>(worldGraphics);
}

bool BaseCity::CanSpawnUnit() const
{
    return !BaseCell()->IsTaken() && TotalOwnedUnits() < UnitCap();
}

bool BaseCity::CanSpawnSpecificUnit(const BaseUnitPreset& unitPreset) const
{
    return Level() >= unitPreset.BuildingLevelRequirement;
}

bool BaseCity::CanSpawnSpecificUnit(const AvailableTechnology& technology) const
{
    const auto& preset = dynamic_cast<const BuildUnitTechnologyPreset&>(*technology.Technology->Preset);
    return CanSpawnSpecificUnit(*preset.UnlockedUnitPreset);
}

std::vector<AvailableTechnology> BaseCity::GetUnitTechnologies(ResearchScope scope) const
{
    const Player* player = CastRootOwnerToPlayer(this);
    return player ? player->GetUnitTechnologies(scope) : std::vector<AvailableTechnology>();
}

std::vector<BaseCity::SpawnableUnit>
BaseCity::GetSpawnableUnits(const std::vector<AvailableTechnology>& technologies) const
{
    std::vector<SpawnableUnit> units;
    const bool hasRoom = CanSpawnUnit();
    for (const AvailableTechnology& technology : technologies)
        units.push_back({technology, hasRoom && CanSpawnSpecificUnit(technology)});
    return units;
}

void BaseCity::SetLandSelected(bool selected)
{
    _isCityLandSelected = selected;
    if (_graphic)
        _graphic->OnSelectionChange(*this, selected);
    OnCityLandSelectionChanged.Dispatch(*this, selected);
}

engine::Transform* BaseCity::CreateModel(engine::SceneObject* parent) const
{
    const auto& templates = CityPreset().LevelTemplates;
    if (templates.empty())
        return nullptr;
    const auto& original =
        templates[static_cast<std::size_t>(std::clamp(Level(), 0, static_cast<int>(templates.size()) - 1))];
    if (!original)
        return nullptr;
    return &engine::Instantiate(
                *original, parent ? parent : &GetSceneObject(),
                {.Position = BaseCell()->GetTransform().Position(),
                 .Rotation = ToQuaternion(_persistentData->Direction) * original->GetTransform().LocalRotation()})
                .GetTransform();
}

} // namespace vexa
