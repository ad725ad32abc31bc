#include "level/objects/SpecialMapObjectPresets.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

void SkarnGeyserMapObjectPreset::Describe(engine::TypeDescription<SkarnGeyserMapObjectPreset>& type)
{
    type.Extends<ASkarnConvertOnOwnedMapObjectPreset<SkarnGeyserMapObject>>();
    type.Field("NumberToConvert", &SkarnGeyserMapObjectPreset::NumberToConvert);
    type.Field("Range", &SkarnGeyserMapObjectPreset::Range);
    type.Field("GeyserProjectileTemplate", &SkarnGeyserMapObjectPreset::GeyserProjectileTemplate);
    type.Field("GeyserExplosionTemplate", &SkarnGeyserMapObjectPreset::GeyserExplosionTemplate);
}

void SkarnOracleMapObjectPreset::Describe(engine::TypeDescription<SkarnOracleMapObjectPreset>& type)
{
    type.Extends<ASkarnConvertOnOwnedMapObjectPreset<SkarnOracleMapObject>>();
    type.Field("NumberToConvert", &SkarnOracleMapObjectPreset::NumberToConvert);
    type.Field("OracleRevealParticlesTemplate", &SkarnOracleMapObjectPreset::OracleRevealParticlesTemplate);
}

void SkarnRunestoneMapObjectPreset::Describe(engine::TypeDescription<SkarnRunestoneMapObjectPreset>& type)
{
    type.Extends<ASkarnConvertOnOwnedMapObjectPreset<SkarnRunestoneMapObject>>();
    type.Field("ConvertLength", &SkarnRunestoneMapObjectPreset::ConvertLength);
    type.Field("RunestoneType", &SkarnRunestoneMapObjectPreset::RunestoneType);
    type.Field("RunestoneProjectileTemplate", &SkarnRunestoneMapObjectPreset::RunestoneProjectileTemplate);
}

} // namespace skarn
