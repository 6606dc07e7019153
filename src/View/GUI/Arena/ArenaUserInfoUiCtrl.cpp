/*
 * Lays out the heroes of one ArenaBattlePlayer by slot and opens one of them at a time for a
 * closer look. OnInit binds the backdrop, lets ShowHero fill each slot's thumb, power label,
 * figure and equipment panel, and then closes the close-up. A touch on a thumb leads to
 * OnClickInfo, which switches the frame, the bust and the panels together; a touch on an item
 * leads to OnClickItem, which opens a popup just for viewing.
 */
#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/SkillDef.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/ILikesHeroManager.h"
#include "View/Effect/Sfx.h"
#include "View/GUI/Arena/ArenaUserInfoUiParam.h"
#include "View/GUI/Barrack/CharPortraitPanelUi.h"
#include "View/GUI/Item/CostumeItemPopupUiParam.h"
#include "View/GUI/Slots/HeroThumbUi.h"
#include "View/Model/BackdropManager.h"
#include "View/Model/HeroViewFor4Hero.h"
#include "View/Util/TextureLoader.h"

// Another player's party: his heroes side by side, and on a touch what one of them wears.
class ArenaUserInfoUiCtrl : public UiCtrlT<ArenaUserInfoUiParam> {
public:
    void OnClickInfo(int slot);
    void OnClickBack() { OnClickInfo(-1); }

    void OnTest() override;
    void OnInit() override;
    EscapeKey OnEscapeKey() override;
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.title = Tr("파티"), .layout = DashboardLayoutType::Inventory};
    }

private:
    void ShowHero(size_t slot, HeroViewFor4Hero* figures);
    void OnClickItem(const std::shared_ptr<Item>& item, const std::shared_ptr<ICharacter>& hero);

    // _partyChars, _atkValues and _heroPanels run in parallel, indexed by party slot. ShowHero
    // reaches the latter two with at(), so they must not be shorter than the slots in use.
    std::vector<Ref<HeroThumbUi>> _partyChars;
    std::vector<Ref<UILabel>> _atkValues;
    std::vector<Ref<ArenaHeroPortraitPanelUi>> _heroPanels;
    // Its active state is the record of whether a hero is open; OnEscapeKey reads it.
    Ref<Object> _heroPanelFrame;
    Ref<UITexture> _figure;
    FIELDS_ON(ArenaUserInfoUiCtrl, UiCtrl, _partyChars, _atkValues, _heroPanels, _heroPanelFrame, _figure)
    METHODS(ArenaUserInfoUiCtrl, OnClickInfo, OnClickBack)
};
COMPONENT(ArenaUserInfoUiCtrl)

void ArenaUserInfoUiCtrl::OnTest()
{
    const auto player = std::make_shared<ArenaBattlePlayer>();
    for (const auto& hero : ICharacterManager::Get().GetCharacterList())
        if (!player->characters || player->characters->size() < 4)
            player->AddCharacter(ILikesHeroManager::Get().CreateCharacter(hero->charId));
    SetUiParam(ArenaUserInfoUiParam{.player = player});
}

void ArenaUserInfoUiCtrl::OnInit()
{
    constexpr Vec3 apart{0, 1000, 0};
    const Ref<Sfx> backdrop = BackdropManager::BindSfx(*this, "ArenaInfoBackdrop");
    backdrop->GetObject().SetLocalPosition(apart);
    const Ref<HeroViewFor4Hero> figures = backdrop->GetObject().FindDown<HeroViewFor4Hero>(true);
    for (size_t slot = 0; slot < _partyChars.size(); slot++)
        ShowHero(slot, figures.Get());
    // Starts with the party alone: slot -1 equals no panel index, so all panels go off.
    OnClickBack();
}

void ArenaUserInfoUiCtrl::ShowHero(size_t slot, HeroViewFor4Hero* figures)
{
    const auto& player = _uiParam->player;
    const auto hero = player ? player->GetCharacter(int(slot)) : nullptr;
    _partyChars[slot]->SetActive(bool(hero));
    _atkValues.at(slot)->SetActive(bool(hero));
    // An empty slot is passed on as well, as -1 without a costume, so this has to come before the
    // return below.
    if (figures)
        figures->SetCharId(int(slot), hero ? hero->charId : -1, hero ? player->FindCostumeItemDef(int(slot)) : nullptr);
    if (!hero)
        return;
    _partyChars[slot]->UpdateWith(hero);
    _partyChars[slot]->ShowLeaderMark(player->fixedLeaderIdx() == int(slot));
    _partyChars[slot]->customClickHandler = [this, slot] { OnClickInfo(int(slot)); };
    // Powers handed in by the opener win. With two entries in charPowers, slots 0 and 1 show
    // those, and slots 2 and 3 are computed here under arena conditions.
    const int power = slot < _uiParam->charPowers.size() ? _uiParam->charPowers[slot]
                                                         : CharacterUtil::GetTotalPower(*hero, DungeonConditionFlags::Arena);
    _atkValues[slot]->SetText(I18N::Number(power));
    _heroPanels.at(slot)->Setup(hero, false);
    // The callback holds its own shared pointer to the hero, so OnClickItem can still name the
    // wearer when the touch comes long after this call.
    _heroPanels[slot]->cbClickedItemSlot = [this, hero](const std::shared_ptr<Item>& item, int) { OnClickItem(item, hero); };
}

void ArenaUserInfoUiCtrl::OnClickInfo(int slot)
{
    const auto hero = _uiParam->player ? _uiParam->player->GetCharacter(slot) : nullptr;
    const bool isThere = bool(hero);
    _heroPanelFrame->SetActive(isThere);
    if (isThere)
        TextureLoader::Load(*_figure, "Images/Illust/Bust/" + CharacterDB::Get().GetDef(hero->charId).portrait);
    // Going through all panels also closes the one that was open before.
    for (size_t i = 0; i < _heroPanels.size(); i++)
        _heroPanels[i]->SetActive(isThere && int(i) == slot);
}

// First from the hero, then from the party.
EscapeKey ArenaUserInfoUiCtrl::OnEscapeKey()
{
    if (!_heroPanelFrame->IsActive())
        return UiCtrl::OnEscapeKey();
    OnClickBack();
    return EscapeKey::Taken;
}

void ArenaUserInfoUiCtrl::OnClickItem(const std::shared_ptr<Item>& item, const std::shared_ptr<ICharacter>& hero)
{
    if (!item)
        return;
    // Gear is shown with its wearer, a costume without. Items of other types open nothing.
    const ItemType type = ItemDB::GetItemType(item->itemId);
    if (type == ItemType::Costume)
        Open(CostumeItemPopupUiParam{.item = item, .usage = ItemPopupUsage::ForJustView});
    else if (type == ItemType::Gear)
        Open(ItemPopupUiParam{.item = item, .character = hero, .usage = ItemPopupUsage::ForJustView});
}
