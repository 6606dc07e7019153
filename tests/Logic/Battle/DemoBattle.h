/*
 * Plays the part of everything around the simulator: it lists the party and builds its heroes,
 * answers for camera and sound, and listens to the messages. The constructor fills the ports,
 * Start builds the simulation from ctx and seed, and Step moves it on by a fixed 0.05 seconds.
 * What is to differ from the defaults has to be set before Start. Messages go into a running hash,
 * so two battles can be compared by one number, while a logger gathers errors.
 */
#pragma once
#include "Engine/Data/Assets.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Framework/Log/LogService.h"
#include "Logic/Battle/Actor/Actor.h"
#include "Logic/Battle/ModeContexts.h"
#include "Logic/Battle/Simul/BattleSimulator.h"

// A whole battle of the content: a stage, its scenario and battlefield, and four heroes, one for each role. It is played
// without a window; only the camera takes its time between rooms, and so does the greeting before the first fight.
class DemoBattle : public IBattleListener, public IBattleHeroes, public IBattleScene, public IBattleSfx {
public:
    using BattleSimulator = GameLogicInternal::BattleSimulator;
    using Actor = GameLogicInternal::Actor;

    explicit DemoBattle(int stageId = 10101, int heroLv = 20)
        : ctx(std::make_shared<BattleContext>(StageId(stageId))),
          heroLv(heroLv)
    {
        ports.listener = this;
        ports.heroes = this;
        ports.scene = this;
        ports.sfx = this;
        LogService::AddLogger(_witness);
        LogService::enableLog = true;
    }
    // The simulator goes first, while the battlefield still stands. Its pointer is already null
    // while it is destroyed, which is how OnGameMsg knows to ignore late messages. The logger goes
    // last and so still hears of errors from the teardown.
    ~DemoBattle() override
    {
        simul = nullptr;
        world::DestroyNow(_battlefield);
        loop::RunFrame(0);    // buries what was destroyed
        LogService::RemoveLogger(_witness);
        LogService::enableLog = false;
    }

    std::shared_ptr<BattleContext> ctx;
    BattlePorts ports;
    int heroLv, seed = 1;
    std::vector<int> heroIds{110013, 120013, 130013, 140013};
    std::unique_ptr<BattleSimulator> simul;
    uint64_t hash = 14695981039346656037u;                                            // of everything that happens, and when
    const std::vector<std::string>& GetErrors() const { return _witness->errors; }    // that the log has got

    BattleSimulator& Start()
    {
        _battlefield = world::Clone(*assets::LoadTemplate("Battlefields/Demo"));
        // Stored before InitSimul and StartBattle, because OnGameMsg drops messages while simul is
        // null.
        simul = std::make_unique<BattleSimulator>(ports);
        simul->InitSimul(ctx, seed);
        simul->StartBattle();
        return *simul;
    }
    virtual void Step()
    {
        simul->OnSimUpdate(0.05f);
        if (_cameraEnd != 0 && simul->GetTime() >= _cameraEnd) {
            // Reset before the call, so that a new room move announced during it keeps its own end
            // time.
            _cameraEnd = 0;
            simul->OnRoomCameraMoveDone();
        }
        if (_greeting && simul->GetStateTime() > 1)
            _greeting = nullptr;
    }
    // Starts the battle if need be. The limit counts from the current time, in simulated seconds.
    // If done already holds, no step is made; false means that time ran out. done is asked again
    // at the end, so it should not change anything.
    template<class Done> bool PlayUntil(Done done, float maxSeconds = 600)
    {
        if (!simul)
            Start();
        const float end = simul->GetTime() + maxSeconds;
        while (!done() && simul->GetTime() < end)
            Step();
        return done();
    }
    // To the end. Answers who has won.
    VictoryType Fight()
    {
        // If the time runs out first, the answer is whatever ctx holds by then.
        PlayUntil([&] { return simul->GetState() == BattleState::BattleFinished2; });
        return ctx->victory;
    }

    // These numbers come back to GetHero, which counts from 1: number 1 is heroIds[0]. So heroIds
    // needs four entries.
    Party GetCurrParty() const override { return {{1, 2, 3, 4}, 1}; }
    BattleCharacterInfo GetHero(int64_t charNo) const override { return MakeHero(heroIds[size_t(charNo - 1)], heroLv); }
    static BattleCharacterInfo MakeHero(int charId, int lv)
    {
        return {.charId = charId, .lv = lv, .grade = 1, .skillLvs = std::vector<int>(8, lv)};
    }

    // Makes this class answerable for the camera: it has to report each room move as done, at once
    // when the move is skipped, otherwise from Step after 1.5 seconds.
    bool MovesRoomCamera() const override { return true; }
    void OnGameMsg(const GameMsg& msg) override
    {
        if (!simul)
            return;    // it is being taken down
        if (const auto* move = msg.As<GMBeginMoveRoom>()) {
            if (move->skipRoomCamMoving)
                simul->OnRoomCameraMoveDone();
            else
                _cameraEnd = simul->GetTime() + 1.5f;
        }
        // Tick and type go in for each message, so the same events at another time give another
        // hash. Changes of HP, deaths and skills add who and what.
        AddToHash({simul->GetTickCnt(), int(msg.type)});
        if (const auto* changed = msg.As<GMActorHPChanged>())
            AddToHash({changed->actor->GetActorId(), changed->actor->GetHp()});
        else if (const auto* died = msg.As<GMActorDied>())
            AddToHash({died->actor->GetActorId()});
        else if (const auto* used = msg.As<GMSkillUse>())
            AddToHash({used->actor->GetActorId(), used->skillId});
    }
    SfxRef Play(const SfxEntry&, Vec3) override { return {}; }
    SfxRef Play(const std::string& sfxId, Vec3) override
    {
        if (sfxId == "BattleStart")
            _greeting = std::make_unique<Tracked>();
        return _greeting.get();
    }

private:
    struct Witness : ILogger {
        std::vector<std::string> errors;
        void Log(const LogLine& line) override
        {
            // Whatever is not a plain log line counts as an error.
            if (line.type != LogType::Log)
                errors.emplace_back(line.text);
        }
    };

    void AddToHash(std::initializer_list<int64_t> values)
    {
        // Xor and then multiply makes the order of the values count, not just which ones there
        // are.
        for (const int64_t value : values)
            hash = (hash ^ uint64_t(value)) * 1099511628211u;
    }

    std::shared_ptr<Witness> _witness = std::make_shared<Witness>();
    Ref<Object> _battlefield;
    // In simulated time; 0 means that no camera is on its way.
    float _cameraEnd = 0;
    std::unique_ptr<Tracked> _greeting;
};
