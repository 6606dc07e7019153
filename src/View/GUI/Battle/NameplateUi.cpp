/*
 * Keeps a fighter's plate in step with its actor along two paths. OnFrame fades the flashes and
 * drives the cast bar, while UpdateUI, which the class doesn't call itself, sets the values of the
 * bars and the effect icons. A loss of life arrives as a game message and merely starts a flash.
 * Each icon slot remembers what it shows, so that a texture is loaded only when the skill in it
 * changes. Without an actor both paths do nothing.
 */
#include "View/GUI/Battle/NameplateUi.h"

#include "DB/SkillDef.h"
#include "Engine/Scene/Clocks.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/Format.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/ISkillAction.h"
#include "Logic/Battle/IStatusEffect.h"
#include "Logic/LogicEvents.h"
#include "View/Battle/BattleSceneManager.h"
#include "View/GUI/Battle/BattleTextureAtlases.h"
#include "View/GUI/Battle/GaugeLook.h"
#include "View/Util/TextureLoader.h"

COMPONENT(NameplateUi)

static constexpr int none = -1;

void NameplateUi::OnCreated()
{
    Initialize();
    LogicEvents::onGameMsg.Add<&NameplateUi::OnGameMsg>(this);
}

void NameplateUi::OnDestroyed() { LogicEvents::onGameMsg.Remove<&NameplateUi::OnGameMsg>(this); }

void NameplateUi::Initialize()
{
    // Takes effect once, whether OnCreated or UpdateUI comes first. UpdateUI needs the slot
    // vectors at their full size before it indexes them.
    if (std::exchange(_initialized, true))
        return;
    for (const Ref<UIAtlasTexture>& icon : _stateIcons) {
        icon->SetSimpleTextureAtlas(BattleTextureAtlases::buffIconAtlas);
        icon->SetActive(false);
    }
    _currStateIconSkillIds.assign(_stateIcons.size(), none);
    _currStateStackCnts.assign(_stateIcons.size(), none);
    _castSkillName->SetAlpha(0);
    _skillNameTween = _castSkillName->GetObject().Get<UITweener>();
}

void NameplateUi::OnGameMsg(const GameMsg& msg)
{
    const auto* change = msg.As<GMActorHPChanged>();
    if (change && change->actor == _actor.Get() && change->delta < 0)
        _hpBarFlashTime = 1;
}

// ---- Every frame ----

void NameplateUi::OnFrame()
{
    if (!_actor)
        return;
    UpdateDebugName();
    UpdateHpBar();
    const BattleSceneManager* scene = BattleSceneManager::Find();
    // A tactical pause freezes just the cast bar and the skill's name; the steps above still run.
    if (!scene || !scene->IsTacticalPaused())
        UpdateCastBar();
}

void NameplateUi::UpdateDebugName()
{
    if (!_debugName)
        return;
    const bool isShown = DeveloperConfig::Get().np.showName;
    _debugName->SetAlpha(isShown);
    if (!isShown)
        return;
    const float idleTime = _actor->GetForceIdleTimer();
    _debugName->SetText(idleTime > 0 ? Format("{0} [ffff00]{1:0.0}", _actor->GetDebugName(), idleTime) : _actor->GetDebugName());
}

void NameplateUi::UpdateHpBar()
{
    // From 1, the life flash lasts half a second of game time. The mana flash lasts one second of
    // unscaled time, whatever the speed of the game.
    _hpBarFlashTime = std::max(0.f, _hpBarFlashTime - 2 * clocks.gameDelta);
    _mpBarImpactTimer = std::max(0.f, _mpBarImpactTimer - clocks.unscaledDelta);
    if (_hpSlider)
        _hpSlider->foreground->SetColor(GaugeLook::GetHealthColor(*_actor, _hpBarFlashTime));
    _initiallyHpBarUpdated = true;
}

void NameplateUi::UpdateUI()
{
    if (!_actor)
        return;
    Initialize();
    if (_hpSlider)
        _hpSlider->SetValue(GaugeLook::GetHealth(*_actor));
    // Gives the life bar its colour if this runs before the first frame. Afterwards OnFrame takes
    // care of it.
    if (!_initiallyHpBarUpdated)
        UpdateHpBar();
    UpdateMpBar();
    UpdateStateIcons();
}

void NameplateUi::UpdateMpBar()
{
    if (!_mpSlider)
        return;
    const float mana = GaugeLook::GetMana(*_actor);
    // Flashes only on the step to full. The slider still holds the former value here, so SetValue
    // has to come after this test.
    if (mana == 1 && _mpSlider->GetValue() != 1)
        _mpBarImpactTimer = 1;
    _mpSlider->foreground->SetColor(GaugeLook::GetManaColor(_mpBarImpactTimer));
    _mpSlider->SetValue(mana);
}

// ---- What the actor suffers from ----

// What a fighter brings along takes the places that the fight leaves.
void NameplateUi::UpdateStateIcons()
{
    visibleStateIconCnt = 0;
    const int slots = int(_stateIcons.size()), cnt = _actor->GetStatusEffectCnt();
    // The first pass takes the effects that aren't HardPassive, the second those that are. With 4
    // slots, 3 effects of the first kind and 2 of the second, one HardPassive effect gets the last
    // slot and the other isn't shown.
    for (const bool isLasting : {false, true})
        for (int i = 0; i < cnt && visibleStateIconCnt < slots; i++) {
            const IStatusEffect& effect = _actor->GetIStatusEffect(i);
            const SkillDef& skill = effect.GetSkillDef();
            if (!skill.icon.empty() && (skill.skillType == SkillFilter::HardPassive) == isLasting)
                ShowStateIcon(size_t(visibleStateIconCnt++), skill.id, skill.icon, effect.GetOverlapCnt());
        }
    for (size_t slot = size_t(visibleStateIconCnt); slot < _stateIcons.size(); slot++)
        ClearStateIcon(slot);
}

