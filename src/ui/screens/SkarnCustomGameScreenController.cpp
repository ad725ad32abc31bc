#include "ui/screens/SkarnCustomGameScreenController.h"

#include "campaign/SkarnLevelManager.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"
#include "view/screens/ScreenManager.h"
#include "view/toasts/InGameNotification.h"
#include "view/toasts/InGameNotificationManager.h"

#include <charconv>
#include <limits>

namespace skarn
{
namespace
{

/// What the player sees again when he comes back from it.
struct LastPlayed
{
    std::string Width, Height, Seed;
};

constexpr std::int32_t LargestDrawnSeed = 999;
/// What is wrong is not said with every tap: all would be shown, one after the other, even over the level.
constexpr double SilentSeconds = 4;

/// In no world. Nothing in `map` changes while it is played.
std::shared_ptr<SkarnMapData> MakeMapData(const std::string& screenBehind, int turns,
                                          const engine::Ref<SkarnBiomePreset>& ownedBiome,
                                          const engine::Ref<SkarnNodeMapGenerator>& generator,
                                          const std::shared_ptr<const vexa::MapGenerationResult>& map)
{
    auto data = std::make_shared<SkarnMapData>(-1, -1, 1.0f, turns, ownedBiome.Get(), generator->GetSkarnBiomes(),
                                               generator, *map);
    // Nobody counts them.
    data->IsFirstTry = false;
    data->ScreenBehind = screenBehind;
    data->MakeAgain = [=] { return MakeMapData(screenBehind, turns, ownedBiome, generator, map); };
    return data;
}

} // namespace

void SkarnCustomGameScreenController::OnCreated()
{
    ScreenControllerExtended::OnCreated();
    // The campaign's levels use it too. The first picture comes before anybody taps.
    MapGenerator->SetBiomes(Biomes);
    MapGenerator->SetHeights(Heights);
    MapGenerator->SetSpecialObjects({});
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    if (heroes && heroes->GetCurrentHero())
        MapGenerator->SetHero(heroes->GetCurrentHero());
    const auto& last = engine::Context::Get<LastPlayed>();
    if (last.Seed.empty())
        return;
    WidthInput->SetText(last.Width);
    HeightInput->SetText(last.Height);
    SeedInput->SetText(last.Seed);
}

void SkarnCustomGameScreenController::OnShow()
{
    ScreenControllerExtended::OnShow();
    _listening.Add(NewGameButton->OnClick, this, &SkarnCustomGameScreenController::OnNewGameClick);
    for (const auto& field : {WidthInput, HeightInput, SeedInput})
        _listening.Add(field->OnValueChanged, this, &SkarnCustomGameScreenController::OnTyped);
}

void SkarnCustomGameScreenController::OnHide()
{
    _listening.Clear();
    ScreenControllerExtended::OnHide();
}

std::optional<std::int32_t> SkarnCustomGameScreenController::ReadNumber(const engine::InputField& field,
                                                                        std::int32_t from, std::int32_t to)
{
    const std::string& text = field.Text();
    std::int32_t number = 0;
    const auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    const bool isNumber = read.ec == std::errc() && read.ptr == text.data() + text.size();
    return isNumber && number >= from && number <= to ? std::optional(number) : std::nullopt;
}

std::optional<SkarnCustomGameScreenController::MapOrder> SkarnCustomGameScreenController::ReadOrder() const
{
    const auto width = ReadNumber(*WidthInput, SmallestSize, LargestSize);
    const auto height = ReadNumber(*HeightInput, SmallestSize, LargestSize);
    constexpr auto Any = std::numeric_limits<std::int32_t>();
    const auto seed = ReadNumber(*SeedInput, Any.min(), Any.max());
    if (!width || !height || !seed)
        return std::nullopt;
    return MapOrder{vexa::MapTypeSettings({*width, *height}, vexa::HexGridType::even_q), *seed};
}

void SkarnCustomGameScreenController::OnTyped(std::string)
{
    _hasTyped = true;
    PreviewButton->SetInteractable(ReadOrder().has_value());
}

void SkarnCustomGameScreenController::ChooseAnother()
{
    const std::string shown = SeedInput->Text();
    while (!_hasTyped && SeedInput->Text() == shown)
        SeedInput->SetText(std::to_string(engine::Random::Shared().Next(1, LargestDrawnSeed + 1)));
    _hasTyped = false;
}

void SkarnCustomGameScreenController::OnNewGameClick()
{
    const auto order = ReadOrder();
    if (order &&
        MapGenerator->GenerateMap(order->Settings, order->Seed, {this, &SkarnCustomGameScreenController::OnMapReady}))
        return;
    auto* toasts = vexa::AGame::Service<vexa::IInGameNotificationManager>();
    const double now = engine::Clock::Get().ScaledTime();
    if (!toasts || now < _silentUntil)
        return;
    _silentUntil = now + SilentSeconds;
    toasts->ShowNotification(
        std::make_shared<vexa::UniversalInGameInfoNotification>(ImpossibleTranslation, ImpossibleIcon));
}

void SkarnCustomGameScreenController::OnMapReady(bool success, const std::shared_ptr<vexa::MapGenerationResult>& map)
{
    if (!success)
        return;
    if (const auto* levels = vexa::AGame::Service<SkarnLevelManager>())
        map->Players = {levels->Player};
    engine::Context::Get<LastPlayed>() = {WidthInput->Text(), HeightInput->Text(), SeedInput->Text()};
    auto& screens = *vexa::AGame::Service<vexa::ScreenManager>();
    screens.ChangeScreen(GameMode->GameModeSceneName,
                         {MakeMapData(screens.CurrentScreenID(), MaxTurns, TargetBiome, MapGenerator, map)});
}

void SkarnCustomGameScreenController::Describe(engine::TypeDescription<SkarnCustomGameScreenController>& type)
{
    using Self = SkarnCustomGameScreenController;
    type.Extends<ScreenControllerExtended>();
    type.Field("NewGameButton", &Self::NewGameButton);
    type.Field("PreviewButton", &Self::PreviewButton);
    type.Field("GameMode", &Self::GameMode);
    type.Field("MapGenerator", &Self::MapGenerator);
    type.Field("Biomes", &Self::Biomes);
    type.Field("Heights", &Self::Heights);
    type.Field("TargetBiome", &Self::TargetBiome);
    type.Field("MaxTurns", &Self::MaxTurns);
    type.Field("SeedInput", &Self::SeedInput);
    type.Field("WidthInput", &Self::WidthInput);
    type.Field("HeightInput", &Self::HeightInput);
    type.Field("SmallestSize", &Self::SmallestSize);
    type.Field("LargestSize", &Self::LargestSize);
    type.Field("ImpossibleTranslation", &Self::ImpossibleTranslation);
    type.Field("ImpossibleIcon", &Self::ImpossibleIcon);
    type.Method("ChooseAnother", &Self::ChooseAnother);
}

} // namespace skarn
