#pragma once

#include "economy/CurrencyDefinition.h"
#include "hexmap/world/AGameWorld.h"
#include "level/heroes/SkarnPlayerHeroUnit.h"
#include "level/world/ConversionSearch.h"
#include "level/world/SkarnGamePlayer.h"
#include "level/world/SkarnHexCell.h"
#include "level/world/SkarnMapData.h"

#include <algorithm>
#include <map>
#include <unordered_set>

namespace skarn
{

class SkarnPlayerMana;

/// The model of a running level: its cells, the player, the hero, the owned region and what the player sees, and the
/// level's counters.
class SkarnGameWorld : public vexa::AGameWorld<SkarnHexCell, SkarnGamePlayer>
{
public:
    SkarnGameWorld();
    ~SkarnGameWorld() override;

    // --- Counters that the turns and spells write ---

    int Score = 0;
    int CompletionTurns = 0;
    int ComboCounter = 0;
    /// Until the one offer of further moves has been made.
    bool BonusTurnsAvailable = true;
    /// Those that are no obstacle.
    int CellsToConvert = 0;

    /// How much of what nobody waits for is cut short: 0 nothing, 1 all of it.
    float Haste = 0;
    /// With haste: how much faster each spell or thing of a chain plays than the one before it.
    float Hurry = 0.25f;
    float MostHurry = 3;
    /// So many times as fast, as far as there is haste.
    float Hasten(float times) const { return 1 + Haste * (times - 1); }
    float NextActSpeed()
    {
        _actSpeed = Hasten(std::min(MostHurry, 1 + Hurry * static_cast<float>(_actsInChain++)));
        return _actSpeed;
    }
    void BeginChain()
    {
        _actsInChain = 0;
        _actSpeed = 1;
    }

    engine::Ref<ASkarnWorldGraphics> WorldGraphics;
    std::unique_ptr<SkarnPlayerMana> PlayerMana;
    std::shared_ptr<SkarnPlayerHeroUnit> PlayerHeroUnit;

    // --- The map ---

    SkarnMapData& Data() const { return *_mapData; }
    vexa::IMapData* MapData() const override { return _mapData.get(); }
    vexa::HexGridType HexGridType() const { return _mapData->HexGridType(); }
    float HeightLevelIncrement() const { return _heightLevelIncrement; }
    /// Takes the map's data, shared, the level's bus and its sequencer.
    void LoadWorld(const std::vector<engine::Value>& arguments) override;
    void SaveWorld() override { _mapData->Save(); }
    void UnloadWorld() override;
    std::int32_t GetNewUniqueEntityID() override { return _mapData->PersistentData().GetNewUniqueEntityID(); }
    vexa::ITrackedValue<int>& TrackedTurnNumber() const override { return _mapData->TurnNumber(); }
    int CurrentPlayerNumber() const override { return 1; }

    int Observer() const override { return WorldGraphics->GetObserver(); }
    void SetObserver(int playerNumber) override;

    /// The first of the map's currencies counts the cells won.
    vexa::CurrencyDefinitionInt& ProgressCurrency() const;

    // --- The owned region ---

    SkarnBiomePreset* CurrentBiomePreset() const { return _mapData->PersistentData().CurrentBiomePreset.Get(); }
    /// All owned land takes it on.
    void SetCurrentBiomePreset(SkarnBiomePreset* biome);
    int CurrentHeightLevel() const { return _mapData->PersistentData().CurrentHeightLevel; }
    /// All owned land rises or sinks to it.
    void SetCurrentHeightLevel(int level);

    /// Every cell that can be won is.
    bool ConvertedAll() const { return _ownedConvertible == CellsToConvert; }
    /// The first levels of the first world have no spells.
    bool ShouldEnableMana() const;
    /// Where the hero stands; null when nowhere.
    SkarnHexCell* OriginCell() const;
    /// Everything plays faster, sounds too.
    bool IsSpedUp() const { return _isSpedUp; }
    void SetIsSpedUp(bool spedUp);
    /// Nor does the camera go from act to act when they follow each other too fast: all of the map shows more then.
    bool IsTooFastToFollow() const { return _isSpedUp || _actSpeed > MostFollowed; }
    /// What a skip applies, and the pitch of the level's sounds while it is sped up.
    float SpeedUpScale = 1;
    /// The sound of a spell or a thing: the later in its chain, the higher.
    void PlayInChain(std::string_view sound) const;

