/*
 * Draws one item slot from an owned item, an item definition or an NPC, and attaches touch
 * handlers to it. Owned items pass through UpdateOwned() and definitions through UpdateDef(), and
 * both hand icon, name, frames, gems and marks to UpdateCommon(); the collection view calls that
 * directly. Level, count and sockets are left alone by UpdateCommon() and set around it. The gems
 * are borrowed from a shared pool and returned when the slot is cleared or destroyed.
 */
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

#include "DB/CharacterDB.h"
#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/SetItemDB.h"
#include "DB/SoulstoneDB.h"
#include "Engine/Ui/Collider.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Files/ResourcesPath.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Controls/UIListViewOld.h"
#include "View/GUI/Slots/CountText.h"
#include "View/GUI/Slots/SlotPicture.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/TextureLoader.h"

COMPONENT(ItemEntryUiCtrl)
COMPONENT(ScrapThumbUiCtrl)

static constexpr std::string_view measuringName = "테스트테스트테스트";

static void SetText(const Ref<UILabel>& label, std::string_view text)
{
    if (label)
        label->SetText(text);
}

void ItemEntryUiCtrl::OnDestroyed()
{
    UiCtrl::OnDestroyed();
    // The gems are children of this slot but belong to the pool, so they are handed back here.
    _gems.Release();
}

// ---- What all items have ----

void ItemEntryUiCtrl::LoadIcon(const ItemDef& itemDef)
{
    const bool isSoulstone = itemDef.type == ItemType::Soulstone;
    TextureLoader::Load(*_icon, (isSoulstone ? ResourcesPath::portraitRootDir : ResourcesPath::itemIconRootDir) + itemDef.icon);
    SlotPicture::Fit(_icon, _smallFrame, isSoulstone);
}

void ItemEntryUiCtrl::UpdateCommon(const ItemDef& itemDef, const State& state)
{
    LoadIcon(itemDef);
    SetText(_name, itemDef.Name());
    PaintFrames(itemDef, state.useBigFrame);
    if (!diaOff.GetValue())
        UpdateGems(itemDef);
    // _selected remembers the last state, so the selection object is touched only on a change.
    if (std::exchange(_selected, state.selected) != state.selected)
        _selection->SetActive(state.selected);
    QvUtil::SetActive(_dimmer, !state.enabled);
    QvUtil::SetActive(_redMark, state.redMark);
    const GearItemDef* gear = itemDef.type == ItemType::Gear ? GearItemDB::Get().FindDef(itemDef.id) : nullptr;
    QvUtil::SetActive(_setLb, gear && gear->setId != -1);
}

void ItemEntryUiCtrl::PaintFrames(const ItemDef& itemDef, bool useBigFrame)
{
    const GearItemDef* gear = itemDef.type == ItemType::Gear ? GearItemDB::Get().FindDef(itemDef.id) : nullptr;
    // -1 stands for gear that is bound to no hero or job; anything else takes the exclusive
    // frames.
    const bool isExclusive = gear && gear->charIdOrJobType != -1;
    QvUtil::SetActive(_exclusiveGearEffect, isExclusive);
    if (_bigFrame) {
        _bigFrame->SetActive(useBigFrame);
        _bigFrame->SetSpriteName(isExclusive ? ResourcesPath::BigFrameExclusiveGear : ResourcesPath::BigFrame);
    }
    if (_smallFrame) {
        _smallFrame->SetActive(!useBigFrame);
        _smallFrame->SetSpriteName(isExclusive ? ResourcesPath::SmallFrameExclusiveGear : ResourcesPath::SmallFrame);
    }

    const ViewSettings::Inven& look = ViewSettings::Get().inven;
    // Only the frame in use gets a colour, since the other one was just hidden. Either may be
    // absent from a slot.
    const Ref<UISprite>& frame = useBigFrame ? _bigFrame : _smallFrame;
    if (itemDef.type != ItemType::Soulstone)
        return look.updateItemColor(itemDef.rarity, frame, _name);
    // A soulstone takes its colour from the birth grade of the hero behind its baseCharId; if no
    // hero is found, grade 0 is used.
    const SoulstoneDef* stone = SoulstoneDB::Get().FindDef(itemDef.id);
    const int charId = stone ? CharacterDB::CharIdToMinRarityCharId(stone->baseCharId) : -1;
    const CharacterDef* hero = CharacterDB::Get().FindDef(charId);
    const int birthGrade = hero ? hero->birthGrade : 0;
    if (frame)
        frame->SetColor(look.GetSoulItemColor(birthGrade, false));
    if (_name)
        _name->SetColor(look.GetSoulItemColor(birthGrade, true));
}

void ItemEntryUiCtrl::UpdateGems(const ItemDef& itemDef)
{
    const bool hasGems = itemDef.type == ItemType::Gear || itemDef.type == ItemType::Costume;
    // Other types get a count of 0, which makes Show() return gems left from an earlier item. The
    // clamp keeps the quality between 0 and 5.
    const int count = hasGems ? ItemPromote::promoteDiamondCount[std::clamp(itemDef.quality, 0, 5)] : 0;
    _gems.Show(GetObject(), count, itemDef.rarity, _diaPivot->GetLocalPosition().y);
}

