#include "engine/base/Clock.h"

#include "engine/base/Context.h"

#include <ctime>

namespace engine
{
namespace
{

constexpr std::int64_t TicksPerSecond = 10'000'000;
constexpr std::int64_t TicksAtUnixEpoch = 621'355'968'000'000'000;

} // namespace

Clock::Clock() : _start(std::chrono::steady_clock::now()) {}

Clock& Clock::Get()
{
    return Context::Get<Clock>();
}

double Clock::RealTime() const
{
    if (_manualDate)
        return _manualTime;
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - _start).count();
}

std::int64_t Clock::UtcTicks() const
{
    if (_manualDate)
        return *_manualDate + static_cast<std::int64_t>(_manualTime * TicksPerSecond);
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return TicksAtUnixEpoch + std::chrono::duration_cast<std::chrono::nanoseconds>(now).count() / 100;
}

std::int64_t Clock::LocalTicks() const
{
    const std::int64_t utc = UtcTicks();
    const std::time_t seconds = static_cast<std::time_t>((utc - TicksAtUnixEpoch) / TicksPerSecond);
    std::tm local{};
    localtime_r(&seconds, &local);
    return utc + local.tm_gmtoff * TicksPerSecond;
}

void Clock::SetManual(std::int64_t utcTicks)
{
    // Real time goes on: taps are judged by it.
    _manualDate = utcTicks - static_cast<std::int64_t>(_manualTime * TicksPerSecond);
}

void Clock::BeginFrame(double seconds)
{
    _unscaledDeltaTime = static_cast<float>(seconds);
    _deltaTime = _unscaledDeltaTime * _timeScale;
    _scaledTime += _deltaTime;
    _manualTime += seconds;
    ++_frameCount;
}

} // namespace engine
