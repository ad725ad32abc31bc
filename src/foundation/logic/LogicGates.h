#pragma once

#include "engine/base/FunctionRef.h"
#include "engine/base/Ref.h"

#include <vector>

namespace vexa
{

/// What a condition is asked about: derive and add it.
struct LogicParams
{
    virtual ~LogicParams() = default;

    static const LogicParams& Empty();
};

class ILogicState
{
public:
    virtual ~ILogicState() = default;
    virtual bool GetState(const LogicParams& logicParams) const = 0;
};

enum class LogicGate
{
    AND,
    OR,
    /// Exactly one.
    XOR,
    NAND,
    NOR,
    XNOR,
    TRUE,
    FALSE
};

/// Combines conditions. They are asked in order, and no longer than the answer is open. Without any, AND, OR and XOR
/// are false.
class LogicGates
{
public:
    template <class State>
    static bool GetState(LogicGate gate, const std::vector<engine::Ref<State>>& inputs, const LogicParams& logicParams)
    {
        return Combine(gate, inputs.size(), [&](std::size_t i) { return inputs[i]->GetState(logicParams); });
    }

private:
    static bool Combine(LogicGate gate, std::size_t count, engine::FunctionRef<bool(std::size_t)> ask);
};

} // namespace vexa
