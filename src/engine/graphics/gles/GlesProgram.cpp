/*
 * Turns a shader pass and a set of keywords into a linked GL program and feeds it values for each
 * draw. GlesShader::Get works out which keywords are on and compiles a variant the first time it
 * is asked for. The constructor puts a common head before the source, links, and lets FindUniforms
 * sort the active uniforms into built-ins, textures, scale-offsets and plain values. Use then
 * walks that list, taking built-ins from the frame and the call and looking up the rest with
 * FindValue. A program that failed has the name 0, so Works should be asked before it is used.
 */
#include "engine/graphics/gles/GlesProgram.h"

#include "engine/base/Log.h"

#include <glm/gtc/type_ptr.hpp>
#include <regex>

namespace engine
{
namespace
{

// Fragment shaders have no default precision for floats, and a uniform in both stages must have
// the same precision in each, so it is set here for both. The names must match the table in
// FindUniforms.
constexpr const char* ForBothStages = R"(
precision highp float;
precision highp int;
uniform mat4 ObjectToWorld;
uniform mat4 WorldToClip;
uniform mat4 WorldToView;
uniform vec3 CameraPosition;
uniform vec4 Time;
uniform vec4 Viewport;
)";
// The locations follow the order of the channels in GlesMesh::Send; changing one means changing
// the other.
constexpr const char* ForVertices = R"(
layout(location = 0) in vec3 Position;
layout(location = 1) in vec3 Normal;
layout(location = 2) in vec2 Uv;
layout(location = 3) in vec4 Color;
layout(location = 4) in vec2 Uv1;
layout(location = 5) in vec2 Uv2;
layout(location = 6) in vec4 Extra;
)";

/// The compiler's first complaint, with the file's name for its number.
std::string FirstError(const std::string& log, const Shader& shader)
{
    static const std::regex place(R"((\d+):(\d+)[^:]*:\s*([^\n]*))");
    std::smatch match;
    if (!std::regex_search(log, match, place))
        return log.substr(0, log.find('\n'));
    const auto source = static_cast<std::size_t>(std::stoul(match[1]));
    // A number beyond the list falls back to the first file.
    const std::string& file = shader.Sources()[source < shader.Sources().size() ? source : 0];
    return fmt::format("content/shaders/{}.glsl, line {}: {}", file, match[2].str(), match[3].str());
}

// Returns a name even when compiling fails, so the caller deletes it either way.
GLuint Compile(GLenum stage, const std::string& text, std::string& error)
{
    const GLuint name = glCreateShader(stage);
    const char* source = text.c_str();
    glShaderSource(name, 1, &source, nullptr);
    glCompileShader(name);
    GLint works = 0;
    glGetShaderiv(name, GL_COMPILE_STATUS, &works);
    if (!works)
    {
        std::string log(4096, 0);
        GLsizei length = 0;
        glGetShaderInfoLog(name, static_cast<GLsizei>(log.size()), &length, log.data());
        log.resize(static_cast<std::size_t>(length));
        // Keeps the first stage's complaint if both fail. The text must not stay empty, since the
        // constructor takes an empty error for success.
        if (error.empty())
            error = log.empty() ? "no reason given" : log;
    }
    return name;
}

} // namespace

