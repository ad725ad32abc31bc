#pragma once

#include "engine/motion/Animator.h"
#include "level/world/SkarnWorldLooks.h"
#include "meshes/modifications/MeshModificationWrapper.h"

namespace skarn
{

/// On a part of a model: what it does while its cell comes into view or is won.
class SkarnObjectGraphicWrapper : public vexa::MeshModificationWrapper
{
public:
    /// Rises without going too far at first.
    bool UseOutQuadEaseOnReveal = false;
    std::vector<engine::Ref<engine::SceneObject>> DeactivateOnRevealAnimation;
    engine::Ref<engine::Animator> AnimatorToDisable;
    /// For what no wave material draws: the wave sets the height of these.
    bool NeedsAnimationCallback = false;
    std::vector<engine::Ref<engine::Transform>> ApplyAnimationOffset;

    void ApplyHeightOffset(float height) const;
    virtual void OnRevealAnimationStarted() { SetAnimated(false); }
    virtual void OnRevealAnimationEnded() { SetAnimated(true); }

    static void Describe(engine::TypeDescription<SkarnObjectGraphicWrapper>& type);

private:
    void SetAnimated(bool animated) const;
};

/// On a part that looks different once its object has acted.
class SkarnActivatableObjectGraphicWrapper : public SkarnObjectGraphicWrapper, public IActivatableModel
{
public:
    engine::Ref<engine::Mesh> MeshAfterActivation;

    virtual void OnMeshChange();
    void ShowActivated() override { OnMeshChange(); }

    static void Describe(engine::TypeDescription<SkarnActivatableObjectGraphicWrapper>& type);
};

} // namespace skarn
