/*
 * Writes described objects as JSON text and reads them back. Writer walks a FieldType or
 * ClassDescription recursively and appends to one string; commas and indentation come from Open,
 * Separate and Close, which share `_depth` and `_first`. For reading, the text is parsed into a
 * JsonDocument, and SaveReader, a FieldReader with its own handling of references and unknown
 * members, fills the object in place. Assets go out as their names and are looked up in Content
 * again.
 */
#include "engine/describe/Json.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "engine/describe/FieldReader.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <fmt/format.h>
#include <glm/gtc/quaternion.hpp>

namespace engine
{
namespace
{

/// The length of the valid UTF-8 sequence at the start of the text, or 0.
std::size_t SequenceLength(std::string_view text)
{
    // Past the end this gives 0, which is no continuation byte, so a sequence cut off by the end
    // of the text fails the tests below.
    const auto byte = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
    const auto follows = [&](std::size_t i) { return (byte(i) & 0xC0) == 0x80; };
    const unsigned first = byte(0);
    if (first < 0x80)
        return 1;
    // C0 and C1 would start a two-byte form of a character that fits into one byte, so they end at
    // the 0 below.
    if (first >= 0xC2 && first <= 0xDF)
        return follows(1) ? 2 : 0;
    if ((first & 0xF0) == 0xE0)
    {
        // E0 80 80 would be a long form of a shorter character. After ED, a second byte from A0 up
        // gives D800 to DFFF, which are reserved for UTF-16 pairs.
        const bool tooShort = first == 0xE0 && byte(1) < 0xA0;
        const bool surrogate = first == 0xED && byte(1) >= 0xA0;
        return follows(1) && follows(2) && !tooShort && !surrogate ? 3 : 0;
    }
    if (first >= 0xF0 && first <= 0xF4)
    {
        // F0 80 would begin a character that fits into three bytes, and F4 90 the first one past
        // 10FFFF.
        const bool outside = (first == 0xF0 && byte(1) < 0x90) || (first == 0xF4 && byte(1) >= 0x90);
        return follows(1) && follows(2) && follows(3) && !outside ? 4 : 0;
    }
    return 0;
}

// One writer makes one text: Write and Fields append, Take moves the result out. The settings are
// kept by reference and must outlive it.
class Writer
{
public:
    explicit Writer(const JsonSettings& settings) : _settings(settings), _types(TypeRegistry::Get())
    {
        _text.reserve(256);
    }

    std::string Take() { return std::move(_text); }

    void Fields(const ClassDescription& type, const void* object, bool withType = false)
    {
        Open('{');
        if (withType)
        {
            Name("$type");
            Text(type.Tag.empty() ? _types.NameOf(*type.Type) : type.Tag);
        }
        for (const FieldDescription& field : type.Fields)
            field.Visit(const_cast<void*>(object), false,
                        [&](void* value)
                        {
                            // Decided before Name is called, since Name already writes the comma.
                            if (!IsLeftOut(field, value))
                            {
                                Name(field.Name);
                                Write(*field.Type, value, field.TypeAlways);
                            }
                        });
        Close('}');
    }

