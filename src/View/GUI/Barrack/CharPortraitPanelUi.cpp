/*
 * Draws three kinds of portraits: a character from his definition, an arena opponent from his own
 * data, and a flat picture between frames. The first keeps its last arguments, so that OnEnableUI
 * can build a lost model again without a new Setup. The arena panel only stores what it is given
 * and draws it all in OnRefresh, while the flat picture is changed at once.
 */
#include "View/GUI/Barrack/CharPortraitPanelUi.h"

#include "DB/CharacterDB.h"
#include "DB/NobilityDB.h"
#include "DB/SkillDef.h"
#include "Engine/Base/Numbers.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/IItemManager.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/TextureLoader.h"

COMPONENT(CharPortraitPanelUi)
COMPONENT(ArenaHeroPortraitPanelUi)
COMPONENT(HeroPortraitUiCtrl)

// ---- By definition ----

void CharPortraitPanelUi::Setup(int charId, const Look& look) { Show(charId, look, false); }

void CharPortraitPanelUi::SetupForRaidLobby(int charId, float modelScale, AnimatorStateId initialAnim)
{
    Show(charId, {.lv1b = -1, .modelScale = modelScale, .initialAnim = initialAnim}, true);
}

void CharPortraitPanelUi::Show(int charId, const Look& look, bool isRaidLobby)
{
    // The previous definition is kept for the test below, which compares addresses, not ids.
    const CharacterDef* const before = std::exchange(_charDef, &CharacterDB::Get().GetDef(charId));
    // Both are stored before ShowModel and Refresh, which read them instead of taking arguments.
    _look = look;
    _isRaidLobby = isRaidLobby;
    if (before != _charDef || !_heroView || HasLostView())
        ShowModel();
    Refresh();
}

void CharPortraitPanelUi::ShowModel()
{
    // A backdrop set on the component wins over both the raid's and the character's own.
    const std::string usual = _isRaidLobby ? "RaidPortraitBackdrop" : GetBackdropId(*_charDef);
    PortraitPanelUi::ShowModel(*_charDef, _portraitSfxId.empty() ? usual : _portraitSfxId, _look.costumeDef, _look.modelScale);
    // Invalid leaves the model in whatever animation it starts with.
    if (_heroView && _look.initialAnim != AnimatorStateId::Invalid)
        _heroView->PlayAnim(_look.initialAnim);
    if (_heroView && _isRaidLobby) {
        _heroView->AllowZoom(false);
        _heroView->AllowShowcase(false);
    }
}

void CharPortraitPanelUi::OnEnableUI()
{
    // Before the first Setup there is no definition to build from.
    if (_charDef && HasLostView())
        ShowModel();
}

void CharPortraitPanelUi::OnRefresh(int)
{
    // The level in the look counts from 1, the one for the power from 0: 10 becomes 9. A hidden
    // level of -1 is first raised to 1 and so gives the power at level 0.
    if (_charDef)
        ShowPlate(*_charDef,
            {.name = _charDef->Name(),
                .lv1b = _look.lv1b,
                .power = CharacterUtil::GetTotalPower(*_charDef, std::max(_look.lv1b, 1) - 1, 0)});
}

// ---- An opponent ----

void ArenaHeroPortraitPanelUi::Setup(Hero hero, bool bViewDollModel)
{
    _hero = std::move(hero);
    _bViewDollModel = bViewDollModel;
    SetNeedRefresh();
}

void ArenaHeroPortraitPanelUi::Choose(int slot)
{
    _chosenSlot = slot;
    SetNeedRefresh();
}

void ArenaHeroPortraitPanelUi::OnRefresh(int)
{
    // A refresh may come before Setup has brought a hero.
    if (!_hero)
        return;
    const CharacterDef& def = CharacterDB::Get().GetDef(_hero->charId);
    // His level counts from 0 and is shown from 1, so 29 reads 30.
    ShowPlate(def,
        {.name = UiUtil::GetHeroNameWithGrade(*_hero),
            .grade = _hero->grade,
            .lv1b = _hero->lv + 1,
            .power = CharacterUtil::GetTotalPower(*_hero, DungeonConditionFlags::Arena)});
    if (_bViewDollModel)
        ShowModel(def, "PortraitBackdrop", CharacterUtil::FindCostumeItemDef(*_hero));
    // The place of a slot in this list is its index in equipItems. Empty slots are hidden, and a
    // chosen slot of -1 matches none.
    for (size_t i = 0; i < _gearSlotEntryUiCtrls.size(); i++) {
        const auto item = FindWorn(i);
        _gearSlotEntryUiCtrls[i]->SetActive(bool(item));
        if (item)
            _gearSlotEntryUiCtrls[i]->UpdateWith(*item, ItemEntryLook{.selected = int(i) == _chosenSlot});
        // The entry itself takes no touches; OnClickEquipSlot answers for the slots by the id of
        // the button.
        _gearSlotEntryUiCtrls[i]->EnableTouch(false);
    }
}

// His item numbers say nothing about the player's own items.
std::shared_ptr<Item> ArenaHeroPortraitPanelUi::FindWorn(size_t slot) const
{
    // A slot beyond the list counts as empty, just like the number 0.
    const int64_t itemNo = slot < _hero->equipItems.size() ? _hero->equipItems[slot] : 0;
    if (itemNo == 0)
        return nullptr;
    // The link to the owner is weak, so he may be gone; only then is IItemManager asked.
    const auto owner = _hero->battlePlayer.lock();
    return owner ? owner->FindItem(itemNo) : IItemManager::Get().FindItem(itemNo);
}

void ArenaHeroPortraitPanelUi::OnClickEquipSlot()
{
    // The button's id is the slot number in text; one that can't be read counts as slot 0.
    const int slot = int(ParseInt(UISmartButton::current->_btId).value_or(0));
    // An empty slot is reported too, with a null item.
    if (cbClickedItemSlot)
        cbClickedItemSlot(FindWorn(size_t(slot)), slot);
}

// ---- A picture ----

void HeroPortraitUiCtrl::UpdateWith(int nobilityType, int charId, bool enabled)
{
    // One parameter serves both kinds: an id without a character definition is taken as a player's
    // portrait.
    const CharacterDef* const hero = CharacterDB::Get().FindDef(charId);
    const std::string picture = hero ? hero->portrait : PlayerUtil::GetPlayerPortraitSpName(charId);
    TextureLoader::Load(*_portrait, ResourcesPath::portraitRootDir + picture);
    const NobilityDef* const nobility = NobilityDB::Get().FindDef(nobilityType);
    const Color color = enabled ? Color() : ViewSettings::Get().inven.disabledIconColor;
    _portrait->SetColor(color);
    // Frames and picture get the same color, so a disabled portrait is dimmed as a whole.
    for (const Ref<UISprite>& frame : {_frameL, _frameR}) {
        frame->SetSpriteName(nobility ? nobility->peerageFrame : "");
        frame->SetColor(color);
    }
}

void HeroPortraitUiCtrl::Clear()
{
    _portrait->SetTexture(TextureRef());
    for (const Ref<UISprite>& frame : {_frameL, _frameR}) {
        frame->SetSpriteName("");
        frame->SetColor({});
    }
}

void HeroPortraitUiCtrl::OnclickedButton()
{
    if (cbClickedButton)
        cbClickedButton();
}
