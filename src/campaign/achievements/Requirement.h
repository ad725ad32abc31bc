#pragma once

#include "engine/base/Described.h"

#include <algorithm>
#include <cstdint>
#include <string>

namespace skarn
{

enum class NumberActivationRule
{
    GreaterOrEqualsTo,
    GreaterThan,
    EqualsTo,
    LessOrEqualsTo,
    LessThan
};

/// Something that the game counts, and how far it must come.
class ARequirement
{
public:
    virtual ~ARequirement() = default;

    /// The count with which it begins.
    std::int32_t StartVal = 0;
    NumberActivationRule ActivationRule = NumberActivationRule::GreaterOrEqualsTo;
    std::int32_t ActivationVal = 0;

    virtual std::int32_t SourceValue() const = 0;
    std::int32_t CurrentValue() const { return SourceValue() - StartVal; }
    bool IsMet() const;

    /// The goal, and how much of it is done.
    std::string GetActivationDisplayValue() const { return std::to_string(ActivationVal); }
    std::string GetCurrentDisplayValue() const { return std::to_string(std::min(CurrentValue(), ActivationVal)); }

    static void Describe(engine::TypeDescription<ARequirement>& type);
};

/// Registers everything that can be required.
void RegisterRequirements(engine::TypeRegistry& types);

} // namespace skarn
