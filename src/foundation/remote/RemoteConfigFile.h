#pragma once

#include "foundation/remote/IRemoteConfigService.h"

#include <filesystem>
#include <map>

namespace vexa
{

/// Remote values from a file beside the game, for as long as there is no server: a JSON object of keys and values.
class RemoteConfigFile : public IRemoteConfigService
{
public:
    explicit RemoteConfigFile(std::filesystem::path file) : _file(std::move(file)) {}

    /// Answers in the next frame, as a server would not answer sooner. Fails when there is no such file.
    void Fetch(std::chrono::seconds cacheExpiry, std::function<void(bool)> onDone) override;
    void Activate() override { _active = _fetched; }
    std::string Value(const std::string& key) const override;

private:
    using Values = std::map<std::string, std::string>;

    std::filesystem::path _file;
    Values _fetched;
    Values _active;
};

} // namespace vexa
