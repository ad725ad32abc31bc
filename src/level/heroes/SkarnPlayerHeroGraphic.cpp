#include "level/heroes/SkarnPlayerHeroGraphic.h"

#include "engine/content/Instantiate.h"
#include "engine/graphics/ParticleSystem.h"
#include "level/heroes/SkarnPlayerHeroUnit.h"
#include "level/world/SkarnHexCell.h"

namespace skarn
{

void SkarnPlayerHeroGraphic::UpdateState(SkarnPlayerHeroUnit& hero)
{
    engine::Transform* model = ModelTransform();
    if (model)
        model->GetSceneObject().SetActive(hero.Cell != nullptr);
    const auto original = hero.CharacterPreset ? hero.CharacterPreset->GetTemplate() : nullptr;
    if (model || !hero.Cell || !original)
        return;

    const auto& terrain = hero.Cell->LevelData().GetTerrainTilePreset();
    const glm::vec3 place = hero.GetPosition() + (terrain ? terrain->UnitModelOffset : glm::vec3(0));
    engine::SceneObject& made = engine::Instantiate(*original, nullptr, {.Position = place});
    SetModelTransform(&made.GetTransform());
    made.GetTransform().SetLocalScale(made.GetTransform().LocalScale() * hero.CharacterPreset->TemplateScale);
    CharacterAnimator = made.GetComponentInChildren<engine::Animator>();
}

void SkarnPlayerHeroGraphic::Pause(bool paused)
{
    if (CharacterAnimator)
        CharacterAnimator->SetEnabled(!paused);
}

void SkarnPlayerHeroGraphic::SetAnimationScale(float scale)
{
    if (CharacterAnimator)
        CharacterAnimator->SetSpeed(scale);
}

void SkarnPlayerHeroGraphic::TriggerCastSpellAnimation()
{
    Trigger("CastSpell");
    if (const engine::Transform* model = ModelTransform())
        for (auto* particles : model->GetSceneObject().GetComponentsInChildren<engine::ParticleSystem>())
            particles->Play();
}

void SkarnPlayerHeroGraphic::Trigger(const char* name)
{
    if (CharacterAnimator)
        CharacterAnimator->SetTrigger(name);
}

} // namespace skarn
