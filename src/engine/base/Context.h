#pragma once

#include <atomic>
#include <memory>
#include <utility>
#include <vector>

namespace engine
{

/// Everything that exists once in a process hangs here, so that a test can start from nothing with one call.
/// `Context::Get<Scenes>()` makes the object when it is first asked for; later calls only read where it is.
/// Other threads may ask for what the main thread has made.
class Context
{
public:
    template <class T>
    static T& Get()
    {
        if (HolderBase* made = _made<T>)
            return static_cast<Holder<T>*>(made)->Value;
        auto holder = std::make_unique<Holder<T>>();
        T& value = holder->Value;
        Keep(_made<T>, std::move(holder));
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

    using Place = std::atomic<HolderBase*>;

    static void Keep(Place& place, std::unique_ptr<HolderBase> holder);

    template <class T>
    static inline Place _made = nullptr;
    static std::vector<std::pair<Place*, std::unique_ptr<HolderBase>>> _inOrderMade;
};

} // namespace engine
