/*
 * Runs coroutines step by step across frames. A RoutineRun keeps a stack of coroutine frames with
 * the innermost last; when that one awaits something, its promise notes the wait in the run, and
 * Step resumes it once the wait is over. Routines holds the started runs and steps them in two
 * passes, one for ordinary waits and one for the end of the frame. Finished runs are erased only
 * while no loop walks the list.
 */
#include "engine/object/Routine.h"

#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"

#include <algorithm>
#include <stdexcept>

namespace engine
{

// A run that takes over the frame leaves null here, so each frame is destroyed by one owner only.
Routine::~Routine()
{
    if (_frame)
        _frame.destroy();
}

// --- What a routine says while it runs ---

void Routine::promise_type::unhandled_exception()
{
    Run->_exception = std::current_exception();
}

void Routine::promise_type::SetYielded(const void* value, const std::type_info& type)
{
    Run->_yielded = value;
    Run->_yieldedType = &type;
    Run->WaitFor(RoutineRun::Wait::Frame);
}

// Only the address is kept, so the test must live until the wait is over.
void Routine::promise_type::WaitFor(std::function<bool()>& test)
{
    Run->WaitFor(RoutineRun::Wait::Test);
    Run->_test = &test;
}

// Sets no wait, so the loop in Step goes straight on with the inner routine in the same step.
void Routine::promise_type::Enter(Routine inner)
{
    Run->Push(std::exchange(inner._frame, nullptr));
}

void Routine::promise_type::Rethrow()
{
    if (auto exception = std::exchange(Run->_exception, nullptr))
        std::rethrow_exception(exception);
}

Routine::promise_type::Await Routine::promise_type::await_transform(NextFrame)
{
    Run->WaitFor(RoutineRun::Wait::Frame);
    return {false};
}

Routine::promise_type::Await Routine::promise_type::await_transform(EndOfFrame)
{
    Run->WaitFor(RoutineRun::Wait::EndOfFrame);
    return {false};
}

Routine::promise_type::Await Routine::promise_type::await_transform(Seconds wait)
{
    Run->WaitFor(RoutineRun::Wait::Scaled);
    // The moment is fixed here: at time 10 a wait of 0.5 ends at 10.5. A wait of 0 still lasts
    // until a later frame in a scheduled run.
    Run->_waitTime = Clock::Get().ScaledTime() + wait.Length;
    return {false};
}

Routine::promise_type::Await Routine::promise_type::await_transform(RealSeconds wait)
{
    Run->WaitFor(RoutineRun::Wait::Real);
    Run->_waitTime = Clock::Get().RealTime() + wait.Length;
    return {false};
}

Routine::promise_type::Await Routine::promise_type::await_transform(AWait& wait)
{
    if (!wait.KeepWaiting())
        return {true};
    Run->WaitFor(RoutineRun::Wait::Custom);
    Run->_custom = &wait;
    return {false};
}

Routine::promise_type::AwaitOther Routine::promise_type::await_transform(RoutineHandle other)
{
    // Null or a finished routine causes no wait.
    if (other && !other->Done())
    {
        Run->WaitFor(RoutineRun::Wait::Other);
        Run->_other = other;
    }
    return {std::move(other)};
}

void Routine::promise_type::AwaitOther::await_resume() const
{
    if (Other && Other->Failed())
        throw std::runtime_error("The awaited routine failed");
}

// --- One run ---

RoutineRun::RoutineRun(Routine routine)
{
    if (routine)
        Push(std::exchange(routine._frame, nullptr));
}

RoutineRun::~RoutineRun()
{
    FreeFrames();
}

void RoutineRun::Push(Routine::Frame frame)
{
    frame.promise().Run = this;
    _stack.push_back(frame);
}

void RoutineRun::FreeFrames()
{
    // Innermost first, as a call stack unwinds.
    while (!_stack.empty())
    {
        const Routine::Frame frame = _stack.back();
        _stack.pop_back();
        frame.destroy();
    }
}

void RoutineRun::WaitFor(Wait wait)
{
    _wait = wait;
    // Ends of frames have their own count. A wait begun at count 7 is over when the next such pass
    // makes it 8; one begun inside that pass notes 8 and lasts until 9.
    _waitFrame = wait == Wait::EndOfFrame ? Routines::Get()._endsOfFrame : Clock::Get().FrameCount();
}

bool RoutineRun::WaitIsOver()
{
    const Clock& clock = Clock::Get();
    // A run that Routines did not start may go on at every Step, without a new frame.
    const bool laterFrame = !_scheduled || clock.FrameCount() > _waitFrame;
    switch (_wait)
    {
    case Wait::None:
        return true;
    case Wait::Frame:
        return laterFrame;
    case Wait::EndOfFrame:
        return !_scheduled || Routines::Get()._endsOfFrame > _waitFrame;
    case Wait::Scaled:
        return laterFrame && clock.ScaledTime() >= _waitTime;
    case Wait::Real:
        return laterFrame && clock.RealTime() >= _waitTime;
    case Wait::Test:
        return laterFrame && (*_test)();
    case Wait::Custom:
        return laterFrame && !_custom->KeepWaiting();
    case Wait::Other:
        return _other->Done();
    }
    return true;
}

bool RoutineRun::Step()
{
    if (Done() || _running)
        return !Done();

    // A frame must not be destroyed while it executes. Stop therefore only sets its flag during a
    // step, and this guard frees the frames on the way out, also when an exception leaves.
    struct Running
    {
        explicit Running(RoutineRun& run) : Run(run) { Run._running = true; }
        ~Running()
        {
            Run._running = false;
            if (Run._stopping)
                Run.FreeFrames();
        }
        RoutineRun& Run;
    } running(*this);

    try
    {
        if (!WaitIsOver())
            return true;
    }
    catch (...)
    {
        // A wait test that throws ends the run: the guard above frees its frames while the
        // exception goes on to the caller.
        _failed = _stopping = true;
        throw;
    }

    _yielded = nullptr;
    // Goes on until something waits or the stack is empty. If an outer routine enters an inner one
    // that awaits the next frame, both are resumed within this one step.
    while (!_stopping)
    {
        _wait = Wait::None;
        _other.reset();
        const Routine::Frame frame = _stack.back();
        frame.resume();
        if (frame.done())
        {
            _stack.pop_back();
            frame.destroy();
            if (_stack.empty())
                break;
        }
        else if (_wait != Wait::None)
            return !_stopping;
    }

    // An exception still held here was taken by no outer routine. In a run that is being stopped
    // it is dropped.
    if (auto exception = std::exchange(_exception, nullptr); exception && !_stopping)
    {
        _failed = true;
        std::rethrow_exception(exception);
    }
    return false;
}

void RoutineRun::Stop()
{
    _stopping = true;
    if (!_running)
        FreeFrames();
}

// --- All that components started ---

Routines& Routines::Get()
{
    return Context::Get<Routines>();
}

RoutineHandle Routines::Start(const LifeRef& owner, const void* key, std::string name, Routine routine)
{
    auto run = std::make_shared<RoutineRun>(std::move(routine));
    run->_scheduled = true;
    run->_owner = owner;
    run->_ownerKey = key;
    run->_name = std::move(name);
    // Listed before its first step, so that a StopAll from inside that step finds it.
    _running.push_back(run);
    StepOne(run);
    return run;
}

void Routines::StopAll(const void* key)
{
    // Keeps Purge from erasing while indices are in use. The loop goes by index because stopping
    // destroys coroutine locals, whose destructors may start routines and make the list grow.
    ++_walks;
    for (std::size_t i = 0; i < _running.size(); ++i)
        if (_running[i]->_ownerKey == key)
            RoutineHandle(_running[i])->Stop();
    --_walks;
    Purge();
}

void Routines::StepOne(RoutineHandle run)
{
    if (!run->_owner.Alive())
        run->Stop();
    else
        Guard([&] { return "Routine of " + run->_name; }, [&] { run->Step(); });

    if (!run->Done())
        return;
    // Whoever waits for this routine goes on now, in the same frame.
    ++_walks;
    // This repeats through chains: if A waits for B and B for C, the end of C can finish B and
    // then A at once. A waiter in the middle of its own step is passed over.
    for (std::size_t i = 0; i < _running.size(); ++i)
        if (_running[i]->_other == run && !_running[i]->_running)
            StepOne(_running[i]);
    --_walks;
    Purge();
}

void Routines::RunAll(bool endOfFrame)
{
    if (endOfFrame)
        ++_endsOfFrame;
    ++_walks;
    // Routines started during this pass have had their first step in Start, so they are left for
    // the next one. Nothing is erased meanwhile, which keeps the count valid.
    const std::size_t count = _running.size();
    for (std::size_t i = 0; i < count; ++i)
        if (!_running[i]->Done() && (_running[i]->_wait == RoutineRun::Wait::EndOfFrame) == endOfFrame)
            StepOne(_running[i]);
    --_walks;
    Purge();
}

void Routines::Purge()
{
    if (_walks == 0)
        std::erase_if(_running, [](const RoutineHandle& run) { return run->Done() && !run->_running; });
}

std::size_t Routines::Count() const
{
    return static_cast<std::size_t>(
        std::ranges::count_if(_running, [](const RoutineHandle& run) { return !run->Done(); }));
}

} // namespace engine
