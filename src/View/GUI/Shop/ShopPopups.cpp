/*
 * Fills two popups from their parameters: one that asks about buying goods, and one about renewing
 * a shop's goods. The first is the larger: OnInit adds a matching bonus to the reward and then
 * draws name, stock and count, followed by the goods, the price and the party. Those three parts
 * don't depend on each other, but the goods must get the reward with the bonus already added.
 */
#include "View/GUI/Shop/ShopPopups.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Entity/Home.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/RewardUtil.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/ICharacterManager.h"
#include "View/Util/ItemOptLabels.h"

#include <algorithm>

COMPONENT(ShopGreenMarkBuyPopUpUiCtrl)
COMPONENT(ShopInitPopUpUiCtrl)

// ---- Buying ----

void ShopGreenMarkBuyPopUpUiCtrl::OnTest()
{
    SetUiParam(ShopBuyPopUpUiParam{.productName = "A very long name of a product",
        .reward = Reward(RewardType::Material, 10, 310005),
        .origReward = Reward(RewardType::General, -300, 1),
        .unit = PriceUnitType::Gem,
        .pay = 240});
}

static int GetHeld(const Reward& reward)
{
    // Heroes are counted by charId, so each copy counts as one.
    if (reward.type == int(RewardType::Character))
        return int(std::ranges::count(ICharacterManager::Get().GetCharacterList(), reward.sheetId, &Character::charId));
    // Experience belongs to one hero, the target of the reward. If that hero isn't found, 0 is
    // shown.
    if (reward.type == int(RewardType::CharExp)) {
        const auto hero = ICharacterManager::Get().FindCharacter(reward.targetCharNo);
        return hero ? hero->exp : 0;
    }
    if (RewardUtil::IsEntranceFee(reward))
        return PlayerUtil::GetStamina(EntranceFeeType::Food).now;
    return PlayerUtil::GetPlayerAmount(reward);
}

static Color GetNameColor(const Reward& reward)
{
    const ViewSettings::Inven& look = ViewSettings::Get().inven;
    const CharacterDef* hero = reward.type == int(RewardType::Character) ? CharacterDB::Get().FindDef(reward.sheetId) : nullptr;
    // A hero is coloured by rarity. A character without a definition goes on to the item rules
    // below.
    if (hero)
        return EntryOrFirst(look.promoteCharNameColor, hero->rarity);
    const ItemType type = ItemDB::GetItemType(reward.sheetId);
    // Soulstones and ids that aren't items are not looked up at all and get the plain colour at
    // the end, as does an item without a definition.
    const bool hasRarity = type != ItemType::None && type != ItemType::Soulstone;
    const ItemDef* item = hasRarity ? ItemDB::Get().FindDef(reward.sheetId) : nullptr;
    return item ? EntryOrFirst(look.rarityNameColors, item->rarity) : Color::Rgb(0xf4f0e4);
}

void ShopGreenMarkBuyPopUpUiCtrl::OnInit()
{
    // A copy, because the quantity may grow below while the parameter stays unchanged.
    Reward reward = _uiParam->reward;
    const Reward& bonus = _uiParam->bonusReward;
    // Goods and bonus of the same kind are shown as one sum: 10 with a bonus of 2 reads "x 12". A
    // bonus of another kind isn't added.
    if (bonus.type == reward.type && bonus.sheetId == reward.sheetId)
        reward.quantity += bonus.quantity;
    _product->Setup(reward);
    _name->SetText(GameViewUtil::GetRewardName(reward));
    _name->SetColor(GetNameColor(reward));
    _have->SetText(Tr("보유_수량") + " " + I18N::Number(GetHeld(reward)));
    _buyCnt->SetText("x " + I18N::Number(reward.quantity));
    ShowGoods(reward);
    ShowPrice();
    ShowParty();
}

// What it is good for, then what is said about it.
static std::string Describe(const ItemDef& item)
{
    return item.Desc2().empty() ? item.Desc() : item.Desc2() + "\n" + item.Desc();
}

