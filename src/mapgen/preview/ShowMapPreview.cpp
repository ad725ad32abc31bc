#include "mapgen/preview/ShowMapPreview.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/widgets/Button.h"

#include <charconv>
#include <stdexcept>

namespace vexa
{

namespace
{

int NumberIn(const engine::InputField& field)
{
    const std::string& text = field.Text();
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size())
        throw std::invalid_argument("\"" + text + "\" is no whole number");
    return number;
}

} // namespace

void ShowMapPreview::OnCreated()
{
    GetSceneObject().GetComponent<engine::Button>()->OnClick.Add(this, &ShowMapPreview::OnClick);
}

void ShowMapPreview::OnClick()
{
    const int width = NumberIn(*WidthInput);
    const int height = NumberIn(*HeightInput);
    const int seed = NumberIn(*SeedInput);
    MapPreviewLoader->UpdatePreview(*NodeMapGenerator, width, height, seed);
}

void ShowMapPreview::Describe(engine::TypeDescription<ShowMapPreview>& type)
{
    type.Field("NodeMapGenerator", &ShowMapPreview::NodeMapGenerator);
    type.Field("MapPreviewLoader", &ShowMapPreview::MapPreviewLoader);
    type.Field("SeedInput", &ShowMapPreview::SeedInput);
    type.Field("WidthInput", &ShowMapPreview::WidthInput);
    type.Field("HeightInput", &ShowMapPreview::HeightInput);
}

} // namespace vexa
