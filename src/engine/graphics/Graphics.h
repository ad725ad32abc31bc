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

    /// All enabled cameras, by their order and then by age.
    const std::vector<Camera*>& Cameras();

    /// Draws everything now; the frame loop does this once a frame.
    void DrawFrame();
    /// What a camera sees, sorted, without drawing it.
    void Collect(const DrawView& view, DrawList& list) const;

    /// Copies through a pass of a material, which reads the source as "_MainTex". A null target is the screen.
    void Blit(Texture& source, RenderTexture* target, Material* material = nullptr, int pass = 0);

    /// Calls, triangles and bytes sent in the last frame.
    struct Statistics
    {
        int Calls = 0;
        int Triangles = 0;
        int BytesSent = 0;
    };
    const Statistics& LastFrame() const { return _lastFrame; }

private:
    friend class Camera;

    void DrawCamera(Camera& camera);

    std::vector<IDrawn*> _drawn;
    std::vector<IDrawn*> _overlay;
    std::vector<Camera*> _cameras;
    bool _camerasAreSorted = true;
    Statistics _lastFrame;
};

} // namespace engine
