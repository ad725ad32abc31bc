#pragma once

#include "engine/content/Asset.h"
#include "engine/graphics/DeviceSlot.h"
#include "engine/graphics/PropertyBlock.h"
#include "engine/graphics/ShaderName.h"

#include <string>
#include <vector>

namespace engine
{

/// How new colour and what is already there are weighed. Materials hold these as integers too.
enum class BlendFactor
{
    Zero = 0,
    One = 1,
    TargetColor = 2,
    SourceColor = 3,
    OneMinusTargetColor = 4,
    SourceAlpha = 5,
    OneMinusSourceColor = 6,
    TargetAlpha = 7,
    OneMinusTargetAlpha = 8,
    OneMinusSourceAlpha = 10
};

enum class CullMode
{
    None,
    Front,
    Back
};

/// When something is drawn: everything of a lower queue comes first.
struct RenderQueue
{
    static constexpr int Background = 1000;
    static constexpr int Geometry = 2000;
    /// From here on things are drawn from far to near.
    static constexpr int Transparent = 3000;
    static constexpr int Overlay = 4000;
};

/// One of the programs of a shader with the fixed settings it is drawn with.
struct ShaderPass
{
    /// Without the version, the keywords and what every shader can use: the device puts these in front.
    std::string Vertex;
    std::string Fragment;
    bool Blend = false;
    BlendFactor Source = BlendFactor::One;
    BlendFactor Target = BlendFactor::Zero;
    /// When named, the material's integers of these names give the factors.
    ShaderName SourceProperty;
    ShaderName TargetProperty;
    CullMode Cull = CullMode::Back;
    bool DepthTest = true;
    bool DepthWrite = true;
    /// It reads what is already drawn as the texture "_Behind". That costs a copy of the whole target each time.
    bool ReadsTarget = false;
};

/// A file of content/shaders/: GLSL ES 3.00 with a few lines that start with #pragma, described in docs/graphics.md.
/// Plain data; the device compiles a variant when something is first drawn with it, or when told to ahead.
class Shader : public Asset
{
public:
    /// Reads the text of a shader file; `name` is its path below content/shaders without the ending. Throws
    /// std::runtime_error with the line when it cannot be understood.
    Shader(std::string name, const std::string& text);

    const std::vector<ShaderPass>& Passes() const { return _passes; }
    const std::vector<ShaderName>& Keywords() const { return _keywords; }
    /// What a property has while no material sets it.
    const PropertyBlock& Defaults() const { return _defaults; }
    int Queue() const { return _queue; }
    DeviceSlot& Slot() const { return _slot; }

    /// By name; null, with one line in the log, when there is none or it cannot be read.
    static Shader* Find(const std::string& name);

    /// Keywords that hold for every material at once.
    static void SetGlobalKeyword(ShaderName keyword, bool on);
    static bool GlobalKeyword(ShaderName keyword);
    /// Values for every material that does not set them itself.
    static PropertyBlock& Globals();

    static void Describe(TypeDescription<Shader>& type);

    /// The files it was put together from: errors of the compiler name them by number.
    const std::vector<std::string>& Sources() const { return _sources; }

private:
    friend class ShaderReader;

    std::vector<std::string> _sources;
    std::vector<ShaderPass> _passes;
    std::vector<ShaderName> _keywords;
    PropertyBlock _defaults;
    int _queue = RenderQueue::Geometry;
    mutable DeviceSlot _slot;
};

} // namespace engine
