#include "View/GUI/Forge/ItemBreakPageUi.h"

#include "DB/I18N.h"
#include "DB/ItemBreakDB.h"
#include "DB/ItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Protocol/ItemCommands.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Forge/ItemBreakResultUiParam.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

#include <algorithm>

COMPONENT(ItemBreakPageUi)

void ItemBreakPageUi::OnInit()
{
    Clear();
    _tabCtrl->Clear();
    for (int i = 0; i <= int(BattleType::Supporter); i++)
        _tabCtrl->Setup(
            i, i == 0 ? Tr("전체") : BattleTypeS::GetTypeString(BattleType(i)), TabState::Disable, [this](int, TabState state) {
                if (state == TabState::Enable)
                    UpdateList();
            });
    _tabCtrl->Show(0);
}

void ItemBreakPageUi::Clear()
{
    _breakItems.clear();
    OnItemSelectionChanged();
}

// ---- What can be broken ----

void ItemBreakPageUi::UpdateList()
{
    const int battleType = _tabCtrl->GetCurrIdx();
    _items = IItemManager::Get().GetItemsSorted(ItemType::Gear, true, battleType < 1 ? IItemManager::allBattleTypes : battleType);
    std::erase_if(_items, [](const auto& item) { return item->flags != 0 || !ItemBreakDB::Get().FindDef(item->itemId); });
    _emptyGo->SetActive(_items.empty());
    _itemListView->Init(
        int(_items.size()),
        [this](Object& entry, int index) {
            const std::shared_ptr<Item>& item = _items[size_t(index)];
            ItemEntryUiCtrl& slot = *layouts::FindPart<ItemEntryUiCtrl>(entry);
            slot.UpdateWith(*item, ItemEntryLook{.selected = std::ranges::count(_breakItems, item) > 0});
            slot.EnableTouch(false);    // the list takes them
        },
        {}, [this](Object&, int index) { OnClickItem(index); }, true);
}

void ItemBreakPageUi::OnClickItem(int index)
{
    if (IsWaiting())
        return;
    const std::shared_ptr<Item>& item = _items[size_t(index)];
    if (std::erase(_breakItems, item) == 0)
        _breakItems.push_back(item);
    UpdateList();
    OnItemSelectionChanged();
}

// ---- What that costs and gives ----

std::vector<ItemBreakPageUi::RecipeInfo> ItemBreakPageUi::SumUp() const
{
    std::vector<RecipeInfo> sums;
    for (const auto& item : _breakItems)
        for (const ItemBreakQuantity& given : ItemBreakDB::Get().GetDef(item->itemId).recipes) {
            if (given.cntTo == 0)
                continue;
            auto sum = std::ranges::find(sums, given.itemId, &RecipeInfo::itemId);
            if (sum == sums.end())
                sum = sums.insert(sum, {given.itemId});
            sum->cntFrom += given.cntFrom;
            sum->cntTo += given.cntTo;
        }
    return sums;
}

static int GetHeldGold() { return IPlayerManager::Get().GetPlayerData().gold; }

void ItemBreakPageUi::OnItemSelectionChanged()
{
    _totalGold = 0;
    for (const auto& item : _breakItems)
        _totalGold += ItemBreakDB::Get().GetDef(item->itemId).goldCost;
    _goldCost->SetText(_breakItems.empty() ? "" : I18N::Number(_totalGold));
    _startBt->SetButtonEnabled(!_breakItems.empty() && GetHeldGold() >= _totalGold);
    const std::vector<RecipeInfo> sums = SumUp();
    for (size_t i = 0; i < _recipeItemCtrls.size(); i++) {
        _recipeItemCtrls[i]->SetActive(i < sums.size());
        if (i < sums.size())
            _recipeItemCtrls[i]->UpdateForItemBreak(ItemDB::Get().GetDef(sums[i].itemId), sums[i].cntFrom, sums[i].cntTo);
    }
}

// ---- Breaking ----

void ItemBreakPageUi::OnClickStart()
{
    if (IsWaiting())
        return;
    if (_breakItems.empty())
        return talk::Toast(Tr("분해_아이템_없음"));
    if (GetHeldGold() < _totalGold)
        return IScreens::Get().GoToGoldShop();
    talk::Ask(*this, Tr("분해하시겠습니까"), [this] { Break(); });
}

void ItemBreakPageUi::Break()
{
    const auto items = _breakItems;
    const bool hasJewel = std::ranges::any_of(items, [](const auto& item) { return ItemUtil::ContainsJewel(*item); });
    talk::Send(*this, NetItemBreak(items), [this, first = items.front(), hasJewel](const DefaultResult& result) {
        const auto waiting = std::make_shared<Waiting>(*this);    // until the effect has ended, in whatever way
        PlayBreaking(first, [this, waiting, hasJewel, given = NetLogic::ExtractReward(result).item] {
            waiting->End();
            if (hasJewel)
                talk::Toast(Tr("제련_보석_반환"), 1, false, 0.7f);
            Open(ItemBreakResultUiParam{.recipeItems = given});
            Clear();
            UpdateList();
        });
    });
}

void ItemBreakPageUi::PlayBreaking(const std::shared_ptr<Item>& item, std::function<void()> onImpact)
{
    const Ref<Sfx> sfx = SfxManager::Get().LoadSfxById("ItemBreak");
    if (!sfx)
        return onImpact();
    sfx->SetParam(0, SfxParamSlotCallback([item](Ref<Object> slot) {
        const Ref<Object> entry = QvUtil::InstantiatePrefab("GUI/Slots/ItemEntryUi", slot, true);
        entry->SetLayerDeep(slot->layer);
        entry->Get<ItemEntryUiCtrl>()->UpdateWith(*item);
    }));
    sfx->eventCallback = IfOpen([onImpact = std::move(onImpact)](Sfx&, SfxEventType type, const std::string&) {
        if (type == SfxEventType::Impact)
            onImpact();
    });
}
