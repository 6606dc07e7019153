/*
 * Turns a finished piece into another by refining, crafting or alchemy. ShowItem derives the
 * recipe from the base item first, and the materials, possible results, prices and button states
 * all come from it. A press of the start button passes the checks, then the question about sockets
 * except for alchemy, and ends in DoItemEvolve, which sends the command for that kind. The reply
 * compares the item's id with a copy taken before, and so decides between the result and the
 * failure screen. Afterwards ShowNewPiece sets the forge up again or closes it.
 */
#include "View/GUI/Forge/ItemEvolvePageUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Entity/PlayerStatus.h"
#include "Entity/Reward.h"
#include "Entity/Shop.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Option/PopupStatus.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IScreens.h"
#include "Protocol/ForgeCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Forge/ForgeMainUi.h"
#include "View/GUI/Forge/ItemJewelKeepPopupUi.h"
#include "View/GUI/Item/ItemPopupUiParam.h"

COMPONENT(ItemEvolvePageUi)

// ---- What it shows ----

void ItemEvolvePageUi::ShowItem()
{
    if (!_baseItem)
        return;
    // Has to come first, since everything below reads _recipe.
    _recipe = ForgeRecipe::Of(*_baseItem);
    ShowMaterials();
    ShowResults();
    ShowCaution(_recipe.GetObstacle(*_baseItem));
    _startBt->SetText(_recipe.GetTitle());
    _startBt->SetButtonEnabled(ItemUtil::CanTurnInto(*_baseItem));
    // Hidden for alchemy, which sends no choice of sockets.
    _slotProtectBt->SetActive(_recipe.kind != ForgeRecipe::Kind::Alchemy && ItemJewelKeepPopupUi::IsOffered());
    _slotProtectBt->SetButtonEnabled(ItemUtil::CanTurnInto(*_baseItem));
}

void ItemEvolvePageUi::ShowMaterials()
{
    for (size_t i = 0; i < _materialUi.size(); i++) {
        const bool isNeeded = i < _recipe.materials.size();
        // The layout has a fixed number of slots; those the recipe does not need are hidden.
        _materialUi[i]->SetActive(isNeeded);
        if (!isNeeded)
            continue;
        const auto& [itemId, count] = _recipe.materials[i];
        const ItemDef& material = ItemDB::Get().GetDef(itemId);
        _materialUi[i]->UpdateWith(material, IItemManager::Get().GetStackItemQuantity(itemId), count);
        // Captures the definition by reference, so it must stay valid in ItemDB as long as the
        // slot can be clicked.
        _materialUi[i]->onClick = [this, &material] { OnClickMaterial(material); };
    }
    _goldCost->SetText(_recipe.results.empty() ? "-" : I18N::Number(_recipe.goldCost));
    _goldCost->SetColor(GetHeldGold() < _recipe.goldCost ? Color::Rgb(0xe2605a) : Color());
}

// Counts touches on red stones: after some of them the shop offers a package.
void ItemEvolvePageUi::OnClickMaterial(const ItemDef& material)
{
    if (material.id == PredefinedItemId::RedStone && _recipe.kind != ForgeRecipe::Kind::Alchemy) {
        PopupStatus::Get().IncreaseConditionCount(PopupConditionType::REDSTONE_TOUCH);
        // Saved at once, so the count does not depend on a later save.
        PopupStatus::Get().Save();
    }
    Open(ItemPopupUiParam{.itemDef = &material});
}

void ItemEvolvePageUi::ShowResults()
{
    _itemSlot->SetActive(!_recipe.results.empty());
    // Leaves before results[0] is read below; the old texts stay in the hidden slot.
    if (_recipe.results.empty())
        return;
    std::string chances;
    for (size_t i = 0; i < _results.size(); i++) {
        const bool isPossible = i < _recipe.results.size();
        _results[i]->SetActive(isPossible);
        if (!isPossible)
            continue;
        _results[i]->UpdateWith(ItemDB::Get().GetDef(_recipe.results[i]));
        _results[i]->SetClickHandler([this, i] { OnClickResult(int(i)); });
        // Chances follow the order of the results, with a slash between them; a result without one
        // adds no text.
        if (i < _recipe.chances.size())
            chances += (chances.empty() ? "" : "  /  ") + Tr("퍼센트", _recipe.chances[i]);
    }
    _chanceDesc->SetText(chances);
    _powerDesc->SetText(_recipe.kind == ForgeRecipe::Kind::Craft
            ? Tr("전투력") + " " + I18N::Number(ItemUtil::GetTotalPower(*_baseItem, false))
            : "");

    // The preview of options and sockets follows the first result, even if several are possible.
    const ItemDef& next = ItemDB::Get().GetDef(_recipe.results[0]);
    for (int i = 0; i < int(_opts.size()); i++)
        _opts[size_t(i)].Show(*_baseItem, i, next);
    const ItemOptType sockets[] = {next.hole1Type, next.hole2Type, next.hole3Type};
    for (size_t i = 0; i < _slots.size(); i++)
        _slots[i].Show(sockets[i]);
}

// The main option has a range, all others are rolled anew.
void ItemEvolvePageUi::OptLine::Show(IItem& item, int optIndex, const ItemDef& next) const
{
    const ItemOptType type = ItemUtil::GetOptType(item, optIndex);
    const bool isNew = type == ItemOptType::None;
    line->SetActive(!isNew || optIndex <= next.subOptNum);
    name->SetText(isNew ? Tr("무작위_옵션") : ItemOptTypeS::GetTypeString(type));
    value->SetText(isNew ? "" : ItemOptUiUtil::ToString(type, ItemUtil::GetOptVal(item, optIndex)));
    comp->SetText(optIndex != 0 ? "??"
                                : ItemOptUiUtil::ToString(next.mainOptType, ItemUtil::GetOptValMin(next, 0)) + " ~ "
                + ItemOptUiUtil::ToString(next.mainOptType, ItemUtil::GetOptValMax(next, 0)));
}

