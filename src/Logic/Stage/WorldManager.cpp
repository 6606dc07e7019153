/*
 * Holds the player's stage records and derives from them how far he has come and which dungeons
 * deserve a red mark. The list of records is shared with the player status, so what a battle
 * writes here is in the status too. Frontiers are cached and red marks are refreshed by the clock;
 * OnStagesChanged discards the first and requests the second. Code that changes a clear count must
 * therefore call it afterwards, or the old answers remain.
 */
#include "Logic/Stage/WorldManager.h"

#include "DB/ChapterDB.h"
#include "DB/MiscDB.h"
#include "DB/SpecialLobbyDB.h"
#include "DB/StageDB.h"
#include "DB/TutorialTaskDB.h"
#include "DB/WeeklyLobbyDB.h"
#include "Entity/StageResult.h"
#include "Framework/Math/QvUtilRules.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Common/GameSchedule.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Option/GeneralOption.h"
#include "Logic/Platform/Achievements.h"
#include "Logic/Stage/StageUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Ports/IStageRewardManagers.h"
#include "Ports/ITutorialManager.h"

#include <algorithm>
#include <climits>
#include <utility>

DATA_MANAGER(WorldManager)

WorldManager::WorldManager() : EntityDataManager(DataKeeper::WorldManager), _stageListStatus(std::make_shared<StageListStatus>())
{
}

void WorldManager::InitForOffline()
{
    PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // The new list is put into the player data first and shared from there, so that records added
    // later are part of it.
    if (!player.stageListStatus)
        player.stageListStatus = std::make_shared<StageListStatus>();
    _stageListStatus = player.stageListStatus;
    OnStagesChanged();
}

void WorldManager::OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status)
{
    if (!status->stageListStatus)
        status->stageListStatus = std::make_shared<StageListStatus>();
    _stageListStatus = status->stageListStatus;
    const StageId lastEntered = _stageListStatus->lastEnteredSheetId;
    // A stage beyond the last chapter is not taken over; the field keeps its former value, while
    // the list keeps its own.
    if (lastEntered.GetChapterNo() <= MiscDB::Get().maxChapterNo())
        _lastEnteredStageId = lastEntered;
    OnStagesChanged();
    // The intro asks for the frontier, so it must come after OnStagesChanged. Before it, a
    // frontier cached from the former list could answer.
    TryStartChapterIntro();
}

void WorldManager::OnStagesChanged()
{
    // The caches are emptied before the listeners are called, so one that asks for the frontier
    // gets the new one.
    std::ranges::fill(_frontiers, std::nullopt);
    _needUpdateRedmarks = true;
    LogicEvents::onStageListModified();
    IContentsLockManager::Get().KnockLockerRoom();
}

// The player comes home after the last stage of a chapter: the next one is introduced, once.
void WorldManager::TryStartChapterIntro() const
{
    const int cleared = GetMaxClearedChapter(), next = cleared + 1;
    const ChapterDef* chapter = ChapterDB::Get().FindDef(cleared);
    if (!chapter || !chapter->endingDialogAttrib().nextIntro)
        return;
    // The intro is left out once the first easy stage of the next chapter is cleared or the option
    // already names that chapter. This method only reads the option.
    if (IsClearedStage(StageId(next, 1, 1)) || GeneralOption::Get().chapterIntroState == next)
        return;
    // The number is set before the event, so that it is in place when the event is handled.
    ITutorialManager::Get().SetChapterNoForPlayIntro(next);
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::NeedNewChapterIntro);
}

// ---- The frontier ----

WorldManager::World WorldManager::WorldOf(StageId stageId)
{
    const int chapterNo = stageId.GetChapterNo();
    // Everything outside 9900 to 9999 counts as Main, dungeons included; CalcFrontier sorts those
    // out by their chapter number.
    return chapterNo >= 9900 && chapterNo <= 9999 ? World::W99 : World::Main;
}

