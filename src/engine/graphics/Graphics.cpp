/*
 * Makes each picture out of the registered cameras, the things they see and the overlay. The frame
 * loop calls DrawFrame, and DrawPicture then walks through DrawAll; for each view Collect asks the
 * drawn things for their calls, which the device draws. DrawInto takes the same walk into a
 * texture, while Blit draws a single rectangle. The lists hold plain pointers, so whatever was
 * added must be removed before it is destroyed.
 */
#include "engine/graphics/Graphics.h"

#include "engine/app/Application.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DefaultMaterials.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/GraphicsDevice.h"
#include "engine/graphics/Sprites.h"
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <glm/ext/matrix_clip_space.hpp>
#include <tuple>

namespace engine
{

Graphics::Graphics()
{
    FrameLoop::Get().Add(FrameStep::Draw, "Drawing", [this] { DrawFrame(); });
}

Graphics::~Graphics() = default;

Graphics& Graphics::Get()
{
    return Context::Get<Graphics>();
}

void Graphics::Add(IDrawn& drawn)
{
    _drawn.push_back(&drawn);
}

void Graphics::Remove(IDrawn& drawn)
{
    std::erase(_drawn, &drawn);
}

void Graphics::AddOverlay(IDrawn& drawn)
{
    _overlay.push_back(&drawn);
}

void Graphics::RemoveOverlay(IDrawn& drawn)
{
    std::erase(_overlay, &drawn);
}

std::vector<Camera*> Graphics::Cameras() const
{
    std::vector<Camera*> cameras = _cameras;
    // False sorts before true, so cameras over the canvases come last whatever their order. Being
    // stable, the sort leaves equal cameras in the order in which they were enabled.
    std::ranges::stable_sort(
        cameras, {}, [](const Camera* camera) { return std::tuple(camera->OverScreenCanvases, camera->Order); });
    return cameras;
}

// Uses the device unchecked, so callers make sure that there is one.
template <class Draw>
void Graphics::DrawAll(Draw drawCamera, RenderTexture* target, LayerMask layers)
{
    const std::vector<Camera*> cameras = Cameras();
    // The cameras are sorted, so all from here on draw over the canvases. If there are none, this
    // is the end and the last loop does nothing.
    const auto over = std::ranges::find(cameras, true, &Camera::OverScreenCanvases);
    std::for_each(cameras.begin(), over, drawCamera);
    if (!target)
        Display::Get().Device()->EndWorld();
    DrawOverlay(target, layers);
    std::for_each(over, cameras.end(), drawCamera);
}

DrawList Graphics::Collect(const DrawView& view) const
{
    DrawList list;
    const std::vector<IDrawn*>& source = view.Camera ? _drawn : _overlay;
    // An index stays valid if the list grows during a Draw; an iterator might not.
    for (std::size_t i = 0; i < source.size(); ++i)
        source[i]->Draw(view, list);
    Sprites::Get().Finish();
    list.Sort();
    list.Join();
    return list;
}

void Graphics::DrawFrame()
{
    // Offscreen nobody looks until a picture is asked for, and a long run takes a fraction of the time.
    if (!Display::Get().Window())
        return;
    DrawPicture();
    Display::Get().Present();
}

void Graphics::DrawPicture()
{
    AGraphicsDevice* device = Display::Get().Device();
    if (!device)
        return;
    device->BeginFrame(glm::ivec2(Screen::Get().Size()), Application::Get().ResolutionFactor());
    // This holds for an empty list, too. No camera then draws below the overlay, which clears no
    // colour itself, so the black has to come from here.
    if (std::ranges::all_of(_cameras, &Camera::OverScreenCanvases))
    {
        const Color black = Color::Black();
        device->Clear({{}, {}, Screen::Get().Width(), Screen::Get().Height()}, &black);
    }
    DrawAll([this](Camera* camera) { DrawCamera(*camera); });
    _lastFrame = device->Counted();
}

void Graphics::DrawCamera(Camera& camera)
{
    AGraphicsDevice* device = Display::Get().Device();
    if (!device)
        return;
    const DrawView view = camera.View();
    device->SetTarget(camera.Target.Get());
    if (camera.Clear != CameraClear::Nothing)
        device->Clear(view.Viewport, camera.Clear == CameraClear::Color ? &camera.ClearColor : nullptr);
    // The collected list lives until the end of this statement, and with it the joined meshes that
    // its calls point to.
    device->Draw(view, Collect(view).Calls());
    device->SetTarget(nullptr);
}

void Graphics::DrawOverlay(RenderTexture* target, LayerMask layers)
{
    AGraphicsDevice& device = *Display::Get().Device();
    const glm::vec2 size = Screen::Get().Size();
    DrawView view;
    // Units are the screen's pixels even when a texture of another size is the target: x = 540 on
    // a screen 1080 wide lands at 256 in a texture 512 wide.
    view.Projection = glm::orthoLH_NO(0.0f, size.x, 0.0f, size.y, -1000.0f, 1000.0f);
    const glm::vec2 pixels = target ? glm::vec2(target->Size()) : size;
    view.Viewport = {0, 0, pixels.x, pixels.y};
    view.Layers = layers;
    device.SetTarget(target);
    // Without a colour the cameras' picture stays.
    device.Clear(view.Viewport, nullptr);
    device.Draw(view, Collect(view).Calls());
    device.SetTarget(nullptr);
}

void Graphics::DrawInto(RenderTexture& target, LayerMask layers)
{
    AGraphicsDevice* device = Display::Get().Device();
    if (!device)
        return;
    // Without a camera on these layers nothing else would clear what was there.
    const Color black = Color::Black();
    device->SetTarget(&target);
    const glm::vec2 size(target.Size());
    device->Clear({0, 0, size.x, size.y}, &black);
    const auto draw = [&](Camera* camera)
    {
        // A camera with a target of its own adds nothing to the screen directly, so it is left out
        // here as well.
        if (camera->Target || !layers.Has(camera->GetSceneObject().Layer()))
            return;
        // The camera is changed for one drawing only and put back below. If it sees layers 1 and 2
        // and the caller wants 2 and 3, it draws layer 2.
        const LayerMask all = std::exchange(camera->Layers, camera->Layers & layers);
        camera->Target = &target;
        DrawCamera(*camera);
        // Null is the old value, because cameras with a target were turned away above.
        camera->Target = nullptr;
        camera->Layers = all;
    };
    DrawAll(draw, &target, layers);
}

void Graphics::Blit(const Ref<Texture>& source, RenderTexture* target, const Material* material, int pass)
{
    AGraphicsDevice* device = Display::Get().Device();
    if (!device)
        return;
    // Made on first use and kept. The corners are in clip space already, and the identity matrices
    // of the view and the call leave them there, so the rectangle fills the viewport.
    if (!_wholeTarget)
    {
        _wholeTarget = std::make_unique<Mesh>("Whole target");
        _wholeTarget->SetVertices({{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}});
        _wholeTarget->SetUv(0, {{0, 0}, {0, 1}, {1, 1}, {1, 0}});
        _wholeTarget->SetIndices({0, 1, 2, 0, 2, 3});
    }
    if (!material)
        material = &DefaultMaterials::Get().Copy();
    const Shader* shader = material->GetShader().Get();
    if (!shader)
        return;
    // Checked before the target is set, so that leaving here does not change the device's target.
    if (pass < 0 || static_cast<std::size_t>(pass) >= shader->Passes().size())
        return LogError("The shader \"{}\" has no pass {}", shader->Name(), pass);
    DrawView view;
    device->SetTarget(target);
    // Asked after SetTarget, because the size belongs to the target now in use; this covers the
    // screen as well.
    const glm::vec2 size(device->TargetSize());
    view.Viewport = {0, 0, size.x, size.y};
    DrawCall call;
    call.Mesh = _wholeTarget.get();
    call.Material = material;
    call.Texture = source.Get();
    call.Pass = pass;
    device->Draw(view, {&call, 1});
    device->SetTarget(nullptr);
}

} // namespace engine
