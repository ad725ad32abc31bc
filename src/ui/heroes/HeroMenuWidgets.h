#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "view/screens/ABaseViewBehaviour.h"

namespace skarn
{

/// The badge for a hero that can join, or can reach the next level.
class HeroUpgradeNotificationController : public engine::Component
{
public:
    engine::Ref<engine::SceneObject> NewHeroNotification;
    engine::Ref<engine::SceneObject> NewUpgradeNotification;

    void ShowNotification(bool possibleUpgrade, bool newUnlockPossible);

    static void Describe(engine::TypeDescription<HeroUpgradeNotificationController>& type);
};

/// The menu's way to the heroes: shows who plays, and whether there is something new.
class MenuHeroButtonController : public engine::Component
{
public:
    engine::Ref<engine::Image> HeroImage;
    /// Optional.
    engine::Ref<HeroUpgradeNotificationController> NotificationController;
    /// Of the heroes with something new; optional.
    engine::Ref<engine::Label> Count;

    static void Describe(engine::TypeDescription<MenuHeroButtonController>& type);

private:
    void OnStarted() override;
    void ShowHero();
    void ShowNotification();
};

/// Hides an object from players who have only just begun.
class HideBeforeLevelsPlayed : public vexa::AViewBehaviour
{
public:
    engine::Ref<engine::SceneObject> Target;
    std::int32_t ShowAfterLevel = 3;

    static void Describe(engine::TypeDescription<HideBeforeLevelsPlayed>& type);

protected:
    void OnShow() override;
};

} // namespace skarn
