#pragma once

#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/device/Device.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "support/StartGame.h"

#include <benchmark/benchmark.h>
#include <ctime>

/// The real game at its menu, with or without drawing it.
class TimedGame
{
public:
    explicit TimedGame(bool drawn, int frames = 120)
    {
        engine::Context::Reset();
        engine::Device::Get().SetDataFolder(_folder.Path());
        if (drawn)
            engine::Display::Get().Open({.Size = {540, 960}, .Offscreen = true});
        else
            engine::Screen::Get().SetSize({540, 960});
        StartGame(0);
        for (int frame = 0; frame < frames; ++frame)
            Frame();
    }
    ~TimedGame() { engine::Context::Reset(); }

    /// Milliseconds of this thread: without the GPU, which draws in threads of its own here.
    static double Frame()
    {
        const bool drawn = engine::Display::Get().IsOpen();
        const double frame = Time(
            [&]
            {
                engine::FrameLoop::Get().Run(1 / 60.0);
                // Offscreen nobody else asks for it.
                if (drawn)
                    engine::Graphics::Get().DrawPicture();
            });
        // Waits for the GPU, which else falls behind.
        if (drawn)
            engine::Display::Get().Capture();
        return frame;
    }
    template <class Work>
    static double Time(Work work)
    {
        const double start = ThreadTime();
        work();
        return ThreadTime() - start;
    }
    static double ThreadTime()
    {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
    }
    /// Runs frames for as long as `more` wants.
    template <class More>
    static double LongestFrame(More more)
    {
        double longest = 0;
        do
            longest = std::max(longest, Frame());
        while (more());
        return longest;
    }
    /// Nothing is dropped while the longest frame stays below 16 ms. The first time, pictures and letters are sent.
    template <class Show>
    static void Measure(benchmark::State& state, Show show)
    {
        state.counters["first"] = show();
        double longest = 0;
        for (auto _ : state)
            longest = std::max(longest, show());
        state.counters["longest"] = longest;
    }

private:
    engine::TemporaryFolder _folder;
};
