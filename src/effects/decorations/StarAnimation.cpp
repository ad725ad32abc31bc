/*
 * Reveals a row of star sprites one by one and lets each twinkle in turn. Show arms it; OnFrame
 * waits out StartDelay and then turns elapsed time into ticks, in which all further timing is
 * counted. A tick may reveal the next star, then moves scale and alpha and hands the alpha to
 * Shine. `_delayTimes` runs parallel to `sprites`, so a change in the length of that list needs
 * another Reset, through Show or Hide.
 */
#include "effects/decorations/StarAnimation.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"

#include <cmath>

namespace pellmore
{

void StarAnimation::Show()
{
    _shows = true;
    _revealed = 0;
    _sinceReveal = 0;
    _delayLeft = StartDelay;
    Reset();
}

void StarAnimation::Hide()
{
    _shows = false;
    Reset();
}

void StarAnimation::Reset()
{
    _revealed = 0;
    _delayTimes.assign(sprites.size(), {});
    for (std::size_t i = 0; i < sprites.size(); ++i)
    {
        // Staggers the first twinkle: star 0 waits 30 ticks, star 3 waits 60.
        _delayTimes[i].currentDelay = 30 + 10 * static_cast<int>(i);
        if (sprites[i])
            sprites[i]->SetEnabled(false);
    }
}

void StarAnimation::OnFrame()
{
    const float seconds = engine::Clock::Get().DeltaTime();
    // Stops counting once below 0. A StartDelay of 0 is over in the first frame that takes any
    // time.
    if (_delayLeft >= 0)
        _delayLeft -= seconds;
    if (_delayLeft >= 0 || !_shows)
        return;
    for (int ticks = _ticks.Take(seconds); ticks > 0; --ticks)
        Tick();
}

void StarAnimation::Tick()
{
    // A larger `speed` means a longer wait: with 5, five ticks count up and the sixth reveals a
    // star.
    if (_revealed < _delayTimes.size() && _sinceReveal == speed)
        Reveal();
    else
        ++_sinceReveal;

    for (std::size_t i = 0; i < _delayTimes.size(); ++i)
    {
        DelayTime& star = _delayTimes[i];
        engine::SpriteRenderer* sprite = sprites[i].Get();
        if (!sprite)
            continue;
        // Halves the distance to 1 each tick, so the flash fades from 2.5 to 1.75 and 1.375.
        if (i < _revealed)
            star.alpha = (star.alpha + 1) / 2;
        if (star.currentDelay < 1)
            Twinkle(star, *sprite);
        else
            --star.currentDelay;
        Shine(*sprite, star.alpha);
    }
}

void StarAnimation::Shine(engine::SpriteRenderer& sprite, float alpha)
{
    static const engine::ShaderName Color("_Color");
    // Stars at rest are drawn together.
    if (std::abs(alpha - 1) < 0.002f)
        sprite.Properties().Clear();
    else
        sprite.Properties().SetColor(Color, {1, 1, 1, alpha});
}

void StarAnimation::Reveal()
{
    // It flashes up.
    _delayTimes[_revealed].alpha = 2.5f;
    // A missing sprite still takes its turn, which leaves a gap in time.
    if (sprites[_revealed])
        sprites[_revealed]->SetEnabled(true);
    ++_revealed;
    _sinceReveal = 0;
}

void StarAnimation::Twinkle(DelayTime& star, engine::SpriteRenderer& sprite) const
{
    // After a full swing the star goes back to waiting. The lines below still run with time 0,
    // which leaves it at DefaultScale and alpha 1 for the wait.
    if (star.currentTime == star.time)
    {
        star.currentTime = 0;
        star.currentDelay = star.delay;
    }
    // Half a sine wave: 0 at the start, 1 halfway and nearly 0 at the end. At its peak the scale
    // is DefaultScale + OffsetScale and the alpha 2.
    const float swing = std::sin(static_cast<float>(star.currentTime) / static_cast<float>(star.time) * 3.14f);
    const float scale = DefaultScale + swing * OffsetScale;
    sprite.GetTransform().SetLocalScale({scale, scale, 0});
    star.alpha = 1 + swing;
    ++star.currentTime;
}

void StarAnimation::Describe(engine::TypeDescription<StarAnimation>& type)
{
    type.Field("speed", &StarAnimation::speed);
    type.Field("sprites", &StarAnimation::sprites);
    type.Field("StartDelay", &StarAnimation::StartDelay);
    type.Field("DefaultScale", &StarAnimation::DefaultScale);
    type.Field("OffsetScale", &StarAnimation::OffsetScale);
    type.Method("Show", &StarAnimation::Show);
    type.Method("Hide", &StarAnimation::Hide);
}

} // namespace pellmore
