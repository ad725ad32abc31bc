/*
 * Puts the sprite for the current hero and mood on the image of the same object, and does so again
 * when the hero changes or a mood is set. It listens only while enabled, so OnEnabled shows the
 * present state to catch up.
 */
#include "ui/helpers/HeroPortrait.h"

#include "core/AGame.h"
#include "engine/content/Content.h"
#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"

namespace skarn
{

void HeroPortrait::OnEnabled()
{
    if (auto* heroes = vexa::AGame::Service<SkarnHeroManager>())
        _listening.Add(heroes->OnHeroChanged, this, &HeroPortrait::Show);
    Show();
}

void HeroPortrait::SetMood(const std::string& mood)
{
    _mood = mood;
    if (IsActiveAndEnabled())
        Show();
}

void HeroPortrait::Show()
{
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    const SkarnPlayerHeroPreset* hero = heroes ? heroes->GetCurrentHero() : nullptr;
    // Without a hero or an image the old picture stays.
    if (auto* image = GetSceneObject().GetComponent<engine::Image>(); hero && image)
        image->SetSprite(engine::Content::Get().Find<engine::Sprite>(hero->HeroId + "_" + _mood));
}

void HeroPortrait::Describe(engine::TypeDescription<HeroPortrait>& type)
{
    type.Property("Mood", &HeroPortrait::Mood, &HeroPortrait::SetMood);
}

} // namespace skarn
