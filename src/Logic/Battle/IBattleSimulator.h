#pragma once
#include "DB/BattleVocabulary.h"
#include "Engine/Base/Vec.h"
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/BattleRecords.h"
#include "Logic/TS/ScenarioTypes.h"

class Beacon;
class Object;
struct ArenaBattleCtx;
struct GuildwarBattleCtx;
struct GuildwarSpotDataChange;
struct LostTowerBattleCtx;
struct RaidContext;
template<class T> class Ref;

// The running battle, as its scene, its screens and its views see it.
class IBattleSimulator {
public:
    using IActors = std::vector<IActor*>;

    virtual ~IBattleSimulator() = default;

    // What the player orders; acts at once.
    virtual void GiveCommand(const Cmd& cmd) = 0;
    virtual void TurnOffAllySkillReservations() = 0;

    // Orders given while the player has stopped the time: recorded by party slot, carried out together.
    virtual void PrepareTacticData() = 0;
    virtual void SetTacticGoalPos(IActor& actor, Vec3 position) = 0;
    virtual void SetTacticAttackTarget(IActor& actor, IActor* target) = 0;
    virtual void GetTacticData(const IActor& actor, IActor*& attackTarget, Vec3& goalPos) const = 0;
    virtual void ApplyTacticData() = 0;

    // Who is there. Lists are copies, in the order in which the actors came.
    virtual IActors GetAllIActors() const = 0;
    virtual IActors GetAllIActorsForTeam(TeamType team) const = 0;
    virtual IActors GetAllIActorsExcept(bool includeDead, const IActors& excluded) const = 0;
    virtual int GetTeamActorCount(TeamType team) const = 0;
    virtual int GetAlivePartyActorCount(TeamType team) const = 0;
    virtual IActor* FindActorByDebugName(const std::string& debugName) const = 0;
    virtual IActor* FindIActorByName(const std::string& nameKey) const = 0;       // or "#2", "$2": a party slot
    virtual IActor* FindAllyIActorByIdx(int slotIdx) const = 0;                   // alive
    virtual IActor* GetIActorByPartyIdx(TeamType team, int slotIdx) const = 0;    // alive or not
    virtual IActor* FindBossActor() const = 0;
    virtual IActor* CreateSkillTestActor(TeamType team, const std::string& name, const CharacterDef& charDef, int lv,
        const std::string& beaconName, int partyIdx, ActorProxy* proxy) = 0;

    // The battlefield.
    virtual Beacon* GetCenterBeacon() const = 0;
    virtual Beacon* FindBeacon(const std::string& fullName) const = 0;
    virtual Ref<Object> GetBeaconTransform(const std::string& fullName) const = 0;
    virtual bool IsPositionInBattleArea(Vec3 position) const = 0;
    virtual const std::string& GetRoomCameraName() const = 0;

    // Standing still and going on.
    virtual bool HasHold() const = 0;
    virtual bool HasHoldOrAISupressed() const = 0;
    virtual void HoldBattle(BattleHoldFlags reason) = 0;
    virtual void ResumeBattle(BattleHoldFlags reason) = 0;
    virtual void StopPlayback() = 0;
    virtual void ResumePlayback() = 0;
    virtual bool IsFirstUpdateCalled(int& frameNo) const = 0;
    virtual void OnRoomCameraMoveDone() = 0;
    virtual void OnActorDialog(IActor* talkingActor, bool isBegin) = 0;

    // The end.
    virtual void EndBattle(TS::SuccessType result, TS::EndScenarioPostOp postOp, bool byGuildwarNoti) = 0;
    virtual void CancelBattle() = 0;
    virtual VictoryType GetVictory() const = 0;
    virtual int GetVictoryStarCount() const = 0;
    virtual void OnAfterExitProtocol() = 0;
    virtual bool HasGotExitProtocol() const = 0;

    // Where it stands.
    virtual BattleContext& GetBattleCtx() const = 0;
    virtual IScenarioSystem* GetScenario() const = 0;
    virtual const StageDef* GetStageDef() const = 0;
    virtual BattleState GetState() const = 0;
    virtual float GetStateTime() const = 0;
    virtual int GetRoundCnt() const = 0;
    virtual int GetRoundIdx() const = 0;
    virtual int GetRoomCnt() const = 0;
    virtual int GetRoomIdx() const = 0;
    virtual int GetWaveCnt() const = 0;
    virtual int GetWaveIdx() const = 0;
    virtual float GetRoomTime() const = 0;    // seconds of fighting
    virtual float GetPlayTime() const = 0;
    virtual float GetRemainPlayTime() const = 0;    // may be negative
    virtual float GetRoundTimeout() const = 0;
    virtual float GetPlayTimeout() const = 0;
    virtual float GetBattleTimeout() const = 0;    // what is left of the limit that counts, or 0
    virtual int GetDroppedItemCnt() const = 0;
    virtual int GetAllyPartyMemberCnt() const = 0;
    virtual int GetEnemyPartyMemberCnt() const = 0;
    virtual int64_t GetAllyPartyActorNo(int slotIdx) const = 0;    // 0: an empty slot

    // What the player's buttons may do.
    virtual bool CanClickBattleUi(BattleUiCategory category) const = 0;
    virtual bool IsAutoSkillMode() const = 0;
    virtual void SetAutoSkillMode(bool isOn) = 0;
    virtual bool KeepBattleSpeedNormal() const = 0;    // no battle asks for it
    virtual CoolLeftInfo GetSKillCoolLeftInfo(int partyIdx, int skillIdx, bool isExtendedSkill) const = 0;

    // The guardian: called in when its MP is full.
    virtual int GetGuardianMP() const = 0;
    virtual const BattleCharacterInfo* GetGuardianChar() const = 0;
    virtual const GuardianDef* GetGuardianCharDef() const = 0;
    virtual bool IsGuaridanForTutorial() const = 0;
    virtual void ReserveGuardianSkill(bool enable) = 0;
    virtual bool IsGuardianSkillReserved(TeamType team) const = 0;
    virtual void CastGuardianSkill(int charId, int charLv, int grade, int skillId, const std::vector<int>& skillLvs) = 0;

    // Game modes.
    virtual RaidContext* GetRaidContext() const = 0;
    virtual GuildwarBattleCtx* GetGuildwarContext() const = 0;
    virtual ArenaBattleCtx* GetArenaBattleContext() const = 0;
    virtual LostTowerBattleCtx* GetLostTowerBattleContext() const = 0;
    virtual void ApplyGuildwarSpotHpChange(const GuildwarSpotDataChange& spotChange, bool byNoti) = 0;

    // Cut scenes.
    virtual bool IsCutScenePermitted() const = 0;
    virtual bool CheckBattleFirstCutScene() const = 0;    // a boss whose scene the player has seen
    virtual void SetBattleFirstCutScene() = 0;
    virtual void PlaySkillVisual(IActor& actor, const std::string& skillVisualName) = 0;
    virtual void ShowHideAllTargetEffects(bool show) = 0;

    virtual void DestroySimul() = 0;
};

struct IBattleSimulator_ {
    static inline IBattleSimulator* Instance = nullptr;    // none outside battles
    static IBattleSimulator& Get() { return *Instance; }
};
