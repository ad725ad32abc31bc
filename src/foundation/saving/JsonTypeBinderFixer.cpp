#include "foundation/saving/JsonTypeBinderFixer.h"

#include "engine/base/Log.h"
#include "engine/describe/TypeRegistry.h"

namespace vexa
{

void JsonTypeBinderFixer::OnCreated()
{
    for (const AliasName& name : NameToTypeBinds)
        if (!engine::TypeRegistry::Get().AddAlias(name.Alias, name.ExistingName))
            engine::LogError("{}: \"{}\" cannot be another name of \"{}\"", Name(), name.Alias, name.ExistingName);
}

void AliasName::Describe(engine::TypeDescription<AliasName>& type)
{
    type.Field("Alias", &AliasName::Alias);
    type.Field("ExistingName", &AliasName::ExistingName);
}

void JsonTypeBinderFixer::Describe(engine::TypeDescription<JsonTypeBinderFixer>& type)
{
    type.Field("NameToTypeBinds", &JsonTypeBinderFixer::NameToTypeBinds);
}

} // namespace vexa
