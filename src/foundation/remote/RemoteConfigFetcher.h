#pragma once

#include "engine/base/Delegate.h"
#include "foundation/remote/IRemoteConfigService.h"
#include "foundation/remote/RemoteConfigValue.h"

#include <memory>

namespace vexa
{

/// Values that can be changed for all players without a new version. They are fetched once, when the game starts:
///
///     RemoteConfigFetcher::GetValue("banners_enabled", {this, &BannerManager::OnBannersEnabled});
class RemoteConfigFetcher
{
public:
    using Callback = engine::Delegate<const RemoteConfigValue&>;

    /// Without one every fetch fails.
    static void SetService(std::unique_ptr<IRemoteConfigService> service);

    static void Fetch();
    /// Answers at once and gives true when the fetch has ended, well or not; else answers when it ends. A value that
    /// nobody knows is empty. What the callback throws is logged.
    static bool GetValue(std::string id, Callback callback);

private:
    static void OnFetchComplete(bool success);
};

} // namespace vexa
