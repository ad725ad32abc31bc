/*
 * Binds a call described in content to a real method. After the fields are read, Check settles the
 * target and the argument, so that Call only has to pass them on; CallAll runs a list of them,
 * guarding each.
 */
#include "engine/content/BoundCall.h"

#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/describe/Calls.h"
#include "engine/describe/TypeRegistry.h"

#include <stdexcept>

namespace engine
{

void BoundCall::Call(const Value& brought) const
{
    // An argument whose object was destroyed counts as none too, and then what the caller brought
    // is passed.
    if (Target)
        CallMethod(*Target, Method, Argument.IsNone() ? brought : Argument);
}

void BoundCall::Check()
{
    if (!Target)
        return;
    const MethodDescription* method = FindMethod(*Target, Method);
    // The object's own method comes first, then its components in order. The target becomes the
    // component found, so Call needs no search.
    if (auto* object = dynamic_cast<SceneObject*>(Target.Get()); object && !method)
        for (const auto& component : object->Components())
            if (!method && (method = FindMethod(*component, Method)))
                Target = component.get();
    if (!method)
        throw std::invalid_argument(fmt::format("the target has no method \"{}\"", Method));

    const auto text = Argument.AsText();
    // Text is looked up as an asset only where the method takes a reference; for other parameters
    // it stays text.
    if (text && method->Parameter && method->Parameter->Kind == FieldKind::Reference)
    {
        Object* asset = Content::Get().Find(*text, *method->Parameter);
        if (!asset)
            throw std::invalid_argument(fmt::format("there is no {} called \"{}\"",
                                                    TypeRegistry::Get().NameOf(*method->Parameter->Target), *text));
        Argument = asset;
    }
    // Tries the conversion on a value that is not kept, so an argument that does not fit shows
    // while reading, not at the call.
    if (!Argument.IsNone() && method->Parameter)
        method->Parameter->WithNew([&](void* value) { detail::Convert(*method->Parameter, value, Argument); });
}

void BoundCall::Describe(TypeDescription<BoundCall>& type)
{
    type.Field("Target", &BoundCall::Target);
    type.Field("Method", &BoundCall::Method);
    type.Field("Argument", &BoundCall::Argument);
    type.AfterRead(&BoundCall::Check);
}

void CallAll(const std::vector<BoundCall>& calls, const Value& brought)
{
    // A call may change or destroy the list that it stands in.
    for (const BoundCall& call : std::vector(calls))
        Guard([&] { return "Calling " + call.Method; }, [&] { call.Call(brought); });
}

} // namespace engine
