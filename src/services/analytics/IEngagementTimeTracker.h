#pragma once

#include <cstdint>
#include <optional>

namespace vexa
{

/// Knows how long the player has had the game open, all runs together.
class IEngagementTimeTracker
{
public:
    virtual ~IEngagementTimeTracker() = default;
    virtual bool IsUserEligibleForTracking() const = 0;
    /// Seconds; none for a player who is not tracked.
    virtual std::optional<std::int64_t> TotalUserEngagement() const = 0;
};

} // namespace vexa