// Gear has options, everything else a description.
void ShopGreenMarkBuyPopUpUiCtrl::ShowGoods(const Reward& reward)
{
    const bool isWorn = reward.type == int(RewardType::Gear) || reward.type == int(RewardType::Costume);
    const bool isItem = ItemDB::GetItemType(reward.sheetId) != ItemType::None;
    const ItemDef* item = isItem ? ItemDB::Get().FindDef(reward.sheetId) : nullptr;
    // Stays null unless the reward is worn and also has an item definition. The option labels and
    // the choice of text below both hang on it.
    const ItemDef* gear = isWorn ? item : nullptr;
    const CharacterDef* hero = reward.type == int(RewardType::Character) ? CharacterDB::Get().FindDef(reward.sheetId) : nullptr;
    _infosGearItem->SetActive(gear);
    // The first case that fits wins: gear has no text, a hero or an item has its own description,
    // and the rest is described by its reward.
    _desc->SetText(gear ? "" : hero ? hero->Desc() : item ? Describe(*item) : GameViewUtil::GetRewardDescString(reward));
    // The test for gear stands in the loop's condition, so the pointer isn't followed when it is
    // null.
    for (size_t i = 0; i < _opts.size() && gear; i++)
        GameViewUtil::FillItemOptLabelsWithItemDef(_opts[i].name, _opts[i].value, {}, *gear, int(i));
}

void ShopGreenMarkBuyPopUpUiCtrl::ShowPrice()
{
    const ShopBuyPopUpUiParam& param = *_uiParam;
    const bool isMoney = param.unit == PriceUnitType::Cash;
    // The former price is stored as a negative quantity: -300 gives 300, and with 240 to pay it is
    // shown struck through. If it isn't above the new price, or the price is in money, the label
    // is hidden.
    const int before = -param.origReward.quantity;
    const bool isReduced = !isMoney && before > int(param.pay);
    _unit->SetActive(!isMoney);
    if (!isMoney)
        _unit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(param.unit));
    _pay->SetText(isMoney ? param.formattedString : I18N::Number(int(param.pay)));
    _originalPriceLb->SetActive(isReduced);
    _originalPriceLb->SetText("[s]" + I18N::Number(before) + "[/s]");
}

void ShopGreenMarkBuyPopUpUiCtrl::ShowParty()
{
    const GreenIndicatorInfo& info = _uiParam->indicatorInfo;
    _partyInfo->SetActive(info._activateGreenLight);
    for (size_t i = 0; i < _heros.size(); i++) {
        // There may be fewer party entries than portraits. A portrait without an entry, or whose
        // entry has charNo 0, is hidden.
        const GreenMarkByCharacterNo* hero = i < info._partyInfo.size() ? &info._partyInfo[i] : nullptr;
        const bool isThere = hero && hero->_charNo != 0;
        // A hero who still needs some of the goods is drawn as enabled with the number needed; one
        // who needs none stays visible but not enabled, without a number.
        const bool isWaiting = isThere && hero->_needCount > 0;
        _heros[i]->SetActive(isThere);
        // Each portrait needs a label at the same index, or `at` throws.
        haveCountLbs.at(i)->SetText(isWaiting ? I18N::Number(hero->_needCount) : "");
        // The pointer may be null here, so this test must guard the update.
        if (isThere)
            _heros[i]->UpdateWith(CharacterDB::Get().FindDef(hero->_charId),
                {.lv = hero->_charLv, .grade = hero->_charGrade, .enabled = isWaiting});
    }
}

// ---- New goods ----

void ShopInitPopUpUiCtrl::OnTest() { SetUiParam(ShopInitPopUpUiParam{.pay = 50, .initCnt = 3, .unit = PriceUnitType::Gem}); }

void ShopInitPopUpUiCtrl::OnInit()
{
    _unit->SetSpriteName(GameViewUtil::GetPriceIconSpriteName(_uiParam->unit));
    _pay->SetText(I18N::Number(_uiParam->pay));
    // Both numbers go into one translated text, initCnt before renewalsOfADay.
    _initCount->SetText(Tr("초기화_가능_횟수", _uiParam->initCnt, _uiParam->renewalsOfADay));
}
