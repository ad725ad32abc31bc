/*
 * Draws an object's picture with a flame material and feeds that material its values from the
 * public fields. OnFrame, which OnEnabled also calls once, first has Burning choose and prepare
 * the material and then writes the values. OnDisabled takes the material off the renderer but
 * keeps it for later.
 */
#include "effects/scrolling/FireSpriteSheet.h"

#include "engine/base/Clock.h"
#include "engine/content/Content.h"
#include "engine/describe/TypeDescription.h"

namespace pellmore
{

void FireSpriteSheet::OnEnabled()
{
    if (_renderer.IsEmpty())
        _renderer.SetSceneObject(GetSceneObject());
    OnFrame();
}

void FireSpriteSheet::OnDisabled()
{
    _renderer.SetMaterial(nullptr);
}

/// The material that its flames are drawn with, ready for it.
engine::Material& FireSpriteSheet::Burning()
{
    if (!ForceMaterial && !_material)
        _material = std::make_unique<engine::Material>();
    engine::Material& material = ForceMaterial ? *ForceMaterial : *_material;
    // Shader and texture are set only when the renderer holds another material, which spares the
    // lookups in most frames. Swapping ForceMaterial is noticed here in the next frame, but a new
    // shader name alone is not.
    if (_renderer.GetMaterial() != &material)
    {
        material.SetShader(engine::Shader::Find(shader));
        // Without the texture the material is still used, with its second texture left as it was.
        if (engine::Texture* flames = engine::Content::Get().Find<engine::Texture>("FireSheet"))
        {
            flames->SetWrap(engine::TextureWrap::Repeat);
            material.SetTexture("_MainTex2", flames);
        }
        _renderer.SetMaterial(&material);
    }
    return material;
}

void FireSpriteSheet::OnFrame()
{
    static const engine::ShaderName Hidden("_Alpha"), First("_Value1"), Second("_Value2"), Third("_Value3"),
        Fourth("_Value4"), Speed("_TimeS"), Part("_TexcoordAtlas");
    engine::Material& material = Burning();
    // Tested after Burning, so that even with frozen values the renderer gets its material.
    if (!ActiveChange)
        return;
    // The shader takes the hidden part: an Alpha of 1 writes 0, an Alpha of 0.25 writes 0.75.
    material.SetFloat(Hidden, 1 - Alpha);
    material.SetFloat(First, Value1);
    material.SetFloat(Second, Value2);
    material.SetFloat(Third, Value3);
    material.SetFloat(Fourth, Value4);
    material.SetFloat(Speed, engine::Clock::Get().TimeScale() > 1 ? 1.25f : 1);
    material.SetVector(Part, _renderer.GetTextureCoords());
}

void FireSpriteSheet::Describe(engine::TypeDescription<FireSpriteSheet>& type)
{
    type.Field("ForceMaterial", &FireSpriteSheet::ForceMaterial);
    type.Field("ActiveChange", &FireSpriteSheet::ActiveChange);
    type.Field("shader", &FireSpriteSheet::shader);
    type.Field("Alpha", &FireSpriteSheet::Alpha);
    type.Field("Value1", &FireSpriteSheet::Value1);
    type.Field("Value2", &FireSpriteSheet::Value2);
    type.Field("Value3", &FireSpriteSheet::Value3);
    type.Field("Value4", &FireSpriteSheet::Value4);
}

} // namespace pellmore
