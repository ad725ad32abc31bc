#pragma once

#include <memory>

namespace engine
{

/// What the graphics device made for a texture, a mesh or a shader. It goes with either of them.
class DeviceResource
{
public:
    virtual ~DeviceResource() = default;
};

/// The place for it in its object. A copy of the object starts without.
class DeviceSlot
{
public:
    DeviceSlot() = default;
    DeviceSlot(const DeviceSlot&) {}
    DeviceSlot& operator=(const DeviceSlot&) { return *this; }

    std::unique_ptr<DeviceResource> Resource;
};

} // namespace engine
