#pragma once

#include "engine/graphics/Shader.h"

namespace engine
{

/// Shaders with the keywords that a scene will use. Compiled ahead, the first picture with them is no slower.
class ShaderVariants : public Asset
{
public:
    struct Variant
    {
        Ref<engine::Shader> Shader;
        std::vector<std::string> Keywords;
        static void Describe(TypeDescription<Variant>& type);
    };
    std::vector<Variant> Variants;

    bool IsWarmedUp() const { return _warmedUp; }
    /// Does nothing without a display.
    void WarmUp();

    static void Describe(TypeDescription<ShaderVariants>& type);

private:
    bool _warmedUp = false;
};

} // namespace engine
