#pragma once

#include "engine/base/Described.h"
#include "engine/base/Ref.h"
#include "engine/base/Value.h"

#include <string>
#include <vector>

namespace engine
{

/// A call that content wires up: what a button does when it is clicked, what an animation does at some moment. In a
/// file: { "Target": "/Canvas/Panel", "Method": "Open", "Argument": 3 }.
struct BoundCall
{
    /// A component, an asset, or an object: then the first thing on it that has such a method is meant.
    Ref<Object> Target;
    std::string Method;
    /// What the caller brings is used when there is none here. An asset is named by its text.
    Value Argument;

    /// Does nothing when the target is gone.
    void Call(const Value& brought = {}) const;

    static void Describe(TypeDescription<BoundCall>& type);

private:
    void Check();
};

/// Calls all of them in their order; one that throws is logged and does not keep the others from being called.
void CallAll(const std::vector<BoundCall>& calls, const Value& brought = {});

} // namespace engine
