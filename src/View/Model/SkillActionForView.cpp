/*
 * Plays a skill's motions, effects and sounds on a model, by a clock that the caller advances
 * through OnSimUpdate. Enter leads from precasting to casting and EndCastStage finishes; both set
 * _stageTime back to 0. While casting, impact times trigger sounds and the change to the looping
 * motion. Effects are kept in one list per phase, and looping or delayed sounds with their phase,
 * so that leaving a phase can end just what belongs to it.
 */
#include "View/Model/SkillActionForView.h"

#include "DB/SkillDB.h"
#include "DB/SoundDB.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/SkillVisualDef.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DevOption.h"
#include "View/Effect/BattleSfx.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"
#include "View/Sound/BattleSound.h"

SkillActionForView::SkillActionForView(CharacterModel& model, const CostumeItemDef* costumeDef, int skillId)
    : _model(model),
      _agent(model.GetObject().GetOrAdd<CharacterAgent>()),
      _skillDef(SkillDB::Get().GetDef(skillId)),
      _visDef(SkillDB::Get().GetSkillVisualDef(_skillDef, costumeDef))
{
    // Comes before Enter, because Enter already plays the first phase's effects through the agent.
    _agent->InitForView(model);
    // Read only for skills with a tickTime. Without impact times it stays 0, and the first tick is
    // due in the first casting step.
    if (!_skillDef.impactTimes.empty())
        _nextTickTime = _skillDef.impactTimes.front();
    Enter(HasFlowFlag(CastPart::Precast) ? Stage::Precasting : Stage::Casting);
}

SkillActionForView::~SkillActionForView()
{
    for (SfxRef& sfx : _castSfxes)
        BattleSfx().ForceDecayIfHasNoTimeout(sfx);
    Decay(_precastSfxes);
    Decay(_castLoopSfxes);
    for (const auto& [handle, phase] : _loopSndHandles)
        BattleSound().Stop(handle);
}

bool SkillActionForView::HasFlowFlag(int flag) const { return _visDef.HasFlowFlag(flag); }

void SkillActionForView::SetCastState(CastState state)
{
    if (_model)
        _model->ShowCastState(state, _visDef);
}

// ---- Its stages ----

void SkillActionForView::Enter(Stage stage)
{
    _stage = stage;
    _stageTime = 0;
    if (stage == Stage::Precasting) {
        SetCastState(CastState::PrecastLoop);
        return ShowPhase(Phase::Precast);
    }
    // Without a Cast part the skill goes straight into its loop, in motion as well as in effects.
    SetCastState(HasFlowFlag(CastPart::Cast) ? CastState::CastInstant : CastState::CastLoop);
    StopLoopSounds(Phase::Precast);
    Decay(_precastSfxes);
    ShowPhase(HasFlowFlag(CastPart::Cast) ? Phase::Cast : Phase::CastLoop);
}

void SkillActionForView::OnSimUpdate(float deltaTime)
{
    // What a step overshoots is dropped: with a precastDT of 0.5 and a step that reaches 0.53,
    // casting starts at 0, and UpdateCasting first runs in the next step.
    _stageTime += deltaTime;
    if (_stage == Stage::Casting)
        UpdateCasting();
    else if (_stage == Stage::Precasting && _stageTime > _skillDef.precastDT)
        Enter(Stage::Casting);
}

// One impact a step at most.
void SkillActionForView::UpdateCasting()
{
    const std::vector<float>& impacts = _skillDef.impactTimes;
    const bool ticks = _skillDef.tickTime > 0;
    // A ticking skill uses only the first entry of the list: with 0.5 and a tickTime of 0.2 it is
    // due at 0.5, 0.7, 0.9 and so on until castDT. Other skills go through the list, with the
    // count of past impacts as index.
    const bool isDue = ticks
        ? _stageTime >= _nextTickTime
        : size_t(_impactTimePassedCnt) < impacts.size() && _stageTime > impacts[size_t(_impactTimePassedCnt)];
    if (isDue) {
        _nextTickTime += _skillDef.tickTime;
        OnImpactTime(_impactTimePassedCnt++);
    }
    // Tested after the impact, so that one due in the last step still takes place.
    if (_stageTime >= _skillDef.castDT)
        EndCastStage();
}

void SkillActionForView::OnImpactTime(int impactIter)
{
    for (const SoundEntry& sound : _visDef.castSounds)
        if (sound.impactIdx == impactIter)
            PlaySound(sound, Phase::Cast);
    if (_visDef.isProjectile)
        for (const SoundEntry& sound : _visDef.projectileSounds)
            PlaySound(sound, Phase::Projectile);
    else
        StopLoopSounds(Phase::Projectile);
    // Only the first impact starts the loop; later ones just play their sounds.
    if (impactIter != 0 || !HasFlowFlag(CastPart::Loop))
        return;
    SetCastState(CastState::CastLoop);
    // Without a Cast part, Enter has shown the loop phase already; a second time would play its
    // effects twice and lose the references to the first ones.
    if (HasFlowFlag(CastPart::Cast))
        ShowPhase(Phase::CastLoop);
}

