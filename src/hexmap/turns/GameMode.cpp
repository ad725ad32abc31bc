#include "hexmap/turns/GameMode.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void AGameMode::Describe(engine::TypeDescription<AGameMode>& type)
{
    type.Field("GameModeSceneName", &AGameMode::GameModeSceneName);
}

} // namespace vexa
