#pragma once

#include <memory>
#include <type_traits>
#include <utility>

namespace engine
{

/// A function that is only called during the call it is handed to: costs a pointer, allocates nothing.
template <class Signature>
class FunctionRef;

template <class R, class... Args>
class FunctionRef<R(Args...)>
{
public:
    template <class F>
    requires(!std::is_same_v<std::remove_cvref_t<F>, FunctionRef> && std::is_invocable_r_v<R, F&, Args...>)
        FunctionRef(F&& function)
        : _function(const_cast<void*>(static_cast<const void*>(std::addressof(function)))),
          _call([](void* target, Args... args) -> R
                { return (*static_cast<std::remove_reference_t<F>*>(target))(std::forward<Args>(args)...); })
    {
    }

    R operator()(Args... args) const { return _call(_function, std::forward<Args>(args)...); }

private:
    void* _function;
    R (*_call)(void*, Args...);
};

} // namespace engine
