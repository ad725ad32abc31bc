#pragma once

#include "engine/ui/Image.h"
#include "view/controls/DynamicObjectList.h"

namespace skarn
{

/// One step of a lesson's progress.
class TutorialProgressChunkController : public engine::Component
{
public:
    void SetCompleted(bool completed);
    void AnimateFillCompleted();

    static void Describe(engine::TypeDescription<TutorialProgressChunkController>& type);

private:
    engine::Ref<engine::Image> _fillImage;
    std::string _fillSound;
};

class TutorialProgressController : public engine::Component
{
public:
    engine::Ref<engine::SceneObject> ChunkTemplate;
    engine::Ref<engine::SceneObject> MiddleChunksParent;
    engine::Ref<TutorialProgressChunkController> FinalProgressChunk;

    /// All steps but the last one, which ends the lesson, have a part of the bar.
    void Initialize(int numberOfSteps);
    void StepCompleted();

    static void Describe(engine::TypeDescription<TutorialProgressController>& type);

private:
    vexa::DynamicObjectList<TutorialProgressChunkController> _middleChunks;
    int _numberOfSteps = 0;
    int _currentStep = 0;
};

} // namespace skarn
