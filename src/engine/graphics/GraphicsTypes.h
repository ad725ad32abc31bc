#pragma once

#include "engine/base/Described.h"

namespace engine
{

class Content;

/// Names what draws, for content.
void RegisterGraphicsTypes(TypeRegistry& types);

/// Makes what lies below models/ known by its file's name: pictures as Texture and as Sprite, models as Model and as a
/// template, which is drawn with the material "Model".
void AddGraphicsLoaders(Content& content);

} // namespace engine
