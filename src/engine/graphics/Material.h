#pragma once

#include "engine/graphics/PropertyBlock.h"
#include "engine/graphics/Shader.h"

#include <memory>

namespace engine
{

/// How something looks: a shader, values for its properties, and the keywords that are on. Shared and compared by
/// identity; make a copy to change one for yourself.
class Material : public Asset
{
public:
    Material() = default;
    explicit Material(const Ref<Shader>& shader) : _shader(shader) {}

    const Ref<Shader>& GetShader() const { return _shader; }
    /// Properties and keywords stay.
    void SetShader(const Ref<Shader>& shader) { _shader = shader; }

    /// Everything but the identity.
    std::unique_ptr<Material> Copy() const;

    PropertyBlock& Properties() { return _properties; }
    const PropertyBlock& Properties() const { return _properties; }
    void SetFloat(ShaderName name, float value) { _properties.SetFloat(name, value); }
    void SetInt(ShaderName name, int value) { _properties.SetInt(name, value); }
    void SetVector(ShaderName name, const glm::vec4& value) { _properties.SetVector(name, value); }
    void SetColor(ShaderName name, const Color& color) { _properties.SetColor(name, color); }
    void SetTexture(ShaderName name, const Ref<Texture>& texture) { _properties.SetTexture(name, texture); }
    void SetTextureOffset(ShaderName name, const glm::vec2& offset) { _properties.SetTextureOffset(name, offset); }
    void SetTextureScale(ShaderName name, const glm::vec2& scale) { _properties.SetTextureScale(name, scale); }

    // What the material does not set reads as the shader's default.

    float Float(ShaderName name) const { return Source(name).Float(name); }
    int Int(ShaderName name) const { return Source(name).Int(name); }
    glm::vec4 Vector(ShaderName name) const { return Source(name).Vector(name); }
    Color GetColor(ShaderName name) const { return Source(name).GetColor(name); }
    Ref<Texture> GetTexture(ShaderName name) const;

    void SetKeyword(ShaderName keyword, bool on);
    void EnableKeyword(ShaderName keyword) { SetKeyword(keyword, true); }
    void DisableKeyword(ShaderName keyword) { SetKeyword(keyword, false); }
    bool IsKeywordEnabled(ShaderName keyword) const;
    const std::vector<ShaderName>& Keywords() const { return _keywords; }

    // For content.

    std::vector<std::string> KeywordNames() const;
    void SetKeywordNames(const std::vector<std::string>& names);
    static void Describe(TypeDescription<Material>& type);

    /// The shader's queue, unless the material has its own.
    int Queue() const;

private:
    const PropertyBlock& Source(ShaderName name) const;

    Ref<Shader> _shader;
    PropertyBlock _properties;
    std::vector<ShaderName> _keywords; // Sorted.
    int _queue = -1;                   // The shader's.
};

} // namespace engine
