#pragma once
#include "Engine/Base/Ref.h"
#include "Logic/TS/IScenarioSystem.h"
#include "Logic/TS/Trigger.h"

#include <map>

namespace TS {
    // Names of switches, numbers and timers: Boss, BOSS and boss are one.
    struct AnyCase {
        bool operator()(const std::string& a, const std::string& b) const;
    };

    // Runs the script of one battle: its trigger systems in their order, and what they remember.
    class ScenarioSystem final : public IScenarioSystem, public Tracked {
    public:
        static constexpr int DEFAULT_FORCE_CNT = 20, POINT_CNT = 10;
        static inline ScenarioSystem* Instance = nullptr;
        static ScenarioSystem& Get() { return *Instance; }

        explicit ScenarioSystem(bool forEdit = false);    // one that is edited runs no battle
        ~ScenarioSystem() override;
        void Destroy() override;

        bool Load(const std::string& resPath) override;
        void CreateDefault();
        TriggerSystem& AddNewTriggerSystem();

        void Update(TriggerUpdateLevel updateLevel, bool updateTimer, bool onlyUpdateRunOnInit) override;
        void CheckConditionWhenInitialized();    // runs the triggers that may run before the battle; no battle asks for it
        void OnGameMsg(const GameMsg& msg) override;
        void RegEventTrigger(Trigger& trigger);
        bool CallTrigger(const std::string& name) override;
        Trigger* FindTrigger(const std::string& name) const;
        bool HasUpateCalled() const override { return _hasUpdateCalled; }

        // "[P]Force1": a force's name, here with a filter in front that the selection of actors reads.
        Force* FindForce(const std::string& nameExp) const;
        bool IsNameMatch(const Force& force, const std::string& nameExp) const;
        Force& GetForce(size_t index) const;
        Force* FindSpawnEnemyForceForRound(int roundIdx) const;
        ActorDef* FindActorDef(const std::string& name) const override;
        ActorDef& GetUnit(const std::string& name) const;
        void AddUnit(Force& force, std::shared_ptr<ActorDef> actorDef) { force.AddActorDef(std::move(actorDef)); }

        // What triggers remember. A range gives a random value, both ends included; a value that is taken away leaves 0 or more.
        void SetNumber(const std::string& name, PntModType modType, int64_t from, int64_t to);
        int64_t GetNumber(const std::string& name) const override;
        void SetScore(int index, PntModType modType, int from, int to);
        int GetScore(int index) const override;
        void SetRewardPnt(int index, PntModType modType, int from, int to);
        int GetRewardPnt(int index) const override;
        void SetSwitch(const std::string& name, bool state) { _switches[name] = state; }
        bool GetSwitch(const std::string& name) const;
        void SetPhase(const std::string& name) { _phaseName = name; }
        const std::string& GetPhase() const { return _phaseName; }
        // Counts down while there is fighting, or always.
        void ResetTimer(const std::string& name, bool useRealTime, float secondsFrom, float secondsTo);
        void AddTimer(const std::string& name, float secondsFrom, float secondsTo);    // only to one that exists
        void RemoveTimer(const std::string& name) { _timers.erase(name); }
        float GetTimerRemainTime(const std::string& name) const override;

        std::vector<std::shared_ptr<TriggerSystem>> _triggerSystems;
        int version;
        bool _modified = false;    // brought up to date when it was loaded
        float _localTime = 0;      // seconds; stands still while a trigger holds all others
        int _holdAllTriggersRefCnt = 0;

        // Triggers may call each other. Open one for each run, and ask it before.
        class Run {
        public:
            Run(ScenarioSystem& ss, Trigger& trigger);
            ~Run();
            Run(const Run&) = delete;
            Run& operator=(const Run&) = delete;
            explicit operator bool() const { return _isAllowed; }

        private:
            ScenarioSystem& _ss;
            Trigger& _trigger;
            const bool _wasRunning;
            bool _isAllowed;
        };

    private:
        struct TimerAttrib {
            bool realTime = false;
            float timeLeft = 0;
        };
        template<class T> using ByName = std::map<std::string, T, AnyCase>;

        bool IsForceNamed(const Force& force, std::string_view name) const;

        const bool _forEdit;
        std::map<GMType, std::vector<Trigger*>> _eventTriggers;
        ByName<bool> _switches;
        ByName<int64_t> _numbers;
        ByName<TimerAttrib> _timers;
        std::string _phaseName;
        int _scores[POINT_CNT]{}, _rewardPnts[POINT_CNT]{};
        float _prevGameTime = 0, _prevPlayTime = 0;
        bool _hasUpdateCalled = false;
        GMType _handlingGM{};
        int _runDepth = 0, _runCnt = 0;    // of the triggers that one update or message has started
        bool _hasToldOfCircle = false;
    };
}