    // `typeAlways` is handed down through lists, maps, optionals and stored forms until it reaches
    // a record or a pointer, where it forces a "$type".
    void Write(const FieldType& type, const void* value, bool typeAlways = false)
    {
        switch (type.Kind)
        {
        case FieldKind::Bool:
            _text += *static_cast<const bool*>(value) ? "true" : "false";
            break;
        case FieldKind::Integer:
        case FieldKind::Enum:
            Integer(type, value);
            break;
        case FieldKind::Real:
            // A float goes through its own overload, so that 0.1f comes out as 0.1 and not with
            // the extra digits it shows as a double.
            type.Size == sizeof(float) ? Real(*static_cast<const float*>(value))
                                       : Real(*static_cast<const double*>(value));
            break;
        case FieldKind::Text:
            Text(*static_cast<const std::string*>(value));
            break;
        case FieldKind::Vector:
            Members("xyzw", static_cast<const float*>(value), type.Size);
            break;
        case FieldKind::IntVector:
            Members("xyzw", static_cast<const int*>(value), type.Size);
            break;
        case FieldKind::Rotation:
        {
            // Picked by name, because glm can be set up to keep w first in memory.
            const auto& q = *static_cast<const glm::quat*>(value);
            Members("xyzw", std::array{q.x, q.y, q.z, q.w}.data(), 4);
            break;
        }
        case FieldKind::Color:
            // Members reads four numbers from `r` on, which relies on r, g, b and a lying next to
            // each other in that order.
            Members("rgba", &static_cast<const Color*>(value)->r, 4);
            break;
        case FieldKind::Carried:
            Carried(*static_cast<const Value*>(value));
            break;
        case FieldKind::Reference:
            Reference(type.GetObject(value));
            break;
        case FieldKind::Record:
            Fields(type.Class(), value, typeAlways);
            break;
        case FieldKind::Pointer:
            Pointer(type, value, typeAlways);
            break;
        case FieldKind::List:
        case FieldKind::Array:
            Open('[');
            type.Each(const_cast<void*>(value),
                      [&](const void*, void* element)
                      {
                          Separate();
                          Write(*type.Element, element, typeAlways);
                      });
            Close(']');
            break;
        case FieldKind::Map:
            Open('{');
            type.Each(const_cast<void*>(value),
                      [&](const void* key, void* element)
                      {
                          Key(*type.Key, key);
                          Write(*type.Element, element, typeAlways);
                      });
            Close('}');
            break;
        case FieldKind::Optional:
            // After the null, the shared code below visits nothing. An optional that holds a value
            // is written as that bare value.
            if (type.Count(value) == 0)
                _text += "null";
            [[fallthrough]];
        case FieldKind::StoredAs:
            type.Each(const_cast<void*>(value),
                      [&](const void*, void* held) { Write(*type.Element, held, typeAlways); });
            break;
        }
    }

private:
    // The rules in falling rank: a content-only field is not written; one marked OmittedAtDefault
    // goes when it is default or empty, whatever the settings say; the rest go at default if the
    // settings ask for it and WrittenAtDefault does not object. Under OmitDefaults alone an empty
    // text is therefore still written.
    bool IsLeftOut(const FieldDescription& field, const void* value) const
    {
        if (field.ContentOnly)
            return true;
        if (field.OmittedAtDefault)
            return IsDefault(*field.Type, value) || IsEmpty(*field.Type, value);
        return _settings.OmitDefaults && !field.WrittenAtDefault && IsDefault(*field.Type, value);
    }

    // Default means 0, false or none, not what the class itself starts the field with. Kinds
    // without a case here, such as text, vectors, lists and records, do not count as default.
    static bool IsDefault(const FieldType& type, const void* value)
    {
        const std::type_info* held = nullptr;
        switch (type.Kind)
        {
        case FieldKind::Bool:
            return !*static_cast<const bool*>(value);
        case FieldKind::Integer:
        case FieldKind::Enum:
            return LoadInteger(type, value) == 0;
        // -0.0 equals 0 and counts as default, while NaN does not and is written.
        case FieldKind::Real:
            return type.Size == sizeof(float) ? *static_cast<const float*>(value) == 0
                                              : *static_cast<const double*>(value) == 0;
        case FieldKind::Carried:
            return static_cast<const Value*>(value)->IsNone();
        case FieldKind::Reference:
            return !type.GetObject(value);
        case FieldKind::Pointer:
            return !type.Held(value, held);
        case FieldKind::Optional:
            return type.Count(value) == 0;
        default:
            return false;
        }
    }

    // Arrays are not asked, as their length is fixed. A stored-as field is judged by its stored
    // form, so a type stored as an empty text is empty.
    static bool IsEmpty(const FieldType& type, const void* value)
    {
        if (type.Kind == FieldKind::Text)
            return static_cast<const std::string*>(value)->empty();
        if (type.Kind == FieldKind::StoredAs)
        {
            bool empty = false;
            type.Each(const_cast<void*>(value), [&](const void*, void* held) { empty = IsEmpty(*type.Element, held); });
            return empty;
        }
        return (type.Kind == FieldKind::List || type.Kind == FieldKind::Map) && type.Count(value) == 0;
    }

    void Integer(const FieldType& type, const void* value)
    {
        const std::int64_t number = LoadInteger(type, value);
        // An unsigned value above the signed range sits in `number` as a negative one: -1 is
        // printed as 18446744073709551615.
        if (type.Signed)
            fmt::format_to(std::back_inserter(_text), "{}", number);
        else
            fmt::format_to(std::back_inserter(_text), "{}", static_cast<std::uint64_t>(number));
    }

    template <class T>
    void Real(T number)
    {
        // JSON has no numbers for infinity and NaN, so they become texts.
        if (std::isfinite(number))
        {
            // The shortest form that reads back as the same double takes at most 24 characters, as
            // in -2.2250738585072014e-308, so 32 are enough. to_chars writes no final zero; the
            // pointer it returns marks the end.
            char buffer[32];
            _text.append(buffer, std::to_chars(buffer, std::end(buffer), number).ptr);
        }
        else
            Text(std::isnan(number) ? "NaN" : number > 0 ? "Infinity" : "-Infinity");
    }

