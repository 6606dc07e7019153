#pragma once
#include "DB/BattleVocabulary.h"
#include "Logic/Battle/SfxRef.h"

#include <vector>

class CharacterAgent;
class CharacterModel;
struct CostumeItemDef;
struct SfxEntry;
struct SkillDef;
struct SkillVisualDef;
struct SoundEntry;

// A skill as a hero performs it on a screen: its motions, effects and sounds in the order and at the times of a battle, but
// there is nobody to be hit.
class SkillActionForView {
public:
    SkillActionForView(CharacterModel& model, const CostumeItemDef* costumeDef, int skillId);
    ~SkillActionForView();    // its effects end, too
    void OnSimUpdate(float deltaTime);
    void Stop();    // before its first impact it counts as cancelled
    void SetAllSfxesPlaybackSpeed(float speed);
    bool IsFinished() const { return _stage == Stage::Finished; }

private:
    enum class Stage { Precasting, Casting, Finished };
    using Phase = SkillVisualPhase;

    bool HasFlowFlag(int flag) const;
    void Enter(Stage stage);
    void UpdateCasting();
    void OnImpactTime(int impactIter);
    void EndCastStage();
    void Cancel();
    void SetCastState(CastState state);
    void ShowPhase(Phase phase);
    SfxRef PlaySfx(const SfxEntry& entry);
    void Decay(std::vector<SfxRef>& sfxes);
    void PlaySound(const SoundEntry& entry, Phase phase);
    void StopLoopSounds(Phase phase);

    Ref<CharacterModel> _model;
    Ref<CharacterAgent> _agent;
    const SkillDef& _skillDef;
    const SkillVisualDef& _visDef;
    Stage _stage{};
    float _stageTime = 0, _nextTickTime = 0;
    int _impactTimePassedCnt = 0;
    std::vector<SfxRef> _precastSfxes, _castSfxes, _castLoopSfxes;
    std::vector<std::pair<int, Phase>> _loopSndHandles;
};
