/*
 * Lights the red marks of quests from the lists handed in, one list per index, and sums four of
 * them up in a group mark. Bits in _withReward remember which lists hold a reward, so the group
 * can be worked out when only one list is at hand. The achievements of heroes are also lit by a
 * hero who can be summoned or evolved, which stays out of those bits.
 */
#include "Logic/Redmark/QuestRedMarkManager.h"

#include "DB/CharAchievementDB.h"
#include "DB/CharacterDB.h"
#include "Framework/Math/BitFlags.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/ICharacterManager.h"

DATA_MANAGER(QuestRedMarkManager)

using enum RedMarkIndex;
static constexpr RedMarkIndex groupMembers[] = {quest_daily, quest_weekly, quest_achievement, quest_charAchievement};

QuestRedMarkManager::QuestRedMarkManager() : RedMarksOf("QuestRedMarkManager")
{
    for (const RedMarkIndex index : groupMembers)
        AddNode(index);
    AddNode(questGroup);
    AddNode(quest_lostTower);
}

static bool CanHeroGrow(const Quest& achievement)
{
    const CharAchievementDef* def = CharAchievementDB::Get().FindDef(achievement.sheetId);
    const CharacterDef* hero = def ? CharacterDB::Get().FindDef(def->charId) : nullptr;
    // An achievement or hero missing from the tables counts as one who cannot grow.
    if (!hero)
        return false;
    if (CharacterUtil::IsSummonable(*hero, false))
        return true;
    const auto owned = ICharacterManager::Get().FindCharacterRegardlessRarity(def->charId);
    return owned && CharacterUtil::IsEvolvable(*owned);
}

// The group counts rewards alone, not heroes who could grow.
void QuestRedMarkManager::UpdateRedmark(RedMarkIndex index, const Quests& quests, bool checkTimeRange, int type0, int type1)
{
    RedMarkNode& node = GetNode(index, "UpdateRedmark");
    const bool hasReward = QuestUtil::ContainsResolvedQuests(quests, checkTimeRange, type0, type1);
    hasReward ? LongBitFlags::SetFlagIndex(_withReward, int(index)) : LongBitFlags::ClearFlagIndex(_withReward, int(index));
    // Skipped while a reward waits, since the mark is lit anyway; the next list without a reward
    // works it out afresh.
    if (index == quest_charAchievement && !hasReward)
        _canHeroGrow = std::ranges::any_of(quests, [](const auto& quest) { return CanHeroGrow(*quest); });
    if (index != questGroup)
        node.Light(hasReward || (index == quest_charAchievement && _canHeroGrow));

    // The lost tower has no part in the group, so its update leaves that mark alone.
    if (index != quest_lostTower)
        GetNode(questGroup, "UpdateRedmark").Light(std::ranges::any_of(groupMembers, [this](RedMarkIndex member) {
            return LongBitFlags::HasFlagIndex(_withReward, int(member));
        }));
}