void SkillActionForView::EndCastStage()
{
    for (SfxRef& sfx : _castSfxes)
        BattleSfx().ForceDecayIfHasNoTimeout(sfx);
    Decay(_castLoopSfxes);
    StopLoopSounds(Phase::Cast);
    StopLoopSounds(Phase::CastLoop);
    if (HasFlowFlag(CastPart::Loop))
        SetCastState(CastState::Finished);    // a motion that goes round has no end of its own
    _stage = Stage::Finished;
    _stageTime = 0;
}

void SkillActionForView::Stop()
{
    if (_impactTimePassedCnt == 0)
        Cancel();
    // Cancel ends effects and sounds but leaves _stage alone, so this must still follow it;
    // EndCastStage then finds the lists empty.
    if (!IsFinished())    // also while it prepares, else it would go on
        EndCastStage();
}

void SkillActionForView::Cancel()
{
    if (_skillDef.isSkill)
        QvDebug::Log(LogCat::SkillAction,
            Format("<color=Orange>[{0}] Skill Cancelled [{1},{2}] depth:0</color>", _model ? _model->GetObject().name : "",
                _skillDef.id, _skillDef.Name()));
    for (std::vector<SfxRef>* sfxes : {&_castSfxes, &_castLoopSfxes, &_precastSfxes})
        Decay(*sfxes);
    for (const Phase phase : {Phase::Precast, Phase::Cast, Phase::CastLoop})
        StopLoopSounds(phase);
    LogicEvents::onGameMsg.Raise(GMAllySkillActionCancelled{.skillId = _skillDef.id});    // no actor: nobody fights
}

// ---- What is seen and heard ----

void SkillActionForView::ShowPhase(Phase phase)
{
    struct Shown {
        const std::vector<SfxEntry>& entries;
        const std::vector<SoundEntry>& sounds;
        std::vector<SfxRef>& sfxes;
    };
    const Shown shown = phase == Phase::Precast ? Shown{_visDef.precastSfxes, _visDef.precastSounds, _precastSfxes}
        : phase == Phase::Cast                  ? Shown{_visDef.castSfxes, _visDef.castSounds, _castSfxes}
                                                : Shown{_visDef.castLoopSfxes, _visDef.castLoopSounds, _castLoopSfxes};
    // Clearing drops references without ending any effect. Nothing is lost, as a phase is shown
    // once at most in the life of the object.
    shown.sfxes.clear();
    for (const SfxEntry& entry : shown.entries)
        if (!Has(entry.flags, SfxEntryFlags::LocateOnTarget))    // there is none
            shown.sfxes.push_back(PlaySfx(entry));
    // Cast sounds with another index wait for OnImpactTime, where 0 plays on the first impact and
    // 1 on the second.
    for (const SoundEntry& sound : shown.sounds)
        if (sound.impactIdx == -1)
            PlaySound(sound, phase);
}

SfxRef SkillActionForView::PlaySfx(const SfxEntry& entry)
{
    // ShowPhase puts the empty reference into its list too, so code that walks the lists also
    // passes empty ones to BattleSfx.
    if (DevOption::turnOffBattleSfx || !_agent)
        return {};
    if (entry.sfx.empty()) {
        QvDebug::Error("SfxEntry에 sfx가 연결되어 있지 않습니다: " + _skillDef.skillVisualName);
        return {};
    }
    const SfxRef sfx = _agent->PlaySfx(entry, false);
    BattleSfx().SetTeamColor(sfx, TeamType::Ally, _skillDef.isDebuff != 0);
    return sfx;
}

void SkillActionForView::SetAllSfxesPlaybackSpeed(float speed)
{
    for (const std::vector<SfxRef>* sfxes : {&_precastSfxes, &_castSfxes, &_castLoopSfxes})
        for (const SfxRef& sfx : *sfxes)
            BattleSfx().SetPlaybackSpeed(sfx, speed);
}

void SkillActionForView::Decay(std::vector<SfxRef>& sfxes)
{
    for (const SfxRef& sfx : sfxes)
        BattleSfx().Decay(sfx);
    // Emptied so that a later call, such as the destructor's after Cancel, doesn't decay the same
    // effects again.
    sfxes.clear();
}

void SkillActionForView::PlaySound(const SoundEntry& entry, Phase phase)
{
    if (DevOption::turnOffBattleSound)
        return;
    SoundDB& sounds = SoundDB::Get();
    // The hash takes precedence; the string is looked up only when the hash is 0. A sound that
    // isn't found is skipped silently.
    const SoundDef* def = entry.soundIdHash ? sounds.FindDef(entry.soundIdHash) : sounds.FindDefByIdString(entry.soundId);
    if (!def)
        return;
    const int handle = BattleSound().Play(*def, phase != Phase::Cast, entry.volume, entry.delayTime);
    // Delayed sounds are remembered even if they don't loop, so that one still waiting can be
    // stopped when its phase ends. Other sounds play out by themselves.
    if (def->loop == 1 || entry.delayTime > 0)
        _loopSndHandles.emplace_back(handle, phase);
}

void SkillActionForView::StopLoopSounds(Phase phase)
{
    // The predicate stops each matching sound while it is being removed, so no handle is stopped
    // twice.
    std::erase_if(_loopSndHandles, [&](const std::pair<int, Phase>& sound) {
        if (sound.second == phase)
            BattleSound().Stop(sound.first);
        return sound.second == phase;
    });
}
