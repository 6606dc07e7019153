/*
 * Describes one item, or, where no item is given, what its ItemDef allows. Show is the way in: it
 * switches blocks on and off by item type, fills the head, then goes on either to the stack block
 * or to options, sockets and skill. The Subject is passed down by reference and not stored, so
 * Show has to run again when the item changes. A second item adds differences to the power and the
 * options.
 */
#include "View/GUI/Item/ItemInfoUi.h"

#include "DB/CharacterDB.h"
#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/SoulstoneDB.h"
#include "Entity/ArenaBattlePlayer.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Logic/Item/ItemUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/ItemOptLabels.h"

COMPONENT(ItemInfoUi)

// ---- Lines ----

void SocketLine::Clear() const
{
    QvUtil::SetActive(line, false);
    img->SetActive(false);
    name->SetText("");
    if (value)
        value->SetText("");
}

void SocketLine::Show(ItemOptType socket, const Item* jewel) const
{
    // value is written below only for a jewel, so without this a line reused for an empty socket
    // would keep the number of the last jewel.
    Clear();
    if (!UiUtil::IsJewelSlot(socket))
        return;
    QvUtil::SetActive(line, true);
    img->SetActive(true);
    img->SetSpriteName(UiUtil::GetJewelSlotSpriteName(socket, jewel));
    img->SetColor(UiUtil::GetJewelSlotSpriteColor(socket));
    name->SetText(jewel ? ItemUtil::GetOptTypeString(*jewel, 0) : ItemOptTypeS::GetTypeString(socket));
    if (value && jewel)
        value->SetText(ItemOptUiUtil::ToString(ItemUtil::GetOptType(*jewel, 0), ItemUtil::GetOptVal(*jewel, 0)));
}

// Where nothing is compared, the values stand at the end of the line.
void ItemInfoUi::OptDesc::SetTexts(std::string_view nameText, std::string_view valueText, bool makesRoom) const
{
    constexpr float comparisonWidth = 80;
    line->SetActive(!nameText.empty());
    name->SetText(nameText);
    value->SetText(valueText);
    comp->SetText("");
    // The x is taken from comp and not from the value's own place, so repeated calls do not drift.
    // With comp at 300, a compared row puts its value at 300 - 80 = 220, any other row at 300.
    Vec3 place = value->GetObject().GetLocalPosition();
    place.x = comp->GetObject().GetLocalPosition().x - (makesRoom ? comparisonWidth : 0);
    value->GetObject().SetLocalPosition(place);
}

// ---- The whole ----

void ItemInfoUi::Show(const Subject& subject)
{
    const ItemType type = subject.def.type;
    const bool hasOptions = type == ItemType::Gear || type == ItemType::Jewel || type == ItemType::Costume;
    ShowHead(subject);
    _infosGearItem->SetActive(hasOptions);
    _rarityAndQuality->SetActive(hasOptions);
    QvUtil::SetActive(_infosStackItem, !hasOptions);
    for (const Ref<UILabel>& label : {_powerDesc.name, _powerDesc.value, _powerDesc.comp})
        label->SetActive(hasOptions && type != ItemType::Costume && subject.item);    // a costume has no power of its own
    // ShowSkill leaves the text alone for gear without a skill, and stacks never reach it, so the
    // text of the item before has to go here.
    if (_skillDesc)
        _skillDesc->SetText("");
    if (!hasOptions)
        return ShowStack(subject.def);
    ShowOptions(subject);
    ShowSockets(subject);
    ShowSkill(subject);
}

// A soulstone takes its colour from the birthGrade of the hero that its baseCharId leads to, with
// grade 0 where the stone or the hero is not found. Other types go by the rarity of the def.
static Color NameColorOf(const ItemDef& def)
{
    const ViewSettings::Inven& look = ViewSettings::Get().inven;
    if (def.type != ItemType::Soulstone)
        return EntryOrFirst(look.rarityNameColors, def.rarity);
    const SoulstoneDef* stone = SoulstoneDB::Get().FindDef(def.id);
    const CharacterDef* hero =
        stone ? CharacterDB::Get().FindDef(CharacterDB::CharIdToMinRarityCharId(stone->baseCharId)) : nullptr;
    return look.GetSoulItemColor(hero ? hero->birthGrade : 0, true);
}

void ItemInfoUi::ShowHead(const Subject& subject)
{
    const auto& [def, item, character, compareItem] = subject;
    item ? _itemEntry->UpdateWith(*item) : _itemEntry->UpdateWith(def);
    _title->SetText(def.Name());
    _title->SetColor(NameColorOf(def));

    const std::string& rarity = ItemRarityNames::GetTypeString(def.rarity);
    _rarityAndQuality->SetText(
        def.type == ItemType::Jewel || def.type == ItemType::Costume ? rarity : Format("{0} {1}", rarity, def.quality));
    _rarityAndQuality->SetColor(EntryOrFirst(ViewSettings::Get().inven.rarityNameColors, def.rarity));

    const int power = item ? ItemUtil::GetTotalPower(*item) : 0;
    // Positive when the shown item is stronger: 1200 against 1000 gives 200. The other way round
    // it is -200, while the text below still reads 200. With nothing to compare it is 0.
    const int difference = item && compareItem ? power - ItemUtil::GetTotalPower(*compareItem) : 0;
    _powerDesc.name->SetText(Tr("전투력"));
    _powerDesc.value->SetText(I18N::Number(power));
    GameViewUtil::ShowDifference(_powerDesc.comp, difference, I18N::Number(std::abs(difference)));
}

