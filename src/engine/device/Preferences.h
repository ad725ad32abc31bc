#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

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

    bool Has(std::string_view key) { return All().contains(key); }
    void Remove(std::string_view key);

    /// Does nothing when nothing has changed. A failure is logged and tried again the next time.
    void Save();

private:
    using Setting = std::variant<std::int32_t, double, std::string>;
    using Settings = std::map<std::string, Setting, std::less<>>;

    Settings& All();
    template <class T>
    const T* Find(std::string_view key);
    void Set(std::string_view key, Setting value);

    Settings _all;
    bool _loaded = false;
    bool _changed = false;
};

} // namespace engine
