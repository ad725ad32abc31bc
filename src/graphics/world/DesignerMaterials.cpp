#include "graphics/world/DesignerMaterials.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

void DesignerMaterials::Describe(engine::TypeDescription<DesignerMaterials>& type)
{
    type.Field("CellMaterial", &DesignerMaterials::CellMaterial);
    type.Field("CellFogMaterial", &DesignerMaterials::CellFogMaterial);
    type.Field("CellOwnedMaterial", &DesignerMaterials::CellOwnedMaterial);
    type.Field("CellOwnedFogMaterial", &DesignerMaterials::CellOwnedFogMaterial);
    type.Field("WaterRevealMaterial", &DesignerMaterials::WaterRevealMaterial);
    type.Field("CellConvertMaterial", &DesignerMaterials::CellConvertMaterial);
    type.Field("CellConvertFogMaterial", &DesignerMaterials::CellConvertFogMaterial);
    type.Field("CellRevealMaterial", &DesignerMaterials::CellRevealMaterial);
    type.Field("CellRevealFogMaterial", &DesignerMaterials::CellRevealFogMaterial);
    type.Field("CellRevealConvertMaterial", &DesignerMaterials::CellRevealConvertMaterial);
    type.Field("CellRevealConvertFogMaterial", &DesignerMaterials::CellRevealConvertFogMaterial);
    type.Field("ObjectMaterial", &DesignerMaterials::ObjectMaterial);
    type.Field("ObjectOwnedMaterial", &DesignerMaterials::ObjectOwnedMaterial);
    type.Field("ObjectConvertMaterial", &DesignerMaterials::ObjectConvertMaterial);
    type.Field("ObjectConvertAdvancedMaterial", &DesignerMaterials::ObjectConvertAdvancedMaterial);
    type.Field("ObjectRevealMaterial", &DesignerMaterials::ObjectRevealMaterial);
    type.Field("ObjectConvertRevealMaterial", &DesignerMaterials::ObjectConvertRevealMaterial);
    type.Field("ObjectConvertRevealAdvancedMaterial", &DesignerMaterials::ObjectConvertRevealAdvancedMaterial);
    type.Field("RevealShadowMaterial", &DesignerMaterials::RevealShadowMaterial);
    type.Field("HideShadowMaterial", &DesignerMaterials::HideShadowMaterial);
    type.Field("ShadowMaterial", &DesignerMaterials::ShadowMaterial);
    type.Field("ThingShadowMaterial", &DesignerMaterials::ThingShadowMaterial);
}

} // namespace skarn
