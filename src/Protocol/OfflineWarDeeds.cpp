/*
 * Turns what the player does in the war into quest progress, written as changes into the answer
 * while the stored quests stay untouched. The Count overloads look for matching quests, missions
 * in the season manager and wishes in each nation's current list, and AddProgress works out the
 * new state. CountFight translates a fight's outcome into both kinds. FillBoxes comes after
 * missions were completed and moves the boxes forward by them.
 */
#include "Protocol/OfflineWarDeeds.h"

#include "DB/GwarDailyQuestDB.h"
#include "Entity/GuildwarChange.h"
#include "Entity/PlayerStatus.h"
#include "Ports/IGuildwarManager.h"
#include "Ports/IGuildwarSeasonManager.h"

#include <algorithm>

// Looks at the first goal only and stops at its limit: 2 of 3 done and 5 more gives 3 and
// RESOLVED. The sum starts from the stored quest, not from changes already in the list, so a
// quest's whole gain must come in one call.
static void AddProgress(std::vector<QuestChange>& changes, const Quest& quest, int times)
{
    const bool isOpen = quest.state == QuestState::GOING || quest.state == QuestState::NEW;
    if (!isOpen || times < 1 || quest.goals.empty())
        return;
    const int done = std::min(quest.goals[0].done + times, quest.goals[0].cnt);
    changes.push_back({.sheetId = quest.sheetId,
        .state = IntChange{done == quest.goals[0].cnt ? QuestState::RESOLVED : QuestState::GOING},
        .dones = {{.now = done}}});
}

static std::vector<QuestChange>& ModifyMissions(UnifiedChanged& uc)
{
    if (!uc.gwarDailyQuests)
        uc.gwarDailyQuests = std::make_shared<UnifiedChanged_Quest>();
    return uc.gwarDailyQuests->changed;
}

void OfflineWarDeeds::Count(UnifiedChanged& uc, std::initializer_list<Mission> missions)
{
    for (const auto& quest : IGuildwarSeasonManager::Get().GetGwarMissonQuests())
        if (std::ranges::count(missions, Mission(quest->sheetId)))
            AddProgress(ModifyMissions(uc), *quest, 1);
}

void OfflineWarDeeds::Count(GuildwarStatusChange& war, Wish wish, int times)
{
    const auto status = IGuildwarManager::Get().GetGuildwarStatus();
    if (!status)
        return;
    // One entry for each nation, since changes are matched to nations by index. If the list exists
    // already, the smaller size bounds the loop below.
    if (!war.deplomacies)
        war.deplomacies.emplace(status->deplomacies.size());
    for (size_t nation = 0; nation < std::min(status->deplomacies.size(), war.deplomacies->size()); nation++)
        if (const auto& asked = status->deplomacies[nation].nowQuestListStatus)
            for (const auto& quest : asked->quests)
                if (Wish(quest->sheetId) == wish)
                    AddProgress((*war.deplomacies)[nation].quests, *quest, times);
}

void OfflineWarDeeds::CountFight(UnifiedChanged& uc, GuildwarStatusChange& war, int spotId, bool isWin, bool isTaken)
{
    constexpr struct {
        int kind;    // the spot's number without its level
        Wish wish;
        bool isForTaking;
    } wishes[] = {{30, Wish::TakeSprings, true}, {31, Wish::TakePastures, true}, {32, Wish::TakeLibrary, true},
        {40, Wish::TakeRuins, true}, {50, Wish::WinCastle, false}, {70, Wish::BeatLair, false}};
    Count(uc, {Mission::Fight});
    if (isTaken)
        Count(uc, {Mission::TakeSpot, Mission::TakeSpots});
    if (isWin)
        Count(war, Wish::Win);
    // Spot 312 has kind 31, so taking it counts for TakePastures. Castle and lair need only a win,
    // the others that the spot was taken.
    for (const auto& [kind, wish, isForTaking] : wishes)
        if (spotId / 10 == kind && (isForTaking ? isTaken : isWin))
            Count(war, wish);
}

void OfflineWarDeeds::FillBoxes(UnifiedChanged& uc)
{
    constexpr int boxOfDay = 102, boxOfWeek = 103;
    GwarDailyQuestDB& table = GwarDailyQuestDB::Get();
    int missions = 0, points = 0;
    // Each entry that isn't a box counts, whatever its state, so uc must hold just the completed
    // missions by now. This loop has to end before the next one, which appends to the same list.
    for (const QuestChange& completed : ModifyMissions(uc))
        if (const GwarDailyQuestDef& def = table.GetDef(completed.sheetId); def.type != boxOfDay && def.type != boxOfWeek) {
            missions++;
            points += def.clearPnt;
        }
    // The day's box grows by the number of missions, the week's by their points: two missions of
    // 10 and 20 points give 2 and 30.
    for (const auto& quest : IGuildwarSeasonManager::Get().GetGwarMissonQuests()) {
        const int type = table.GetDef(quest->sheetId).type;
        if (type == boxOfDay || type == boxOfWeek)
            AddProgress(ModifyMissions(uc), *quest, type == boxOfDay ? missions : points);
    }
}
