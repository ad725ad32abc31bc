/*
 * Carries out the engine's drawing with OpenGL ES. BeginFrame prepares the screen and, at another
 * resolution, a separate world texture; EndWorld puts that onto the screen, and Present shows the
 * result in the window. SetTarget resolves a null target to the world, the screen texture or the
 * window, whichever is in use at that moment. Draw sends each call through DrawOne, which sets
 * program, textures, state and scissor before the mesh is drawn. GPU objects live in the slots of
 * the textures, shaders and meshes and are fetched there with _lives.
 */
#include "engine/graphics/gles/GlesDevice.h"

#include "engine/base/Clock.h"
#include "engine/graphics/gles/GlesObjects.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/mat3x3.hpp>
#include <glm/matrix.hpp>

namespace engine
{
namespace
{

GLenum ToGl(BlendFactor factor)
{
    switch (factor)
    {
    case BlendFactor::Zero:
        return GL_ZERO;
    case BlendFactor::One:
        return GL_ONE;
    case BlendFactor::TargetColor:
        return GL_DST_COLOR;
    case BlendFactor::SourceColor:
        return GL_SRC_COLOR;
    case BlendFactor::OneMinusTargetColor:
        return GL_ONE_MINUS_DST_COLOR;
    case BlendFactor::SourceAlpha:
        return GL_SRC_ALPHA;
    case BlendFactor::OneMinusSourceColor:
        return GL_ONE_MINUS_SRC_COLOR;
    case BlendFactor::TargetAlpha:
        return GL_DST_ALPHA;
    case BlendFactor::OneMinusTargetAlpha:
        return GL_ONE_MINUS_DST_ALPHA;
    case BlendFactor::OneMinusSourceAlpha:
        return GL_ONE_MINUS_SRC_ALPHA;
    }
    // Reached by numbers outside the enumeration, which Factor can produce from a material's
    // property.
    return GL_ONE;
}

BlendFactor Factor(BlendFactor fixed, ShaderName property, const Material& material)
{
    // A pass that names a property leaves the factor to the material; the number is cast without a
    // check.
    return property == ShaderName() ? fixed : static_cast<BlendFactor>(material.Int(property));
}

void Switch(GLenum capability, bool on)
{
    if (on)
        glEnable(capability);
    else
        glDisable(capability);
}

} // namespace

GlesDevice::GlesDevice(std::unique_ptr<AGlesContext> context, int samples)
    : _context(std::move(context)), _samples(std::clamp(samples, 1, MostSamples()))
{
    // Not every window has smooth edges to offer; then they are drawn apart from it.
    GLint offered = 0;
    glGetIntegerv(GL_SAMPLES, &offered);
    // Fewer samples than wanted will do: with 4 wanted, a window that offers 2 is enough, as
    // min(4, 2) is 2.
    _drawsIntoWindow = _context->HasWindow() && offered >= std::min(_samples, 2);
    // Rows of pixels lie in memory without padding; GL would otherwise expect each to begin at a
    // multiple of 4 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // What a mesh without normals or colours gives its shader.
    glVertexAttrib3f(1, 0, 1, 0);
    glVertexAttrib4f(3, 1, 1, 1, 1);
}

GlesDevice::~GlesDevice()
{
    // The device's own textures go while the context still exists, since members are destroyed
    // only after this body. _lives turns false last.
    _screen.reset();
    _world.reset();
    _behind.reset();
    _white.Slot().Resource.reset();
    *_lives = false;
}

std::string GlesDevice::Name() const
{
    const auto* text = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return text ? text : "OpenGL ES";
}

void GlesDevice::BeginFrame(glm::ivec2 screen, float worldResolution)
{
    _counted = {};
    _screenSize = screen;
    const auto fit = [this](std::unique_ptr<RenderTexture>& texture, bool needed, glm::ivec2 size)
    {
        if (!needed)
            texture.reset();
        else if (!texture || texture->Size() != size)
            texture = std::make_unique<RenderTexture>(size.x, size.y, true, _samples);
    };
    // A 1920 x 1080 screen at 0.5 gives a world of 960 x 540. At 1 both sizes agree and no world
    // texture is kept. It never shrinks below one pixel.
    const glm::ivec2 world = glm::max(glm::ivec2(glm::round(glm::vec2(screen) * worldResolution)), glm::ivec2(1));
    fit(_screen, !_drawsIntoWindow, screen);
    fit(_world, world != screen, world);
    // Has to be set before SetTarget, which chooses by it. That call also replaces a _target that
    // may just have been freed above.
    _inWorld = _world != nullptr;
    SetTarget(nullptr);
}

void GlesDevice::EndWorld()
{
    // The flag is cleared first, so that a null target now means the screen. A second call, or a
    // frame without a world texture, does nothing.
    if (!std::exchange(_inWorld, false))
        return;
    SetTarget(nullptr);
    Graphics::Get().Blit(_world.get(), nullptr);
}

GlesTexture& GlesDevice::Resource(const RenderTexture& texture)
{
    auto& resource = texture.Slot().Get<GlesTexture>(_lives);
    resource.Allocate(texture);
    return resource;
}

glm::ivec2 GlesDevice::TargetSize() const
{
    // While the world texture is the target it passes for the full screen, so callers keep working
    // in screen pixels and ToReal does the scaling.
    return _target && _target != _world.get() ? _target->Size() : _screenSize;
}

Rect GlesDevice::ToReal(const Rect& part) const
{
    const glm::vec2 scale =
        _target && _target == _world.get() ? glm::vec2(_world->Size()) / glm::vec2(_screenSize) : glm::vec2(1);
    // Rounds corners, not sizes, so that neighbouring parts still meet. With a world of half size,
    // (100, 50, 200, 100) becomes (50, 25, 100, 50). The last max turns a negative size into 0, as
    // GL rejects negative ones.
    const glm::vec2 min = glm::round(part.Min() * scale), max = glm::round(part.Max() * scale);
    return Rect::FromCorners(min, glm::max(min, max));
}

void GlesDevice::SetScissor(const Rect& part) const
{
    const Rect real = ToReal(part);
    glEnable(GL_SCISSOR_TEST);
    glScissor(static_cast<GLint>(real.x), static_cast<GLint>(real.y), static_cast<GLsizei>(real.width),
              static_cast<GLsizei>(real.height));
}

void GlesDevice::SetTarget(RenderTexture* target)
{
    // _screen is null when drawing goes straight into the window, which is framebuffer 0.
    _target = target ? target : _inWorld ? _world.get() : _screen.get();
    if (_target)
    {
        GlesTexture& resource = Resource(*_target);
        glBindFramebuffer(GL_FRAMEBUFFER, resource.Framebuffer());
        resource.MarkDrawn();
    }
    else
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

void GlesDevice::Clear(const Rect& part, const Color* color)
{
    SetScissor(part);
    // glClear obeys the depth mask, and the last pass drawn may have switched it off. The scissor
    // keeps the clearing within the part.
    glDepthMask(GL_TRUE);
    if (color)
        glClearColor(color->r * color->a, color->g * color->a, color->b * color->a, color->a);
    glClear(static_cast<GLbitfield>(GL_DEPTH_BUFFER_BIT | (color ? GL_COLOR_BUFFER_BIT : 0)));
}

void GlesDevice::Draw(const DrawView& view, std::span<const DrawCall> calls)
{
    const Clock& clock = Clock::Get();
    GlesFrame frame;
    frame.View = &view;
    frame.WorldToClip = view.Projection * view.WorldToView;
    // The time starts again every hour, because a float loses fine steps as it grows: 7300 seconds
    // become 100.
    frame.Time = {static_cast<float>(std::fmod(clock.ScaledTime(), 3600.0)), clock.DeltaTime(), 0, 0};
    const Rect viewport = ToReal(view.Viewport);
    frame.Viewport = {viewport.x, viewport.y, viewport.width, viewport.height};
    glViewport(static_cast<GLint>(viewport.x), static_cast<GLint>(viewport.y), static_cast<GLsizei>(viewport.width),
               static_cast<GLsizei>(viewport.height));
    for (const DrawCall& call : calls)
        DrawOne(frame, call);
    // Otherwise a later change of index buffer would be recorded in the vertex array that is still
    // bound.
    glBindVertexArray(0);
}

GlesProgram& GlesDevice::Program(const Material& material, int pass)
{
    const Shader& shader = *material.GetShader();
    auto& programs = shader.Slot().Get<GlesShader>(_lives);
    // The difference before and after tells whether Get had to compile something for this frame's
    // count.
    const int before = programs.Compiled();
    GlesProgram& program = programs.Get(shader, pass, material);
    _counted.Compiled += programs.Compiled() - before;
    return program;
}

void GlesDevice::Prepare(const Material& material)
{
    // Does the compiling ahead of the first draw. Unlike DrawOne, it accepts a material without a
    // shader.
    if (material.GetShader())
        for (int pass = 0; pass < static_cast<int>(material.GetShader()->Passes().size()); ++pass)
            Program(material, pass);
}

void GlesDevice::DrawOne(const GlesFrame& frame, const DrawCall& call)
{
    GlesProgram& program = Program(*call.Material, call.Pass);
    if (!program.Works())
        return;
    // The copy has to be made before Use binds the textures, _Behind among them. CopyTarget also
    // switches the scissor test off, so SetScissor comes after it.
    const ShaderPass& pass = call.Material->GetShader()->Passes()[static_cast<std::size_t>(call.Pass)];
    if (pass.ReadsTarget)
        CopyTarget();
    program.Use(frame, call, [&](int unit, const Texture* texture) { BindTexture(unit, texture); });
    ApplyState(pass, call);
    if (call.Scissor)
        SetScissor(Rect::Common(*call.Scissor, frame.View->Viewport));
    else
        SetScissor(frame.View->Viewport);

    auto& mesh = call.Mesh->Slot().Get<GlesMesh>(_lives);
    _counted.BytesSent += mesh.Bind(*call.Mesh);
    // Keeps the range within the mesh; a negative count means all the rest. Of 30 indices, first
    // 24 and count 12 leave 6.
    const int first = std::clamp(call.FirstIndex, 0, mesh.IndexCount());
    const int rest = mesh.IndexCount() - first;
    const int count = call.IndexCount < 0 ? rest : std::min(call.IndexCount, rest);
    if (count == 0)
        return;
    glDrawElements(
        GL_TRIANGLES, count, mesh.IndexType(),
        reinterpret_cast<const void*>(static_cast<std::size_t>(first) * static_cast<std::size_t>(mesh.IndexSize())));
    ++_counted.Calls;
    _counted.Triangles += count / 3;
}

void GlesDevice::CopyTarget()
{
    // The real size in pixels, not TargetSize(), which gives the screen's size for the world
    // texture.
    const glm::ivec2 size = _target ? _target->Size() : _screenSize;
    if (!_behind || _behind->Size() != size)
        _behind = std::make_unique<RenderTexture>(size.x, size.y, false);
    // A shader must not read the texture it is drawing into, hence the copy. It has one sample, as
    // GL cannot blit into a multisampled framebuffer.
    const GLuint copy = Resource(*_behind).Framebuffer();
    const GLuint target = _target ? Resource(*_target).Framebuffer() : 0;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, copy);
    // A blit is cut off by the scissor too, and the whole target is wanted.
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    Shader::Globals().SetTexture("_Behind", _behind.get());
}

void GlesDevice::ApplyState(const ShaderPass& pass, const DrawCall& call)
{
    Switch(GL_BLEND, pass.Blend);
    if (pass.Blend)
    {
        const GLenum source = ToGl(Factor(pass.Source, pass.SourceProperty, *call.Material));
        const GLenum target = ToGl(Factor(pass.Target, pass.TargetProperty, *call.Material));
        // The target's own alpha always grows by what covers it, whatever the colours do.
        glBlendFuncSeparate(source, target, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
    // Front faces run clockwise, and a mirrored object turns them round.
    const bool mirrored = glm::determinant(glm::mat3(call.LocalToWorld)) < 0;
    // A scale of (-1, 1, 1) has the determinant -1, so its front faces count as counterclockwise.
    glFrontFace(mirrored ? GL_CCW : GL_CW);
    Switch(GL_CULL_FACE, pass.Cull != CullMode::None);
    glCullFace(pass.Cull == CullMode::Front ? GL_FRONT : GL_BACK);
    // GL writes no depth while the depth test is off. A pass that only writes therefore keeps it
    // on and lets everything through with GL_ALWAYS.
    Switch(GL_DEPTH_TEST, pass.DepthTest || pass.DepthWrite);
    glDepthFunc(pass.DepthTest ? GL_LEQUAL : GL_ALWAYS);

    glDepthMask(pass.DepthWrite);
}

void GlesDevice::BindTexture(int unit, const Texture* texture)
{
    // The unit has to be chosen first, since every bind below goes to the active one.
    glActiveTexture(static_cast<GLenum>(GL_TEXTURE0 + unit));
    // One whose file is missing has no pixels.
    if (!texture || texture == _target || texture->Width() <= 0)
        texture = &_white;
    // A render texture has no pixels to send; its samples are resolved instead. Afterwards the
    // target is bound again, so that drawing goes on there whatever Resolve has bound.
    if (const auto* drawn = dynamic_cast<const RenderTexture*>(texture))
    {
        GlesTexture& resource = Resource(*drawn);
        resource.Resolve();
        glBindFramebuffer(GL_FRAMEBUFFER, _target ? Resource(*_target).Framebuffer() : 0);
        glBindTexture(GL_TEXTURE_2D, resource.Name());
        return;
    }
    _counted.BytesSent += texture->Slot().Get<GlesTexture>(_lives).Update(*texture);
}

Bitmap GlesDevice::Read(const RenderTexture* target)
{
    // Null means the finished screen, not the world texture, even before EndWorld.
    const RenderTexture* source = target ? target : _screen.get();
    const glm::ivec2 size = source ? source->Size() : _screenSize;
    if (source)
    {
        GlesTexture& resource = Resource(*source);
        // glReadPixels cannot read a multisampled framebuffer, so the resolved one is bound.
        resource.Resolve();
        glBindFramebuffer(GL_READ_FRAMEBUFFER, resource.ReadFramebuffer());
    }
    else
        glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    Bitmap pixels(size.x, size.y);
    glReadPixels(0, 0, size.x, size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.Pixels.data());
    // Leaves the window's framebuffer bound, not _target: call SetTarget before drawing on.
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    // Blending leaves varying alpha on the screen, which would make its picture partly
    // transparent.
    if (!target)
        for (Color32& pixel : pixels.Pixels)
            pixel.a = 255;
    return pixels;
}

void GlesDevice::Present()
{
    // Without a window the picture stays in _screen, where Read finds it.
    if (!_context->HasWindow())
        return;
    if (_screen)
    {
        // Without it the screen is the window itself. Drawn, not copied: windows with smooth edges take no copies.
        std::unique_ptr<RenderTexture> drawn = std::move(_screen);
        // With _screen empty, a null target leads to the window. This needs EndWorld to have run,
        // or it would lead to the world texture. Afterwards the texture goes back, for BeginFrame
        // to use again.
        Graphics::Get().Blit(drawn.get(), nullptr);
        _screen = std::move(drawn);
    }
    _context->Swap();
}

} // namespace engine
