#include "engine/motion/AnimationClip.h"

#include "engine/describe/TypeRegistry.h"
#include "engine/graphics/Model.h"
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

namespace engine
{
namespace
{

using Keys = std::vector<std::vector<float>>;

/// The slope at a key between two others: level at a summit or a valley, and never so steep that the line would swing
/// past a neighbour.
float SlopeAt(const Keys& keys, std::size_t key, std::size_t number)
{
    if (key == 0 || key + 1 == keys.size())
        return 0;
    const auto rise = [&](std::size_t from)
    { return (keys[from + 1][number] - keys[from][number]) / (keys[from + 1][0] - keys[from][0]); };
    const float before = rise(key - 1);
    const float after = rise(key);
    return before * after > 0 ? 2 * before * after / (before + after) : 0.0f;
}

/// Does a class have the field of this track, whatever object it will be on?
bool Exists(std::string_view path)
{
    path.remove_prefix(path.find(':') + 1); // 0 when there is none: npos + 1.
    const ClassDescription* type = &ClassOf<SceneObject>();
    if (const std::size_t dot = path.find('.'); dot != std::string_view::npos)
    {
        type = TypeRegistry::Get().Find(path.substr(0, dot));
        path.remove_prefix(dot + 1);
    }
    return type && type->FindField(path.substr(0, path.find('.')));
}

} // namespace

void ClipTrack::At(float time, std::span<float> numbers) const
{
    const auto next = std::ranges::upper_bound(Keys, time, {}, [](const auto& key) { return key[0]; });
    if (next == Keys.begin() || next == Keys.end())
    {
        const std::vector<float>& key = next == Keys.begin() ? Keys.front() : Keys.back();
        std::copy_n(key.begin() + 1, numbers.size(), numbers.begin());
        return;
    }
    const std::vector<float>& from = next[-1];
    const std::vector<float>& to = *next;
    const std::size_t index = static_cast<std::size_t>(next - Keys.begin());
    const float length = to[0] - from[0];
    const float share = (time - from[0]) / length;
    for (std::size_t i = 0; i < numbers.size(); ++i)
    {
        const std::size_t number = i + 1;
        const float way = to[number] - from[number];
        if (Ease != engine::Ease::Default)
        {
            numbers[i] = from[number] + way * Evaluate(Ease, share);
            continue;
        }
        const float leaves = SlopeAt(Keys, index - 1, number) * length;
        const float arrives = SlopeAt(Keys, index, number) * length;
        const float back = 1 - share;
        numbers[i] = from[number] + way * share * share * (3 - 2 * share) + leaves * share * back * back -
                     arrives * share * share * back;
    }
}

float AnimationClip::Duration(const engine::Model* model) const
{
    if (Length > 0)
        return Length;
    float end = 0;
    for (const ClipTrack& track : Tracks)
    {
        if (!track.Keys.empty())
            end = std::max(end, track.Keys.back()[0]);
        if (!track.Steps.empty())
            end = std::max(end, track.Steps.rbegin()->first);
    }
    for (const ClipEvent& event : Events)
        end = std::max(end, event.Time);
    if (Model)
        model = Model.Get();
    if (const engine::ModelClip* clip = model && !ModelClip.empty() ? model->FindClip(ModelClip) : nullptr)
        end = std::max(end, clip->Length);
    return end;
}

void AnimationClip::Check()
{
    for (const ClipTrack& track : Tracks)
    {
        if (!Exists(track.Field))
            throw std::invalid_argument(fmt::format("there is no field {}", track.Field));
        for (std::size_t i = 0; i < track.Keys.size(); ++i)
            if (track.Keys[i].size() < 2 || track.Keys[i].size() != track.Keys[0].size() ||
                (i > 0 && track.Keys[i][0] <= track.Keys[i - 1][0]))
                throw std::invalid_argument(fmt::format(
                    "key {} of {} is no [time, number, ...] that follows the one before it", i + 1, track.Field));
        if (track.Keys.empty() == track.Steps.empty())
            throw std::invalid_argument(fmt::format("{} needs either keys or steps", track.Field));
    }
    std::ranges::stable_sort(Events, {}, &ClipEvent::Time);
}

void ClipTrack::Describe(TypeDescription<ClipTrack>& type)
{
    type.Field("Field", &ClipTrack::Field);
    type.Field("Keys", &ClipTrack::Keys);
    type.Field("Ease", &ClipTrack::Ease);
    type.Field("Steps", &ClipTrack::Steps);
}

void ClipEvent::Describe(TypeDescription<ClipEvent>& type)
{
    type.Field("Time", &ClipEvent::Time);
    type.Field("Object", &ClipEvent::Object);
    type.Field("Method", &ClipEvent::Method);
    type.Field("Argument", &ClipEvent::Argument);
}

void AnimationClip::Describe(TypeDescription<AnimationClip>& type)
{
    type.Field("Tracks", &AnimationClip::Tracks);
    type.Field("Events", &AnimationClip::Events);
    type.Field("Model", &AnimationClip::Model);
    type.Field("ModelClip", &AnimationClip::ModelClip);
    type.Field("Length", &AnimationClip::Length);
    type.AfterRead(&AnimationClip::Check);
}

} // namespace engine
