#include "View/GUI/Mail/HeroChoicePopupUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/NpcDB.h"
#include "DB/SkillDB.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Hero/CharacterUtil.h"
#include "View/GUI/Rewards/RewardTooltipCtrl.h"
#include "View/GUI/Slots/SkillEntryUi.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/TextureLoader.h"

#include <algorithm>

COMPONENT(HeroChoiceEntryUi)
COMPONENT(HeroChoicePopupUi)

static constexpr std::string_view tabCtrlCaptions[] = {    // by JobType
    "전체", "적성타입_탐험가", "적성타입_검투사", "적성타입_사냥꾼", "적성타입_정복자"};

void HeroChoiceEntryUi::UpdateData(const CharacterDef& hero)
{
    _reward->Setup(Reward(RewardType::Character, 1, hero.id));
    _reward->EnableTouch(false);
    _name->SetText(hero.Name());
}

void HeroChoicePopupUi::OnTest()
{
    SetUiParam(HeroChoicePopupUiParam{.itemIds = {110010, 130010, 220010, 230030, 310010, 420010}});
}

std::optional<DashboardModification> HeroChoicePopupUi::OnModifyDashboard() { return DashboardModification{}; }

void HeroChoicePopupUi::OnInit()
{
    _selectId = -1;
    for (size_t i = 0; i < _skillBtn.size(); i++)
        _skillBtn[i]->SetClickHandler([this, i] { OnClickSkill(i); });
    _typeFilterCtrl->Clear();
    for (int i = 0; i < int(std::size(tabCtrlCaptions)); i++)
        _typeFilterCtrl->Setup(i, Tr(tabCtrlCaptions[i]), TabState::Disable, [this](int job, TabState state) {
            if (state == TabState::Enable)
                UpdateList(job);
        });
    _typeFilterCtrl->Show(0);
}

// ---- The list ----

void HeroChoicePopupUi::UpdateList(int job)
{
    _listed.clear();
    for (int id : _uiParam->itemIds)
        if (const CharacterDef* hero = CharacterDB::Inst().FindDef(id); hero && (job == 0 || hero->job == JobType(job)))
            _listed.push_back(hero);
    if (!_listed.empty())
        Select(_listed.front()->id);
    SetNeedRefresh();
}

void HeroChoicePopupUi::OnRefresh(int /*flags*/)
{
    _listView->Rows<HeroChoiceEntryUi>(
        _listed,
        [this](HeroChoiceEntryUi& entry, const CharacterDef* hero) {
            entry.UpdateData(*hero);
            entry.UpdateSelect(hero->id == _selectId);
        },
        [this](HeroChoiceEntryUi&, int index) {
            Select(_listed[size_t(index)]->id);
            SetNeedRefresh();
        });
}

// ---- Who is chosen ----

void HeroChoicePopupUi::Select(int charId)
{
    _selectId = charId;
    const CharacterDef& hero = CharacterDB::Inst().GetDef(charId);
    _charName->SetText(hero.Name());
    _birthGrade->SetText("(" + UiUtil::GetGradeString(hero.birthGrade) + ")");
    _birthGrade->SetColor(UiUtil::GetBirthGradeColor(hero.birthGrade));
    _battleType->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(hero.battle));
    _battleType->SetColor(JobTypeS::GetTypeColor(hero.job));
    _rarityStar->SetSpriteName(SpriteNames::rarityStars[std::clamp(hero.rarity, 0, int(std::size(SpriteNames::rarityStars)) - 1)]);
    _rarityStar->MakePixelPerfect();
    _group->SetText(Tr(tabCtrlCaptions[std::clamp(int(hero.job), 0, int(std::size(tabCtrlCaptions)) - 1)]));
    _hero.Show(*this, charId, {_viewportDrag, _viewportTopLeft, _viewportBottomRight});
    ShowSkills(hero);
}

// All that he can learn, unless he is one of the heroes who never change.
void HeroChoicePopupUi::ShowSkills(const CharacterDef& hero)
{
    const CharacterDef* best = NpcDB::Inst().FindDef(hero.id) ? &hero : CharacterUtil::GetMaxRarityCharDef(hero.id);
    if (!best)
        best = &hero;
    _skillIds = best->skillIds;
    _skillIds.insert(_skillIds.end(), best->exSkillIds.begin(), best->exSkillIds.end());
    for (size_t i = 0; i < _skillBtn.size(); i++) {
        const SkillDef* skill = i < _skillIds.size() ? SkillDB::Inst().FindDef(_skillIds[i]) : nullptr;
        _skillBtn[i]->SetActive(skill != nullptr);
        const Ref<UITexture> icon = _skillBtn[i]->GetObject().FindDown<UITexture>(true);
        if (skill && icon)
            TextureLoader::Load(*icon, ResourcesPath::skillIconRootDir + skill->icon);
    }
}

void HeroChoicePopupUi::OnClickSkill(size_t index)
{
    if (index >= _skillIds.size() || RewardTooltipCtrl::CheckFastReOpen(_skillBtn[index]->GetObject().GetInstanceId()))
        return;
    SkillInfoPopUpUiCtrl::Show(_skillIds[index]);
    _hero.PlaySkill(_skillIds[index]);
}

void HeroChoicePopupUi::OnClickOk()
{
    if (_selectId == -1)
        return;
    Open(HeroChoiceConfirmPopupUiParam{{.mail = _uiParam->mail, .itemId = _selectId}}, [this](const UiResult& result) {
        if (result.btId == ButtonId::Ok)
            Close();
    });
}
