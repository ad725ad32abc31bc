#pragma once

#include "engine/base/Color.h"
#include "engine/base/Ref.h"
#include "engine/graphics/ShaderName.h"
#include "engine/graphics/Texture.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <map>
#include <string>
#include <vector>

namespace engine
{

/// Values for shader properties by name. A material has one; a renderer can lay another one over it, to change single
/// values without touching the material. Names that the shader lacks do nothing.
class PropertyBlock
{
public:
    enum class Kind
    {
        Number,
        Color,
        Vector,
        Texture
    };

    void SetFloat(ShaderName name, float value) { Put(name, Kind::Number).Value = glm::vec4(value, 0, 0, 0); }
    void SetInt(ShaderName name, int value) { SetFloat(name, static_cast<float>(value)); }
    void SetVector(ShaderName name, const glm::vec4& value) { Put(name, Kind::Vector).Value = value; }
    void SetColor(ShaderName name, const Color& color)
    {
        Put(name, Kind::Color).Value = {color.r, color.g, color.b, color.a};
    }
    void SetTexture(ShaderName name, const Ref<Texture>& texture);
    /// Where a texture begins and how often it repeats: a shader reads both as the vector `NAME_ST` (scale, offset).
    void SetTextureOffset(ShaderName name, const glm::vec2& offset);
    void SetTextureScale(ShaderName name, const glm::vec2& scale);

    // What was never set reads as 0, black, no texture, offset 0 and scale 1.

    float Float(ShaderName name) const { return Vector(name).x; }
    int Int(ShaderName name) const { return static_cast<int>(Vector(name).x); }
    glm::vec4 Vector(ShaderName name) const;
    Color GetColor(ShaderName name) const;
    Ref<Texture> GetTexture(ShaderName name) const;
    glm::vec2 TextureOffset(ShaderName name) const;
    glm::vec2 TextureScale(ShaderName name) const;

    bool Has(ShaderName name) const { return Find(name) != nullptr; }
    bool Empty() const { return _entries.empty(); }
    void Clear() { _entries.clear(); }

    struct Entry
    {
        ShaderName Name;
        Kind Holds = Kind::Number;
        glm::vec4 Value{0};
        glm::vec4 ScaleOffset{1, 1, 0, 0};
        Ref<Texture> Picture;
    };
    /// Null when it was never set.
    const Entry* Find(ShaderName name) const;
    const std::vector<Entry>& Entries() const { return _entries; }

    /// Takes over every value of another one.
    void Add(const PropertyBlock& other);

    // All values of one kind, for content. What a map lacks stays.

    template <class T>
    using ByName = std::map<std::string, T>;
    ByName<float> Numbers() const;
    void SetNumbers(const ByName<float>& numbers);
    ByName<Color> Colors() const;
    void SetColors(const ByName<Color>& colors);
    ByName<glm::vec4> Vectors() const;
    void SetVectors(const ByName<glm::vec4>& vectors);
    ByName<Ref<Texture>> Textures() const;
    void SetTextures(const ByName<Ref<Texture>>& textures);
    /// Scale x, y and offset x, y of textures.
    ByName<glm::vec4> TextureParts() const;
    void SetTextureParts(const ByName<glm::vec4>& parts);
    static void Describe(TypeDescription<PropertyBlock>& type);

private:
    Entry& Put(ShaderName name, Kind kind);
    Entry& Put(ShaderName name);

    std::vector<Entry> _entries; // Sorted by name.
};

} // namespace engine
