#include "core/GameVersionTextController.h"

#include "core/AGame.h"
#include "core/GameVersion.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Label.h"

namespace vexa
{

void GameVersionTextController::OnStarted()
{
    const AGame* game = AGame::Instance();
    auto* label = GetSceneObject().GetComponent<engine::Label>();
    if (label && game && game->GameVersion)
        label->SetText(game->GameVersion->GetString(VersionDepth, Prefix, ZeroFormatting));
}

void GameVersionTextController::Describe(engine::TypeDescription<GameVersionTextController>& type)
{
    type.Field("VersionDepth", &GameVersionTextController::VersionDepth);
    type.Field("Prefix", &GameVersionTextController::Prefix);
    type.Field("ZeroFormatting", &GameVersionTextController::ZeroFormatting);
}

} // namespace vexa
