#pragma once
#include "Logic/Battle/BattleFwd.h"
#include "Logic/Battle/IStatusEffect.h"
#include "Logic/Battle/SfxRef.h"

namespace GameLogicInternal {

    // One buff, debuff or crowd control: how strong it is, how long it lasts, and what it deals every second. What it means for
    // its holder, the holder works out itself.
    class StatusEffect final : public IStatusEffect {
    public:
        StatusEffect(Actor* caster, Actor& holder, const SkillDef& skillDef, int casterSkillLv, int overlapCnt, int roundIdx);
        ~StatusEffect() override;

        const int _casterActorId, _roundIdx;
        int64_t _protectHP = 0;              // what is left of a shield
        int skillBuffEnhance = 0;            // of its caster, in ten-thousandths
        Actor* _gimmickActor = nullptr;      // lives no longer than this
        StatusEffect* _boundSE = nullptr;    // the link before it in a chain

        void OnSimUpdate(float deltaTime);
        void Destroy();    // ends what it has started; the holder then drops it
        bool IsDestroyed() const { return _state == State::Destroyed; }
        void SetPlaybackSpeed(float speed);
        void CreateSfx(ActorProxy* chainTarget);
        void DestroySfx();

        const SkillDef& GetSkillDef() const override { return _skillDef; }
        CCType GetCCType() const override { return _ccType; }
        int GetOverlapCnt() const override { return _overlapCnt; }
        BuffType GetBuffType() const { return _buffType; }
        int GetBuffParam() const { return _buffParam; }
        int GetCasterSkillLv() const { return _casterSkillLv; }
        int GetBuffValAdd() const;
        int GetBuffValMul() const;
        float GetFinalBuffTime() const { return _finalBuffTime; }
        void SetFinalBuffTime(float seconds) { _finalBuffTime = seconds > 0 ? seconds : 0; }
        float GetLocalTime() const { return _localTime; }
        Actor& GetHolder() const { return _actor; }

    private:
        enum class State { Active, Destroyed };
        enum class FatalState { None, FirstFatalEnd, SecondFatalEnd };

        void SetValues();
        void CreateGimmick(Actor* caster);
        void End();
        void DealOverTime();
        void CreateDamage(int64_t dealPnt);
        void HandleFatalCC();

        Actor& _actor;
        const CharacterDef& _casterCharDef;
        const CostumeItemDef* _casterCostumeDef = nullptr;
        const SkillDef& _skillDef;
        int _casterSkillLv = 0;
        TeamType _casterTeamType{};
        DmgPowerType _casterDmgType{};
        std::vector<SfxRef> _sfxes;
        float _localTime = 0, _nextTickTime = 1, _finalBuffTime = 0;
        CCType _ccType{};
        BuffType _buffType{};
        int _buffParam = 0;
        int64_t _dotDealPnt = 0;    // dealt every second
        State _state{};
        float _playbackSpeed = 1;
        int _overlapCnt = 1;
        int _gimmickActorId = -1;
        int _finalBuffValAdd = 0, _finalBuffValMul = 0;
        FatalState _fatalState{};
    };

}
