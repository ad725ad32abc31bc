#include "ui/level/SkarnMapUI.h"

#include "engine/content/Instantiate.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/TransformTweens.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "hexmap/camera/CameraController.h"
#include "level/heroes/SkarnPlayerMana.h"
#include "level/spells/ASkarnHeroSpellPreset.h"
#include "level/turns/ABaseSkarnGameStateController.h"
#include "view/controls/ProgressBars.h"

#include <cmath>
#include <utility>

namespace skarn
{

void CharacterMapUIController::Initialize(SkarnGameWorld& world, vexa::Wallet& wallet)
{
    HighlightManaBar(false);
    // The first levels have no spells.
    if (!world.ShouldEnableMana())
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
    _place = Place->GetTransform().LocalPosition() * world.PlayerHeroUnit->CharacterPreset->TemplateScale;
    Place->GetTransform().SetLocalPosition(_place);
    if (auto* camera = vexa::AGame::Service<vexa::CameraController>())
    {
        const glm::vec2 seen = camera->GetOrthoViewportWindowSize();
        HandleZoom(seen.x, seen.y);
        camera->OnOrthographicSizeChangedEvent.Add(this, &CharacterMapUIController::HandleZoom);
    }
}

void CharacterMapUIController::ResizeHero(float size)
{
    constexpr float Seconds = 0.25f;
    const auto* graphic = _world->PlayerHeroUnit->Graphic();
    engine::Transform* model = graphic ? graphic->ModelTransform() : nullptr;
    if (!model || size == std::exchange(_heroSize, size))
        return;
    if (!_fullScale)
        _fullScale = model->LocalScale();
    engine::Tweens::Get().Kill(model);
    engine::Transform& place = Place->GetTransform();
    engine::Tweens::Get().Kill(&place);
    engine::TweenScale(*model, *_fullScale * size, Seconds)->SetEase(engine::Ease::OutBack);
    engine::TweenLocalPosition(place, _place * size, Seconds)->SetEase(engine::Ease::OutBack);
}

void CharacterMapUIController::HandleZoom(float seenWidth, float seenHeight)
{
    const float width = ABaseSkarnGameStateController::ManaBarWidth(seenWidth, seenHeight);
    const auto& bar = static_cast<const engine::RectTransform&>(Group->GetTransform());
    Place->GetTransform().SetLocalScale(glm::vec3(width / bar.GetRect().width));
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

void CharacterMapUIController::OnCameraRotationChanged(const glm::vec3&, const glm::quat& cameraRotation, bool,
                                                       const glm::vec3& lookAtCameraVector)
{
    // It hangs behind the hero's head, wherever the camera looks from.
    const float heading = glm::degrees(std::atan2(lookAtCameraVector.x, lookAtCameraVector.z));
    GetTransform().SetEulerAngles({0, heading, 0});
    if (Place)
        Place->GetTransform().SetRotation(cameraRotation);
}

void CharacterMapUIController::FadeTo(float alpha)
{
    if (Group)
        engine::FadeTo(*Group, alpha, 0.8f);
}

void CharacterMapUIController::Describe(engine::TypeDescription<CharacterMapUIController>& type)
{
    type.Field("Place", &CharacterMapUIController::Place);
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
    if (!_character)
        return;
    _character->Initialize(world, *world.CurrentPlayer()->Wallet());
    AddRotationListener(*_character);
}

void SkarnMapUI::OnStarted()
{
    auto* camera = vexa::AGame::Service<vexa::CameraController>();
    if (!camera)
        return;
    camera->OnYRotationChangedEvent.Add(this, &SkarnMapUI::HandleCameraRotationChanged);
    camera->OnVerticalRotationChangedEvent.Add(this, &SkarnMapUI::HandleCameraRotationChanged);
}

void SkarnMapUI::AddRotationListener(vexa::ICameraRotationChangeListener& listener)
{
    listener.OnDestroyedEvent.Add(this, &SkarnMapUI::OnCameraRotationListenerDestroyed);
    _cameraRotationChangeListeners.push_back(&listener);
    HandleCameraRotationChanged(0);
}

void SkarnMapUI::HandleCameraRotationChanged(float)
{
    const auto* camera = vexa::AGame::Service<vexa::CameraController>();
    if (!camera || !camera->RootCameraTransform)
        return;
    const engine::Transform& eye = camera->RootCameraTransform->GetTransform();
    for (auto* listener : _cameraRotationChangeListeners)
        listener->OnCameraRotationChanged(eye.Position(), eye.Rotation(), camera->IsOrthographic(), eye.Forward());
}

void SkarnMapUI::OnCameraRotationListenerDestroyed(vexa::ICameraRotationChangeListener& listener)
{
    std::erase(_cameraRotationChangeListeners, &listener);
}

void SkarnMapUI::Describe(engine::TypeDescription<SkarnMapUI>& type)
{
    type.Field("UnitMapUIRootTransform", &SkarnMapUI::UnitMapUIRootTransform);
    type.Field("CharacterMapUIPreset", &SkarnMapUI::CharacterMapUIPreset);
}

} // namespace skarn
