#pragma once

#include <cstddef>
#include <memory>
#include <vector>

namespace engine
{

/// Everything that exists once in a process hangs here, so that a test can start from nothing with one call.
/// `Context::Get<Scenes>()` makes the object when it is first asked for; later calls are an array access.
/// Main thread only.
class Context
{
public:
    template <class T>
    static T& Get()
    {
        static const std::size_t slot = NewSlot();
        if (slot < _slots.size() && _slots[slot])
            return static_cast<Holder<T>*>(_slots[slot])->Value;
        auto holder = std::make_unique<Holder<T>>();
        T& value = holder->Value;
        Keep(slot, std::move(holder));
        return value;
    }

    /// Destroys all of it, the youngest first, and forgets posted work. What is asked for later is made anew.
    static void Reset();

private:
    struct HolderBase
    {
        virtual ~HolderBase() = default;
    };
    template <class T>
    struct Holder : HolderBase
    {
        T Value;
    };

    static std::size_t NewSlot();
    static void Keep(std::size_t slot, std::unique_ptr<HolderBase> holder);

    static std::vector<HolderBase*> _slots;
    static std::vector<std::pair<std::size_t, std::unique_ptr<HolderBase>>> _inOrderMade;
};

} // namespace engine
