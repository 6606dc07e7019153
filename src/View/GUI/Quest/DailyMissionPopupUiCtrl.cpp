/*
 * Fills the notice of a finished daily mission and holds it back until the notice before it is
 * going and no other popup is on top. OnInit queues and fills it, while OnUpdate starts the
 * animation and closes the notice when that has ended.
 */
#include "View/GUI/Quest/DailyMissionPopupUiCtrl.h"

#include "DB/DailyMissionDB.h"
#include "DB/FetchObject.h"
#include "Ports/IMissionManager.h"
#include "View/GUI/Base/GuiManager.h"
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
    _anim->SetActive(false);    // until it is its turn
    const DailyMissionDef* def = _uiParam->quest ? DailyMissionDB::Get().FindDef(_uiParam->quest->sheetId) : nullptr;
    if (!def)
        return;
    TextureLoader::Load(*_icon, "Images/Icon/Achievement/" + def->icon);
    _point->SetText("+" + std::to_string(def->clearPnt));
    _name->SetText(def->Title());
    _desc->SetText(IMissionManager::Get().GetDailyMissionDesc(*def));
    missionRewards::ShowIn(_entryRewards, FetchRewards(def->reward));
}

void DailyMissionPopupUiCtrl::OnUpdate()
{
    const Ref<UiCtrl> popup = GuiManager::Get().GetTopMostPopupUi();
    // This only delays the beginning. Once _hasBegun is set, a popup that opens later does not
    // interrupt the notice.
    const bool mustWait = (_before && _before->GetUiState() != UiState::WillDestroy) || (popup && popup.Get() != this);
    if (!_hasBegun && mustWait)
        return;
    // The frame that starts the animation does not yet look for its end; that is left to the
    // frames after it.
    if (!std::exchange(_hasBegun, true))
        _anim->SetActive(true);
    else if (!_anim->IsEnabled())
        Close();
}
