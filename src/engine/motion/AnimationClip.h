#pragma once

#include "engine/base/Value.h"
#include "engine/content/Asset.h"
#include "engine/motion/Ease.h"

#include <map>
#include <span>
#include <string>
#include <vector>

namespace engine
{

class Model;

/// One described field over time.
struct ClipTrack
{
    /// "Image.Color", "Panel/Icon:RectTransform.AnchoredPosition" for an object below the animated one, and
    /// "Transform.Position.x" for a single number of several. "Panel/Icon:Active" switches the object itself.
    std::string Field;
    /// For numbers, vectors, colours and angles: [time, number, ...], in the order of time.
    std::vector<std::vector<float>> Keys;
    /// From key to key. By default the line runs smoothly through all keys and swings past none.
    engine::Ease Ease = engine::Ease::Default;
    /// For everything else, from this time on: a bool, a text, the name of an asset or of an enum's value.
    std::map<float, Value> Steps;

    /// The numbers at this time; before the first and after the last key they stay as they are there.
    void At(float time, std::span<float> numbers) const;

    static void Describe(TypeDescription<ClipTrack>& type);
};

/// A call at some time of a clip, of the first component on the object that described such a method.
struct ClipEvent
{
    float Time = 0;
    /// An object below the animated one; empty for that one.
    std::string Object;
    std::string Method;
    Value Argument;

    static void Describe(TypeDescription<ClipEvent>& type);
};

/// A movement that a designer made: fields that change and methods that are called over its length. Played by an
/// Animator or a ClipPlayer.
class AnimationClip : public Asset
{
public:
    std::vector<ClipTrack> Tracks;
    std::vector<ClipEvent> Events;
    /// Moves the parts of a model, which are found by their names, as its clip of this name says. Without a model here
    /// it is the one that the Animator or ClipPlayer names: so a few clips serve all heroes.
    std::string ModelClip;
    Ref<engine::Model> Model;
    /// In seconds; 0 for until the last key, step or event.
    float Length = 0;

    /// `model` counts where the clip names none.
    float Duration(const engine::Model* model = nullptr) const;

    static void Describe(TypeDescription<AnimationClip>& type);

private:
    void Check();
};

} // namespace engine
