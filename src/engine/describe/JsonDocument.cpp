/*
 * Parses JSON text into a tree of JsonNodes that lives in the document's own memory. The nlohmann
 * parser pulls characters through CountingIterator, which reports its position to Builder, and
 * calls Builder for each value, so that a node can store where it was read. Builder links the
 * nodes with a stack of open containers. Fail turns a node's offset back into a line number and
 * throws.
 */
#include "engine/describe/JsonDocument.h"

#include <algorithm>
#include <cstring>
#include <fmt/format.h>
#include <iterator>
#include <limits>
#include <nlohmann/json.hpp>
#include <unordered_set>
#include <vector>

namespace engine
{
namespace
{

/// Counts what the parser has read, so that every value knows its place.
struct CountingIterator
{
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* At;
    // Points at the builder's `Read`, which the parser's copies of the iterator share, so
    // whichever copy moves reports the position.
    const char** Read;

    reference operator*() const { return *At; }
    CountingIterator& operator++()
    {
        *Read = ++At;
        return *this;
    }
    CountingIterator operator++(int)
    {
        CountingIterator before = *this;
        ++*this;
        return before;
    }
    bool operator==(const CountingIterator& other) const { return At == other.At; }
    bool operator!=(const CountingIterator& other) const { return At != other.At; }
};

} // namespace

// Runs to the end on purpose: of members with the same name the last one wins. Null for a node
// that is no object.
const JsonNode* JsonNode::Find(std::string_view name) const
{
    const JsonNode* found = nullptr;
    if (Is == Kind::Object)
        for (const JsonNode& member : *this)
            if (member.Name == name)
                found = &member;
    return found;
}

struct JsonDocument::Builder : nlohmann::json_sax<nlohmann::json>
{
    struct Open
    {
        JsonNode* Node;
        // Null while the container is still empty.
        JsonNode* Last;
    };

    Builder(JsonDocument& document, bool strict) : Document(document), Strict(strict) {}

    // The parser's string does not outlast the callback, so the characters are copied into the
    // document's memory, without a final zero. The view is good as long as the document.
    std::string_view Keep(const std::string& text)
    {
        if (text.empty())
            return {};
        char* kept = static_cast<char*>(Document._memory.allocate(text.size(), 1));
        std::memcpy(kept, text.data(), text.size());
        return {kept, text.size()};
    }

    JsonNode& Add(JsonNode::Kind kind)
    {
        auto* node = new (Document._memory.allocate(sizeof(JsonNode), alignof(JsonNode))) JsonNode();
        node->Is = kind;
        // The position just past the value, or one further for a number, whose end shows only at
        // the next character. It fits, as the constructor refuses longer texts.
        node->Offset = static_cast<std::uint32_t>(Read - Document._text.data());
        // A name serves one value; clearing it leaves list elements nameless.
        node->Name = std::exchange(Name, {});
        if (Stack.empty())
            Document._root = node;
        else
        {
            // Children form a chain: in [1, 2] the 1 becomes `First` of the list and the 2 becomes
            // `Next` of the 1.
            Open& open = Stack.back();
            (open.Last ? open.Last->Next : open.Node->First) = node;
            open.Last = node;
            ++open.Node->Count;
        }
        return *node;
    }

    bool Begin(JsonNode::Kind kind)
    {
        JsonNode& node = Add(kind);
        Stack.push_back({&node, nullptr});
        return true;
    }

    bool End()
    {
        const JsonNode& node = *Stack.back().Node;
        // `node` lies in the document's memory and not on the stack, so it outlives the pop.
        Stack.pop_back();
        if (Strict && node.IsObject() && node.Count > 1)
        {
            std::unordered_set<std::string_view> names;
            for (const JsonNode& member : node)
                if (!names.insert(member.Name).second)
                    Document.Fail(member, "", fmt::format("\"{}\" is given twice", member.Name));
        }
        return true;
    }

    bool null() override { return Add(JsonNode::Kind::Null), true; }
    bool boolean(bool value) override { return Add(JsonNode::Kind::Bool).Bool = value, true; }
    bool number_integer(std::int64_t value) override { return Add(JsonNode::Kind::Integer).Integer = value, true; }
    bool number_unsigned(std::uint64_t value) override
    {
        // Unsigned is kept for what a signed number cannot hold: 9223372036854775807 is still an
        // Integer, one more is Unsigned.
        if (value <= static_cast<std::uint64_t>(std::numeric_limits<std::int64_t>::max()))
            return number_integer(static_cast<std::int64_t>(value));
        return Add(JsonNode::Kind::Unsigned).Unsigned = value, true;
    }
    bool number_float(double value, const std::string&) override
    {
        return Add(JsonNode::Kind::Real).Real = value, true;
    }
    bool string(std::string& value) override { return Add(JsonNode::Kind::Text).Text = Keep(value), true; }
    bool binary(binary_t&) override { return false; }
    bool start_object(std::size_t) override { return Begin(JsonNode::Kind::Object); }
    bool start_array(std::size_t) override { return Begin(JsonNode::Kind::List); }
    bool end_object() override { return End(); }
    bool end_array() override { return End(); }
    bool key(std::string& value) override { return Name = Keep(value), true; }

    bool parse_error(std::size_t, const std::string&, const nlohmann::json::exception& error) override
    {
        // "[json.exception.parse_error.101] parse error at line 2, column 3: syntax error while ...": the end will do.
        std::string_view what = error.what();
        what = what.substr(std::min(what.find("] ") + 2, what.size()));
        what = what.substr(std::min(what.find(": ") + 2, what.size()));
        // Stands in no tree; it just carries the position to Fail, which throws and so ends the
        // parse.
        JsonNode here;
        here.Offset = static_cast<std::uint32_t>(Read - Document._text.data());
        Document.Fail(here, "", fmt::format("this is no JSON: {}", what));
    }

    JsonDocument& Document;
    bool Strict;
    // Starts from `Document`, which therefore has to be declared above it.
    const char* Read = Document._text.data();
    std::string_view Name;
    std::vector<Open> Stack;
};

JsonDocument::JsonDocument(std::string text, std::string file, bool strict)
    : _text(std::move(text)), _file(std::move(file)), _memory(std::max<std::size_t>(_text.size() * 2, 256))
{
    // Offsets have 32 bits, so this comes before any node is made.
    if (_text.size() > std::numeric_limits<std::uint32_t>::max())
        throw JsonError(fmt::format("{}: the text is too long", _file));
    Builder builder(*this, strict);
    const CountingIterator begin{_text.data(), &builder.Read};
    const CountingIterator end{_text.data() + _text.size(), &builder.Read};
    // The result is not needed, since a syntax error throws out of parse_error.
    nlohmann::json::sax_parse(begin, end, &builder);
}

void JsonDocument::Fail(const JsonNode& node, std::string_view place, std::string_view problem) const
{
    std::string line;
    if (!_file.empty())
    {
        const auto end = _text.begin() + std::max<std::ptrdiff_t>(std::ptrdiff_t{node.Offset} - 1, 0);
        line = fmt::format("{}:{}: ", _file, 1 + std::count(_text.begin(), end, '\n'));
    }
    if (!place.empty())
        line += fmt::format("{}: ", place);
    line += problem;
    // Names from the text may contain line breaks, but the message has to be one line.
    std::ranges::replace_if(
        line, [](char c) { return c == '\n' || c == '\r'; }, ' ');
    throw JsonError(line);
}

} // namespace engine
