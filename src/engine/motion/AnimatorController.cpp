/*
 * Turns the text of a condition into a test and back, names the fields under which a controller is
 * stored, and builds its plan on demand. StoredAs hands text to the condition's constructor, which
 * throws on text it cannot read. Check, registered with AfterRead, calls Plan and so looks up all
 * names, which makes a wrong one throw there. The plan is built once from the controller as it
 * then stands, so later changes to states or parameters do not reach it.
 */
#include "engine/motion/AnimatorController.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/AnimationClip.h"
#include "engine/motion/AnimatorPlan.h"

#include <charconv>
#include <fmt/format.h>
#include <stdexcept>

namespace engine
{
namespace
{

using Test = AnimatorCondition::Test;

struct Sign
{
    std::string_view Text;
    Test How;
};
/// The longer ones first: "<=" begins like "<".
constexpr Sign Signs[] = {{"==", Test::Equal},          {"!=", Test::NotEqual}, {"<=", Test::LessOrEqual},
                          {">=", Test::GreaterOrEqual}, {"<", Test::Less},      {">", Test::Greater}};

std::string_view Trimmed(std::string_view text)
{
    while (text.starts_with(' '))
        text.remove_prefix(1);
    while (text.ends_with(' '))
        text.remove_suffix(1);
    return text;
}

} // namespace

AnimatorCondition::AnimatorCondition(std::string_view text)
{
    // The order of Signs decides, not the place in the text. With "<" tried first, "Stars <= 2"
    // would be split into "Stars" and "= 2", which is no number. As it is, "Stars >= 2" finds ">="
    // at 6 and gives Stars, GreaterOrEqual and 2.
    for (const Sign& sign : Signs)
    {
        const std::size_t at = text.find(sign.Text);
        if (at == std::string_view::npos)
            continue;
        const std::string_view number = Trimmed(text.substr(at + sign.Text.size()));
        const auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), Number);
        Parameter = Trimmed(text.substr(0, at));
        How = sign.How;
        // from_chars stops at the first character that does not fit, so "2x" gives no error but an
        // end before the last character.
        if (error != std::errc() || end != number.data() + number.size() || Parameter.empty())
            throw std::invalid_argument(fmt::format("\"{}\" compares no parameter with a number", text));
        return;
    }
    // "!=" was dealt with above, so a "!" in front negates. The comparison in substr is 1 or 0 and
    // skips just that sign.
    How = text.starts_with('!') ? Test::IsNot : Test::Is;
    Parameter = Trimmed(text.substr(How == Test::IsNot));
    if (Parameter.empty())
        throw std::invalid_argument("a condition names no parameter");
}

std::string StoredAs<AnimatorCondition>::Get(const AnimatorCondition& condition)
{
    for (const Sign& sign : Signs)
        if (condition.How == sign.How)
            return fmt::format("{} {} {}", condition.Parameter, sign.Text, condition.Number);
    return (condition.How == Test::IsNot ? "!" : "") + condition.Parameter;
}

// Defined here, where AnimatorPlan is complete: the header only declares it, and unique_ptr needs
// the whole type to delete it.
AnimatorController::AnimatorController() = default;
AnimatorController::~AnimatorController() = default;

const AnimatorPlan& AnimatorController::Plan() const
{
    // When building throws, _plan stays empty and the next call tries again.
    if (!_plan)
        _plan = std::make_unique<const AnimatorPlan>(*this);
    return *_plan;
}

void AnimatorTransition::Describe(TypeDescription<AnimatorTransition>& type)
{
    type.Field("To", &AnimatorTransition::To);
    type.Field("When", &AnimatorTransition::When);
    type.Field("ExitTime", &AnimatorTransition::ExitTime);
}

void AnimatorState::Describe(TypeDescription<AnimatorState>& type)
{
    type.Field("Clip", &AnimatorState::Clip);
    type.Field("Length", &AnimatorState::Length);
    type.Field("Speed", &AnimatorState::Speed);
    type.Field("Loops", &AnimatorState::Loops);
    type.Field("FadeIn", &AnimatorState::FadeIn);
    type.Field("ResetsOthers", &AnimatorState::ResetsOthers);
    type.Field("Transitions", &AnimatorState::Transitions);
    type.Field("Behaviours", &AnimatorState::Behaviours);
}

void AnimatorMachine::Describe(TypeDescription<AnimatorMachine>& type)
{
    type.Field("States", &AnimatorMachine::States);
    type.Field("Machines", &AnimatorMachine::Machines);
    type.Field("Entry", &AnimatorMachine::Entry);
    type.Field("Entries", &AnimatorMachine::Entries);
    type.Field("FromAny", &AnimatorMachine::FromAny);
    type.Field("Transitions", &AnimatorMachine::Transitions);
    type.Field("Behaviours", &AnimatorMachine::Behaviours);
}

void AnimatorController::Describe(TypeDescription<AnimatorController>& type)
{
    type.Extends<AnimatorMachine>();
    type.Field("Parameters", &AnimatorController::Parameters);
    type.AfterRead(&AnimatorController::Check);
}

} // namespace engine