GlesProgram::GlesProgram(const Shader& shader, int pass, std::uint64_t keywords)
{
    // GLSL ES wants the version on the very first line, so the defines and declarations come after
    // it.
    std::string head = "#version 300 es\n", on;
    // Bit i stands for keyword i, as in GlesShader::Get: a value of 5 defines the first and the
    // third.
    for (std::size_t i = 0; i < shader.Keywords().size(); ++i)
        if (keywords >> i & 1)
        {
            head += "#define " + shader.Keywords()[i].Text() + " 1\n";
            on += " " + shader.Keywords()[i].Text();
        }
    head += ForBothStages;
    const ShaderPass& source = shader.Passes()[static_cast<std::size_t>(pass)];
    std::string error;
    const GLuint vertex = Compile(GL_VERTEX_SHADER, head + ForVertices + source.Vertex, error);
    const GLuint fragment = Compile(GL_FRAGMENT_SHADER, head + source.Fragment, error);
    if (error.empty())
    {
        _name = glCreateProgram();
        glAttachShader(_name, vertex);
        glAttachShader(_name, fragment);
        glLinkProgram(_name);
        GLint works = 0;
        glGetProgramiv(_name, GL_LINK_STATUS, &works);
        if (!works)
        {
            std::string log(4096, 0);
            GLsizei length = 0;
            glGetProgramInfoLog(_name, static_cast<GLsizei>(log.size()), &length, log.data());
            log.resize(static_cast<std::size_t>(length));
            error = log.empty() ? "no reason given" : log;
            glDeleteProgram(_name);
            // Makes Works return false and keeps the destructor from deleting the program a second
            // time.
            _name = 0;
        }
        else
        {
            // Else the driver keeps what they were made of.
            glDetachShader(_name, vertex);
            glDetachShader(_name, fragment);
        }
    }
    // Also reached after a failure. In a linked program the shaders are detached by now, so they
    // are freed at once.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    if (_name)
        FindUniforms();
    else
        LogError("The shader \"{}\" does not compile{}{}: {}", shader.Name(), on.empty() ? "" : " with", on,
                 FirstError(error, shader));
}

GlesProgram::~GlesProgram()
{
    if (_name)
        glDeleteProgram(_name);
}

void GlesProgram::FindUniforms()
{
    static const std::unordered_map<std::string, BuiltIn> builtIns{{"ObjectToWorld", BuiltIn::ObjectToWorld},
                                                                   {"WorldToClip", BuiltIn::WorldToClip},
                                                                   {"WorldToView", BuiltIn::WorldToView},
                                                                   {"CameraPosition", BuiltIn::CameraPosition},
                                                                   {"Time", BuiltIn::Time},
                                                                   {"Viewport", BuiltIn::Viewport}};
    // glUniform1i below sets values in the current program, so this one has to be current.
    glUseProgram(_name);
    GLint count = 0;
    glGetProgramiv(_name, GL_ACTIVE_UNIFORMS, &count);
    int textures = 0;
    for (GLint i = 0; i < count; ++i)
    {
        char text[256];
        GLint size = 0;
        Uniform uniform;
        glGetActiveUniform(_name, static_cast<GLuint>(i), sizeof text, nullptr, &size, &uniform.Type, text);
        uniform.Location = glGetUniformLocation(_name, text);
        std::string name = text;
        if (const auto found = builtIns.find(name); found != builtIns.end())
            uniform.Value = found->second;
        else if (uniform.Type == GL_SAMPLER_2D)
        {
            // Units are handed out in the order GL lists the samplers. The number stays in the
            // program, so it is sent just once, and Use only has to bind textures to the units.
            uniform.TextureUnit = textures++;
            uniform.IsMainTexture = name == "_MainTex";
            glUniform1i(uniform.Location, uniform.TextureUnit);
        }
        else if (name.ends_with("_ST"))
        {
            // Cut down to the name of its texture: "_MainTex_ST" is looked up as "_MainTex", whose
            // entry holds the scale and offset too.
            uniform.IsScaleOffset = true;
            name.resize(name.size() - 3);
        }
        uniform.Name = name;
        _uniforms.push_back(uniform);
    }
}

// Sent at every use without comparing, unlike the values in Send. The frame's View must be set if
// the shader reads WorldToView or CameraPosition.
void GlesProgram::SendBuiltIn(const Uniform& uniform, const GlesFrame& frame, const DrawCall& call) const
{
    switch (uniform.Value)
    {
    case BuiltIn::ObjectToWorld:
        // GL_FALSE because glm stores matrices column by column, as GL expects them.
        glUniformMatrix4fv(uniform.Location, 1, GL_FALSE, glm::value_ptr(call.LocalToWorld));
        break;
    case BuiltIn::WorldToClip:
        glUniformMatrix4fv(uniform.Location, 1, GL_FALSE, glm::value_ptr(frame.WorldToClip));
        break;
    case BuiltIn::WorldToView:
        glUniformMatrix4fv(uniform.Location, 1, GL_FALSE, glm::value_ptr(frame.View->WorldToView));
        break;
    case BuiltIn::CameraPosition:
        glUniform3fv(uniform.Location, 1, glm::value_ptr(frame.View->Eye));
        break;
    case BuiltIn::Time:
        glUniform4fv(uniform.Location, 1, glm::value_ptr(frame.Time));
        break;
    case BuiltIn::Viewport:
        glUniform4fv(uniform.Location, 1, glm::value_ptr(frame.Viewport));
        break;
    case BuiltIn::None:
        break;
    }
}

