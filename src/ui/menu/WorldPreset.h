#pragma once

#include "engine/base/Described.h"
#include "engine/content/Asset.h"
#include "engine/graphics/Sprite.h"

namespace skarn
{

/// What the menu shows of a world.
class WorldPreset : public engine::Asset
{
public:
    engine::Ref<engine::Sprite> WorldImage;
    std::string TitleTerm;
    bool LockedByDefault = false;
    int RequiredWorldForUnlock = 0;
    int RequiredLevelsForUnlock = 20;

    bool IsUnlocked() const { return !LockedByDefault || CurrentProgress() >= RequiredLevelsForUnlock; }
    /// Towards being unlocked: levels won in the world before.
    int CurrentProgress() const;

    static void Describe(engine::TypeDescription<WorldPreset>& type);
};

} // namespace skarn
