#include "core/EventAggregator.h"

#include <gtest/gtest.h>
#include <optional>

using namespace vexa;

namespace
{

using Lines = std::vector<std::string>;

struct IRinging : IEvent
{
};
struct Bell : IRinging
{
    explicit Bell(int times = 1) : Times(times) {}
    int Times;
};
struct Whistle : IEvent
{
};

struct Tower;

struct Ear : engine::Object
{
    Ear(Tower& tower, std::string name) : In(tower), Name(std::move(name)) {}
    void OnBell(const Bell& bell) { Hear("", bell.Times); }
    void OnBellToo(Bell bell) { Hear("'", bell.Times++); }
    void OnWhistle(const Whistle&) { Hear(" whistle", 1); }
    void OnRinging(const IRinging&) { Hear(" ringing", 1); }
    void Hear(const char* what, int times);

    Tower& In;
    std::string Name;
    /// Done once, inside the next call.
    std::function<void()> Then;
};

struct Tower
{
    std::unique_ptr<EventAggregator> Bus = std::make_unique<EventAggregator>();
    Lines Heard;
    Ear A{*this, "a"}, B{*this, "b"}, C{*this, "c"};

    void Ring(int times = 1) { Bus->Trigger(Bell(times)); }
};

void Ear::Hear(const char* what, int times)
{
    In.Heard.push_back(Name + what + (times > 1 ? std::to_string(times) : ""));
    if (const auto then = std::exchange(Then, {}))
        then();
}

constexpr auto High = HandlerPriority::High;
constexpr auto Normal = HandlerPriority::Normal;

struct Case
{
    const char* Name;
    void (*Play)(Tower&);
    Lines Expected;
};

const Case cases[] = {
    {"the newest hears first, each type on its own",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(&t.B, &Ear::OnBell);
         t.Bus->Register(&t.C, &Ear::OnWhistle);
         t.Ring(2);
     },
     {"b2", "a2"}},
    {"high before normal",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell, High);
         t.Bus->Register(&t.B, &Ear::OnBell);
         t.Bus->Register(&t.C, &Ear::OnBell, High);
         t.Ring();
     },
     {"c", "a", "b"}},
    {"one removal takes the oldest equal one of each priority",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(&t.B, &Ear::OnBell);
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(&t.A, &Ear::OnBell, High);
         t.Bus->Unregister(&t.A, &Ear::OnBellToo);
         t.Bus->Unregister(&t.C, &Ear::OnBell);
         t.Bus->Unregister(&t.C, &Ear::OnWhistle);
         t.Bus->Unregister(&t.A, &Ear::OnBell);
         t.Ring();
     },
     {"a", "b"}},
    {"a handler added meanwhile waits for the next event, unless its priority is still to come",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell, High);
         t.A.Then = [&]
         {
             t.Bus->Register(&t.B, &Ear::OnBell, High);
             t.Bus->Register(&t.C, &Ear::OnBell);
         };
         t.Ring();
         t.Ring(2);
     },
     {"a", "c", "b2", "a2", "c2"}},
    {"a handler removed meanwhile is not called, nor one that is gone",
     [](Tower& t)
     {
         auto gone = std::make_unique<Ear>(t, "gone");
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(gone.get(), &Ear::OnBell);
         t.Bus->Register(&t.B, &Ear::OnBell);
         t.Bus->Register(&t.C, &Ear::OnBell);
         t.C.Then = [&]
         {
             t.Bus->Unregister(&t.B, &Ear::OnBell);
             t.Bus->Unregister(&t.C, &Ear::OnBell);
             gone.reset();
         };
         t.Ring();
         t.Ring();
     },
     {"c", "a", "a"}},
    {"a handler that is removed is not mistaken for one that lay in the same place and is gone",
     [](Tower& t)
     {
         std::optional<Ear> ear;
         for (const char* name : {"first", "second"})
         {
             ear.emplace(t, name);
             t.Bus->Register(&*ear, &Ear::OnBell);
         }
         t.Bus->Unregister(&*ear, &Ear::OnBell);
         t.Ring();
     },
     {}},
    {"an event inside its own event comes to its end first, and both lists stay whole",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(&t.B, &Ear::OnBell);
         t.Bus->Register(&t.C, &Ear::OnBell);
         t.C.Then = [&]
         {
             t.Bus->Unregister(&t.C, &Ear::OnBell);
             t.Ring(2);
             t.Bus->Unregister(&t.A, &Ear::OnBell);
         };
         t.Ring();
         t.Ring(3);
     },
     {"c", "b2", "a2", "b", "b3"}},
    {"a once-only handler hears one event and takes equal ones of the other priority along",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell, High, true);
         t.Bus->Register(&t.A, &Ear::OnBell, Normal);
         t.Bus->Register(&t.B, &Ear::OnBell);
         t.Ring();
         t.Ring(2);
     },
     {"a", "b", "b2"}},
    {"a once-only handler behind an equal older one takes that one first",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(&t.A, &Ear::OnBell, Normal, true);
         t.Ring();
         t.Ring(2);
         t.Ring(3);
     },
     {"a", "a2"}},
    {"an exception ends the delivery and leaves the bus in order",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(&t.B, &Ear::OnBell);
         t.B.Then = [] { throw std::runtime_error("deaf"); };
         EXPECT_THROW(t.Ring(), std::runtime_error);
         t.Bus->Unregister(&t.B, &Ear::OnBell);
         t.Ring();
     },
     {"b", "a"}},
    {"delivered under its own type, or under the one that is asked for",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(&t.B, &Ear::OnRinging);
         const Bell bell;
         const IEvent& event = bell;
         t.Bus->Trigger(event);
         t.Bus->TriggerAs<IRinging>(event);
         EXPECT_THROW(t.Bus->TriggerAs<IRinging>(Whistle()), std::bad_cast);
         EXPECT_FALSE(t.Bus->IsStoppedImmediately(event));
     },
     {"a", "b ringing"}},
    {"disposing the bus ends what it is doing",
     [](Tower& t)
     {
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(&t.B, &Ear::OnBell, Normal, true);
         t.B.Then = [&] { t.Bus->Dispose(); };
         t.Ring();
         t.Bus->Unregister(&t.A, &Ear::OnBell);
         EXPECT_THROW(t.Ring(), std::logic_error);
         EXPECT_THROW(t.Bus->Register(&t.A, &Ear::OnBell), std::logic_error);
         EXPECT_THROW(t.Bus->Dispose(), std::logic_error);
         t.Bus = std::make_unique<EventAggregator>();
         t.Bus->Register(&t.A, &Ear::OnBell);
         t.Bus->Register(&t.C, &Ear::OnBell);
         t.C.Then = [&] { t.Bus.reset(); };
         t.Ring();
     },
     {"b", "c"}},
};

TEST(EventBus, DeliversAsItsTableSays)
{
    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.Name);
        Tower tower;
        each.Play(tower);
        EXPECT_EQ(tower.Heard, each.Expected);
    }
}

} // namespace
