#include "engine/device/Preferences.h"

#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/describe/Json.h"
#include "engine/device/Device.h"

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

void Preferences::Load()
{
    if (std::exchange(_loaded, true))
        return;
    std::filesystem::path file;
    std::optional<std::string> text;
    const bool worked = Guard([&] { return "Reading " + file.string(); },
                              [&]
                              {
                                  file = File();
                                  text = ReadFile(file);
                                  if (text)
                                      FromJson(*text, _all);
                              });
    if (worked || !text)
        return;
    // The next save would write over what somebody may still mend.
    std::error_code ignored;
    std::filesystem::rename(file, file.string() + ".bkp", ignored);
}

const Value& Preferences::Find(std::string_view key)
{
    Load();
    static const Value none;
    const auto found = _all.find(key);
    return found == _all.end() ? none : found->second;
}

std::int32_t Preferences::GetInt(std::string_view key, std::int32_t otherwise)
{
    return static_cast<std::int32_t>(Find(key).AsInt().value_or(otherwise));
}

double Preferences::GetReal(std::string_view key, double otherwise)
{
    return Find(key).AsReal().value_or(otherwise);
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise)
{
    return Find(key).AsText().value_or(std::string(otherwise));
}

void Preferences::Set(std::string_view key, Value value)
{
    if (Find(key) == value)
        return;
    _all.insert_or_assign(std::string(key), std::move(value));
    _changed = true;
}

void Preferences::Save()
{
    if (_changed)
        _changed =
            !Guard("Writing the preferences", [&] { WriteFileSafely(File(), ToJson(_all, {.Indented = true})); });
}

} // namespace engine
