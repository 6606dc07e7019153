// Plays a new player's first eight weeks without a server, and tells how he gets on: before each stage how strong he is and how
// often he would win, and how long he has to stay where he can win already.
//   build/release/progress [MOST_REPEATS]
// Ends with 1 when some stage keeps him longer than that (600). He grows with what his battles, missions and days bring him and
// buys nothing. The dungeons he only tries, as soon as his level opens them and until he would win there.
#include "DB/ChapterDB.h"
#include "DB/CharacterDB.h"
#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/StageDB.h"
#include "DB/StockItemDB.h"
#include "Engine/Data/Paths.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/LazyUpdateType.h"
#include "Logic/BattleSetup.h"
#include "Logic/Common/GameConst.h"
#include "Logic/GameLogic.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/IPartyManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IStageRewardManagers.h"
#include "Protocol/BattleCommands.h"
#include "Protocol/EquipCommands.h"
#include "Protocol/ForgeCommands.h"
#include "Protocol/HeroCommands.h"
#include "Protocol/QuestCommands.h"
#include "tests/Logic/Battle/DemoBattle.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <set>
#include <utility>

// Runs the real game logic in this process, on a clock that the program moves by hand. Days owns
// both and has to be built before the managers are used. For each stage main collects rewards,
// spends them on the party and samples ten fights; while he would lose or the chapter is locked,
// he repeats an earlier stage, five battles a round. Try only simulates and decides, whereas Win
// reports a victory without fighting it and moves the clock, which fills the day count that ends
// the run.
static PlayerStatus& Player() { return IPlayerManager::Get().GetPlayerData(); }
static std::vector<std::shared_ptr<Character>> GetParty()
{
    std::vector<std::shared_ptr<Character>> heroes;
    for (const int64_t charNo : IPartyManager::Get().GetCurrParty().charNos)
        if (charNo != 0)
            heroes.push_back(ICharacterManager::Get().GetCharacter(charNo));
    return heroes;
}

// ---- The days ----

class Days {
public:
    Days()
    {
        ClockManager::hasGameLogic = [] { return true; };
        DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
        _clock = world::Create("Clock")->Add<ClockManager>();
        // No time passes here, but the clock gets its first moment, _begin, before the game logic
        // is initialised.
        Pass({});
        _game.Init();
    }
    // Moves the clock in one leap. However long it is, the game logic gets a single Every1s update
    // afterwards, so four hours are one step and not 14,400.
    void Pass(TimeSpan time)
    {
        _now = _now + time;
        FrontInfo::SetOnlineForUnitTest();    // only then the clock takes a time
        _clock->SetServerTime(_now.GetMilliseconds());
        _clock->UpdateClock();
        FrontInfo::ClearOnlineMode();
        if (GameLogic::Instance)
            _game.OnLazyUpdate(LazyUpdateType::Every1s);
    }
    double GetCount() const { return double(_now.GetMilliseconds() - _begin.GetMilliseconds()) / TimeStampConst::Day; }

private:
    const DateTime _begin = DateTime::Of(2030, 3, 4, 8);
    DateTime _now = _begin;
    Ref<ClockManager> _clock;
    GameLogic _game;
};

// ---- How he grows ----

static void Equip(const Character& hero)
{
    for (int slot = int(ItemWearType::Helmet); slot <= int(ItemWearType::Ring); slot++) {
        const int64_t worn = size_t(slot) < hero.equipItems.size() ? hero.equipItems[size_t(slot)] : 0;
        int power = worn ? ItemUtil::GetTotalPower(*IItemManager::Get().GetItem(worn)) : 0;
        int64_t best = 0;
        // power starts as that of the worn piece and rises with each better find, so only a
        // strictly stronger one is attached: with 120 worn and 120, 150 and 140 to choose from,
        // 150 wins.
        for (const auto& item : IItemManager::Get().GetItems(ItemType::Gear, true, int(hero.charDefCache()->battle))) {
            const int owner = GearItemDB::Get().GetDef(item->itemId).charIdOrJobType;
            // An owner up to 10 ties the piece to no single hero. Above that the last digit is
            // dropped: owner 1013 fits hero 1011, as both give 101, while 1021 gives 102 and is
            // passed over.
            const bool isSomebodyElses = owner > 10 && owner / 10 != hero.charId / 10;
            if (item->itemDefCache()->wear != ItemWearType(slot) || isSomebodyElses || ItemUtil::GetTotalPower(*item) <= power)
                continue;
            best = item->itemNo;
            power = ItemUtil::GetTotalPower(*item);
        }
        if (best != 0)
            NetSend(NetEquipAttach(hero.charNo, {{.idx = slot, .itemNo = best}}, true));
    }
}

static void Read(const Character& hero)
{
    const auto findBook = [] {
        for (const StockItemDef* def : StockItemDB::Get().FindExpItemDef())
            if (const auto book = IItemManager::Get().FindStackItem(def->id); book && book->stack > 0)
                return book->itemNo;
        return int64_t(0);
    };
    // One book at a time, so that the level is checked before each; the search runs anew because a
    // stack may be used up, and 0 ends the loop.
    for (int64_t book = findBook(); book != 0 && CharacterUtil::CanLevelUp(hero); book = findBook())
        NetSend(NetStockItemUse({{book, hero.charNo, 1}}));
}

