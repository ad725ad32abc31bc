#pragma once

#include "engine/graphics/DrawList.h"

#include <GLES3/gl3.h>
#include <memory>
#include <unordered_map>
#include <vector>

namespace engine
{

/// What every shader can read without any material: see docs/graphics.md.
struct GlesFrame
{
    glm::mat4 WorldToClip{1};
    glm::vec4 Time{0};
    glm::vec4 Viewport{0};
    const DrawView* View = nullptr;
};

/// One pass of a shader with its keywords, compiled.
class GlesProgram
{
public:
    /// Compiles; one line in the log says what was wrong.
    GlesProgram(const Shader& shader, int pass, std::uint64_t keywords);
    ~GlesProgram();
    GlesProgram(const GlesProgram&) = delete;
    GlesProgram& operator=(const GlesProgram&) = delete;

    bool Works() const { return _name != 0; }
    /// The driver took the program along.
    void Forget() { _name = 0; }

    /// Makes it the one to draw with and gives it its values. `bindTexture` is called with a unit and a texture, which
    /// may be null.
    template <class BindTexture>
    void Use(const GlesFrame& frame, const DrawCall& call, BindTexture bindTexture);

private:
    enum class BuiltIn
    {
        None,
        ObjectToWorld,
        WorldToClip,
        WorldToView,
        CameraPosition,
        Time,
        Viewport
    };
    struct Uniform
    {
        ShaderName Name;
        BuiltIn Value = BuiltIn::None;
        GLint Location = -1;
        GLenum Type = GL_FLOAT;
        int TextureUnit = -1;
        bool IsMainTexture = false;
        bool IsScaleOffset = false;
        bool IsSent = false;
        glm::vec4 Last{0};
    };

    void FindUniforms();
    void SendBuiltIn(const Uniform& uniform, const GlesFrame& frame, const DrawCall& call) const;
    void Send(Uniform& uniform, const glm::vec4& value) const;
    static const PropertyBlock::Entry* FindValue(const Uniform& uniform, const DrawCall& call);

    GLuint _name = 0;
    std::vector<Uniform> _uniforms;
};

template <class BindTexture>
void GlesProgram::Use(const GlesFrame& frame, const DrawCall& call, BindTexture bindTexture)
{
    glUseProgram(_name);
    for (Uniform& uniform : _uniforms)
    {
        if (uniform.Value != BuiltIn::None)
            SendBuiltIn(uniform, frame, call);
        else if (uniform.TextureUnit >= 0 && uniform.IsMainTexture && call.Texture)
            bindTexture(uniform.TextureUnit, call.Texture);
        else if (uniform.TextureUnit >= 0)
        {
            const PropertyBlock::Entry* entry = FindValue(uniform, call);
            bindTexture(uniform.TextureUnit, entry ? entry->Picture.Get() : nullptr);
        }
        else
        {
            const PropertyBlock::Entry* entry = FindValue(uniform, call);
            if (uniform.IsScaleOffset)
                Send(uniform, entry ? entry->ScaleOffset : glm::vec4(1, 1, 0, 0));
            else
                Send(uniform, entry ? entry->Value : glm::vec4(0));
        }
    }
}

/// All compiled variants of a shader.
class GlesShader final : public DeviceResource
{
public:
    explicit GlesShader(std::shared_ptr<bool> deviceLives) : _deviceLives(std::move(deviceLives)) {}
    ~GlesShader() override;
    bool IsLost() const override { return !*_deviceLives; }

    GlesProgram& Get(const Shader& shader, int pass, const Material& material);
    /// So many programs by now.
    int Compiled() const { return _compiled; }

private:
    std::shared_ptr<bool> _deviceLives;
    int _compiled = 0;
    std::vector<std::unordered_map<std::uint64_t, std::unique_ptr<GlesProgram>>> _passes;
};

} // namespace engine
