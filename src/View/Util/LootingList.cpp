/*
 * Turns location ids into a list for display and decides for each place whether the player can go
 * there. An id is looked up first as a location, which opens with its button, and then as a stage,
 * which opens with the stage before it or, if it is the first, with its content.
 */
#include "View/Util/LootingList.h"

#include "DB/LootingLocationDB.h"
#include "DB/StageDB.h"
#include "Framework/Log/QvDebug.h"
#include "Logic/Stage/StageUtil.h"
#include "Logic/StageId.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IGuildManager.h"
#include "Ports/IWorldManager.h"

#include <algorithm>

static bool IsOpen(ButtonType button) { return !IContentsLockManager::Get().IsLockedByBtnId(button); }

bool UiUtil::IsContentsOpenByStageType(StageType type)
{
    static constexpr std::pair<StageType, ButtonType> buttons[] = {{StageType::GuildRaid, ButtonType::WMBT_Raid},
        {StageType::Guildwar, ButtonType::LBT_War}, {StageType::Arena, ButtonType::LBT_Arena},
        {StageType::Special, ButtonType::LBT_Tower}, {StageType::Weekly, ButtonType::LBT_WeeklyDungeon},
        {StageType::LostTower, ButtonType::LBT_Abyss}};
    // A type that is not in the table counts as closed. Guild content needs membership besides an
    // open button.
    const auto* found = std::ranges::find(buttons, type, &std::pair<StageType, ButtonType>::first);
    const bool isForMembers = type == StageType::GuildRaid || type == StageType::Guildwar;
    return found != std::end(buttons) && IsOpen(found->second) && (!isForMembers || IGuildManager::Get().isJoined());
}

// Each special dungeon opens at a level of its own.
bool UiUtil::IsContentsOpenFor(const StageDef& stage)
{
    using enum ButtonType;
    static constexpr ButtonType dungeons[] = {LBT_Tower, LBT_Tower2, LBT_Tower3, LBT_Tower4, LBT_Tower5};
    // Lobby ids start at 1. An id of 0 becomes a huge unsigned number here, fails the range check
    // and falls back to the stage type.
    const size_t dungeon = size_t(StageUtil::StageIdToSpecialLobbyId(stage.id) - 1);
    return stage.type == StageType::Special && dungeon < std::size(dungeons) ? IsOpen(dungeons[dungeon])
                                                                             : IsContentsOpenByStageType(stage.type);
}

static bool IsStageOpen(const StageDef& stage)
{
    // -1 marks a stage with none before it. Normal ones are then open at once.
    if (stage.prevStageId == -1)
        return stage.type == StageType::Normal || UiUtil::IsContentsOpenFor(stage);
    const std::shared_ptr<Stage> before = IWorldManager::Get().GetStage(stage.prevStageId);
    const StageId id = stage.id;
    // World dungeons need an unlocked chapter as well as the clear of the stage before.
    return before && before->clearCount > 0
        && (!StageUtil::IsWorldDungeon(stage.type) || !StageUtil::IsChapterLocked(id.GetChapterNo(), id.GetDifficulty()));
}

std::vector<LootingItem> UiUtil::BuildLootingItemList(const std::vector<int>& locationIDs)
{
    std::vector<LootingItem> places;
    int open = 10000, closed = 9999;
    for (int id : locationIDs) {
        LootingItem place{.locationID = id, .lootingLocationDef = LootingLocationDB::Get().FindDef(id)};
        if (place.lootingLocationDef)
            place.isOpen = IsOpen(ButtonType(place.lootingLocationDef->buttonID));
        else if ((place.stageDef = StageDB::Get().FindDef(id)))
            place.isOpen = IsStageOpen(*place.stageDef);
        else {
            // An unknown id is logged and left out, so the result can be shorter than the input.
            QvDebug::Error("Invalid locationId:" + std::to_string(id));
            continue;
        }
        // Open places count up from 10001, closed ones down from 9998, and the sort puts the
        // highest first. A open, B closed, C open, D closed get 10001, 9998, 10002, 9997 and come
        // out as C, A, B, D.
        place.sortingOrder = place.isOpen ? ++open : --closed;
        places.push_back(place);
    }
    std::ranges::stable_sort(places, std::greater(), &LootingItem::sortingOrder);
    return places;
}
