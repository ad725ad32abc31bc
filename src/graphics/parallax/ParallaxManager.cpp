#include "graphics/parallax/ParallaxManager.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Camera.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "graphics/parallax/ParallaxLayerManager.h"
#include "view/screens/ScreenManager.h"

using vexa::AGame;

namespace skarn
{

void ParallaxManager::RegisterOnCreate()
{
    AServiceManager::RegisterOnCreate();
    SetVisible(false);
}

void ParallaxManager::UnregisterOnTeardown()
{
    EndActiveTween();
    AServiceManager::UnregisterOnTeardown();
}

void ParallaxManager::OnStarted()
{
    // The layers' manager may be younger.
    SetVisible(Visible());
    if (auto* screens = AGame::Service<vexa::ScreenManager>())
        screens->OnScreenStartChangingSignal.Add(this, &ParallaxManager::OnScreenStartChanging);
}

void ParallaxManager::OnScreenStartChanging(const vexa::ScreenChangingData& change)
{
    const std::string& screen = change.NewScreenName;
    SetVisible(screen == MenuScreenName || screen == CampaignScreenName || screen == AchievementsScreenName);
    // Between the menu and the campaign the player has flown.
    if (screen == CampaignScreenName && change.OldScreenName != MenuScreenName)
        SetLayerScaleAll(static_cast<float>(ZoomAnimationScale));
    else if (screen == MenuScreenName && change.OldScreenName != CampaignScreenName)
        SetLayerScaleAll(0);
}

void ParallaxManager::SetDepthScale(float scale)
{
    _depthScale = scale;
    for (const LayerPreset& preset : Layers)
        if (preset.Layer)
            preset.Layer->SetDepth((_flipDepth ? 2 * _mirror - preset.BaseDepth : preset.BaseDepth) * scale);
}

void ParallaxManager::SetLayerScaleAddition(const glm::vec3& addition)
{
    _layerScaleAddition = addition;
    for (const LayerPreset& preset : Layers)
        if (preset.Layer && preset.BaseDepth != 0)
            preset.Layer->GetTransform().SetLocalScale(preset.BaseScale +
                                                       preset.BaseScale * addition / std::abs(preset.BaseDepth));
}

void ParallaxManager::SetFlipDepth(bool flip)
{
    _flipDepth = flip;
    const auto [nearest, farthest] = std::ranges::minmax_element(Layers, {}, &LayerPreset::BaseDepth);
    _mirror = Layers.empty() ? 0 : (nearest->BaseDepth + farthest->BaseDepth) / 2;
    SetDepthScale(_depthScale);
}

bool ParallaxManager::Visible() const
{
    return ParallaxCamera && ParallaxCamera->Enabled();
}

void ParallaxManager::SetVisible(bool visible)
{
    if (ParallaxCamera)
        ParallaxCamera->SetEnabled(visible);
    if (auto* layers = AGame::Service<ParallaxLayerManager>())
        layers->SetEnabled(visible);
}

void ParallaxManager::ShowSky(const engine::Ref<engine::Sprite>& sky, const engine::Ref<engine::Sprite>& next,
                              float share)
{
    const auto show =
        [](const engine::Ref<engine::Image>& image, const engine::Ref<engine::Sprite>& sprite, float alpha)
    {
        if (!image)
            return;
        image->SetEnabled(sprite && alpha > 0);
        image->SetSprite(sprite);
        image->SetAlpha(alpha);
    };
    show(Sky, sky, 1);
    show(NextSky, next, share);
}

void ParallaxManager::AnimateFromStars(Callback onComplete)
{
    EndActiveTween();
    const auto duration = static_cast<float>(SkyAnimationDuration);
    auto sequence = engine::TweenSequence::Make();
    SetDepthScale(0);
    if (WorldTransform)
    {
        const auto height = [world = WorldTransform] { return world->AnchoredPosition().y; };
        const auto setHeight = [world = WorldTransform](const float& y) {
            world->SetAnchoredPosition({world->AnchoredPosition().x, y});
        };
        setHeight(static_cast<float>(SkyAnimationYOffset));
        sequence->Append(engine::TweenValue<float>(height, setHeight, 0, duration)
                             ->SetOwner(WorldTransform.Get())
                             ->SetEase(engine::Ease::InOutQuad));
    }
    if (SkyGroup)
    {
        // Its upper edge would stand out against the stars.
        SkyGroup->SetAlpha(0);
        engine::TweenAlpha(*SkyGroup, 1, duration / 2)->SetDelay(duration);
    }
    sequence->Insert(0, engine::TweenValue<float>([this] { return _depthScale; },
                                                  [this](const float& scale) { SetDepthScale(scale); }, 1, duration)
                            ->SetEase(engine::Ease::InQuad));
    Begin(sequence, std::move(onComplete));
}

void ParallaxManager::Zoom(float scale, Callback onComplete)
{
    EndActiveTween();
    Begin(engine::TweenValue<float>([this] { return LayerScaleAll(); },
                                    [this](const float& value) { SetLayerScaleAll(value); }, scale,
                                    static_cast<float>(ZoomAnimationDuration))
              ->SetEase(engine::Ease::InOutQuad),
          std::move(onComplete));
}

void ParallaxManager::Begin(const engine::TweenHandle& tween, Callback onComplete)
{
    _activeTween = tween->SetOwner(this);
    tween->OnComplete.Add(this,
                          [this, onComplete = std::move(onComplete)]
                          {
                              // First, since the callback may begin the next one.
                              _activeTween = nullptr;
                              if (onComplete)
                                  onComplete();
                          });
}

void ParallaxManager::EndActiveTween()
{
    if (const engine::TweenHandle tween = std::exchange(_activeTween, nullptr))
        tween->Kill();
}

void LayerPreset::Describe(engine::TypeDescription<LayerPreset>& type)
{
    type.Field("Layer", &LayerPreset::Layer);
    type.Field("BaseDepth", &LayerPreset::BaseDepth);
    type.Field("BaseScale", &LayerPreset::BaseScale);
}

void ParallaxManager::Describe(engine::TypeDescription<ParallaxManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("WorldTransform", &ParallaxManager::WorldTransform);
    type.Field("ParallaxCamera", &ParallaxManager::ParallaxCamera);
    type.Field("Layers", &ParallaxManager::Layers);
    type.Field("SkyGroup", &ParallaxManager::SkyGroup);
    type.Field("Sky", &ParallaxManager::Sky);
    type.Field("NextSky", &ParallaxManager::NextSky);
    type.Field("SkyAnimationYOffset", &ParallaxManager::SkyAnimationYOffset);
    type.Field("SkyAnimationDuration", &ParallaxManager::SkyAnimationDuration);
    type.Field("ZoomAnimationScale", &ParallaxManager::ZoomAnimationScale);
    type.Field("ZoomAnimationDuration", &ParallaxManager::ZoomAnimationDuration);
    type.Field("MenuScreenName", &ParallaxManager::MenuScreenName);
    type.Field("CampaignScreenName", &ParallaxManager::CampaignScreenName);
    type.Field("AchievementsScreenName", &ParallaxManager::AchievementsScreenName);
}

} // namespace skarn
