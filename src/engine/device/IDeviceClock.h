#pragma once

#include <cstdint>

namespace engine
{

/// Knows by how much the player has moved the device's clock, measured against one that cannot be moved.
class IDeviceClock
{
public:
    virtual ~IDeviceClock() = default;
    virtual void StartSession() = 0;
    virtual void EndSession() = 0;
    /// Seconds to take off the device's time.
    virtual std::int64_t Offset() = 0;
    /// It has nothing but the device's own clock to go by.
    virtual bool UsesDeviceTime() const = 0;
};

/// Believes the device.
class LocalClock : public IDeviceClock
{
public:
    /// A test moves the clock here.
    std::int64_t Moved = 0;

    void StartSession() override {}
    void EndSession() override {}
    std::int64_t Offset() override { return Moved; }
    bool UsesDeviceTime() const override { return true; }
};

} // namespace engine
