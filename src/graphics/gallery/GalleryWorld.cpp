#include "graphics/gallery/GalleryWorld.h"

#include "core/AGame.h"
#include "engine/base/Clock.h"
#include "engine/content/Instantiate.h"
#include "engine/describe/TypeDescription.h"
#include "graphics/cells/SkarnCellGraphics.h"
#include "hexmap/entities/MapEntitiesContainer.h"

#include <cmath>

namespace skarn
{

void GalleryWorld::Describe(engine::TypeDescription<GalleryWorld>& type)
{
    type.Field("Map", &GalleryWorld::Map);
    type.Field("Biomes", &GalleryWorld::Biomes);
    type.Field("Things", &GalleryWorld::Things);
    type.Field("Trees", &GalleryWorld::Trees);
    type.Field("TreeCount", &GalleryWorld::TreeCount);
    type.Field("Hero", &GalleryWorld::Hero);
    type.Field("World", &GalleryWorld::World);
    type.Field("Atlas", &GalleryWorld::Atlas);
    type.Field("Land", &GalleryWorld::Land);
    type.Field("Water", &GalleryWorld::Water);
    type.Field("OwnedBiome", &GalleryWorld::OwnedBiome);
    type.Field("TargetBiome", &GalleryWorld::TargetBiome);
    type.Field("HeightStep", &GalleryWorld::HeightStep);
    type.Field("WaveRadius", &GalleryWorld::WaveRadius);
    type.Field("WaveSpeed", &GalleryWorld::WaveSpeed);
    type.Field("HeightChange", &GalleryWorld::HeightChange);
}

void GalleryWorld::OnCreated()
{
    World->SetHeightLevelIncrement(HeightStep);
    World->SetCellCapacity(static_cast<int>(Map.size() * Map.size()));
    World->SetColorVariantLoweredOffset(true);
    World->SetHexSize({World->HexHeight / 2, World->HexHeight / std::sqrt(3.0f)});
    World->SetBiomeSettings(Atlas.Get());

    std::vector<std::pair<glm::ivec2, Word>> words;
    for (std::size_t row = 0; row < Map.size(); ++row)
        for (std::size_t at = 0, column = 0; at < Map[row].size(); ++column)
        {
            const std::size_t end = std::min(Map[row].find(' ', at), Map[row].size());
            const std::string text = Map[row].substr(at, end - at);
            at = std::min(Map[row].find_first_not_of(' ', end), Map[row].size());
            if (text.empty() || text[0] == '.')
                continue;
            const auto letter = [&](std::size_t i, char none) { return i < text.size() ? text[i] : none; };
            // The first row of the text is the farthest.
            const int x = static_cast<int>(column), y = static_cast<int>(Map.size() - row) - (x & 1);
            words.push_back({{x, y}, {text[0], letter(1, '0') - '0', letter(2, '-'), letter(3, 0)}});
        }
    for (const auto& [place, word] : words)
        AddCell(place, word);
    vexa::AHexagonCell::FindAllNeighbors(_cells);
    World->SetCurrentBiome(OwnedBiome.Get());
    if (vexa::AGame::Instance())
    {
        vexa::AGame::RegisterService<vexa::IMapEventAggregator>(&_bus);
        _bus.Register(this, &GalleryWorld::OnCellClicked);
    }
    // Everything but what the wave uncovers; its neighbours lie in the dark.
    World->SetObserver(1, true);
    if (WaveSpeed == 0)
    {
        BeginWave();
        ShowWave(WaveRadius);
    }
}

engine::Ref<vexa::TerrainTilePreset> GalleryWorld::TerrainOf(const Word& word)
{
    if (word.Biome == '~')
        return Water;
    // Maps here may be higher than those of levels.
    while (_terrains.size() <= static_cast<std::size_t>(word.Height))
    {
        const auto& terrain = _terrains.emplace_back(std::make_unique<vexa::TerrainTilePreset>(*Land));
        terrain->HeightLevel = static_cast<int>(_terrains.size()) - 1;
    }
    return _terrains[static_cast<std::size_t>(word.Height)].get();
}

void GalleryWorld::AddCell(const glm::ivec2& place, const Word& word)
{
    const bool isOwned = word.Biome == 'O';
    auto record = std::make_shared<SkarnCellPersistentData>();
    record->OffsetPosition = {place.x, place.y};
    record->Terrain.TerrainTilePreset = TerrainOf(word);
    record->Terrain.BiomeTilePreset = isOwned || word.Biome == '~' ? OwnedBiome : Biomes[std::string(1, word.Biome)];
    record->Terrain.MainTile.ObjectIndex = 0;
    record->Terrain.MainTile.Direction = static_cast<vexa::Direction>((place.x * 5 + place.y * 3) % 6);
    record->HeightLevel = record->Terrain.TerrainTilePreset->HeightLevel;
    record->IsOwned = isOwned;

    if (_revealed.GetSize().Width == 0)
        _revealed.SetSize({64, 64});
    record->RevealedAreaPersistentData = &_revealed;
    record->SetRevealedForPlayer(1, word.Fate != '?');

    SkarnHexCell& cell = World->CreateHexCell({place.x, place.y}, record->HeightLevel);
    cell.InitializeData(record);
    cell.InitializeMapEntities(std::make_unique<vexa::MapEntitiesContainer>(record));
    cell.Looks().NewMergedState = isOwned ? MergedStates::Owned : MergedStates::Revealed;
    _cells.push_back(&cell);
    if (word.Fate == '+')
        _won.push_back(&cell);
    if (word.Fate == '?')
        _seen.push_back(&cell);
    if (isOwned)
        World->SetCurrentHeightLevel(record->HeightLevel);

    if (word.Thing == 'h')
    {
        _center = cell.GetTransform().Position();
        if (Hero)
            engine::Instantiate(*Hero, &GetSceneObject(), {.Position = _center});
    }
    else if (word.Thing != '-')
        PutThing(cell, word.Thing);
}

void GalleryWorld::PutThing(SkarnHexCell& cell, char thing)
{
    const bool isForest = thing == 't';
    vexa::ForestPreset& preset = *_presets.emplace_back(std::make_unique<vexa::ForestPreset>());
    if (isForest)
        preset.BiomeTemplates = Trees;
    else
        preset.DefaultTemplate = Things[std::string(1, thing)];
    auto record = std::make_shared<vexa::ForestPersistentData>();
    record->Preset = &preset;
    record->Count = static_cast<std::uint8_t>(TreeCount);
    auto object = std::make_shared<vexa::Forest>();
    object->Initialize(&cell, record);
    object->SetGraphic(isForest ? World->CreateForestGraphic() : World->CreateBiomeObjectGraphic());
    cell.AddMapEntity(object);
    _things.push_back(object);
    cell.OnRevealedChangeEvent.Add(object.get(), [object = object.get()](vexa::ABaseCell&)
                                   { object->Graphic()->UpdateState(*object); });
}

void GalleryWorld::BeginWave()
{
    World->SetTargetBiome(OwnedBiome.Get());
    if (HeightChange == 0)
        World->SetChangeBiomeMaterial();
    else
    {
        World->SetTerrainAnimationHeightOffset(HeightChange);
        World->SetChangeHeightMaterial();
    }
    World->SetAnimationParams({_center.x, _center.z}, 1.5f);
    World->SetAnimationRadius(0);
    if (TargetBiome)
        World->SetWaveColor(TargetBiome->BiomeColor());
    if (OwnedBiome)
    {
        World->SetConvertColor(OwnedBiome->RevealColor);
        World->SetRevealConvertColor(OwnedBiome->RevealColor);
    }
    World->ToggleAdvancedConvert(HeightChange == 0);
    World->SetRevealSpread(7);
    World->SetShadowRevealSpread(10);
    const auto change = [](SkarnHexCell& cell, MergedStates state)
    {
        cell.Looks().SetStaticState(false, false);
        cell.Looks().NewMergedState = state;
        cell.SetRevealedState(true, true);
    };
    for (SkarnHexCell* cell : _seen)
    {
        if (cell->IsShadow())
            cell->Looks().NewShadowMergedState = ShadowMergedStates::Hiding;
        change(*cell, MergedStates::Revealing);
    }
    for (SkarnHexCell* cell : _won)
    {
        cell->SetOwnedState(true, false);
        change(*cell, HeightChange == 0 ? MergedStates::ConvertingAdvanced : MergedStates::Converting);
    }
    _radius = WaveRadius;
    _runs = WaveSpeed > 0;
}

void GalleryWorld::ShowWave(float radius)
{
    World->SetAnimationRadius({.ShadowHide = radius + 13,
                               .Wave = radius,
                               .RevealConvert = radius + 10,
                               .Reveal = radius - 5,
                               .ObjectReveal = radius - 17,
                               .ShadowReveal = radius - 17});
}

void GalleryWorld::EndWave()
{
    _runs = false;
    World->ToggleAdvancedConvert(false);
    for (SkarnHexCell* cell : _seen)
    {
        cell->SetShadowState(false, false);
        cell->Looks().NewShadowMergedState = ShadowMergedStates::Undefined;
    }
    for (SkarnHexCell* cell : _cells)
    {
        cell->Looks().NewMergedState = cell->IsOwned() ? MergedStates::Owned : MergedStates::Revealed;
        cell->Looks().SetStaticState(true, false);
        cell->SetRevealedState(true, true);
    }
    const int level = World->CurrentHeightLevel() + HeightChange;
    for (SkarnHexCell* cell : _cells)
        if (cell->IsOwned())
        {
            cell->SetBiome(OwnedBiome.Get());
            cell->SetHeightLevel(level);
            glm::vec3 place = cell->GetTransform().LocalPosition();
            place.y = HeightStep * static_cast<float>(level);
            cell->GetTransform().SetLocalPosition(place);
            cell->OnHeightChange();
        }
    World->SetCurrentHeightLevel(level);
    World->DisableChangeMaterial();
}

void GalleryWorld::OnCellClicked(const vexa::CellClickedEvent& event)
{
    if (_runs)
        return;
    _center = event.Cell->GetTransform().Position();
    BeginWave();
}

void GalleryWorld::OnFrame()
{
    if (!_runs)
        return;
    _radius += WaveSpeed * engine::Clock::Get().DeltaTime();
    ShowWave(_radius);
    if (_radius > 90)
        EndWave();
}

} // namespace skarn
