#pragma once

#include "core/AServiceManager.h"
#include "engine/motion/Tween.h"
#include "graphics/parallax/AParallaxLayer.h"

namespace engine
{
class Camera;
class CanvasGroup;
class Image;
class RectTransform;
class Sprite;
} // namespace engine

namespace vexa
{
struct ScreenChangingData;
}

namespace skarn
{

/// One layer of the background as it stands at rest.
struct LayerPreset
{
    engine::Ref<AParallaxLayer> Layer;
    /// Never 0.
    float BaseDepth = 1;
    glm::vec3 BaseScale{1};

    static void Describe(engine::TypeDescription<LayerPreset>& type);
};

/// The sky behind the menu's screens. It stays while they change: the player flies into it on the way to a world, and
/// comes down from the stars when the game begins.
class ParallaxManager : public vexa::AServiceManager<ParallaxManager>
{
public:
    using Callback = engine::Delegate<>;

    engine::Ref<engine::RectTransform> WorldTransform;
    engine::Ref<engine::Camera> ParallaxCamera;
    std::vector<LayerPreset> Layers;
    /// Both skies that `ShowSky` shows. They appear once the player has come down from the stars.
    engine::Ref<engine::CanvasGroup> SkyGroup;
    engine::Ref<engine::Image> Sky;
    engine::Ref<engine::Image> NextSky;
    /// Where the world lies while the player is among the stars.
    int SkyAnimationYOffset = -1800;
    int SkyAnimationDuration = 2;
    int ZoomAnimationScale = 2;
    int ZoomAnimationDuration = 1;
    std::string MenuScreenName;
    std::string CampaignScreenName;
    std::string AchievementsScreenName;

    /// Of all layers' depths: 0 is flat.
    float DepthScale() const { return _depthScale; }
    void SetDepthScale(float scale);
    /// What the layers grow by; deeper ones less.
    const glm::vec3& LayerScaleAddition() const { return _layerScaleAddition; }
    void SetLayerScaleAddition(const glm::vec3& addition);
    float LayerScaleAll() const { return _layerScaleAddition.x; }
    void SetLayerScaleAll(float scale) { SetLayerScaleAddition(glm::vec3(scale)); }
    /// Turns near and far round.
    bool FlipDepth() const { return _flipDepth; }
    void SetFlipDepth(bool flip);

    bool Visible() const;
    void SetVisible(bool visible);

    /// `share` of the way from one sky to the next.
    void ShowSky(const engine::Ref<engine::Sprite>& sky, const engine::Ref<engine::Sprite>& next = {}, float share = 0);

    // One animation runs at a time: the next one goes on from where the last one is, whose callback is not called.

    void AnimateFromStars(Callback onComplete = {});
    void AnimateZoomIn(Callback onComplete = {})
    {
        Zoom(static_cast<float>(ZoomAnimationScale), std::move(onComplete));
    }
    void AnimateZoomOut(Callback onComplete = {}) { Zoom(0, std::move(onComplete)); }
    void EndActiveTween();

    static void Describe(engine::TypeDescription<ParallaxManager>& type);

protected:
    void RegisterOnCreate() override;
    void UnregisterOnTeardown() override;

private:
    void OnStarted() override;
    void OnScreenStartChanging(const vexa::ScreenChangingData& change);
    void Zoom(float scale, Callback onComplete);
    void Begin(const engine::TweenHandle& tween, Callback onComplete);

    float _depthScale = 1;
    glm::vec3 _layerScaleAddition{0};
    bool _flipDepth = false;
    /// The middle of all depths.
    float _mirror = 0;
    engine::TweenHandle _activeTween;
};

} // namespace skarn
