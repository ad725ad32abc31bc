#include "engine/device/Preferences.h"

#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"

#include <nlohmann/json.hpp>

namespace engine
{
namespace
{

std::filesystem::path File()
{
    return Device::Get().DataFolder() / "preferences.json";
}

} // namespace

Preferences& Preferences::Get()
{
    return Context::Get<Preferences>();
}

Preferences::Settings& Preferences::All()
{
    if (std::exchange(_loaded, true))
        return _all;
    Guard("Reading the preferences",
          [&]
          {
              const auto text = ReadFile(File());
              const nlohmann::json file = nlohmann::json::parse(text.value_or("{}"));
              for (const auto& [key, value] : file.items())
                  if (value.is_number_integer())
                      _all[key] = value.get<std::int32_t>();
                  else if (value.is_number())
                      _all[key] = value.get<double>();
                  else if (value.is_string())
                      _all[key] = value.get<std::string>();
          });
    return _all;
}

template <class T>
const T* Preferences::Find(std::string_view key)
{
    const auto found = All().find(key);
    return found == _all.end() ? nullptr : std::get_if<T>(&found->second);
}

std::int32_t Preferences::GetInt(std::string_view key, std::int32_t otherwise)
{
    const auto* value = Find<std::int32_t>(key);
    return value ? *value : otherwise;
}

double Preferences::GetReal(std::string_view key, double otherwise)
{
    const auto* value = Find<double>(key);
    const auto* whole = Find<std::int32_t>(key);
    return value ? *value : whole ? *whole : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise)
{
    const auto* value = Find<std::string>(key);
    return value ? *value : std::string(otherwise);
}

void Preferences::Set(std::string_view key, Setting value)
{
    const auto [at, added] = All().try_emplace(std::string(key), value);
    _changed |= added || at->second != value;
    at->second = std::move(value);
}

void Preferences::Remove(std::string_view key)
{
    const auto found = All().find(key);
    if (found == _all.end())
        return;
    _all.erase(found);
    _changed = true;
}

void Preferences::Save()
{
    if (!_changed)
        return;
    _changed = !Guard("Writing the preferences",
                      [&]
                      {
                          nlohmann::json file = nlohmann::json::object();
                          for (const auto& [key, value] : _all)
                              std::visit([&](const auto& plain) { file[key] = plain; }, value);
                          WriteFileSafely(File(), file.dump(2));
                      });
}

} // namespace engine
