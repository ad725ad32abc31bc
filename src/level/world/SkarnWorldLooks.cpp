#include "level/world/SkarnWorldLooks.h"

namespace skarn
{

engine::SceneObject& ASkarnWorldGraphics::CreateObjectFor(engine::SceneObject* parent, const std::string& name)
{
    return engine::SceneObject::Create(name, parent);
}

} // namespace skarn
