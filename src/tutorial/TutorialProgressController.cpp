#include "tutorial/TutorialProgressController.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/TransformTweens.h"
#include "engine/motion/UiTweens.h"

namespace skarn
{
namespace
{

constexpr float Punch = 1.05f;
constexpr float PunchSeconds = 0.7f;
constexpr float FillSeconds = 0.5f;

} // namespace

void TutorialProgressChunkController::SetCompleted(bool completed)
{
    _fillImage->GetSceneObject().SetActive(completed);
}

void TutorialProgressChunkController::AnimateFillCompleted()
{
    engine::TweenPunchScale(GetTransform(), glm::vec3(Punch - 1), PunchSeconds, 1, 0);
    _fillImage->SetFillAmount(0);
    engine::TweenFillAmount(*_fillImage, 1, FillSeconds);
    if (!_fillSound.empty())
        engine::Audio::Get().Play(_fillSound);
}

void TutorialProgressController::Initialize(int numberOfSteps)
{
    _numberOfSteps = numberOfSteps;
    _currentStep = 0;
    _middleChunks = {ChunkTemplate.Get(), MiddleChunksParent.Get()};
    for (int i = 0; i < _numberOfSteps - 2; ++i)
        _middleChunks[i]->SetCompleted(false);
    FinalProgressChunk->SetCompleted(false);
}

void TutorialProgressController::StepCompleted()
{
    TutorialProgressChunkController& chunk =
        _currentStep < _numberOfSteps - 2 ? *_middleChunks[_currentStep] : *FinalProgressChunk;
    ++_currentStep;
    chunk.SetCompleted(true);
    chunk.AnimateFillCompleted();
}

void TutorialProgressChunkController::Describe(engine::TypeDescription<TutorialProgressChunkController>& type)
{
    type.Field("FillImage", &TutorialProgressChunkController::_fillImage);
    type.Field("FillSound", &TutorialProgressChunkController::_fillSound);
}

void TutorialProgressController::Describe(engine::TypeDescription<TutorialProgressController>& type)
{
    type.Field("ChunkTemplate", &TutorialProgressController::ChunkTemplate);
    type.Field("MiddleChunksParent", &TutorialProgressController::MiddleChunksParent);
    type.Field("FinalProgressChunk", &TutorialProgressController::FinalProgressChunk);
}

} // namespace skarn
