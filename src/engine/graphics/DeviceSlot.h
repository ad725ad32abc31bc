#pragma once

#include <memory>
#include <utility>

namespace engine
{

/// What the graphics device made for a texture, a mesh or a shader. It goes with either of them.
class DeviceResource
{
public:
    virtual ~DeviceResource() = default;
    /// Its device is gone, as when a phone takes the screen away: what is still drawn has to be sent anew.
    virtual bool IsLost() const = 0;
};

/// The place for it in its object. A copy of the object starts without.
class DeviceSlot
{
public:
    DeviceSlot() = default;
    DeviceSlot(const DeviceSlot&) {}
    DeviceSlot& operator=(const DeviceSlot&) { return *this; }

    /// What is there, or a new T made with `arguments`.
    template <class T, class... Args>
    T& Get(Args&&... arguments)
    {
        if (!Resource || Resource->IsLost())
            Resource = std::make_unique<T>(std::forward<Args>(arguments)...);
        return static_cast<T&>(*Resource);
    }

    std::unique_ptr<DeviceResource> Resource;
};

} // namespace engine
