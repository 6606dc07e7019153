/*
 * Answers the lending and training requests without a server. Other members' heroes are computed
 * from uid, level and party rather than stored, so repeated requests agree as long as those stay
 * the same. What the player does to them is kept in OfflineBook, and what happens to his own
 * heroes and guild goes into result.changed. Training has no timer: the time since the last visit
 * is turned into experience when the room is asked for.
 */
#include "DB/CharLevelDB.h"
#include "DB/CharacterDB.h"
#include "DB/MiscDB.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Option/OfflineBook.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/GuildDailyCommands.h"
#include "Protocol/GuildHeroCommands.h"
#include "Protocol/OfflineNobility.h"
#include "Protocol/UnifiedChangedUtil.h"

#include <algorithm>
#include <utility>

using UnifiedChangedUtil::ModifyGuild;
static int64_t Now() { return ClockManager::serverTime(); }

static std::shared_ptr<GuildMember> FindMember(int64_t uid)
{
    const auto members = IGuildManager::Get().members();
    const auto member = std::ranges::find(members, uid, &GuildMember::uid);
    // A uid that nobody has gives null, so callers must check before they use the member.
    return member == members.end() ? nullptr : *member;
}

// ---- Heroes that are lent ----

void NetRegisterGuildRentCharacter::DoRequestOffline()
{
    const auto& slots = IGuildManager::Get().own().rents;
    int64_t forTime = 0, forUsers = 0;
    for (const RegisterCharacter& hero : param.characters) {
        // Only an entry that empties an existing slot pays out. Putting a hero in, or an idx out
        // of range, adds no income.
        if (hero.charNo <= 0 && hero.idx >= 0 && size_t(hero.idx) < slots.size()) {
            const GuildUtil::LendIncome income = GuildUtil::GetLendIncome(slots[size_t(hero.idx)]);
            forTime += income.forTime;
            forUsers += income.forUsers;
        }
        // The slot is written whether or not it paid. A negative charNo is stored as 0, and
        // rentTime starts again from now.
        ModifyGuild(*result.changed)
            .rents.push_back(
                {.idx = hero.idx, .charNo = LongChange{std::max<int64_t>(hero.charNo, 0)}, .rentTime = LongChange{Now()}});
    }
    const auto pay = [this](int64_t gold) {
        const Reward reward(RewardType::General, int(gold), PredefinedItemId::Gold);
        // Without income no reward is created, so the list is empty rather than holding a reward
        // of 0 gold.
        return gold > 0 ? UnifiedChangedUtil::CreateReward(*result.changed, reward) : std::vector<Reward>();
    };
    result.rentTimeRewards = pay(forTime);
    result.rentUserRewards = pay(forUsers);
}

// Each member lends the heroes of his party. The player's own he has anyway.
void NetGetGuildRentCharacterList::DoRequestOffline()
{
    // Numbers are given by place in the list, the first hero getting firstNo itself. They shift
    // when members or parties change.
    constexpr int heroesOnPage = 20, firstNo = 1'000'000'000;    // none of the player's own
    std::vector<GuildRentCharacterSimple> lent;
    auto lenders = IGuildManager::Get().members();
    std::erase(lenders, IGuildManager::Get().self());
    for (const std::shared_ptr<GuildMember>& member : lenders)
        for (const ArenaCharacter& hero : member->party)
            lent.push_back({.charNo = firstNo + std::ssize(lent),
                .charId = hero.charId,
                .lv = hero.lv,
                .grade = hero.grade,
                .ownerName = member->name,
                .power = CharacterUtil::GetTotalPower(CharacterDB::Get().GetDef(hero.charId), hero.lv, hero.grade)});
    // Rounds up to whole pages: 45 heroes give (45 + 19) / 20 = 3.
    result.page = {.cur = param.page, .total = (int(lent.size()) + heroesOnPage - 1) / heroesOnPage};
    result.rentCnt = std::max(0, MiscDB::Get().rentRoundMax() - OfflineBook::Get().rentedHeroes);
    // A page past the end gives an empty list and a negative one gives the first. With 45 heroes
    // page 2 holds 40 to 44, and page 5 is cut from 100 to 45 and holds none.
    const int begin = std::clamp(param.page * heroesOnPage, 0, int(lent.size()));
    result.rents.assign(lent.begin() + begin, lent.begin() + std::min(begin + heroesOnPage, int(lent.size())));
}

// ---- Training ----

// A help is worth a tenth of what the hero's next level takes.
static constexpr int helpsForLevel = 10;

