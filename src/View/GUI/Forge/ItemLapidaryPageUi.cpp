/*
 * The page lists the jewels that can be cut, keeps the chosen one in _baseItem and shows what
 * cutting it takes. Choosing or dropping a jewel goes through SetJewel, whose refresh redraws the
 * page. A click on the start button checks gold and materials again, sends the command, and
 * compares the jewel with a copy made beforehand to tell success from failure. After a success the
 * jewel leaves the work slot and is marked in the list by _lastSucceededJewelNo.
 */
#include "View/GUI/Forge/ItemLapidaryPageUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/JewelItemDB.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/EntityDataManager.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IScreens.h"
#include "Protocol/ForgeCommands.h"
#include "Protocol/UnifiedChangedUtil.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Forge/ForgeMainUi.h"
#include "View/GUI/Forge/JewelList.h"

COMPONENT(ItemLapidaryPageUi)

void ItemLapidaryPageUi::OnTest()
{
    // Gives the bag one of each jewel that can be cut, by way of the same kind of change record
    // that it takes through OnUnifiedChanged, then picks the first listed one.
    UnifiedChanged changed;
    for (const JewelItemDef* jewel : JewelItemDB::Get().GetAllDefs())
        if (jewel->normalLapEnable == 1)
            UnifiedChangedUtil::CreateItem(changed, jewel->id, 1);
    if (EntityDataManager* bag = EntityDataManager::Find(DataKeeper::ItemManager))
        bag->OnUnifiedChanged(changed);
    ShowJewels();
    if (!_filteredJewelList.empty())
        _baseItem = _filteredJewelList.front();
    ShowItem();
}

void ItemLapidaryPageUi::OnInit()
{
    ForgePageUi::OnInit();
    _listTabCtrl->Clear();
    for (int i = 0; i < int(_listTabCtrl->buttons.size()); i++)
        _listTabCtrl->Setup(i, "", TabState::Disable, [this](int, TabState state) {
            // Other states are ignored, so only the tab that becomes active asks for a redraw.
            if (state == TabState::Enable)
                SetNeedRefresh();
        });
    _listTabCtrl->Show(0);
    _baseItemUi->SetClickHandler([this] {
        // SetJewel does nothing while work is going on. That is why _baseItem is looked at
        // afterwards: the main UI may forget the jewel only if it really left the slot.
        SetJewel(nullptr);
        if (!_baseItem && _mainUi)
            _mainUi->SelectJewelToLapidary(nullptr);    // forgets it, too
    });
}

// ShowJewels compares this number to set the new mark, so setting an item takes the mark away.
void ItemLapidaryPageUi::OnItemSet() { _lastSucceededJewelNo = 0; }

void ItemLapidaryPageUi::SetJewel(std::shared_ptr<IItem> jewel)
{
    // The running work still refers to _baseItem, so it must not change until that is over.
    if (IsWorking())
        return;
    _baseItem = std::move(jewel);
    Refresh();
}

static bool CanBeCut(int jewelId)
{
    // An id without a jewel definition counts as not cuttable, so callers need not check first.
    const JewelItemDef* def = JewelItemDB::Get().FindDef(jewelId);
    return def && def->normalLapEnable == 1;
}

// The jewel that the forge remembers may be gone, or the finest of its kind by now.
void ItemLapidaryPageUi::ShowItem()
{
    // SetJewel refreshes by itself, so this pass ends here instead of drawing a jewel that no
    // longer qualifies.
    if (_baseItem && (!CanBeCut(_baseItem->itemId) || !IItemManager::Get().FindItem(ItemType::Jewel, _baseItem->itemNo)))
        return SetJewel(nullptr);
    ShowJewels();
    ShowCost();
}

// ---- Which jewel ----

void ItemLapidaryPageUi::ShowJewels()
{
    const int tab = _listTabCtrl->GetCurrIdx();
    // Indexed by tab, so the order must match the tabs and there can be no more tabs than entries.
    // Tab 0, or a negative index, skips the colour test.
    static constexpr ItemWearType colours[] = {ItemWearType::All, ItemWearType::RedJewel, ItemWearType::BlueJewel,
        ItemWearType::YellowJewel, ItemWearType::WhiteJewel, ItemWearType::GreenJewel, ItemWearType::PurpleJewel,
        ItemWearType::SkyBlueJewel, ItemWearType::OrangeJewel};
    _filteredJewelList =
        GetSortedJewels([tab](const ItemDef& jewel) { return CanBeCut(jewel.id) && (tab < 1 || jewel.wear == colours[tab]); });
    _emptyGo->SetActive(_filteredJewelList.empty());
    // The callbacks read _filteredJewelList by index whenever they run, so the list has to be
    // filled before Init and stay in step with the count given here.
    _jewelListView->Init(
        int(_filteredJewelList.size()),
        [this](Object& entry, int index) {
            const Item& jewel = *_filteredJewelList[size_t(index)];
            ItemEntryUiCtrl& slot = *layouts::FindPart<ItemEntryUiCtrl>(entry);
            slot.UpdateWith(jewel,
                {.selected = _baseItem && jewel.itemNo == _baseItem->itemNo,
                    .redMark = true,
                    .newMark = jewel.itemNo == _lastSucceededJewelNo});
            // The slot itself takes no touches; choosing is handled by the click callback of the
            // list.
            slot.EnableTouch(false);
        },
        {}, [this](Object&, int index) { SetJewel(_filteredJewelList[size_t(index)]); }, true);
}

