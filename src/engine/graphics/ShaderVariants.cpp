/*
 * Prepares each listed shader with its keywords on the device, through a material that lives only
 * for that step. Without a device the flag stays false, so a later call can still do the work.
 */
#include "engine/graphics/ShaderVariants.h"

#include "engine/graphics/Display.h"
#include "engine/graphics/GraphicsDevice.h"
#include "engine/graphics/Material.h"

namespace engine
{

void ShaderVariants::WarmUp()
{
    AGraphicsDevice* device = Display::Get().Device();
    if (!device)
        return;
    for (const Variant& variant : Variants)
    {
        Material material(variant.Shader);
        material.SetKeywordNames(variant.Keywords);
        device->Prepare(material);
    }
    _warmedUp = true;
}

} // namespace engine
