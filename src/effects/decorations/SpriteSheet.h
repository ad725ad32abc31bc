#pragma once

#include "effects/pictures/RendererWrapper.h"
#include "effects/update/UpdateInEditorCore.h"

namespace pellmore
{

/// Shows one sprite after another.
class SpriteSheet : public UpdateInEditorCore
{
public:
    std::vector<engine::Ref<engine::Sprite>> Sprites;
    int Fps = 30;
    bool Loop = true;
    /// At the end the picture is gone, or the whole object is switched off; else the last frame stays.
    bool EndFrameDisable = false;
    bool EndFrameSetActiveFalse = false;
    /// Below 0 a random one.
    int StartFrame = 0;
    /// Begins anew whenever it is enabled.
    bool AutoStart = true;

    /// From the start frame on.
    void SetFrame();
    void GotoAndPlay(int frame);
    void GotoAndPlayRandom();
    /// Shows one without playing on from it.
    void SetExactFrame(int index);

    static void Describe(engine::TypeDescription<SpriteSheet>& type);

private:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    bool IsSpriteRendererReady() const { return !Sprites.empty() && !_renderer.IsEmpty(); }
    void End();

    RendererWrapper _renderer;
    int _lastIndex = -1;
    /// Counted in frames.
    float _time = 0;
    bool _completed = false;
};

} // namespace pellmore
