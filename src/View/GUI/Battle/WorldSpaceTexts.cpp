/*
 * Turns combat results into texts that rise from the fighters. OnCreateFontMove picks a branch by
 * the result's layer, the branch chooses words, look and height, and SpawnFontSfx fetches an
 * effect, colours its label and places it in the interface. The world position is kept on the
 * effect, so that UpdateAllFontMoveSfxPos can place it again with the current matrix when the
 * camera has moved.
 */
#include "DB/I18N.h"
#include "DB/SkillDef.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Battle/CombatResult.h"
#include "Logic/Option/DevOption.h"
#include "Ports/IMainFrame.h"
#include "View/Camera/CameraController.h"
#include "View/Effect/SfxManager.h"
#include "View/Effect/SfxPool.h"
#include "View/GUI/Battle/ActorBalloonUiCtrl.h"
#include "View/GUI/Battle/BattleMainUi.h"
#include "View/GUI/Battle/WorldSpaceUIDrawManager.h"

// The numbers and words that rise from the fighters.

static const BattleVisualSettings::CombatResult& Colors() { return BattleVisualSettings::Get().combatResult; }

static bool IsDamage(const CombatResult& result)
{
    return result.dealType == DealType::Damage || result.dealType == DealType::DamageDiv;
}

// A result comes once for each layer in which it has something to show.
void WorldSpaceUIDrawManager::OnCreateFontMove(IActor& actor, const CombatResult& result)
{
    // Until UpdateUis has computed a matrix, Place has nothing to project with, so earlier results
    // are dropped, not queued.
    if (DevOption::turnOffBattleDmgFont || !_worldToUiSpaceCalculated)
        return;
    switch (result.fontMoveLayer) {
    case FontMoveLayer::Dmg:
        ShowPoints(actor, result);
        if (result.isBackAttack)
            SpawnFontSfx(actor, "CCFontMove", Tr("후방공격_성공_판정"), Colors().backAttack, 0.35f, false);
        break;
    case FontMoveLayer::JudgeText: ShowJudgement(actor, result); break;
    case FontMoveLayer::Immune:
        SpawnFontSfx(actor, "ImmuneFontMove", ImmuneTypeS::GetTypeString(result.immune), Colors().immune, 0.75f, false);
        break;
    case FontMoveLayer::Buff: ShowEffect(actor, result); break;
    default: break;
    }
}

void WorldSpaceUIDrawManager::ShowPoints(IActor& actor, const CombatResult& result)
{
    const std::string points = std::to_string(result.recvDealPnt);
    const bool isAlly = result.isCasterAlly;
    if (result.dealType == DealType::Heal)
        return SpawnFontSfx(actor, "HealFontMove", points, Colors().heal, 1, true);
    if (result.dealType == DealType::Mp)
        return SpawnFontSfx(actor, "HealFontMove", points, Colors().restoreFury, 1, true);
    if (!IsDamage(result))
        return;
    // Criticals return before the choice below, so a critical skill hit takes the critical look,
    // not the skill one. The camera shakes only for those of allies.
    if (result.judgeType == CombatJudgeType::Critical) {
        if (isAlly)
            ShakeForCriticalHit();
        const Look& look = isAlly ? Colors().allyCriticalCaption : Colors().enemyCriticalCaption;
        return SpawnFontSfx(actor, "CritDmgFontMove", points, look, 1, true);
    }
    // Immune is tested before isSkill: an ally's skill against an immune target gets
    // allyImmuneCaption, not allySkillDmg.
    const Look& look = result.judgeType == CombatJudgeType::Immune
        ? isAlly ? Colors().allyImmuneCaption : Colors().enemyImmuneCaption
        : result.isSkill ? isAlly ? Colors().allySkillDmg : Colors().enemySkillDmg
        : isAlly         ? Colors().allyNormDmg
                         : Colors().enemyNormDmg;
    SpawnFontSfx(actor, "DmgFontMove", points, look, 1, true);
}

void WorldSpaceUIDrawManager::ShakeForCriticalHit()
{
    const auto& shake = BattleVisualSettings::Get().critHitCamShake;
    const Ref<CameraController> controller = IMainFrame::Get().GetWorldCameraController();
    // A mass of zero in the settings turns the shake off; the controller may also be null.
    if (controller && shake.mass > 0)
        controller->StartShake(true, shake.size, shake.mass, 0, 0);
}

