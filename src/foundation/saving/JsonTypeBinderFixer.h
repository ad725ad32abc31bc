#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

#include <vector>

namespace vexa
{

/// An earlier name of a class, which files of players may still hold.
struct AliasName
{
    std::string Alias;
    std::string ExistingName;

    static void Describe(engine::TypeDescription<AliasName>& type);
};

/// Lets save files and remote values name classes by further names. Writing keeps to the present ones.
class JsonTypeBinderFixer : public engine::Component
{
public:
    std::vector<AliasName> NameToTypeBinds;

    static void Describe(engine::TypeDescription<JsonTypeBinderFixer>& type);

private:
    void OnCreated() override;
};

} // namespace vexa