static void Finish(int64_t itemNo)
{
    constexpr int whetstone = 610011, most = 5, goldLeft = 5'000;
    const auto gear = IItemManager::Get().FindItem(itemNo);
    for (int i = 0; gear && i < most && gear->lv < GameConst::MaxItemLv; i++) {
        const auto stones = IItemManager::Get().FindStackItem(whetstone);
        const int needed = ItemUtil::GetEnhanceMaterialCount(*gear);
        // Stones, need and gold are read anew for each step. Gold is weighed before it: with 5,000
        // he goes on, with 4,999 he stops.
        if (needed <= 0 || !stones || stones->stack < needed || Player().gold < goldLeft)
            return;
        NetSend(NetItemEnhance(itemNo, {stones->itemNo}, false));
    }
}

static void Grow()
{
    constexpr int goldLeft = 20'000;    // promotion comes first
    for (const auto& hero : GetParty()) {
        // Changing gear comes before Finish, so the whetstones go to what he wears now and not to
        // what he has just taken off.
        Equip(*hero);
        Read(*hero);
        const int64_t charNo = hero->charNo;
        // Ten steps at most, here and for promotion, so the loop ends even if a command leaves the
        // hero as he was.
        for (int step = 0; step < 10 && CharacterUtil::IsEvolvable(*hero); step++)
            ICharacterManager::Get().SendEvolution(charNo);
        for (int step = 0; step < 10 && CharacterUtil::IsPromotable(*hero); step++)
            ICharacterManager::Get().SendPromotion(charNo);
        // A skill rises no further than the hero's own lv, and only while its price leaves 20,000:
        // a step for 3,000 needs 23,000 gold.
        for (int skill = 0; skill < int(hero->skillLvs.size()); skill++)
            while (hero->skillLvs[size_t(skill)] < hero->lv
                && Player().gold >= goldLeft + MiscDB::Get().skillupGolds().at(size_t(hero->skillLvs[size_t(skill)])))
                NetSend(NetSkillup(charNo, {{skill, 1}}));
        for (const int64_t itemNo : std::vector(hero->equipItems))
            if (itemNo != 0)
                Finish(itemNo);
    }
}

// Gathers the ids of the resolved quests first and sends them in one command, so the list is no
// longer being walked when the command runs. Null entries are passed over, and with nothing
// resolved nothing is sent.
template<class Command, class List, class... Options> static void Take(const List& quests, Options... options)
{
    std::vector<int> ids;
    for (const auto& quest : quests)
        if (quest && quest->state == QuestState::RESOLVED)
            ids.push_back(quest->sheetId);
    if (!ids.empty())
        NetSend(Command(ids, options...));
}

static void TakeRewards()
{
    Take<NetMissionReward>(IMissionManager::Get().GetQuests(), true, true);
    Take<NetMissionReward>(IMissionManager::Get().GetQuests(), true, true);    // the boxes that these filled
    Take<NetAchievementReward>(IAchievementManager::Get().GetQuests(), true);
    Take<NetCharAchievementReward>(IAchievementManager::Get().GetHeroQuests(), true);
    if (Player().openQuestListStatus)
        Take<NetCompleteOpenEvent>(Player().openQuestListStatus->quests);
    for (const ChapterDef* chapter : ChapterDB::Get().GetAllDefs()) {
        Take<NetCompleteStageAccReward>(IStageAccDataManager::Get().GetChapterAccRewardsList(chapter->id));
        // Clear quests go by chapter and stage alone: chapter 3, stage 7 is 307, where main plays
        // 30701. The vector of one lets Take skip a null quest.
        for (int stage = 1; stage <= 10; stage++)
            Take<NetCompleteStageClearReward>(
                std::vector{IStageClearDataManager::Get().GetClearStageQuest(chapter->id * 100 + stage)});
    }
}

// ---- His battles ----

struct Outcome {
    int wins = 0, stars = 0, fights = 0;
    bool IsLikely() const { return wins * 2 > fights; }
    // Stars per win, rounded down and at least 1: 17 stars and 6 wins give 2. Without a win the
    // divisor is 1.
    int GetStars() const { return std::max(1, stars / std::max(1, wins)); }
};

static Outcome Try(int stageId, int luck)
{
    Outcome outcome{.fights = 10};
    for (int i = 0; i < outcome.fights; i++) {
        DemoBattle battle(stageId);
        // The same luck brings the same ten seeds: luck 2 and i 3 give 62 + 23757 + 1 = 23820.
        // main passes the battles so far, so each round draws others.
        battle.seed = luck * 31 + i * 7919 + 1;
        battle.ports.heroes = BattleSetup::ports.heroes;
        battle.ctx->buildingBuff = IPlayerManager::Get().GetBuildingBuff();
        outcome.wins += battle.Fight() == VictoryType::Win;
        outcome.stars += battle.ctx->starCnt;
    }
    return outcome;
}

