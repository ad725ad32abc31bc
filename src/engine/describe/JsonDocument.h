#pragma once

#include <cstdint>
#include <memory_resource>
#include <stdexcept>
#include <string>
#include <string_view>

namespace engine
{

/// What is wrong with a JSON text, in one line that says where.
class JsonError : public std::runtime_error
{
public:
    using std::runtime_error::runtime_error;
};

/// A value in a JSON text. Members and elements stay in their order.
struct JsonNode
{
    enum class Kind : std::uint8_t
    {
        Null,
        Bool,
        Integer,
        Unsigned, ///< Only what is too large for Integer.
        Real,
        Text,
        List,
        Object
    };

    Kind Is = Kind::Null;
    /// Where the value, or its opening bracket, ends in the text.
    std::uint32_t Offset = 0;
    std::uint32_t Count = 0;
    union
    {
        bool Bool;
        std::int64_t Integer = 0;
        std::uint64_t Unsigned;
        double Real;
    };
    std::string_view Name;
    std::string_view Text;
    const JsonNode* First = nullptr;
    const JsonNode* Next = nullptr;

    /// The member of this name, or null.
    const JsonNode* Find(std::string_view name) const;
    bool IsText() const { return Is == Kind::Text; }
    bool IsList() const { return Is == Kind::List; }
    bool IsObject() const { return Is == Kind::Object; }
    bool IsNumber() const { return Is >= Kind::Integer && Is <= Kind::Real; }

    struct Iterator
    {
        const JsonNode* At;
        const JsonNode& operator*() const { return *At; }
        Iterator& operator++() { return At = At->Next, *this; }
        bool operator==(const Iterator&) const = default;
    };
    /// Members or elements.
    Iterator begin() const { return {First}; }
    Iterator end() const { return {nullptr}; }
};

/// A parsed JSON text, which it keeps to tell lines. Nesting costs no stack, however deep.
class JsonDocument
{
public:
    /// `file` is named in messages and may be empty. Throws JsonError when the text is no JSON; `strict` also when an
    /// object names a member twice.
    JsonDocument(std::string text, std::string file, bool strict);
    JsonDocument(const JsonDocument&) = delete;
    JsonDocument& operator=(const JsonDocument&) = delete;

    const JsonNode& Root() const { return *_root; }
    const std::string& File() const { return _file; }

    /// Throws: "file:line: place: problem". Without a file only the place is told.
    [[noreturn]] void Fail(const JsonNode& node, std::string_view place, std::string_view problem) const;

private:
    struct Builder;

    std::string _text;
    std::string _file;
    std::pmr::monotonic_buffer_resource _memory;
    const JsonNode* _root = nullptr;
};

} // namespace engine
