#pragma once

#include "economy/rewards/IRewardInstance.h"
#include "engine/ui/widgets/Button.h"
#include "view/controls/Toggles.h"
#include "view/screens/ParentViewBehaviour.h"

#include <functional>
#include <memory>
#include <optional>

namespace skarn
{

/// How a button shows whether there is a video for it.
enum class ActionOnRewardedVideoAvailabilityChanged
{
    SetButtonInteractable,
    SetToggle,
    SetButtonActive,
    SetGraphicAlpha,
    /// Not at all: somebody listens to its signals.
    DispatchEvent
};

/// Plays a video when it is tapped, and tells whether it was watched to its end. It hears of that too when it is hidden
/// by then, or another location has been set. After a no there may still come a yes.
///
/// A reward that is set before the tap is certain. Claim it, this very one, when SignalVideoWatchResult says so, or
/// mark it as claimed if you pay it in another way. If nobody does, because the window is gone or the game was killed
/// behind the video, the player gets it all the same.
class VideoButton : public vexa::ParentViewBehaviour
{
public:
    /// The one on this object when the designer names none.
    engine::Ref<engine::Button> Button;
    ActionOnRewardedVideoAvailabilityChanged WhenRewardedVideoAvailabilityChanged =
        ActionOnRewardedVideoAvailabilityChanged::SetButtonInteractable;
    engine::Ref<vexa::AToggleableBehaviour> ToggleableBehaviour;

    /// By which it knows its videos; also what analytics calls it. One of its own when the designer names none.
    const std::string& LocationID() const { return _locationID; }
    void SetLocationID(std::string locationID) { _locationID = std::move(locationID); }

    /// Of the last video, until it is known to have been watched; else of the next one.
    const std::shared_ptr<vexa::IRewardInstance>& Reward() const { return _request ? _request->Reward : _reward; }
    /// `whenWatched` is called as soon as the video is known to have been watched, even if the button is gone.
    void SetReward(std::shared_ptr<vexa::IRewardInstance> reward, std::function<void()> whenWatched = {})
    {
        _reward = std::move(reward);
        _whenWatched = std::move(whenWatched);
    }
    /// Off while there is nothing to be had for a video.
    void SetIsRewardReady(bool ready);
    virtual bool IsVideoAndRewardReady() const;

    /// Nothing came onto the screen after a tap. There is no result then.
    engine::Signal<> SignalVideoNotAvailable;
    engine::Signal<bool> SignalVideoPlaying;
    /// Watched to its end?
    engine::Signal<bool> SignalVideoWatchResult;

    void UpdateState() { UpdateState(IsVideoAndRewardReady()); }

    static void Describe(engine::TypeDescription<VideoButton>& type);

protected:
    virtual void UpdateState(bool ready);
    virtual void OnClick();
    virtual void OnVideoWatched() {}

    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

private:
    struct Request
    {
        std::string LocationID;
        std::shared_ptr<vexa::IRewardInstance> Reward;
    };

    void OnRewardedVideoAvailabilityChanged(bool) { UpdateState(); }
    void OnRewardedVideoPlayingChanged(bool playing) { SignalVideoPlaying.Dispatch(playing); }
    void OnRewardedVideoNotShown(const std::string& locationID);
    void OnNothingShown();
    void OnRewardedVideoResult(const std::string& locationID, bool finished);

    std::string _locationID;
    std::shared_ptr<vexa::IRewardInstance> _reward;
    std::function<void()> _whenWatched;
    bool _isRewardReady = true;
    std::optional<Request> _request;
    /// While it is shown.
    engine::Connections _shown;
};

} // namespace skarn
