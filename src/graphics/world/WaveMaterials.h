#pragma once

#include "engine/graphics/Material.h"

#include <array>
#include <cstdint>

namespace skarn
{

/// Land and things are drawn with one material for each of their states: a wave over the whole map is a few values of
/// these, whatever the number of cells.
enum class WaveMaterial : std::uint32_t
{
    Cell,
    CellFog,
    CellOwned,
    CellOwnedFog,
    WaterReveal,
    WaterGrowthReveal,
    CellConvert,
    CellConvertFog,
    CellReveal,
    CellRevealFog,
    CellRevealConvert,
    CellRevealConvertFog,
    Object,
    ObjectOwned,
    ObjectConvert,
    ObjectConvertAdvanced,
    ObjectReveal,
    ObjectRevealConvert,
    ObjectRevealConvertAdvanced,
    ObjectRevealNoJump,
    ObjectRevealConvertNoJump,
    ObjectRevealConvertAdvancedNoJump,
    RevealShadow,
    HideShadow,
    Count
};

/// Several of them.
class WaveMaterialSet
{
public:
    constexpr WaveMaterialSet(WaveMaterial one) : _bits(1u << static_cast<std::uint32_t>(one)) {}
    constexpr WaveMaterialSet operator|(WaveMaterialSet other) const { return WaveMaterialSet(_bits | other._bits); }
    constexpr bool Has(std::size_t index) const { return (_bits & 1u << index) != 0; }

private:
    constexpr explicit WaveMaterialSet(std::uint32_t bits) : _bits(bits) {}
    std::uint32_t _bits;
};
constexpr WaveMaterialSet operator|(WaveMaterial a, WaveMaterial b)
{
    return WaveMaterialSet(a) | b;
}

/// A level's own copies of them.
class WaveMaterials
{
public:
    /// A copy of the designer's; none gives an empty one.
    void Make(WaveMaterial which, const engine::Ref<engine::Material>& original);

    const engine::Ref<engine::Material>& operator[](WaveMaterial which) const
    {
        return _references[static_cast<std::size_t>(which)];
    }

    void SetFloat(WaveMaterialSet which, engine::ShaderName name, float value) const;
    void SetColor(WaveMaterialSet which, engine::ShaderName name, const engine::Color& value) const;
    void SetKeyword(WaveMaterialSet which, engine::ShaderName name, bool on) const;

private:
    template <class Use>
    void ForEach(WaveMaterialSet which, Use use) const;

    static constexpr std::size_t Count = static_cast<std::size_t>(WaveMaterial::Count);
    std::array<std::unique_ptr<engine::Material>, Count> _materials;
    std::array<engine::Ref<engine::Material>, Count> _references;
};

} // namespace skarn
