/*
 * Lends out render textures and takes them back, so that one of the same size need not be made
 * anew each time, and reads pixels back through the display's device. GetTemporary moves a fitting
 * texture from Idle to InUse or makes one, and ReleaseTemporary moves it back. The pool owns the
 * textures in both lists; callers only borrow them.
 */
#include "engine/app/Application.h"
#include "engine/base/Context.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/GraphicsDevice.h"
#include "engine/graphics/Texture.h"

#include <algorithm>

namespace engine
{
namespace
{

/// Textures of sizes that are asked for again and again. Those that nobody wanted for a while go.
class RenderTexturePool : public Object
{
public:
    static constexpr std::size_t MostIdle = 6;

    RenderTexturePool() { Application::Get().OnLowMemory.Add(this, &RenderTexturePool::DropIdle); }
    // Textures in use stay, since callers still hold references to them.
    void DropIdle() { Idle.clear(); }

    std::vector<std::unique_ptr<RenderTexture>> InUse;
    std::vector<std::unique_ptr<RenderTexture>> Idle; // Oldest first.
};

} // namespace

Bitmap RenderTexture::Read() const
{
    AGraphicsDevice* device = Display::Get().Device();
    return device ? device->Read(this) : Bitmap();
}

RenderTexture& RenderTexture::GetTemporary(int width, int height, bool depth)
{
    auto& pool = Context::Get<RenderTexturePool>();
    const auto fits = [&](const auto& texture)
    { return texture->Width() == width && texture->Height() == height && texture->HasDepth() == depth; };
    auto found = std::find_if(pool.Idle.begin(), pool.Idle.end(), fits);
    if (found == pool.Idle.end())
        pool.InUse.push_back(std::make_unique<RenderTexture>(width, height, depth));
    else
    {
        // The move leaves a null pointer in Idle. It has to be erased at once, because the next
        // search looks into each element.
        pool.InUse.push_back(std::move(*found));
        pool.Idle.erase(found);
    }
    return *pool.InUse.back();
}

void RenderTexture::ReleaseTemporary(RenderTexture* texture)
{
    auto& pool = Context::Get<RenderTexturePool>();
    const auto found = std::find_if(pool.InUse.begin(), pool.InUse.end(),
                                    [&](const auto& candidate) { return candidate.get() == texture; });
    // Null, a texture from elsewhere or one that is already back is ignored.
    if (found == pool.InUse.end())
        return;
    pool.Idle.push_back(std::move(*found));
    pool.InUse.erase(found);
    // The seventh idle texture pushes out the one that has waited longest.
    if (pool.Idle.size() > RenderTexturePool::MostIdle)
        pool.Idle.erase(pool.Idle.begin());
}

} // namespace engine
