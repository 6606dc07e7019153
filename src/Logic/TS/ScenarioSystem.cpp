#include "Logic/TS/ScenarioSystem.h"

#include "Framework/Compat/QvUtilData.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Battle/Simul/BattleSimulator.h"
#include "Logic/TS/ScenarioFile.h"
#include "Logic/TS/TSUtil.h"

std::unique_ptr<IScenarioSystem> IScenarioSystem_::Make() { return std::make_unique<TS::ScenarioSystem>(); }

namespace TS {

    bool AnyCase::operator()(const std::string& a, const std::string& b) const
    {
        return std::ranges::lexicographical_compare(a, b, {}, TSUtil::Lower, TSUtil::Lower);
    }

    // ---- Its life ----

    ScenarioSystem::ScenarioSystem(bool forEdit) : version(ScenarioFile::CURRENT_FILE_VERSION), _forEdit(forEdit)
    {
        _forces = {std::make_shared<Force>("Force0", TeamType::Enemy, ActorSpawnMoment::RoomBattleStart)};
        if (!forEdit)
            IScenarioSystem_::Instance = Instance = this;
    }

    ScenarioSystem::~ScenarioSystem()
    {
        if (Instance == this)
            Destroy();
    }

    void ScenarioSystem::Destroy()
    {
        EndLife();
        if (_forEdit)
            return;
        IScenarioSystem_::Instance = Instance = nullptr;
        if (TimeSystem::Instance)
            TimeSystem::Get()._tsPlaybackScale = 1;
    }

    bool ScenarioSystem::Load(const std::string& resPath)
    {
        const auto bytes = QvUtil::loadResource(resPath);
        if (!bytes)
            return false;
        ScenarioFile file = ScenarioFile::Read(*bytes, resPath);
        version = file.version;
        _modified = file.isOutdated;
        _config = std::move(file.config);
        _forces = std::move(file.forces);
        _triggerSystems = std::move(file.triggerSystems);
        _eventTriggers.clear();
        for (const auto& triggerSystem : _triggerSystems)
            triggerSystem->OnAfterDeserialized(*this);
        return true;
    }

    // ---- Running ----

    void ScenarioSystem::Update(TriggerUpdateLevel updateLevel, bool updateTimer, bool onlyUpdateRunOnInit)
    {
        const float now = std::max(0.0f, BattleSimulator::Get().GetTime());
        const float step = std::exchange(_hasUpdateCalled, true) ? now - _prevGameTime : 0;
        _prevGameTime = now;
        const float playTime = BattleSimulator::Get().GetPlayTime();
        const float playStep = updateTimer ? playTime - std::exchange(_prevPlayTime, playTime) : 0;
        if (_holdAllTriggersRefCnt == 0)
            _localTime += step;
        for (const auto& triggerSystem : _triggerSystems)
            if (triggerSystem->_runOnInit == onlyUpdateRunOnInit)
                triggerSystem->Update(updateLevel);
        for (auto& [name, timer] : _timers)
            timer.timeLeft = std::max(0.0f, timer.timeLeft - (timer.realTime ? step : playStep));
    }

    void ScenarioSystem::CheckConditionWhenInitialized()
    {
        for (const auto& triggerSystem : _triggerSystems)
            triggerSystem->UpdateWhenInit();
    }

    void ScenarioSystem::OnGameMsg(const GameMsg& msg)
    {
        if (msg.type == _handlingGM)
            return;
        const auto triggers = _eventTriggers.find(msg.type);
        _handlingGM = msg.type;
        if (triggers != _eventTriggers.end())
            for (Trigger* trigger : triggers->second) {
                TriggerSystem& triggerSystem = *trigger->system;
                if (triggerSystem._enabled && !triggerSystem._runOnInit && trigger->enabledRuntime
                    && triggerSystem.TestPreConditions())
                    trigger->UpdateGM(msg);
            }
        _handlingGM = GMType::None;
    }

    void ScenarioSystem::RegEventTrigger(Trigger& trigger) { _eventTriggers[trigger.gmType].push_back(&trigger); }

    bool ScenarioSystem::CallTrigger(const std::string& name)
    {
        Trigger* const trigger = FindTrigger(name);
        if (trigger)
            trigger->Update();
        return trigger;
    }

    Trigger* ScenarioSystem::FindTrigger(const std::string& name) const
    {
        for (const auto& triggerSystem : _triggerSystems)
            if (Trigger* const trigger = triggerSystem->FindTrigger(name))
                return trigger;
        return nullptr;
    }

    // A scenario whose triggers call each other in a circle shall neither overflow the stack nor run for ever. Those in the circle
    // are disarmed: each round of it may cost a whole wave of enemies.
    ScenarioSystem::Run::Run(ScenarioSystem& ss, Trigger& trigger)
        : _ss(ss),
          _trigger(trigger),
          _wasRunning(std::exchange(trigger.isRunning, true))
    {
        constexpr int maxDepth = 64, maxCnt = 10000;
        _isAllowed = ++_ss._runDepth <= maxDepth && ++_ss._runCnt <= maxCnt;
        if (_isAllowed)
            return;
        if (_wasRunning)
            trigger.enabledRuntime = false;
        if (!std::exchange(_ss._hasToldOfCircle, true))
            QvDebug::Error(LogCat::Scenario, "Triggers call each other without end: " + trigger.name);
    }
    ScenarioSystem::Run::~Run()
    {
        _trigger.isRunning = _wasRunning;
        if (--_ss._runDepth == 0)
            _ss._runCnt = 0;
    }

