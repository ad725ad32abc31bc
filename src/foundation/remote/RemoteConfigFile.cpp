#include "foundation/remote/RemoteConfigFile.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

#include <nlohmann/json.hpp>

namespace vexa
{

void RemoteConfigFile::Fetch(std::chrono::seconds, std::function<void(bool)> onDone)
{
    const auto read = [&]
    {
        Values values;
        const nlohmann::json json = nlohmann::json::parse(engine::ReadFile(_file).value_or(""));
        for (const auto& [key, value] : json.items())
            values[key] = value.is_string() ? value.get<std::string>() : value.dump();
        _fetched = std::move(values);
    };
    const bool success = engine::Guard([&] { return _file.string(); }, read);
    engine::MainThread::Post([success, onDone = std::move(onDone)] { onDone(success); });
}

std::string RemoteConfigFile::Value(const std::string& key) const
{
    const auto at = _active.find(key);
    return at == _active.end() ? "" : at->second;
}

} // namespace vexa
