#pragma once

#include <chrono>
#include <functional>
#include <string>

namespace vexa
{

/// Where remote values come from. A phone's build plugs in its own with RemoteConfigFetcher::SetService.
class IRemoteConfigService
{
public:
    virtual ~IRemoteConfigService() = default;
    /// Gets values that are no older than `cacheExpiry`. `onDone` may be called on any thread and says whether they
    /// came.
    virtual void Fetch(std::chrono::seconds cacheExpiry, std::function<void(bool)> onDone) = 0;
    /// What was fetched holds from now on.
    virtual void Activate() = 0;
    /// The value that holds now, else the default one, else nothing.
    virtual std::string Value(const std::string& key) const = 0;
};

} // namespace vexa
