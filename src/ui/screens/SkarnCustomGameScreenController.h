#pragma once

#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/InputField.h"
#include "hexmap/turns/GameMode.h"
#include "mapgen/SkarnNodeMapGenerator.h"
#include "money/windows/ExtendedControllers.h"
#include "view/texts/UniversalTranslation.h"

namespace skarn
{

/// A level on a map of the player's own size and number. It counts for nothing in the campaign.
class SkarnCustomGameScreenController : public ScreenControllerExtended
{
public:
    engine::Ref<engine::Button> NewGameButton;
    /// Shows the map of the fields, after `ChooseAnother`. It can't when there is none to play.
    engine::Ref<engine::Button> PreviewButton;
    engine::Ref<vexa::AGameMode> GameMode;
    engine::Ref<SkarnNodeMapGenerator> MapGenerator;
    std::vector<engine::Ref<SkarnBiomePreset>> Biomes;
    std::vector<engine::Ref<vexa::TerrainTilePreset>> Heights;
    /// Of the player's land.
    engine::Ref<SkarnBiomePreset> TargetBiome;
    /// For three stars.
    std::int32_t MaxTurns = 100;
    engine::Ref<engine::InputField> SeedInput;
    engine::Ref<engine::InputField> WidthInput;
    engine::Ref<engine::InputField> HeightInput;
    /// Cells to a side.
    std::int32_t SmallestSize = 3;
    std::int32_t LargestSize = 20;
    /// Says what is wrong with the fields.
    vexa::UniversalTranslation ImpossibleTranslation;
    engine::Ref<engine::Sprite> ImpossibleIcon;

    /// A new number, unless the player has just typed one, or a size.
    void ChooseAnother();

    static void Describe(engine::TypeDescription<SkarnCustomGameScreenController>& type);

protected:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

private:
    struct MapOrder
    {
        vexa::MapTypeSettings Settings;
        std::int32_t Seed;
    };

    void OnNewGameClick();
    void OnMapReady(bool success, const std::shared_ptr<vexa::MapGenerationResult>& map);
    void OnTyped(std::string);
    /// None when the fields describe no map.
    std::optional<MapOrder> ReadOrder() const;
    /// None for what is no such number.
    static std::optional<std::int32_t> ReadNumber(const engine::InputField& field, std::int32_t from, std::int32_t to);

    bool _hasTyped = false;
    double _silentUntil = 0;
    engine::Connections _listening;
};

} // namespace skarn
