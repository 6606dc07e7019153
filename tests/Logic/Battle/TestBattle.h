/*
 * Runs a real BattleSimulator on tables that a test makes up itself. Skills gather in _skills and
 * looks in _files; the first Enter calls Begin, which writes the tables, builds the simulator from
 * _ports and _settings and starts the combat. Skills, characters and settings therefore have to be
 * complete before that call. From then on Step moves the time.
 */
#pragma once
#include "DB/CharacterDef.h"
#include "DB/GuardianDB.h"
#include "DB/SkillDB.h"
#include "DB/UpgradeStatDB.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Actor/ActorAI.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "tests/DB/TableFiles.h"

#include <gtest/gtest.h>

// A fight on a bare field, without rooms or a scenario. A test says which skills there are, then who enters, then steps.
class BattleTest : public testing::Test {
protected:
    using Actor = GameLogicInternal::Actor;

    // A normal attack at arm's length. Change it before the first actor enters.
    SkillDef& AddSkill(int id)
    {
        SkillDef& skill = _skills.emplace_back();
        skill.id = id;
        skill.castDT = 0.95f;
        skill.impactTimes = {0.45f};
        skill.distance = 1;
        skill.dealSrcType = DealSourceType::Atk;
        // 10000 is the whole attack: atk 100 against def 0 takes 100 hp.
        skill.atkMul = 10000;
        skill.aggroMul = 100;
        return skill;
    }
    // A skill that only gives a status effect.
    SkillDef& AddBuff(int id, BuffType buff, int mul, CCType cc = CCType::None)
    {
        SkillDef& skill = AddSkill(id);
        skill.isSkill = 1;
        // AddSkill has filled in an attack; this takes the damage away and leaves the effect.
        skill.deal = DealType::None;
        skill.buffRate = 10000;
        skill.buff = buff;
        skill.buffMul = mul;
        skill.buffDmgType = DamageFlags::AllPower;
        skill.cc = cc;
        return skill;
    }

    // How a skill looks, as in the files of the content.
    void SetLook(SkillDef& skill, const std::string& look)
    {
        // The name comes from the id, so two skills don't overwrite each other's look. The look is
        // a bare JSON object, which gets its outer frame here.
        skill.skillVisualName = "Look" + std::to_string(skill.id);
        _files["Models/Character/" + skill.skillVisualName] = "{\"SkillVisualData\": " + look + "}";
    }

    static CharacterDef MakeCharacter()
    {
        CharacterDef def{1, "Somebody", "Somebody"};
        def.hp = 1000;
        def.atk = 100;
        def.def = 20;
        def.hitRate = 10000;
        def.dmgType = DmgPowerType::Physical;
        def.mp = 1000;
        def.aggro = 1000;
        def.radius = 0.5f;
        def.runSpeed = 3;
        return def;
    }
    // Team, charDef, position and debugName of the given spawn are overwritten; its other fields
    // reach CreateActor as they are.
    Actor& Enter(TeamType team, const CharacterDef& def = MakeCharacter(), GameLogicInternal::ActorSpawn spawn = {})
    {
        Begin();
        // Has to live until CreateActor has returned, so that what is drawn meanwhile comes from
        // the simulator's random source.
        const BattleRandom::Scope draws = _simul->UseRandom();
        spawn.team = team;
        // The def may be the temporary of the default argument, which is gone after the call. The
        // pointer is therefore taken from what KeepDef answers.
        spawn.charDef = &_simul->KeepDef(def);
        // The count of actors becomes z, so those who enter don't stand in one another: a third
        // one, if an enemy, gets (1, 0, 2).
        spawn.position = {team == TeamType::Ally ? -1.f : 1.f, 0, float(_simul->GetAllActors().size())};
        spawn.debugName = "Actor" + std::to_string(_simul->GetAllActors().size());
        return *_simul->CreateActor(spawn);
    }
    // The status effect of a skill, from the actor itself.
    void Give(Actor& actor, int skillId)
    {
        const BattleRandom::Scope draws = _simul->UseRandom();
        actor.AddStatusEffect(&actor, Skill(skillId), 0);
    }
    void Step(int cnt = 1)
    {
        // 20 steps are one second.
        for (int i = 0; i < cnt; i++)
            _simul->OnSimUpdate(0.05f);
    }
    // Comes from the table, not from _skills: changes to a skill after the first Enter don't show
    // here.
    const SkillDef& Skill(int id) { return SkillDB::Get().GetDef(id); }

    std::vector<CharacterDef> _characters;    // those that are looked up by id
    BattleSettings _settings;                 // as of the first actor
    BattlePorts _ports;                       // these, too
    std::unique_ptr<GameLogicInternal::BattleSimulator> _simul;

private:
    // Stands in for the scenario that InitSimul asks for. It loads successfully, fires no trigger
    // and knows no actors.
    struct NoScenario final : IScenarioSystem {
        bool Load(const std::string&) override { return true; }
        void Update(TS::TriggerUpdateLevel, bool, bool) override {}
        void OnGameMsg(const GameMsg&) override {}
        void Destroy() override {}
        bool HasUpateCalled() const override { return true; }
        bool CallTrigger(const std::string&) override { return false; }
        int GetScore(int) const override { return 0; }
        int GetRewardPnt(int) const override { return 0; }
        int64_t GetNumber(const std::string&) const override { return 0; }
        float GetTimerRemainTime(const std::string&) const override { return -1; }
        TS::ActorDef* FindActorDef(const std::string&) const override { return nullptr; }
    };

    void Begin()
    {
        // Every Enter comes through here, but only the first one builds anything.
        if (_simul)
            return;
        _files.Put<SkillDef>(DbId::SkillDB, {_skills.begin(), _skills.end()});
        _files.Put<CharacterDef>(DbId::CharacterDB, _characters);
        // These tables are written empty, so that they exist for whoever reads them.
        _files.Put<CharacterDef>(DbId::NpcDB, {});
        _files.Put<GuardianDef>(DbId::GuardianDB, {});
        _files.Put<UpgradeStatDef>(DbId::UpgradeStatDB, {});
        _simul = std::make_unique<GameLogicInternal::BattleSimulator>(_ports, _settings);
        _simul->InitSimul(std::make_shared<BattleContext>(), 1, std::make_unique<NoScenario>());
        // Set by hand, as NoScenario has no trigger that could begin the combat.
        _simul->_state = BattleState::Combat;
    }

    TableFiles _files;
    // A deque, because AddSkill hands out references: they stay valid when further skills are
    // appended, which a vector wouldn't promise.
    std::deque<SkillDef> _skills;
};
