#include "graphics/objects/SkarnObjectGraphicWrapper.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"

namespace skarn
{

void SkarnObjectGraphicWrapper::Describe(engine::TypeDescription<SkarnObjectGraphicWrapper>& type)
{
    type.Field("UseOutQuadEaseOnReveal", &SkarnObjectGraphicWrapper::UseOutQuadEaseOnReveal);
    type.Field("DeactivateOnRevealAnimation", &SkarnObjectGraphicWrapper::DeactivateOnRevealAnimation);
    type.Field("AnimatorToDisable", &SkarnObjectGraphicWrapper::AnimatorToDisable);
    type.Field("NeedsAnimationCallback", &SkarnObjectGraphicWrapper::NeedsAnimationCallback);
    type.Field("ApplyAnimationOffset", &SkarnObjectGraphicWrapper::ApplyAnimationOffset);
}

void SkarnActivatableObjectGraphicWrapper::Describe(engine::TypeDescription<SkarnActivatableObjectGraphicWrapper>& type)
{
    type.Extends<SkarnObjectGraphicWrapper>();
    type.Field("MeshAfterActivation", &SkarnActivatableObjectGraphicWrapper::MeshAfterActivation);
}

void SkarnObjectGraphicWrapper::ApplyHeightOffset(float height) const
{
    for (const auto& part : ApplyAnimationOffset)
        if (part)
            part->SetLocalPosition({part->LocalPosition().x, height, part->LocalPosition().z});
}

void SkarnObjectGraphicWrapper::SetAnimated(bool animated) const
{
    if (AnimatorToDisable)
        AnimatorToDisable->SetEnabled(animated);
    for (const auto& object : DeactivateOnRevealAnimation)
        if (object)
            object->SetActive(animated);
}

void SkarnActivatableObjectGraphicWrapper::OnMeshChange()
{
    if (MeshAfterActivation)
        SetNewOriginalMesh(MeshAfterActivation);
}

} // namespace skarn
