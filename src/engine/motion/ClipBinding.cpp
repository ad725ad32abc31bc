/*
 * Ties a clip to an object and what lies below it, and moves their fields and model parts along
 * with time. The constructor resolves tracks into targets and parts and remembers the values it
 * finds as their rest. A play goes through Begin, Show for the moments to be seen, and Restore,
 * which puts the rest back; CallEvents is given the span of time that has passed. Fields with keys
 * travel as up to four floats, those with steps as a Value. Tracks are held by pointer, so they
 * must stay in place while the binding is used.
 */
#include "engine/motion/ClipBinding.h"

#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/describe/Calls.h"
#include "engine/describe/FieldReader.h"
#include "engine/graphics/Model.h"
#include "engine/object/SceneObject.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace engine
{
namespace
{

using Numbers = std::array<float, 4>;

/// How many numbers a field of this type is; 0 when it is something else.
std::size_t CountOf(const FieldType& type)
{
    switch (type.Kind)
    {
    case FieldKind::Integer:
    case FieldKind::Real:
        return 1;
    case FieldKind::Vector:
    case FieldKind::IntVector:
        return type.Size;
    case FieldKind::Rotation:
        // Three Euler angles, not the quaternion's four numbers: that is what the keys hold.
        return 3;
    case FieldKind::Color:
        return 4;
    // Bools, enums, texts, references and records end here. Find then refuses keys for them; all
    // but records can still have steps.
    default:
        return 0;
    }
}

Numbers Load(const FieldType& type, const void* value)
{
    Numbers numbers{};
    switch (type.Kind)
    {
    case FieldKind::Integer:
        // A float holds whole numbers exactly only up to 16777216. LoadStep reads integers without
        // this detour.
        numbers[0] = static_cast<float>(LoadInteger(type, value));
        break;
    case FieldKind::Real:
        numbers[0] = type.Size == sizeof(float) ? *static_cast<const float*>(value)
                                                : static_cast<float>(*static_cast<const double*>(value));
        break;
    case FieldKind::Rotation:
    {
        const glm::vec3 angles = Transform::ToEulerAngles(*static_cast<const glm::quat*>(value));
        numbers = {angles.x, angles.y, angles.z};
        break;
    }
    case FieldKind::IntVector:
        std::copy_n(static_cast<const int*>(value), type.Size, numbers.begin());
        break;
    // Vectors and colors, which are floats in a row.
    default:
        std::copy_n(static_cast<const float*>(value), CountOf(type), numbers.begin());
    }
    return numbers;
}

void Store(const FieldType& type, void* value, const Numbers& numbers)
{
    switch (type.Kind)
    {
    case FieldKind::Integer:
        // Rounds to the nearest whole number instead of cutting off: 2.6 becomes 3, not 2.
        StoreInteger(type, value, std::llrint(numbers[0]));
        break;
    case FieldKind::Real:
        if (type.Size == sizeof(float))
            *static_cast<float*>(value) = numbers[0];
        else
            *static_cast<double*>(value) = numbers[0];
        break;
    case FieldKind::Rotation:
        *static_cast<glm::quat*>(value) = Transform::FromEulerAngles({numbers[0], numbers[1], numbers[2]});
        break;
    case FieldKind::IntVector:
        for (std::size_t i = 0; i < type.Size; ++i)
            static_cast<int*>(value)[i] = static_cast<int>(std::lrint(numbers[i]));
        break;
    default:
        std::copy_n(numbers.begin(), CountOf(type), static_cast<float*>(value));
    }
}

/// What stands in a clip for a value of this type.
Value Meant(const FieldType& type, const Value& step)
{
    // Only text needs a meaning: the name of an asset for a reference, the name of a value for an
    // enum. Other steps pass as they are.
    const auto text = step.AsText();
    if (!text)
        return step;
    if (type.Kind == FieldKind::Reference)
    {
        if (Object* asset = Content::Get().Find(*text, type))
            return asset;
        throw std::invalid_argument("there is no asset called \"" + *text + "\"");
    }
    const EnumDescription* names = type.Kind == FieldKind::Enum ? TypeRegistry::Get().FindEnum(*type.Type) : nullptr;
    // A name that the enum does not have falls through and is returned as text, which leaves the
    // decision to Convert.
    if (names)
        for (const auto& [name, value] : names->Values)
            if (name == *text)
                return value;
    return step;
}

Value LoadStep(const FieldType& type, const void* value)
{
    switch (type.Kind)
    {
    case FieldKind::Bool:
        return *static_cast<const bool*>(value);
    case FieldKind::Text:
        return *static_cast<const std::string*>(value);
    case FieldKind::Reference:
        return type.GetObject(value);
    case FieldKind::Real:
        return Load(type, value)[0];
    case FieldKind::Enum:
    case FieldKind::Integer:
        return LoadInteger(type, value);
    // Vectors, rotations and colors can have keys only: a track of steps on one of them fails here
    // when Find reads its rest.
    default:
        throw std::invalid_argument("such a field cannot be animated");
    }
}

// Rotations are kept as the quaternion's own numbers, unlike in Load, so that Between can mix
// them. Positions and scales leave w at 0.
glm::vec4 PlaceOf(const Transform& part, ModelTrack::Target what)
{
    const glm::quat& turn = part.LocalRotation();
    return what == ModelTrack::Target::Position ? glm::vec4(part.LocalPosition(), 0)
           : what == ModelTrack::Target::Scale  ? glm::vec4(part.LocalScale(), 0)
                                                : glm::vec4(turn.x, turn.y, turn.z, turn.w);
}

glm::vec4 Between(const glm::vec4& from, glm::vec4 to, float share, ModelTrack::Target what)
{
    // A quaternion and its negative are the same rotation, so a negative dot product flips the
    // goal. Halfway from (0, 0, 0, 1) to (0, 0, 0, -1) would otherwise be zero, which cannot be
    // normalized. Mixing also shortens a quaternion in general, hence the normalizing.
    if (what != ModelTrack::Target::Rotation)
        return glm::mix(from, to, share);
    // The shorter way round.
    return glm::normalize(glm::mix(from, glm::dot(from, to) < 0 ? -to : to, share));
}

void Place(Transform& part, ModelTrack::Target what, const glm::vec4& value)
{
    if (what == ModelTrack::Target::Position)
        part.SetLocalPosition(glm::vec3(value));
    else if (what == ModelTrack::Target::Scale)
        part.SetLocalScale(glm::vec3(value));
    else
        part.SetLocalRotation(glm::quat(value.w, value.x, value.y, value.z));
}

/// Cuts off what stands before the next one of these signs.
std::string_view Cut(std::string_view& path, char sign)
{
    // From "Door:Light.Color.r", cutting at ':' returns "Door" and leaves "Light.Color.r". Without
    // the sign the whole path is returned and nothing is left, which is how Find notices the end.
    const std::size_t end = path.find(sign);
    const std::string_view part = path.substr(0, end);
    path = end == std::string_view::npos ? std::string_view() : path.substr(end + 1);
    return part;
}

/// The component of this class on an object; "Transform" is the object's transform, whatever its class.
Object* FindComponent(const SceneObject& object, std::string_view name)
{
    const TypeRegistry& types = TypeRegistry::Get();
    const ClassDescription* wanted = types.Find(name);
    if (name == "Transform")
        return &object.GetTransform();
    // The class must match exactly: a component of a derived class is not found under the name of
    // its base. The first living one is taken.
    for (const auto& component : object.Components())
        if (component->IsAlive() && wanted && types.Find(typeid(*component)) == wanted)
            return component.get();
    return nullptr;
}

} // namespace

ClipBinding::ClipBinding(const AnimationClip& clip, SceneObject& root, const Model* model)
    : _clip(clip), _length(clip.Duration(model)), _root(&root)
{
    for (const ClipTrack& track : clip.Tracks)
        Guard([&] { return fmt::format("Clip {} on {}, {}", clip.Name(), root.Name(), track.Field); },
              [&] { Find(track); });
    // The clip's own model goes before the one passed in, but only for the parts: the length above
    // was asked for with the passed one.
    if (clip.Model)
        model = clip.Model.Get();
    if (model && !clip.ModelClip.empty())
        FindParts(*model);
}

// Resolves a path from left to right: "Door:Light.Color.r" is the child Door, its component Light,
// the field Color and of that the number r. The target is added only at the end, so a track that
// throws on the way leaves nothing behind.
void ClipBinding::Find(const ClipTrack& track)
{
    std::string_view path = track.Field;
    const SceneObject* object = _root.Get();
    if (path.find(':') != std::string_view::npos)
        object = object->FindChild(Cut(path, ':'));
    if (!object)
        throw std::invalid_argument("there is no such object");

    Target target;
    target.Track = &track;
    // A lone name is a field of the object itself.
    target.Owner = path.find('.') == std::string_view::npos ? const_cast<SceneObject*>(object)
                                                            : FindComponent(*object, Cut(path, '.'));
    if (!target.Owner)
        throw std::invalid_argument("there is no such component");
    // The address of the whole object, whatever base the Object pointer refers to. It has to fit
    // the class found by typeid below, whose fields are visited from here.
    target.Start = dynamic_cast<void*>(target.Owner.Get());

    const ClassDescription* type = TypeRegistry::Get().Find(typeid(*target.Owner));
    while (type)
    {
        const FieldDescription* field = type->FindField(Cut(path, '.'));
        if (!field)
            throw std::invalid_argument("there is no such field");
        target.Path.push_back(field);
        target.Type = field->Type;
        // Goes on only into a record, and only while names are left. What remains of the path
        // after any other kind is the letter of a single number, handled below.
        type = field->Type->Kind == FieldKind::Record && !path.empty() ? &field->Type->Class() : nullptr;
    }
    if (!target.Type)
        throw std::invalid_argument("its class is not registered");

    if (!track.Steps.empty())
    {
        // Converts the steps once into a value that is not the field's, so that a bad one throws
        // now and not in the middle of a play.
        for (const auto& [time, step] : track.Steps)
            target.Type->WithNew([&](void* value) { detail::Convert(*target.Type, value, Meant(*target.Type, step)); });
        Visit(target, false, [&](void* value) { target.RestStep = LoadStep(*target.Type, value); });
        _targets.push_back(std::move(target));
        return;
    }
    target.Count = CountOf(*target.Type);
    if (!path.empty())
    {
        // The letter stands in one of the two texts at most, and npos is the largest value, so min
        // picks the hit: "g" gives 1. The length is checked because "xy" would be found at 0, and
        // the count because a vector of two has no "z".
        const std::size_t number = std::min(std::string_view("xyzw").find(path), std::string_view("rgba").find(path));
        if (path.size() != 1 || number >= target.Count)
            throw std::invalid_argument("there is no such number");
        target.First = number;
        target.Count = 1;
    }
    // A key is a time followed by the numbers: 5 entries for a whole color, 2 for its "r" alone.
    if (target.Count == 0 || track.Keys.empty() || track.Keys[0].size() != target.Count + 1)
        throw std::invalid_argument(fmt::format("its keys need a time and {} numbers", target.Count));
    // Rest holds the whole field even when the track moves one number of it; Write picks out the
    // part from First on.
    Visit(target, false, [&](void* value) { target.Rest = Load(*target.Type, value); });
    _targets.push_back(std::move(target));
}

void ClipBinding::FindParts(const Model& model)
{
    const ModelClip* clip = model.FindClip(_clip.ModelClip);
    // Only a warning: the targets found before stay in use, and the binding merely has no parts.
    if (!clip)
        return LogWarning("Clip {}: {} has no clip \"{}\"", _clip.Name(), model.Name(), _clip.ModelClip);
    // The model's root may be the animated object itself or lie somewhere below it.
    const auto find = [&](auto& self, SceneObject& in, const std::string& name) -> SceneObject*
    {
        // Depth first, with a child looked at before what lies below it, so the first match on
        // that way wins. The object where the search begins is not compared itself.
        for (std::size_t i = 0; i < in.ChildCount(); ++i)
        {
            SceneObject& child = in.Child(i);
            if (child.Name() == name && child.IsAlive())
                return &child;
            if (SceneObject* found = self(self, child, name))
                return found;
        }
        return nullptr;
    };
    for (const ModelTrack& track : clip->Tracks)
        if (SceneObject* part = find(find, *_root, model.Nodes()[static_cast<std::size_t>(track.Node)].Name))
        {
            Transform& moved = part->GetTransform();
            const glm::vec4 rest = PlaceOf(moved, track.What);
            // The place is stored twice: Begin overwrites one copy for fading, the other stays for
            // Restore.
            _parts.push_back({&track, &moved, rest, rest});
        }
}

// Walks down the path by nesting: an inner field is visited inside the callback of the one around
// it. The outer visits therefore end after the innermost value has been used, and all of them are
// told whether it is for writing.
template <class Use>
void ClipBinding::Visit(const Target& target, bool write, Use use, std::size_t step, void* in)
{
    target.Path[step]->Visit(step == 0 ? target.Start : in, write,
                             [&](void* value)
                             {
                                 if (step + 1 < target.Path.size())
                                     Visit(target, write, use, step + 1, value);
                                 else
                                     use(value);
                             });
}

void ClipBinding::Write(const Target& target, const Numbers& numbers)
{
    // What does not change is not set again: a setter may have work to do.
    Numbers now{};
    Visit(target, false, [&](void* value) { now = Load(*target.Type, value); });
    // Starts from the current numbers, so those outside the target stay as they are. A track on
    // "Color.g" has First 1 and Count 1 and replaces the second number only, which lets other
    // tracks move the rest of the color.
    Numbers next = now;
    std::copy_n(numbers.begin() + static_cast<std::ptrdiff_t>(target.First), target.Count,
                next.begin() + static_cast<std::ptrdiff_t>(target.First));
    if (next != now)
        Visit(target, true, [&](void* value) { Store(*target.Type, value, next); });
}

void ClipBinding::Write(const Target& target, const Value& step)
{
    // Sets without comparing: Show takes care that a step is not written again and again.
    Visit(target, true, [&](void* value) { detail::Convert(*target.Type, value, Meant(*target.Type, step)); });
}

void ClipBinding::Begin(float fadeIn)
{
    // Forgets the last step, so that Show writes the current one even if it is the same as before.
    // This is needed after Restore, which puts the fields back but leaves Shown alone.
    for (Target& target : _targets)
        target.Shown = nullptr;
    _fadeIn = fadeIn;
    // Only model parts fade. Without a fade Before is not read, so it is not refreshed either.
    for (Part& part : _parts)
        if (const Transform* moved = fadeIn > 0 ? part.Moved.Get() : nullptr)
            part.Before = PlaceOf(*moved, part.Track->What);
}

void ClipBinding::Show(float time)
{
    _shown = true;
    for (Target& target : _targets)
    {
        if (!target.Owner)
            continue;
        const ClipTrack& track = *target.Track;
        if (track.Steps.empty())
        {
            Numbers numbers{};
            // The values are placed at First within the four numbers, where Write takes them from.
            track.At(time, std::span(numbers).subspan(target.First, target.Count));
            Write(target, numbers);
            continue;
        }
        // upper_bound finds the first step after the time, so the one before it is current. With
        // steps at 0 and 0.5, the time 0.5 already gives the second. Before the first step there
        // is none, and the field is left alone.
        const auto next = track.Steps.upper_bound(time);
        const Value* step = next == track.Steps.begin() ? nullptr : &std::prev(next)->second;
        // Steps are told apart by address. A field that something else changes in the meantime
        // keeps that change until another step is due.
        if (step && step != std::exchange(target.Shown, step))
            Write(target, *step);
    }
    // Cleared for good once the time is reached: a clip that begins again at 0 must not fade a
    // second time. It also keeps the share below 1. With a fade of 0.2 the time 0.05 gives 0.25.
    if (time >= _fadeIn)
        _fadeIn = 0;
    for (const Part& part : _parts)
        if (Transform* moved = part.Moved.Get())
        {
            glm::vec4 place = part.Track->At(time);
            if (_fadeIn > 0)
                place = Between(part.Before, place, time / _fadeIn, part.Track->What);
            Place(*moved, part.Track->What, place);
        }
}

void ClipBinding::Restore()
{
    // Does nothing unless something was shown since the last call, so values set by others in the
    // meantime are not overwritten.
    if (!std::exchange(_shown, false))
        return;
    for (const Target& target : _targets)
        if (!target.Owner)
            continue;
        else if (target.Track->Steps.empty())
            Write(target, target.Rest);
        else
            Write(target, target.RestStep);
    for (const Part& part : _parts)
        if (Transform* moved = part.Moved.Get())
            Place(*moved, part.Track->What, part.Rest);
}

void ClipBinding::CallEvents(double after, double until, double round) const
{
    if (_clip.Events.empty())
        return;
    // The start of the round that until lies in. With a round of 2, after 1.5 and until 2.5 it is
    // 2: first come the events in 1.5 to 2, then those from the beginning to 0.5. From 1.5 to 6.5
    // it is 6, before becomes -2.5, and one full round is called ahead of the last piece.
    const double begun = round > 0 ? std::floor(until / round) * round : 0;
    if (after >= 0 && after < begun)
    {
        // Of several rounds in one frame the last one counts.
        const double before = after - (begun - round);
        // The lower bound is exclusive, so -1 stands for the very beginning and lets events at
        // time 0 through.
        CallEventsBetween(before < 0 ? -1 : before, round);
        after = begun - 1;
    }
    CallEventsBetween(after - begun, until - begun);
}

void ClipBinding::CallEventsBetween(double after, double until) const
{
    // A call may destroy the object or the clip.
    const Ref<SceneObject> root = _root;
    // Taken into locals because this binding may go along with the object; the loop does not touch
    // its members.
    const AnimationClip& clip = _clip;
    const LifeRef life = clip.GetLife();
    // Both lives are checked again after a call, before the clip is read. Events are called in the
    // order of the list, not sorted by time.
    for (std::size_t i = 0; root && life.Alive() && i < clip.Events.size(); ++i)
    {
        const ClipEvent& event = clip.Events[i];
        if (event.Time <= after || event.Time > until)
            continue;
        Guard([&] { return fmt::format("Clip {} calling {}", clip.Name(), event.Method); },
              [&]
              {
                  const SceneObject* object = event.Object.empty() ? root.Get() : root->FindChild(event.Object);
                  if (!object)
                      throw std::invalid_argument("there is no object " + event.Object);
                  // The first living component that has the method gets the call. Returning at
                  // once also ends the walk over the components, which the call may have changed.
                  for (const auto& component : object->Components())
                      if (component->IsAlive() && FindMethod(*component, event.Method))
                          return CallMethod(*component, event.Method, event.Argument);
                  throw std::invalid_argument("nothing on " + object->Name() + " has such a method");
              });
    }
}

} // namespace engine
