/*
 * Runs a scenario given as JSON text inside a battle simulator, so that tests can look at triggers
 * alone. The constructor packs the text into the file format, loads it through the shared
 * QvUtil::loadResource hook and puts the hook back. Tests then add actors with Enter, move time
 * with Update and read numbers by name.
 */
#pragma once
#include "DB/CharacterDB.h"
#include "Framework/Compat/QvUtilData.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/TS/ScenarioSystem.h"
#include "tools/pack/ScenarioText.h"

// A scenario written as text. The battle around it stands still: only time passes.
class BattleScenario {
public:
    explicit BattleScenario(const std::string& json)
    {
        const auto file = std::make_shared<const std::string>(ReadScenarioText(json, "Test").Write());
        // Any path gets the test file. The lambda refers to a local variable, so the hook must not
        // outlive the constructor.
        QvUtil::loadResource = [&](std::string_view) { return file; };
        simul._sss = IScenarioSystem_::Make();
        simul._sss->Load("Scenario/Test");
        QvUtil::loadResource = assets::LoadBytes;
        simul.battleCtx = std::make_shared<BattleContext>();
        simul._enableUpdate = false;
    }

    // One trigger system with the given triggers.
    static BattleScenario WithTriggers(const std::string& triggers)
    {
        return BattleScenario(R"({"triggerSystems": [{"_triggers": [)" + triggers + "]}]}");
    }

    TS::ScenarioSystem* operator->() { return static_cast<TS::ScenarioSystem*>(simul._sss.get()); }
    int64_t operator[](const std::string& number) { return simul._sss->GetNumber(number); }

    void Update(TS::TriggerUpdateLevel level = TS::TriggerUpdateLevel::All, bool isFighting = true)
    {
        // Three ticks of 0.05 s are 0.15 s; the scenario itself is then updated once.
        for (int i = 0; i < 3; i++)
            simul.OnSimUpdate(0.05f);
        simul._sss->Update(level, isFighting, false);
    }

    GameLogicInternal::Actor& Enter(const std::string& name, TeamType team)
    {
        constexpr int goblin = 5101010;
        // A clone, so that the name does not end up in the shared goblin definition. The actor
        // gets the address from KeepDef, as def itself ends with this call.
        CharacterDef def = CharacterDB::Get().GetDef(goblin).Clone();
        def.nameKey = name;
        return *simul.CreateActor({.team = team, .charDef = &simul.KeepDef(def), .lv = 1, .debugName = name});
    }

    GameLogicInternal::BattleSimulator simul;
};
