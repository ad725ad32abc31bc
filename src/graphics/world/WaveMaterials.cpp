#include "graphics/world/WaveMaterials.h"

namespace skarn
{

void WaveMaterials::Make(WaveMaterial which, const engine::Ref<engine::Material>& original)
{
    const auto index = static_cast<std::size_t>(which);
    _materials[index] = original ? original->Copy() : std::make_unique<engine::Material>();
    _references[index] = _materials[index].get();
}

template <class Use>
void WaveMaterials::ForEach(WaveMaterialSet which, Use use) const
{
    for (std::size_t i = 0; i < Count; ++i)
        if (which.Has(i) && _materials[i])
            use(*_materials[i]);
}

void WaveMaterials::SetFloat(WaveMaterialSet which, engine::ShaderName name, float value) const
{
    ForEach(which, [&](engine::Material& material) { material.SetFloat(name, value); });
}

void WaveMaterials::SetColor(WaveMaterialSet which, engine::ShaderName name, const engine::Color& value) const
{
    ForEach(which, [&](engine::Material& material) { material.SetColor(name, value); });
}

void WaveMaterials::SetKeyword(WaveMaterialSet which, engine::ShaderName name, bool on) const
{
    ForEach(which, [&](engine::Material& material) { material.SetKeyword(name, on); });
}

} // namespace skarn
