/*
 * Builds what the client hands to a battle: the ports it calls out through, the settings gathered
 * from files, and the developer's cheats. The listener passes news on to LogicEvents, and the
 * options read and save the player's choices; `ports` points to both, next to the heroes and the
 * requests. MakeSettings also replaces the listener's random source, so calling it has an effect
 * beyond the returned value. OverrideEnemyBuffs works in place on the context it is given.
 */
#include "Logic/BattleSetup.h"

#include "Engine/Data/Assets.h"
#include "Engine/Model/ModelMeasures.h"
#include "Engine/Scene/Member.h"
#include "Engine/Scene/Object.h"
#include "Framework/Settings/BattleLogicSettings.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Settings/RoomCameraSettings.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/BattleRequests.h"
#include "Logic/Hero/BattleHeroes.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/BattleOption.h"
#include "Logic/Option/DevOption.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Option/GeneralOption.h"

#include <algorithm>
#include <limits>

namespace {
    // Whoever watches the battle hears of it through the logic's events.
    struct Listener : IBattleListener {
        void OnGameMsg(const GameMsg& msg) override
        {
            // The scope covers the handlers too, as they run inside this call. It has to stand
            // before the event is raised, or their draws would come from the battle's own source.
            const BattleRandom::Scope draws(viewRandom);
            LogicEvents::onGameMsg(msg);
        }
        void OnGuardianMPChanged(int delta, int value) override { LogicEvents::onGuardianMPChanged(delta, value); }
        void OnCustomCmd(const std::string& cmd) override { LogicEvents::onCustomCmd(CustomCmdFacility::TriggerSystem, cmd); }
        void OnItemDropped(IActor& actor, const FieldDropBoxInfo& box, int totalCnt) override
        {
            const BattleRandom::Scope draws(viewRandom);
            LogicEvents::onItemDropped(actor, box, totalCnt);
        }
        void OnRaidContextModfied() override { LogicEvents::onRaidContextModfied(); }

        BattleRandom::Source viewRandom;    // who looks on must not change what comes next
    } listener;

    // The player's choices, in the files of his account.
    struct Options : IBattleOptions {
        bool IsAutoSkill() const override { return BattleOption::Get().autoSkill; }
        int GetGuardianMP() const override { return BattleOption::Get().guardianMP; }
        void SaveGuardianMP(int value) override
        {
            BattleOption::Get().guardianMP = value;
            BattleOption::Get().Save();
        }
        bool HasSeenBoss(int key) const override
        {
            // The list is optional: without one, no boss counts as seen.
            const auto& seen = GeneralOption::Get().bossMotion;
            return seen && std::ranges::find(*seen, key) != seen->end();
        }
        void SaveSeenBoss(int key) override
        {
            // Keeps a key from being listed twice, and spares writing the file when nothing
            // changes.
            if (HasSeenBoss(key))
                return;
            auto& seen = GeneralOption::Get().bossMotion;
            // The first boss ever seen creates the list; push_back on an empty optional would be
            // undefined.
            if (!seen)
                seen.emplace();
            seen->push_back(key);
            GeneralOption::Get().Save();
        }
        bool UseBossMotion() const override { return DeviceConfig::instance().useBossMotion; }
        bool UseSkillDirection() const override { return DeviceConfig::instance().useSkillDirection; }
    } options;

    BattleHeroes heroes;
    BattleRequests requests;
}

// Holds addresses of the objects above, which live as long as the program does. They stand earlier
// in this file, so they are also constructed before this initializer runs.
BattlePorts BattleSetup::ports = [] {
    BattlePorts own;
    own.listener = &listener;
    own.heroes = &heroes;
    own.options = &options;
    own.requests = &requests;
    return own;
}();

// From the models' files: a battle without a window must take the same course.
static void AddModels(TextMap<ModelMetrics>& models)
{
    // The prefix is 17 characters long, and cutting it off leaves the model's name as the key.
    // This relies on the listed paths starting with the folder, since substr throws when a path is
    // shorter than that.
    static constexpr std::string_view folder = "Models/Character/";
    for (const std::string& path : assets::List("Models/Character")) {
        const std::string name = path.substr(folder.size());
        // A slash left in the name means the file lies in a subfolder, such as Skills, and is no
        // model of its own. It gets empty measures without being opened.
        const ModelMeasures measures = name.find('/') == name.npos ? ModelMeasures::Of(path) : ModelMeasures{};
        // Models without a positive height get no entry, so a lookup by name can miss.
        if (measures.height > 0)
            models[name] = {measures.height, measures.dyingLength, measures.specialActionLength};
    }
}

// Reads the one value from the effect's template, without placing the effect in a scene. A missing
// file and a missing member both give 0.
static float GetSfxDecayTime(const std::string& sfx)
{
    const Ref<Object> file = assets::LoadTemplate(sfx);
    const std::optional<Member> time = file ? Member::Find(*file, "Sfx.decayTime") : std::nullopt;
    return time ? time->get().As<float>() : 0;
}

