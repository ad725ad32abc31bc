#include "engine/graphics/PropertyBlock.h"

#include <algorithm>

namespace engine
{
namespace
{

const PropertyBlock::Entry Nothing;

} // namespace

PropertyBlock::Entry& PropertyBlock::Put(ShaderName name)
{
    auto at = std::ranges::lower_bound(_entries, name, {}, &Entry::Name);
    if (at == _entries.end() || at->Name != name)
    {
        at = _entries.insert(at, Entry{});
        at->Name = name;
    }
    return *at;
}

const PropertyBlock::Entry* PropertyBlock::Find(ShaderName name) const
{
    const auto at = std::ranges::lower_bound(_entries, name, {}, &Entry::Name);
    return at == _entries.end() || at->Name != name ? nullptr : &*at;
}

void PropertyBlock::SetTexture(ShaderName name, const Ref<Texture>& texture)
{
    Entry& entry = Put(name);
    entry.Picture = texture;
    entry.IsTexture = true;
}

void PropertyBlock::SetTextureOffset(ShaderName name, const glm::vec2& offset)
{
    Entry& entry = Put(name);
    entry.ScaleOffset.z = offset.x;
    entry.ScaleOffset.w = offset.y;
}

void PropertyBlock::SetTextureScale(ShaderName name, const glm::vec2& scale)
{
    Entry& entry = Put(name);
    entry.ScaleOffset.x = scale.x;
    entry.ScaleOffset.y = scale.y;
}

glm::vec4 PropertyBlock::Vector(ShaderName name) const
{
    const Entry* entry = Find(name);
    return entry ? entry->Value : Nothing.Value;
}

Color PropertyBlock::GetColor(ShaderName name) const
{
    const glm::vec4 value = Vector(name);
    return {value.x, value.y, value.z, value.w};
}

Ref<Texture> PropertyBlock::GetTexture(ShaderName name) const
{
    const Entry* entry = Find(name);
    return entry ? entry->Picture : nullptr;
}

glm::vec2 PropertyBlock::TextureOffset(ShaderName name) const
{
    const Entry* entry = Find(name);
    return entry ? glm::vec2(entry->ScaleOffset.z, entry->ScaleOffset.w) : glm::vec2(0);
}

glm::vec2 PropertyBlock::TextureScale(ShaderName name) const
{
    const Entry* entry = Find(name);
    return entry ? glm::vec2(entry->ScaleOffset.x, entry->ScaleOffset.y) : glm::vec2(1);
}

} // namespace engine
