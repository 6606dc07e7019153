/*
 * Shows which experience books, and how many of each, a hero would use up, along with its level
 * before and after. The amounts come ready from the parameter; nothing is calculated here.
 */
#include "View/GUI/Barrack/MaxLevelPopUpUi.h"

#include "DB/StockItemDB.h"
#include "Ports/IItemManager.h"

COMPONENT(MaxLevelPopUpUi)

void MaxLevelPopUpUi::OnTest()
{
    MaxLevelPopUpUiParam sample{.oldLv = 3, .newLv = 11};
    int count = 12;
    for (const StockItemDef* book : StockItemDB::Get().FindExpItemDef())
        if (const auto item = IItemManager::Get().FindStackItem(book->id))
            sample.useItems.push_back({item->itemNo, 0, count--});
    SetUiParam(std::move(sample));
}

void MaxLevelPopUpUi::OnInit()
{
    const auto books = StockItemDB::Get().FindExpItemDef();
    for (size_t i = 0; i < _books.size(); i++) {
        Book& slot = _books[i];
        slot.place->SetActive(i < books.size());
        if (i >= books.size())
            continue;
        slot.icon->Setup(Reward(RewardType::General, 0, books[i]->id), {.showCount = false});
        const auto item = IItemManager::Get().FindStackItem(books[i]->id);
        // Without a stack of this book the search looks for -1, so that no entry matches and the
        // slot is dimmed.
        const auto use = std::ranges::find(_uiParam->useItems, item ? item->itemNo : -1, &UseItem::itemNo);
        const bool isUsed = use != _uiParam->useItems.end();
        slot.count->SetText(isUsed ? std::to_string(use->stack) : "");
        slot.dimmer->SetActive(!isUsed);
    }
    // Levels count from 0, so an oldLv of 3 is shown as "Lv. 4".
    _currLvLb->SetText(Format("Lv. {0}", _uiParam->oldLv + 1));
    _nextLvLb->SetText(Format("Lv. {0}", _uiParam->newLv + 1));
}
