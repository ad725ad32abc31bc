#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/Material.h"

namespace skarn
{

/// How land and things look in each of their states, as a designer made it. "Fog" is for walls, which fade into the
/// clouds.
struct DesignerMaterials
{
    engine::Ref<engine::Material> CellMaterial;
    engine::Ref<engine::Material> CellFogMaterial;
    engine::Ref<engine::Material> CellOwnedMaterial;
    engine::Ref<engine::Material> CellOwnedFogMaterial;
    engine::Ref<engine::Material> WaterRevealMaterial;
    engine::Ref<engine::Material> CellConvertMaterial;
    engine::Ref<engine::Material> CellConvertFogMaterial;
    engine::Ref<engine::Material> CellRevealMaterial;
    engine::Ref<engine::Material> CellRevealFogMaterial;
    engine::Ref<engine::Material> CellRevealConvertMaterial;
    engine::Ref<engine::Material> CellRevealConvertFogMaterial;
    engine::Ref<engine::Material> ObjectMaterial;
    engine::Ref<engine::Material> ObjectOwnedMaterial;
    engine::Ref<engine::Material> ObjectConvertMaterial;
    engine::Ref<engine::Material> ObjectConvertAdvancedMaterial;
    engine::Ref<engine::Material> ObjectRevealMaterial;
    engine::Ref<engine::Material> ObjectConvertRevealMaterial;
    engine::Ref<engine::Material> ObjectConvertRevealAdvancedMaterial;
    engine::Ref<engine::Material> RevealShadowMaterial;
    engine::Ref<engine::Material> HideShadowMaterial;
    engine::Ref<engine::Material> ShadowMaterial;
    /// Soft ones under trees and other things.
    engine::Ref<engine::Material> ThingShadowMaterial;

    static void Describe(engine::TypeDescription<DesignerMaterials>& type);
};

} // namespace skarn
