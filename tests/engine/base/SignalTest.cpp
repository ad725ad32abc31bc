/*
 * Tests the ways listeners come and go on a Signal and an Event: equal ones, changes in the middle
 * of a dispatch, dead owners, Connections and exceptions. Listeners write what they hear into a
 * string, so its order shows who was called and when. A Signal takes a listener once, while an
 * Event counts how often it was added.
 */
#include "engine/base/Signal.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

struct Base : Object
{
    std::string Heard;
    void Hear(int value) { Heard += std::to_string(value); }
    virtual void HearVirtually(int value) { Heard += "b"; }
};
struct Derived : Base
{
    void HearVirtually(int value) override { Heard += "d"; }
};

TEST(Signal, IgnoresASecondEqualListenerAndAnEventCountsThem)
{
    Derived derived;
    Base& base = derived;
    Signal<int> signal;
    signal.Add(&derived, &Derived::HearVirtually);
    // The same object and the same virtual method, named through the base, count as equal to the
    // first, so one "d" is heard.
    signal.Add(&base, &Base::HearVirtually);
    signal.Dispatch(1);
    EXPECT_EQ(derived.Heard, "d");
    EXPECT_TRUE(signal.Remove(&base, &Base::HearVirtually));
    EXPECT_TRUE(signal.Empty());

    Event<int> event;
    event.Add(&base, &Base::Hear);
    event.Add(&base, &Base::HearVirtually);
    event.Add(&base, &Base::Hear);
    // Takes away the later of the two equal ones: the event then calls Hear and HearVirtually,
    // adding "2d" to the "d" from before.
    event.Remove(&base, &Base::Hear);
    event.Dispatch(2);
    EXPECT_EQ(derived.Heard, "d2d");
}

TEST(Signal, StandsAnyChangeWhileItCalls)
{
    auto signal = std::make_unique<Signal<int>>();
    auto first = std::make_unique<Base>();
    auto second = std::make_unique<Base>();
    Base third;
    Base late;
    signal->Add(first.get(), &Base::Hear);
    // Changes everything while 1 is on its way, then sends 2 from inside. The inner dispatch
    // reaches third, late and the newly added first; the outer one then goes on to third. So third
    // hears "21", late misses the 1, and first does not hear it twice.
    signal->Add(nullptr,
                [&](int value)
                {
                    if (value > 1)
                        return;
                    signal->Add(&late, &Base::Hear);
                    signal->Remove(first.get(), &Base::Hear);
                    signal->Add(first.get(), &Base::Hear);
                    second.reset();
                    signal->Dispatch(2);
                });
    signal->Add(second.get(), &Base::Hear);
    signal->Add(&third, &Base::Hear);
    signal->Dispatch(1);
    EXPECT_EQ(third.Heard, "21");
    EXPECT_EQ(late.Heard, "2");
    EXPECT_EQ(first->Heard, "12");

    signal->Clear();
    // The listener destroys the signal that is calling it. What it captured must last until it
    // returns, and third, next in line, is not called.
    signal->Add(nullptr,
                [&, kept = std::make_shared<int>(7)](int)
                {
                    signal.reset();
                    EXPECT_EQ(*kept, 7);
                });
    signal->Add(&third, &Base::Hear);
    signal->Dispatch(3);
    EXPECT_EQ(third.Heard, "21");
}

TEST(Signal, ConnectionsEndTogetherAndDeadListenersAreForgotten)
{
    Signal<int> signal;
    Base base;
    {
        Connections connections;
        connections.Add(signal, &base, &Base::Hear);
        signal.Dispatch(1);
        auto gone = std::make_unique<Signal<int>>();
        connections.Add(*gone, &base, &Base::Hear);
        // The connections outlive this signal and must end without touching it.
        gone.reset();
    }
    signal.Dispatch(2);
    EXPECT_EQ(base.Heard, "1");

    const auto token = std::make_shared<int>();
    for (int i = 0; i < 1000; ++i)
    {
        Base passing;
        signal.Add({&passing, [token](int) {}});
    }
    // Nothing is dispatched here, so Add itself has to drop listeners whose owners died; otherwise
    // about a thousand copies of the token would remain.
    EXPECT_LT(token.use_count(), 10);
}

TEST(Signal, OneThatThrowsKeepsNobodyElseFromBeingCalled)
{
    LogCapture log;
    Event<int> event;
    Base base;
    event.Add({nullptr, [](int) { throw std::runtime_error("cough"); }});
    event.Add(&base, &Base::Hear);
    EXPECT_THROW(event.Dispatch(1), std::runtime_error);
    // Dispatch let the exception out before base was reached. The guarded one logs it under the
    // given name and goes on, so base hears 2 alone.
    event.DispatchGuarded("Test", 2);
    EXPECT_EQ(base.Heard, "2");
    EXPECT_TRUE(log.Has("Test: cough"));
}

} // namespace
