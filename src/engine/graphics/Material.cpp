#include "engine/graphics/Material.h"

#include <algorithm>

namespace engine
{

std::unique_ptr<Material> Material::Copy() const
{
    return std::make_unique<Material>(*this);
}

const PropertyBlock& Material::Source(ShaderName name) const
{
    const Shader* shader = _shader.Get();
    return shader && !_properties.Has(name) ? shader->Defaults() : _properties;
}

Ref<Texture> Material::GetTexture(ShaderName name) const
{
    const PropertyBlock::Entry* own = _properties.Find(name);
    if (own && own->Holds == PropertyBlock::Kind::Texture)
        return own->Picture;
    const Shader* shader = _shader.Get();
    return shader ? shader->Defaults().GetTexture(name) : nullptr;
}

void Material::SetKeyword(ShaderName keyword, bool on)
{
    const auto at = std::ranges::lower_bound(_keywords, keyword);
    const bool isOn = at != _keywords.end() && *at == keyword;
    if (on && !isOn)
        _keywords.insert(at, keyword);
    else if (!on && isOn)
        _keywords.erase(at);
}

bool Material::IsKeywordEnabled(ShaderName keyword) const
{
    return std::ranges::binary_search(_keywords, keyword);
}

std::vector<std::string> Material::KeywordNames() const
{
    std::vector<std::string> names;
    for (const ShaderName keyword : _keywords)
        names.push_back(keyword.Text());
    return names;
}

void Material::SetKeywordNames(const std::vector<std::string>& names)
{
    _keywords.clear();
    for (const std::string& name : names)
        EnableKeyword(name);
}

int Material::Queue() const
{
    const Shader* shader = _shader.Get();
    return _queue >= 0 || !shader ? _queue : shader->Queue();
}

} // namespace engine
