/*
 * Gives one skill at a time the camera's attention and casts the guardian's skill, after a cut
 * scene where one exists. StartSkillFocus makes the process that moves the camera,
 * UpdateSkillFocus advances it and drops it once it has ended. The guardian's cast ends a running
 * focus before it halts the playback. What follows the cut scene hangs on a callback that may run
 * long after the method has returned, so it checks again what still exists.
 */
#include "DB/CharacterDef.h"
#include "DB/GuardianDB.h"
#include "DB/SfxDB.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Loop.h"
#include "Ports/IMainFrame.h"
#include "View/Battle/BattleEndingProcess.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/Battle/IBattleDialog.h"
#include "View/Battle/IBattleHud.h"
#include "View/Battle/RoomCameraProcess.h"
#include "View/Battle/SkillActionFocusProcess.h"
#include "View/Battle/TacticModeCameraRotator.h"
#include "View/Camera/CameraController.h"
#include "View/Effect/SfxManager.h"
#include "View/Model/CharacterAgent.h"
#include "View/Model/CharacterModel.h"

// ---- A skill in the limelight ----

static std::vector<Ref<CharacterAgent>> GetAgents(const std::vector<IActor*>& actors)
{
    std::vector<Ref<CharacterAgent>> agents;
    for (const IActor* actor : actors)
        if (auto* agent = dynamic_cast<CharacterAgent*>(actor->GetProxy()))
            agents.emplace_back(agent);
    return agents;
}

bool BattleSceneManager::StartSkillFocus(const SkillFocus& focus)
{
    // A forced focus goes ahead even while the battle is held or a dialog plays.
    if (!focus.isForced && (IBattleSimulator_::Get().HasHold() || IBattleDialog::Get().IsDialogPlaying()))
        return false;
    // A repeated request by the same caster is refused as long as its process exists, even one
    // that has ended and waits to be dropped by UpdateSkillFocus.
    if (_skillFocusProcess && _skillFocusProcess->GetTargetActor() == focus.caster)
        return false;
    const Ref<CameraController> controller = IMainFrame::Get().GetWorldCameraController();
    if (!controller)
        return false;
    CameraPlace start{controller->GetObject().GetPosition(), controller->GetObject().GetRotation()};
    if (_skillFocusProcess && !_skillFocusProcess->HasEnd()) {
        // The running focus has already moved the camera, so the new one takes over its start
        // instead of the place read above. Otherwise the start would drift with each interruption.
        start = _skillFocusProcess->GetStart();
        _skillFocusProcess->StopNow();
    }
    _skillFocusProcess = std::make_unique<SkillActionFocusProcess>(start, focus, GetAgents(focus.actors));
    GetHud().StartSkillViewUiAnim(*focus.caster, *focus.skillDef);
    return true;
}

void BattleSceneManager::StopSkillFocus(IActor& caster)
{
    if (_skillFocusProcess)
        _skillFocusProcess->TryStop(caster);
}

void BattleSceneManager::DropSkillFocus()
{
    // The member is emptied before StopNow runs, so code reached from there already finds no
    // focus.
    if (const auto dropped = std::exchange(_skillFocusProcess, nullptr))
        dropped->StopNow();
}

bool BattleSceneManager::IsSkillActionCameraTargetActor(int actorId) const
{
    const IActor* caster = _skillFocusProcess ? _skillFocusProcess->GetTargetActor() : nullptr;
    return caster && caster->GetActorId() == actorId;
}

bool BattleSceneManager::IsActionZoomActivated() const { return _skillFocusProcess && _skillFocusProcess->IsCloseUp(); }

// Numbers over the fighters keep up with the camera until it has come to rest.
void BattleSceneManager::UpdateSkillFocus()
{
    constexpr double restTime = 1;
    if (_skillFocusProcess) {
        _skillFocusProcess->Update();
        if (_skillFocusProcess->HasEnd()) {
            _skillFocusProcess = nullptr;
            // A focus that ends at game time 12 keeps the numbers updated until 13.
            _skillFocusProcessStopTime = clocks.game;
        }
    }
    if (_skillFocusProcess || clocks.game < _skillFocusProcessStopTime + restTime)
        IBattleOverlays::Get().UpdateAllFontMoveSfxPos();
}

// ---- The guardian ----

static void CastGuardianSkill()
{
    IBattleSimulator& battle = *IBattleSimulator_::Instance;
    const GuardianDef& guardian = *battle.GetGuardianCharDef();
    const BattleCharacterInfo* own = battle.GetGuardianChar();
    int lv = own ? own->lv : 0;
    std::vector<int> skillLvs = own ? own->skillLvs : std::vector<int>{};
    // Without known levels each skill gets a zero: two normal and one ex skill give {0, 0, 0}. The
    // tutorial's fill below relies on the list having its full size by now.
    if (skillLvs.empty())
        skillLvs.resize(guardian.skillIds.size() + guardian.exSkillIds.size());
    if (battle.IsGuaridanForTutorial()) {
        constexpr int tutorialLv = 69;
        lv = tutorialLv;
        std::ranges::fill(skillLvs, tutorialLv);
    }
    battle.CastGuardianSkill(guardian.id, lv, 0, guardian.skillIds.front(), skillLvs);
}

// A cut scene shows the guardian's arrival first. The battle stands still meanwhile.
void BattleSceneManager::TryCastGuardianSkill()
{
    IBattleSimulator& battle = *IBattleSimulator_::Instance;
    // OnUpdate comes here as long as a reservation stands, so it is withdrawn first, even if
    // nothing can be cast.
    battle.ReserveGuardianSkill(false);
    const GuardianDef* guardian = battle.GetGuardianCharDef();
    if (!guardian || guardian->skillIds.empty())
        return;
    if (const IActor* caster = _skillFocusProcess ? _skillFocusProcess->GetTargetActor() : nullptr)
        const_cast<IActor*>(caster)->StopSkillFocus();
    if (SfxDB::Get().FindSfxPrefabName(guardian->spawnCutscene).empty())
        return CastGuardianSkill();
    battle.StopPlayback();
    ShowHideUI(false, BattleUiHideReasons::ByGuardianSpawnCutscene);    // hides what shines on the screen by then
    // The scene or the battle may be gone when this runs, hence the Ref and the checks before the
    // playback resumes.
    const auto cast = [self = Ref<BattleSceneManager>(this)] {
        if (!self || !IBattleSimulator_::Instance || loop::IsQuitting())
            return;
        IBattleSimulator_::Get().ResumePlayback();
        self->ShowHideUI(true, BattleUiHideReasons::ByGuardianSpawnCutscene);
        CastGuardianSkill();
    };
    const Ref<Sfx> cutscene = SfxManager::Get().LoadSfxById(guardian->spawnCutscene);
    // Without a cut scene nothing would call back, and the playback stopped above would stay
    // stopped.
    if (!cutscene)
        return cast();
    cutscene->SetParam(0, SfxLabelProperty(guardian->Name()));
    // Waits for the destruction rather than a regular end, so a cut scene that is removed early
    // releases the battle too.
    cutscene->eventCallback = [cast](Sfx&, SfxEventType type, const std::string&) {
        if (type == SfxEventType::Destroy)
            cast();
    };
}
