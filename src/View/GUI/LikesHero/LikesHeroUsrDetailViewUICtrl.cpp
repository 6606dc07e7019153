/*
 * Shows the first hero of the player stored in ILikesHeroManager, and one of its items in detail.
 * OnInit fills the hero panel, connects its slots to ShowItem and opens with the first item that
 * is worn. Every choice goes through ShowItem, which keeps the marked slot and the detail view in
 * step.
 */
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Ports/ILikesHeroManager.h"
#include "View/GUI/Barrack/CharPortraitPanelUi.h"
#include "View/GUI/Item/ItemInfoUi.h"

#include <algorithm>

// The hero of somebody who wrote about it, between what it wears, and the piece that was touched last.
class LikesHeroUsrDetailViewUICtrl : public UiCtrl {
public:
    void OnTest() override;
    void OnInit() override;
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.title = Tr("용병_평가"), .layout = DashboardLayoutType::Inventory};
    }

private:
    void ShowItem(const std::shared_ptr<Item>& item, int slot);

    Ref<ArenaHeroPortraitPanelUi> _heroPanel;
    Ref<Object> _itemDetailView;
    Ref<ItemInfoUi> _itemInfo;
    // Kept because ShowItem hands it to the item view as a plain pointer.
    std::shared_ptr<ICharacter> _hero;
    FIELDS_ON(LikesHeroUsrDetailViewUICtrl, UiCtrl, _heroPanel, _itemDetailView, _itemInfo)
};
COMPONENT(LikesHeroUsrDetailViewUICtrl)

void LikesHeroUsrDetailViewUICtrl::OnTest()
{
    const auto player = std::make_shared<ArenaBattlePlayer>();
    player->AddCharacter(ILikesHeroManager::Get().CreateCharacter(110011));
    ILikesHeroManager::Get().SetPlayerInfo(player);
}

void LikesHeroUsrDetailViewUICtrl::OnInit()
{
    const auto player = ILikesHeroManager::Get().GetDetailInfo();
    // A missing player gives an empty list and so ends like a player without heroes: the panel is
    // hidden.
    const auto heroes = player ? player->GetCharacters() : ArenaBattlePlayer::Characters();
    const auto first = std::ranges::find_if(heroes, [](const auto& hero) { return bool(hero); });
    _hero = first != heroes.end() ? *first : nullptr;
    _heroPanel->SetActive(bool(_hero));
    // Clears what an earlier visit left; this is also what remains if there is no hero or it wears
    // nothing.
    ShowItem(nullptr, -1);
    if (!_hero)
        return;
    _heroPanel->Setup(_hero);
    _heroPanel->cbClickedItemSlot = [this](const std::shared_ptr<Item>& item, int slot) { ShowItem(item, slot); };
    // A 0 marks an empty slot, and a number that the player's items do not contain is passed over
    // as well. With 0, 0, 51 the view opens on slot 2, provided that item 51 is found.
    for (size_t slot = 0; slot < _hero->equipItems.size(); slot++)
        if (const auto item = _hero->equipItems[slot] != 0 ? player->FindItem(_hero->equipItems[slot]) : nullptr)
            return ShowItem(item, int(slot));
}

void LikesHeroUsrDetailViewUICtrl::ShowItem(const std::shared_ptr<Item>& item, int slot)
{
    // Without an item no slot stays marked and the details are hidden.
    _heroPanel->Choose(item ? slot : -1);
    const ItemDef* const def = item ? item->itemDefCache() : nullptr;
    _itemDetailView->SetActive(def);
    if (def)
        _itemInfo->Show({.def = *def, .item = item.get(), .character = _hero.get()});
}
