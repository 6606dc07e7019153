#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Net/Entity/ArenaBattlePlayer.h"
#include "Ports/ILikesHeroManager.h"
#include "View/GUI/Hero/CharPortraitPanelUi.h"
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
    void ShowItem(const std::shared_ptr<Item>& item);

    Ref<ArenaHeroPortraitPanelUi> _heroPanel;
    Ref<Object> _itemDetailView;
    Ref<ItemInfoUi> _itemInfo;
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
    const auto heroes = player ? player->GetCharacters() : ArenaBattlePlayer::Characters();
    const auto first = std::ranges::find_if(heroes, [](const auto& hero) { return bool(hero); });
    _hero = first != heroes.end() ? *first : nullptr;
    _heroPanel->SetActive(bool(_hero));
    ShowItem(nullptr);
    if (!_hero)
        return;
    _heroPanel->Setup(_hero);
    _heroPanel->cbClickedItemSlot = [this](const std::shared_ptr<Item>& item, int) { ShowItem(item); };
    for (const int64_t itemNo : _hero->equipItems)
        if (const auto item = itemNo != 0 ? player->FindItem(itemNo) : nullptr)
            return ShowItem(item);
}

void LikesHeroUsrDetailViewUICtrl::ShowItem(const std::shared_ptr<Item>& item)
{
    const ItemDef* const def = item ? item->itemDefCache() : nullptr;
    _itemDetailView->SetActive(def);
    if (def)
        _itemInfo->Show({.def = *def, .item = item.get(), .character = _hero.get()});
}