void ItemEntryUiCtrl::SetLevelText(int lv, int maxLv)
{
    // With a maximum of 5, level 0 shows nothing, 3 shows "+3" and 5 or more shows "Max".
    SetText(_enhanceLv, lv == 0 ? "" : lv < maxLv ? Format("+{0}", lv) : "Max");
}

// ---- Owned items ----

static bool HasRedMark(const IItem& item, const ItemEntryLook& look)
{
    // An expired battlePlayer is taken to mean that the item is no arena player's, so the item
    // manager's flags apply to it.
    return look.redMark && !ItemEntryUiCtrl::redmarkOff.GetValue() && item.battlePlayer.expired()
        && (IItemManager::Get().HasItemAttentionFlags(item.itemNo, AttentionFlags::RedMarkMask) || ItemUtil::HasForgeWork(item));
}

void ItemEntryUiCtrl::UpdateWith(IItem& item, const ItemEntryLook& look)
{
    // With etcOff on, only the name is written, as a fixed text, and everything else keeps its
    // state.
    if (etcOff.GetValue())
        return SetText(_name, measuringName);
    UpdateOwned(item, look, HasRedMark(item, look));
    SetLevelText(item.lv, ItemDB::Get().GetDef(item.itemId).evoleRequireLv);
    ShowSockets(item, nullptr);
    QvUtil::SetActive(_newObj, look.newMark);
}

void ItemEntryUiCtrl::UpdateWith(IItem& item, const Items& itemList, const ItemEntryLook& look)
{
    if (etcOff.GetValue())
        return SetText(_name, measuringName);
    constexpr int maxLv = 5;
    UpdateOwned(item, look, HasRedMark(item, look));
    SetLevelText(item.lv, maxLv);
    // An empty list counts as none, so the jewels are then looked up as in the overload without a
    // list.
    ShowSockets(item, itemList.empty() ? nullptr : &itemList);
}

void ItemEntryUiCtrl::UpdateOwned(IItem& item, const ItemEntryLook& look, bool showRedMark)
{
    const ItemDef& def = ItemDB::Get().GetDef(item.itemId);
    UpdateCommon(def, {.selected = look.selected, .redMark = showRedMark, .useBigFrame = look.useBigFrame});
    const bool isCountable = def.type != ItemType::Gear && def.type != ItemType::Jewel && def.type != ItemType::Costume;
    QvUtil::SetActive(_stackCnt, isCountable);
    // A forceCnt of -1 means the real stack; any other value, 0 too, replaces it.
    SetText(_stackCnt, CountText(look.forceCnt == -1 ? item.stack : look.forceCnt));
    QvUtil::SetActive(_soulStoneMark, def.type == ItemType::Soulstone);
}

static std::shared_ptr<Item> FindJewel(IItem& item, size_t socket, const ItemEntryUiCtrl::Items* itemList)
{
    const int64_t itemNo = socket < item.jewelIds.size() ? item.jewelIds[socket] : 0;
    if (itemNo == 0)
        return nullptr;
    // A given list is the only source: a jewel missing from it counts as not there, with no look
    // at the owner.
    if (itemList) {
        const auto found = std::ranges::find(*itemList, itemNo, &Item::itemNo);
        return found == itemList->end() ? nullptr : *found;
    }
    // Jewels of an arena player's item are searched among that player's items, the others in the
    // item manager.
    const std::shared_ptr<ArenaBattlePlayer> owner = item.battlePlayer.lock();
    return owner ? owner->FindItem(itemNo) : IItemManager::Get().FindItem(itemNo);
}

void ItemEntryUiCtrl::ShowSockets(IItem& item, const Items* itemList)
{
    HideSockets();
    // The shortest of the three bounds the loop: an item with 4 holes in a slot with 3 sprites of
    // each kind shows 3.
    for (size_t i = 0; i < std::min({item.holes.size(), _slots.size(), _slotholes.size()}); i++) {
        const auto type = ItemOptType(item.holes[i]);
        if (!UiUtil::IsJewelSlot(type))
            continue;
        const Color color = UiUtil::GetJewelSlotSpriteColor(type);
        _slotholes[i]->SetActive(true);
        _slotholes[i]->SetColor(color);
        _slots[i]->SetActive(bool(FindJewel(item, i, itemList)));
        _slots[i]->SetColor(color);
    }
}

void ItemEntryUiCtrl::HideSockets()
{
    for (const auto* sprites : {&_slots, &_slotholes})
        for (const Ref<UISprite>& sprite : *sprites)
            sprite->SetActive(false);
}

// ---- Definitions. What only owned items have is hidden. ----

