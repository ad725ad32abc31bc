#pragma once

#include "engine/base/Log.h"
#include "engine/describe/Json.h"

#include <cstdint>
#include <optional>
#include <string>

namespace vexa
{

/// The answer to one question to the remote configuration: a text, and what can be read from it.
class RemoteConfigValue
{
public:
    explicit RemoteConfigValue(std::string text) : _stringValue(std::move(text)) {}

    bool HasValue() const { return !_stringValue.empty(); }
    const std::string& StringValue() const { return _stringValue; }

    // These throw when the text is no such value.

    /// 1, true, t, yes, y, on; 0, false, f, no, n, off and nothing at all.
    bool BooleanValue() const;
    /// Numbers as people write them: "1,000", "(5)" for -5, "3-", "1e3".
    std::int32_t IntValue() const;
    float FloatValue() const;

    /// Reads the text as a described class, as save files hold it. None when it does not fit; the log says why.
    template <class T>
    std::optional<T> TryGetTypedValue() const
    {
        try
        {
            std::optional<T> value(std::in_place);
            engine::FromJson(_stringValue, *value);
            return value;
        }
        catch (const std::exception&)
        {
            LogFailure(typeid(T));
            return std::nullopt;
        }
    }

private:
    double Number() const;
    /// Inside a catch block.
    void LogFailure(const std::type_info& type) const;

    std::string _stringValue;
};

} // namespace vexa
