/*
 * Gives a fighter its starting numbers and its own versions of skills, changes it into another
 * character and takes it off the field. Init clears what an earlier life left behind and then
 * calls InitByCharDef. DoTransform goes the same way, but there HP and MP keep their proportions.
 * InitByCharDef stores the item stats and builds the modified skills before it looks up any skill,
 * and stores level, grade and buff before HP, attack and rates are computed from them. Destroy
 * only takes things apart; the object can go through Init again.
 */
#include "Logic/Battle/Actor/Actor.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/SkillDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/LogService.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/QvUtilRules.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/BattleRules.h"
#include "Logic/Battle/Move/ActorMover.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/Battle/Skill/SkillAction.h"
#include "Logic/Battle/Skill/SkillCoolManager.h"
#include "Logic/Battle/Skill/StatusEffect.h"

#include <algorithm>

namespace GameLogicInternal {

    using QvUtil::SafePertthMul;

    // ---- Making ----

    // Stands for a place from which a skill is cast.
    static const CharacterDef& GetDummyCharDef()
    {
        constexpr int id = 100000000;
        // Only the first dummy has to build the definition; later ones find it under its id. The
        // actor keeps a pointer to it, so it must be the registered one and not the local `def`.
        if (const CharacterDef* const known = CharacterDB::Get().FindDef(id))
            return *known;
        CharacterDef def(id, "Dummy", "");
        def.SetName("Dummy");
        def.hitRate = 10000;
        def.runSpeed = ActorStatMoveSpeed::DEFAULT_SPEED;
        def.radius = 0.5f;
        return CharacterDB::Get().RegDummyDef(std::move(def));
    }

    Actor::Actor(BattleSimulator& simul, const CharacterDef& charDef, const CostumeItemDef* costumeDef)
        : _simul(simul),
          _origCharDef(&charDef),
          _charDef(&charDef),
          _costumeDef(costumeDef),
          _skillCoolManager(std::make_shared<SkillCoolManager>())
    {
        // Uses the plain character, as no item stats are known yet. Init does this again once they
        // are.
        InitActiveSkills();
    }

    Actor::Actor(BattleSimulator& simul, Vec3 pos, TeamType teamType)
        : _simul(simul),
          _teamType(teamType),
          _origCharDef(&GetDummyCharDef()),
          _charDef(_origCharDef),
          _cnbtFlags(CNBTFlags::SkillDummyActor),
          _position(pos),
          _prevPosition(pos),
          _skillCoolManager(std::make_shared<SkillCoolManager>())
    {
        // A dummy is usable without Init, so its speed is set up here. Its HP and MP stay 0.
        moveSpeed.Init(*this);
    }

    // Defined here because the unique_ptr members need the complete types of ActorMover and
    // ActorAI to delete them.
    Actor::~Actor() = default;

