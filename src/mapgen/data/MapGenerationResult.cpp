#include "mapgen/data/MapGenerationResult.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/presets/CityPreset.h"
#include "hexmap/turns/PlayerBrain.h"

namespace vexa
{

void MapGeneratedPlayer::Describe(engine::TypeDescription<MapGeneratedPlayer>& type)
{
    type.Field("PlayerNumber", &MapGeneratedPlayer::PlayerNumber);
    type.Field("TeamNumber", &MapGeneratedPlayer::TeamNumber);
    type.Field("Brain", &MapGeneratedPlayer::Brain);
    type.Field("PlayerPreset", &MapGeneratedPlayer::PlayerPreset);
    type.Field("Color", &MapGeneratedPlayer::Color);
}

} // namespace vexa
