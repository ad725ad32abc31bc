#pragma once

#include "engine/base/Curve.h"
#include "engine/base/Random.h"
#include "engine/graphics/ARenderer.h"
#include "engine/graphics/Sprite.h"

#include <optional>

namespace engine
{

/// From the lowest to the highest value; each particle draws its own.
struct Range
{
    float Min = 0;
    float Max = 0;
    bool operator==(const Range&) const = default;
};

/// [lowest, highest].
template <>
struct StoredAs<Range>
{
    using Type = glm::vec2;
    static Type Get(const Range& range) { return {range.Min, range.Max}; }
    static void Set(Range& range, const Type& values) { range = {values.x, values.y}; }
};

struct Particle
{
    /// In the space of the system.
    glm::vec3 Position{0};
    glm::vec3 Velocity{0};
    /// What it was born with; the system's gradient and curve over its life come on top.
    Color32 StartColor;
    float StartSize = 1;
    /// In degrees, and how many it turns in a second.
    float Rotation = 0;
    float Spin = 0;
    float Lifetime = 1;
    float Age = 0;
};

/// What `Emit` sets itself; the rest comes from the system's settings.
struct ParticleOverrides
{
    std::optional<glm::vec3> Position;
    /// The system's shape lies around that position; else all are born in the one point.
    bool KeepsShape = false;
    std::optional<glm::vec3> Velocity;
    std::optional<Color32> StartColor;
    std::optional<float> StartSize;
    std::optional<float> Lifetime;
};

enum class ParticleShape
{
    Point,
    /// Outwards from a ball.
    Sphere,
    /// Outwards from a disc that lies flat.
    Disc,
    /// Upwards out of a disc, spreading by `Angle`.
    Cone
};

struct ParticleBurst
{
    float Time = 0;
    int Count = 10;
    static void Describe(TypeDescription<ParticleBurst>& type);
};

/// Many small pictures that are born, fly and fade: sparks, smoke, dust. It also runs without being seen.
class ParticleSystem : public ARenderer
{
public:
    bool PlayOnStart = true;
    /// In seconds; then it starts again or stops emitting.
    float Duration = 5;
    bool Loop = true;
    float Delay = 0;
    /// Particles a second while it plays.
    float Rate = 10;
    std::vector<ParticleBurst> Bursts;
    int MaxParticles = 1000;

    Range Lifetime{1, 1};
    Range Speed{1, 1};
    Range Size{1, 1};
    Range Rotation{0, 0};
    Range Spin{0, 0};
    /// Each particle takes one colour of it at random.
    Gradient StartColor;

    ParticleShape Shape = ParticleShape::Cone;
    float Radius = 0.5f;
    /// Share of the radius of a ball or disc in which they are born: 0 only at its edge.
    float Thickness = 1;
    float Angle = 25;

    /// Downwards, in units per second squared.
    float Gravity = 0;
    /// Share of the speed that is lost in a second.
    float Drag = 0;
    /// Over the life from 0 to 1, times what it was born with.
    Gradient ColorOverLife;
    Curve SizeOverLife;

    /// What was born stays where it is when the object moves.
    bool InWorld = false;
    /// Lies flat on the ground instead of facing the camera.
    bool Flat = false;
    /// Adds its light to what is behind; ignored when there is a material.
    bool Glows = false;
    Ref<engine::Sprite> Sprite;

    void Play();
    /// No new ones; those that live fly on.
    void Stop() { _playing = false; }
    void Clear() { _particles.clear(); }
    void Emit(int count) { Emit({}, count); }
    void Emit(const ParticleOverrides& overrides, int count = 1);

    /// Emits by itself.
    bool IsPlaying() const { return _playing; }
    /// Emits, or some still live.
    bool IsAlive() const { return _playing || !_particles.empty(); }

    /// All that live, to read and write. Change them as you like.
    std::vector<Particle>& Particles() { return _particles; }
    const std::vector<Particle>& Particles() const { return _particles; }

    /// Lets time pass; the frame does it by itself.
    void Simulate(float seconds);

    static void Describe(TypeDescription<ParticleSystem>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;
    void Collect(const DrawView& view, DrawList& list) override;

    void EmitByItself(float seconds);
    void EmitBursts(float from, float to);
    Particle Born();
    float Pick(const Range& range);
    void Build(const glm::vec3& right, const glm::vec3& up);

    std::vector<Particle> _particles;
    Random _random;
    bool _playing = false;
    float _time = 0;
    float _due = 0;
    Mesh _mesh;
};

} // namespace engine
