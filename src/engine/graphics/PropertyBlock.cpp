/*
 * Keeps shader values in one vector, sorted, with one entry per name, and turns them into maps by
 * text and back. Setters go through Put, which finds or inserts the entry by binary search;
 * getters go through Find, which searches the same way and gives null for an unknown name. The
 * order is that of the numbers in ShaderName, so of the first use of a name in the process, not of
 * the alphabet. An entry has room for a value and a texture side by side, and Holds tells which
 * kind was set last.
 */
#include "engine/graphics/PropertyBlock.h"

#include <algorithm>

namespace engine
{
namespace
{

// Stands in for a name without an entry: value 0, scale 1, offset 0.
const PropertyBlock::Entry Nothing;

} // namespace

// The reference holds only until the next insertion, which may move the whole vector. A new entry
// begins as a number with value 0.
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

// Changes only the kind. A name that held a colour and now gets a texture still has the old Value.
PropertyBlock::Entry& PropertyBlock::Put(ShaderName name, Kind kind)
{
    Entry& entry = Put(name);
    entry.Holds = kind;
    return entry;
}

const PropertyBlock::Entry* PropertyBlock::Find(ShaderName name) const
{
    const auto at = std::ranges::lower_bound(_entries, name, {}, &Entry::Name);
    return at == _entries.end() || at->Name != name ? nullptr : &*at;
}

void PropertyBlock::SetTexture(ShaderName name, const Ref<Texture>& texture)
{
    Put(name, Kind::Texture).Picture = texture;
}

void PropertyBlock::SetTextureOffset(ShaderName name, const glm::vec2& offset)
{
    // The kind is left alone, so scale and offset may be set before or after the texture itself.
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

// Copies whole entries: value, kind, texture, scale and offset of a name are all replaced, even
// those that the other block left at their defaults. Names that only this block has stay.
void PropertyBlock::Add(const PropertyBlock& other)
{
    for (const Entry& entry : other._entries)
        Put(entry.Name) = entry;
}

PropertyBlock::ByName<float> PropertyBlock::Numbers() const
{
    ByName<float> numbers;
    for (const Entry& entry : _entries)
        if (entry.Holds == Kind::Number)
            numbers[entry.Name.Text()] = entry.Value.x;
    return numbers;
}

void PropertyBlock::SetNumbers(const ByName<float>& numbers)
{
    for (const auto& [name, number] : numbers)
        SetFloat(name, number);
}

PropertyBlock::ByName<Color> PropertyBlock::Colors() const
{
    ByName<Color> colors;
    for (const Entry& entry : _entries)
        if (entry.Holds == Kind::Color)
            colors[entry.Name.Text()] = GetColor(entry.Name);
    return colors;
}

void PropertyBlock::SetColors(const ByName<Color>& colors)
{
    for (const auto& [name, color] : colors)
        SetColor(name, color);
}

PropertyBlock::ByName<glm::vec4> PropertyBlock::Vectors() const
{
    ByName<glm::vec4> vectors;
    for (const Entry& entry : _entries)
        if (entry.Holds == Kind::Vector)
            vectors[entry.Name.Text()] = entry.Value;
    return vectors;
}

void PropertyBlock::SetVectors(const ByName<glm::vec4>& vectors)
{
    for (const auto& [name, vector] : vectors)
        SetVector(name, vector);
}

PropertyBlock::ByName<Ref<Texture>> PropertyBlock::Textures() const
{
    ByName<Ref<Texture>> textures;
    for (const Entry& entry : _entries)
        if (entry.Holds == Kind::Texture)
            textures[entry.Name.Text()] = entry.Picture;
    return textures;
}

void PropertyBlock::SetTextures(const ByName<Ref<Texture>>& textures)
{
    for (const auto& [name, texture] : textures)
        SetTexture(name, texture);
}

PropertyBlock::ByName<glm::vec4> PropertyBlock::TextureParts() const
{
    ByName<glm::vec4> parts;
    // Goes by the scale and offset alone, whatever the entry holds. One that was set back to (1,
    // 1, 0, 0) is left out, as reading it gives the same anyway.
    for (const Entry& entry : _entries)
        if (entry.ScaleOffset != Nothing.ScaleOffset)
            parts[entry.Name.Text()] = entry.ScaleOffset;
    return parts;
}

void PropertyBlock::SetTextureParts(const ByName<glm::vec4>& parts)
{
    for (const auto& [name, part] : parts)
        Put(name).ScaleOffset = part;
}

// Does not look at the kind: a colour can be read as a vector, and Float takes the x of whatever
// is there.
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
