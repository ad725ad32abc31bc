#include "progress/MainCampaignSO.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>
#include <stdexcept>

namespace skarn
{
namespace
{

std::size_t IndexOf(std::int32_t number)
{
    if (number < 0)
        throw std::invalid_argument("Levels and pages count from 0, not " + std::to_string(number));
    return static_cast<std::size_t>(number);
}

template <class Record>
const Record* Find(const std::vector<Record>& records, std::int32_t number)
{
    const std::size_t index = IndexOf(number);
    return index < records.size() ? &records[index] : nullptr;
}

template <class Record>
void Store(std::vector<Record>& records, std::int32_t number, const Record& record)
{
    const std::size_t index = IndexOf(number);
    if (index >= records.size())
        records.resize(index + 1);
    records[index] = record;
}

} // namespace

const LevelData* MainCampaignSO::TryGetLevelData(std::int32_t levelNumber) const
{
    const LevelData* data = Find(_levels, levelNumber);
    return data && data->BestTurns != LevelData::NeverStarted ? data : nullptr;
}

std::optional<CampaignLevelData> MainCampaignSO::TryGetCampaignLevelData(std::int32_t levelNumber) const
{
    const LevelData* data = TryGetLevelData(levelNumber);
    return data ? std::optional(CampaignLevelData{levelNumber, *data}) : std::nullopt;
}

void MainCampaignSO::InitializeLevelData(std::int32_t levelNumber)
{
    if (!TryGetLevelData(levelNumber))
        SetCampaignLevelData({levelNumber, {}});
}

void MainCampaignSO::SetCampaignLevelData(const CampaignLevelData& level)
{
    _levels.resize(std::max(_levels.size(), IndexOf(level.LevelNumber)), {.BestTurns = LevelData::NeverStarted});
    Store(_levels, level.LevelNumber, level.Data);
    const std::int32_t page = level.LevelNumber / LevelsPerPage;
    if (!TryGetPageData(page) && HasAllStars(page))
        SetPageData({page, {}});
    SetDirty(vexa::DirtyFlag::OnEndOfFrame);
}

bool MainCampaignSO::HasAllStars(std::int32_t pageNumber) const
{
    int stars = 0;
    for (std::int32_t level = pageNumber * LevelsPerPage; level < (pageNumber + 1) * LevelsPerPage; ++level)
        if (const LevelData* data = TryGetLevelData(level))
            stars += data->Stars;
    return stars == StarsPerPage;
}

bool MainCampaignSO::IsLevelCompleted(std::int32_t levelNumber) const
{
    const LevelData* data = TryGetLevelData(levelNumber);
    return data && data->Stars > 0;
}

bool MainCampaignSO::IsLevelUnlocked(std::int32_t levelNumber) const
{
    return levelNumber == 0 || IsLevelCompleted(levelNumber - 1);
}

std::int32_t MainCampaignSO::GetCompletedLevelsCount() const
{
    return static_cast<std::int32_t>(
        std::ranges::count_if(_levels, [](const LevelData& level) { return level.Stars > 0; }));
}

const PageData* MainCampaignSO::TryGetPageData(std::int32_t pageNumber) const
{
    return Find(_pages, pageNumber);
}

void MainCampaignSO::SetPageData(const CampaignPageData& page)
{
    Store(_pages, page.PageNumber, page.Data);
    SetDirty(vexa::DirtyFlag::OnEndOfFrame);
}

bool MainCampaignSO::IsGiftForPageClaimed(std::int32_t pageNumber) const
{
    const PageData* page = TryGetPageData(pageNumber);
    return page && page->GiftClaimed;
}

std::int32_t MainCampaignSO::GetNumberOfPageGiftClaimed() const
{
    return static_cast<std::int32_t>(std::ranges::count(_pages, true, &PageData::GiftClaimed));
}

bool MainCampaignSO::IsHigherPageGiftNotClaimed(std::int32_t pageNumber) const
{
    return IsGiftWaiting(pageNumber + 1, INT32_MAX);
}

bool MainCampaignSO::IsGiftWaiting(std::int32_t firstPage, std::int32_t endPage) const
{
    const auto end = std::min<std::int32_t>(endPage, static_cast<std::int32_t>(_pages.size()));
    for (std::int32_t page = firstPage; page < end; ++page)
        // A page may only have a record because a later one is complete.
        if (!_pages[IndexOf(page)].GiftClaimed && HasAllStars(page))
            return true;
    return false;
}

void LevelData::Describe(engine::TypeDescription<LevelData>& type)
{
    type.Field("S", &LevelData::Stars);
    type.Field("BT", &LevelData::BestTurns);
    type.Field("BS", &LevelData::BestScore);
}

void PageData::Describe(engine::TypeDescription<PageData>& type)
{
    type.Field("GiftClaimed", &PageData::GiftClaimed);
}

void MainCampaignSO::Describe(engine::TypeDescription<MainCampaignSO>& type)
{
    type.Field("Lvls", &MainCampaignSO::_levels);
    type.Field("Pages", &MainCampaignSO::_pages);
}

} // namespace skarn
