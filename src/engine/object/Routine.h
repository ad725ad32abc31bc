#pragma once

#include "engine/base/Object.h"

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

namespace engine
{

class RoutineRun;
using RoutineHandle = std::shared_ptr<RoutineRun>;

/// `co_await NextFrame()`: always the next frame, even when begun before this frame's routines had their turn.
struct NextFrame
{
};
/// `co_await EndOfFrame()`: after drawing; begun there, the next frame's end.
struct EndOfFrame
{
};
/// Scaled seconds.
struct Seconds
{
    explicit Seconds(double length) : Length(length) {}
    double Length;
};
/// Seconds that a stopped or slowed game does not stretch.
struct RealSeconds
{
    explicit RealSeconds(double length) : Length(length) {}
    double Length;
};
/// Goes on at once when the test is already true, else asks it once a frame.
struct Until
{
    template <class F>
    requires std::is_invocable_r_v<bool, F&>
    explicit Until(F&& test) : Test(std::forward<F>(test))
    {
        static_assert(std::is_lvalue_reference_v<F> || std::is_trivially_destructible_v<F>,
                      "Give the test a name before the co_await: GCC 12 would destroy what it has captured twice");
    }
    std::function<bool()> Test;
};

/// A wait with a class of its own: `co_await SomeWait(...)`. Asked at once and then once a frame.
class AWait
{
public:
    virtual ~AWait() = default;
    virtual bool KeepWaiting() = 0;
};

/// Something that goes on over frames, written as a function:
///
///     Routine Door::Open() { co_await Seconds(0.5); co_await Slide(); SetOpen(true); }
///
/// Calling it does nothing yet. `component.StartRoutine(Open())` runs it; `co_await Open()` inside another routine
/// runs it as a part of that one, which goes on in the frame in which this one ends; a RoutineRun steps it by hand.
/// `co_yield value` hands a value to whoever steps it and waits for the next step.
///
/// GCC 12 destroys some temporaries in a co_await expression twice: a closure that captured more than numbers and
/// pointers, `{a, b}` as a record, and `test ? a : b`. Give these a name in a line of their own.
class [[nodiscard]] Routine
{
public:
    struct promise_type;
    using Frame = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : _frame(std::exchange(other._frame, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(_frame, other._frame);
        return *this;
    }
    ~Routine();

    explicit operator bool() const { return _frame != nullptr; }

private:
    friend class RoutineRun;
    explicit Routine(Frame frame) : _frame(frame) {}

    Frame _frame;
};

/// A routine that has begun. Held by shared_ptr; dropping the last one destroys what is left of the routine.
class RoutineRun : public std::enable_shared_from_this<RoutineRun>
{
public:
    explicit RoutineRun(Routine routine);
    ~RoutineRun();
    RoutineRun(const RoutineRun&) = delete;
    RoutineRun& operator=(const RoutineRun&) = delete;

    /// Runs on to the next wait that is not over yet; true while there is more to come. An exception from the
    /// routine ends it and goes to the caller.
    bool Step();

    /// Ends the routine where it stands; whoever awaits it goes on. Allowed from inside its own step: what runs is
    /// freed only after the step returns.
    void Stop();

    bool Done() const { return _stack.empty() || _stopping; }
    /// Ended by an exception, its own or one of a routine that it awaited.
    bool Failed() const { return _failed; }

    /// What the last step yielded, or null when it was nothing or of another type. Valid until the next step.
    template <class T>
    const T* Yielded() const
    {
        return _yielded && *_yieldedType == typeid(T) ? static_cast<const T*>(_yielded) : nullptr;
    }

private:
    friend class Routines;
    friend struct Routine::promise_type;

    enum class Wait
    {
        None,
        Frame,
        EndOfFrame,
        Scaled,
        Real,
        Test,
        Custom,
        Other
    };

    void WaitFor(Wait wait);

    bool WaitIsOver();
    void FreeFrames();
    void Push(Routine::Frame frame);

    std::vector<Routine::Frame> _stack;
    Wait _wait = Wait::None;
    std::int64_t _waitFrame = 0;
    double _waitTime = 0;
    std::function<bool()>* _test = nullptr;
    AWait* _custom = nullptr;
    RoutineHandle _other;
    const void* _yielded = nullptr;
    const std::type_info* _yieldedType = nullptr;
    std::exception_ptr _exception;
    bool _running = false;
    bool _stopping = false;
    bool _failed = false;

    // Set when Routines drives it.
    bool _scheduled = false;
    LifeRef _owner;
    const void* _ownerKey = nullptr;
    std::string _name;
};

struct Routine::promise_type
{
    RoutineRun* Run = nullptr;

    Routine get_return_object() { return Routine(Frame::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception();

    template <class T>
    std::suspend_always yield_value(const T& value)
    {
        SetYielded(&value, typeid(T));
        return {};
    }

    /// Suspends unless the wait is already over.
    struct Await
    {
        bool Ready;
        bool await_ready() const noexcept { return Ready; }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        void await_resume() const noexcept {}
    };
    struct AwaitUntil
    {
        Until Condition;
        promise_type& Promise;
        bool await_ready() { return Condition.Test(); }
        void await_suspend(std::coroutine_handle<>) { Promise.WaitFor(Condition.Test); }
        void await_resume() const noexcept {}
    };
    struct AwaitRoutine
    {
        Routine Inner;
        promise_type& Promise;
        bool await_ready() const { return !Inner; }
        void await_suspend(std::coroutine_handle<>) { Promise.Enter(std::move(Inner)); }
        void await_resume() { Promise.Rethrow(); }
    };

    struct AwaitOther
    {
        RoutineHandle Other;
        bool await_ready() const { return !Other || Other->Done(); }
        void await_suspend(std::coroutine_handle<>) const noexcept {}
        /// A failed routine fails those who waited for it.
        void await_resume() const;
    };

    Await await_transform(NextFrame);
    Await await_transform(EndOfFrame);
    Await await_transform(Seconds wait);
    Await await_transform(RealSeconds wait);
    AwaitUntil await_transform(Until wait) { return {std::move(wait), *this}; }
    Await await_transform(AWait&& wait) { return await_transform(wait); }
    Await await_transform(AWait& wait);
    AwaitRoutine await_transform(Routine inner) { return {std::move(inner), *this}; }
    /// Until a routine that was started elsewhere has ended.
    AwaitOther await_transform(RoutineHandle other);

private:
    void SetYielded(const void* value, const std::type_info& type);
    void WaitFor(std::function<bool()>& test);
    void Enter(Routine inner);
    void Rethrow();
};

/// Drives the routines that components started. One per process.
class Routines
{
public:
    static Routines& Get();

    /// Runs the first step now. `owner` is asked for its life before every step; `key` groups routines for StopAll.
    RoutineHandle Start(const LifeRef& owner, const void* key, std::string name, Routine routine);
    void StopAll(const void* key);

    /// Called by the frame loop: once after the frame hooks, once after drawing.
    void RunFrame() { RunAll(false); }
    void RunEndOfFrame() { RunAll(true); }

    std::size_t Count() const;

private:
    void RunAll(bool endOfFrame);
    void StepOne(RoutineHandle run);
    void Purge();

    friend class RoutineRun;
    std::vector<RoutineHandle> _running;
    std::int64_t _endsOfFrame = 0;
    int _walks = 0;
};

} // namespace engine
