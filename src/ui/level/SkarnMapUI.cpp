#include "ui/level/SkarnMapUI.h"

#include "engine/content/Instantiate.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/TransformTweens.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "level/heroes/SkarnPlayerMana.h"
#include "level/spells/ASkarnHeroSpellPreset.h"
#include "view/controls/ProgressBars.h"

namespace skarn
{

void CharacterMapUIController::Initialize(SkarnGameWorld& world, vexa::Wallet& wallet)
{
    HighlightManaBar(false);
    if (Group && !world.ShouldEnableMana())
        Group->SetAlpha(0);
    if (ProgressBar)
        ProgressBar->JumpToProgress(0);
    const ASkarnHeroSpellPreset* spell = world.PlayerHeroUnit->CharacterPreset->Spell.Get();
    if (SpellIcon && spell)
        SpellIcon->SetSprite(spell->RoundIcon);
    _world = &world;
    _manaToCastSpell = std::max(world.PlayerMana->CellsToCastSpell, 1);
    wallet.SignalOnCurrencyDisplayValueChange.Add(this, &CharacterMapUIController::ManaAnimatedChangedHandler);
    world.MapEventAggregator->Register(this, &CharacterMapUIController::HandleLevelEndedEvent);
    world.PlayerHeroUnit->OnMapEntityMoved.Add(this, &CharacterMapUIController::HandleHeroMoved);
}

void CharacterMapUIController::StepAside(bool aside)
{
    constexpr float Size = 0.5f, Seconds = 0.25f;
    const auto* graphic = _world->PlayerHeroUnit->Graphic();
    engine::Transform* model = graphic ? graphic->ModelTransform() : nullptr;
    if (!model || aside == _heroScale.has_value())
        return;
    if (aside)
        _heroScale = model->LocalScale();
    engine::Tweens::Get().Kill(model);
    engine::TweenScale(*model, aside ? *_heroScale * Size : *_heroScale, Seconds)->SetEase(engine::Ease::OutBack);
    if (!aside)
        _heroScale.reset();
    if (_world->ShouldEnableMana())
        FadeTo(aside ? 0 : 1);
}

void CharacterMapUIController::HighlightManaBar(bool highlighted)
{
    if (ProgressBarHighlighter)
        ProgressBarHighlighter->SetActive(highlighted);
}

void CharacterMapUIController::ManaAnimatedChangedHandler(vexa::ACurrencyPocket& changedPocket, const engine::Value&)
{
    const auto* mana = dynamic_cast<const vexa::CurrencyPocketInt*>(&changedPocket);
    if (!mana || mana->BaseDefinition()->UniqueID != "SkarnMana" || !ProgressBar)
        return;
    const float progress = static_cast<float>(static_cast<int>(mana->Value())) / static_cast<float>(_manaToCastSpell);
    if (_world && _world->IsSpedUp())
        ProgressBar->JumpToProgress(progress);
    else
        ProgressBar->SetProgress(progress);
}

void CharacterMapUIController::HandleHeroMoved(SkarnPlayerHeroUnit& hero)
{
    if (const engine::Transform* model = hero.Graphic() ? hero.Graphic()->ModelTransform() : nullptr)
        GetTransform().SetPosition(model->Position());
}

void CharacterMapUIController::FadeTo(float alpha)
{
    if (Group)
        engine::FadeTo(*Group, alpha, 0.8f);
}

void CharacterMapUIController::Describe(engine::TypeDescription<CharacterMapUIController>& type)
{
    type.Field("Group", &CharacterMapUIController::Group);
    type.Field("ProgressBar", &CharacterMapUIController::ProgressBar);
    type.Field("ProgressBarHighlighter", &CharacterMapUIController::ProgressBarHighlighter);
    type.Field("SpellIcon", &CharacterMapUIController::SpellIcon);
}

void SkarnMapUI::CreateCharacterMapUI(SkarnPlayerHeroUnit& character, SkarnGameWorld& world)
{
    engine::SceneObject& made = engine::Instantiate(*CharacterMapUIPreset, UnitMapUIRootTransform.Get());
    made.GetTransform().SetPosition(character.GetPosition());
    _character = made.GetComponent<skarn::CharacterMapUIController>();
    if (_character)
        _character->Initialize(world, *world.CurrentPlayer()->Wallet());
}

void SkarnMapUI::Describe(engine::TypeDescription<SkarnMapUI>& type)
{
    type.Field("UnitMapUIRootTransform", &SkarnMapUI::UnitMapUIRootTransform);
    type.Field("CharacterMapUIPreset", &SkarnMapUI::CharacterMapUIPreset);
}

} // namespace skarn
