/*
 * Keeps the menu's hero button up to date and hides an object from players with few levels behind
 * them. At the start the button subscribes to hero changes and, if there is a badge and a source
 * of news, to those as well. A direct call follows each subscription, so the first display does
 * not wait for an event. The handlers rely on the manager that OnStarted found, and ask for it
 * anew each time.
 */
#include "ui/heroes/HeroMenuWidgets.h"

#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"
#include "level/heroes/SkarnHeroNotificationManager.h"
#include "progress/GlobalData.h"

#include <algorithm>

using vexa::AGame;

namespace skarn
{

void HeroUpgradeNotificationController::ShowNotification(bool possibleUpgrade, bool newUnlockPossible)
{
    GetSceneObject().SetActive(possibleUpgrade || newUnlockPossible);
    // A new hero outranks an upgrade: when both are possible, only the mark for the hero shows.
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
    // The count hangs on this as well, since ShowNotification writes both badge and count.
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
    const auto& heroes = *AGame::Service<SkarnHeroManager>();
    const UpgradesPossible possible = heroes.HeroNotification->IsPossibleNewUpgrade();
    NotificationController->ShowNotification(possible.PossibleUpgrade, possible.PossibleUnlock);
    const auto hasNews = [&](const auto& hero)
    {
        // Asked for each hero by id, and a hero with both an upgrade and an unlock adds just 1 to
        // the count.
        const UpgradesPossible own = heroes.HeroNotification->IsPossibleNewUpgrade(hero->HeroId);
        return own.PossibleUpgrade || own.PossibleUnlock;
    };
    if (Count)
        Count->SetText(std::to_string(std::ranges::count_if(heroes.Heroes, hasNews)));
}

void MenuHeroButtonController::Describe(engine::TypeDescription<MenuHeroButtonController>& type)
{
    type.Field("HeroImage", &MenuHeroButtonController::HeroImage);
    type.Field("NotificationController", &MenuHeroButtonController::NotificationController);
    type.Field("Count", &MenuHeroButtonController::Count);
}

void HideBeforeLevelsPlayed::OnShow()
{
    AViewBehaviour::OnShow();
    // Strictly more: with the default of 3 the object stays hidden after three levels and appears
    // after the fourth, at the next show.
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