// False: not again today.
static bool Win(Days& days, int stageId, int stars)
{
    const StageDef& stage = StageDB::Get().GetDef(stageId);
    while (StageUtil::GetCurrStamina(stage) < StageUtil::CalcRequiredStamina(stage))
        days.Pass(TimeSpan::FromHours(4));
    bool isInside = false;
    // isInside is read as soon as NetSend returns, so the reply has to come within the call. A
    // refusal is discarded and leaves it false; repeat then turns to another stage.
    NetSend(
        NetEnterBattle(StageId(stageId), int(CharacterPartyType::Default)), [&](const EnterStageResult&) { isInside = true; },
        [](const NetError&) { return NetErrorResult::Discard; });
    if (!isInside)
        return false;
    NetSend(NetExitBattle(VictoryType::Win, StageId(stageId), stars + 1, nullptr));
    days.Pass(TimeSpan::FromSeconds(90));
    return true;
}

static void TryDungeons()
{
    using enum StageType;
    // Kept across calls: a dungeon once won is not fought again, and one tried before is reported
    // only when it is won.
    static std::set<int> tried, won;
    for (const StageDef* stage : StageDB::Get().GetAllDefs()) {
        const bool isDungeon = stage->type == Boss || stage->type == Special || stage->type == Weekly;
        // lv counts from 0, so it is compared as lv + 1: at lv 9 a dungeon with reqLv 10 is open,
        // one with 11 is not.
        if (!isDungeon || stage->reqLv > Player().lv + 1 || won.contains(stage->id))
            continue;
        const Outcome outcome = Try(stage->id, 1);
        const bool isFirst = tried.insert(stage->id).second;
        if (outcome.IsLikely())
            won.insert(stage->id);
        if (isFirst || outcome.IsLikely())
            std::printf("        %s, %d: %d%% at level %d\n", stage->Name().c_str(), stage->id,
                outcome.wins * 100 / outcome.fights, Player().lv + 1);
    }
}

static void Tell(const Days& days, int stageId, const Outcome& outcome, int repeats, int battles)
{
    int power = 0;
    std::string heroes;
    for (const auto& hero : GetParty()) {
        power += CharacterUtil::GetTotalPower(*hero);
        heroes += Format(" {0}/{1}", hero->lv + 1, hero->grade);
    }
    std::printf("%-7d %5d %8d %8d %4d%% %5d %8d %6.1f %9d %s\n", stageId, Player().lv + 1, power,
        StageDB::Get().GetDef(stageId).reqPower, outcome.wins * 100 / outcome.fights, repeats, battles, days.GetCount(),
        int(Player().gold), heroes.c_str());
    std::fflush(stdout);
}

int main(int count, char** arguments)
{
    constexpr int repeatsAtOnce = 5, wantedDays = 56;
    // atoi gives 0 for text that is no number; then each stage has to be won at the first
    // sampling, as five repeats already exceed it.
    const int patience = count > 1 ? std::atoi(arguments[1]) : 600;
    // mkdtemp makes a new directory and writes its name over the X's in folder. The data path has
    // to be set before Days starts the game.
    std::string folder = std::filesystem::temp_directory_path() / "progress-XXXXXX";
    paths::data = mkdtemp(folder.data());
    I18N::ChangeLanguage(LangType::ENG);    // for the names of places
    Days days;
    int last = 10101, lastUnlimited = last, battles = 0, longest = 0, level = -1;
    const auto repeat = [&] {
        if (!Win(days, last, 3))
            Win(days, lastUnlimited, 3);
        battles++;
    };
    std::printf("stage   level    power   needed  wins again  battles   days      gold  heroes: level/grade\n");
    for (const ChapterDef* chapter : ChapterDB::Get().GetAllDefs())
        for (int number = 1; number <= 10 && days.GetCount() < wantedDays; number++) {
            const int stageId = chapter->id * 10000 + number * 100 + 1;
            int repeats = 0;
            Outcome outcome;
            // exchange stores the present level and returns the one before, so dungeons are tried
            // only after he has risen; the -1 at the start makes the first stage count as a rise.
            if (std::exchange(level, int(Player().lv)) != Player().lv)
                TryDungeons();
            // With 600 the party is sampled at 0, 5 and so on up to 600 repeats, 121 times. Then
            // repeats is 605, which tells the check below that no break was reached.
            for (; repeats <= patience; repeats += repeatsAtOnce) {
                TakeRewards();
                Grow();
                outcome = Try(stageId, battles);
                if (outcome.IsLikely() && !StageUtil::IsChapterLocked(chapter->id, StageDifficultyType::Easy))
                    break;
                for (int i = 0; i < repeatsAtOnce; i++)
                    repeat();
            }
            Tell(days, stageId, outcome, repeats, battles);
            longest = std::max(longest, repeats);
            if (repeats > patience)
                return 1;
            Win(days, stageId, outcome.GetStars());
            battles++;
            last = stageId;
            if (StageDB::Get().GetDef(stageId).dailyLimit < 0)
                lastUnlimited = stageId;
        }
    std::printf("The longest stay: %d battles\n", longest);
}
