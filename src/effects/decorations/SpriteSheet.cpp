/*
 * Plays a list of sprites on a clock that counts frames: the whole part of `_time` is the index to
 * show. GotoAndPlay sets that clock, while SetExactFrame changes only the picture and
 * `_lastIndex`. Past the last sprite the clock returns to 0, or End settles what stays visible and
 * `_completed` halts the updates.
 */
#include "effects/decorations/SpriteSheet.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"

namespace pellmore
{

void SpriteSheet::OnEnabled()
{
    // Comes first, as SetExactFrame shows nothing without a renderer.
    if (_renderer.IsEmpty())
        _renderer.SetSceneObject(GetSceneObject());
    UpdateInEditorCore::OnEnabled();
    // Without AutoStart the start frame appears only if no frame was shown before, so enabling
    // again keeps the place.
    if (AutoStart)
        SetFrame();
    else if (_lastIndex < 0)
        SetExactFrame(StartFrame);
}

void SpriteSheet::OnDisabled()
{
    UpdateInEditorCore::OnDisabled();
    // Rewinds here too, so the start picture is in place before the next enabling.
    if (AutoStart)
        SetFrame();
}

void SpriteSheet::SetFrame()
{
    if (StartFrame >= 0)
        GotoAndPlay(StartFrame);
    else
        GotoAndPlayRandom();
}

void SpriteSheet::GotoAndPlay(int frame)
{
    // Lets a sheet that ran to its end play again.
    _completed = false;
    _time = static_cast<float>(frame);
    SetExactFrame(frame);
}

void SpriteSheet::GotoAndPlayRandom()
{
    GotoAndPlay(engine::Random::Shared().Next(static_cast<std::int32_t>(Sprites.size())));
}

void SpriteSheet::SetExactFrame(int index)
{
    if (index < 0 || index >= static_cast<int>(Sprites.size()) || !IsSpriteRendererReady())
        return;
    _lastIndex = index;
    _renderer.SetSprite(Sprites[static_cast<std::size_t>(index)]);
}

void SpriteSheet::OnUpdate()
{
    if (_completed || !IsSpriteRendererReady())
        return;
    // At 30 Fps, 0.05 seconds add 1.5, so a slow update can skip a frame.
    _time += GetDeltaTime() * static_cast<float>(Fps);
    const int count = static_cast<int>(Sprites.size());
    if (_time >= static_cast<float>(count))
    {
        if (!Loop)
            return End();
        // The surplus is dropped: with 10 sprites, 10.4 becomes 0 and not 0.4.
        _time = 0;
    }
    if (static_cast<int>(_time) != _lastIndex)
        SetExactFrame(static_cast<int>(_time));
}

void SpriteSheet::End()
{
    _completed = true;
    if (EndFrameDisable)
        _renderer.SetSprite(nullptr);
    else
        SetExactFrame(static_cast<int>(Sprites.size()) - 1);
    // Comes last, because switching the object off may lead to OnDisabled, which with AutoStart
    // rewinds and clears `_completed`.
    if (EndFrameSetActiveFalse)
        GetSceneObject().SetActive(false);
}

void SpriteSheet::Describe(engine::TypeDescription<SpriteSheet>& type)
{
    type.Field("Sprites", &SpriteSheet::Sprites);
    type.Field("Fps", &SpriteSheet::Fps);
    type.Field("Loop", &SpriteSheet::Loop);
    type.Field("EndFrameDisable", &SpriteSheet::EndFrameDisable);
    type.Field("EndFrameSetActiveFalse", &SpriteSheet::EndFrameSetActiveFalse);
    type.Field("StartFrame", &SpriteSheet::StartFrame);
    type.Field("AutoStart", &SpriteSheet::AutoStart);
    type.Method("SetFrame", &SpriteSheet::SetFrame);
    type.Method("GotoAndPlay", &SpriteSheet::GotoAndPlay);
    type.Method("GotoAndPlayRandom", &SpriteSheet::GotoAndPlayRandom);
    type.Method("SetExactFrame", &SpriteSheet::SetExactFrame);
}

} // namespace pellmore