const WorldManager::Frontier& WorldManager::GetFrontier(World world) const
{
    auto& frontier = _frontiers[int(world)];
    // Worked out at the first question after a change. The reference points into the cache, so do
    // not hold it across OnStagesChanged.
    if (!frontier)
        frontier = CalcFrontier(world);
    return *frontier;
}

// Only easy stages count, and in the main story only the ten of a chapter, not its boss.
WorldManager::Frontier WorldManager::CalcFrontier(World world) const
{
    const bool isMain = world == World::Main;
    const int maxChapterNo = isMain ? MiscDB::Get().maxChapterNo() : GameConst::MaxW99ChapterId;
    Frontier frontier;
    for (const auto& stage : _stageListStatus->stages) {
        const StageId id = stage->sheetId;
        // Records can exist without a clear, since OnExitStage also adds them for stages that
        // merely share a key. A last digit of 1 marks the easy stages.
        if (stage->clearCount < 1 || id % 10 != 1 || WorldOf(id) != world)
            continue;
        if (isMain && (id.GetChapterNo() > maxChapterNo || id.GetStageNo() > 10))
            continue;
        // Records stand in no promised order, so the greatest id is taken as the furthest stage.
        frontier.cleared = std::max<int>(frontier.cleared, id);
    }
    if (frontier.cleared == StageId::Invalid) {
        frontier.enterable = isMain ? InitialTutorialStageId : InitialW99StageId;
        return frontier;
    }
    const StageId next = StageDB::Get().GetDef(frontier.cleared).nextStageId;
    // If there is no next stage, or it lies beyond the last chapter, the player stays at the one
    // he cleared. With a maximum of 12, a next stage in chapter 13 is not offered.
    frontier.enterable = next != StageId::Invalid && next.GetChapterNo() <= maxChapterNo ? next : frontier.cleared;
    return frontier;
}

int WorldManager::GetMaxClearedChapter() const
{
    const Frontier& frontier = GetFrontier(World::Main);
    const int cleared = frontier.cleared.GetChapterNo(), enterable = frontier.enterable.GetChapterNo();
    if (frontier.cleared == StageId::Invalid)
        return -1;
    // If the next stage is still in chapter 3, only chapter 2 is complete; if it is in chapter 4,
    // chapter 3 is. A larger jump gives -1, as does a player without clears.
    return cleared == enterable ? cleared - 1 : cleared + 1 == enterable ? cleared : -1;
}

// ---- Single stages ----

bool WorldManager::IsClearedStage(StageId stageId) const { return GetStage(stageId)->clearCount > 0; }

std::shared_ptr<Stage> WorldManager::GetStage(StageId stageId) const
{
    const auto stage = FindStage([stageId](const Stage& played) { return played.sheetId == stageId; });
    return stage ? stage : IWorldManager::GetStage(stageId);
}

std::shared_ptr<Stage> WorldManager::FindStage(const std::function<bool(const Stage&)>& fits) const
{
    const auto found = std::ranges::find_if(_stageListStatus->stages, [&](const auto& stage) { return fits(*stage); });
    return found == _stageListStatus->stages.end() ? nullptr : *found;
}

IWorldManager::Stages WorldManager::FindAllStages(const std::function<bool(const Stage&)>& fits) const
{
    Stages found;
    std::ranges::copy_if(_stageListStatus->stages, std::back_inserter(found), [&](const auto& stage) { return fits(*stage); });
    return found;
}

Stage& WorldManager::GetOrAddStage(StageId stageId)
{
    for (const auto& stage : _stageListStatus->stages)
        if (stage->sheetId == stageId)
            return *stage;
    // The list holds pointers, so a reference returned earlier stays valid when the list grows.
    // OnExitStage adds further records while it holds one.
    return *_stageListStatus->stages.emplace_back(IWorldManager::GetStage(stageId));
}

