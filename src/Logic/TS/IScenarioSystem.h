#pragma once
#include "Logic/TS/ScenarioRecords.h"

struct GameMsg;

// The scenario of the running battle, as the battle, effects and result screens see it.
class IScenarioSystem {
public:
    virtual ~IScenarioSystem() = default;

    TS::ScenarioConfig _config;
    std::vector<std::shared_ptr<TS::Force>> _forces;
    bool _willDestroy = false;    // the battle is over: late effects start no more triggers

    // False when there is no such file.
    virtual bool Load(const std::string& resPath) = 0;
    virtual void Update(TS::TriggerUpdateLevel updateLevel, bool updateTimer, bool onlyUpdateRunOnInit) = 0;
    virtual void OnGameMsg(const GameMsg& msg) = 0;
    virtual void Destroy() = 0;

    virtual bool HasUpateCalled() const = 0;
    // Runs the trigger of that name at once; false when there is none.
    virtual bool CallTrigger(const std::string& name) = 0;
    virtual int GetScore(int index) const = 0;
    virtual int GetRewardPnt(int index) const = 0;
    virtual int64_t GetNumber(const std::string& name) const = 0;
    virtual float GetTimerRemainTime(const std::string& name) const = 0;    // -1: no such timer
    virtual TS::ActorDef* FindActorDef(const std::string& name) const = 0;
};

struct IScenarioSystem_ {
    static std::unique_ptr<IScenarioSystem> Make();
    static inline IScenarioSystem* Instance = nullptr;    // none outside battles
    static IScenarioSystem& Get() { return *Instance; }
};
