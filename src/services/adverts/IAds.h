#pragma once

#include "engine/base/Signal.h"

#include <string>

namespace vexa
{

enum class BannerPosition
{
    None,
    All,
    Top,
    Bottom,
    TopLeft,
    TopRight,
    BottomLeft,
    BottomRight,
    Center
};

enum class BannerSize
{
    Undefined,
    Small,
    Normal,
    Large,
    /// As high as suits the screen.
    Smart
};

/// The game's way to adverts. The signals come once a frame, on the main thread.
class IAds
{
public:
    virtual ~IAds() = default;

    virtual bool IsRewardedVideoReady() const = 0;
    /// The player does not want any.
    virtual bool IsRewardedVideoTurnedOff() const = 0;
    /// True when the video begins. OnRewardedVideoResultSignal then tells with the same id whether it was watched.
    virtual bool ShowRewardedVideoIfReady(const std::string& locationID) = 0;
    virtual bool IsRewardedVideoPlaying() const = 0;
    engine::Signal<bool> OnRewardedVideoAvailabilityChangeSignal;
    /// One video may end twice: its reward can arrive when everybody took it for broken off.
    engine::Signal<const std::string&, bool> OnRewardedVideoResultSignal;
    /// Comes before the result of a video that never came onto the screen: nobody has broken it off.
    engine::Signal<const std::string&> OnRewardedVideoNotShownSignal;
    engine::Signal<bool> OnRewardedVideoPlayingChangeSignal;

    /// `source` says where in the game the moment for it is.
    virtual bool ShowInterstitialIfReady(const std::string& source) = 0;

    virtual bool ShowBannerIfReady(BannerPosition position, BannerSize size) = 0;
    virtual void HideBanner(BannerPosition position) = 0;
};

} // namespace vexa
