#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace engine
{
class Image;
class Label;
class RectTransform;
} // namespace engine

namespace vexa
{

/// Shows how far the game has loaded: a percentage, a filled bar, and a spark that travels along it. Each is optional.
class LoaderDisplay : public engine::Component
{
public:
    engine::Ref<engine::Label> LoadPercentageText;
    engine::Ref<engine::Image> ImageLoading;
    engine::Ref<engine::RectTransform> RectTransfromLoadingBar;
    engine::Ref<engine::RectTransform> RectTransformSpark;

    /// `percentage` runs from 0 to 1; the text never shows more than 100%.
    virtual void SetPercentage(float percentage);
    void SetSparkPosition(float t);

    static void Describe(engine::TypeDescription<LoaderDisplay>& type);

private:
    void OnStarted() override { SetPercentage(0); }
};

} // namespace vexa
