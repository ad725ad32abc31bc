#include "level/world/SkarnGameWorld.h"

#include "engine/audio/Audio.h"
#include "hexmap/units/HexUnit.h"
#include "hexmap/units/WorldUnits.h"
#include "level/events/LevelEvents.h"
#include "level/heroes/SkarnPlayerMana.h"
#include "mapgen/SkarnNodeMapGenerator.h"
#include "progress/GlobalData.h"

#include <algorithm>
#include <stdexcept>

namespace skarn
{
namespace
{

template <class T>
T& Required(T* argument, const char* name)
{
    if (!argument)
        throw std::invalid_argument(std::string("LoadWorld() - missing ") + name + " in argument");
    return *argument;
}

} // namespace

SkarnGameWorld::SkarnGameWorld() = default;
SkarnGameWorld::~SkarnGameWorld() = default;

// --- Building a level ---

void SkarnGameWorld::LoadWorld(const std::vector<engine::Value>& arguments)
{
    if (arguments.size() < 3)
        throw std::invalid_argument("LoadWorld() - missing data in argument");
    _mapData = arguments[0].AsShared<SkarnMapData>();
    Required(_mapData.get(), "MapData");
    MapEventAggregator = &Required(arguments[1].As<vexa::IMapEventAggregator>(), "IMapEventAggregator");
    MapSequencer = &Required(arguments[2].As<vexa::IMapSequencer>(), "IMapSequencer");
    // An error now, not in the middle of the first move.
    ProgressCurrency();
    WorldGraphics->Initialize(MapEventAggregator.Get(), MapSequencer.Get());

    CreatePlayer();
    CreateCells();
    LinkOwnedObjects();
    vexa::AHexagonCell::FindAllNeighbors(Cells());
    TellEntitiesAwake();
    for (const SkarnHexCell* cell : Cells())
        if (auto* object = cell->GetCellEntityOfType<ISpecialMapObject>())
            object->OnLevelBuilt(*this);
    PlaceHero();
    InitializeOwnedCells();

    SkarnGamePlayer& player = *CurrentPlayer();
    player.LastCameraPreset = {{.Distance = 200, .Scale = 40}, OriginCell()->GetTransform().Position()};
    player.Wallet()->AddCurrency(ProgressCurrency(), static_cast<std::int32_t>(_ownedCells.size()),
                                 vexa::DirtyFlag::Manual);
    SetCurrentBiomePreset(CurrentBiomePreset());
    SetCurrentHeightLevel(CurrentHeightLevel());
}

vexa::CurrencyDefinitionInt& SkarnGameWorld::ProgressCurrency() const
{
    const auto& currencies = WorldCurrencies();
    auto* first = currencies.empty() ? nullptr : dynamic_cast<vexa::CurrencyDefinitionInt*>(currencies.front().Get());
    if (!first)
        throw std::logic_error("The first currency of a map counts its cells: it must hold whole numbers");
    return *first;
}

SkarnCells SkarnGameWorld::CellsWithin(const SkarnHexCell& center, int range) const
{
    const vexa::HexGridType grid = center.HexGridType;
    const auto middle = vexa::CubeCoordinates::FromOffsetCoords(center.OffsetCoord(), grid);
    SkarnCells cells;
    for (const vexa::Position2D place : vexa::CubeCoordinates::GetSpiralOffsetCoords(middle, range, grid))
        if (SkarnHexCell* cell = GetCell(place))
            cells.push_back(cell);
    return cells;
}

void SkarnGameWorld::CreatePlayer()
{
    auto& player = WorldGraphics->CreatePlayer<SkarnGamePlayer>(CurrentPlayerNumber());
    player.Initialize(_mapData->GetPlayer(), &_mapData->PersistentData(), WorldCurrencies(), nullptr);
    AddPlayer(&player);
}

void SkarnGameWorld::CreateCells()
{
    const SkarnNodeMapGenerator& generator = *_mapData->MapGenerator;
    const auto& records = _mapData->GetCellData();
    CompletionTurns = _mapData->PersistentData().CompletionTurns;
    _heightLevelIncrement = generator.GetHexLevelHeightOffset();
    WorldGraphics->SetHeightLevelIncrement(_heightLevelIncrement);
    WorldGraphics->SetCellCapacity(static_cast<int>(records.size()));
    WorldGraphics->SetColorVariantLoweredOffset(generator.GetHeightsCount() > 2);
    WorldGraphics->SetHexSize(generator.GetHexSize());
    WorldGraphics->SetBiomeSettings(generator.GetBiomeTextureSettings().Get());

    for (const auto& record : records)
    {
        record->RevealedAreaPersistentData = _mapData->GetRevealedAreaPersistentData();
        SkarnHexCell& cell = WorldGraphics->CreateHexCell(record->OffsetPosition, record->HeightLevel);
        cell.HexGridType = HexGridType();
        cell.InitializeData(record);
        std::vector<std::shared_ptr<vexa::IMapEntity>> loaded;
        // A copy: a building may take the record of an earlier one off the cell.
        const auto entities = record->CellEntityData();
        for (const auto& entity : entities)
            if (auto object = LoadMapEntity(cell, entity))
                loaded.push_back(std::move(object));
        cell.InitializeMapEntities(std::make_unique<vexa::MapEntitiesContainer>(record, std::move(loaded)));
        AddCell(cell);
        CellsToConvert += cell.IsConvertible();
    }
}

std::shared_ptr<vexa::IMapEntity> SkarnGameWorld::LoadMapEntity(SkarnHexCell& cell,
                                                                const std::shared_ptr<vexa::IMapEntityData>& record)
{
    if (auto unit = std::dynamic_pointer_cast<vexa::BaseUnitPersistentData>(record))
        return vexa::LoadUnit(*this, std::move(unit), &cell, WorldGraphics.Get());
    if (const auto* buildable = dynamic_cast<const vexa::IBuildableMapObjectData*>(record.get()))
    {
        auto object = buildable->BuildablePreset()->LoadMapObject(cell, record);
        if (object)
            object->CreateGraphic(WorldGraphics.Get());
        if (auto* unique = dynamic_cast<vexa::IUniqueEntity*>(object.get()))
            RegisterEntity(*unique);
        return object;
    }
    auto plain = std::dynamic_pointer_cast<vexa::MapObjectPersistentData>(record);
    if (!plain || dynamic_cast<const vexa::HiddenResourcePersistentData*>(record.get()))
        return nullptr;
    auto object = std::make_shared<vexa::MapObject>();
    object->Initialize(&cell, std::move(plain));
    object->SetGraphic(WorldGraphics->CreateMapObjectGraphic());
    return object;
}

void SkarnGameWorld::PlaceHero()
{
    PlayerHeroUnit = std::make_shared<SkarnPlayerHeroUnit>();
    PlayerHeroUnit->CharacterPreset = _mapData->PlayerCharecterPreset;
    if (_mapData->PlayerCharecterPreset)
        PlayerHeroUnit->Cell = GetCell(_mapData->PlayerCharacterPosition);
    if (!OriginCell())
        throw std::logic_error("Cannot find origin cell");
    auto graphic = std::make_unique<SkarnPlayerHeroGraphic>();
    graphic->UpdateState(*PlayerHeroUnit);
    PlayerHeroUnit->SetGraphic(std::move(graphic));
    PlayerMana = std::make_unique<SkarnPlayerMana>(
        *this, dynamic_cast<vexa::CurrencyDefinitionInt*>(GetWorldCurrency("SkarnMana")));
    if (auto* mapUI = dynamic_cast<ICharacterMapUI*>(WorldGraphics->GetMapUI()))
        mapUI->CreateCharacterMapUI(*PlayerHeroUnit, *this);
}

void SkarnGameWorld::UnloadWorld()
{
    for (SkarnHexCell* cell : Cells())
        engine::Destroy(&cell->GetSceneObject());
    for (const auto& player : Players())
        if (player)
            engine::Destroy(&player->GetSceneObject());
    const auto* hero = PlayerHeroUnit ? PlayerHeroUnit->Graphic() : nullptr;
    if (auto* model = hero ? hero->ModelTransform() : nullptr)
        engine::Destroy(&model->GetSceneObject());
    for (vexa::ABaseUnit* unit : Units())
        engine::Destroy(&unit->GetSceneObject());
    PlayerMana = nullptr;
    PlayerHeroUnit = nullptr;
    for (SkarnCells* cells : {&_ownedCells, &_revealedUnownedCells, &_revealedFarCells})
        cells->clear();
    _revealedNeighborCells.clear();
    AGameWorld::UnloadWorld();
}

// --- The region that a level begins with ---

void SkarnGameWorld::InitializeOwnedCells()
{
    SkarnHexCell& origin = *OriginCell();
    SkarnMapPersistentData& data = _mapData->PersistentData();
    const VisionType vision = GlobalData::ApplicationData().SelectedVisionType;
    const std::uint8_t tag = vexa::ABaseCell::IncrementCurrentSearchTag();
    data.CurrentHeightLevel = origin.TerrainHeightLevel();
    SearchOwnedCells(origin);
    data.CurrentBiomePreset = _mapData->OwnedBiome;

    for (int ring = 0; ring < ConversionSearch::RingsInSight(vision); ++ring)
        for (std::size_t i = 0, count = _revealedUnownedCells.size(); i < count; ++i)
            for (const auto& neighbor : _revealedUnownedCells[i]->Neighbors())
            {
                auto* beside = static_cast<SkarnHexCell*>(neighbor.Get());
                if (!beside || beside->SearchTag == tag)
                    continue;
                beside->SearchTag = tag;
                if (!beside->IsRevealedForPlayer(CurrentPlayerNumber()))
                {
                    ShowCell(*beside);
                    _revealedNeighborCells.insert(beside);
                }
            }
    if (vision == VisionType::all)
        for (SkarnHexCell* cell : Cells())
            if (!cell->IsRevealedForPlayer(CurrentPlayerNumber()))
                ShowCell(*cell);
    RecalculateDistanceFromOrigin();
}

void SkarnGameWorld::SearchOwnedCells(SkarnHexCell& cell)
{
    cell.SetRevealedForPlayer(CurrentPlayerNumber(), true);
    cell.SetOwnedState(true, false);
    _ownedCells.push_back(&cell);
    _ownedConvertible += cell.IsConvertible();
    cell.Looks().NewMergedState = MergedStates::Owned;
    for (const auto& neighbor : cell.Neighbors())
    {
        auto* beside = static_cast<SkarnHexCell*>(neighbor.Get());
        if (!beside || beside->IsOwned())
            continue;
        if (beside->HeightLevel() == cell.HeightLevel() && beside->Biome() == cell.Biome() && beside->IsConvertible())
            SearchOwnedCells(*beside);
        else if (!beside->IsRevealedForPlayer(CurrentPlayerNumber()))
        {
            ShowCell(*beside);
            _revealedNeighborCells.insert(beside);
        }
    }
    // Only now: the neighbours were compared with what grew here.
    cell.SetBiome(_mapData->OwnedBiome.Get());
}

void SkarnGameWorld::ShowCell(SkarnHexCell& cell)
{
    _revealedUnownedCells.push_back(&cell);
    cell.SetRevealedForPlayer(CurrentPlayerNumber(), true);
    cell.Looks().NewMergedState = MergedStates::Revealed;
}

// --- The region as it is ---

void SkarnGameWorld::SetCurrentBiomePreset(SkarnBiomePreset* biome)
{
    _mapData->PersistentData().CurrentBiomePreset = biome;
    for (SkarnHexCell* cell : _ownedCells)
    {
        cell->SetBiome(biome);
        cell->OnBiomeChange();
    }
    WorldGraphics->SetCurrentBiome(biome);
}

void SkarnGameWorld::SetCurrentHeightLevel(int level)
{
    _mapData->PersistentData().CurrentHeightLevel = level;
    const float height = _heightLevelIncrement * static_cast<float>(level);
    for (SkarnHexCell* cell : _ownedCells)
    {
        cell->SetHeightLevel(level);
        engine::Transform& transform = cell->GetTransform();
        const glm::vec3 position = transform.LocalPosition();
        transform.SetLocalPosition({position.x, height, position.z});
        cell->OnHeightChange();
    }
    WorldGraphics->SetCurrentHeightLevel(level);
}

bool SkarnGameWorld::ShouldEnableMana() const
{
    if (_mapData->HasSpells)
        return *_mapData->HasSpells;
    return _mapData->WorldIndex() > 0 || (_mapData->WorldIndex() == 0 && _mapData->LevelNumber() > 2);
}

SkarnHexCell* SkarnGameWorld::OriginCell() const
{
    return PlayerHeroUnit ? PlayerHeroUnit->Cell.Get() : nullptr;
}

void SkarnGameWorld::SetIsSpedUp(bool spedUp)
{
    _isSpedUp = spedUp;
    engine::Audio::Get().SetBusPitch("Level", spedUp ? SpeedUpScale : 1);
}

void SkarnGameWorld::PlayInChain(std::string_view sound) const
{
    // The steps of the cells' chimes.
    constexpr float Scale[] = {1, 1.12f, 1.26f, 1.5f, 1.68f, 2};
    const int step = std::clamp(ComboCounter - 1, 0, static_cast<int>(std::size(Scale)) - 1);
    engine::Audio::Get().Play(sound, 1, Scale[step]);
}

void SkarnGameWorld::SetObserver(int playerNumber)
{
    if (MapEventAggregator)
        MapEventAggregator->Trigger(UIEvent::DeselectMapObjectBtnEvent());
    WorldGraphics->SetObserver(playerNumber, true);
}

void SkarnGameWorld::RecalculateDistanceFromOrigin()
{
    _maxOwnedCellDistanceFromOrigin = 0;
    RaiseDistance(_ownedCells);
    RaiseDistance(_revealedUnownedCells);
}

void SkarnGameWorld::RaiseDistance(const SkarnCells& cells)
{
    const SkarnHexCell* origin = OriginCell();
    if (!origin)
        return;
    const glm::vec3 center = origin->GetTransform().Position();
    for (const SkarnHexCell* cell : cells)
        _maxOwnedCellDistanceFromOrigin =
            std::max(_maxOwnedCellDistanceFromOrigin, glm::distance(cell->GetTransform().Position(), center));
}

SkarnGameWorld::EdgeLand SkarnGameWorld::CountEdge() const
{
    EdgeLand edge;
    for (const auto& biome : _mapData->BiomesInGame)
        edge[biome.Get()].resize(static_cast<std::size_t>(_mapData->NumberOfHeights()));
    for (const SkarnHexCell* cell : _revealedNeighborCells)
        // With a wider view some of them lie further out.
        if (const auto land = edge.find(cell->Biome());
            land != edge.end() && cell->IsConvertible() && cell->IsNeighbouringCell())
            ++land->second.at(static_cast<std::size_t>(cell->HeightLevel()));
    return edge;
}

// --- Winning land ---

ConversionResult SkarnGameWorld::GetCellsToConvert(const vexa::BiomeTilePreset* targetBiome, int currentHeight,
                                                   const SkarnCells& cellsToCheck, bool convertAllInCellsToCheck)
{
    return ConversionSearch(*this, targetBiome, CurrentBiomePreset(), currentHeight)
        .Run(cellsToCheck, convertAllInCellsToCheck, GlobalData::ApplicationData().SelectedVisionType);
}

void SkarnGameWorld::Commit(const ConversionResult& result, bool isAdvanced)
{
    AddOwnedCells(result.CellsToConvert);
    AddOwnedCells(result.CellsToRevealConvert);
    const auto isOwned = [](const SkarnHexCell* cell) { return cell->IsOwned(); };
    std::erase_if(_revealedUnownedCells, isOwned);
    std::erase_if(_revealedNeighborCells, isOwned);
    // What the region has reached is no longer far from it.
    std::erase_if(_revealedFarCells, [&](SkarnHexCell* cell)
                  { return cell->IsOwned() || std::ranges::count(result.CellsToPreUpdate, cell) > 0; });

    _revealedUnownedCells.insert(_revealedUnownedCells.end(), result.CellsToReveal.begin(), result.CellsToReveal.end());
    _revealedNeighborCells.insert(result.CellsToReveal.begin(), result.CellsToReveal.end());
    _revealedNeighborCells.insert(result.NeighborCells.begin(), result.NeighborCells.end());
    RaiseDistance(result.CellsToReveal);
    UpdateCellStates(result, isAdvanced);
}

void SkarnGameWorld::FillIn(SkarnHexCell& cell, bool isAdvanced)
{
    const vexa::TerrainPersistentData& ground = OriginCell()->LevelData().Terrain;
    vexa::TerrainPersistentData& terrain = cell.LevelData().Terrain;
    terrain.TerrainTilePreset = ground.TerrainTilePreset;
    terrain.MainTile = ground.MainTile;
    cell.Looks().SetStaticState(false, false);
    cell.Looks().NewMergedState = isAdvanced ? MergedStates::ConvertingAdvanced : MergedStates::Converting;
    cell.Looks().UpdateState(true);
}

void SkarnGameWorld::CommitRevealed(const ConversionResult& result)
{
    _revealedUnownedCells.insert(_revealedUnownedCells.end(), result.CellsToReveal.begin(), result.CellsToReveal.end());
    _revealedFarCells.insert(_revealedFarCells.end(), result.CellsToReveal.begin(), result.CellsToReveal.end());
    RaiseDistance(result.CellsToReveal);
    UpdateCellStates(result, false);
}

void SkarnGameWorld::AddOwnedCells(const SkarnCells& cells)
{
    if (cells.empty())
        return;
    StatisticsSO& statistics = GlobalData::StatisticsData();
    statistics.ConvertedTiles += static_cast<std::int32_t>(cells.size());
    statistics.SetDirty(vexa::DirtyFlag::OnApplicationPause);
    for (SkarnHexCell* cell : cells)
    {
        cell->SetOwnedState(true, false);
        _ownedCells.push_back(cell);
        _ownedConvertible += cell->IsConvertible();
    }
    RaiseDistance(cells);
}

void SkarnGameWorld::UpdateCellStates(const ConversionResult& result, bool isAdvanced)
{
    using enum MergedStates;
    for (const SkarnHexCell* cell : result.ShadowsToHide)
        cell->Looks().NewShadowMergedState = ShadowMergedStates::Hiding;
    const auto show = [this](const SkarnCells& cells, MergedStates state)
    {
        for (SkarnHexCell* cell : cells)
        {
            cell->SetRevealedForPlayer(CurrentPlayerNumber(), true);
            cell->Looks().SetStaticState(false, false);
            cell->Looks().NewMergedState = cell->IsConvertible() ? state
                                           : cell->IsRevealed()  ? MergedStates::Revealed
                                                                 : MergedStates::Revealing;
            cell->SetRevealedState(true, true);
        }
    };
    show(result.CellsToReveal, Revealing);
    show(result.CellsToRevealConvert, isAdvanced ? RevealConvertingAdvanced : RevealConverting);
    show(result.CellsToConvert, isAdvanced ? ConvertingAdvanced : Converting);
    for (SkarnHexCell* cell : result.ShadowsToReveal)
    {
        cell->SetShadowState(true, false);
        cell->Looks().SetStaticState(false, false);
        cell->Looks().NewShadowMergedState = ShadowMergedStates::Revealing;
        cell->Looks().UpdateState(false);
    }
}

// --- Things on the map ---

std::shared_ptr<vexa::IBuildableMapObject>
SkarnGameWorld::CreateNewBuildableMapObject(const vexa::ABuildablePreset& preset, vexa::AHexagonCell& cell,
                                            vexa::IOwnerEntity* owner, vexa::Direction direction)
{
    auto object = preset.CreateNewMapObject(cell, *this, direction);
    if (!object)
        return nullptr;
    object->CreateGraphic(WorldGraphics.Get());
    if (auto* unique = dynamic_cast<vexa::IUniqueEntity*>(object.get()))
        RegisterEntity(*unique);
    cell.AddMapEntity(object);
    if (auto* owned = owner ? dynamic_cast<vexa::IOwnedEntity*>(object.get()) : nullptr)
        owner->RegisterOwnedEntity(*owned, true);
    if (object->Graphic())
        object->Graphic()->UpdateState(*object);
    if (auto* listener = dynamic_cast<vexa::IAddedToMapListener*>(object.get()))
    {
        listener->OnAddedToMap(*this);
        listener->OnAddedToMapNewlyCreated(*this);
    }
    return object;
}

void SkarnGameWorld::Describe(engine::TypeDescription<SkarnGameWorld>& type)
{
    type.Field("WorldGraphics", &SkarnGameWorld::WorldGraphics);
    type.Field("Haste", &SkarnGameWorld::Haste);
    type.Field("Hurry", &SkarnGameWorld::Hurry);
    type.Field("MostHurry", &SkarnGameWorld::MostHurry);
}

} // namespace skarn