void WorldSpaceUIDrawManager::ShowJudgement(IActor& actor, const CombatResult& result)
{
    const bool isAlly = result.isCasterAlly;
    if (result.judgeType == CombatJudgeType::Critical)
        SpawnFontSfx(actor, "JudgeTextFontMove_Crit", "Critical",
            isAlly ? Colors().allyCriticalCaption : Colors().enemyCriticalCaption, 1, true);
    else if (result.judgeType == CombatJudgeType::Miss)
        SpawnFontSfx(
            actor, "JudgeTextFontMove_Miss", "Miss", isAlly ? Colors().allyMissCaption : Colors().enemyMissCaption, 1, true);
}

void WorldSpaceUIDrawManager::ShowEffect(IActor& actor, const CombatResult& result)
{
    // The two tests are independent: a result with both a buff name and a crowd control spawns two
    // texts, kept apart by their heights of 0.65 and 0.5.
    if (result.skillDef && !result.skillDef->buffName.empty())
        SpawnFontSfx(actor, "BuffFontMove", Tr(result.skillDef->buffName),
            result.skillDef->isDebuff ? Colors().debuff : Colors().buff, 0.65f, false);
    if (result.ccType != CCType::None)
        SpawnFontSfx(actor, "CCFontMove", CCTypeS::GetTypeString(result.ccType), Colors().cc, 0.5f, false);
}

// Numbers that come at once stand beside each other, along the way of the heroes.
static float NextShift()
{
    static constexpr float shifts[] = {0, 0.45f, -0.45f, 0.22f, -0.22f};
    static size_t next = 0;
    // The counter is shared by all actors: five calls give 0, 0.45, -0.45, 0.22 and -0.22, and the
    // sixth starts again at 0.
    return shifts[next++ % std::size(shifts)];
}

void WorldSpaceUIDrawManager::SpawnFontSfx(
    IActor& actor, const char* sfxId, std::string text, const Look& look, float heightShare, bool atNameplate)
{
    const Ref<Sfx> sfx =
        DevOption::turnOffBattleDmgFontPool ? SfxManager::Get().LoadSfxById(sfxId) : SfxPoolManager::Get().AcquireObj(sfxId);
    if (!sfx)
        return;
    const bool isBoss = actor.IsBigSizeBoss();
    // heightShare is a share of the actor's height: 0.5 on a model 2 high gives 1, times the
    // interface scale. A big boss takes a height from the settings instead.
    const float height = heightShare * (isBoss ? BattleVisualSettings::Get().raidBossHeightForDmgFont : actor.GetModelHeight());
    sfx->isFontMove = true;
    // Only texts at the nameplate use up a shift; the others rise straight above the actor.
    sfx->fontMoveWorldPos = actor.GetPosition() + Vec3{0, _uiScale * height, atNameplate ? NextShift() : 0};
    SfxLabelProperty label(std::move(text));
    label.SetColor(look.fontColorBottom);
    label.SetColorTop(look.fontColorTop);
    label.SetColorEffect(look.fontColorEffect);
    sfx->SetParam(0, std::move(label));

    const float raisedBy = BattleVisualSettings::Get().nameplate.dmgFontOffsetFromUiPos * _uiScale;
    // A text at the nameplate starts from where the plate already stands, raised in local units. A
    // big boss, or an actor without a plate, has the stored world position projected instead.
    const NameplateUi* plate = atNameplate && !isBoss ? FindNameplate(actor) : nullptr;
    Object& object = sfx->GetObject();
    if (plate) {
        object.SetPosition(plate->GetObject().GetPosition());
        object.SetLocalPosition(object.GetLocalPosition() + Vec3{0, raisedBy, 0});
    } else {
        Place(object, sfx->fontMoveWorldPos, raisedBy);
    }
    object.SetLocalScale({_uiScale, _uiScale, _uiScale});
}

void WorldSpaceUIDrawManager::UpdateAllFontMoveSfxPos()
{
    // An effect whose stored position is exactly zero is left where it is.
    for (const Ref<Sfx>& sfx : SfxManager::Get().GetSfxes())
        if (sfx && sfx->isFontMove && sfx->fontMoveWorldPos != Vec3{})
            Place(sfx->GetObject(), sfx->fontMoveWorldPos, 0);
}