void GlesProgram::Send(Uniform& uniform, const glm::vec4& value) const
{
    // GL keeps uniform values per program, so Last still holds after other programs were used in
    // between. IsSent lets the first value through whatever Last starts with.
    if (uniform.IsSent && uniform.Last == value)
        return;
    uniform.IsSent = true;
    uniform.Last = value;
    switch (uniform.Type)
    {
    case GL_FLOAT:
        glUniform1f(uniform.Location, value.x);
        break;
    case GL_FLOAT_VEC2:
        glUniform2f(uniform.Location, value.x, value.y);
        break;
    case GL_FLOAT_VEC3:
        glUniform3f(uniform.Location, value.x, value.y, value.z);
        break;
    case GL_FLOAT_VEC4:
        glUniform4fv(uniform.Location, 1, glm::value_ptr(value));
        break;
    case GL_INT:
    case GL_BOOL:
        // Drops the fraction: 2.7 arrives as 2, and 0.5 makes a bool false.
        glUniform1i(uniform.Location, static_cast<GLint>(value.x));
        break;
    default:
        break;
    }
}

// The first source with a fitting entry wins: the call's overrides, the material, the globals,
// then the shader's defaults. Overrides may be null, the material may not. On null, Use falls back
// to no texture, a scale of 1 with no offset, or zeros.
const PropertyBlock::Entry* GlesProgram::FindValue(const Uniform& uniform, const DrawCall& call)
{
    // Whoever only puts another picture in leaves its offset and scale to the material.
    const auto says = [&](const PropertyBlock::Entry& entry)
    {
        // An entry with the default scale and offset counts as saying nothing, so the search goes
        // on to the next source.
        if (uniform.IsScaleOffset)
            return entry.ScaleOffset != PropertyBlock::Entry().ScaleOffset;
        // A sampler skips entries that hold something other than a texture; plain values take any
        // entry with their name.
        return uniform.TextureUnit < 0 || entry.Holds == PropertyBlock::Kind::Texture;
    };
    const PropertyBlock* sources[] = {call.Overrides, &call.Material->Properties(), &Shader::Globals(),
                                      &call.Material->GetShader()->Defaults()};
    for (const PropertyBlock* source : sources)
        if (source)
            if (const PropertyBlock::Entry* entry = source->Find(uniform.Name); entry && says(*entry))
                return entry;
    return nullptr;
}

// Runs before _passes is destroyed. With their names forgotten, the programs make no GL call for a
// device that is gone.
GlesShader::~GlesShader()
{
    if (!*_deviceLives)
        for (auto& pass : _passes)
            for (auto& [keywords, program] : pass)
                program->Forget();
}

// Compiles on the first request for a combination, so that call takes far longer than later ones.
// The reference stays valid when other variants are added, since the map holds pointers.
GlesProgram& GlesShader::Get(const Shader& shader, int pass, const Material& material)
{
    std::uint64_t keywords = 0;
    // On in the material or globally is enough. With the first and third keyword on, the key is 1
    // + 4 = 5; 64 bits limit a shader to 64 keywords.
    for (std::size_t i = 0; i < shader.Keywords().size(); ++i)
        if (material.IsKeywordEnabled(shader.Keywords()[i]) || Shader::GlobalKeyword(shader.Keywords()[i]))
            keywords |= std::uint64_t{1} << i;
    _passes.resize(shader.Passes().size());
    std::unique_ptr<GlesProgram>& program = _passes[static_cast<std::size_t>(pass)][keywords];
    // A program that failed is kept as well, so its error is logged once per variant rather than
    // at every draw, and it counts in _compiled.
    if (!program)
    {
        program = std::make_unique<GlesProgram>(shader, pass, keywords);
        ++_compiled;
    }
    return *program;
}

} // namespace engine
