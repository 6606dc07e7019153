#include "View/GUI/Forge/ItemCombinePageUi.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Session/FrontInfo.h"
#include "Logic/Common/GameRules.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Protocol/ForgeCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Forge/ForgeMainUi.h"
#include "View/GUI/Forge/ItemSelectPopupUi.h"
#include "View/GUI/Item/ItemPopupUiParam.h"

COMPONENT(ExclusiveGearEntryUi)
COMPONENT(ItemCombinePageUi)

void ExclusiveGearEntryUi::UpdateWith(const GearItemDef& gearItemDef)
{
    _itemEntryUi->UpdateWith(gearItemDef);
    _itemEntryUi->EnableTouch(false);
    _gearName->SetText(gearItemDef.Name());
    const bool isExclusive = gearItemDef.charIdOrJobType != -1;
    _skillDesc->SetText(isExclusive ? SkillEffectTextFormatter::DoFormatSkillModEffectForItem(gearItemDef) : "");
}

// ---- What it shows ----

void ItemCombinePageUi::OnItemSet()
{
    _retryCnt = 0;
    _itemCombineResultUi->SetActive(false);
    if (_baseItem && !ItemUtil::IsCombinable(*_baseItem))
        _baseItem = nullptr;
}

static std::vector<const GearItemDef*> GetPossibleResults(const GearItemDef& gear)
{
    std::vector<const GearItemDef*> results;
    for (int id : gear.combineReward)
        if (const GearItemDef* result = GearItemDB::Get().FindDef(id); result && FrontInfo::CanService(int(result->serviceType)))
            results.push_back(result);
    return results;
}

void ItemCombinePageUi::ShowItem()
{
    const GearItemDef* gear = _baseItem ? GearItemDB::Get().FindDef(_baseItem->itemId) : nullptr;
    const bool stillFits = gear && _subItem && IItemManager::Get().FindItem(_subItem->itemNo)
        && UiUtil::IsCombinableSubGear(*_subItem, *_baseItem) && ItemDB::Get().GetDef(_subItem->itemId).wear == gear->wear;
    if (!stillFits)
        _subItem = nullptr;
    const auto isThereOne = [this](CombineItemSlotType slot) {
        return !ItemSelectPopupUi::FindGear({._slotType = slot, ._mainItem = _baseItem}).empty();
    };
    _basePlusMark->SetActive(!_baseItem && isThereOne(CombineItemSlotType::Main));
    _subPlusMark->SetActive(!_subItem && isThereOne(CombineItemSlotType::Sub));
    _subItemUi->SetActive(bool(_subItem));
    if (_subItem)
        _subItemUi->UpdateWith(*_subItem);
    _baseItemUi->EnableTouch(false);    // the places' buttons lie below
    _subItemUi->EnableTouch(false);

    const std::vector<const GearItemDef*> results = gear ? GetPossibleResults(*gear) : std::vector<const GearItemDef*>();
    _itemListView->Rows<ExclusiveGearEntryUi>(
        results, [](ExclusiveGearEntryUi& row, const GearItemDef* result) { row.UpdateWith(*result); },
        [this, results](ExclusiveGearEntryUi&, int index) { Open(ItemPopupUiParam{.itemDef = results[size_t(index)]}); });

    const std::string obstacle = !gear ? Tr("메인재료_없음")
        : !_subItem ? Tr(isThereOne(CombineItemSlotType::Sub) ? "합성_두번째_선택" : "합성_두번째_없음")
        : _baseItem->lv < gear->evoleRequireLv ? Tr("메인재료가_최대_강화도가_아님")
                                               : "";
    _goldLb->SetText(I18N::Number(gear && _subItem ? gear->combineGold : 0));
    _combineBt->SetButtonEnabled(obstacle.empty());
    ShowCaution(obstacle);
}

// ---- Choosing ----

void ItemCombinePageUi::SelectItem(CombineItemSlotType slot)
{
    if (IsWorking())
        return;
    Open(ItemSelectPopupUiParam{._slotType = slot, ._mainItem = _baseItem, ._subItem = _subItem},
        [this, slot](const ItemSelectPopupUiResult& result) {
            if (!result._selectedGearItem)
                return;
            _retryCnt = 0;
            _subItem = slot == CombineItemSlotType::Sub ? result._selectedGearItem : nullptr;
            if (slot == CombineItemSlotType::Main) {
                _baseItem = result._selectedGearItem;
                _mainUi->SetItem(_baseItem);    // the one it had may be used up
            }
            Refresh();
        });
}

// ---- Combining ----

void ItemCombinePageUi::OnClickCombineBt()
{
    if (!_baseItem || !_subItem)
        return;
    if (GetHeldGold() < GearItemDB::Get().GetDef(_baseItem->itemId).combineGold)
        return IScreens::Get().GoToGoldShop();
    Combine();
}

// Further attempts need no second piece. While one is under way the failure stays in view: if the server refuses, nothing is lost.
void ItemCombinePageUi::Combine()
{
    if (IsWaiting())
        return;
    std::vector<MaterialItem> materials;
    if (_subItem)
        materials.push_back({_subItem->itemNo, _subItem->itemId});
    talk::Send(*this, NetItemCombine(_baseItem->itemNo, materials, _retryCnt),
        [this, before = _baseItem->clone()](const DefaultResult&) { OnCombined(before); });
}

void ItemCombinePageUi::OnCombined(const std::shared_ptr<Item>& before)
{
    _subItem = nullptr;
    _itemCombineResultUi->SetActive(false);
    const bool isSuccess = _baseItem->itemId != before->itemId;
    _retryCnt = isSuccess ? 0 : _retryCnt + 1;
    Start({.then = [this, isSuccess] { isSuccess ? ShowSuccess() : ShowFailure(); },
        .returnsJewels = isSuccess && ItemUtil::ContainsJewel(*before)});
}

void ItemCombinePageUi::ShowSuccess()
{
    const auto end = [this] {
        _itemCombineResultUi->SetActive(false);
        if (_mainUi && !IContentsLockManager::Get().IsLockedByBtnId(ButtonType::GBT_Intension))
            return Ref<ForgeMainUi>(_mainUi)->ReInit(0);    // closes this page
        _baseItem = nullptr;
        SetNeedRefresh();
    };
    _itemCombineResultUi->ShowSuccess(_baseItem, {.onOk = end});
}

void ItemCombinePageUi::ShowFailure()
{
    const auto giveUp = [this] {
        _retryCnt = 0;
        _itemCombineResultUi->SetActive(false);
        SetNeedRefresh();
    };
    _itemCombineResultUi->ShowFailure(_baseItem, _retryCnt, {.onRetry = [this] { Combine(); }, .onClose = giveUp});
}