void NameplateUi::ShowStateIcon(size_t slot, int skillId, const std::string& icon, int stackCnt)
{
    // Updates come often, and an unchanged slot costs nothing. If only the count differs, the
    // texture stays and just the number and tint are set.
    if (_currStateIconSkillIds[slot] == skillId && _currStateStackCnts[slot] == stackCnt)
        return;
    if (_currStateIconSkillIds[slot] != skillId) {
        TextureLoader::Load(*_stateIcons[slot], skillId, ResourcesPath::skillIconRootDir + icon);
        _stateIcons[slot]->SetActive(true);
    }
    _currStateIconSkillIds[slot] = skillId;
    _currStateStackCnts[slot] = stackCnt;
    const bool isStacked = stackCnt > 1;
    _stateStackCnts[slot]->SetText(isStacked ? std::to_string(stackCnt) : std::string());
    // From 2 stacks on, the icon is darkened to half and carries its number. A single one has full
    // colour and no number.
    _stateIcons[slot]->SetColor(isStacked ? Color{0.5f, 0.5f, 0.5f, 1} : Color());
}

void NameplateUi::ClearStateIcon(size_t slot)
{
    if (_currStateIconSkillIds[slot] == none)
        return;
    _stateIcons[slot]->SetActive(false);
    _stateIcons[slot]->ClearSourceTexture();
    // Back to the empty mark, so that the same skill is loaded and shown anew when it returns to
    // this slot.
    _currStateIconSkillIds[slot] = _currStateStackCnts[slot] = none;
}

// ---- The skill that it prepares ----

void NameplateUi::FollowCast()
{
    const ISkillAction* cast = _actor->GetCurrSkillAction();
    const bool isSkill = cast && !cast->IsNormalAttack();
    // A followed cast is dropped when it is gone, gives way to a normal attack or another
    // instance, or passes Precasting. A new instance is taken up only on the next call, through
    // the other branch.
    if (_enableCastUI) {
        if (!isSkill || cast->GetInstId() != _skillActionInstId || cast->GetStage() > SkillActionStage::Precasting)
            _enableCastUI = _castBarActive = _skillNameActive = false;
    } else if (isSkill && cast->GetSkillDef().isSkill != 0 && cast->GetStage() <= SkillActionStage::Precasting) {
        // The instance id tells two casts of the same skill apart, so that the second restarts the
        // name's tween.
        _skillActionInstId = cast->GetInstId();
        _enableCastUI = _castBarActive = _skillNameActive = true;
        if (_skillNameTween) {
            _skillNameTween->SetEnabled(true);
            _skillNameTween->ResetToBeginning();
        }
    }
}

void NameplateUi::UpdateCastBar()
{
    // Comes first, since it sets the flags that decide below between full alpha and fading.
    FollowCast();
    constexpr float iconRow = 25;    // the skill's name stands above the icons
    // At 50 with icons and at 25 without. The count is that of the last UpdateUI.
    if (_castRoot)
        _castRoot->SetLocalPosition({0, visibleStateIconCnt ? 2 * iconRow : iconRow, 0});
    // Takes half a second of game time from full to nothing.
    const float faded = 2 * clocks.gameDelta;
    if (_castBarFrame && _castBarActive)
        _castBarFrame->SetActive(true);
    if (_castBarFrame)
        _castBarFrame->SetAlpha(_castBarActive ? 1 : std::max(0.f, _castBarFrame->GetAlpha() - faded));
    _castSkillName->SetAlpha(_skillNameActive ? 1 : std::max(0.f, _castSkillName->GetAlpha() - faded));

    const ISkillAction* cast = _actor->GetCurrSkillAction();
    if (!cast || cast->IsNormalAttack())
        return;
    const SkillDef& skill = cast->GetSkillDef();
    _castSkillName->SetText(skill.Name());
    if (!cast->HasFlowFlag(CastPart::Precast))
        return;
    // The bar fills during Precasting: 0.5 seconds into a precastDT of 2 give 0.25. A precastDT of
    // 0 leaves it empty and avoids the division. Once Casting begins, the frame fades.
    if (cast->GetStage() == SkillActionStage::Casting)
        _castBarActive = false;
    else if (cast->GetStage() == SkillActionStage::Precasting && _castSlider)
        _castSlider->SetValue(skill.precastDT > 0 ? cast->GetStageTime() / skill.precastDT : 0);
}

// Skips the fade by setting the alphas to 0 directly. A skill that is still in Precasting is
// picked up again by the next UpdateCastBar.
void NameplateUi::HideCastbarNow()
{
    _enableCastUI = _castBarActive = _skillNameActive = false;
    if (_skillNameTween)
        _skillNameTween->SetEnabled(false);
    _castSkillName->SetAlpha(0);
    if (_castBarFrame)
        _castBarFrame->SetAlpha(0);
}

// ---- Where it is ----

void NameplateUi::CheckReachGoalAndActivate()
{
    // _deferActivating notes that the plate was held back here. Only then does a later call show
    // it, once, so a plate that was hidden for another reason stays hidden.
    if (_actor && Has(_actor->GetCNBTFlags(), CNBTFlags::UntilReachGoal)) {
        SetActive(false);
        _deferActivating = true;
    } else if (std::exchange(_deferActivating, false)) {
        SetActive(true);
    }
}

void NameplateUi::SetUiScale(float scale)
{
    // _uiScale starts at 1, so a first call with 1 changes nothing and relies on the object having
    // that scale already.
    if (scale == _uiScale)
        return;
    _uiScale = scale;
    GetObject().SetLocalScale({scale, scale, scale});
}
