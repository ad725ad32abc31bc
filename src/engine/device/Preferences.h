#pragma once

#include "engine/base/Value.h"

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

namespace engine
{

/// Small settings of the player, by name. Written to the device on request, at a pause and at the end.
class Preferences
{
public:
    static Preferences& Get();

    std::int32_t GetInt(std::string_view key, std::int32_t otherwise = 0);
    void SetInt(std::string_view key, std::int32_t value) { Set(key, value); }
    /// A whole number reads as a real one too.
    double GetReal(std::string_view key, double otherwise = 0);
    void SetReal(std::string_view key, double value) { Set(key, value); }
    std::string GetText(std::string_view key, std::string_view otherwise = {});
    void SetText(std::string_view key, std::string value) { Set(key, std::move(value)); }

    /// Does nothing when nothing has changed. A failure is logged and tried again the next time.
    void Save();

private:
    const Value& Find(std::string_view key);
    void Set(std::string_view key, Value value);
    void Load();

    std::map<std::string, Value, std::less<>> _all;
    bool _loaded = false;
    bool _changed = false;
};

} // namespace engine
