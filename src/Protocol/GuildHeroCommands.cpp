/*
 * Hands the answers about rented heroes and training to the managers. Rented heroes are first
 * matched with the things they wear and then equipped one at a time, while training answers go to
 * IGuildManager as they come.
 */
#include "Protocol/GuildHeroCommands.h"

#include "Entity/ArenaBattlePlayer.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"

#include <algorithm>

// ---- Lending ----

// The owner's things that the hero wears, in the order of his slots.
static ArenaBattlePlayer::Items WornOf(const Character& hero, const ArenaBattlePlayer::Items& items)
{
    ArenaBattlePlayer::Items worn;
    for (int64_t itemNo : hero.equipItems) {
        const auto item = std::ranges::find_if(items, [&](const auto& each) { return each && each->itemNo == itemNo; });
        // A slot with 0 is skipped, and so is a number without an item in the answer, so the list
        // can be shorter than equipItems.
        if (itemNo && item != items.end())
            worn.push_back(*item);
    }
    return worn;
}

void NetGetRentHeroDetailInfo::HandleResult()
{
    for (const std::shared_ptr<Character>& hero : result.characters) {
        if (!hero || !ICharacterManager::Get().IsRentHeroNo(hero->charNo))
            continue;
        // The answer mixes the things of all its heroes, so each hero gets an owner of his own
        // with only what he wears.
        const auto owner = std::make_shared<ArenaBattlePlayer>(ArenaBattlePlayer::Characters{hero});
        owner->gears = WornOf(*hero, result.gears);
        owner->jewels = WornOf(*hero, result.jewels);
        owner->costumes = WornOf(*hero, result.costumes);
        ICharacterManager::Get().EquipRentCharacters(owner);
    }
}

// ---- Training ----

void NetGetGuildTrainingRoomInfo::HandleResult() { IGuildManager::Get().OnTrainingCenterInfo(result); }

void NetGuildTrainingHelp::HandleResult()
{
    IGuildManager::Get().OnTrainingHelpCounts(result.helpSendCount, result.helpReceiveCount);
    TellGuildModified();
}
