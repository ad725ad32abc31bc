#include "hexmap/units/UnitGraphic.h"

#include "engine/content/Instantiate.h"
#include "engine/motion/Animator.h"
#include "hexmap/cells/HexCell.h"
#include "hexmap/coordinates/HeadingExtensions.h"
#include "hexmap/units/HexUnitPreset.h"

namespace vexa
{

bool UnitGraphic::IsVisible(const ABaseUnit& unit) const
{
    const ABaseCell* cell = unit.Cell();
    return cell && cell->IsRevealed() && !ForceHidden();
}

glm::vec3 UnitGraphic::GetPosition(const ABaseUnit& unit) const
{
    const ABaseCell* cell = unit.Cell();
    const auto terrain = cell && cell->Data ? cell->Data->Terrain.TerrainTilePreset : nullptr;
    return unit.GetPosition() + (terrain ? terrain->UnitModelOffset : glm::vec3(0));
}

void UnitGraphic::UpdateState(ABaseUnit& unit)
{
    engine::Transform* model = ModelTransform();
    if (!IsVisible(unit))
    {
        if (model)
            model->GetSceneObject().SetActive(false);
    }
    else if (!model)
        CreateModel(unit);
    else
    {
        model->SetLocalPosition(GetPosition(unit));
        model->GetSceneObject().SetActive(true);
    }

    if (!IsUIVisible(unit))
    {
        if (MapObjectUIController)
            MapObjectUIController->OnHide();
    }
    else if (MapObjectUIController)
        MapObjectUIController->OnShow();
    else if (AMapUI* mapUI = WorldGraphics ? WorldGraphics->GetMapUI() : nullptr)
        MapObjectUIController = mapUI->CreateMapUI(unit);
}

void UnitGraphic::CreateModel(ABaseUnit& unit)
{
    const auto* preset = dynamic_cast<const BaseUnitPreset*>(unit.Preset());
    if (!preset || !preset->GetTemplate())
        return;
    engine::Instantiate(*preset->GetTemplate(), &unit.GetSceneObject(), {});
    SetModelTransform(&unit.GetTransform());
    unit.GetTransform().SetLocalPosition(GetPosition(unit));
    unit.GetTransform().SetRotation(ToQuaternion(unit.PersistentData()->Direction));
    OnModelCreated(unit);
}

void UnitGraphic::Destroy()
{
    if (engine::Transform* model = ModelTransform())
        engine::Destroy(&model->GetSceneObject());
    WorldGraphics = nullptr;
}

// --- The hex game ---

void HexUnitGraphic::OnModelCreated(ABaseUnit& unit)
{
    const auto& preset = dynamic_cast<const HexUnitPreset&>(*unit.Preset());
    unit.GetTransform().SetLocalScale(unit.GetTransform().LocalScale() * preset.TemplateScale);
    auto* animator = unit.GetSceneObject().GetComponentInChildren<engine::Animator>(true);
    if (preset.DefaultAnimator && animator)
        animator->SetController(preset.DefaultAnimator);
}

bool HexUnitGraphic::IsUIVisible(const ABaseUnit& unit) const
{
    const auto* cell = dynamic_cast<const HexCell*>(unit.Cell());
    return !(cell && cell->Graphics && cell->Graphics->IsAnimatingReveal) && UnitGraphic::IsUIVisible(unit);
}

void HexUnitGraphic::Destroy()
{
    UnitGraphic::Destroy();
    if (MapObjectUIController)
        MapObjectUIController->Destroy();
    MapObjectUIController = nullptr;
}

} // namespace vexa
