#include "ui/heroes/HeroMenuWidgets.h"

#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"
#include "level/heroes/SkarnHeroNotificationManager.h"
#include "progress/GlobalData.h"

using vexa::AGame;

namespace skarn
{

void HeroUpgradeNotificationController::ShowNotification(bool possibleUpgrade, bool newUnlockPossible)
{
    GetSceneObject().SetActive(possibleUpgrade || newUnlockPossible);
    NewHeroNotification->SetActive(newUnlockPossible);
    NewUpgradeNotification->SetActive(possibleUpgrade && !newUnlockPossible);
}

void HeroUpgradeNotificationController::Describe(engine::TypeDescription<HeroUpgradeNotificationController>& type)
{
    type.Field("NewHeroNotification", &HeroUpgradeNotificationController::NewHeroNotification);
    type.Field("NewUpgradeNotification", &HeroUpgradeNotificationController::NewUpgradeNotification);
}

void MenuHeroButtonController::OnStarted()
{
    auto* heroes = AGame::Service<SkarnHeroManager>();
    if (!heroes)
        return;
    heroes->OnHeroChanged.Add(this, &MenuHeroButtonController::ShowHero);
    ShowHero();
    if (!heroes->HeroNotification || !NotificationController)
        return;
    heroes->HeroNotification->OnChange.Add(this, &MenuHeroButtonController::ShowNotification);
    ShowNotification();
}

void MenuHeroButtonController::ShowHero()
{
    if (const auto* hero = AGame::Service<SkarnHeroManager>()->GetCurrentHero())
        HeroImage->SetSprite(hero->HeroImageFull);
}

void MenuHeroButtonController::ShowNotification()
{
    const UpgradesPossible possible = AGame::Service<SkarnHeroManager>()->HeroNotification->IsPossibleNewUpgrade();
    NotificationController->ShowNotification(possible.PossibleUpgrade, possible.PossibleUnlock);
}

void MenuHeroButtonController::Describe(engine::TypeDescription<MenuHeroButtonController>& type)
{
    type.Field("HeroImage", &MenuHeroButtonController::HeroImage);
    type.Field("NotificationController", &MenuHeroButtonController::NotificationController);
}

void HideBeforeLevelsPlayed::OnShow()
{
    AViewBehaviour::OnShow();
    if (Target)
        Target->SetActive(GlobalData::ApplicationData().LevelsPlayed > ShowAfterLevel);
}

void HideBeforeLevelsPlayed::Describe(engine::TypeDescription<HideBeforeLevelsPlayed>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("Target", &HideBeforeLevelsPlayed::Target);
    type.Field("ShowAfterLevel", &HideBeforeLevelsPlayed::ShowAfterLevel);
}

} // namespace skarn
