// What a frame of a fight costs with all that stands over the fighters and around them, without its picture: four heroes
// against eight enemies who never fall, all skills at once, at 60 frames a second.
#include "DB/CharacterDB.h"
#include "Engine/Data/Paths.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Logic/Battle/BattleCommands.h"
#include "Logic/Battle/IActor.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DevOption.h"

#include <benchmark/benchmark.h>

static constexpr double frameTime = 1.0 / 60;

// Loads the battle scene, waits for combat and fills up the enemies. Returns false if combat has
// not begun within the frames allowed.
static bool EnterFight()
{
    // A relative path, so the result depends on the directory the program is started in.
    paths::data = "build/bench-data";
    screen::SetSize(1280, 720);
    enginelog::onLine.Add([](std::string_view, std::string_view, enginelog::Type) {});
    DeveloperConfig& developer = DeveloperConfig::Get();
    // With both sides immortal the number of fighters does not sink while frames are measured, and
    // the fixed seed keeps runs comparable.
    developer.battleCheat = developer.allyImmortal = developer.enemyImmortal = true;
    developer.allyDontConsumeMP = developer.oldBattle.fixRandomSeed = true;
    scenes::Load("BattleScene");
    // Instance is tested before Get, because the simulator may not exist yet in the first frames
    // after loading.
    const auto isFighting = [] {
        return IBattleSimulator_::Instance && IBattleSimulator_::Get().GetState() == BattleState::Combat;
    };
    // 3,000 frames at 60 a second give the scene 50 seconds of game time; the loop ends sooner
    // once combat begins.
    for (int frame = 0; frame < 3000 && !isFighting(); frame++)
        loop::RunFrame(frameTime);
    if (!isFighting())
        return false;
    IBattleSimulator& battle = *IBattleSimulator_::Instance;
    constexpr int goblin = 5101010, wantedEnemies = 8;
    // Starts at the number of enemies already there: with three present, i runs from 3 to 7 and
    // five are added.
    for (int i = battle.GetTeamActorCount(TeamType::Enemy); i < wantedEnemies; i++) {
        CmdCreateActor command;
        command.teamType = TeamType::Enemy;
        // Needs at least one living place to copy: the first enemy's. The remainder then shifts x
        // by -1, 0 or 1, so i = 3 stands to one side, 4 on the spot and 5 to the other side.
        command.position = battle.GetAllIActorsForTeam(TeamType::Enemy).front()->GetPosition();
        command.position.x += float(i % 3) - 1;
        command.charDef = &CharacterDB::Get().GetDef(goblin);
        command.lv = 1;
        battle.GiveCommand(command);
    }
    battle.SetAutoSkillMode(true);
    // Two seconds of fighting pass before anything is measured, so the arrival of the new enemies
    // stays out.
    for (int frame = 0; frame < 120; frame++)
        loop::RunFrame(frameTime);
    return true;
}

static void Fight(benchmark::State& state)
{
    // Static, so the fight is entered once and both arguments share it: the run with overlays goes
    // on where the run without them stopped.
    static const bool isFighting = EnterFight();
    if (!isFighting)
        return state.SkipWithError("there is no fight; run it in the root of the repository");
    // Argument 0 sets both switches and so turns the overlays off; argument 1 clears them.
    DevOption::turnOffBattleUiLogic = !state.range(0);
    DevOption::turnOffBattleDmgFont = !state.range(0);
    int numbers = 0;    // that rose from somebody
    const auto listener = LogicEvents::onCreateFontMove.Add([&](IActor&, const CombatResult&) { numbers++; });
    for (auto _ : state)
        loop::RunFrame(frameTime);
    // The listener holds a reference to the local counter, so it has to go before this function
    // returns.
    LogicEvents::onCreateFontMove.Remove(listener);
    state.counters["numbers"] = numbers;
    state.counters["enemies"] = IBattleSimulator_::Get().GetTeamActorCount(TeamType::Enemy);
}
// A fixed count gives both arguments the same stretch of fight: 1,500 frames, or 25 seconds.
BENCHMARK(Fight)->ArgName("overlays")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(1500);