void WorldManager::SetLastEnteredStageId(StageId stageId)
{
    // The field and the list must agree, because the next OnPlayerStatus reads the stage back from
    // the list.
    _lastEnteredStageId = stageId;
    _stageListStatus->lastEnteredSheetId = stageId;
}

// ---- The end of a battle ----

void WorldManager::OnExitStage(StageId stageId, const StageResultBase& result,
    const std::optional<IntChangeOldNow>& newClearGrade, const std::optional<IntChangeOldNow>& newClearPoint)
{
    const StageDef& stageDef = StageDB::Get().GetDef(stageId);
    const auto countPlays = [&result](Stage& stage) {
        stage.playCountForDailyLimit = result.playCountForDailyLimit;
        stage.lastClearTimeForDailyLimit = result.lastClearTimeForDailyLimit;
        stage.resetCount = result.resetCount;
    };
    Stage& stage = GetOrAddStage(stageId);
    // Must be read before the next line overwrites the count.
    const bool isFirstClear = stage.clearCount == 0;
    stage.clearCount = result.clearCount;
    // A separately reported grade or point change takes precedence over the value in the result.
    stage.clearGrade = newClearGrade ? newClearGrade->now : result.clearGrade;
    stage.clearPoint = newClearPoint ? newClearPoint->now : result.clearPoint;
    countPlays(stage);
    // Stages with one key share their entries, so each gets the same counts, with a record added
    // where there is none. Key 0 has to be left out, or all stages without a key would count
    // together.
    if (stageDef.dailyLimitKey != 0)
        for (const StageDef* other : StageDB::Get().GetAllDefs())
            if (other->dailyLimitKey == stageDef.dailyLimitKey && other->id != stageId)
                countPlays(GetOrAddStage(other->id));
    if (stageDef.type == StageType::Normal || WorldOf(stageId) == World::W99)
        SetLastEnteredStageId(stageId);
    if (isFirstClear)
        OnFirstClear(stageId);
    // Comes after all records are written, as listeners may read any of them.
    OnStagesChanged();
    GameStatusData::Save();
}

void WorldManager::OnFirstClear(StageId stageId)
{
    // The difficulty is not tested, so a first clear of this stage in another difficulty reports
    // the deed again.
    if (stageId.GetChapterNo() == 1 && stageId.GetStageNo() == 10)
        ReportDeed(Deed::ClearedFirstChapter);

    const bool mayAsk = IPlayerManager::Get().GetPlayerData().sysInfoReviewFlag == 1
        && FrontInfo::remotedClientType != ClientType::CLIENT_TYPE_SUBMISSION;
    if (stageId.GetChapterNo() == 2 && stageId.GetStageNo() == 10 && mayAsk)
        INetScreens::Get().ShowSystemMsgBox(
            {.title = Tr("알림"), .text = Tr("별점_리뷰"), .type = MsgBoxType::YesNo, .onClosed = [](bool isOk) {
                 const std::vector<std::string>& urls = MiscDB::Get().marketReviewUrls();
                 const auto market = size_t(QvApplication::marketType());
                 // The market serves as an index into the addresses, so one without an entry opens
                 // nothing.
                 if (isOk && market < urls.size())
                     IScreens::Get().ShowWebview(urls[market]);
             }});
    IPlayerManager::Get().SetNeedSendPlayerInfo();
}

// ---- Red marks ----

// Dungeons open and count anew at hours of their own, also while somebody plays.
void WorldManager::OnEverySeconds()
{
    const int64_t minute = ClockManager::serverTime() / TimeStampConst::Minute;
    // The right side runs even when the flag is already set, so the minute is noted each time.
    // With || it would be skipped, and the next second would repeat the work.
    _needUpdateRedmarks |= std::exchange(_checkedMinute, minute) != minute;
    if (!std::exchange(_needUpdateRedmarks, false))
        return;
    _hasSpecialDungeonRedmark = TestSpecialDungeonRedmark();
    _hasWeeklyDungeonRedmark = TestWeeklyDungeonRedmark();
}

