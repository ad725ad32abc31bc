#pragma once

#include "economy/Wallet.h"
#include "hexmap/camera/ICameraRotationChangeListener.h"
#include "hexmap/graphics/MapGraphics.h"
#include "level/events/LevelEvents.h"
#include "level/world/SkarnGameWorld.h"

namespace engine
{
class CanvasGroup;
class Image;
} // namespace engine

namespace vexa
{
class DeltaProgressBarController;
}

namespace skarn
{

/// The hero's mana bar. It goes where the hero goes, and faces the camera.
class CharacterMapUIController : public engine::Component, public vexa::ICameraRotationChangeListener
{
public:
    /// What hangs over the hero.
    engine::Ref<engine::SceneObject> Place;
    engine::Ref<engine::CanvasGroup> Group;
    engine::Ref<vexa::DeltaProgressBarController> ProgressBar;
    engine::Ref<engine::SceneObject> ProgressBarHighlighter;
    /// Of the spell that the bar is for.
    engine::Ref<engine::Image> SpellIcon;

    void Initialize(SkarnGameWorld& world, vexa::Wallet& wallet);
    void HighlightManaBar(bool highlighted);
    void ShowCharacterMapUI() { FadeTo(1); }
    void HideCharacterMapUI() { FadeTo(0); }
    /// The hero hides less of the land behind it while the player chooses.
    void ResizeHero(float size);
    void OnCameraRotationChanged(const glm::vec3& cameraPosition, const glm::quat& cameraRotation, bool orthographic,
                                 const glm::vec3& lookAtCameraVector) override;

    static void Describe(engine::TypeDescription<CharacterMapUIController>& type);

protected:
    void OnDestroyed() override { OnDestroyedEvent.Dispatch(*this); }

private:
    void ManaAnimatedChangedHandler(vexa::ACurrencyPocket& changedPocket, const engine::Value& shownBefore);
    void HandleHeroMoved(SkarnPlayerHeroUnit& hero);
    void HandleLevelEndedEvent(const LevelEndedEvent&) { HideCharacterMapUI(); }
    void FadeTo(float alpha);
    /// On the screen the bar is always as large.
    void HandleZoom(float seenWidth, float seenHeight);

    engine::Ref<SkarnGameWorld> _world;
    int _manaToCastSpell = 1;
    /// Over the hero at its full size.
    glm::vec3 _place{0};
    float _heroSize = 1;
    /// Of the hero's model at its full size.
    std::optional<glm::vec3> _fullScale;
};

/// What floats over the map.
class SkarnMapUI : public vexa::AMapUI, public ICharacterMapUI
{
public:
    engine::Ref<engine::SceneObject> UnitMapUIRootTransform;
    engine::Ref<engine::SceneObject> CharacterMapUIPreset;

    /// Null until the hero stands on the map.
    skarn::CharacterMapUIController* CharacterUI() const { return _character.Get(); }

    vexa::IMapObjectUIController* CreateMapUI(vexa::IMapEntity&) override { return nullptr; }
    void CreateCharacterMapUI(SkarnPlayerHeroUnit& character, SkarnGameWorld& world) override;
    /// It hears at once how the camera stands, and whenever that changes.
    void AddRotationListener(vexa::ICameraRotationChangeListener& listener);

    static void Describe(engine::TypeDescription<SkarnMapUI>& type);

protected:
    void OnStarted() override;

private:
    void HandleCameraRotationChanged(float);
    void OnCameraRotationListenerDestroyed(vexa::ICameraRotationChangeListener& listener);

    std::vector<vexa::ICameraRotationChangeListener*> _cameraRotationChangeListeners;
    engine::Ref<skarn::CharacterMapUIController> _character;
};

} // namespace skarn
