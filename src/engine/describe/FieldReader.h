#pragma once

#include "engine/describe/JsonDocument.h"
#include "engine/describe/TypeRegistry.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// Puts the values of a JSON text into described fields. What is the same for saves and for content is here; what a
/// reference means is up to the derived class.
class FieldReader
{
public:
    FieldReader(const JsonDocument& document, const TypeRegistry& types) : _types(types), _document(document) {}
    virtual ~FieldReader() = default;

    /// Reads the members of `node` that the class describes. `object` is where the whole object starts.
    void ReadFields(const ClassDescription& type, void* object, const JsonNode& node);
    /// Reads one of them.
    void ReadMember(const ClassDescription& type, void* object, const JsonNode& member);
    void Read(const FieldType& type, void* value, const JsonNode& node, bool replace = false);
    /// Calls what the class wants called when its fields are there.
    void CallAfterRead(const ClassDescription& type, void* object, const JsonNode& node);

    [[noreturn]] void Fail(const JsonNode& node, std::string_view problem) const;

    const JsonDocument& Document() const { return _document; }

protected:
    /// Names the part of the file that is being read, for messages.
    class Step
    {
    public:
        Step(FieldReader& reader, std::string_view name, std::size_t index = NoIndex);
        ~Step() { _reader._path.pop_back(); }
        Step(const Step&) = delete;
        Step& operator=(const Step&) = delete;

    private:
        FieldReader& _reader;
    };

    /// What goes wrong in the work is wrong with this part of the file.
    void Attempt(const JsonNode& node, FunctionRef<void()> work) const;

    /// What the path of fields starts from, for messages.
    virtual std::string Where() const { return {}; }
    virtual void ReadReference(const FieldType& type, void* reference, const JsonNode& node) = 0;
    /// A member that the class does not describe. By default an error.
    virtual void ReadUnknown(const ClassDescription& type, void* object, const JsonNode& member);
    /// A person wrote this: the values of enums have names.
    bool _writtenByHand = false;
    /// Lists and maps are replaced even where the class does not ask for it.
    bool _replacesLists = false;
    bool _dropUnknownElements = false;

    const TypeRegistry& _types;

private:
    static constexpr std::size_t NoIndex = SIZE_MAX;
    struct PathStep
    {
        std::string_view Name;
        std::size_t Index;
    };

    const JsonNode& Expect(const JsonNode& node, JsonNode::Kind kind, const char* what);
    std::int64_t ReadInteger(const JsonNode& node, const FieldType& type);
    double ReadReal(const JsonNode& node);
    std::int64_t ReadEnum(const FieldType& type, const JsonNode& node);
    void ReadNumbers(const JsonNode& node, std::size_t least, std::size_t most, double* numbers, std::size_t& count);
    void ReadVector(const FieldType& type, void* value, const JsonNode& node);
    void ReadRotation(void* value, const JsonNode& node);
    void ReadColor(void* value, const JsonNode& node);
    void ReadCarried(void* value, const JsonNode& node);
    /// Adds an element, which may have a key.
    void ReadNew(const FieldType& type, void* all, const void* key, const JsonNode& node, bool replace);
    void ReadOptional(const FieldType& type, void* value, const JsonNode& node, bool replace);
    void ReadPointer(const FieldType& type, void* pointer, const JsonNode& node);
    void ReadElements(const FieldType& type, void* all, const JsonNode& node, bool replace);
    void ReadMap(const FieldType& type, void* all, const JsonNode& node, bool replace);
    void ReadKey(const FieldType& type, void* key, const JsonNode& member);
    bool IsDropped(const FieldType& type, const JsonNode& node) const;

    const JsonDocument& _document;
    std::vector<PathStep> _path;
};

/// Is the class the declared one of a pointer or reference, or derived from it? Any thread.
bool IsA(const FieldType& declared, const ClassDescription& type);
/// Converts an object to the base that a pointer or reference declares; false when it does not derive from it. Any
/// thread.
bool CastTo(const FieldType& declared, const ClassDescription& type, void* object, void*& base);

/// Writes a number into a field of any width.
void StoreInteger(const FieldType& type, void* value, std::int64_t number);
std::int64_t LoadInteger(const FieldType& type, const void* value);

} // namespace engine