    template <class T>
    void Members(const char* names, const T* numbers, std::size_t count)
    {
        Open('{');
        for (std::size_t i = 0; i < count; ++i)
        {
            // One letter is the name of one component, so a count of 2 takes x and y out of
            // "xyzw".
            Name({names + i, 1});
            if constexpr (std::is_integral_v<T>)
                fmt::format_to(std::back_inserter(_text), "{}", numbers[i]);
            else
                Real(numbers[i]);
        }
        Close('}');
    }

    void Carried(const Value& value)
    {
        // The first form that the value answers to is the one written, so the order counts. An
        // object without an asset name ends as null, like an empty value.
        if (const auto flag = value.AsBool())
            _text += *flag ? "true" : "false";
        else if (const auto whole = value.AsInt())
            fmt::format_to(std::back_inserter(_text), "{}", *whole);
        else if (const auto real = value.AsReal())
            Real(*real);
        else if (const auto text = value.AsText())
            Text(*text);
        else if (const auto place = value.AsVector())
            Members("xyz", &place->x, 3);
        else if (const std::string name = NameOf(value.As<Object>()); !name.empty())
        {
            // A bare name could not be told from a text, so the asset is wrapped in an object.
            // Reference needs no such mark, because there the field's type says what the text is.
            Open('{');
            Name("$asset");
            Text(name);
            Close('}');
        }
        else
            _text += "null";
    }

    // Empty for null and for objects that are no assets, which the callers write as null.
    std::string NameOf(const Object* object) const
    {
        const auto* asset = dynamic_cast<const Asset*>(object);
        return asset ? asset->Name() : std::string();
    }

    // An object that is no named asset becomes null, so a link to it does not survive the text.
    void Reference(const Object* object)
    {
        const std::string name = NameOf(object);
        name.empty() ? void(_text += "null") : Text(name);
    }

    void Pointer(const FieldType& type, const void* pointer, bool typeAlways)
    {
        const std::type_info* own = nullptr;
        const void* held = type.Held(pointer, own);
        if (!held)
        {
            _text += "null";
            return;
        }
        const ClassDescription& declared = type.Class();
        // The fields are those of the record's real class, not of the declared one. "$type" is
        // added when the two differ, because the declared class alone would not tell a reader what
        // to create.
        Fields(DescriptionOf(*own, declared), held, typeAlways || *own != *declared.Type);
    }

    void Key(const FieldType& type, const void* key)
    {
        // A name is a text: whatever the key is written as goes between quotes.
        Separate();
        // Taken after Separate, so that it points at the key and not at a comma or line break. A
        // key of 5 is written as 5 and then gets its quotes; a text key already starts with one.
        const std::size_t start = _text.size();
        Write(type, key);
        if (_text[start] != '"')
        {
            _text.insert(start, 1, '"');
            _text += '"';
        }
        _text += _settings.Indented ? ": " : ":";
    }

    // --- Text ---

    void Text(std::string_view text)
    {
        _text += '"';
        // A round copies the run of characters that need no change in one go, then deals with the
        // one that stopped it.
        while (!text.empty())
        {
            const std::size_t plain = static_cast<std::size_t>(
                std::find_if(text.begin(), text.end(),
                             [](char c)
                             { return static_cast<unsigned char>(c) < 0x20 || c == '"' || c == '\\' || (c & 0x80); }) -
                text.begin());
            _text += text.substr(0, plain);
            text.remove_prefix(plain);
            if (text.empty())
                break;
            const char c = text[0];
            std::size_t length = SequenceLength(text);
            if (c == '"' || c == '\\')
                (_text += '\\') += c;
            else if (c == '\n')
                _text += "\\n";
            else if (c == '\t')
                _text += "\\t";
            else if (length == 1)
                fmt::format_to(std::back_inserter(_text), "\\u{:04x}", static_cast<int>(c));
            else if (length > 1)
                _text += text.substr(0, length);
            else
            {
                // Half a character, cut off somewhere: the text must stay readable.
                _text += "\xEF\xBF\xBD";
                // Moves on by one byte, or the loop would stand still. A three-byte character that
                // lost its last byte gives two replacements, one for each byte left.
                length = 1;
            }
            text.remove_prefix(length);
        }
        _text += '"';
    }

    void Name(std::string_view name)
    {
        Separate();
        Text(name);
        _text += _settings.Indented ? ": " : ":";
    }

    // `_first` lets the next Separate skip the comma and lets Close see that nothing was put in.
    void Open(char bracket)
    {
        _text += bracket;
        ++_depth;
        _first = true;
    }

