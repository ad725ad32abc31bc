#include "mapgen/SkarnBiomePreset.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

void SkarnBiomePreset::Describe(engine::TypeDescription<SkarnBiomePreset>& type)
{
    type.Extends<BiomeTilePreset>();
    type.Field("BiomeIcon", &SkarnBiomePreset::BiomeIcon);
    type.Field("ChosenIcon", &SkarnBiomePreset::ChosenIcon);
    type.Field("DisabledIcon", &SkarnBiomePreset::DisabledIcon);
    type.Field("BiomeWorldIcon", &SkarnBiomePreset::BiomeWorldIcon);
    type.Field("HeightIcon", &SkarnBiomePreset::HeightIcon);
    type.Field("RevealColor", &SkarnBiomePreset::RevealColor);
}

} // namespace skarn