    // Every appearance begins here: as a new actor, from the pool, or after a revival.
    void Actor::Init(const ActorInit& init)
    {
        _actorId = init.actorId;
        _teamType = init.teamType;
        _isNpc = init.isNpc;
        _slotIdx = init.partyIdx;
        _skillCoolManager = init.coolMgr;
        _position = _prevPosition = init.position;
        _heading = _prevHeading = init.heading;
        _enabled = _battleEnabled = true;
        // Whoever wants one of these set must do so after Init, or it is lost here.
        _hidden = _isZombie = isGimmick = _isBigSizeBoss = false;
        _force = nullptr;
        dropBoxInfo = nullptr;
        _actorNo = 0;

        _moveCtx.Clear();
        _currTarget = _savedChangeTarget = _boundActor = _ownerActor = nullptr;
        _boundSE = nullptr;
        _targetHold.Clear();
        _moveForSkill = _idleForSkill = 0;
        _actorState = ActorState::Idle;
        _hasDeferredIdleState = _moveNotiHasSupressed = false;
        _cnbtFlags = {};
        _cnbtTeamFilter = {};
        _forceBattle = -1;
        _forceBattleOneTimeSkill = false;
        _localTime = _stateTimer = _globalCoolDown = _stateCoolDown = _forceIdleTimer = _decayTimer = 0;
        _ttl = -1;
        _summonLifeType = SummonLifeType::None;
        _isDecaying = _wantDestroy = false;
        _currAttackSkillIdx = 0;
        _projectiledSkillActions.clear();
        _statusMarkSfx = {};

        // The flags are derived from the effects, so both are kept or both are cleared.
        if (!init.revived) {
            _statusEffects.clear();
            _ccFlags = _buffFlags = 0;
            _immunityFlags = _shaderFxFlags = 0;
        }
        if (_slotIdx == -1)
            _entrancePassiveSkillIds.clear();
        // Assigns only the base part, which resets all rates at once and leaves the actor's other
        // fields alone.
        static_cast<ActorRates&>(*this) = {};
        _minHp = 0;
        _origCharDef = init.charDef;
        _costumeDef = init.costumeDef;
        leaderSkills.clear();
        InitByCharDef(*init.charDef, init.externalStat, init.lv0, init.grade, init.charDef->radius, false, init.externalBuff);
        // GetItemOpt reads _externalStat, which InitByCharDef has just stored. Placed earlier,
        // these lines would use the items of the previous life.
        _caDmgIncMul = GetItemOpt(ItemOptType::CaHitDamage);
        _taPDmgDecMul = _taMDmgDecMul = GetItemOpt(ItemOptType::TaHitDamage);
        _skillLvs = init.skillLvs;
        shadowEnabled = true;

        constexpr int orb = 3501010;
        if (_charDef->id == orb)
            QvDebug::Log(Format("<color=yellow>{0} 구슬 생성.</color>", _actorId));
    }

    // A costume suits only the character that it was made for.
    static std::string GetShownModel(const Actor& actor)
    {
        return actor._isTransformMode ? actor._charDef->model : BattleSimulator::GetPoolKey(*actor._charDef, actor._costumeDef);
    }

    void Actor::InitByCharDef(const CharacterDef& charDef, const ExternalStat& externalStat, int lv0, int grade,
        float newNavRadius, bool byTransform, std::shared_ptr<const BattleExternalBuff> externalBuff)
    {
        // Must be read before the mode and the character change below. The view then reloads its
        // model only if the shown one really differs.
        const std::string prevModel = GetShownModel(*this);
        // Told by the id alone: Init passes the original itself and so ends a transformation.
        _isTransformMode = _origCharDef->id != charDef.id;
        _charDef = &charDef;
        _externalStat = externalStat;
        BuildSkillDefModificationDic();
        InitActiveSkills();
        // The rotation starts at a random skill. Without active skills it is -1, and no random
        // number is asked for from an empty range.
        _currActiveSkillIndex = _activeSkillStatus.empty() ? -1 : BattleRandom::GetInt(int(_activeSkillStatus.size()));
        if (_proxy && GetShownModel(*this) != prevModel)
            _proxy->ReloadModel();

        navRadius = newNavRadius;
        _lv0 = lv0;
        _grade = grade;
        _externalBuff = std::move(externalBuff);
        InitHPAndMP(byTransform);
        InitAtkAndDef();
        InitRates();

        _condSkillDefs.clear();
        for (const int skillId : charDef.exSkillIds) {
            const SkillDef& skillDef = GetSkillDef(skillId);
            if (skillDef.eventCondType != SkillEventConditionType::Entrance
                && skillDef.eventCondType != SkillEventConditionType::EntranceAndSpawn)
                _condSkillDefs.push_back(&skillDef);
        }
        // Only 32 bits are at hand, so conditions that lie 32 apart share one: 1 and 33 both set
        // bit 1. A set bit therefore means that a search may find something, not that it will.
        for (const SkillMod& mod : _externalStat.skillMods)
            for (const int skillId : {mod.skillId, mod.skillId2})
                if (const SkillDef* const skillDef = skillId >= 1 ? SkillDB::Get().FindDef(skillId) : nullptr;
                    skillDef && skillDef->HasEventCondition())
                    skillEventFilter |= 1u << (int(skillDef->eventCondType) & 31);
    }

