#include "ui/afterlevel/GlobalProgressBarController.h"

#include "campaign/SkarnLevelManager.h"
#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/TransformTweens.h"
#include "engine/motion/UiTweens.h"
#include "progress/GlobalData.h"

namespace skarn
{
namespace
{

/// So much larger for a moment: more would cover the numbers beside it.
constexpr float ChunkPunch = 0.3f;
constexpr float ChunkPunchSeconds = 1;
constexpr float ChunkFillSeconds = 0.5f;
constexpr float LastChunkScale = 2;
constexpr float ScaleBackSeconds = 1;

void Play(const std::string& sound)
{
    if (!sound.empty())
        engine::Audio::Get().Play(sound);
}

} // namespace

void GlobalProgressMidChunkController::SetCompleted(bool completed)
{
    _fillImage->SetFillAmount(1);
    _fillImage->GetSceneObject().SetActive(completed);
}

void GlobalProgressMidChunkController::PlayFill(const engine::Delegate<>& onFinished)
{
    engine::TweenPunchScale(GetTransform(), glm::vec3(ChunkPunch), ChunkPunchSeconds, 1, 1)->OnComplete.Add(onFinished);
    _fillImage->SetFillAmount(0);
    engine::TweenFillAmount(*_fillImage, 1, ChunkFillSeconds);
    Play(_fillSound);
}

void GlobalProgressBarController::OnCreated()
{
    AViewBehaviour::OnCreated();
    _middleChunks.Template = _middleChunkTemplate;
    _middleChunks.ParentTransform = _middleChunkParent;
}

int GlobalProgressBarController::CountCompletedLevels() const
{
    const auto* levels = vexa::AGame::Service<SkarnLevelManager>();
    int sum = 0;
    for (std::size_t world = 0; levels && world < levels->WorldPresets.size(); ++world)
        if (const MainCampaignSO* campaign = GlobalData::GetWorldCampaignData(static_cast<std::int32_t>(world)))
            sum += campaign->GetCompletedLevelsCount();
    return sum;
}

void GlobalProgressBarController::ShowProgress(bool isNewlyWon)
{
    _particleGO->SetActive(false);
    _lastChunkPulseGO->SetActive(false);
    _completedLevels = CountCompletedLevels();

    const int interval = std::max(1, _progressIntervals);
    const int finished = _completedLevels - _completedLevels % interval;
    const int rewarded = GlobalData::ApplicationData().LevelsRewarded;
    _isGiftAvailable = finished > rewarded;
    // Whoever never stays to take them finds the oldest first.
    _levelsOfGift = rewarded - rewarded % interval + interval;
    // A part that is finished stays until its gift is taken.
    _min = _isGiftAvailable && finished == _completedLevels ? finished - interval : finished;
    _max = _min + interval;
    // When won levels were lost with their file, their gifts stay taken: the level that ended a part fills nothing.
    _isNewlyWon = isNewlyWon && _completedLevels > _min;

    const int shown = _completedLevels - (_isNewlyWon ? 1 : 0);
    const int middle = _max - _min - 1;
    _middleChunks.DeactivateAll();
    _middleChunks.ActivateFirstXItems(middle, true);
    for (int i = 0; i < middle; ++i)
        _middleChunks[i]->SetCompleted(shown >= _min + i + 1);
    _progressLastPartToggle->SetState(false);
    ShowWon(shown);
    if (_startText)
        _startText->SetText(std::to_string(_min));
    if (_endText)
        _endText->SetText(std::to_string(_max));
}

void GlobalProgressBarController::ShowWon(int levels)
{
    if (_wonText)
        _wonText->SetText(std::to_string(levels));
}

void GlobalProgressBarController::TriggerProgressAnimation(const glm::vec3& fromPosition,
                                                           const engine::Delegate<>& onFinished)
{
    const engine::Delegate<> finish(this,
                                    [this, onFinished]
                                    {
                                        OpenGift();
                                        onFinished();
                                    });
    if (_completedLevels == _max)
        return FlyParticle(fromPosition, *_lastChunkTransform, {this, [this, finish] { FillLastChunk(finish); }});
    if (!_isNewlyWon)
        return finish();
    GlobalProgressMidChunkController* chunk = _middleChunks[_completedLevels - _min - 1];
    FlyParticle(fromPosition, *chunk,
                {this, [chunk, finish]
                 {
                     chunk->SetCompleted(true);
                     chunk->PlayFill(finish);
                 }});
}

void GlobalProgressBarController::FlyParticle(const glm::vec3& fromPosition, const engine::Component& target,
                                              const engine::Delegate<>& onThere)
{
    Play(_particleFlySound);
    _particleGO->GetTransform().SetPosition(fromPosition);
    _particleGO->SetActive(true);
    engine::TweenPosition(_particleGO->GetTransform(), target.GetTransform().Position(), _flyInParticleDuration)
        ->OnComplete.Add(this,
                         [this, onThere]
                         {
                             _particleGO->SetActive(false);
                             ShowWon(_completedLevels);
                             onThere();
                         });
}

void GlobalProgressBarController::FillLastChunk(const engine::Delegate<>& onFinished)
{
    _progressLastPartToggle->SetState(true);
    _progressLastChunkImageFill->SetFillAmount(0);
    engine::TweenFillAmount(*_progressLastChunkImageFill, 1, _fillDuration)
        ->OnComplete.Add(this, [this] { _lastChunkPulseGO->SetActive(true); });
    Play(_fillSound);
    engine::TweenScale(*_lastChunkTransform, LastChunkScale, _scaleDuration)
        ->OnComplete.Add(this,
                         [this, onFinished]
                         {
                             onFinished();
                             engine::TweenScale(*_lastChunkTransform, 1, ScaleBackSeconds);
                         });
}

void GlobalProgressBarController::OpenGift()
{
    if (!_isGiftAvailable)
        return;
    const int levels = _levelsOfGift;
    GiftInputArgs gift = _giftWindowArgs.WithRewards(_giftWindowArgs.CoinAmount + _coinsPerLevel.For(levels),
                                                     _giftWindowArgs.FragmentAmount + _fragmentsPerLevel.For(levels),
                                                     _giftWindowArgs.FragmentAmountForAd);
    gift.HeroFragmentType = _numberOfInitialGifts >= levels / std::max(1, _progressIntervals)
                                ? FragmentType::SelectedHero
                                : FragmentType::RandomHero;
    SendGameEvent(ClaimLevelGiftEvent, std::make_shared<GiftInputArgs>(gift));
}

void GlobalProgressBarController::SetGiftClaimed()
{
    GlobalData::ApplicationData().LevelsRewarded = _levelsOfGift;
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnEndOfFrame);
    ShowProgress(false);
}

