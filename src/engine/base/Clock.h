#pragma once

#include <chrono>
#include <cstdint>
#include <optional>

namespace engine
{

/// The time of the game: how long the last frame took, how far time has come, and what the calendar says.
class Clock
{
public:
    Clock();
    static Clock& Get();

    /// Seconds since the last frame, times the time scale.
    float DeltaTime() const { return _deltaTime; }
    float UnscaledDeltaTime() const { return _unscaledDeltaTime; }

    /// 0 stops scaled time.
    float TimeScale() const { return _timeScale; }
    void SetTimeScale(float scale) { _timeScale = scale < 0 ? 0 : scale; }

    /// Sum of all scaled frame times.
    double ScaledTime() const { return _scaledTime; }
    /// Real seconds since the application started, read now.
    double RealTime() const;
    std::int64_t FrameCount() const { return _frameCount; }

    /// The calendar in ticks of 100 ns since the first day of year 1.
    std::int64_t UtcTicks() const;
    std::int64_t LocalTicks() const;

    /// From now on time passes only by the frames' own lengths, starting from this date: for tests and replays.
    void SetManual(std::int64_t utcTicks);
    bool IsManual() const { return _manualDate.has_value(); }

    /// Called by the frame loop at the start of each frame.
    void BeginFrame(double seconds);

private:
    float _deltaTime = 0;
    float _unscaledDeltaTime = 0;
    float _timeScale = 1;
    double _scaledTime = 0;
    std::int64_t _frameCount = 0;
    std::chrono::steady_clock::time_point _start;
    std::optional<std::int64_t> _manualDate;
    double _manualTime = 0;
};

} // namespace engine
