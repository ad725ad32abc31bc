#pragma once

#include "engine/base/Color.h"
#include "engine/content/Asset.h"
#include "engine/graphics/Sprite.h"

namespace vexa
{

/// A colour that many widgets share.
class ColorStylePreset : public engine::Asset
{
public:
    engine::Color Color;
    static void Describe(engine::TypeDescription<ColorStylePreset>& type);
};

/// A picture that many widgets share.
class SpriteStylePreset : public engine::Asset
{
public:
    engine::Ref<engine::Sprite> Sprite;
    static void Describe(engine::TypeDescription<SpriteStylePreset>& type);
};

} // namespace vexa
