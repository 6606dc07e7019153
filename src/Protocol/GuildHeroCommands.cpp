#include "Protocol/GuildHeroCommands.h"

#include "DB/CharLevelDB.h"
#include "DB/MiscDB.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <random>

// ---- Lending ----

void NetGetGuildRentCharacterList::DoRequestOffline()
{
    static constexpr int heroes[] = {110010, 120010, 120020, 130010, 130020, 130030, 130040, 130050, 130060, 130070, 130080,
        140010, 210010, 220010, 220020, 220030, 220040, 220050, 220060, 230010, 230020, 230030, 230040, 240010, 310010};
    constexpr int heroesOnPage = 20, firstNo = 1'000'000'000;    // none of the player's own
    static std::minstd_rand random(std::random_device{}());
    const auto draw = [](int min, int max) { return std::uniform_int_distribution(min, max)(random); };

    result.page = {.cur = param.page, .total = int(std::size(heroes))};
    result.rentCnt = MiscDB::Get().rentRoundMax();
    if (param.page < 0 || param.page >= result.page.total)
        return;
    for (int i = 0; i < heroesOnPage; i++)
        result.rents.push_back({.charNo = firstNo + param.page * heroesOnPage + i,
            .charId = heroes[param.page],
            .lv = draw(1, 59),
            .ownerName = Format("Test_{0}_{1}", param.page, i),
            .power = draw(100, 9999)});
}

// The owner's things that the hero wears, in the order of his slots.
static ArenaBattlePlayer::Items WornOf(const Character& hero, const ArenaBattlePlayer::Items& items)
{
    ArenaBattlePlayer::Items worn;
    for (int64_t itemNo : hero.equipItems) {
        const auto item = std::ranges::find_if(items, [&](const auto& each) { return each && each->itemNo == itemNo; });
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
        const auto owner = std::make_shared<ArenaBattlePlayer>(ArenaBattlePlayer::Characters{hero});
        owner->gears = WornOf(*hero, result.gears);
        owner->jewels = WornOf(*hero, result.jewels);
        owner->costumes = WornOf(*hero, result.costumes);
        ICharacterManager::Get().EquipRentCharacters(owner);
    }
}

// ---- Training ----

void NetGetGuildTrainingRoomInfo::HandleResult() { IGuildManager::Get().OnTrainingCenterInfo(result); }

// In two days a hero gains what his next level takes.
static void Train(UnifiedChanged& uc, TrainingSlotInfo& slot)
{
    constexpr int64_t timeOfLevel = 48 * DateUtil::HourInMillisec;
    const auto hero = ICharacterManager::Get().FindCharacter(slot.characterId);
    const CharLevelDef* next = hero ? CharLevelDB::Get().FindDef(hero->lv + 1) : nullptr;
    const int64_t now = ClockManager::serverTime();
    if (next && slot.time > 0 && slot.time < now) {
        const int exp = int(next->exp * std::min(now - slot.time, timeOfLevel) / timeOfLevel);
        if (exp == 0)
            return;    // the time counts for the next visit
        UnifiedChangedUtil::AddCharacterExp(uc, hero->charNo, exp);
    }
    slot.time = now;
}

void NetGetGuildTrainingRoomInfo::DoRequestOffline()
{
    const TrainingCenterInfo& room = IGuildManager::Get().GetTrainingCenterInfo();
    result.helpSendCount = room.helpSendCount;
    result.helpReceiveCount = room.helpReceiveCount;
    result.slotInfo = room.slotInfo;
    for (int place = 0; place < int(result.slotInfo.size()); place++)
        if (auto& slot = result.slotInfo[size_t(place)]) {
            slot->slotNum = place;
            Train(*result.changed, *slot);
        }
}

void NetGuildTrainingHelp::HandleResult()
{
    IGuildManager::Get().OnTrainingHelpCounts(result.helpSendCount, result.helpReceiveCount);
    TellGuildModified();
}

void NetRegHeroTraining::DoRequestOffline()
{
    const auto hero = ICharacterManager::Get().FindCharacter(param.characterId);
    result.slotNum = param.slotNum;
    result.characterId = param.characterId;
    result.sheetId = hero ? hero->charId : 0;
    UnifiedChangedUtil::ModifyGuild(*result.changed).trainingCenterRegResult =
        std::make_shared<TrainingCenterRegCharacterResult>(TrainingCenterRegCharacterResult{
            .slotNum = result.slotNum, .characterId = result.characterId, .sheetId = result.sheetId});
}
