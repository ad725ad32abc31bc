#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/PropertyBlock.h"
#include "engine/object/Component.h"

namespace engine
{

/// Sets values that every shader can read and no material has to repeat: the colours of a sky, the light of a world.
/// They hold until somebody else sets them.
class ShaderValues : public Component
{
public:
    PropertyBlock Values;

    /// Sets them again, after a change.
    void Apply();

    static void Describe(TypeDescription<ShaderValues>& type);

private:
    void OnEnabled() override { Apply(); }
};

} // namespace engine
