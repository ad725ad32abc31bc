#pragma once

#include "foundation/saving/ASaveObject.h"

#include <cstdint>
#include <optional>
#include <vector>

namespace skarn
{

/// The best results of one level.
struct LevelData
{
    static constexpr std::int16_t NoTurns = 32767;
    /// Of a level that was skipped: it only holds the place before a later one.
    static constexpr std::int16_t NeverStarted = -1;

    /// 0 to 3; above 0 the level is completed.
    std::uint8_t Stars = 0;
    std::int16_t BestTurns = NoTurns;
    std::int32_t BestScore = 0;

    bool operator==(const LevelData&) const = default;
    static void Describe(engine::TypeDescription<LevelData>& type);
};

/// A page of twenty levels that has all its stars.
struct PageData
{
    bool GiftClaimed = false;

    bool operator==(const PageData&) const = default;
    static void Describe(engine::TypeDescription<PageData>& type);
};

struct CampaignLevelData
{
    std::int32_t LevelNumber = 0;
    LevelData Data;
};

struct CampaignPageData
{
    std::int32_t PageNumber = 0;
    PageData Data;
};

/// The player's progress in one world. Levels and pages count from 0; a level has a record from its first start on. A
/// negative number is an error. Every change is saved at the end of the frame.
class MainCampaignSO : public vexa::AJsonSaveObjectDirty
{
public:
    static constexpr std::int32_t LevelsPerPage = 20;
    static constexpr std::int32_t StarsPerPage = 60;

    /// None when the level was never started.
    const LevelData* TryGetLevelData(std::int32_t levelNumber) const;
    /// The same as a record of its own, to be changed and stored again.
    std::optional<CampaignLevelData> TryGetCampaignLevelData(std::int32_t levelNumber) const;
    /// Makes the record of a level that is started for the first time.
    void InitializeLevelData(std::int32_t levelNumber);
    void SetCampaignLevelData(const CampaignLevelData& level);
    bool IsLevelCompleted(std::int32_t levelNumber) const;
    bool IsLevelUnlocked(std::int32_t levelNumber) const;
    std::int32_t GetCompletedLevelsCount() const;

    /// None while the page lacks a star.
    const PageData* TryGetPageData(std::int32_t pageNumber) const;
    void SetPageData(const CampaignPageData& page);
    void SetGiftClaimed(std::int32_t pageNumber) { SetPageData({pageNumber, {true}}); }
    bool IsGiftForPageClaimed(std::int32_t pageNumber) const;
    std::int32_t GetNumberOfPageGiftClaimed() const;
    /// Is a gift waiting on any page, on a later one, on an earlier one?
    bool IsNotClaimedGiftForPageCompletion() const { return IsGiftWaiting(0, INT32_MAX); }
    bool IsHigherPageGiftNotClaimed(std::int32_t pageNumber) const;
    bool IsLowerPageGiftNotClaimed(std::int32_t pageNumber) const { return IsGiftWaiting(0, pageNumber); }

    static void Describe(engine::TypeDescription<MainCampaignSO>& type);

private:
    bool HasAllStars(std::int32_t pageNumber) const;
    bool IsGiftWaiting(std::int32_t firstPage, std::int32_t endPage) const;

    std::vector<LevelData> _levels;
    std::vector<PageData> _pages;
};

} // namespace skarn