    // ---- Forces ----

    // Old scenarios may write more than the name. That counts when no force has exactly the written name.
    bool ScenarioSystem::IsForceNamed(const Force& force, std::string_view name) const
    {
        const auto hasName = [&](const auto& other) { return other->name == name; };
        return force.name == name || (name.starts_with(force.name) && std::ranges::none_of(_forces, hasName));
    }

    static std::string_view WithoutFilter(std::string_view nameExp)
    {
        return nameExp.starts_with('[') ? nameExp.substr(nameExp.find(']') + 1) : nameExp;
    }

    Force* ScenarioSystem::FindForce(const std::string& nameExp) const
    {
        for (const auto& force : _forces)
            if (!nameExp.empty() && IsForceNamed(*force, WithoutFilter(nameExp)))
                return force.get();
        return nullptr;
    }

    bool ScenarioSystem::IsNameMatch(const Force& force, const std::string& nameExp) const
    {
        const std::string_view name = WithoutFilter(nameExp);
        return !nameExp.empty() && (name.size() < nameExp.size() ? IsForceNamed(force, name) : force.name == name);
    }

    Force& ScenarioSystem::GetForce(size_t index) const
    {
        Require(index < _forces.size(), "invalid 'force' idx : {0}", index);
        return *_forces[index];
    }

    Force* ScenarioSystem::FindSpawnEnemyForceForRound(int roundIdx) const
    {
        for (const auto& force : _forces)
            if (force->team == TeamType::Enemy && int(force->spawnRoundId) == roundIdx)
                return force.get();
        return nullptr;
    }

    ActorDef* ScenarioSystem::FindActorDef(const std::string& name) const
    {
        for (const auto& force : _forces)
            if (ActorDef* const actorDef = force->FindActorDef(name))
                return actorDef;
        return nullptr;
    }

    ActorDef& ScenarioSystem::GetUnit(const std::string& name) const
    {
        ActorDef* const actorDef = FindActorDef(name);
        Require(actorDef, "Cannot find actorDef: {0}", name);
        return *actorDef;
    }

    // ---- What triggers remember ----

    template<class T> static void Modify(T& value, PntModType modType, T from, T to)
    {
        const int64_t operand = from == to ? from : BattleRandom::GetLong(from, int64_t(to) + 1);
        constexpr int64_t most = std::numeric_limits<T>::max(), least = std::numeric_limits<T>::min();
        if (modType == PntModType::Absolute)
            value = T(operand);
        else if (modType == PntModType::Add)
            value = T(std::clamp<int64_t>(value + operand, least, most));
        else if (modType == PntModType::Sub)
            value = T(std::clamp<int64_t>(value - operand, 0, most));
    }

    void ScenarioSystem::SetNumber(const std::string& name, PntModType modType, int64_t from, int64_t to)
    {
        Modify(_numbers[name], modType, from, to);
    }

    int64_t ScenarioSystem::GetNumber(const std::string& name) const
    {
        const auto found = _numbers.find(name);
        return found == _numbers.end() ? 0 : found->second;
    }

    bool ScenarioSystem::GetSwitch(const std::string& name) const
    {
        const auto found = _switches.find(name);
        return found != _switches.end() && found->second;
    }

    static bool HasPoint(int index)
    {
        const bool isThere = index >= 0 && index < ScenarioSystem::POINT_CNT;
        if (!isThere)
            QvDebug::Error(LogCat::Scenario, "There is no score or reward point " + std::to_string(index));
        return isThere;
    }

    void ScenarioSystem::SetScore(int index, PntModType modType, int from, int to)
    {
        if (HasPoint(index))
            Modify(_scores[index], modType, from, to);
    }
    int ScenarioSystem::GetScore(int index) const { return HasPoint(index) ? _scores[index] : 0; }

    void ScenarioSystem::SetRewardPnt(int index, PntModType modType, int from, int to)
    {
        if (HasPoint(index))
            Modify(_rewardPnts[index], modType, from, to);
    }
    int ScenarioSystem::GetRewardPnt(int index) const { return HasPoint(index) ? _rewardPnts[index] : 0; }

    void ScenarioSystem::ResetTimer(const std::string& name, bool useRealTime, float secondsFrom, float secondsTo)
    {
        _timers[name] = {useRealTime, BattleRandom::GetFloat(secondsFrom, secondsTo)};
    }

    void ScenarioSystem::AddTimer(const std::string& name, float secondsFrom, float secondsTo)
    {
        const float seconds = BattleRandom::GetFloat(secondsFrom, secondsTo);
        if (const auto timer = _timers.find(name); timer != _timers.end())
            timer->second.timeLeft = std::max(0.0f, timer->second.timeLeft + seconds);
    }

    float ScenarioSystem::GetTimerRemainTime(const std::string& name) const
    {
        const auto found = _timers.find(name);
        return found == _timers.end() ? -1 : found->second.timeLeft;
    }

}