// Makes up a member's trainees from his uid, with the player's helps added. Uid 7 has 7 % 4 = 3
// heroes, numbered 71, 72 and 73. Since there are at most 3 slots, the last digit never runs over
// into another member's numbers.
static std::vector<TrainingCenterMemberCharacterInfo> GetTrainees(const GuildMember& member)
{
    static constexpr int heroes[] = {220010, 110010, 230010, 130010, 120010};
    std::vector<TrainingCenterMemberCharacterInfo> trainees;
    for (int slot = 0; slot < int(member.uid % 4); slot++) {
        const int64_t charNo = member.uid * 10 + slot + 1;
        // The book holds one entry for each help, so a hero helped twice is counted twice.
        const int helps = int(std::ranges::count(OfflineBook::Get().helpedHeroes, charNo));
        // Slots 0, 1 and 2 start with 3, 5 and 6 tenths. Five helps bring slot 2 to 11, which is
        // one level more and 1 tenth of the next.
        const int progress = (slot + 2) * 10 / 6 + helps;    // in tenths of a level
        const int level = std::max(1, member.lv - 2 - slot * 3) + progress / helpsForLevel;
        const CharLevelDef* next = CharLevelDB::Get().FindDef(level + 1);
        // On the last level there is no next one, so the experience stays 0.
        trainees.push_back({.slotNum = slot,
            .characterId = charNo,
            .sheetId = heroes[size_t(member.uid + slot) % std::size(heroes)],
            .cur_level = level,
            .cur_experience = next ? next->exp * (progress % helpsForLevel) / helpsForLevel : 0});
    }
    return trainees;
}

void NetGuildTrainingMember::DoRequestOffline()
{
    for (const std::shared_ptr<GuildMember>& member : IGuildManager::Get().members())
        if (member != IGuildManager::Get().self())
            result.memberList.push_back({.id = member->uid,
                .lv = member->lv,
                .portrait = member->portrait,
                .badge = member->badge,
                .nobility = member->nobility,
                .name = member->name,
                .characCount = int(GetTrainees(*member).size()),
                .recvHelpCount = int(member->uid % 3)});
}

// ---- Guests: every few hours one comes and helps a hero of the player ----

static constexpr int64_t timeBetweenGuests = 3 * DateUtil::HourInMillisec;

// Takes a whole day back from the next reset: with 20 hours left, the day began 4 hours ago.
static int64_t GetBeginOfDay()
{
    return Now() - DateUtil::DayInMillisec
        + int64_t(IGuildManager::Get().GetRemainingAttentionResetTime().GetTotalMilliseconds());
}

// The order of the members is the order in which guests come, so the list of guests and TakeHelp
// agree on who has been here.
static std::vector<std::shared_ptr<GuildMember>> GetPossibleGuests()
{
    auto members = IGuildManager::Get().members();
    std::erase_if(
        members, [](const auto& member) { return member == IGuildManager::Get().self() || GetTrainees(*member).empty(); });
    return members;
}

void NetGetGuildTrainingGuest::DoRequestOffline()
{
    const auto guests = GetPossibleGuests();
    // The room counts the helps still free, so those received are the limit less that count: 5 - 3
    // = 2.
    const int came =
        MiscDB::Get().trainingCenterReceiveHelpLimitCount() - IGuildManager::Get().GetTrainingCenterInfo().helpReceiveCount;
    // Runs backwards to put the latest guest first. Two guests stand at 6 and 3 hours after the
    // day began, and none at all starts the loop at -1.
    for (int i = std::min(came, int(guests.size())) - 1; i >= 0; i--)
        result.helpList.push_back({.helperId = guests[size_t(i)]->uid,
            .lv = guests[size_t(i)]->lv,
            .portrait = guests[size_t(i)]->portrait,
            .badge = guests[size_t(i)]->badge,
            .nobility = guests[size_t(i)]->nobility,
            .name = guests[size_t(i)]->name,
            .time = GetBeginOfDay() + (i + 1) * timeBetweenGuests});
}

static void TakeHelp(UnifiedChanged& uc, TrainingCenterInfo& room)
{
    const int limit = MiscDB::Get().trainingCenterReceiveHelpLimitCount();
    // Guests due by now. Seven hours into the day that is 7 / 3 = 2, unless the limit or the
    // number of members is smaller.
    const int most = std::min({limit, int(GetPossibleGuests().size()), int((Now() - GetBeginOfDay()) / timeBetweenGuests)});
    // Guests help only the first hero in training.
    const auto trainee = std::ranges::find_if(room.slotInfo, [](const auto& slot) { return slot && slot->characterId != 0; });
    const auto hero = trainee == room.slotInfo.end() ? nullptr : ICharacterManager::Get().FindCharacter((*trainee)->characterId);
    const CharLevelDef* next = hero ? CharLevelDB::Get().FindDef(hero->lv + 1) : nullptr;
    // Only what hasn't been counted yet: with 3 due, a limit of 5 and 4 left, one was taken before
    // and 2 remain. Without a hero, or on his last level, nothing is used up and the guests wait.
    const int helps = next ? most - (limit - room.helpReceiveCount) : 0;
    if (helps <= 0)
        return;
    UnifiedChangedUtil::AddCharacterExp(uc, hero->charNo, next->exp * helps / helpsForLevel);
    // Lowering the count here keeps the same guests from paying again on the next visit.
    room.helpReceiveCount -= helps;
}