    /// In the order in which they were won.
    const SkarnCells& OwnedCells() const { return _ownedCells; }
    /// Seen, and nobody's: what moves and spells begin with.
    const SkarnCells& RevealedUnownedCells() const { return _revealedUnownedCells; }
    /// Those of them that were met at the edge of the region.
    const std::unordered_set<SkarnHexCell*>& RevealedNeighborCells() const { return _revealedNeighborCells; }
    /// Those that were uncovered far from it.
    const SkarnCells& RevealedFarCells() const { return _revealedFarCells; }
    /// The cell itself first, then ring after ring around it; what lies off the map is left out.
    SkarnCells CellsWithin(const SkarnHexCell& center, int range) const;
    /// From the hero to the farthest of all these, in world units.
    float MaxOwnedCellDistanceFromOrigin() const { return _maxOwnedCellDistanceFromOrigin; }
    /// After the hero has moved to another cell.
    void RecalculateDistanceFromOrigin();

    /// Cells of wild land at the edge of the region: for each biome, by height.
    using EdgeLand = std::map<const SkarnBiomePreset*, std::vector<int>>;
    EdgeLand CountEdge() const;

    // --- Winning land: search, commit, then play the wave ---

    /// What happens when the region takes in cells of the target biome or its own, at this height, from `cellsToCheck`
    /// on. With `convertAllInCellsToCheck` these are won whatever they are. Map objects on won cells act at once: they
    /// queue what they do.
    ConversionResult GetCellsToConvert(const vexa::BiomeTilePreset* targetBiome, int currentHeight,
                                       const SkarnCells& cellsToCheck, bool convertAllInCellsToCheck);
    /// From here on the rules see the result; only the pictures lag.
    void Commit(const ConversionResult& result, bool isAdvanced);
    /// Won water looks like the ground under the hero from now on; for the rules it stays water. A wave does this when
    /// it has come there.
    void FillIn(SkarnHexCell& cell, bool isAdvanced);
    /// For an uncovering without a search: what `result` has to reveal lies far from the region.
    void CommitRevealed(const ConversionResult& result);

    /// Right after what plays now.
    void PlayNext(std::shared_ptr<vexa::ASequenceAction> action)
    {
        MapSequencer->PrependMapEvent(std::move(action), true);
    }

    // --- Things on the map ---

    std::shared_ptr<vexa::IBuildableMapObject> CreateNewBuildableMapObject(const vexa::ABuildablePreset& preset,
                                                                           vexa::AHexagonCell& cell,
                                                                           vexa::IOwnerEntity* owner,
                                                                           vexa::Direction direction) override;

    static void Describe(engine::TypeDescription<SkarnGameWorld>& type);

private:
    /// As the game is played, the first two spells or things of a chain.
    static constexpr float MostFollowed = 1.7f;

    void CreatePlayer();
    void CreateCells();
    std::shared_ptr<vexa::IMapEntity> LoadMapEntity(SkarnHexCell& cell,
                                                    const std::shared_ptr<vexa::IMapEntityData>& record);
    void PlaceHero();
    void InitializeOwnedCells();
    void SearchOwnedCells(SkarnHexCell& cell);
    /// From the start on: no wave shows it.
    void ShowCell(SkarnHexCell& cell);

    void AddOwnedCells(const SkarnCells& cells);
    void UpdateCellStates(const ConversionResult& result, bool isAdvanced);
    void RaiseDistance(const SkarnCells& cells);

    std::shared_ptr<SkarnMapData> _mapData;
    SkarnCells _ownedCells;
    SkarnCells _revealedUnownedCells;
    SkarnCells _revealedFarCells;
    std::unordered_set<SkarnHexCell*> _revealedNeighborCells;
    float _heightLevelIncrement = 0;
    float _maxOwnedCellDistanceFromOrigin = 0;
    int _ownedConvertible = 0;
    int _actsInChain = 0;
    float _actSpeed = 1;
    bool _isSpedUp = false;
};

} // namespace skarn