void ItemEvolvePageUi::OnClickResult(int index)
{
    Open(ItemPopupUiParam{.itemDef = &ItemDB::Get().GetDef(_recipe.results.at(size_t(index)))});
}

// ---- Turning it into another ----

// Alchemy has no place for sockets that are kept.
void ItemEvolvePageUi::OnClickEvolveBt()
{
    if (!ItemUtil::CanTurnInto(*_baseItem))
        return;
    const int corpsLevel = ItemDB::Get().GetDef(_baseItem->itemId).evolveLegionLv1B;
    // The stored level counts from 0: a value of 4 is level 5 to the player and meets a
    // requirement of 5.
    if (_recipe.kind == ForgeRecipe::Kind::Refine && IPlayerManager::Get().GetPlayerData().lv + 1 < corpsLevel)
        return talk::Toast(Tr("군단_레벨이_1이상이어야_합니다", corpsLevel));
    // Gold is checked before the question about sockets, so nobody chooses what to keep and is
    // then sent to the shop.
    if (GetHeldGold() < _recipe.goldCost)
        return IScreens::Get().GoToGoldShop();
    if (_recipe.kind == ForgeRecipe::Kind::Alchemy)
        return DoItemEvolve({});
    ItemJewelKeepPopupUi::AskSocketProtection(
        *this, _baseItem, [this](const KeepingGemPopUpUiResult& kept) { DoItemEvolve(kept); });
}

// Passes no callback, unlike the start button, so no work begins from here.
void ItemEvolvePageUi::OnClickKeepingSlot() { ItemJewelKeepPopupUi::ShowSocketProtection(*this, _baseItem); }

void ItemEvolvePageUi::DoItemEvolve(const KeepingGemPopUpUiResult& kept)
{
    // The reply is judged against this copy, because _baseItem may have become the new piece by
    // then.
    const std::shared_ptr<Item> before = _baseItem->clone();
    const auto start = [this, before, kind = _recipe.kind](const DefaultResult&) {
        // An unchanged id means that the attempt has failed.
        const bool hasTurned = _baseItem->itemId != before->itemId;
        // This array and the next are indexed by the number of the kind, so a change to the order
        // of ForgeRecipe::Kind must be made in both.
        static constexpr Work::Way ways[] = {Work::Way::Forged, Work::Way::Hammered, Work::Way::Dissolved};    // by kind
        static constexpr UiId results[] = {UiId::ItemPromoteResultUi, UiId::ItemCraftResuiltUi, UiId::ItemAlchemyResultSuccessUi};
        Work work{.way = ways[int(kind)],
            .throws = MakeThrows(),
            .then =
                [this, hasTurned, kind] {
                    // After a failure the page stays as it is, with the same piece.
                    if (hasTurned)
                        ShowNewPiece(kind);
                },
            .returnsJewels = hasTurned && ItemUtil::ContainsJewel(*before)};
        if (!hasTurned)
            work.failure = UiId::itemAlchemyResultFailureUi;
        else
            work.result = ItemEnhanceResultUiParam{.shownAs = results[int(kind)],
                .title = _recipe.GetTitle(),
                .previousItem = before,
                .item = _baseItem,
                .type = ItemEnhanceResultUiParam::Rows::Evolve};
        Start(std::move(work));
    };
    // The handler is shared; only the command differs, and the kept sockets go along with crafting
    // and refining alone.
    switch (_recipe.kind) {
    case ForgeRecipe::Kind::Alchemy: talk::Send(*this, NetItemAlchemize(_baseItem->itemNo), start); break;
    case ForgeRecipe::Kind::Craft:
        talk::Send(*this, NetItemCraft(*_baseItem, kept.protectHoleIdx, kept.protectItemNo), start);
        break;
    case ForgeRecipe::Kind::Refine:
        talk::Send(*this, NetItemEvolve(*_baseItem, kept.protectHoleIdx, kept.protectItemNo), start);
        break;
    }
}

// One throw for each kind of material, limited to the slots that exist. It runs in the reply's
// handler, so the held amount is the one the item manager reports at that time.
std::vector<ForgeThrow> ItemEvolvePageUi::MakeThrows() const
{
    std::vector<ForgeThrow> throws;
    for (size_t i = 0; i < std::min(_recipe.materials.size(), _materialUi.size()); i++) {
        const auto& [itemId, count] = _recipe.materials[i];
        throws.push_back({_materialUi[i], ItemDB::Get().GetDef(itemId), IItemManager::Get().GetStackItemQuantity(itemId), count});
    }
    return throws;
}

// It begins again at its first level.
void ItemEvolvePageUi::ShowNewPiece(ForgeRecipe::Kind kind)
{
    // If enhancing is unlocked the forge starts again with 0. If it is locked, a refined piece
    // gets 1 instead, and after crafting or alchemy the window closes.
    const bool canEnhance = !IContentsLockManager::Get().IsLockedByBtnId(ButtonType::GBT_Intension);
    if (!_mainUi)
        return;
    if (canEnhance || kind == ForgeRecipe::Kind::Refine)
        _mainUi->ReInit(canEnhance ? 0 : 1);
    else
        _mainUi->Close();
}
