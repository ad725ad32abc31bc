#pragma once

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Texture.h"

#include <memory>
#include <vector>

namespace engine
{

class Camera;

/// Puts the pictures of a frame together: all cameras in their order, then the overlay, then the display shows it.
/// Without a display nothing is drawn, and everything else goes on.
class Graphics
{
public:
    Graphics();
    ~Graphics();
    static Graphics& Get();

    /// Part of every camera's picture until removed.
    void Add(IDrawn& drawn);
    void Remove(IDrawn& drawn);
    /// Part of the overlay, which is drawn over all cameras in pixels.
    void AddOverlay(IDrawn& drawn);
    void RemoveOverlay(IDrawn& drawn);

    /// All enabled cameras as they draw: by their order and then by age, last those that draw over the screen's
    /// canvases.
    std::vector<Camera*> Cameras() const;

    /// What a camera sees, in the order of drawing, without drawing it.
    DrawList Collect(const DrawView& view) const;
    /// Draws the whole picture and shows it in the window; the frame loop does this once a frame.
    void DrawFrame();
    /// Draws it without showing it.
    void DrawPicture();

    /// Draws all that the player sees into a texture, but only what lies on these layers: cameras, and what they see.
    void DrawInto(RenderTexture& target, LayerMask layers);

    /// Fills a target through a pass of a material, which reads the source as "_MainTex"; without a material it copies.
    /// A null target is the screen.
    void Blit(const Ref<Texture>& source, RenderTexture* target, const Material* material = nullptr, int pass = 0);

    /// Calls, triangles, bytes sent and shaders compiled in the last frame.
    struct Statistics
    {
        int Calls = 0;
        int Triangles = 0;
        int BytesSent = 0;
        int Compiled = 0;
    };
    const Statistics& LastFrame() const { return _lastFrame; }

private:
    friend class Camera;

    void Add(Camera& camera) { _cameras.push_back(&camera); }
    void Remove(Camera& camera) { std::erase(_cameras, &camera); }
    /// The cameras and the overlay in their order.
    template <class Draw>
    void DrawAll(Draw drawCamera, RenderTexture* target = nullptr, LayerMask layers = LayerMask::All());
    void DrawCamera(Camera& camera);
    /// A null target is the screen.
    void DrawOverlay(RenderTexture* target = nullptr, LayerMask layers = LayerMask::All());

    std::vector<IDrawn*> _drawn;
    std::vector<IDrawn*> _overlay;
    std::vector<Camera*> _cameras;
    std::unique_ptr<Mesh> _wholeTarget;
    Statistics _lastFrame;
};

} // namespace engine
