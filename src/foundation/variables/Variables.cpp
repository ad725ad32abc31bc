#include "foundation/variables/Variables.h"

#include "engine/base/NumberText.h"

#include <fmt/format.h>

namespace vexa
{

std::string BoolVariable::ToString(std::string_view) const
{
    return Value() ? "True" : "False";
}

std::string IntVariable::ToString(std::string_view formatString) const
{
    return engine::NumberText(Value(), formatString);
}

std::string FloatVariable::ToString(std::string_view formatString) const
{
    return engine::NumberText(Value(), formatString.empty() ? "0.00" : formatString);
}

std::string DoubleVariable::ToString(std::string_view formatString) const
{
    return engine::NumberText(Value(), formatString.empty() ? "0.00" : formatString);
}

std::string StringVariable::ToString(std::string_view) const
{
    return Value();
}

std::string Vector2Variable::ToString(std::string_view) const
{
    return fmt::format("({:.2f}, {:.2f})", Value().x, Value().y);
}

std::string Vector3Variable::ToString(std::string_view) const
{
    return fmt::format("({:.2f}, {:.2f}, {:.2f})", Value().x, Value().y, Value().z);
}

} // namespace vexa
