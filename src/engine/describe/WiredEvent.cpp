#include "engine/describe/WiredEvent.h"

#include "engine/describe/Calls.h"
#include "engine/describe/TypeDescription.h"

namespace engine
{

void WiredCall::Run(const Value& carried) const
{
    if (Target)
        CallMethod(*Target, Method, Argument.IsNone() ? carried : Argument);
}

void WiredCall::Describe(TypeDescription<WiredCall>& type)
{
    type.Field("Target", &WiredCall::Target);
    type.Field("Method", &WiredCall::Method);
    type.Field("Argument", &WiredCall::Argument);
}

} // namespace engine
