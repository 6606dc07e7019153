/*
 * Lists the gear that a gift mail offers, narrowed by battle type, and opens a confirm popup for
 * the chosen piece. Tabs and row clicks only change the tab or _selectId and ask for a refresh;
 * OnRefresh then builds the list anew from the parameter and ItemDB. A row click masks out the
 * flag that lets OnRefresh move the focus of the list.
 */
#include "View/GUI/Mail/GearChoicePopupUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Item/ItemUtil.h"

#include <algorithm>

COMPONENT(GearListItem)
COMPONENT(GearChoicePopupUi)

// ---- A row ----

static std::string DescribeMainOption(const ItemDef& gear)
{
    // The text needs a lower and an upper bound; without a type or with fewer than two values the
    // row shows a dash.
    const std::vector<int>& range = gear.mainOptValRange;
    if (gear.mainOptType == ItemOptType::None || range.size() < 2)
        return "-";
    return Format("{0} {1} ~ {2}", ItemOptTypeS::GetTypeString(gear.mainOptType),
        ItemOptUiUtil::ToString(gear.mainOptType, range[0]), ItemOptUiUtil::ToString(gear.mainOptType, range[1]));
}

void GearListItem::UpdateData(const ItemDef& gear)
{
    _reward->Setup(Reward(RewardType::Gear, 1, gear.id));
    _itemName->SetText(gear.Name());
    _itemName->SetColor(EntryOrFirst(ViewSettings::Get().inven.rarityNameColors, gear.rarity));
    _grade->SetText(ItemRarityNames::GetTypeString(gear.rarity));
    _group->SetText(BattleTypeS::GetTypeString(gear.battleMask));
    _type->SetText(ItemWearTypeS::GetTypeString(gear.wear));
    _ability->SetText(DescribeMainOption(gear));
}

void GearListItem::UpdateSelect(bool active)
{
    _activeChk->SetActive(active);
    _activeFrm->SetActive(active);
}

// ---- The choice ----

void GearChoicePopupUi::OnTest()
{
    SetUiParam(GearChoicePopupUiParam{.itemIds = {110201, 110202, 110203, 110204, 110205, 110305}});
}

void GearChoicePopupUi::OnInit()
{
    _selectId = -1;
    _typeFilterCtrl->Clear();
    // Tab 0 is for all; the others carry the number of their BattleType, which OnRefresh uses as a
    // bit position.
    for (int i = 0; i <= int(BattleType::Supporter); i++)
        _typeFilterCtrl->Setup(
            i, i == 0 ? Tr("전체") : BattleTypeS::GetTypeString(BattleType(i)), TabState::Disable, [this](int, TabState state) {
                if (state == TabState::Enable)
                    SetNeedRefresh();
            });
    _typeFilterCtrl->Show(0);
}

void GearChoicePopupUi::OnRefresh(int flags)
{
    // An index below 0 is read as tab 0, so the whole list shows.
    const int battleType = std::max(0, _typeFilterCtrl->GetCurrIdx());    // 0: all
    // battleMask has one bit for each type. On tab 2 a mask of 4 gives 4 >> 2 & 1 = 1 and is
    // listed, a mask of 2 gives 0 and is not. Ids that ItemDB does not know are dropped.
    std::vector<const ItemDef*> listed;
    for (int id : _uiParam->itemIds)
        if (const ItemDef* gear = ItemDB::Get().FindDef(id); gear && (battleType == 0 || int(gear->battleMask) >> battleType & 1))
            listed.push_back(gear);
    _okBt->SetButtonEnabled(_selectId != -1);
    _listView->Rows<GearListItem>(
        listed,
        [this](GearListItem& row, const ItemDef* gear) {
            row.UpdateData(*gear);
            row.UpdateSelect(gear->id == _selectId);
        },
        [this, listed](GearListItem&, int index) {
            // listed is captured by copy, because the local vector is gone by the time a row is
            // clicked.
            _selectId = listed[size_t(index)]->id;
            SetNeedRefresh(~anotherList);
        });
    // The focus goes to the chosen piece if this tab lists it, else to the first row, and to -1 if
    // there are no rows.
    const auto chosen = std::ranges::find(listed, _selectId, &ItemDef::id);
    if (flags & anotherList)
        _listView->SetFocusIndex(chosen != listed.end() ? int(chosen - listed.begin()) : listed.empty() ? -1 : 0);
}

void GearChoicePopupUi::OnClickOk()
{
    // -1 is the state before the first row click.
    if (_selectId != -1)
        Open(GearChoiceConfirmPopupUiParam{{.mail = _uiParam->mail, .itemId = _selectId}}, [this](const UiResult&) { Close(); });
}