    // Has to run exactly once before a member or element; Name and Key do it themselves, list
    // elements need the call.
    void Separate()
    {
        if (!_first)
            _text += ',';
        _first = false;
        Line();
    }

    void Close(char bracket)
    {
        // Lowered before Line, so that the closing bracket lines up with the line that holds the
        // opening one.
        --_depth;
        if (!_first)
            Line();
        // The closed container was itself an element of the one around it, so whatever follows
        // there needs a comma. An empty one closes on the same line, as {} or [].
        _first = false;
        _text += bracket;
    }

    void Line()
    {
        // Two spaces for each open bracket: at depth 2 a line starts with 4.
        if (_settings.Indented)
            _text.append(1, '\n').append(_depth * 2, ' ');
    }

    const JsonSettings& _settings;
    const TypeRegistry& _types;
    std::string _text;
    std::size_t _depth = 0;
    bool _first = true;
};

// Turns the settings into the switches of FieldReader and adds the lookup of assets by name. The
// settings are kept by reference and must outlive the reader.
class SaveReader final : public FieldReader
{
public:
    SaveReader(const JsonDocument& document, const JsonSettings& settings)
        : FieldReader(document, TypeRegistry::Get()), _settings(settings)
    {
        _dropUnknownElements = settings.DropUnknownElements;
        _replacesLists = settings.ReplaceLists;
        // ReadJson passes an empty file name and ReadJsonFile a real one, which tells the two
        // sources apart.
        _writtenByHand = !document.File().empty();
    }

private:
    void ReadReference(const FieldType& type, void* reference, const JsonNode& node) override
    {
        // What the game no longer has is none.
        Object* asset = nullptr;
        // Null, or anything else that is no text, leaves `asset` null and so clears the reference.
        if (node.IsText())
            Guard([&] { return fmt::format("The saved \"{}\"", node.Text); },
                  [&] { asset = Content::Get().Find(std::string(node.Text), type); });
        // An asset that exists but is of another class than the field takes ends as none too, not
        // as an error.
        if (!type.SetObject(reference, asset))
            type.SetObject(reference, nullptr);
    }

    void ReadUnknown(const ClassDescription& type, void* object, const JsonNode& member) override
    {
        // Without the setting the member is passed over silently, so a text with members that the
        // class has lost still loads.
        if (_settings.UnknownMembersFail)
            FieldReader::ReadUnknown(type, object, member);
    }

    const JsonSettings& _settings;
};

} // namespace

const ClassDescription& DescriptionOf(const std::type_info& own, const ClassDescription& declared)
{
    // The declared class is answered without asking the registry, so it need not be registered. A
    // derived one has to be, or this function throws.
    if (own == *declared.Type)
        return declared;
    const TypeRegistry& registry = TypeRegistry::Get();
    if (const ClassDescription* description = registry.Find(own))
        return *description;
    throw std::logic_error(fmt::format("{} is not registered", registry.NameOf(own)));
}

std::string WriteJson(const FieldType& type, const void* value, const JsonSettings& settings)
{
    Writer writer(settings);
    writer.Write(type, value);
    return writer.Take();
}

std::string WriteJson(const ClassDescription& type, const void* object, const JsonSettings& settings)
{
    Writer writer(settings);
    // No "$type" at the top, even for a derived class: whoever reads the text must bring an object
    // of the right class.
    writer.Fields(type, object);
    return writer.Take();
}

void ReadJson(std::string_view text, const FieldType& type, void* value, const JsonSettings& settings)
{
    // The document gets its own copy of the text. It is not strict, so a member given twice is
    // accepted, and without a file name its errors carry no line.
    const JsonDocument document(std::string(text), "", false);
    SaveReader(document, settings).Read(type, value, document.Root());
}

void ReadJson(std::string_view text, const ClassDescription& type, void* object, const JsonSettings& settings)
{
    const JsonDocument document(std::string(text), "", false);
    SaveReader reader(document, settings);
    reader.ReadFields(type, object, document.Root());
    // Has to follow ReadFields, since it is given the object with its members filled in.
    reader.CallAfterRead(type, object, document.Root());
}

void ReadJsonFile(const std::filesystem::path& file, const FieldType& type, void* value)
{
    auto text = ReadFile(file);
    if (!text)
        throw JsonError(file.string() + ": there is no such file");
    // Strict, so a name given twice in one object fails. The file name lets errors start with file
    // and line.
    const JsonDocument document(*std::move(text), file.string(), true);
    // The temporary settings live until the end of this statement, as does the reader that refers
    // to them. A named reader would be left with a dangling reference.
    SaveReader(document, {.UnknownMembersFail = true}).Read(type, value, document.Root());
}

} // namespace engine