// ---- What it takes ----

std::vector<ItemLapidaryPageUi::Need> ItemLapidaryPageUi::GetNeeds(const JewelItemDef& jewel)
{
    std::vector<Need> needs{{jewel.mat1Id, jewel.mat1Num}, {jewel.mat2Id, jewel.mat2Num}, {jewel.mat3Id, jewel.mat3Num}};
    // A definition has three fixed places for materials, and those with a count of 0 are unused.
    // Counts of 2, 0 and 1 leave two needs, which then fill the first two slots without a gap.
    std::erase_if(needs, [](const Need& need) { return need.count <= 0; });
    return needs;
}

void ItemLapidaryPageUi::ShowCost()
{
    const JewelItemDef* def = _baseItem ? JewelItemDB::Get().FindDef(_baseItem->itemId) : nullptr;
    const std::vector<Need> needs = def ? GetNeeds(*def) : std::vector<Need>();
    // Only the first obstacle is shown: no jewel comes before too little gold, and that before
    // missing materials. An empty string means that cutting can start.
    std::string obstacle = !def ? Tr("메인재료_없음") : GetHeldGold() < def->goldCost ? Tr("골드_부족") : "";
    for (size_t i = 0; i < _materialSlots.size(); i++) {
        _materialSlots[i]->SetActive(i < needs.size());
        // Surplus slots are only hidden. The loop also goes on after an obstacle was found, since
        // the remaining slots still need their counts.
        if (i >= needs.size())
            continue;
        const int held = IItemManager::Get().GetStackItemQuantity(needs[i].itemId);
        _materialSlots[i]->UpdateWith(ItemDB::Get().GetDef(needs[i].itemId), held, needs[i].count);
        if (obstacle.empty() && held < needs[i].count)
            obstacle = Tr("서브재료_없음");
    }
    const ItemOptType type = def ? def->optType0 : ItemOptType::None;
    // A definition is found only if there is a _baseItem, so it can be dereferenced in this
    // branch.
    _optLb->SetText(def ? Format("{0} {1}", ItemOptTypeS::GetTypeString(type),
                        ItemOptUiUtil::ToString(type, ItemUtil::GetOptVal(*_baseItem, 0)))
                        : "");
    // A sure success is not worth a line: 70 is shown, 100 leaves the label empty.
    _probabilityLb->SetText(def && def->successPercent < 100 ? Tr("성공_확률", def->successPercent) : "");
    _goldCost->SetText(I18N::Number(def ? def->goldCost : 0));
    _startBt->SetButtonEnabled(obstacle.empty());
    ShowCaution(obstacle);
}

// ---- Cutting ----

void ItemLapidaryPageUi::OnClickLapidaryBt()
{
    const JewelItemDef* def = _baseItem ? JewelItemDB::Get().FindDef(_baseItem->itemId) : nullptr;
    if (!def)
        return;
    // Too little gold leads to the shop, whereas a missing material below just ends the click.
    if (GetHeldGold() < def->goldCost)
        return IScreens::Get().GoToGoldShop();
    std::vector<MaterialItem> materials;
    const std::vector<Need> needs = GetNeeds(*def);
    for (const Need& need : needs) {
        const std::shared_ptr<Item> stack = IItemManager::Get().FindStackItem(need.itemId);
        // The command names a single stack per material, so that stack alone must cover the count.
        // With 3 in it and 5 needed, nothing is sent.
        if (!stack || stack->stack < need.count)
            return;
        materials.push_back({stack->itemNo, need.itemId});
    }
    // Must be copied before sending. The reply handler looks at _baseItem again and can see a
    // change only against this copy.
    const std::shared_ptr<Item> before = _baseItem->clone();
    talk::Send(*this, NetItemLapidary(_baseItem->itemNo, materials), [this, before, needs](const DefaultResult&) {
        Work work;
        // Stops at the shorter of the two, so a need without a slot has nothing thrown. The
        // quantity is read here, after the reply has arrived.
        for (size_t i = 0; i < std::min(needs.size(), _materialSlots.size()); i++)
            work.throws.push_back({_materialSlots[i], ItemDB::Get().GetDef(needs[i].itemId),
                IItemManager::Get().GetStackItemQuantity(needs[i].itemId), needs[i].count});
        // Success turns the jewel into another item id; the same id means that the cut failed. No
        // `then` is set in that case, so this handler leaves _baseItem in its slot.
        if (_baseItem->itemId == before->itemId) {
            work.failure = UiId::ItemLapidaryResultFailureUi;
            return Start(std::move(work));
        }
        work.result = ItemEnhanceResultUiParam{.shownAs = UiId::ItemLapidaryResultSuccessUi,
            .title = Tr("보석세공"),
            .previousItem = before,
            .item = _baseItem,
            .type = ItemEnhanceResultUiParam::Rows::Lapidary};
        work.then = [this, jewelNo = before->itemNo] {
            // Set before SetJewel, so that the refresh it causes can already mark the jewel.
            _lastSucceededJewelNo = jewelNo;
            SetJewel(nullptr);
        };
        Start(std::move(work));
    });
}
