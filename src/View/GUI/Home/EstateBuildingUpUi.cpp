/*
 * Lists the buildings, shows what the next level of the chosen one costs and brings, and starts
 * the raise. OnRefresh rebuilds the whole window from the building data and the chosen type; a
 * click on an entry or a change to a building just asks for that refresh. It also sets the current
 * and next definitions that the button handlers rely on. Two smaller windows show the effects by
 * level and the rewards of a level.
 */
#include "View/GUI/Home/EstateBuildingUpUi.h"

#include "DB/I18N.h"
#include "Logic/LogicEvents.h"
#include "Ports/ITerritoryQuestsManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Home/HomeBuildings.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/TextureLoader.h"

COMPONENT(BuildingUpEntryUiCtrl)
COMPONENT(EstateBuildingUpUiCtrl)
COMPONENT(EstateBuildingUpEffectUiCtrl)
COMPONENT(EstateBuildingUpRewardUiCtrl)

static void ShowIcon(UITexture& texture, const BuildingDef& def)
{
    // Icon files count levels from 1: icon "Castle" with lv0 0 loads "Castle1".
    TextureLoader::Load(texture, "Images/Icon/Building/" + def.icon + std::to_string(def.lv0 + 1));
}

void BuildingUpEntryUiCtrl::Setup(BuildingType type, const BuildingDef& def, bool isSelected, OnClickEntry onClick)
{
    _buildingType = type;
    _onClick = std::move(onClick);
    ShowIcon(*_icon, def);
    _name->SetText(def.name);
    _lv->SetText(std::to_string(def.lv0 + 1));
    _effect->SetText(def.desc);
    _selectionMark->SetActive(isSelected);
}

// ---- Raising a building ----

void EstateBuildingUpUiCtrl::OnInit()
{
    _type = _uiParam->type;
    Listen(LogicEvents::onEstateBuildingModified, [this] { SetNeedRefresh(); });
    // Fills the window at once, so the definitions are set before a button can be pressed. The
    // argument is ignored.
    OnRefresh(-1);
}

void EstateBuildingUpUiCtrl::OnRefresh(int)
{
    BuildingDB& buildings = BuildingDB::Get();
    for (size_t i = 0; i < _entries.size(); i++) {
        // Entry 0 stands for type 1, so the order of the entries has to follow BuildingType. An
        // entry whose type has no definition at its present level is hidden.
        const auto type = BuildingType(i + 1);
        const BuildingDef* def = buildings.FindDefByTypeAndLv(type, home::GetLevel(type));
        _entries[i]->SetActive(def != nullptr);
        if (def)
            _entries[i]->Setup(type, *def, type == _type, [this](BuildingType chosen) {
                // Calling OnRefresh directly here would run Setup on this entry and replace the
                // _onClick that is still executing.
                _type = chosen;
                SetNeedRefresh();
            });
    }
    const int lv0 = home::GetLevel(_type);
    _CurrbuildingDef = buildings.FindDefByTypeAndLv(_type, lv0);
    if (!_CurrbuildingDef)
        return;
    const BuildingDef* next = buildings.FindDefByTypeAndLv(_type, lv0 + 1);
    // At the last level both pointers are equal. That keeps the picture and the reward list
    // filled, and OnClickBuildingUp recognises the last level by it.
    _NextbuildingDef = next ? next : _CurrbuildingDef;
    _title->SetText(Format("{0} {1}", Tr("수치_레벨", lv0 + 1), _CurrbuildingDef->name));
    // The picture is of the level to come, while the title above names the present one.
    ShowIcon(*_buildingTex, *_NextbuildingDef);
    _currEffect->SetText(_CurrbuildingDef->desc);
    _nextEffect->SetText(next ? next->desc : "");
    _fee->SetText(next ? I18N::Number(next->upgradeCost) : "");
    _nextEffect->SetActive(next != nullptr);
    _arrow->SetActive(next != nullptr);
    _price->SetActive(next != nullptr);
    const bool isAllowed = ITerritoryQuestsManager::Get().CanBuildingLvUp(_type);
    // The last level is tested first, so its notice wins whatever the quests say. The quest notice
    // shows just when a next level exists but is not allowed yet.
    _BuildingUpCondtionNotice->SetText(!next ? Tr("최종_증축_완료") : isAllowed ? "" : Tr("증축_퀘스트_필요"));
    _buildingUpBt->SetButtonEnabled(next && isAllowed);
    _rewardBt->SetActive(!_NextbuildingDef->activeRewards().empty() && _type == BuildingType::LordCastle);
}

void EstateBuildingUpUiCtrl::OnClickBuildingUp()
{
    if (!_NextbuildingDef)
        return;
    if (_NextbuildingDef == _CurrbuildingDef)
        return talk::Toast(Tr("이미_최대_레벨입니다"));
    // Closing is left to the callback, by which time the window may be gone already; hence the
    // test of self.
    home::TryLevelUp(_type, [self = Ref<UiCtrl>(this)] {
        if (self)
            self->Close();
    });
}

void EstateBuildingUpUiCtrl::OnClickInfo() { HelpPopupUi::Show(HelpContentPaths::Building, int(_type) - 1); }
void EstateBuildingUpUiCtrl::OnClickEffects() { Open(EstateBuildingUpEffectUiParam{.type = _type}); }
void EstateBuildingUpUiCtrl::OnClickReward()
{
    if (_NextbuildingDef && !_NextbuildingDef->activeRewards().empty())
        Open(EstateBuildingUpRewardUiParam{.rewards = _NextbuildingDef->activeRewards()});
}

// ---- What levels bring ----

void EstateBuildingUpEffectUiCtrl::OnInit()
{
    // The title takes the name from the first level's definition, whatever level the building has
    // now.
    if (const BuildingDef* first = BuildingDB::Get().FindDefByTypeAndLv(_uiParam->type, 0))
        _title->SetText(first->name);
    // The row number is the level from 0, and rows past the last defined level are hidden. The
    // three lists run in parallel: at() throws if the labels are fewer than the rows in use.
    for (size_t lv0 = 0; lv0 < _Conditions.size(); lv0++) {
        const BuildingDef* def = BuildingDB::Get().FindDefByTypeAndLv(_uiParam->type, int(lv0));
        _Conditions[lv0]->SetActive(def != nullptr);
        if (!def)
            continue;
        // The number shown is the last two digits of the definition's id, not the row: an id
        // ending in 03 shows 3. Ids have to keep that form.
        _ConditionLevels.at(lv0)->SetText(Tr("수치_레벨", def->id % 100));
        _ConditionValues.at(lv0)->SetText(def->desc);
    }
}

void EstateBuildingUpRewardUiCtrl::OnTest()
{
    SetUiParam(EstateBuildingUpRewardUiParam{.rewards = {Reward(RewardType::General, 30, PredefinedItemId::Gem)}});
}

void EstateBuildingUpRewardUiCtrl::OnInit() { missionRewards::ShowIn(_rewards, _uiParam->rewards); }
