/*
 * Shows the guardian's skill and mana, and turns a touch into a reservation in the battle
 * simulator. Mana changes redraw the gauge, while the start of a battle also reloads the icon. The
 * reservation effect begins with OnClick and ends when a message reports that the guardian's skill
 * was used.
 */
#include "View/GUI/Battle/GuardianSkillSlotUiCtrl.h"

#include "DB/GuardianDB.h"
#include "DB/I18N.h"
#include "DB/SkillDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Battle/GameMsg.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/LogicEvents.h"
#include "View/GUI/Base/Talk.h"
#include "View/Util/TextureLoader.h"

COMPONENT(GuardianSkillSlotUiCtrl)

static const GuardianDef* GetGuardian()
{
    // A guardian without skills counts as none, which lets the other methods take skillIds.front()
    // unchecked.
    const GuardianDef* guardian = IBattleSimulator_::Instance ? IBattleSimulator_::Get().GetGuardianCharDef() : nullptr;
    return guardian && !guardian->skillIds.empty() ? guardian : nullptr;
}

void GuardianSkillSlotUiCtrl::OnInit()
{
    _reservationEffectGo->SetActive(false);
    _clickFlickerAnim->SetActive(false);
    Listen(LogicEvents::onGameMsg, [this](const GameMsg& msg) { OnGameMsg(msg); });
    Listen(LogicEvents::onGuardianMPChanged, [this](int, int) { UpdateObjects(); });
    Refresh();
}

void GuardianSkillSlotUiCtrl::OnGameMsg(const GameMsg& msg)
{
    if (msg.As<GMBattleInitialized>())
        return Refresh();
    const auto* use = msg.As<GMSkillUse>();
    // Skill uses matter only while a reservation is shown, so the guardian isn't looked up for the
    // others.
    const GuardianDef* guardian = use && _reservationEffectGo->IsActiveSelf() ? GetGuardian() : nullptr;
    if (guardian && guardian->skillIds.front() == use->skillId)
        _reservationEffectGo->SetActive(false);
}

void GuardianSkillSlotUiCtrl::OnRefresh(int)
{
    const GuardianDef* guardian = GetGuardian();
    _charIcon->SetEnabled(guardian);
    if (guardian)
        TextureLoader::Load(*_charIcon, ResourcesPath::skillIconRootDir + SkillDB::Get().GetDef(guardian->skillIds.front()).icon);
    UpdateObjects();
}

void GuardianSkillSlotUiCtrl::UpdateObjects()
{
    const bool hasGuardian = GetGuardian();
    const int mp = hasGuardian ? IBattleSimulator_::Get().GetGuardianMP() : 0;
    _meteorHitFlickersRoot->SetActive(hasGuardian && mp == fullMP);
    _readyLabelGo->SetActive(hasGuardian && mp == fullMP);
    // The thumb shows only partway, from 1 to 999, and is hidden on an empty or a full gauge.
    _gaugeThumbGo->SetActive(mp >= 1 && mp < fullMP);
    _gaugeBar->SetActive(hasGuardian);
    // The bar shows what is still missing: 250 mana gives 0.75. Mana above the maximum is held at
    // 0.
    _gaugeBar->SetValue(float(std::max(0, fullMP - mp)) / fullMP);
}

void GuardianSkillSlotUiCtrl::OnClick()
{
    IBattleSimulator* battle = IBattleSimulator_::Instance;
    if (!battle)
        return;
    if (battle->GetArenaBattleContext())
        return talk::Toast(Tr("투기장_수호신_사용불가"));
    if (!battle->CanClickBattleUi(BattleUiCategory::GuardianSkillBt))
        return;
    // The flicker also answers touches that are then refused for lack of mana.
    _clickFlickerAnim->SetActive(true);
    _clickFlickerAnim->ResetToBeginning();
    _clickFlickerAnim->PlayForward();
    const bool hasGuardian = GetGuardian();
    if (battle->GetGuardianMP() != fullMP)
        return talk::Toast(Tr(hasGuardian ? "수호신_사용불가" : "수호신_미설정"));
    if (!hasGuardian)
        return;
    battle->ReserveGuardianSkill(true);
    _reservationEffectGo->SetActive(true);
}
