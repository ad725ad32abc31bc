/*
 * Walks a tree of JSON nodes along with the class descriptions and writes each value into the
 * memory of its field. ReadFields matches members to fields by name, Read picks a reader by the
 * field's kind, and records, pointers, lists and maps lead back to Read for what they hold.
 * Members and elements put a Step on the shared path, from which Fail names the place and which
 * also limits the depth. Records and pointed-to objects get their after-read calls once their
 * fields are filled. Casts between classes are worked out once and then shared by all threads
 * behind a mutex.
 */
#include "engine/describe/FieldReader.h"

#include "engine/object/Transform.h"

#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec4.hpp>
#include <limits>
#include <map>
#include <mutex>
#include <optional>

namespace engine
{
namespace
{

/// Deeper than any file is meant to be, and far from the end of the stack.
constexpr std::size_t DeepestNesting = 400;

// The type of the value decides how many bytes are written, and nothing checks it against the
// field. Callers convert to the field's exact type first.
template <class T>
void Put(void* to, T value)
{
    *static_cast<T*>(to) = static_cast<T>(value);
}

// For messages: simple values appear as they are, lists and objects are only named, which keeps
// the message short.
std::string Quoted(const JsonNode& node)
{
    switch (node.Is)
    {
    case JsonNode::Kind::Null:
        return "null";
    case JsonNode::Kind::Bool:
        return node.Bool ? "true" : "false";
    case JsonNode::Kind::Integer:
        return fmt::format("{}", node.Integer);
    case JsonNode::Kind::Unsigned:
        return fmt::format("{}", node.Unsigned);
    case JsonNode::Kind::Real:
        return fmt::format("{}", node.Real);
    case JsonNode::Kind::Text:
        return fmt::format("\"{}\"", node.Text);
    case JsonNode::Kind::List:
        return "a list";
    default:
        return "an object";
    }
}

// JSON has no numbers for these, so they stand as text. The spelling must match exactly; other
// text gives nullopt.
std::optional<double> NamedReal(std::string_view text)
{
    if (text == "NaN")
        return std::numeric_limits<double>::quiet_NaN();
    if (text == "Infinity")
        return std::numeric_limits<double>::infinity();
    if (text == "-Infinity")
        return -std::numeric_limits<double>::infinity();
    return std::nullopt;
}

/// Throwing is slow and the answer never changes.
template <class Answer, class Find>
Answer Remembered(const FieldType& declared, const ClassDescription& type, Find find)
{
    // Each pair of Answer and Find has its own mutex and table, so IsA and CastTo do not share
    // answers. The search runs under the lock and must not come back to the same table, or it
    // would wait for itself.
    static std::mutex mutex;
    // The keys are addresses, so both descriptions have to stay where they are for as long as the
    // table is used.
    static std::map<std::pair<const FieldType*, const ClassDescription*>, Answer> answers;
    const std::lock_guard lock(mutex);
    // Looks up and makes room in one step. A new entry starts with an empty answer, which the
    // search then fills in.
    const auto [at, added] = answers.try_emplace({&declared, &type});
    if (added)
        at->second = find();
    return at->second;
}

} // namespace

bool IsA(const FieldType& declared, const ClassDescription& type)
{
    return Remembered<bool>(declared, type,
                            [&]
                            {
                                // Only whether the cast works matters here, so no object is needed
                                // and the base is thrown away.
                                void* base = nullptr;
                                return declared.Upcast(type.Raise, nullptr, base);
                            });
}

bool CastTo(const FieldType& declared, const ClassDescription& type, void* object, void*& base)
{
    // The distance to the base is kept rather than the pointer, since it is the same for all whole
    // objects of one class. If the first object is at 1000 and its base at 1016, 16 is remembered,
    // and an object at 2000 gives 2016 without another throw. An empty answer means that the class
    // does not derive from the declared one. `object` must therefore be the start of an object of
    // exactly this class.
    const auto distance =
        Remembered<std::optional<std::ptrdiff_t>>(declared, type,
                                                  [&]
                                                  {
                                                      std::optional<std::ptrdiff_t> found;
                                                      if (declared.Upcast(type.Raise, object, base))
                                                          found = static_cast<char*>(base) - static_cast<char*>(object);
                                                      return found;
                                                  });
    if (distance)
        base = static_cast<char*>(object) + *distance;
    return distance.has_value();
}

// Keeps the low bytes and does not check the range; ReadInteger does that for numbers from a file.
// Signed and unsigned fields get the same bits: 200 in one byte is stored as -56, which an
// unsigned field reads as 200.
void StoreInteger(const FieldType& type, void* value, std::int64_t number)
{
    switch (type.Size)
    {
    case 1:
        return Put<std::int8_t>(value, static_cast<std::int8_t>(number));
    case 2:
        return Put<std::int16_t>(value, static_cast<std::int16_t>(number));
    case 4:
        return Put<std::int32_t>(value, static_cast<std::int32_t>(number));
    default:
        return Put<std::int64_t>(value, number);
    }
}

// Undoes StoreInteger. Here the sign matters: the byte 0xC8 is -56 in a signed field and 200 in an
// unsigned one. An unsigned field of eight bytes gives its bits, so values above the signed
// maximum come out negative.
std::int64_t LoadInteger(const FieldType& type, const void* value)
{
    switch (type.Size)
    {
    case 1:
        return type.Signed ? *static_cast<const std::int8_t*>(value) : *static_cast<const std::uint8_t*>(value);
    case 2:
        return type.Signed ? *static_cast<const std::int16_t*>(value) : *static_cast<const std::uint16_t*>(value);
    case 4:
        // Widened first: the two would meet as unsigned.
        return type.Signed ? std::int64_t{*static_cast<const std::int32_t*>(value)}
                           : std::int64_t{*static_cast<const std::uint32_t*>(value)};
    default:
        return *static_cast<const std::int64_t*>(value);
    }
}

// --- Where we are ---

FieldReader::Step::Step(FieldReader& reader, std::string_view name, std::size_t index) : _reader(reader)
{
    // Checked before the push: when a constructor throws, its destructor does not run, so nothing
    // would take the step off again. 400 levels pass, the next one fails.
    if (reader._path.size() >= DeepestNesting)
        throw JsonError("the text is nested too deeply");
    // Only a view of the name is kept, so its text must outlive the step.
    reader._path.push_back({name, index});
}

void FieldReader::Fail(const JsonNode& node, std::string_view problem) const
{
    // Names are joined by dots and indices put in brackets: the steps Items, 2, Name give
    // "Items[2].Name", after whatever Where() begins with.
    std::string place = Where();
    for (const PathStep& step : _path)
        if (step.Index != NoIndex)
            place += fmt::format("[{}]", step.Index);
        else
            place.append(place.empty() ? "" : ".").append(step.Name);
    _document.Fail(node, place, problem);
}

const JsonNode& FieldReader::Expect(const JsonNode& node, JsonNode::Kind kind, const char* what)
{
    // Returns the node so that callers can check and use it in one expression.
    if (node.Is != kind)
        Fail(node, fmt::format("{} is no {}", Quoted(node), what));
    return node;
}

// --- Objects ---

void FieldReader::ReadFields(const ClassDescription& type, void* object, const JsonNode& node)
{
    Expect(node, JsonNode::Kind::Object, "object with fields");
    // ReadPointer has already used "$type" to choose the class; without this test it would be
    // reported as an unknown field.
    for (const JsonNode& member : node)
        if (member.Name != "$type")
            ReadMember(type, object, member);
}

void FieldReader::ReadMember(const ClassDescription& type, void* object, const JsonNode& member)
{
    const Step step(*this, member.Name);
    const FieldDescription* field = type.FindField(member.Name);
    if (!field)
        return ReadUnknown(type, object, member);
    // A property lends a copy of its value, which is set afterwards because `write` is true. A
    // plain field is filled directly.
    field->Visit(object, true, [&](void* value) { Read(*field->Type, value, member, field->ReplacedOnRead); });
}

void FieldReader::ReadUnknown(const ClassDescription& type, void*, const JsonNode& member)
{
    // The message lists what the class does have: with the fields A and B it ends in "no such
    // field, only A, B".
    std::string fields;
    for (const FieldDescription& field : type.Fields)
        fields.append(fields.empty() ? ", only " : ", ").append(field.Name);
    Fail(member, fmt::format("{} has no such field{}", _types.NameOf(*type.Type), fields));
}

void FieldReader::CallAfterRead(const ClassDescription& type, void* object, const JsonNode& node)
{
    Attempt(node, [&] { type.CallAfterRead(object); });
}

void FieldReader::Attempt(const JsonNode& node, FunctionRef<void()> work) const
{
    try
    {
        work();
    }
    catch (const JsonError&)
    {
        // A JsonError goes on unchanged: wrapping it would replace the exact place deeper down
        // with this one.
        throw;
    }
    catch (const std::exception& error)
    {
        // The steps taken inside the work are gone by now, so the path is again that of this node.
        Fail(node, error.what());
    }
}

// --- Values ---

void FieldReader::Read(const FieldType& type, void* value, const JsonNode& node, bool replace)
{
    switch (type.Kind)
    {
    case FieldKind::Bool:
        return Put(value, Expect(node, JsonNode::Kind::Bool, "true or false").Bool);
    case FieldKind::Integer:
        return StoreInteger(type, value, ReadInteger(node, type));
    case FieldKind::Real:
    {
        const double number = ReadReal(node);
        return type.Size == sizeof(float) ? Put(value, static_cast<float>(number)) : Put(value, number);
    }
    case FieldKind::Text:
        // Null stands for an empty text.
        static_cast<std::string*>(value)->assign(
            node.Is == JsonNode::Kind::Null ? std::string_view() : Expect(node, JsonNode::Kind::Text, "text").Text);
        return;
    case FieldKind::Enum:
        return StoreInteger(type, value, ReadEnum(type, node));
    case FieldKind::Vector:
    case FieldKind::IntVector:
        return ReadVector(type, value, node);
    case FieldKind::Rotation:
        return ReadRotation(value, node);
    case FieldKind::Color:
        return ReadColor(value, node);
    case FieldKind::Carried:
        return ReadCarried(value, node);
    case FieldKind::Reference:
        return ReadReference(type, value, node);
    case FieldKind::Record:
        // A record lies inside its owner and is filled in place, so members that the file does not
        // name keep their values.
        ReadFields(type.Class(), value, node);
        return CallAfterRead(type.Class(), value, node);
    case FieldKind::Pointer:
        return ReadPointer(type, value, node);
    case FieldKind::List:
    case FieldKind::Array:
        return ReadElements(type, value, node, replace);
    case FieldKind::Map:
        return ReadMap(type, value, node, replace);
    case FieldKind::Optional:
        return ReadOptional(type, value, node, replace);
    case FieldKind::StoredAs:
        // Converting from the stored form may run code of the type itself; what that throws is
        // reported at this node.
        return Attempt(node, [&] { ReadNew(type, value, nullptr, node, true); });
    }
}

void FieldReader::ReadNew(const FieldType& type, void* all, const void* key, const JsonNode& node, bool replace)
{
    // Add provides the element and the callback fills it, so the reader need not know the C++
    // type. Only maps pass a key; for lists, optionals and stored forms it is null.
    type.Add(all, key,
             [&](void* element)
             {
                 Read(*type.Element, element, node, replace);
                 return true;
             });
}

void FieldReader::ReadOptional(const FieldType& type, void* value, const JsonNode& node, bool replace)
{
    // Null empties it. A value already held is filled in place and keeps what the file does not
    // mention; otherwise a new one is added.
    if (node.Is == JsonNode::Kind::Null)
        type.Clear(value);
    else if (type.Count(value) > 0)
        type.Each(value, [&](const void*, void* held) { Read(*type.Element, held, node, replace); });
    else
        ReadNew(type, value, nullptr, node, replace);
}

std::int64_t FieldReader::ReadInteger(const JsonNode& node, const FieldType& type)
{
    // 3.0 or 1e3 count as whole numbers too. The limit of 9e18 lies below 2^63, about 9.22e18, so
    // the cast further down cannot overflow.
    const bool isWhole =
        node.Is == JsonNode::Kind::Real && node.Real == std::trunc(node.Real) && std::abs(node.Real) < 9e18;
    // Only an unsigned field of eight bytes takes such a number, as its bare bits. For narrower or
    // signed fields it ends in "that fits" below.
    if (node.Is == JsonNode::Kind::Unsigned && type.Size == 8 && !type.Signed)
        return static_cast<std::int64_t>(node.Unsigned);
    if (node.Is != JsonNode::Kind::Integer && !isWhole)
        Fail(node, fmt::format("{} is no whole number{}", Quoted(node), node.IsNumber() ? " that fits" : ""));

    const std::int64_t number = isWhole ? static_cast<std::int64_t>(node.Real) : node.Integer;
    // A signed byte has 7 bits for the amount, which gives -128 to 127; two unsigned bytes have
    // 16, which gives 0 to 65535. From 63 bits on the maximum is taken directly, because the shift
    // would overflow.
    const int bits = type.Size * 8 - (type.Signed ? 1 : 0);
    const std::int64_t most = bits >= 63 ? std::numeric_limits<std::int64_t>::max() : (std::int64_t{1} << bits) - 1;
    const std::int64_t least = type.Signed ? -most - 1 : 0;
    if (number < least || number > most)
        Fail(node, fmt::format("{} is not between {} and {}", number, least, most));
    return number;
}

double FieldReader::ReadReal(const JsonNode& node)
{
    switch (node.Is)
    {
    case JsonNode::Kind::Integer:
        return static_cast<double>(node.Integer);
    case JsonNode::Kind::Unsigned:
        return static_cast<double>(node.Unsigned);
    case JsonNode::Kind::Real:
        return node.Real;
    // Of texts only the names in NamedReal are numbers; "1.5" in quotes falls through to the
    // error.
    case JsonNode::Kind::Text:
        // Saves keep whatever the game has worked out; a designer means a number.
        if (const auto named = NamedReal(node.Text); named && !_writtenByHand)
            return *named;
        [[fallthrough]];
    default:
        Fail(node, fmt::format("{} is no number", Quoted(node)));
    }
}

std::int64_t FieldReader::ReadEnum(const FieldType& type, const JsonNode& node)
{
    const EnumDescription* description = _types.FindEnum(*type.Type);
    // Plain numbers are taken from saves, and for enums without a description, which have no names
    // to ask for. The range is checked as for any integer.
    if (node.Is == JsonNode::Kind::Integer && !(description && _writtenByHand))
        return ReadInteger(node, type);
    // Flags are combined from a list: names with the values 1 and 4 give 5, and an empty list
    // gives 0.
    if (description && node.IsList() && description->Flags)
    {
        std::int64_t all = 0;
        for (const JsonNode& element : node)
            all |= ReadEnum(type, element);
        return all;
    }
    // The names are gathered on the way, so that the error can list them when none of them
    // matches.
    std::string names;
    if (description)
        for (const auto& [name, value] : description->Values)
        {
            if (node.IsText() && node.Text == name)
                return value;
            names.append(names.empty() ? "" : ", ").append(name);
        }
    Fail(node, fmt::format("{} is no {}{}{}", Quoted(node), _types.NameOf(*type.Type),
                           names.empty() ? "" : ", which has ", names));
}

void FieldReader::ReadNumbers(const JsonNode& node, std::size_t least, std::size_t most, double* numbers,
                              std::size_t& count)
{
    // [x, y, z], or members of these names in any order.
    constexpr std::string_view names[] = {"xr", "yg", "zb", "wa"};
    count = 0;
    for (const JsonNode& element : node)
    {
        // In a list the position counts; in an object the name does, so "y" and "g" both go to
        // index 1 wherever they stand.
        std::size_t index = count;
        if (node.IsObject())
            for (index = 0; index < most; ++index)
                if (element.Name.size() == 1 && names[index].find(element.Name[0]) != std::string_view::npos)
                    break;
        // An unknown name or one element too many ends the loop early. The count then stays below
        // that of the node, which is the error below: [1, 2, 3, 4] where 3 are wanted stops at 3
        // of 4.
        if (index >= most)
            break;
        numbers[index] = ReadReal(element);
        ++count;
    }
    if (node.Count != count || count < least)
        Fail(node, fmt::format("{} numbers are expected",
                               least == most ? fmt::format("{}", most) : fmt::format("{} or {}", least, most)));
}

void FieldReader::ReadVector(const FieldType& type, void* value, const JsonNode& node)
{
    double numbers[4];
    std::size_t count = 0;
    // For vectors Size is the number of components, not of bytes, and it may not exceed the four
    // that `numbers` has room for.
    ReadNumbers(node, type.Size, type.Size, numbers, count);
    // Whole components are checked before the cast to int, which is undefined for what does not
    // fit. NaN differs from its own trunc and so is refused as well.
    for (std::size_t i = 0; i < type.Size; ++i)
        if (type.Kind == FieldKind::Vector)
            static_cast<float*>(value)[i] = static_cast<float>(numbers[i]);
        else if (numbers[i] != std::trunc(numbers[i]) || std::abs(numbers[i]) > std::numeric_limits<int>::max())
            Fail(node, fmt::format("{} is no whole number that fits", numbers[i]));
        else
            static_cast<int*>(value)[i] = static_cast<int>(numbers[i]);
}

void FieldReader::ReadRotation(void* value, const JsonNode& node)
{
    double n[4];
    std::size_t count = 0;
    ReadNumbers(node, 3, 4, n, count);
    // Three numbers are Euler angles, four a quaternion. The file has w last while the constructor
    // of glm::quat takes it first: [0, 0, 0, 1] becomes quat(1, 0, 0, 0), which is no rotation.
    if (count == 3)
        Put(value, Transform::FromEulerAngles(glm::vec3(n[0], n[1], n[2])));
    else
        Put(value, glm::quat(static_cast<float>(n[3]), static_cast<float>(n[0]), static_cast<float>(n[1]),
                             static_cast<float>(n[2])));
}

void FieldReader::ReadColor(void* value, const JsonNode& node)
{
    if (node.IsText())
    {
        const auto color = Color::FromHex(node.Text);
        if (!color)
            Fail(node, fmt::format("{} is no colour such as \"#FFD070\" or \"#FFD07080\"", Quoted(node)));
        return Put(value, *color);
    }
    // Tested here so that a bare number gets a message about colours instead of one about how many
    // numbers are expected.
    if (!node.IsList() && !node.IsObject())
        Fail(node, fmt::format("{} is no colour such as \"#FFD070\"", Quoted(node)));
    // The fourth number stays 1 when only three are given, so [1, 0.5, 0] is opaque.
    double n[4] = {1, 1, 1, 1};
    std::size_t count = 0;
    ReadNumbers(node, 3, 4, n, count);
    Put(value,
        Color{static_cast<float>(n[0]), static_cast<float>(n[1]), static_cast<float>(n[2]), static_cast<float>(n[3])});
}

void FieldReader::ReadCarried(void* value, const JsonNode& node)
{
    Value& carried = *static_cast<Value*>(value);
    // A Value declares no type of its own, so the kind of the JSON node decides what it will hold.
    switch (node.Is)
    {
    case JsonNode::Kind::Null:
        carried = {};
        break;
    case JsonNode::Kind::Bool:
        carried = node.Bool;
        break;
    case JsonNode::Kind::Integer:
        carried = node.Integer;
        break;
    case JsonNode::Kind::Real:
        carried = node.Real;
        break;
    case JsonNode::Kind::Text:
        carried = std::string(node.Text);
        break;
    case JsonNode::Kind::Object:
        // Only an object with this single member is a reference; what the name means is up to the
        // derived class. With further members it is tried as a place.
        if (const JsonNode* asset = node.Find("$asset"); asset && node.Count == 1)
        {
            Ref<Object> object;
            ReadReference(FieldTypeOf<Ref<Object>>(), &object, *asset);
            carried = object;
            break;
        }
        // The member "x" marks a place, and ReadVector then insists on all three numbers. A list
        // is not taken as a place here.
        if (node.Find("x"))
        {
            glm::vec3 place;
            ReadVector(FieldTypeOf<glm::vec3>(), &place, node);
            carried = place;
            break;
        }
        [[fallthrough]];
    default:
        Fail(node, fmt::format("{} is no number, text, true, false, place or {{\"$asset\": name}}", Quoted(node)));
    }
}

void FieldReader::ReadPointer(const FieldType& type, void* pointer, const JsonNode& node)
{
    if (node.Is == JsonNode::Kind::Null)
        return type.Hold(pointer, nullptr);
    Expect(node, JsonNode::Kind::Object, "object with fields");

    const ClassDescription* wanted = nullptr;
    if (const JsonNode* name = node.Find("$type"))
    {
        // The class is found before the pointer is touched, so an unknown name leaves what it
        // holds as it was.
        wanted = _types.Find(name->Text);
        if (!wanted)
            Fail(*name, fmt::format("there is no class {}", Quoted(*name)));
    }

    // What is there already is filled in place.
    const std::type_info* heldType = nullptr;
    // Without a "$type" the held object keeps its class, even a derived one. With a different
    // "$type" a new object takes its place.
    if (void* held = type.Held(pointer, heldType); held && (!wanted || *wanted->Type == *heldType))
    {
        // The held object may be of a class derived from the declared one, whose description has
        // to come from the registry.
        const ClassDescription* own = *heldType == *type.Class().Type ? &type.Class() : _types.Find(*heldType);
        if (!own)
            Fail(node, fmt::format("{} is not registered", _types.NameOf(*heldType)));
        ReadFields(*own, held, node);
        return CallAfterRead(*own, held, node);
    }

    if (!wanted)
        wanted = &type.Class();
    // An abstract class cannot be created, so the file has to say which derived class it means.
    if (!wanted->Create)
        Fail(node, fmt::format("a \"$type\" is needed: which {}?", _types.NameOf(*wanted->Type)));
    void* base = nullptr;
    void* made = wanted->Create();
    // The pointer may only hold what derives from its declared class. Until then nothing owns the
    // new object, so it is deleted here before Fail throws.
    if (!CastTo(type, *wanted, made, base))
    {
        wanted->Delete(made);
        Fail(node, fmt::format("{} is no {}", _types.NameOf(*wanted->Type), _types.NameOf(*type.Class().Type)));
    }
    // Held before its fields are read, so that an error in them does not leave the object without
    // an owner. The pointer gets the base, but the fields are read through `made`, since their
    // offsets count from the whole object.
    type.Hold(pointer, base);
    ReadFields(*wanted, made, node);
    CallAfterRead(*wanted, made, node);
}

// --- Lists and maps ---

bool FieldReader::IsDropped(const FieldType& type, const JsonNode& node) const
{
    // Only elements behind pointers can name a class. One without "$type" is not dropped but read
    // as usual.
    if (!_dropUnknownElements || type.Kind != FieldKind::Pointer)
        return false;
    const JsonNode* name = node.Find("$type");
    return name && !_types.Find(name->Text);
}

void FieldReader::ReadElements(const FieldType& type, void* all, const JsonNode& node, bool replace)
{
    // Otherwise new elements are appended: a list of 2 and a text with 3 give 5. An array has a
    // fixed size and is not cleared, so null leaves it as it is.
    if (type.Kind == FieldKind::List && (replace || _replacesLists || node.Is == JsonNode::Kind::Null))
        type.Clear(all);
    if (node.Is == JsonNode::Kind::Null)
        return;
    Expect(node, JsonNode::Kind::List, "list");

    std::size_t index = 0;
    if (type.Kind == FieldKind::Array)
    {
        // Fewer elements than there is room for are fine; the remaining ones keep their values.
        if (node.Count > type.Count(all))
            Fail(node, fmt::format("there is room for {} elements only", type.Count(all)));
        const JsonNode* next = node.First;
        type.Each(all,
                  [&](const void*, void* element)
                  {
                      // Once the text has no more elements, the rest of the array is passed over.
                      if (!next)
                          return;
                      const Step step(*this, {}, index++);
                      Read(*type.Element, element, *next, replace);
                      next = next->Next;
                  });
        return;
    }
    for (const JsonNode& element : node)
    {
        // Dropped elements are counted as well, so the index in a message is the position in the
        // file.
        const Step step(*this, {}, index++);
        if (!IsDropped(*type.Element, element))
            ReadNew(type, all, nullptr, element, replace);
    }
}

void FieldReader::ReadMap(const FieldType& type, void* all, const JsonNode& node, bool replace)
{
    // Without this, entries are added to those already there. Null empties the map in any case.
    if (replace || _replacesLists || node.Is == JsonNode::Kind::Null)
        type.Clear(all);
    if (node.Is == JsonNode::Kind::Null)
        return;
    Expect(node, JsonNode::Kind::Object, "object with entries");
    for (const JsonNode& member : node)
    {
        const Step step(*this, member.Name);
        // The key has to exist as a value of its own type before the entry can be added. The step
        // is already on the path, so a bad key is reported under its name too.
        type.Key->WithNew(
            [&](void* key)
            {
                ReadKey(*type.Key, key, member);
                ReadNew(type, all, key, member, replace);
            });
    }
}

void FieldReader::ReadKey(const FieldType& type, void* key, const JsonNode& member)
{
    // Names in JSON are text, but keys may be numbers. A node is made up from the name, so that
    // Read can check and store the key like any other value.
    JsonNode text;
    text.Is = JsonNode::Kind::Text;
    text.Text = member.Name;
    // Lets an error in the key point to the member in the file.
    text.Offset = member.Offset;

    const char* begin = member.Name.data();
    const char* end = begin + member.Name.size();
    const FieldKind kind = type.Kind;
    if (kind == FieldKind::Integer || kind == FieldKind::Enum)
    {
        std::int64_t number = 0;
        // The whole name has to be a number: "7" becomes the integer 7, while "7a" stays text. For
        // an enum, text is then looked up among its names; for an integer it is an error.
        if (const auto [stop, error] = std::from_chars(begin, end, number); error == std::errc() && stop == end)
        {
            text.Is = JsonNode::Kind::Integer;
            text.Integer = number;
        }
    }
    else if (kind == FieldKind::Real)
    {
        double number = 0;
        if (const auto [stop, error] = std::from_chars(begin, end, number); error == std::errc() && stop == end)
        {
            text.Is = JsonNode::Kind::Real;
            text.Real = number;
        }
    }
    // The usual ranges hold for keys too: "300" is refused where the key has only one byte.
    Read(type, key, text);
}

} // namespace engine
