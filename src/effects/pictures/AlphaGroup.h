#pragma once

#include "effects/pictures/RendererWrapperGroup.h"
#include "effects/update/UpdateInEditorCore.h"

namespace pellmore
{

/// Fades everything that is drawn on its object and below it.
class AlphaGroup : public UpdateInEditorCore
{
public:
    float Alpha = 1;

    /// Shown in the next frame.
    void SetAlpha(float alpha) { Alpha = alpha; }

    static void Describe(engine::TypeDescription<AlphaGroup>& type);

private:
    void OnCreated() override { _renderers.SetSceneObject(GetSceneObject()); }
    void OnUpdate() override;

    RendererWrapperGroup _renderers;
    float _shownAlpha = -1;
};

} // namespace pellmore