void ItemEntryUiCtrl::UpdateWith(const ItemDef& itemDef, const ItemEntryLook& look)
{
    if (etcOff.GetValue()) {
        // Definitions still get their icon under etcOff, unlike owned items.
        LoadIcon(itemDef);
        return SetText(_name, measuringName);
    }
    UpdateDef(itemDef, look);
}

void ItemEntryUiCtrl::UpdateDef(const ItemDef& itemDef, const ItemEntryLook& look)
{
    HideSockets();
    UpdateCommon(itemDef, {.selected = look.selected, .redMark = look.redMark, .useBigFrame = look.useBigFrame});
    // A slot that showed an owned item before may still have its count, level and new mark, so
    // they are reset here.
    QvUtil::SetActive(_stackCnt, false);
    SetText(_enhanceLv, "");
    QvUtil::SetActive(_soulStoneMark, itemDef.type == ItemType::Soulstone);
    QvUtil::SetActive(_newObj, false);
}

void ItemEntryUiCtrl::UpdateBySetName(const ItemDef& itemDef, const ItemEntryLook& look)
{
    UpdateDef(itemDef, look);
    const GearItemDef* gear = itemDef.type == ItemType::Gear ? GearItemDB::Get().FindDef(itemDef.id) : nullptr;
    const SetItemDef* set = gear ? SetItemDB::Get().FindDef(gear->setId) : nullptr;
    // Without a set, the name and colour that UpdateDef() wrote stay. With one they are
    // overwritten, so this has to come after it.
    if (!set || !_name)
        return;
    _name->SetText(Tr(set->localizeId));
    _name->SetColor({0, 1, 0, 1});
}

void ItemEntryUiCtrl::UpdateWithDefAndLv(const ItemDef& itemDef, int enhanceLv)
{
    UpdateDef(itemDef, {});
    SetText(_enhanceLv, enhanceLv == 0 ? "" : Format("+{0}", enhanceLv));
}

void ItemEntryUiCtrl::UpdateWithDefAndCnt(const ItemDef& itemDef, int cnt, bool redMark)
{
    UpdateDef(itemDef, {.redMark = redMark});
    // UpdateDef() has just hidden the count, so it is switched on afterwards.
    QvUtil::SetActive(_stackCnt, true);
    SetText(_stackCnt, std::to_string(cnt));
}

void ItemEntryUiCtrl::UpdateWithCollection(int itemId, bool selected, bool enabled)
{
    HideSockets();
    // This is the one call that sets enabled and so decides on the dimmer; the others leave
    // State's default.
    UpdateCommon(ItemDB::Get().GetDef(itemId), {.selected = selected, .enabled = enabled});
}

void ItemEntryUiCtrl::UpdateWithNpc(const CharacterDef& npcDef)
{
    // An NPC has no item definition for UpdateCommon(), so ClearUI() takes away the gems, sockets
    // and frame colours of the last item.
    ClearUI();
    TextureLoader::Load(*_icon, ResourcesPath::portraitRootDir + npcDef.portrait);
    SlotPicture::Fit(_icon, _smallFrame, true);
}

void ItemEntryUiCtrl::UpdateWithNpc(const CharacterDef& npcDef, int level)
{
    UpdateWithNpc(npcDef);
    SetText(_name, npcDef.Name());
    SetText(_enhanceLv, Format("Lv.{0}", level));
}

void ItemEntryUiCtrl::ClearUI()
{
    for (const auto& [frame, sprite] :
        {std::pair{_smallFrame, ResourcesPath::SmallFrame}, std::pair{_bigFrame, ResourcesPath::BigFrame}})
        if (frame) {
            frame->SetSpriteName(sprite);
            frame->SetColor({});
        }
    QvUtil::SetActive(_exclusiveGearEffect, false);
    _icon->SetTexture(TextureRef());
    SlotPicture::Fit(_icon, _smallFrame, false);
    for (const Ref<UILabel>& label : {_name, _enhanceLv, _stackCnt})
        SetText(label, "");
    if (_rarityStars)
        _rarityStars->SetSpriteName("");
    QvUtil::SetActive(_redMark, false);
    QvUtil::SetActive(_setLb, false);
    HideSockets();
    _gems.Release();
}

// ---- Touches ----

void ItemEntryUiCtrl::SetClickHandler(CallbackType cb) { GetObject().GetOrAdd<UIListEntryOld>().onClick = std::move(cb); }

// The handler lives in a list entry component on the same object, added at first need; a later
// call replaces it.
void ItemEntryUiCtrl::OnLongTouch(CallbackType cb) { GetObject().GetOrAdd<UIListEntryOld>().onLongTouch = std::move(cb); }

void ItemEntryUiCtrl::EnableTouch(bool enabled)
{
    if (const Ref<Collider> collider = GetObject().FindDown<Collider>(true))
        collider->SetEnabled(enabled);
}

void ScrapThumbUiCtrl::Init(std::string_view iconPath, std::string_view text1, std::string_view text2)
{
    TextureLoader::Load(*_icon, iconPath);
    _text1->SetText(text1);
    _text2->SetText(text2);
}