void NetGuildTrainingOtherUserDetailInfo::DoRequestOffline()
{
    if (const auto member = FindMember(param.guildMemeberPlayerId))
        result.characterList = GetTrainees(*member);
}

void NetGuildTrainingHelp::DoRequestOffline()
{
    const TrainingCenterInfo& room = IGuildManager::Get().GetTrainingCenterInfo();
    if (room.helpSendCount <= 0)
        Refuse(ErrorCode::ERROR_TRAINING_CENTER_HELP_SEND_LIMIT_COUNT);
    const auto member = FindMember(param.guildMemeberId);
    const auto trainees = member ? GetTrainees(*member) : std::vector<TrainingCenterMemberCharacterInfo>();
    const auto hero = std::ranges::find(trainees, param.characterId, &TrainingCenterMemberCharacterInfo::characterId);
    result.helpSendCount = std::max(0, room.helpSendCount - 1);
    result.helpReceiveCount = room.helpReceiveCount;
    if (hero == trainees.end())
        return;
    // Must come before GetTrainees is called again, as that counts the book. A hero at 9 tenths
    // then shows the next level with 0 experience. His index still fits, because number and order
    // of the trainees depend on the uid alone.
    OfflineBook::Get().helpedHeroes.push_back(param.characterId);
    const auto helped = GetTrainees(*member)[size_t(hero - trainees.begin())];
    result.cur_level = helped.cur_level;
    result.cur_experience = helped.cur_experience;
    OfflineNobility::Earn(*result.changed, PlayerGuildNobilityPntIdx::TrainingHelp, MiscDB::Get().trainingNobilityPnt().at(0));
}

// In two days a hero gains what his next level takes.
static int GetTrainedExp(const Character& hero, int64_t time)
{
    constexpr int64_t timeOfLevel = 48 * DateUtil::HourInMillisec;
    int64_t gained = 0;
    int held = hero.exp;
    // Goes level by level, as each needs another amount. With 400 of 1000 held, 72 hours fill the
    // missing 600 in 28.8 hours, and the other 43.2 give 1800 of the next 2000, so 2400 in all.
    for (int lv = hero.lv + 1; time > 0; lv++) {
        const CharLevelDef* next = CharLevelDB::Get().FindDef(lv);
        // Ends at the last level and keeps the division below from meeting a 0.
        if (!next || next->exp == 0)
            break;
        // What the hero holds counts only for his first level; exchange sets it to 0 for those
        // after.
        const int64_t missing = next->exp - std::exchange(held, 0);
        gained += std::min(missing, next->exp * time / timeOfLevel);
        // When the time doesn't fill the level, this brings it to 0 or below and ends the loop.
        time -= missing * timeOfLevel / next->exp;
    }
    return int(gained);
}

// Below a tower of growth it goes a little faster.
static void Train(UnifiedChanged& uc, TrainingSlotInfo& slot)
{
    constexpr int percentForLevel = 2;
    const int rate = 100 + percentForLevel * GuildUtil::GetTowerLevel(GuildTowerType::Growth);
    const auto hero = ICharacterManager::Get().FindCharacter(slot.characterId);
    const int64_t now = ClockManager::serverTime();
    if (hero && slot.time > 0 && slot.time < now) {
        // The tower stretches the time, not the experience: at tower level 5 the rate is 110, and
        // 10 hours count as 11.
        const int exp = GetTrainedExp(*hero, (now - slot.time) * rate / 100);
        if (exp == 0)
            return;    // the time counts for the next visit
        UnifiedChangedUtil::AddCharacterExp(uc, hero->charNo, exp);
    }
    // Also reached by a slot without a known hero or with a time that is 0 or not yet past, which
    // then starts counting from now.
    slot.time = now;
}

void NetGetGuildTrainingRoomInfo::DoRequestOffline()
{
    const TrainingCenterInfo& room = IGuildManager::Get().GetTrainingCenterInfo();
    result.helpSendCount = room.helpSendCount;
    result.helpReceiveCount = room.helpReceiveCount;
    result.slotInfo = room.slotInfo;
    // Works on the counts and slots copied into result above, so those copies have to come first.
    TakeHelp(*result.changed, result);
    for (int place = 0; place < int(result.slotInfo.size()); place++)
        if (auto& slot = result.slotInfo[size_t(place)]) {
            slot->slotNum = place;
            Train(*result.changed, *slot);
        }
}

void NetRegHeroTraining::DoRequestOffline()
{
    const auto hero = ICharacterManager::Get().FindCharacter(param.characterId);
    result.slotNum = param.slotNum;
    result.characterId = param.characterId;
    // An unknown hero is still answered, with sheetId 0.
    result.sheetId = hero ? hero->charId : 0;
    // The guild's change carries the same three values as the result, copied one by one so that
    // the rest of the result stays out.
    UnifiedChangedUtil::ModifyGuild(*result.changed).trainingCenterRegResult =
        std::make_shared<TrainingCenterRegCharacterResult>(TrainingCenterRegCharacterResult{
            .slotNum = result.slotNum, .characterId = result.characterId, .sheetId = result.sheetId});
}
