#pragma once

#include "engine/base/Value.h"

#include <string_view>

namespace engine
{

struct MethodDescription;

/// Calls a method that the object's class described, as content wires it up. An argument that the method does not take
/// is left out; one that it needs and does not get is an exception, and so is a method that does not exist.
void CallMethod(Object& object, std::string_view method, const Value& argument = {});

/// What the object's class says of its method of this name; null when it describes none.
const MethodDescription* FindMethod(const Object& object, std::string_view method);

} // namespace engine