    void Actor::InitActiveSkills()
    {
        // Resizing keeps the old entries, so each one has to be given its place and definition
        // anew.
        _activeSkillStatus.resize(_charDef->skillIds.size());
        for (size_t i = 0; i < _activeSkillStatus.size(); i++)
            _activeSkillStatus[i].Init(int(i), &GetSkillDef(_charDef->skillIds[i]));
    }

    // ---- What it begins with ----

    // What the game mode adds to the maximum. Of several ways the last one counts.
    static int64_t GetAddedMaxHP(const BattleExternalBuff& buff, int64_t maxHp)
    {
        // -1 marks a way that is not used. The caller adds the result to the maximum, so the
        // multiplier gives only the difference: with 2000 HP, hpMul100 of 150 adds 1000, whereas
        // hpIncRate100 of 150 adds 3000. A fixed amount goes before the rate.
        if (buff.hpMul100 != -1)
            return maxHp * buff.hpMul100 / 100 - maxHp;
        if (buff.hpIncAbs >= 1)
            return buff.hpIncAbs;
        return buff.hpIncRate100 != -1 ? maxHp * buff.hpIncRate100 / 100 : 0;
    }

    // The share in ten-thousandths, rounded down: 750 of 3000 gives 2500. An empty whole gives 0
    // instead of a division by zero.
    static int64_t GetPertthOf(int64_t part, int64_t whole) { return whole == 0 ? 0 : part * 10000 / whole; }

    void Actor::InitHPAndMP(bool keepProportions)
    {
        const int64_t ownHp = CharacterUtil::GetCharHp(*_charDef, _lv0, _grade);
        // The percentage is taken of the character's own HP only; the flat bonus of the items is
        // added after it and not scaled.
        _baseMaxHP_Orig = ownHp + SafePertthMul(ownHp, GetItemOpt(ItemOptType::HpPer)) + GetItemOpt(ItemOptType::Hp);
        _baseMaxMP_Orig =
            _charDef->mp + SafePertthMul(_charDef->mp, GetItemOpt(ItemOptType::MpPer)) + GetItemOpt(ItemOptType::Mp);
        _baseMaxHP_Add = _externalBuff ? GetAddedMaxHP(*_externalBuff, _baseMaxHP_Orig) : 0;
        if (_externalBuff)
            QvDebug::Log(
                Format("<color=yellow>[{0}] MaxHP 증가 {1} -> {2}</color>", _charDef->nameKey, _baseMaxHP_Orig, GetBaseMaxHP()));

        // Must be taken before the maxima change. At 750 of 3000 HP the share is 2500, so a new
        // maximum of 5000 leaves 1250.
        const int64_t hpPertth = GetPertthOf(hp, maxHp), mpPertth = GetPertthOf(mp, _maxMp);
        maxHp = ComputeMaxHP();
        _maxMp = _baseMaxMP_Orig;
        if (keepProportions) {
            const int64_t prevHp = hp;
            // At least 1 HP remains, so that rounding down cannot bring a fighter to 0 by
            // transforming it. A maximum of 0 is handled apart, because clamp needs its lower
            // bound not to exceed the upper one.
            hp = maxHp == 0 ? 0 : std::clamp<int64_t>(maxHp * hpPertth / 10000, 1, maxHp);
            mp = int(std::clamp<int64_t>(_maxMp * mpPertth / 10000, 0, std::max(0, _maxMp)));
            // The scenario's floor may raise the HP again, but not above the new maximum.
            if (_minHp > 0)
                hp = std::min(std::max(hp, _minHp), maxHp);
            _simul.Raise(GMActorHPChanged{.actor = this, .delta = hp - prevHp});
            _simul.Raise(GMActorMPChanged{.actor = this});
            return;
        }
        const BattleCheats& cheats = _simul.cheats;
        const bool hasFreeMp = cheats.battleCheat
            && ((_teamType == TeamType::Ally && cheats.allyDontConsumeMP)
                || (_teamType == TeamType::Enemy && cheats.enemyDontConsumeMP));
        // A fresh start has full HP and no MP, unless a cheat makes MP free. Shares set by the
        // game mode come last and so replace both, free MP included.
        hp = maxHp;
        mp = hasFreeMp ? _maxMp : 0;
        if (_externalBuff && _externalBuff->hpPer != -1)
            hp = SafePertthMul(maxHp, _externalBuff->hpPer);
        if (_externalBuff && _externalBuff->mpPer != -1)
            mp = SafePertthMul(_maxMp, _externalBuff->mpPer);
    }

