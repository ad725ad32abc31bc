#include "hexmap/research/TechnologyPresets.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/actions/MapActions.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/land/OwnedLand.h"
#include "hexmap/world/IGameWorld.h"

#include <algorithm>

namespace vexa
{
namespace
{

template <class Presets>
bool Has(const Presets& presets, const AMapObjectPreset* preset)
{
    return preset && std::ranges::any_of(presets, [&](const auto& each) { return each.Get() == preset; });
}

/// The first thing on the cell that is one of these; null when there is none. What was taken is seen for a while yet,
/// but without a record.
IMapObject* FindMapObject(const ABaseCell& cell, const std::vector<engine::Ref<AMapObjectPreset>>& presets)
{
    for (IMapObject* mapObject : cell.GetCellEntitiesOfType<IMapObject>())
        if (Has(presets, mapObject->Preset()) && cell.Data->Has(mapObject->PersistentData()))
            return mapObject;
    return nullptr;
}

const TerrainTilePreset* TerrainOf(const ABaseCell& cell)
{
    return cell.Data->Terrain.TerrainTilePreset.Get();
}

ABaseUnit* UnitOn(const ABaseCell& cell)
{
    const auto units = cell.Units();
    return units.empty() ? nullptr : units.front();
}

} // namespace

// --- Valid where ---

bool BuildStructureTechnologyPreset::IsValidFor(IGameWorldState& world, ABaseCell& cell) const
{
    const Player* player = GetLandPlayer(cell);
    if (OnlyOnOwnedCell && (!player || player != world.CurrentPlayer()))
        return false;
    if (!AllowedTilePresets.empty() && !Has(AllowedTilePresets, TerrainOf(cell)))
        return false;
    if (!RequiredMapObjectPresets.empty() && !FindMapObject(cell, RequiredMapObjectPresets))
        return false;
    return std::ranges::none_of(ForbiddenTags, [&](const std::string& tag) { return cell.AllTags().contains(tag); });
}

bool ARemoveMapObjectTechnologyPreset::IsValidFor(IGameWorldState& world, ABaseCell& cell) const
{
    const ABasePlayer* current = world.CurrentPlayer();
    const Player* landPlayer = GetLandPlayer(cell);
    if (!current || (landPlayer ? landPlayer != current : OnlyOnOwnedCell))
        return false;
    if (OnlyByUnit && CastRootOwnerToPlayer(UnitOn(cell)) != current)
        return false;
    return !FindMapObject(cell, ForbiddingObjects) && GetMapObjectToRemove(cell);
}

bool GatherResourceWithUnitTechnologyPreset::IsValidFor(IGameWorldState& world, ABaseCell& cell) const
{
    const ABaseUnit* unit = UnitOn(cell);
    return unit && unit->BaseData()->ActionPoints() > 0 && GatherResourceTechnologyPreset::IsValidFor(world, cell);
}

bool UnitBonusStatsTechnologyPreset::IsValidFor(const ABaseUnit& unit) const
{
    const ABaseCell* cell = unit.Cell();
    return cell && (Has(SourceTiles, TerrainOf(*cell)) || FindMapObject(*cell, SourceMapObjects));
}

IMapObject* RemoveMapObjectTechnologyPreset::GetMapObjectToRemove(const ABaseCell& cell) const
{
    return FindMapObject(cell, {RemovableObjectPreset});
}

IMapObject* RemoveMapObjectsTechnologyPreset::GetMapObjectToRemove(const ABaseCell& cell) const
{
    return FindMapObject(cell, RemovableObjects);
}

// --- Done there ---

void ARemoveMapObjectTechnologyPreset::ApplyTechnology(IGameWorldState& world, ABaseCell& onCell) const
{
    IMapObject* mapObject = GetMapObjectToRemove(onCell);
    if (!mapObject)
        return;
    Reward(world, onCell, *mapObject);
    // Whoever taps again before it is gone, or saves, must not find it.
    onCell.Data->Remove(mapObject->PersistentData());
    if (IMapSequencer* sequencer = world.GetMapSequencer())
    {
        sequencer->PrependMapEvent(MoveCameraSAction::To(*mapObject), true);
        sequencer->AppendMapEvent(std::make_shared<DestroyOnMapSAction>(*mapObject, 0.8f));
    }
}

void GatherResourceTechnologyPreset::Pay(IGameWorldState& world, const Player* player, IMapObject& mapObject) const
{
    if (player && world.GetMapEventAggregator())
        world.GetMapEventAggregator()->Trigger(
            AddCurrencyToPlayerEvent(OneTimeRewards, player->PlayerNumber(), &mapObject));
}

void GatherResourceTechnologyPreset::Reward(IGameWorldState& world, ABaseCell& onCell, IMapObject& mapObject) const
{
    Pay(world, GetLandPlayer(onCell), mapObject);
}

void GatherResourceWithUnitTechnologyPreset::Reward(IGameWorldState& world, ABaseCell& onCell,
                                                    IMapObject& mapObject) const
{
    ABaseUnit* unit = UnitOn(onCell);
    const Player* player = CastRootOwnerToPlayer(unit);
    if (!player)
        return;
    Pay(world, player, mapObject);
    unit->SpendActionPoint();
}

void GatherCityResourceTechnologyPreset::Reward(IGameWorldState& world, ABaseCell& onCell, IMapObject& mapObject) const
{
    BaseCity* city = GetLandCity(onCell);
    if (!city || !world.GetMapEventAggregator())
        return;
    const AddPopulationToCityEvent grows(city, Population.Value, &mapObject);
    world.GetMapEventAggregator()->Trigger(grows);
}

// --- What there is to say about it ---

bool BuildStructureTechnologyPreset::GetTechnologyWithInfo(const Technology& technology,
                                                           TechnologyInfoDictionary& dictionary) const
{
    const Research* research = technology.ParentResearch;
    if ((research && !research->IsAvailable) || RequiredMapObjectPresets.empty() || !HasInfoAbout(technology))
        return false;
    for (const auto& preset : RequiredMapObjectPresets)
        if (preset)
            dictionary.GetTechList(*preset).push_back(&technology);
    return true;
}

void BuildStructureTechnologyPreset::GetCurrentInfoForObject(const IMapObject& mapObject, const Technology& technology,
                                                             IGameWorldState& world,
                                                             PriorityList<UniversalTranslation>& infoList) const
{
    const Research* research = technology.ParentResearch;
    ABaseCell* cell = CastToBaseCell(mapObject.EntityLocation());
    if ((!research || research->IsAvailable) && cell && IsValidFor(world, *cell))
        AddInfo(research, LockedInfoPriority, infoList);
}

std::optional<CurrencyAmountInt> BuildStructureTechnologyPreset::InfoReward() const
{
    const auto* source = dynamic_cast<const ICityDevelopmentSourcePreset*>(BuildablePreset.Get());
    return source ? std::optional(source->BasePopulation()) : std::nullopt;
}

std::optional<UniversalTranslation> AGatherTechnologyPreset::TryGetMainInfo() const
{
    return HasInfo ? std::optional(GetRelevantInfo()) : std::nullopt;
}

void AGatherTechnologyPreset::GetMapObjectRelevantInfo(const Research& research,
                                                       MapObjectInfoDictionary& dictionary) const
{
    if (RemovableObjectPreset)
        AddInfo(&research, LockedPriority(), dictionary.GetPriorityList(*RemovableObjectPreset));
}

bool AGatherTechnologyPreset::GetTechnologyWithInfo(const Technology& technology,
                                                    TechnologyInfoDictionary& dictionary) const
{
    if (!RemovableObjectPreset || !HasInfoAbout(technology))
        return false;
    dictionary.GetTechList(*RemovableObjectPreset).push_back(&technology);
    return true;
}

void AGatherTechnologyPreset::GetCurrentInfoForObject(const IMapObject&, const Technology& technology, IGameWorldState&,
                                                      PriorityList<UniversalTranslation>& infoList) const
{
    if (RemovableObjectPreset)
        AddInfo(technology.ParentResearch, LockedPriority(), infoList);
}

std::optional<CurrencyAmountInt> GatherResourceTechnologyPreset::InfoReward() const
{
    return OneTimeRewards.empty() ? std::nullopt : std::optional(OneTimeRewards.front());
}

// --- For the whole player ---

void DestroyBuildingsTechnology::OnUnlockTechnology(Player& player, IGameWorldState&) const
{
    player.CanDestroyBuildings = true;
}

void DisbandUnitsTechnology::OnUnlockTechnology(Player& player, IGameWorldState&) const
{
    player.CanDisbandUnits = true;
}

void UnitMovementTechnologyPreset::OnUnlockTechnology(Player& player, IGameWorldState&) const
{
    player.AllowUnitMovementOn(AllowUnitMovementOn);
}

void UnitBonusStatsTechnologyPreset::OnUnlockTechnology(Player& player, IGameWorldState&) const
{
    ExecuteOnOwnedEntitiesOfType<ABaseUnit>(player, [](ABaseUnit& unit) { unit.UpdateUnitStatBonuses(); });
}

void RevealResourceTechnology::OnUnlockTechnology(Player&, IGameWorldState& world) const
{
    for (const ABaseCell* cell : world.Cells())
        for (HiddenMapResource* resource : cell->GetCellEntitiesOfType<HiddenMapResource>())
            if (ResourcePreset && resource->Preset() == ResourcePreset.Get())
            {
                resource->Data->Discovered = true;
                if (IMapEntityGraphic* graphic = resource->Graphic())
                    graphic->UpdateState(*resource);
            }
}

// --- Files ---

namespace
{

template <class T>
void DescribeInfo(engine::TypeDescription<T>& type)
{
    type.Field("HasInfo", &T::HasInfo);
    type.Field("RelevantInfo", &T::RelevantInfo);
    type.Field("LockedInfo", &T::LockedInfo);
}

} // namespace

void TechnologyPreset::Describe(engine::TypeDescription<TechnologyPreset>& type)
{
    type.Field("TitleTerm", &TechnologyPreset::TitleTerm);
    type.Field("DescriptionTerm", &TechnologyPreset::DescriptionTerm);
    type.Field("Icon", &TechnologyPreset::Icon);
    type.Field("ShowInResearch", &TechnologyPreset::ShowInResearch);
}

void OnCellTechnologyPreset::Describe(engine::TypeDescription<OnCellTechnologyPreset>& type)
{
    type.Extends<TechnologyPreset>();
    type.Field("BaseCost", &OnCellTechnologyPreset::BaseCost);
}

void ABuildStructureTechnologyPreset::Describe(engine::TypeDescription<ABuildStructureTechnologyPreset>& type)
{
    type.Extends<OnCellTechnologyPreset>();
    type.Field("BuildablePreset", &ABuildStructureTechnologyPreset::BuildablePreset);
}

void BuildStructureTechnologyPreset::Describe(engine::TypeDescription<BuildStructureTechnologyPreset>& type)
{
    type.Extends<ABuildStructureTechnologyPreset>();
    type.Field("OnlyOnOwnedCell", &BuildStructureTechnologyPreset::OnlyOnOwnedCell);
    type.Field("AllowedTilePresets", &BuildStructureTechnologyPreset::AllowedTilePresets);
    type.Field("RequiredMapObjectPresets", &BuildStructureTechnologyPreset::RequiredMapObjectPresets);
    type.Field("ForbiddenTags", &BuildStructureTechnologyPreset::ForbiddenTags);
    DescribeInfo(type);
    type.Field("LockedInfoPriority", &BuildStructureTechnologyPreset::LockedInfoPriority);
}

void BuildUnitTechnologyPreset::Describe(engine::TypeDescription<BuildUnitTechnologyPreset>& type)
{
    type.Extends<TechnologyPreset>();
    type.Field("UnlockedUnitPreset", &BuildUnitTechnologyPreset::UnlockedUnitPreset);
    type.Field("Order", &BuildUnitTechnologyPreset::Order);
}

void ARemoveMapObjectTechnologyPreset::Describe(engine::TypeDescription<ARemoveMapObjectTechnologyPreset>& type)
{
    type.Extends<OnCellTechnologyPreset>();
    type.Field("OnlyOnOwnedCell", &ARemoveMapObjectTechnologyPreset::OnlyOnOwnedCell);
    type.Field("OnlyByUnit", &ARemoveMapObjectTechnologyPreset::OnlyByUnit);
    type.Field("ForbiddingObjects", &ARemoveMapObjectTechnologyPreset::ForbiddingObjects);
}

void RemoveMapObjectTechnologyPreset::Describe(engine::TypeDescription<RemoveMapObjectTechnologyPreset>& type)
{
    type.Extends<ARemoveMapObjectTechnologyPreset>();
    type.Field("RemovableObjectPreset", &RemoveMapObjectTechnologyPreset::RemovableObjectPreset);
}

void RemoveMapObjectsTechnologyPreset::Describe(engine::TypeDescription<RemoveMapObjectsTechnologyPreset>& type)
{
    type.Extends<ARemoveMapObjectTechnologyPreset>();
    type.Field("RemovableObjects", &RemoveMapObjectsTechnologyPreset::RemovableObjects);
}

void AGatherTechnologyPreset::Describe(engine::TypeDescription<AGatherTechnologyPreset>& type)
{
    type.Extends<RemoveMapObjectTechnologyPreset>();
    DescribeInfo(type);
}

void GatherResourceTechnologyPreset::Describe(engine::TypeDescription<GatherResourceTechnologyPreset>& type)
{
    type.Extends<AGatherTechnologyPreset>();
    type.Field("_resourceCurrencyAmountsInt", &GatherResourceTechnologyPreset::OneTimeRewards);
}

void GatherCityResourceTechnologyPreset::Describe(engine::TypeDescription<GatherCityResourceTechnologyPreset>& type)
{
    type.Extends<AGatherTechnologyPreset>();
    type.Field("Population", &GatherCityResourceTechnologyPreset::Population);
}

void UnitMovementTechnologyPreset::Describe(engine::TypeDescription<UnitMovementTechnologyPreset>& type)
{
    type.Extends<TechnologyPreset>();
    type.Field("AllowUnitMovementOn", &UnitMovementTechnologyPreset::AllowUnitMovementOn);
}

void UnitBonusStatsTechnologyPreset::Describe(engine::TypeDescription<UnitBonusStatsTechnologyPreset>& type)
{
    type.Extends<TechnologyPreset>();
    type.Field("SourceTiles", &UnitBonusStatsTechnologyPreset::SourceTiles);
    type.Field("SourceMapObjects", &UnitBonusStatsTechnologyPreset::SourceMapObjects);
    type.Field("_bonusStats", &UnitBonusStatsTechnologyPreset::BonusStats);
}

void RevealResourceTechnology::Describe(engine::TypeDescription<RevealResourceTechnology>& type)
{
    type.Extends<TechnologyPreset>();
    type.Field("ResourcePreset", &RevealResourceTechnology::ResourcePreset);
    type.Field("BaseCost", &RevealResourceTechnology::BaseCost);
}

} // namespace vexa
