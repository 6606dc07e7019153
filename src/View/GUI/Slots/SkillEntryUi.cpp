/*
 * Fills the widgets that present a skill: a row for a hero or a monster, a short entry with its
 * effect text, a touchable icon and a popup. They share the icon loader and otherwise work apart.
 * The row switches between its normal, locked and monster parts on each update, so one row can
 * serve them in turn, and a lazy update keeps its button in step with the last result.
 */
#include "View/GUI/Slots/SkillEntryUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SkillDB.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Tooltip/TooltipManager.h"
#include "View/Util/TextureLoader.h"

COMPONENT(SkillEntryUi)
COMPONENT(SkillEntryUi2)
COMPONENT(SkillIconUiCtrl)
COMPONENT(SkillInfoPopUpUiCtrl)

static void LoadIcon(UITexture& texture, const SkillDef& skillDef)
{
    TextureLoader::Load(texture, ResourcesPath::skillIconRootDir + skillDef.icon);
}

// ---- The row of the hero's page ----

void SkillEntryUi::SetIcon(const SkillDef& skillDef, bool isDark)
{
    const Color tint = isDark ? Color{0.3f, 0.3f, 0.3f, 1} : Color();
    LoadIcon(*_skillIcon, skillDef);
    _skillIcon->SetColor(tint);
    _skillFrame->SetColor(tint);
}

void SkillEntryUi::UpdateWith(const SkillDef& skillDef, const Look& look, OnPressing onLvUpPressing)
{
    _isMob = false;
    _lvupBt->SetActive(true);
    _lvupBt->SetPressingHandler(std::move(onLvUpPressing));
    // Levels count from 0 here: skillLv0 4 reads "Lv. 5" and takes its price from golds[4].
    const bool isMaxLv = look.skillLv0 >= MiscDB::Get().charMaxLv0b();
    // Kept for RefreshButton, which runs again later without the look; a locked skill counts as
    // limited too.
    _limitedByCharLv = look.locked || isMaxLv;
    SetIcon(skillDef, look.locked);
    _lvDesc->SetText(Format("Lv. {0}", look.skillLv0 + 1));

    _colleague->SetActive(look.colleagueSkill);
    _normalStateRoot->SetActive(!look.locked);
    _lockedStateRoot->SetActive(look.locked);
    _mobStateRoot->SetActive(false);
    _jobIcon->SetActive(look.jobType != JobType::None);
    _jobIcon->SetColor(JobTypeS::GetTypeColor(look.jobType));

    (look.locked ? _skillNameLocked : _skillName)->SetText(skillDef.Name());
    // The rarity also counts from 0, so an openRarity of 2 is shown as 3.
    if (look.locked)
        _errorMsg->SetText(I18N::NumberWithFormat(Tr("성_진화_시_획득_가능"), skillDef.openRarity + 1));
    const std::vector<int>& golds = MiscDB::Get().skillupGolds();
    // The range is tested before the lookup, so a level outside the price table gives a dash, as
    // the highest level does.
    const bool hasPrice = !isMaxLv && look.skillLv0 >= 0 && size_t(look.skillLv0) < golds.size();
    _cost->SetText(hasPrice ? I18N::Number(golds[size_t(look.skillLv0)]) : "-");
    RefreshButton();
}

// Hides whatever an earlier hero's skill has left on the row. _isMob also keeps the lazy update
// away from the hidden button.
void SkillEntryUi::UpdateWithMob(const SkillDef& skillDef)
{
    _isMob = true;
    SetIcon(skillDef, false);
    for (const Ref<Object>& hidden : {_normalStateRoot, _lockedStateRoot, _colleague})
        hidden->SetActive(false);
    _lvupBt->SetActive(false);
    _jobIcon->SetActive(false);
    _mobStateRoot->SetActive(true);
    _skillNameMob->SetText(skillDef.Name());
}

void SkillEntryUi::RefreshButton()
{
    _lvupBt->SetButtonEnabled(!_limitedByCharLv);
    if (!_limitedByCharLv)
        _lvupBt->SetDarkButton(false);
}

void SkillEntryUi::OnLazyUpdate(LazyUpdateType lazyType)
{
    if (lazyType == LazyUpdateType::Every1s && !_isMob)
        RefreshButton();
}

// ---- Smaller ones ----

void SkillEntryUi2::UpdateWith(const SkillDef& skillDef, int lv)
{
    LoadIcon(*_skillIcon, skillDef);
    _skillName->SetText(skillDef.Name());
    _skillDesc->SetText(SkillEffectTextFormatter::DoFormat(skillDef, lv));
}

void SkillEntryUi2::ShowUnknown(int skillId)
{
    _skillName->SetText(Format("Invalid SkillId: {0}", skillId));
    _skillDesc->SetText("");
}

void SkillIconUiCtrl::Init(const SkillDef& skillDef)
{
    // Only the address is kept, so the definition has to outlive the icon.
    _skillDef = &skillDef;
    if (_iconTx)
        LoadIcon(*_iconTx, skillDef);
}

void SkillIconUiCtrl::OnClickSkillIcon()
{
    UIPanel* panel = UIPanel::Find(GetObject());
    // Without a prior Init, or outside a panel, a touch does nothing.
    if (!_skillDef || !panel)
        return;
    constexpr float space = 10;
    TooltipManager::ShowTooltip(
        *panel, {.skillDef = _skillDef, .iconWidget = GetObject().FindDown<UIWidget>(), .spaceWithIcon = space});
}

// ---- The popup ----

void SkillInfoPopUpUiCtrl::Show(int skillId)
{
    // A popup that is still open is closed first, so that its OnClose does not clear the Instance
    // of the new one.
    if (Instance)
        Instance->Close();
    GuiManager::Get().ShowPopup(UiId::SkillInfoPopUpUiCtrl);
    // OnInit sets Instance, so this covers a popup that ShowPopup has not brought up.
    if (Instance)
        Instance->Setup(skillId);
}

void SkillInfoPopUpUiCtrl::OnTest() { _isSample = true; }

void SkillInfoPopUpUiCtrl::OnInit()
{
    Instance = this;
    // The sample appears only if OnTest ran before; an empty table would have no front.
    if (_isSample && !SkillDB::Get().GetAllDefs().empty())
        Setup(SkillDB::Get().GetAllDefs().front()->id);
}

void SkillInfoPopUpUiCtrl::Setup(int skillId)
{
    const SkillDef& skillDef = SkillDB::Get().GetDef(skillId);
    LoadIcon(*_skill_Icon, skillDef);
    _skillName->SetText(skillDef.Name());
    _skillLv->SetText("1");
    _skillDesc->SetText(skillDef.Desc());
}