    namespace {
        // What a game mode changes of attack or defence, step by step.
        struct StatBuff {
            int incRate100, incAbs, mul100;

            // Unlike with HP, every way that is set counts, each on the result of the one before.
            // From 1000, a rate of 20 gives 1200, an addition of 50 gives 1250 and a multiplier of
            // 200 gives 2500. The products are formed in 64 bits, so that they do not overflow
            // before the division.
            int Apply(int val, std::string_view stat, const std::string& nameKey) const
            {
                const auto step = [&](int64_t next, std::string_view how) {
                    if (LogService::enableLog)
                        QvDebug::Log(
                            Format("<color=yellow>[{0}] {1} 증가 {2} -> {3} ({4})</color>", nameKey, stat, val, next, how));
                    val = int(next);
                };
                if (incRate100 != -1)
                    step(int64_t(val) * (incRate100 + 100) / 100, std::to_string(incRate100 + 100) + "%");
                if (incAbs >= 1)
                    step(int64_t(val) + incAbs, "+" + std::to_string(incAbs));
                if (mul100 != -1)
                    step(int64_t(val) * mul100 / 100, std::to_string(mul100) + "%");
                return val;
            }
        };
    }

    void Actor::InitAtkAndDef()
    {
        const int ownAtk = CharacterUtil::GetCharAtk(*_charDef, _lv0, _grade),
                  ownDef = CharacterUtil::GetCharDef(*_charDef, _lv0, _grade);
        int newAtk = ownAtk + SafePertthMul(ownAtk, GetItemOpt(ItemOptType::AtkPer)) + GetItemOpt(ItemOptType::AtkPower);
        int newDef = ownDef + SafePertthMul(ownDef, GetItemOpt(ItemOptType::DefPer)) + GetItemOpt(ItemOptType::DefPower);

        // Works on a copy, since the buff is shared and const while the cheat overwrites a field.
        // The cheat's rate takes the place of the mode's rate and is not added to it.
        BattleExternalBuff buff = _externalBuff ? *_externalBuff : BattleExternalBuff{};
        const BattleCheats& cheats = _simul.cheats;
        if (cheats.battleCheat && _teamType == TeamType::Ally && cheats.overrideAllyBuffATK != 0)
            buff.atkIncRate100 = cheats.overrideAllyBuffATK;
        newAtk = StatBuff{buff.atkIncRate100, buff.atkIncAbs, buff.atkMul100}.Apply(newAtk, "ATK", _charDef->nameKey);
        newDef = StatBuff{buff.defIncRate100, buff.defIncAbs, buff.defMul100}.Apply(newDef, "DEF", _charDef->nameKey);
        atk.Init(newAtk);
        def.Init(newDef);
        _lessHPMoreAtk = _lessHPMoreDef = 0;    // its status effects give these anew
    }

