#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "ui/helpers/LockedWorldNotice.h"

namespace skarn
{

/// One world in the menu. A locked one tells what it takes when it is tapped.
class WorldSelectIcon : public engine::Component
{
public:
    engine::Ref<engine::Image> WorldImage;
    engine::Ref<engine::Label> ProgressText;
    engine::Ref<engine::Image> ProgressImage;
    engine::Ref<engine::SceneObject> LockedOverlayGO;
    engine::Ref<engine::SceneObject> UnlockedGO;
    /// Burn on the picture of the world with the volcano.
    engine::Ref<engine::SceneObject> Flames;
    engine::Ref<engine::Sprite> BurningWorld;
    engine::Ref<engine::Button> WorldButton;
    LockedWorldNotice Notice;
    engine::Color LockedWorldColor = engine::Color::White();

    void SetState(bool unlocked, const engine::Ref<engine::Sprite>& icon, int currentProgress, int targetProgress);
    /// What a locked world takes.
    void TellIfLocked();

    static void Describe(engine::TypeDescription<WorldSelectIcon>& type);

private:
    void OnStarted() override;

    bool _unlocked = true;
    int _levelsToUnlock = 0;
};

} // namespace skarn
