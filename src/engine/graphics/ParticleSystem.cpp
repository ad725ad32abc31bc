#include "engine/graphics/ParticleSystem.h"

#include "engine/base/Clock.h"
#include "engine/graphics/DefaultMaterials.h"
#include "engine/object/Transform.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/constants.hpp>
#include <glm/trigonometric.hpp>

namespace engine
{

float ParticleSystem::Pick(const Range& range)
{
    return range.Min + (range.Max - range.Min) * static_cast<float>(_random.NextDouble());
}

void ParticleSystem::OnEnabled()
{
    ARenderer::OnEnabled();
    if (PlayOnStart)
        Play();
}

void ParticleSystem::OnDisabled()
{
    ARenderer::OnDisabled();
    // Else they would go on from where they were when it is shown again.
    Clear();
}

void ParticleSystem::OnLateFrame()
{
    Simulate(Clock::Get().DeltaTime());
}

void ParticleSystem::Play()
{
    _playing = true;
    _time = -Delay;
    _due = 0;
}

Particle ParticleSystem::Born()
{
    Particle particle;
    const float turn = Pick({0, glm::two_pi<float>()});
    const glm::vec3 outwards(std::cos(turn), 0, std::sin(turn));
    // The root spreads them evenly over the disc.
    const float distance = std::sqrt(Pick({0, 1}));
    glm::vec3 direction(0, 1, 0);
    switch (Shape)
    {
    case ParticleShape::Point:
        break;
    case ParticleShape::Sphere:
    {
        const float height = Pick({-1, 1});
        direction = outwards * std::sqrt(1 - height * height) + glm::vec3(0, height, 0);
        particle.Position = direction * (Radius * (1 - Thickness + Thickness * std::cbrt(Pick({0, 1}))));
        break;
    }
    case ParticleShape::Disc:
        direction = outwards;
        particle.Position = outwards * (Radius * (1 - Thickness + Thickness * distance));
        break;
    case ParticleShape::Cone:
    {
        const float lean = glm::radians(Angle) * distance;
        direction = outwards * std::sin(lean) + glm::vec3(0, std::cos(lean), 0);
        particle.Position = outwards * (Radius * distance);
        break;
    }
    }
    particle.Velocity = direction * Pick(Speed);
    particle.StartColor = StartColor.At(Pick({0, 1}));
    particle.StartSize = Pick(Size);
    particle.Rotation = Pick(Rotation);
    particle.Spin = Pick(Spin);
    particle.Lifetime = Pick(Lifetime);
    if (InWorld)
    {
        const Transform& transform = GetTransform();
        particle.Position = transform.TransformPoint(particle.Position);
        particle.Velocity = transform.Rotation() * particle.Velocity;
    }
    return particle;
}

void ParticleSystem::Emit(const ParticleOverrides& overrides, int count)
{
    const glm::vec3 middle = InWorld ? GetTransform().Position() : glm::vec3(0);
    for (; count > 0 && static_cast<int>(_particles.size()) < MaxParticles; --count)
    {
        Particle& particle = _particles.emplace_back(Born());
        if (overrides.Position)
            particle.Position =
                *overrides.Position + (overrides.KeepsShape ? particle.Position - middle : glm::vec3(0));
        particle.Velocity = overrides.Velocity.value_or(particle.Velocity);
        particle.StartColor = overrides.StartColor.value_or(particle.StartColor);
        particle.StartSize = overrides.StartSize.value_or(particle.StartSize);
        particle.Lifetime = overrides.Lifetime.value_or(particle.Lifetime);
    }
}

void ParticleSystem::EmitBursts(float from, float to)
{
    for (const ParticleBurst& burst : Bursts)
        if (burst.Time >= from && burst.Time < to)
            Emit(burst.Count);
}

void ParticleSystem::EmitByItself(float seconds)
{
    const float before = _time;
    _time += seconds;
    if (_time < 0)
        return;
    _due += Rate * std::min(seconds, _time);
    const int count = static_cast<int>(_due);
    _due -= static_cast<float>(count);
    Emit(count);
    EmitBursts(std::max(before, 0.0f), _time);
    if (Duration <= 0 || _time < Duration)
        return;
    _playing = Loop;
    _time = Loop ? std::fmod(_time, Duration) : Duration;
    // The part of the next round that has already passed.
    if (Loop)
        EmitBursts(0, _time);
}

void ParticleSystem::Simulate(float seconds)
{
    if (seconds <= 0)
        return;
    const float kept = std::pow(1 - std::clamp(Drag, 0.0f, 1.0f), seconds);
    for (Particle& particle : _particles)
    {
        particle.Age += seconds;
        particle.Velocity.y -= Gravity * seconds;
        particle.Velocity *= kept;
        particle.Position += particle.Velocity * seconds;
        particle.Rotation += particle.Spin * seconds;
    }
    std::erase_if(_particles, [](const Particle& particle) { return particle.Age >= particle.Lifetime; });
    if (_playing)
        EmitByItself(seconds);
}

void ParticleSystem::Build(const glm::vec3& right, const glm::vec3& up)
{
    const std::size_t count = _particles.size();
    std::vector<glm::vec3> vertices;
    std::vector<Color32> colors;
    std::vector<glm::vec2> uv;
    std::vector<std::uint32_t> indices;
    vertices.reserve(count * 4);
    colors.reserve(count * 4);
    uv.reserve(count * 4);
    indices.reserve(count * 6);
    const Rect part = Sprite ? Sprite->UvRect() : Rect{0, 0, 1, 1};
    const glm::vec2 low = part.Min(), high = part.Max();
    for (const Particle& particle : _particles)
    {
        const float life = particle.Lifetime > 0 ? particle.Age / particle.Lifetime : 1.0f;
        const Color over = ColorOverLife.At(life), own = particle.StartColor;
        const Color32 color(Color{own.r * over.r, own.g * over.g, own.b * over.b, own.a * over.a});
        const float half = particle.StartSize * (SizeOverLife.IsEmpty() ? 1.0f : SizeOverLife.At(life)) / 2;
        const float turn = glm::radians(particle.Rotation);
        const glm::vec3 x = (right * std::cos(turn) + up * std::sin(turn)) * half;
        const glm::vec3 y = (up * std::cos(turn) - right * std::sin(turn)) * half;
        const auto first = static_cast<std::uint32_t>(vertices.size());
        const glm::vec3& at = particle.Position;
        vertices.insert(vertices.end(), {at - x - y, at - x + y, at + x + y, at + x - y});
        uv.insert(uv.end(), {{low.x, low.y}, {low.x, high.y}, {high.x, high.y}, {high.x, low.y}});
        colors.insert(colors.end(), 4, color);
        indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    _mesh.MarkDynamic();
    _mesh.SetVertices(std::move(vertices));
    _mesh.SetColors(std::move(colors));
    _mesh.SetUv(0, std::move(uv));
    _mesh.SetIndices(std::move(indices));
}

void ParticleSystem::Collect(const DrawView& view, DrawList& list)
{
    if (_particles.empty())
        return;
    // The quads face the camera, seen from the space that they live in.
    const glm::mat4 toWorld = InWorld ? glm::mat4(1) : GetTransform().LocalToWorld();
    const glm::quat turn = InWorld ? glm::quat(1, 0, 0, 0) : glm::conjugate(GetTransform().Rotation());
    Build(turn * (Flat ? glm::vec3(1, 0, 0) : view.Right), turn * (Flat ? glm::vec3(0, 0, 1) : view.Up));
    DrawCall call = Call(view, _mesh, toWorld);
    call.Texture = Sprite ? Sprite->GetTexture().Get() : nullptr;
    call.Joins = true;
    const DefaultMaterials& materials = DefaultMaterials::Get();
    Add(list, call, Glows ? &materials.Glow() : &materials.Sprite());
}

} // namespace engine