    // Status effects make most of these anew whenever they change.
    void Actor::InitRates()
    {
        _hpResAtkOrig = _hpResAtk = _charDef->hpResAtk + GetItemOpt(ItemOptType::HPSteal);
        _mpResSecOrig = _charDef->mpResSec;
        _mpResHitOrig = _mpResHit = _charDef->mpResHit;
        _mpResAtkOrig = _mpResAtk = _charDef->mpResAtk;
        _mpResSkill = 0;
        hpRes.Init(_charDef->hpRes + _charDef->hpResU * _lv0 + GetItemOpt(ItemOptType::HpRes));
        mpRes.Init(_charDef->mpResSec + _charDef->mpResU * _lv0 + GetItemOpt(ItemOptType::MpRes), 0);

        _hitRate = GetBaseHitRate();
        _caCritRate = GetBaseCriRate();
        _taCritRate = GetItemOpt(ItemOptType::CriticalRateDec);
        _dodgeRate = GetBaseDodgeRate();
        _ccResist = GetBaseCCResist();
        _ccRateAdd = 0;
        _caCritDmgMul = GetItemOpt(ItemOptType::CriticalDamage);
        _taCritDmgMul = GetItemOpt(ItemOptType::CriticalDamageDec);
        _trueDmgAdd = GetItemOpt(ItemOptType::TrueDamage);
        _curativeStat.Init(0, GetItemOpt(ItemOptType::Curative));
        _recoveryStat.Init(0, GetItemOpt(ItemOptType::Recovery));
        moveSpeed.ReInit(*this);
    }

    // These four give character plus items, without status effects. They read _charDef, so their
    // results change with a transformation.
    int Actor::GetBaseHitRate() const { return _charDef->hitRate + GetItemOpt(ItemOptType::HitRate); }
    int Actor::GetBaseCriRate() const { return _charDef->criRate + GetItemOpt(ItemOptType::CriticalRate); }
    int Actor::GetBaseDodgeRate() const { return _charDef->dodgeRate + GetItemOpt(ItemOptType::DodgeRate); }
    int Actor::GetBaseCCResist() const { return _charDef->ccResist + GetItemOpt(ItemOptType::CCResistance); }

    // Capped by the maximum at the time of the call. Current HP below the new floor is not raised
    // here.
    void Actor::SetMinHP(int minHp) { _minHp = std::min<int64_t>(maxHp, minHp); }
    void Actor::ResetCurrHP(int newHp) { ChangeHP(std::min<int64_t>(maxHp, newHp)); }

    // ---- Its own versions of skills ----

    namespace {
        class SkillDefModificationDic {
        public:
            explicit SkillDefModificationDic(const Actor& actor) : _actor(actor) {}

            void Apply(const SkillMod& mod)
            {
                // The first change to a skill wins. An id that is already registered, be it only
                // as a follower of another skill, is not changed again.
                if (mod.op == SkillModOp::None || defs.contains(mod.skillId))
                    return;
                const bool hasValue = mod.valType != SkillValueType::None;
                // Nothing would differ from the common definition, so no own version is made.
                if (mod.op == SkillModOp::Passive && !hasValue && mod.powerRate <= 0 && mod.skillLv == -1)
                    return;
                // Passive changes the skill itself; the other operations take their content from
                // skillId2.
                const SkillDef& source = SkillDB::Get().GetDef(mod.op == SkillModOp::Passive ? mod.skillId : mod.skillId2);
                if (!_actor._simul.IsMatchDungeon(source))
                    return;
                // Add without a value leaves the added skill as it is and changes only the head
                // below.
                if (mod.op != SkillModOp::Add || hasValue) {
                    SkillDef def = source.CloneForModification();
                    // The content of the second skill goes under the id of the first, so that
                    // whoever asks for the first gets the replacement.
                    if (mod.op == SkillModOp::Replace)
                        def.id = mod.skillId;
                    if (hasValue)
                        SkillModUtil::ModifySkillStatVal(def, mod.valType, mod.val);
                    if (mod.powerRate > 0)
                        def.powerRate = mod.powerRate;
                    Register(std::move(def), mod.skillLv);
                }
                if (mod.op == SkillModOp::Add) {
                    SkillDef head = SkillDB::Get().GetDef(mod.skillId).CloneForModification();
                    head.addSkill.push_back(mod.skillId2);
                    // Both lists grow together, one entry each per added skill. An addPer of 0
                    // stands for 100.
                    head.addSkillPer.push_back(mod.addPer == 0 ? 100 : mod.addPer);
                    Register(std::move(head), mod.skillLv);
                }
            }