bool WorldManager::IsOpen(const StageDef& stageDef) const
{
    // A previous stage of -1 means that none is required, and this is tested before any record is
    // looked up.
    return DeveloperConfig::Get().misc.contentsUnlock || stageDef.prevStageId == -1 || IsClearedStage(stageDef.prevStageId);
}

static std::vector<const StageDef*> GetLobbyStages(StageType type, int lobbyId)
{
    std::vector<const StageDef*> stages;
    for (const StageDef* stage : StageDB::Get().GetAllDefs())
        if (stage->type == type && StageId(stage->id).GetStageNo() == lobbyId)
            stages.push_back(stage);
    return stages;
}

// The first stage of a lobby says how often its stages may be entered.
static bool HasEntriesLeft(const std::vector<const StageDef*>& lobbyStages)
{
    // Needs at least one stage. Both callers make sure of that by asking any_of first, which is
    // false for an empty list.
    return StageUtil::CountEntriesLeft(*lobbyStages[0]) > 0;
}

bool WorldManager::TestWeeklyDungeonRedmark() const
{
    const int today = QvUtil::DetermineWeeklyDungeonDayOfWeek();
    return std::ranges::any_of(WeeklyLobbyDB::Get().GetAllDefs(), [&](const WeeklyLobbyDef* lobby) {
        const auto stages = GetLobbyStages(StageType::Weekly, lobby->id);
        // The cheap test of the day comes first, and the entries are counted last, once some stage
        // is known to be open.
        return QvUtil::IsWeeklyDungeonOpen(lobby->openDayOfWeek, today)
            && std::ranges::any_of(stages, [&](auto* stage) { return IsOpen(*stage); }) && HasEntriesLeft(stages);
    });
}

bool WorldManager::TestSpecialDungeonRedmark() const
{
    // The stored level is one below the level that reqLv means: a stored 19 meets a reqLv of 20.
    // With the developer switch, INT_MAX meets any.
    const int lv1b = DeveloperConfig::Get().misc.contentsUnlock ? INT_MAX : IPlayerManager::Get().GetPlayerData().lv + 1;
    return std::ranges::any_of(SpecialLobbyDB::Get().GetAllDefs(), [&](const SpecialLobbyDef* lobby) {
        const auto stages = GetLobbyStages(StageType::Special, lobby->id);
        return std::ranges::any_of(stages, [&](auto* stage) { return lv1b >= stage->reqLv && IsOpen(*stage); })
            && HasEntriesLeft(stages);
    });
}

bool WorldManager::HasRedMarkStageClearRewards(int chapterId) const
{
    const int lastId = ChapterDB::Get().GetDef(chapterId).chapterEndId1;
    // Steps of 100 go to the next stage in the same difficulty, from 200501 to 200601. The quest
    // id is the same number without its last two digits, here 2005.
    for (int id = StageId(chapterId, 1, 1); id <= lastId; id += 100) {
        if (StageDB::Get().GetDef(id).type != StageType::Normal)
            continue;
        const auto quest = IStageClearDataManager::Get().GetClearStageQuest(id / 100);
        if (quest && quest->state == QuestState::RESOLVED)
            return true;
    }
    return false;
}

bool WorldManager::HasRedMarkStageAccClearRewards(int chapterId) const
{
    // A chapter without its three active quests reports only NEW states, so it shows no mark.
    return std::ranges::count(StageUtil::GetChapterAccRewardValues(chapterId).questStates, int(QuestState::RESOLVED)) > 0;
}

bool WorldManager::HasRedMarkAllChapterStageClearRewards() const
{
    // Covers the main story only and stops at the first chapter with a reward to collect.
    for (int chapterId = 1; chapterId <= MiscDB::Get().maxChapterNo(); chapterId++)
        if (HasRedMarkStageClearRewards(chapterId) || HasRedMarkStageAccClearRewards(chapterId))
            return true;
    return false;
}