BattleSettings BattleSetup::MakeSettings()
{
    // Done anew on each call, so a call in the middle of a battle would restart the viewers' draws
    // from another seed.
    listener.viewRandom =
        BattleRandom::Source(BattleRandom::GetInt(std::numeric_limits<int>::max()));    // each battle has its luck
    const BattleLogicSettings& rules = BattleLogicSettings::Get();
    const BattleVisualSettings& looks = BattleVisualSettings::Get();
    BattleSettings settings;
    settings.dragSkillSpacing = rules.dragSkillSpacing;
    settings.preCoolTimeRandomMax = rules.preCoolTimeRandomMax;
    settings.battleFinishIdleTime = looks.battleFinishIdleTime;
    settings.roomMoveRunSpeed = looks.roomMove.runSpeed;
    settings.roomMoveRunAnimSpeed = looks.roomMove.runAnimSpeed;
    settings.protectSfx = looks.sfxes.protectSfx;
    // Entries that BattleSettings may bring along must go first. Otherwise the curves would be
    // appended behind them and no longer sit at their own index.
    settings.skillFocusTimes.clear();
    for (const auto& curve : looks.skillFocusCurveAttribs)
        settings.skillFocusTimes.push_back({curve.endDelay, curve.pauseEndDelay});
    // Keyed by name: of two rooms with the same name, the later one counts.
    for (const RoomCameraConfig& room : RoomCameraSettings::Get().cameraConfigs)
        settings.roomSizes[room.name] = {room.roomWidth, room.roomHeight};
    AddModels(settings.models);
    // Handed over as a function, so no effect is loaded for it until somebody asks for a time.
    settings.getSfxDecayTime = &GetSfxDecayTime;
    return settings;
}

BattleCheats BattleSetup::MakeCheats()
{
    const DeveloperConfig& developer = DeveloperConfig::Get();
    BattleCheats cheats;
    // Copied like any other value: the cheats below are filled in even while this switch is off,
    // so whoever reads them has to look at it too.
    cheats.battleCheat = developer.battleCheat;
    cheats.allyImmortal = developer.allyImmortal;
    cheats.enemyImmortal = developer.enemyImmortal;
    cheats.allyDontConsumeMP = developer.allyDontConsumeMP;
    cheats.enemyDontConsumeMP = developer.enemyDontConsumeMP;
    cheats.supressAutoSkill = developer.supressAutoSkill;
    cheats.supressTargetChange = developer.supressTargetChange;
    cheats.dontConsumeGuardianMP = developer.dontConsumeGuardianMP;
    cheats.allyAtkMul = developer.allyAtkMul;
    cheats.enemyAtkMul = developer.enemyAtkMul;
    cheats.dontCCResist = developer.dontCCResist;
    cheats.forceJudge = developer.forceJudge;
    cheats.overrideAllyBuffATK = developer.battle.overrideAllyBuffATK;
    // The configuration's value is cast as it is, without a range check, so it must match the
    // enum's numbering. The same goes for the difficulty below.
    cheats.firstEnterForce = BattleFirstEnterForceType(developer.battle.firstEnterForce);
    cheats.battleDifficultyForce = BattleDifficultyForceType(developer.battle.battleDifficultyForce);
    cheats.battleSpeedHigh = developer.battle.battleSpeedHigh;
    cheats.allyUseAggro = developer.battle.allyUseAggro;
    cheats.notUseAggro = developer.battle.notUseAggro;
    cheats.noSkillFocus = developer.battle.noSkillFocus;
    cheats.skillFocusNoZoom = developer.battle.skillFocusNoZoom;
    cheats.skillFocusTimePause = developer.battle.skillFocusTimePause;
    cheats.enableSkillFocusOnTestScene = developer.battle.enableSkillFocusOnTestScene;
    cheats.dontUseActorPool = developer.misc.dontUseActorPool;
    cheats.dontUseSkillSfxPool = developer.misc.dontUseSkillSfxPool;
    // These two come from DevOption and not from the developer's configuration.
    cheats.turnOffBattleSfx = DevOption::turnOffBattleSfx;
    cheats.turnOffBattleSound = DevOption::turnOffBattleSound;
    cheats.idleTimeOnPathFailed = developer.misc.idleTimeOnPathFailed;
    return cheats;
}

void BattleSetup::OverrideEnemyBuffs(LostTowerBattleCtx& tower)
{
    const DeveloperConfig& developer = DeveloperConfig::Get();
    // Unlike MakeCheats, this checks the main switch itself; with it off the tower keeps its own
    // rates.
    if (!developer.battleCheat)
        return;
    // Zero or less means no override. A rate of 150 stays 150 with a wanted 0 and becomes 50 with
    // a wanted 50, so a rate cannot be forced down to 0 this way.
    const auto set = [](int& rate, int wanted) {
        if (wanted > 0)
            rate = wanted;
    };
    // The buffs are changed through their pointers, so whoever else holds the same objects sees
    // the new rates.
    for (const auto& buff : tower.enemyExternalBuffs) {
        set(buff->hpMul100, developer.battle.overrideEnemyBuffHP);
        set(buff->atkMul100, developer.battle.overrideEnemyBuffAtk);
        set(buff->defMul100, developer.battle.overrideEnemyBuffDef);
    }
}