            std::unordered_map<int, SkillDef> defs;

        private:
            // The skills that follow from one take over its power.
            void Register(SkillDef def, int customSkillLv)
            {
                if (defs.contains(def.id))
                    return QvDebug::Error(
                        Format("Actor[{0}] SkillDefModDic - skillId({1}) already registered.", _actor._debugName, def.id));
                if (customSkillLv != -1)
                    def.SetCustomSkillLv(customSkillLv);
                const int powerRate = def.powerRate;
                // Copied out together with the power, because `def` is moved into the map next.
                std::vector<int> followers = def.addSkill;
                followers.insert(followers.end(), def.siblingSkillIds.begin(), def.siblingSkillIds.end());
                // Entered before its followers are visited. If two skills follow from each other,
                // the second finds the first already here and the recursion ends.
                defs.emplace(def.id, std::move(def));
                if (powerRate < 1)
                    return;
                for (const int skillId : followers)
                    if (const auto known = defs.find(skillId); known != defs.end()) {
                        // One that is already registered takes the power but keeps its other
                        // changes, and its own followers are not visited again.
                        known->second.powerRate = powerRate;
                    } else {
                        SkillDef follower = SkillDB::Get().GetDef(skillId).CloneForModification();
                        follower.id = skillId;
                        follower.powerRate = powerRate;
                        Register(std::move(follower), customSkillLv);
                    }
            }

            const Actor& _actor;
        };
    }

    void Actor::BuildSkillDefModificationDic()
    {
        // Comes before the early return, so that an actor without changes does not keep the
        // versions of its previous life.
        _skillDefModDic.clear();
        if (_externalStat.skillMods.empty())
            return;
        SkillDefModificationDic dic(*this);
        for (const SkillMod& mod : _externalStat.skillMods)
            dic.Apply(mod);
        // The collector dies with this function and the map holds mere pointers, so the simulator
        // takes over the definitions.
        for (auto& [skillId, skillDef] : dic.defs)
            _skillDefModDic[skillId] = &_simul.KeepDef(std::move(skillDef));
    }

    const SkillDef& Actor::GetSkillDef(int skillId) const
    {
        constexpr int standInId = 2210100;
        // An unknown id is logged and answered with one fixed skill, so that callers always get a
        // usable reference. It throws only if that skill is missing too.
        if (const SkillDef* const skillDef = FindSkillDef(skillId))
            return *skillDef;
        QvDebug::Error("Invalid skillId: " + std::to_string(skillId));
        const SkillDef* const standIn = SkillDB::Get().FindDef(standInId);
        if (!standIn)
            ExceptionUtil::Throw("Invalid skillId : {0}", standInId);
        return *standIn;
    }

    // ---- Changing into another character ----

    // The member of a family that is as rare, else the next lower one, else the lowest of those above.
    static const CharacterDef* FindTransformation(int baseCharId, int rarityStep)
    {
        // The last digit of an id tells the rarity. For base 2041 and step 3 the search tries
        // 2043, 2042, 2041 and 2040, then 2044 and 2045.
        const int family = baseCharId / 10 * 10;
        const auto find = [&](int from, int to, int step) -> const CharacterDef* {
            for (int digit = from; digit != to; digit += step)
                if (const CharacterDef* const def = CharacterDB::Get().FindDef(family + digit))
                    return def;
            return nullptr;
        };
        if (const CharacterDef* const lower = find(rarityStep, -1, -1))
            return lower;
        // The guard is needed: from a step of 6 or more the upward loop would start beyond its end
        // and never meet it.
        return rarityStep < 5 ? find(rarityStep + 1, 6, 1) : nullptr;
    }

