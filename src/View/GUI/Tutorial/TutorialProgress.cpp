/*
 * Rebuilds the player's tutorial state from saved entries and picks the next tutorial from it.
 * Read fills _done and _started; Choose first looks for one to resume, then settles the condition
 * and hands over to ChooseBest, which compares the rows by GetScore. Stages, guild, level and
 * quests are asked afresh at each call, so the same saved state can lead to another choice later.
 */
#include "View/GUI/Tutorial/TutorialProgress.h"

#include "DB/ConstraintDB.h"
#include "DB/ContentsUnlockDB.h"
#include "DB/TutorialTaskDB.h"
#include "Engine/Base/Numbers.h"
#include "Engine/Data/Preferences.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/QvApplication.h"
#include "Ports/IGuildManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/Tutorial/TutorialUtil.h"

#include <functional>
#include <utility>

using Condition = TutorialCustomConditionType;

// ---- What the server keeps ----

void TutorialProgress::Clear()
{
    _done.clear();
    _started = 0;
}

void TutorialProgress::Read(const std::vector<std::string>& saved)
{
    Clear();
    for (const std::string& entry : saved) {
        // An empty entry must be caught before substr(1), which throws on it. What cannot be
        // parsed becomes 0 and is skipped.
        const int id = entry.empty() ? 0 : ParseInt(std::string_view(entry).substr(1)).value_or(0);
        if (id == 0)
            continue;
        // Any other first letter counts as done. With several 'S' entries the last one wins.
        if (entry[0] == 'S')
            _started = id;
        else
            _done.push_back(id);
    }
}

// ---- The next one ----

static const TutorialTaskDef* FindTask(int id) { return id > 0 ? TutorialTaskDB::Get().FindDef(id) : nullptr; }

const TutorialTaskDef* TutorialProgress::Choose(Condition condition, bool isTestMode) const
{
    // A situation told by a screen does not interrupt a tutorial that has begun, not even one from
    // specialIds on.
    if (_started > 0 && condition != Condition::None)
        return nullptr;
    if (const TutorialTaskDef* begun = FindTask(_started); begun && begun->id < specialIds)
        return begun;
    if (condition == Condition::None) {
        // The result can be ignored: the call writes condition itself and leaves None when nothing
        // fits. A building that can level up then overrides a guild screen.
        TutorialUtil::CanStartGuildLobbyTutorial(condition);
        if (ITerritoryQuestsManager::Get().HasLvUpCapableBuildings())
            condition = Condition::BuildingCanLevelUp;
    }
    // Whoever writes a tutorial tries it out.
    const int wanted = isTestMode && QvApplication::IsDevMode() ? preferences::GetInt("TutorialTool.tutorialIdReady") : 0;
    if (wanted <= 0)
        return ChooseBest(condition);
    const TutorialTaskDef* task = FindTask(wanted);
    // With ignoreGeneral the score is just 1 or 0, and IsDone is not asked, so a finished tutorial
    // can be tried again.
    return task && GetScore(*task, condition, true) > 0 ? task : nullptr;
}

// A new player's first one has no conditions. Among equals the earlier one stays.
const TutorialTaskDef* TutorialProgress::ChooseBest(Condition condition) const
{
    const TutorialTaskDef* best = nullptr;
    int bestScore = 0;
    bool isFirst = true;
    for (const TutorialTaskDef* task : TutorialTaskDB::Get().GetAllDefs()) {
        // The flag is spent before the IsDone check. Otherwise, with the first row done, a later
        // row would be returned without its conditions being asked.
        const bool isBeginning = std::exchange(isFirst, false);
        if (IsDone(task->id))
            continue;
        if (isBeginning)
            return task;
        // Starting from 0 with a strict comparison leaves out impossible rows, and also rows that
        // ask for nothing.
        if (const int score = GetScore(*task, condition); score > bestScore) {
            best = task;
            bestScore = score;
        }
    }
    return best;
}

static bool IsCleared(int stageId) { return IWorldManager::Get().GetStage(StageId(stageId))->clearCount > 0; }
// The stored level counts from 0: lv 9 is level 10.
static int GetPlayerLevel() { return IPlayerManager::Get().GetPlayerData().lv + 1; }

static bool IsQuestUnderWay(const TutorialTaskDef& task)
{
    if (task.customCondParamType != TutorialCustomCondParamType::CurrNpcQuestId)
        return true;
    const auto quest = ITerritoryQuestsManager::Get().GetTopQuest();
    return quest && quest->state == QuestState::GOING && quest->sheetId == task.customCondParamvalue;
}

// Only the first constraint of the row counts.
static bool IsUnlocked(int contentsUnlockId)
{
    const ContentsUnlockDef* row = ContentsUnlockDB::Get().FindDef(contentsUnlockId);
    const int constraintId = row && !row->constraint.empty() ? row->constraint[0] : 0;
    const ConstraintDef* constraint = constraintId ? ConstraintDB::Get().FindDef(constraintId) : nullptr;
    // A missing row, an empty constraint list or an id of 0 all count as locked.
    return constraint && GetPlayerLevel() >= constraint->corpsLv && (constraint->stageId == 0 || IsCleared(constraint->stageId));
}

// Rarer conditions weigh more than all lesser ones together.
int TutorialProgress::GetScore(const TutorialTaskDef& task, Condition condition, bool ignoreGeneral) const
{
    int score = 0;
    bool isPossible = true;
    // Requirements that are not asked add nothing, and after the first failure the later ones are
    // not evaluated. A guild requirement alone gives 10000, more than the 1111 of all four below
    // it.
    const auto ask = [&](bool isAsked, int worth, const std::function<bool()>& isMet) {
        if (!isAsked || !isPossible)
            return;
        isPossible = isMet();
        score += worth;
    };
    ask(task.reqCustomCond != Condition::None, 100000, [&] { return task.reqCustomCond == condition && IsQuestUnderWay(task); });
    ask(task.reqGuild == 1, 10000, [] { return IGuildManager::Get().isJoined(); });
    if (ignoreGeneral)
        return isPossible;
    ask(task.reqTutorialId != 0, 1000, [&] { return IsDone(task.reqTutorialId); });
    ask(task.reqStageId > 0, 100, [&] { return IsCleared(task.reqStageId); });
    ask(task.reqContentUnlockId > 0, 10, [&] { return IsUnlocked(task.reqContentUnlockId); });
    ask(task.reqPlayerLv1B != 0, 1, [&] { return GetPlayerLevel() >= task.reqPlayerLv1B; });
    return isPossible ? score : 0;
}
