#include "engine/graphics/GraphicsTypes.h"

#include "engine/content/Content.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DirectionalLight.h"
#include "engine/graphics/MeshCollider.h"
#include "engine/graphics/MeshFilter.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/ShaderValues.h"
#include "engine/graphics/ShaderVariants.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/TrailRenderer.h"

namespace engine
{

void PropertyBlock::Describe(TypeDescription<PropertyBlock>& type)
{
    type.Property("Numbers", &PropertyBlock::Numbers, &PropertyBlock::SetNumbers);
    type.Property("Colors", &PropertyBlock::Colors, &PropertyBlock::SetColors);
    type.Property("Vectors", &PropertyBlock::Vectors, &PropertyBlock::SetVectors);
    type.Property("Textures", &PropertyBlock::Textures, &PropertyBlock::SetTextures);
    type.Property("TextureParts", &PropertyBlock::TextureParts, &PropertyBlock::SetTextureParts);
}

void Material::Describe(TypeDescription<Material>& type)
{
    type.Field("Shader", &Material::_shader);
    type.Property("Keywords", &Material::KeywordNames, &Material::SetKeywordNames);
    type.Field("Queue", &Material::_queue);
    type.Field("Values", &Material::_properties);
}

void Texture::Describe(TypeDescription<Texture>& type)
{
    type.Property("File", &Texture::File, &Texture::SetFile);
    type.Property("Filter", &Texture::Filter, &Texture::SetFilter);
    type.Property("Wrap", &Texture::Wrap, &Texture::SetWrap);
    type.Property("Mipmaps", &Texture::Mipmaps, &Texture::SetMipmaps);
    type.Property("IsColor", &Texture::IsColor, &Texture::SetIsColor);
}

void RenderTexture::Describe(TypeDescription<RenderTexture>& type)
{
    type.Field("Width", &RenderTexture::_width);
    type.Field("Height", &RenderTexture::_height);
    type.Field("Depth", &RenderTexture::_depth);
    type.Field("Samples", &RenderTexture::_samples);
}

void Shader::Describe(TypeDescription<Shader>&) {}

void ShaderVariants::Variant::Describe(TypeDescription<Variant>& type)
{
    type.Field("Shader", &Variant::Shader);
    type.Field("Keywords", &Variant::Keywords);
}

void ShaderVariants::Describe(TypeDescription<ShaderVariants>& type)
{
    type.Field("Variants", &ShaderVariants::Variants);
}

void Mesh::Describe(TypeDescription<Mesh>&) {}

void Model::Describe(TypeDescription<Model>&) {}

void ModelMesh::Describe(TypeDescription<ModelMesh>& type)
{
    type.Field("Model", &ModelMesh::Model);
    type.Field("Part", &ModelMesh::Part);
    type.AfterRead(&ModelMesh::Take);
}

void Camera::Describe(TypeDescription<Camera>& type)
{
    type.Field("Orthographic", &Camera::Orthographic);
    type.Field("OrthographicSize", &Camera::OrthographicSize);
    type.Field("FieldOfView", &Camera::FieldOfView);
    type.Field("NearPlane", &Camera::NearPlane);
    type.Field("FarPlane", &Camera::FarPlane);
    type.Field("Order", &Camera::Order);
    type.Field("OverScreenCanvases", &Camera::OverScreenCanvases);
    type.Field("Viewport", &Camera::Viewport);
    type.Field("Layers", &Camera::Layers);
    type.Field("Clear", &Camera::Clear);
    type.Field("ClearColor", &Camera::ClearColor);
    type.Field("Target", &Camera::Target);
}

void DirectionalLight::Describe(TypeDescription<DirectionalLight>& type)
{
    type.Field("Color", &DirectionalLight::Color);
    type.Field("Intensity", &DirectionalLight::Intensity);
}

void ARenderer::Describe(TypeDescription<ARenderer>& type)
{
    type.Field("Materials", &ARenderer::Materials);
    type.Field("Order", &ARenderer::Order);
    type.Field("CastShadows", &ARenderer::CastShadows);
    type.Field("ReceiveShadows", &ARenderer::ReceiveShadows);
    type.Field("Values", &ARenderer::_properties);
}

void MeshFilter::Describe(TypeDescription<MeshFilter>& type)
{
    type.Field("SharedMesh", &MeshFilter::SharedMesh);
}

void MeshRenderer::Describe(TypeDescription<MeshRenderer>& type)
{
    type.Extends<ARenderer>();
}

void SpriteRenderer::Describe(TypeDescription<SpriteRenderer>& type)
{
    type.Extends<ARenderer>();
    type.Field("Sprite", &SpriteRenderer::Sprite);
    type.Field("Color", &SpriteRenderer::Color);
    type.Field("FlipX", &SpriteRenderer::FlipX);
    type.Field("FlipY", &SpriteRenderer::FlipY);
}

void ParticleBurst::Describe(TypeDescription<ParticleBurst>& type)
{
    type.Field("Time", &ParticleBurst::Time);
    type.Field("Count", &ParticleBurst::Count);
}

void ParticleSystem::Describe(TypeDescription<ParticleSystem>& type)
{
    type.Extends<ARenderer>();
    type.Field("PlayOnStart", &ParticleSystem::PlayOnStart);
    type.Field("Duration", &ParticleSystem::Duration);
    type.Field("Loop", &ParticleSystem::Loop);
    type.Field("Delay", &ParticleSystem::Delay);
    type.Field("Rate", &ParticleSystem::Rate);
    type.Field("Bursts", &ParticleSystem::Bursts);
    type.Field("MaxParticles", &ParticleSystem::MaxParticles);
    type.Field("Lifetime", &ParticleSystem::Lifetime);
    type.Field("Speed", &ParticleSystem::Speed);
    type.Field("Size", &ParticleSystem::Size);
    type.Field("Rotation", &ParticleSystem::Rotation);
    type.Field("Spin", &ParticleSystem::Spin);
    type.Field("StartColor", &ParticleSystem::StartColor);
    type.Field("Shape", &ParticleSystem::Shape);
    type.Field("Radius", &ParticleSystem::Radius);
    type.Field("Thickness", &ParticleSystem::Thickness);
    type.Field("Angle", &ParticleSystem::Angle);
    type.Field("Gravity", &ParticleSystem::Gravity);
    type.Field("Drag", &ParticleSystem::Drag);
    type.Field("ColorOverLife", &ParticleSystem::ColorOverLife);
    type.Field("SizeOverLife", &ParticleSystem::SizeOverLife);
    type.Field("InWorld", &ParticleSystem::InWorld);
    type.Field("Flat", &ParticleSystem::Flat);
    type.Field("Glows", &ParticleSystem::Glows);
    type.Field("Sprite", &ParticleSystem::Sprite);
    type.Method("Play", &ParticleSystem::Play);
    type.Method("Stop", &ParticleSystem::Stop);
    type.Method("Clear", &ParticleSystem::Clear);
    type.Method<ParticleSystem, void, int>("Emit", &ParticleSystem::Emit);
}

void TrailRenderer::Describe(TypeDescription<TrailRenderer>& type)
{
    type.Extends<ARenderer>();
    type.Field("Time", &TrailRenderer::Time);
    type.Field("Width", &TrailRenderer::Width);
    type.Field("WidthAlong", &TrailRenderer::WidthAlong);
    type.Field("ColorAlong", &TrailRenderer::ColorAlong);
    type.Field("MinDistance", &TrailRenderer::MinDistance);
    type.Field("Glows", &TrailRenderer::Glows);
    type.Field("Sprite", &TrailRenderer::Sprite);
}

void MeshCollider::Describe(TypeDescription<MeshCollider>& type)
{
    type.Field("CollisionMesh", &MeshCollider::CollisionMesh);
}

void ShaderValues::Describe(TypeDescription<ShaderValues>& type)
{
    type.Field("Values", &ShaderValues::Values);
    type.Method("Apply", &ShaderValues::Apply);
}

void RegisterGraphicsTypes(TypeRegistry& types)
{
    types.AddEnum<CameraClear>(
        "CameraClear",
        {{"Color", CameraClear::Color}, {"Depth", CameraClear::Depth}, {"Nothing", CameraClear::Nothing}});
    types.AddEnum<ShadowCasting>("ShadowCasting", {{"Off", ShadowCasting::Off},
                                                   {"On", ShadowCasting::On},
                                                   {"TwoSided", ShadowCasting::TwoSided},
                                                   {"ShadowsOnly", ShadowCasting::ShadowsOnly}});
    types.AddEnum<ParticleShape>("ParticleShape", {{"Point", ParticleShape::Point},
                                                   {"Sphere", ParticleShape::Sphere},
                                                   {"Disc", ParticleShape::Disc},
                                                   {"Cone", ParticleShape::Cone}});
    types.AddEnum<TextureFilter>("TextureFilter", {{"Point", TextureFilter::Point}, {"Linear", TextureFilter::Linear}});
    types.AddEnum<TextureWrap>("TextureWrap", {{"Clamp", TextureWrap::Clamp}, {"Repeat", TextureWrap::Repeat}});
    types.Add<Texture>("Texture");
    types.Add<RenderTexture>("RenderTexture");
    types.AddAbstract<Shader>("Shader");
    types.Add<ShaderVariants>("ShaderVariants");
    types.Add<Material>("Material");
    types.Add<Mesh>("Mesh");
    types.Add<ModelMesh>("ModelMesh");
    types.AddAbstract<Model>("Model");
    types.Add<Camera>("Camera");
    types.Add<DirectionalLight>("DirectionalLight");
    types.AddAbstract<ARenderer>("Renderer");
    types.Add<MeshFilter>("MeshFilter");
    types.Add<MeshRenderer>("MeshRenderer");
    types.Add<SpriteRenderer>("SpriteRenderer");
    types.Add<ParticleSystem>("ParticleSystem");
    types.Add<TrailRenderer>("TrailRenderer");
    types.Add<MeshCollider>("MeshCollider");
    types.Add<ShaderValues>("ShaderValues");
}

void AddGraphicsLoaders(Content& content)
{
    content.AddFinder<Shader>(&Shader::Find);
    content.AddLoader<Texture>(
        ".png", [](const std::filesystem::path& file) { return std::make_unique<Texture>(file); }, "models");
    content.AddLoader<Sprite>(
        ".png",
        [&content](const std::filesystem::path& file)
        {
            auto* texture = content.Find<Texture>(file.stem().string());
            return std::make_unique<Sprite>(
                texture, Rect{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())});
        },
        "textures");
    content.AddLoader<Model>(".glb", &Model::Load);
    content.AddTemplateLoader(".glb",
                              [&content](const std::filesystem::path& file) -> SceneObject&
                              {
                                  const auto* model = content.Find<Model>(file.stem().string());
                                  return model->Build(content.Find<Material>("Model"));
                              });
}

} // namespace engine
