/*
 * Lists the levels of one tower type at a time and hands the chosen type to the owner of the
 * popup. A tab calls UpdateList, which remembers the type, sets the OK button and rebuilds the
 * rows; OK then passes the remembered type on. Closing is left to the callbacks.
 */
#include "View/GUI/Guild/GuildTowerSelectPopupUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/TowerDB.h"
#include "Entity/Guild.h"
#include "Logic/Guild/GuildUtil.h"

#include <algorithm>

COMPONENT(GuildTowerSelectEntryUiCtrl)
COMPONENT(GuildTowerSelectPopupUi)

void GuildTowerSelectEntryUiCtrl::UpdateWith(const TowerDef& tower)
{
    const int level = GuildUtil::GetTowerLevelBySheetID(tower.towerType, tower.id);
    const bool isHighest = level >= MiscDB::Get().towerLevelMax();
    _icon->SetSpriteName(GuildUtil::GetTowerSpriteName(tower.towerType));
    _name->SetText(Tr("수치_레벨", level));
    _effect->SetText(GuildUtil::GetTowerEffectDesc(tower.towerType, level));
    _gain->SetText(Tr("수치_레벨", tower.needKDLv));
    _resGold->SetText(isHighest ? "MAX" : I18N::Number(tower.needProgress));
    _dimmer->SetActive(level > GuildUtil::GetTowerLevel(tower.towerType));
}

void GuildTowerSelectPopupUi::OnInit()
{
    _tabCtrl->Clear();
    // Tabs count from 0, so Show(0) below opens Growth as long as that type is 1.
    for (int type = GuildTowerType::Growth; type <= GuildTowerType::War; type++)
        _tabCtrl->Setup(type - 1, GuildUtil::GetGuildTowerName(type), TabState::Enable, [this, type](int, TabState state) {
            if (state == TabState::Enable)
                UpdateList(type);
        });
    _tabCtrl->Show(0);
}

void GuildTowerSelectPopupUi::UpdateList(int towerType)
{
    selectedTower = towerType;
    // Any result but 0 disables OK, while the levels can still be read.
    _okBt->SetButtonEnabled(GuildUtil::GetGuildLevelForTower(towerType) == 0);
    std::vector<const TowerDef*> levels;    // level 0 is no tower yet
    std::ranges::copy_if(TowerDB::Get().GetAllDefs(), std::back_inserter(levels), [towerType](const TowerDef* tower) {
        // The strict comparison drops level 0 itself and relies on sheet ids that rise with the
        // level.
        return tower->towerType == towerType && tower->id > GuildUtil::GetTowerSheetID(towerType, 0);
    });
    _mainListView->Rows<GuildTowerSelectEntryUiCtrl>(
        levels, [](GuildTowerSelectEntryUiCtrl& row, const TowerDef* tower) { row.UpdateWith(*tower); });
}

void GuildTowerSelectPopupUi::OnClickOk()
{
    // Calls a copy, so the function stays alive even if the member is replaced or destroyed during
    // the call.
    if (const auto select = cbClickedSelectButton)
        select(selectedTower);
}

void GuildTowerSelectPopupUi::OnClickCancel()
{
    if (const auto close = cbClickedCloseButton)
        close();
}
