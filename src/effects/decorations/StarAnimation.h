#pragma once

#include "effects/update/FrameTicks.h"
#include "engine/graphics/SpriteRenderer.h"

namespace pellmore
{

/// Lets stars appear one after another and twinkle from then on. Times are in frames of which sixty make a second.
class StarAnimation : public engine::Component
{
public:
    /// Between two stars that appear.
    int speed = 5;
    std::vector<engine::Ref<engine::SpriteRenderer>> sprites;
    /// In seconds.
    float StartDelay = 0;
    float DefaultScale = 1;
    /// By how much a star grows when it twinkles.
    float OffsetScale = 0.25f;

    void Show();
    void Hide();

    static void Describe(engine::TypeDescription<StarAnimation>& type);

private:
    struct DelayTime
    {
        int delay = 100;
        int currentDelay = 0;
        int time = 20;
        int currentTime = 0;
        float alpha = 1;
    };

    void OnEnabled() override { Show(); }
    void OnFrame() override;
    void Reset();
    void Tick();
    void Reveal();
    static void Shine(engine::SpriteRenderer& sprite, float alpha);
    void Twinkle(DelayTime& star, engine::SpriteRenderer& sprite) const;

    std::vector<DelayTime> _delayTimes;
    /// So many are there already.
    std::size_t _revealed = 0;
    int _sinceReveal = 0;
    bool _shows = false;
    float _delayLeft = 0;
    FrameTicks _ticks;
};

} // namespace pellmore
