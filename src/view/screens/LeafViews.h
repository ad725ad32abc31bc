#pragma once

#include "engine/object/Component.h"
#include "view/screens/ABaseViewBehaviour.h"

#include <glm/vec3.hpp>

namespace engine
{
class Animator;
class Camera;
class Canvas;
class ClipPlayer;
class Label;
class ParticleSystem;
class RectMask;
class TrailRenderer;
} // namespace engine

namespace vexa
{

/// Switches the component C on its object on and off as its parent shows and hides it. The component is on before
/// OnShow runs.
template <class C>
class TComponentView : public AViewBehaviour
{
public:
    void OnShowView(BaseParentViewBehaviour* parentView) override
    {
        Switch(true);
        AViewBehaviour::OnShowView(parentView);
    }
    void OnHideView(BaseParentViewBehaviour* parentView) override
    {
        Switch(false);
        AViewBehaviour::OnHideView(parentView);
    }

private:
    void Switch(bool on)
    {
        if (!_component)
            _component = GetSceneObject().template GetComponent<C>();
        if (_component)
            _component->SetEnabled(on);
    }

    engine::Ref<C> _component;
};

using ViewAnimationBehaviour = TComponentView<engine::ClipPlayer>;
using ViewAnimatorBehaviour = TComponentView<engine::Animator>;
using ViewParticlesBehaviour = TComponentView<engine::ParticleSystem>;
using ViewRectClipBehaviour = TComponentView<engine::RectMask>;
using ViewRichTextBehaviour = TComponentView<engine::Label>;
using ViewTrailBehaviour = TComponentView<engine::TrailRenderer>;

/// Fades its group in and out at once: hidden, it is invisible and deaf to taps.
class ViewUIGroupBehaviour : public AViewBehaviour
{
public:
    bool Interactable = true;
    bool BlocksRaycasts = true;

    void OnShowView(BaseParentViewBehaviour* parentView) override;
    void OnHideView(BaseParentViewBehaviour* parentView) override;
    static void Describe(engine::TypeDescription<ViewUIGroupBehaviour>& type);

private:
    void Switch(bool on);
};

/// Switches a list of components after its own state has changed.
class ViewUniversalBehaviour : public AViewBehaviour
{
public:
    std::vector<engine::Ref<engine::Component>> ComponentsToDisable;

    void OnShowView(BaseParentViewBehaviour* parentView) override;
    void OnHideView(BaseParentViewBehaviour* parentView) override;
    static void Describe(engine::TypeDescription<ViewUniversalBehaviour>& type);
};

/// Turns places in the world into places on the screen and back, for others that find it as a service under its own
/// class. It is there exactly while it is shown.
class AViewPositionTranslator : public AViewBehaviour
{
public:
    glm::vec3 WorldToViewport(const glm::vec3& position) const;
    glm::vec3 ViewportToWorld(const glm::vec3& position) const;
    glm::vec3 WorldToScreen(const glm::vec3& position) const;
    glm::vec3 ScreenToWorld(const glm::vec3& position) const;

protected:
    /// Null: every translation gives the zero point.
    virtual engine::Camera* TranslatingCamera() const = 0;
    void OnShow() override;
    void OnHide() override;
};

class ViewCameraPositionTranslator : public AViewPositionTranslator
{
public:
    /// The one on this object when the designer names none.
    engine::Ref<engine::Camera> Camera;
    static void Describe(engine::TypeDescription<ViewCameraPositionTranslator>& type);

protected:
    engine::Camera* TranslatingCamera() const override;
};

class TopUIPositionTranslator : public AViewPositionTranslator
{
public:
    /// The one on this object when the designer names none.
    engine::Ref<engine::Canvas> UICanvas;
    static void Describe(engine::TypeDescription<TopUIPositionTranslator>& type);

protected:
    engine::Camera* TranslatingCamera() const override;
};

} // namespace vexa
