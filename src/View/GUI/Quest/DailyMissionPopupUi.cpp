/*
 * Fills the notice of a finished daily mission and lets notices play one after the other. Each
 * remembers the one created before it, starts its animation when that one is about to be
 * destroyed, and closes when its own animation ends.
 */
#include "View/GUI/Quest/DailyMissionPopupUi.h"

#include "DB/DailyMissionDB.h"
#include "DB/FetchObject.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/Util/TextureLoader.h"

#include <utility>

COMPONENT(DailyMissionPopupUiCtrl)

void DailyMissionPopupUiCtrl::OnTest()
{
    SetUiParam(DailyMissionPopupUiParam{.quest = std::make_shared<Quest>(201000, QuestState::DONE, 1, 1)});
}

void DailyMissionPopupUiCtrl::OnInit()
{
    _before = std::exchange(_newest, this);
    _anim->SetActive(!_before);
    const DailyMissionDef* def = _uiParam->quest ? DailyMissionDB::Inst().FindDef(_uiParam->quest->sheetId) : nullptr;
    // Without a quest or a table entry nothing is filled in, but the notice has already taken its
    // place in the queue.
    if (!def)
        return;
    TextureLoader::Load(*_icon, "Images/Icon/Achievement/" + def->icon);
    _point->SetText("+" + std::to_string(def->clearPnt));
    _name->SetText(def->Title());
    _desc->SetText(def->Desc());
    missionRewards::ShowIn(_entryRewards, FetchRewards(def->reward));
}

void DailyMissionPopupUiCtrl::OnUpdate()
{
    if (_before && _before->GetUiState() != UiState::WillDestroy)
        return;
    _anim->SetActive(true);
    if (!_anim->IsEnabled())
        Close();
}
