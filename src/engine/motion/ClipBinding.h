#pragma once

#include "engine/motion/AnimationClip.h"

#include <array>
#include <glm/vec4.hpp>

namespace engine
{

class Model;
class SceneObject;
class Transform;
struct FieldDescription;
struct FieldType;
struct ModelTrack;

/// A clip on one object. Finds the fields that the clip changes, and then shows any moment of it.
class ClipBinding
{
public:
    /// `model` counts where the clip names none.
    ClipBinding(const AnimationClip& clip, SceneObject& root, const Model* model);

    double Length() const { return _length; }
    void Show(float time);
    /// Calls the events after one time and up to another one. With a `round` the clip begins again whenever so much
    /// time has passed.
    void CallEvents(double after, double until, double round = 0) const;
    /// Puts back what the fields held when they were found, if it has changed them.
    void Restore();
    /// Forgets what it showed last: the next Show writes everything. For a while the parts of a model are still on
    /// their way from where they are now.
    void Begin(float fadeIn = 0);

private:
    /// A field and the track that changes it.
    struct Target
    {
        const ClipTrack* Track = nullptr;
        Ref<Object> Owner;
        void* Start = nullptr;
        /// Through records that lie in each other.
        std::vector<const FieldDescription*> Path;
        const FieldType* Type = nullptr;
        std::size_t First = 0;
        std::size_t Count = 0;
        std::array<float, 4> Rest{};
        Value RestStep;
        const Value* Shown = nullptr;
    };
    struct Part
    {
        const ModelTrack* Track;
        Ref<Transform> Moved;
        glm::vec4 Rest;
        glm::vec4 Before;
    };

    void Find(const ClipTrack& track);
    void FindParts(const Model& model);
    void CallEventsBetween(double after, double until) const;
    template <class Use>
    static void Visit(const Target& target, bool write, Use use, std::size_t step = 0, void* in = nullptr);
    static void Write(const Target& target, const std::array<float, 4>& numbers);
    static void Write(const Target& target, const Value& step);

    const AnimationClip& _clip;
    double _length;
    Ref<SceneObject> _root;
    std::vector<Target> _targets;
    std::vector<Part> _parts;
    bool _shown = false;
    float _fadeIn = 0;
};

} // namespace engine
