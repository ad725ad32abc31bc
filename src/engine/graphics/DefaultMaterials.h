#pragma once

#include "engine/graphics/Material.h"

namespace engine
{

/// What is drawn with when nobody chose a material. Shared by all: change none of them.
class DefaultMaterials
{
public:
    DefaultMaterials();
    static DefaultMaterials& Get();

    /// A tinted picture.
    const Material& Sprite() const { return _sprite; }
    /// The same, adding its light to what is behind.
    const Material& Glow() const { return _glow; }
    /// The pixels as they are, over the whole target.
    const Material& Copy() const { return _copy; }

private:
    Material _sprite;
    Material _glow;
    Material _copy;
};

} // namespace engine
