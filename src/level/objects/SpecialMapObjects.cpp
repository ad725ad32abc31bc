#include "level/objects/SpecialMapObjects.h"

#include "engine/graphics/ParticleSystem.h"
#include "engine/motion/Animator.h"
#include "foundation/helpers/MathHelper.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "hexmap/coordinates/HeadingExtensions.h"
#include "level/events/LevelEvents.h"
#include "level/objects/ObjectActions.h"
#include "level/objects/SpecialMapObjectPresets.h"
#include "level/world/SkarnGameWorld.h"
#include "mapgen/SkarnNodeMapGenerator.h"
#include "progress/GlobalData.h"

#include <algorithm>

using vexa::Direction;

namespace skarn
{
namespace
{

template <class Call>
void CallNext(SkarnGameWorld& world, Call call)
{
    world.PlayNext(std::make_shared<vexa::CallbackSequenceAction>(&world, std::move(call)));
}

} // namespace

vexa::IMapEntityGraphic* ASkarnConvertOnOwnedMapObject::CreateGraphic(vexa::AWorldGraphics* worldGraphics)
{
    SetGraphic(dynamic_cast<ASkarnWorldGraphics&>(*worldGraphics).CreateBiomeObjectGraphic());
    return Graphic();
}

void ASkarnConvertOnOwnedMapObject::OnAddedToMap(vexa::IGameWorldState& world)
{
    ActionOnNewlyCreated(dynamic_cast<SkarnGameWorld&>(world));
}

void ASkarnConvertOnOwnedMapObject::OnCellOwnedAction(SkarnGameWorld&)
{
    GlobalData::StatisticsData().AddActivatedObjectsCount(dynamic_cast<const IConvertObject&>(*BuildablePreset()).Id());
    GlobalData::StatisticsDS().SetDirty(vexa::DirtyFlag::OnApplicationPause);
}

void ASkarnConvertOnOwnedMapObject::SetDeactivatedState()
{
    const engine::Transform* model = Graphic() ? Graphic()->ModelTransform() : nullptr;
    auto* activatable = model ? model->GetSceneObject().GetComponentInChildren<IActivatableModel>() : nullptr;
    if (!activatable)
        return;
    activatable->ShowActivated();
    Cell().OnBiomeChange();
    Cell().Looks().UpdateState(true);
}

void ASkarnConvertOnOwnedMapObject::TriggerAnimation(const std::string& trigger) const
{
    const engine::Transform* model = Graphic() ? Graphic()->ModelTransform() : nullptr;
    if (auto* animator = model ? model->GetSceneObject().GetComponentInChildren<engine::Animator>() : nullptr)
        animator->SetTrigger(trigger);
    if (model)
        for (auto* particles : model->GetSceneObject().GetComponentsInChildren<engine::ParticleSystem>())
            particles->Play();
}

// --- Geyser ---

void SkarnGeyserMapObject::OnCellOwnedAction(SkarnGameWorld& world)
{
    ASkarnConvertOnOwnedMapObject::OnCellOwnedAction(world);
    const auto& preset = PresetAs<SkarnGeyserMapObjectPreset>();
    const auto cells = std::make_shared<const SkarnCells>(world.CellsWithin(Cell(), AdditionalRange + preset.Range));
    const int count = AdditionalCellsToConvert + preset.NumberToConvert;
    CallNext(world,
             [&world, cells, count, self = Share<SkarnGeyserMapObject>()]
             {
                 // The newest plays first: it raises the combo, and the first one made is the last.
                 for (int i = 0; i < count; ++i)
                     world.PlayNext(
                         std::make_shared<GeyserRevealCellsSAction>(world, self, cells, i == 0, i == count - 1));
             });
}

// --- Oracle ---

void SkarnOracleMapObject::OnCellOwnedAction(SkarnGameWorld& world)
{
    ASkarnConvertOnOwnedMapObject::OnCellOwnedAction(world);
    CallNext(world,
             [&world, self = Share<SkarnOracleMapObject>()]
             {
                 const auto count =
                     static_cast<std::size_t>(self->PresetAs<SkarnOracleMapObjectPreset>().NumberToConvert);
                 SkarnCells targets;
                 for (SkarnHexCell* cell : vexa::MathHelper::RandomItemEnumerate(world.Cells()))
                 {
                     if (targets.size() >= count)
                         break;
                     if (!cell->IsRevealed())
                         targets.push_back(cell);
                 }
                 for (SkarnHexCell* cell : targets)
                     world.PlayNext(std::make_shared<OracleSAction>(world, self, *cell, cell == targets.back()));
                 if (targets.empty())
                 {
                     self->TriggerOracleAnimation();
                     world.MapEventAggregator->Trigger(FocusCameraEvent());
                 }
             });
}

void SkarnOracleMapObject::TriggerOracleAnimation()
{
    TriggerAnimation("Activate");
    SetDeactivatedState();
}

// --- Volcano ---

void SkarnVolcanoMapObject::OnCellOwnedAction(SkarnGameWorld& world)
{
    ASkarnConvertOnOwnedMapObject::OnCellOwnedAction(world);
    SkarnCells around;
    for (const Direction side : vexa::AllDirections)
        if (SkarnHexCell* cell = Cell().Neighbor(side); cell && cell->IsConvertible())
            around.push_back(cell);
    world.PlayNext(std::make_shared<VolcanoSAction>(world, Share<SkarnVolcanoMapObject>(), std::move(around), true));
}

// --- Runestone ---

int SkarnRunestoneMapObject::LineLength() const
{
    return AdditionalRange + PresetAs<SkarnRunestoneMapObjectPreset>().ConvertLength;
}

void SkarnRunestoneMapObject::OnLevelBuilt(SkarnGameWorld& world)
{
    GenerateDirections(world.Data().MapGenerator->GetSeed("global"));
}

void SkarnRunestoneMapObject::OnCellOwnedAction(SkarnGameWorld& world)
{
    ASkarnConvertOnOwnedMapObject::OnCellOwnedAction(world);
    world.PlayNext(std::make_shared<RunestoneSAction>(
        world, Share<SkarnRunestoneMapObject>(), PresetAs<SkarnRunestoneMapObjectPreset>().RunestoneProjectileTemplate,
        LineLength()));
}

void SkarnRunestoneMapObject::GenerateDirections(int seed)
{
    switch (PresetAs<SkarnRunestoneMapObjectPreset>().RunestoneType)
    {
    case RunestoneTypeEnum::AllDirections:
        _convertDirections = {Direction::N, Direction::NE, Direction::NW, Direction::S, Direction::SE, Direction::SW};
        break;
    case RunestoneTypeEnum::Triangle:
    {
        const Direction best = GetBestDirection(seed);
        if (best == Direction::N || best == Direction::SE || best == Direction::SW)
            _convertDirections = {Direction::N, Direction::SE, Direction::SW};
        else
            _convertDirections = {Direction::S, Direction::NE, Direction::NW};
        break;
    }
    case RunestoneTypeEnum::OneRandom:
        _convertDirections = {GetBestDirection(seed)};
        break;
    }
    Data->SetDirection(_convertDirections.front());
    if (engine::Transform* model = Graphic() ? Graphic()->ModelTransform() : nullptr)
        model->SetRotation(vexa::ToQuaternion(_convertDirections.front()));
}

Direction SkarnRunestoneMapObject::GetBestDirection(int seed) const
{
    const SkarnBiomePreset* own = Cell().Biome();
    const auto takes = [own](const SkarnHexCell& cell) { return !cell.IsOwned() && cell.Biome() != own; };
    const int length = LineLength();

    engine::Random random(seed);
    Direction best = Direction::N;
    int bestScore = 0;
    for (const Direction direction : vexa::MathHelper::RandomItemEnumerate(vexa::AllDirections, random))
    {
        const SkarnHexCell* cell = Cell().Neighbor(direction);
        if (!cell)
            continue;
        if (bestScore == 0)
            best = direction;
        if (!cell->Neighbor(direction))
            continue;
        int score = takes(*cell);
        for (cell = cell->Neighbor(direction); cell && score < length; cell = cell->Neighbor(direction))
            score += takes(*cell);
        if (score > bestScore)
        {
            bestScore = score;
            best = direction;
        }
        if (score >= length)
            return direction;
    }
    return best;
}

} // namespace skarn
