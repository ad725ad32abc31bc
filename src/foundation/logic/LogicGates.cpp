/*
 * Works out a gate by asking its inputs by index and stopping once the answer is settled. The
 * negated gates turn their plain counterpart round, so without inputs they are true.
 */
#include "foundation/logic/LogicGates.h"

#include <stdexcept>

namespace vexa
{

const LogicParams& LogicParams::Empty()
{
    static const LogicParams empty;
    return empty;
}

bool LogicGates::Combine(LogicGate gate, std::size_t count, engine::FunctionRef<bool(std::size_t)> ask)
{
    // Counts the inputs that answer `answer`, as far as `limit`.
    const auto countOf = [&](bool answer, std::size_t limit)
    {
        std::size_t found = 0;
        for (std::size_t i = 0; i < count && found < limit; ++i)
            found += ask(i) == answer;
        return found;
    };
    switch (gate)
    {
    case LogicGate::AND:
        // One false input settles it. The count is tested because an empty list has no false input
        // either.
        return count > 0 && countOf(false, 1) == 0;
    case LogicGate::OR:
        return countOf(true, 1) == 1;
    case LogicGate::XOR:
        // Looks for a second true input, which settles it: true, false, true stops at 2 and gives
        // false.
        return countOf(true, 2) == 1;
    case LogicGate::NAND:
        return !Combine(LogicGate::AND, count, ask);
    case LogicGate::NOR:
        return !Combine(LogicGate::OR, count, ask);
    case LogicGate::XNOR:
        return !Combine(LogicGate::XOR, count, ask);
    case LogicGate::TRUE:
        return true;
    case LogicGate::FALSE:
        return false;
    }
    throw std::out_of_range("There is no such logic gate");
}

} // namespace vexa