void GiftAddition::Describe(engine::TypeDescription<GiftAddition>& type)
{
    type.Field("CurrencyIncrease", &GiftAddition::CurrencyIncrease);
    type.Field("LevelsForIncrease", &GiftAddition::LevelsForIncrease);
}

void GlobalProgressMidChunkController::Describe(engine::TypeDescription<GlobalProgressMidChunkController>& type)
{
    type.Field("FillImage", &GlobalProgressMidChunkController::_fillImage);
    type.Field("FillSound", &GlobalProgressMidChunkController::_fillSound);
}

void GlobalProgressBarController::Describe(engine::TypeDescription<GlobalProgressBarController>& type)
{
    using Self = GlobalProgressBarController;
    type.Extends<AViewBehaviour>();
    type.Field("GiftWindowArgs", &Self::_giftWindowArgs);
    type.Field("CoinsPerLevel", &Self::_coinsPerLevel);
    type.Field("FragmentsPerLevel", &Self::_fragmentsPerLevel);
    type.Field("NumberOfInitialGifts", &Self::_numberOfInitialGifts);
    type.Field("ProgressIntervals", &Self::_progressIntervals);
    type.Field("StartText", &Self::_startText);
    type.Field("WonText", &Self::_wonText);
    type.Field("EndText", &Self::_endText);
    type.Field("MiddleChunkTemplate", &Self::_middleChunkTemplate);
    type.Field("MiddleChunkParent", &Self::_middleChunkParent);
    type.Field("ProgressLastPartToggle", &Self::_progressLastPartToggle);
    type.Field("ProgressLastChunkImageFill", &Self::_progressLastChunkImageFill);
    type.Field("LastChunkTransform", &Self::_lastChunkTransform);
    type.Field("LastChunkPulseGO", &Self::_lastChunkPulseGO);
    type.Field("ParticleGO", &Self::_particleGO);
    type.Field("ParticleFlySound", &Self::_particleFlySound);
    type.Field("FillSound", &Self::_fillSound);
    type.Field("FlyInParticleDuration", &Self::_flyInParticleDuration);
    type.Field("ScaleDuration", &Self::_scaleDuration);
    type.Field("FillDuration", &Self::_fillDuration);
}

} // namespace skarn