void ItemInfoUi::ShowStack(const ItemDef& def)
{
    if (!_quantity || !_desc1 || !_desc2)
        return;
    const std::shared_ptr<Item> stack = IItemManager::Get().FindStackItem(def.id);
    _quantity->SetText(I18N::Number(stack ? stack->stack : 0));
    _desc1->SetText(def.Desc2());
    _desc2->SetText(def.Desc());
}

// ---- Gear, jewels and costumes ----

void ItemInfoUi::ShowOptions(const Subject& subject)
{
    const auto& [def, item, character, compareItem] = subject;
    for (int i = 0; i < int(_opts.size()); i++) {
        const OptDesc& row = _opts[size_t(i)];
        const ItemOptType type = item ? ItemUtil::GetOptType(*item, i) : ItemUtil::GetOptType(def, i);
        // Without an item, a row that has no type can still stand for a random option, up to
        // subOptNum: with subOptNum 2, row 2 gets that text and row 3 an empty name, which hides
        // it. A real item hides such rows.
        if (type == ItemOptType::None) {
            row.SetTexts(!item && i <= def.subOptNum ? Tr("무작위_옵션") : "", "", false);
            continue;
        }
        // This has to come before the Fill calls, since it empties value and comp and would wipe
        // what they write.
        row.SetTexts(ItemOptTypeS::GetTypeString(type), "", compareItem);
        if (item) {
            GameViewUtil::FillItemOptLabelsWithItem(row.name, row.value, row.comp, *item, i, compareItem);
            continue;
        }
        GameViewUtil::FillItemOptLabelsWithItemDef(row.name, row.value, row.comp, def, i);
        if (compareItem)
            row.comp->SetText("Error");    // a range has no difference to a value
    }
}

static std::shared_ptr<Item> FindJewel(IItem& item, size_t socket)
{
    // A socket past the end of jewelIds counts as empty, just like a stored 0.
    const int64_t itemNo = socket < item.jewelIds.size() ? item.jewelIds[socket] : 0;
    if (itemNo == 0)
        return nullptr;
    const std::shared_ptr<ArenaBattlePlayer> owner = item.battlePlayer.lock();
    return owner ? owner->FindItem(itemNo) : IItemManager::Get().FindItem(itemNo);
}

void ItemInfoUi::ShowSockets(const Subject& subject)
{
    std::vector<int> sockets{int(subject.def.hole1Type), int(subject.def.hole2Type), int(subject.def.hole3Type)};
    if (subject.item)
        sockets = subject.item->holes;
    // holes can differ in length from the slots. Resizing pads with 0 or cuts, so sockets[i] is
    // valid for each slot.
    sockets.resize(_slots.size());
    // The shared_ptr from FindJewel lives only until Show returns, so Show may read the jewel but
    // must not keep the pointer.
    for (size_t i = 0; i < _slots.size(); i++)
        _slots[i].Show(ItemOptType(sockets[i]), subject.item ? FindJewel(*subject.item, i).get() : nullptr);
    QvUtil::SetActive(_socketsGo, std::ranges::any_of(sockets, [](int type) { return UiUtil::IsJewelSlot(ItemOptType(type)); }));
}

// What a jewel is, or the skill of a piece of gear. Only the hero that it is made for has that.
void ItemInfoUi::ShowSkill(const Subject& subject)
{
    if (!_skillDesc)
        return;
    const auto& colors = ViewSettings::Get().captionTextColors;
    _skillDesc->SetColor(colors.disabledExclusiveGearSkill);
    if (subject.def.type == ItemType::Jewel)
        _skillDesc->SetText(subject.def.Desc());
    const GearItemDef* gear = subject.def.type == ItemType::Gear ? GearItemDB::Get().FindDef(subject.def.id) : nullptr;
    if (!gear || gear->GetSkillAttrib().id < 1)
        return;
    const bool isWorn = subject.item && subject.item->flags != 0, isOthers = isWorn && !subject.item->battlePlayer.expired();
    const auto wearer = isWorn && !isOthers ? ICharacterManager::Get().GetCharacterEquipItem(subject.item->itemNo) : nullptr;
    // The player's own gear is judged by the hero who wears it, or by none while it is not worn;
    // worn gear of an arena player, or a mere def, by subject.character. wearer keeps the hero
    // alive while this raw pointer is in use.
    const ICharacter* hero = subject.item && !isOthers ? wearer.get() : subject.character;
    const bool isActive = hero && ItemUtil::IsExclusiveItemForChar(*gear, CharacterDB::Get().GetDef(hero->charId));
    if (isActive)
        _skillDesc->SetColor(colors.enabledExclusiveGearSkill);
    _skillDesc->SetText(subject.item
            ? SkillEffectTextFormatter::DoFormatSkillModEffectForItem(*subject.item, isActive ? hero->lv : 0)
            : SkillEffectTextFormatter::DoFormatSkillModEffectForItem(subject.def));
}
