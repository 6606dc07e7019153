#pragma once
#include "Engine/Base/Registry.h"
#include "Logic/StageId.h"

struct BattleContext;

ENUM(BattleStreakState, int, None, Progressing, Cancelled)
ENUM(BattleStreakCancelReason, int, None, BattleLose, LootingComplete, InventoryFull, DailyLimit, LackOfTicket, LackOfStemina,
    QuestComplete)

// A stage that is fought again and again by itself, until the player or something else stops it. The screens of a streak share
// this record; it survives scene changes.
//
// Between two battles it is on its way: over the map and the popups into the next one. Whoever leaves a battle on any other way
// has ended it.
class BattleStreakStatus {
public:
    // `Cancelled` keeps everything for the result screen.
    static BattleStreakState GetState() { return _state; }
    static bool IsProgressing() { return _state == BattleStreakState::Progressing; }
    static BattleStreakCancelReason GetCancelReason() { return _cancelReason; }
    static StageId GetStageId() { return _stageId; }
    static int GetSuccessCount() { return _successCount; }
    static int GetFailureCount() { return _failureCount; }

    struct BattleResult {
        int playTimeSec = 0, clearStars = 0;
    };
    static const std::vector<BattleResult>& GetBattleResults() { return _battleStreakResults; }

    // The player has chosen to go on although a goal was reached.
    static inline bool dontInterruptWhenTerritoryQuestDone = false, dontInterruptWhenItemLootingDone = false;

    static void Start(StageId stageIdToGo);
    static void Clear();
    static bool LeadsTo(StageId stageId) { return IsProgressing() && _stageId == stageId; }
    static void GoOn() { _isOnItsWay = true; }    // the next battle follows by itself
    static bool IsOnItsWay() { return _isOnItsWay; }
    static void OnBattleEntered(StageId stageId);
    static void OnBattleLeft();
    static void OnEntryRefused();
    static bool Cancel(BattleStreakCancelReason reason);                      // false when there is none
    static bool TryStop(BattleStreakCancelReason reason, bool showMsgBox);    // the same
    static std::string GetCancelMsg(BattleStreakCancelReason reason);
    static void AddBattleResult(const BattleContext& ctx);

    // Fewer pictures a second after some battles that nobody has touched.
    static void DoCountUp();
    static void ResetStreakCountForLPM();    // somebody plays
    static void TryRestrictFrameRate();
    static void RestoreFrameRate();

    static void DoBattleStreakEndVibrate();

private:
    static inline BattleStreakState _state{};
    static inline bool _isOnItsWay = false;
    static inline BattleStreakCancelReason _cancelReason{};
    static inline StageId _stageId = StageId::Invalid;
    static inline int _successCount = 0, _failureCount = 0;
    static inline std::vector<BattleResult> _battleStreakResults;
    static inline int _streakCountForLPM = 0;
};
