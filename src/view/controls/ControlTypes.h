#pragma once

namespace engine
{
class TypeRegistry;
}

namespace vexa
{

/// What stands on screens and in windows: toggles, bars, texts, toasts.
void RegisterControlTypes(engine::TypeRegistry& types);

} // namespace vexa
