#include "hexmap/presets/BiomeTextureSettings.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void BiomeTextureOffset::Describe(engine::TypeDescription<BiomeTextureOffset>& type)
{
    type.Field("BiomePreset", &BiomeTextureOffset::BiomePreset);
    type.Field("Offset", &BiomeTextureOffset::Offset);
}

void BiomeTextureSettings::ApplySettingsToTilePresets() const
{
    const glm::vec2 atlas = AtlasTexture->Size();
    const glm::vec2 scale =
        glm::vec2(static_cast<float>(BiomeSubTextureSize.Width), static_cast<float>(BiomeSubTextureSize.Height)) /
        atlas;
    for (const BiomeTextureOffset& entry : BiomeOffsets)
        if (entry.BiomePreset)
            entry.BiomePreset->SetTextureParams(scale * glm::vec2(entry.Offset), scale, entry.Offset.x);
}

void BiomeTextureSettings::Describe(engine::TypeDescription<BiomeTextureSettings>& type)
{
    type.Field("AtlasTexture", &BiomeTextureSettings::AtlasTexture);
    type.Field("BiomeSubTextureSize", &BiomeTextureSettings::BiomeSubTextureSize);
    type.Field("BiomeOffsets", &BiomeTextureSettings::BiomeOffsets);
}

} // namespace vexa
