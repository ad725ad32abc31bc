/*
 * Gives a picture a material of its own while the effect is enabled. OnEnabled makes the material
 * once from the derived class's shader, hands it to the renderer and writes the settings; OnUpdate
 * then passes it to Move with the time gone by. Disabling hands the renderer the shared alpha
 * material but keeps this one for the next enabling.
 */
#include "effects/scrolling/AMaterialEffect.h"

#include "effects/materials/SharedMaterial.h"

namespace pellmore
{

void AMaterialEffect::OnEnabled()
{
    UpdateInEditorCore::OnEnabled();
    if (!_material)
        _material = std::make_unique<engine::Material>(engine::Shader::Find(ShaderName()));
    if (_renderer.IsEmpty())
        _renderer.SetSceneObject(GetSceneObject());
    _renderer.SetMaterial(_material.get());
    Refresh();
    // Comes last because it uses _material unchecked, and fills in the atlas coordinates and
    // moving values without waiting for an update.
    OnUpdate();
}

void AMaterialEffect::OnDisabled()
{
    UpdateInEditorCore::OnDisabled();
    _renderer.SetMaterial(SharedMaterial::Instance().ALPHA);
}

void AMaterialEffect::Refresh()
{
    if (_material)
        WriteSettings(*_material);
}

void AMaterialEffect::OnUpdate()
{
    static const engine::ShaderName TexcoordAtlas("_TexcoordAtlas");
    _material->SetVector(TexcoordAtlas, _renderer.GetTextureCoords());
    Move(*_material, GetDeltaTime());
}

void AMaterialEffect::SetBlending(engine::Material& material, bool adds)
{
    BlendModeFast::SetBlendMode(material, adds ? BlendMode::Additive : BlendMode::Alpha);
}

} // namespace pellmore