    void Actor::DoTransform(int baseCharId)
    {
        const CharacterDef* const found = FindTransformation(baseCharId, _charDef->id % 10);
        if (!found)
            return QvDebug::Error("Cannot found transform charId: " + std::to_string(baseCharId));
        CharacterDef newDef = found->Clone();
        // The name stays its own, which is why the found definition is cloned and not used
        // directly.
        newDef.nameKey = _charDef->nameKey;
        newDef.SetName(_charDef->Name());
        // A copy, so that InitByCharDef does not read from the very member that it assigns.
        const ExternalStat stat = _externalStat;
        InitByCharDef(_simul.KeepDef(std::move(newDef)), stat, _lv0, _grade, navRadius, true, nullptr);
        OnAddOrRemoveStatusEffect();    // what it holds goes on working
        const std::vector<int>& attackIds = _charDef->attackIds;
        // The old index may lie beyond the new character's attacks or on an entry without one,
        // marked -1.
        if (size_t(_currAttackSkillIdx) >= attackIds.size() || attackIds[size_t(_currAttackSkillIdx)] == -1)
            AdvanceNormalAttack();
        if (_AI)
            _AI->RegisterPassiveSkills();
        _simul.Raise(GMActorTransformed{.actor = this});
    }

    // Stays the same while it is transformed: it goes back to the pool that it came from.
    std::string Actor::GetModelNameKey() const { return BattleSimulator::GetPoolKey(*_origCharDef, _costumeDef); }

    bool Actor::IsSiege() const { return Has(_charDef->flags, CharacterFlags::IsSiegeObj); }
    bool Actor::IsGateBoss() const { return IsSiege() && Has(_charDef->flags, CharacterFlags::IsBoss); }
    bool Actor::IsGuildwarBoss() const { return _simul.battleCtx->guildwarCtx && Has(_charDef->flags, CharacterFlags::IsBoss); }

    // ---- Leaving ----

    void Actor::Destroy()
    {
        _boundActor = _ownerActor = nullptr;
        _moveCtx.Clear();
        RemoveSkillActions();
        // What this leaves in place goes at the next Init, unless the actor comes back revived.
        RemoveAllStatusEffects(false);
        ClearStatusMark();
        if (_proxy)
            _proxy->OnActorDestroy();
        if (_slotIdx == -1)
            _entrancePassiveSkillIds.clear();
        _wantDestroy = false;
    }

    // Passive effects of the hard kind stay unless they hold the actor.
    void Actor::RemoveAllStatusEffects(bool removeHardPassive)
    {
        for (size_t i = _statusEffects.size(); i-- > 0;) {
            // Ending one effect may take others with it, so the list can have shrunk below the
            // index.
            if (i >= _statusEffects.size())
                continue;
            // Holds the effect alive, as it is still needed after it has left the list.
            const std::shared_ptr<StatusEffect> effect = _statusEffects[i];
            const SkillDef& skillDef = effect->GetSkillDef();
            if (!removeHardPassive && skillDef.skillType == SkillFilter::HardPassive && skillDef.cc == CCType::None)
                continue;
            effect->Destroy();
            // If Destroy has already taken it out of the list, nothing is erased and the removal
            // is not reported from here.
            if (std::erase(_statusEffects, effect) > 0)
                OnRemoveStatusEffect(*effect);
        }
        // Called once after the loop, so flags and rates are rebuilt from what remains in the end.
        OnAddOrRemoveStatusEffect();
    }

    void Actor::SetPooled(bool pooled)
    {
        _isPooled = pooled;
        if (_proxy)
            _proxy->SetModelActive(!pooled);
        // Only the way into the pool needs this; on the way out, Init sets the state.
        if (pooled)
            ChangeActorState(ActorState::Idle);
    }

}
