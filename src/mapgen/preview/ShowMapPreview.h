#pragma once

#include "engine/ui/widgets/InputField.h"
#include "mapgen/preview/MapPreviewLoader.h"

namespace vexa
{

/// On a button: shows the map that three fields describe, and the first one without being asked.
class ShowMapPreview : public engine::Component
{
public:
    engine::Ref<vexa::NodeMapGenerator> NodeMapGenerator;
    engine::Ref<vexa::MapPreviewLoader> MapPreviewLoader;
    engine::Ref<engine::InputField> SeedInput;
    engine::Ref<engine::InputField> WidthInput;
    engine::Ref<engine::InputField> HeightInput;

    static void Describe(engine::TypeDescription<ShowMapPreview>& type);

private:
    void OnCreated() override;
    void OnStarted() override { OnClick(); }
    void OnClick();
};

} // namespace vexa
