#include "services/adverts/VideoButton.h"

#include "core/AGame.h"
#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "services/adverts/IAds.h"
#include "services/adverts/VideoRewards.h"
#include "view/controls/RefusedTap.h"

#include <limits>

namespace skarn
{

using vexa::AGame;
using vexa::IAds;

void VideoButton::Describe(engine::TypeDescription<VideoButton>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("Button", &VideoButton::Button);
    type.Field("WhenRewardedVideoAvailabilityChanged", &VideoButton::WhenRewardedVideoAvailabilityChanged);
    type.Field("ToggleableBehaviour", &VideoButton::ToggleableBehaviour);
    type.Field("LocationID", &VideoButton::_locationID);
}

void VideoButton::OnCreated()
{
    ParentViewBehaviour::OnCreated();
    if (!Button)
        Button = GetSceneObject().GetComponent<engine::Button>();
    if (Button)
        Button->Hears = engine::HeardTaps::AfterRest;
    if (_locationID.empty())
        _locationID = std::to_string(engine::Random::Shared().Next(std::numeric_limits<std::int32_t>::min(),
                                                                   std::numeric_limits<std::int32_t>::max()));
}

void VideoButton::OnShow()
{
    ParentViewBehaviour::OnShow();
    if (auto* ads = AGame::Service<IAds>())
    {
        _shown.Add(ads->OnRewardedVideoAvailabilityChangeSignal, this,
                   &VideoButton::OnRewardedVideoAvailabilityChanged);
        _shown.Add(ads->OnRewardedVideoPlayingChangeSignal, this, &VideoButton::OnRewardedVideoPlayingChanged);
    }
    if (Button)
        _shown.Add(Button->OnClick, this, &VideoButton::OnClick);
    UpdateState();
}

void VideoButton::OnHide()
{
    _shown.Clear();
    ParentViewBehaviour::OnHide();
}

void VideoButton::SetIsRewardReady(bool ready)
{
    _isRewardReady = ready;
    UpdateState();
}

bool VideoButton::IsVideoAndRewardReady() const
{
    const auto* ads = AGame::Service<IAds>();
    return _isRewardReady && ads && ads->IsRewardedVideoReady() && !ads->IsRewardedVideoTurnedOff();
}

void VideoButton::UpdateState(bool ready)
{
    switch (WhenRewardedVideoAvailabilityChanged)
    {
    case ActionOnRewardedVideoAvailabilityChanged::SetButtonInteractable:
        if (Button)
            Button->SetInteractable(ready);
        break;
    case ActionOnRewardedVideoAvailabilityChanged::SetToggle:
        if (ToggleableBehaviour)
            ToggleableBehaviour->SetState(ready);
        break;
    case ActionOnRewardedVideoAvailabilityChanged::SetButtonActive:
        if (Button)
            Button->GetSceneObject().SetActive(ready);
        break;
    case ActionOnRewardedVideoAvailabilityChanged::SetGraphicAlpha:
        if (engine::Graphic* graphic = Button ? Button->TargetGraphic() : nullptr)
            graphic->SetAlpha(ready ? 1.0f : 0.5f);
        break;
    case ActionOnRewardedVideoAvailabilityChanged::DispatchEvent:
        break;
    }
}

void VideoButton::OnClick()
{
    auto* ads = AGame::Service<IAds>();
    if (!ads || !ads->ShowRewardedVideoIfReady(_locationID))
        return OnNothingShown();
    _request = {_locationID, _reward};
    ads->OnRewardedVideoNotShownSignal.Add(this, &VideoButton::OnRewardedVideoNotShown);
    ads->OnRewardedVideoResultSignal.Add(this, &VideoButton::OnRewardedVideoResult);
    if (auto* rewards = AGame::Service<VideoRewards>())
        rewards->Promise(_locationID, _reward, _whenWatched);
    UpdateState(false);
}

void VideoButton::OnRewardedVideoNotShown(const std::string& locationID)
{
    if (!_request || locationID != _request->LocationID)
        return;
    _request.reset();
    OnNothingShown();
}

void VideoButton::OnNothingShown()
{
    if (auto* refusal = Button ? Button->GetSceneObject().GetComponent<vexa::RefusedTap>() : nullptr)
        refusal->Refuse();
    SignalVideoNotAvailable.Dispatch();
    UpdateState();
}

void VideoButton::OnRewardedVideoResult(const std::string& locationID, bool finished)
{
    if (!_request || locationID != _request->LocationID)
        return;
    if (finished)
        OnVideoWatched();
    SignalVideoWatchResult.Dispatch(finished);
    // The reward of one that seemed to be broken off may still come.
    if (finished)
        _request.reset();
    UpdateState();
}

} // namespace skarn
