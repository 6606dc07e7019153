/*
 * Draws a reward or a reward group into a slot and answers touches on it. Both kinds of Setup
 * begin with Restore, so nothing of the last content shines through, and then store what is shown,
 * which ShowToolTip later reads to choose a popup. A reward that was turned into something else
 * also gets a second slot laid over this one; PrepareChange fills it hidden and PlayRewardChangeFx
 * reveals it. Since Restore drops the click handler as well, owners have to set theirs after each
 * Setup.
 */
#include "View/GUI/Slots/RewardEntryUiCtrl.h"

#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/GearItemDB.h"
#include "DB/ItemDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/SoulstoneDB.h"
#include "Engine/Ui/Collider.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/NameTables.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Item/RewardUtil.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Item/CostumeItemPopupUiParam.h"
#include "View/GUI/Rewards/HeroPreviewPopupUi.h"
#include "View/GUI/Rewards/RewardInfoPopUpUiCtrl.h"
#include "View/GUI/Slots/CountText.h"
#include "View/GUI/Slots/SlotPicture.h"
#include "View/Util/TextureLoader.h"

COMPONENT(ChangeItemFx)
COMPONENT(RewardEntryUiCtrl)

static const ViewSettings::Inven& Look() { return ViewSettings::Get().inven; }
static constexpr float gemsFromEdge = 6;    // they ride on the lower edge

// The overlay holds a complete slot of its own, so the new reward goes through the same Setup as
// any other.
void ChangeItemFx::Setup(const Reward& newReward) { _rewardEntryUi->Setup(newReward); }

void RewardEntryUiCtrl::OnCreated()
{
    // The sample set on the component is used only if no Setup came first, so it can't replace a
    // real reward. A sample with quantity 0 appears without a count.
    if (!_hasBeenSetUp && _sampleReward.sheetId > 0)
        Setup(_sampleReward, {.showCount = _sampleReward.quantity > 0});
}

void RewardEntryUiCtrl::OnDestroyed()
{
    _gems.Release();
    // ShowToolTip passes this same instance id, so only a popup opened by this slot is closed with
    // it.
    RewardInfoPopUpUiCtrl::CloseOf(GetObject().GetInstanceId());
}

// ---- What it shows ----

// As if it had never shown anything.
void RewardEntryUiCtrl::Restore()
{
    // This has to come before the hiding below: the list may hold effects of the last reward,
    // which would otherwise be switched on again.
    for (const Ref<Object>& hidden : std::exchange(_hiddenByChange, {}))
        QvUtil::SetActive(hidden, true);
    if (_rewardChangeFx) {
        _rewardChangeFx->SetActive(false);
        _rewardChangeFx->GetEntry()->SetCustomClickHandler({});
    }
    for (const Ref<UIWidget>& shown : std::initializer_list<Ref<UIWidget>>{_frame, _icon, _cnt, _rarityStars, _name})
        QvUtil::SetActive(shown, true);
    // Empty colours undo the tint of the last grade and the red that ShowError gives the count.
    for (const Ref<UIWidget>& painted : std::initializer_list<Ref<UIWidget>>{_frame, _cnt, _name})
        if (painted)
            painted->SetColor({});
    _gems.Release();
    _frame->SetSpriteName("Inven_Large_Boader_1");
    for (const Ref<Object>& hidden : {_rarityStarsRoot, _exclusiveGearEffect, _breakGearEffect})
        QvUtil::SetActive(hidden, false);
    for (const Ref<UIWidget>& hidden : std::initializer_list<Ref<UIWidget>>{_itemEnhanceLv, _soulStoneMark, _battleTypeSp})
        QvUtil::SetActive(hidden, false);
    changedSheetId = -1;
    _reward.reset();
    _rewardGroupDef = nullptr;
    // The overlay is kept for the next reward, so this call clears the handler of its slot too.
    SetCustomClickHandler({});
}

void RewardEntryUiCtrl::SetupEmpty()
{
    Restore();
    _frame->SetSpriteName("slot_empty");
    for (const Ref<UIWidget>& hidden : std::initializer_list<Ref<UIWidget>>{_icon, _cnt, _name})
        QvUtil::SetActive(hidden, false);
}

void RewardEntryUiCtrl::Setup(const Reward& reward, bool showCount, bool showOneCount, bool showBreakEffect)
{
    // The values are matched by position, so their order must stay that of the fields in
    // RewardLook.
    Setup(reward, {showCount, showOneCount, showBreakEffect});
}

void RewardEntryUiCtrl::Setup(const Reward& reward, const RewardLook& look)
{
    // Restore resets _reward, so the new one must be stored after it; the methods below read it
    // from there.
    Restore();
    _reward = reward;
    _hasBeenSetUp = true;

    const bool isHero = reward.type == int(RewardType::Character), isItem = RewardUtil::IsItemReward(reward);
    const ItemDef* item = isItem ? ItemDB::Get().FindDef(reward.sheetId) : nullptr;
    const CharacterDef* hero = isHero ? CharacterDB::Get().FindDef(reward.sheetId) : nullptr;
    // An item or hero without a definition stops here. changedSheetId is still -1 from Restore, so
    // PlayRewardChangeFx does nothing for such a slot.
    if (isItem && !item)
        return ShowError(Format("(RewardType={0}, Id={1})", reward.type, reward.sheetId));
    if (isHero && !hero)
        return ShowError(Format("CharId: {0}", reward.sheetId));

    ShowCount(look);
    ShowHero(hero);
    SetNameText(GameViewUtil::GetRewardName(reward));
    // Must run before the icon is loaded: the grade, which is above 0 only for large heaps of
    // currency, is part of the choice of picture.
    const int grade = PaintFrame(item, hero);
    TextureLoader::Load(*_icon, GameViewUtil::GetRewardIconResPath(reward, grade));
    SlotPicture::Fit(_icon, _frame, isHero || reward.type == int(RewardType::Soul));
    QvUtil::SetActive(_soulStoneMark, reward.type == int(RewardType::Soul));
    PrepareChange(hero);
    if (item && item->type == ItemType::Gear)
        ShowGear(*item);
    QvUtil::SetActive(_breakGearEffect, look.showBreakEffect);
}

void RewardEntryUiCtrl::Setup(const RewardGroupDef& rewardGroupDef)
{
    Restore();
    // Only the address is kept, so the definition has to outlive its use in this slot. _reward
    // stays empty, and ShowToolTip looks at the group first.
    _rewardGroupDef = &rewardGroupDef;
    _hasBeenSetUp = true;
    _cnt->SetActive(false);
    SlotPicture::Fit(_icon, _frame, false);
    SetNameText(rewardGroupDef.Name());
    Look().updateItemColor(rewardGroupDef.rarity, _frame, _name);
    if (rewardGroupDef.rarity > 0)
        _gems.Show(GetObject(), rewardGroupDef.quality, rewardGroupDef.rarity, gemsFromEdge - float(_frame->GetHeight()) / 2);
    TextureLoader::Load(*_icon, rewardGroupDef.icon);
}

void RewardEntryUiCtrl::SetNameText(std::string_view text)
{
    if (_name)
        _name->SetText(text);
}

void RewardEntryUiCtrl::ShowCount(const RewardLook& look)
{
    const bool isHero = _reward->type == int(RewardType::Character);
    const bool isAlwaysCounted = _reward->type == int(RewardType::General) || _reward->type == int(RewardType::PlayerExp);
    // One gold still shows its number, while one piece of material shows none unless show1Count is
    // set. A single hero has no number even then, but two heroes do.
    const bool hasText = isAlwaysCounted || _reward->quantity > 1 || (look.show1Count && !isHero);
    _cnt->SetActive(look.showCount && _reward->quantity > 0);
    _cnt->SetText(hasText ? CountText(_reward->quantity) : "");
}

void RewardEntryUiCtrl::ShowHero(const CharacterDef* hero)
{
    // Restore has switched the stars on, so this must also run without a hero to switch them off
    // again.
    QvUtil::SetActive(_rarityStarsRoot, hero != nullptr);
    QvUtil::SetActive(_rarityStars, hero != nullptr);
    QvUtil::SetActive(_battleTypeSp, hero != nullptr);
    if (!hero)
        return;
    // The rarity is held within the sprite table: 7 would take the picture for 5.
    _rarityStars->SetSpriteName(SpriteNames::rarityStars[std::clamp(hero->rarity, 0, 5)]);
    // The size is taken from the sprite, so this has to follow the change of name.
    _rarityStars->MakePixelPerfect();
    if (_battleTypeSp) {
        _battleTypeSp->SetSpriteName(BattleTypeS::GetBattleTypeSpriteName(hero->battle));
        _battleTypeSp->SetColor(JobTypeS::GetTypeColor(hero->job));
    }
}

// ---- Frames and colours ----

int RewardEntryUiCtrl::PaintFrame(const ItemDef* item, const CharacterDef* hero)
{
    const auto paintByBirthGrade = [&](int birthGrade) {
        _frame->SetColor(Look().GetSoulItemColor(birthGrade, false));
        if (_name)
            _name->SetColor(Look().GetSoulItemColor(birthGrade, true));
    };
    if (hero) {
        paintByBirthGrade(hero->birthGrade);
        Look().updateCharBirthGradeFrame(hero->birthGrade, _frame);
    } else if (_reward->type == int(RewardType::Soul)) {
        const SoulstoneDef* stone = SoulstoneDB::Get().FindDef(_reward->sheetId);
        // A soul takes the colour of the hero it belongs to, found through that hero's form of
        // lowest rarity. If no hero is found, birth grade 0 is used.
        const int charId = stone ? CharacterDB::CharIdToMinRarityCharId(stone->baseCharId) : -1;
        const CharacterDef* ofStone = CharacterDB::Get().FindDef(charId);
        paintByBirthGrade(ofStone ? ofStone->birthGrade : 0);
    } else if (_reward->type == int(RewardType::EntranceFee)) {
        _frame->SetColor(Look().rewardEntryEntranceFeeColor);
    } else if (item) {
        Look().updateItemColor(item->rarity, _frame, _name);
        const int count = ItemPromote::promoteDiamondCount[std::clamp(item->quality, 0, 5)];
        // Gems are for gear and costumes with a rarity above 0. Their height is counted from the
        // middle of the frame: one 100 high gives 6 - 50 = -44.
        if (item->rarity > 0 && (item->type == ItemType::Gear || item->type == ItemType::Costume))
            _gems.Show(GetObject(), count, item->rarity, gemsFromEdge - float(_frame->GetHeight()) / 2);
    } else {
        return PaintCurrency();
    }
    return 0;
}

// The larger the heap, the finer its frame.
int RewardEntryUiCtrl::PaintCurrency()
{
    using Inven = ViewSettings::Inven;
    // Pointers to members let each row name its settings while the values themselves are read anew
    // on each call. A new currency needs only a row here.
    static constexpr struct {
        RewardType type;
        int sheetId;    // -1: any
        std::vector<RangePair> Inven::*ranges;
        ViewSettings::Colors Inven::*colors;
    } kinds[] = {{RewardType::General, PredefinedItemId::Gem, &Inven::rewardEntryCrystalQuantityRanges,
                     &Inven::rewardThreeStepGradeColors},
        {RewardType::General, PredefinedItemId::Gold, &Inven::rewardEntryGoldQuantityRanges, &Inven::rewardFourStepGradeColors},
        {RewardType::General, PredefinedItemId::GuildCoin, &Inven::rewardEntryGuildCoinQuantityRanges,
            &Inven::rewardTwoStepGradeColors},
        {RewardType::General, PredefinedItemId::ArenaCoin, &Inven::rewardEntryArenaCoinQuantityRanges,
            &Inven::rewardTwoStepGradeColors},
        {RewardType::PlayerExp, -1, &Inven::rewardEntryPExpQuantityRanges, &Inven::rewardTwoStepGradeColors}};

    const auto* kind = std::ranges::find_if(kinds, [&](const auto& entry) {
        return int(entry.type) == _reward->type && (entry.sheetId == -1 || entry.sheetId == _reward->sheetId);
    });
    // A reward without a row keeps the plain frame and grade 0.
    if (kind == std::end(kinds))
        return 0;
    int grade = -1;
    const std::vector<RangePair>& ranges = Look().*kind->ranges;
    for (int i = 0; i < int(ranges.size()); i++) {
        const auto [begin, end] = ranges[size_t(i)];    // without an end when that isn't above the beginning
        // The end is exclusive and the last fitting range wins. With {1,100}, {100,500}, {500,0},
        // a quantity of 99 gives grade 0, 100 gives 1, and 700 gives 2 because the last range is
        // open.
        if (_reward->quantity >= begin && (begin >= end || _reward->quantity < end))
            grade = i;
    }
    const ViewSettings::Colors& colors = Look().*kind->colors;
    // There may be fewer colours than ranges: grade 2 with two colours takes the second. The
    // returned grade isn't cut down this way.
    if (grade >= 0 && !colors.empty())
        _frame->SetColor(colors[std::min(size_t(grade), colors.size() - 1)]);
    // A quantity outside all ranges is still -1 here. It leaves the frame unpainted and is
    // returned as 0.
    return std::max(grade, 0);
}

void RewardEntryUiCtrl::ShowGear(const ItemDef& item)
{
    const GearItemDef* gear = GearItemDB::Get().FindDef(item.id);
    // Gear bound to a character or a job gets its own frame and effect; -1 means that it isn't
    // bound.
    if (gear && gear->charIdOrJobType != -1) {
        _frame->SetSpriteName("Inven_Compose_Boader_1");
        QvUtil::SetActive(_exclusiveGearEffect, true);
    }
    if (!_itemEnhanceLv)
        return;
    _itemEnhanceLv->SetActive(_reward->lv != 0);
    // With evoleRequireLv at 10, level 9 reads "+9" and level 10 reads "Max". At level 0 the label
    // is hidden.
    _itemEnhanceLv->SetText(_reward->lv < item.evoleRequireLv ? Format("+{0}", _reward->lv) : "Max");
}

// ---- What it was turned into ----

void RewardEntryUiCtrl::PrepareChange(const CharacterDef* hero)
{
    // A hero with a changeQuantity became that many of his soulstones, whose id comes from the
    // database; otherwise the reward names the new item itself. A hero without a soulstone gives
    // no valid id, and so no overlay.
    if (hero && _reward->changeQuantity > 0)
        changedSheetId = SoulstoneDB::Get().FindDefIdByCharId(hero->id);
    else if (_reward->changeSheetId > 0)
        changedSheetId = _reward->changeSheetId;
    if (changedSheetId <= 0)
        return;
    // The overlay is made once, on the first reward that needs it, and then filled again for later
    // ones.
    if (!_rewardChangeFx) {
        const Ref<Object> made = QvUtil::InstantiatePrefab("GUI/Slots/ChangeItemFx", Ref<Object>(GetObject()), true);
        _rewardChangeFx = made->Get<ChangeItemFx>();
        const Ref<RewardEntryUiCtrl> entry = _rewardChangeFx->GetEntry();
        const Ref<UIWidget> own = entry->_frame;
        // The overlay is stretched to the width of this slot: 120 over a frame of 80 gives 1.5.
        // Its count and soulstone mark get 1 / 1.5, which cancels the stretch. An unknown width
        // leaves the scale at 1.
        const float scale = own && own->GetWidth() > 0 ? float(_frame->GetWidth()) / float(own->GetWidth()) : 1;
        made->SetLocalScale({scale, scale, 1});
        for (const Ref<UIWidget>& small : std::initializer_list<Ref<UIWidget>>{entry->_cnt, entry->_soulStoneMark})
            if (small)    // as large as in any other slot
                small->GetObject().SetLocalScale({1 / scale, 1 / scale, 1});
    }
    const bool isSoul = hero && _reward->changeQuantity > 0;
    // Filled now but kept hidden until PlayRewardChangeFx, which also takes the new name from this
    // entry.
    _rewardChangeFx->Setup(Reward(isSoul ? RewardType::Soul : RewardType::Material, _reward->changeQuantity, changedSheetId));
    _rewardChangeFx->SetActive(false);
}

void RewardEntryUiCtrl::PlayRewardChangeFx()
{
    if (changedSheetId <= 0 || !_rewardChangeFx)
        return;
    SetNameText(GameViewUtil::GetRewardName(*_rewardChangeFx->GetEntry()->_reward));
    for (Object* child : GetObject().GetChildren()) {
        const bool isName = _name && child == &_name->GetObject();
        // Children that are already off are skipped, so Restore won't switch on something that was
        // hidden for another reason. It also means that a second call adds nothing to the list
        // twice. The name stays because it now tells the new reward.
        if (isName || child == &_rewardChangeFx->GetObject() || !child->IsActiveSelf())
            continue;
        child->SetActive(false);
        _hiddenByChange.emplace_back(child);
    }
    _rewardChangeFx->SetActive(true);
}

// ---- Failures ----

void RewardEntryUiCtrl::ShowError(const std::string& text)
{
    SetNameText("");
    _cnt->SetColor(Color::Rgb(0xe2605a));
    _cnt->SetText(text);
    _icon->SetActive(false);
    _rarityStars->SetActive(false);
    // Without a GuiManager the message box is left out and the slot alone shows the error.
    if (GuiManager::Instance)
        GuiManager::Get().ShowExceptionMsgBox(LogType::Exception, "RewardEntry - Invalid Reward: " + text, "");
}

// ---- Touches ----

void RewardEntryUiCtrl::SetCustomClickHandler(ClickHandler handler)
{
    _customClickHandler = std::move(handler);
    // The overlay lies over this slot, so its own slot has to answer with the same handler.
    if (_rewardChangeFx)
        _rewardChangeFx->GetEntry()->SetCustomClickHandler(_customClickHandler);
}

void RewardEntryUiCtrl::OnClickToolTip()
{
    if (const ClickHandler handler = _customClickHandler)    // a copy: it may set the slot up anew
        handler();
    else
        ShowToolTip();
}

void RewardEntryUiCtrl::ShowToolTip()
{
    const int callerId = GetObject().GetInstanceId();
    const auto showHeroOf = [](int soulstoneId) {
        if (const SoulstoneDef* stone = SoulstoneDB::Get().FindDef(soulstoneId))
            HeroPreviewPopupUi::Show(CharacterDB::CharIdToMinRarityCharId(stone->baseCharId));
    };
    // A group that has a soulstone previews the hero of that stone; other groups list their
    // contents in the info popup.
    if (_rewardGroupDef)
        return _rewardGroupDef->soulstoneId >= 1 ? showHeroOf(_rewardGroupDef->soulstoneId)
                                                 : RewardInfoPopUpUiCtrl::Show(*_rewardGroupDef, callerId);
    if (!_reward)
        return;
    const bool isCostume = _reward->type == int(RewardType::Costume);
    // A costume without a definition falls through to the info popup at the end, as does a hero
    // without a soulstone.
    if (const CostumeItemDef* costume = isCostume ? CostumeItemDB::Get().FindDef(_reward->sheetId) : nullptr)
        GuiManager::Get().ShowPopup(CostumeItemPopupUiParam{.costumeItemDef = costume, .usage = ItemPopupUsage::ForJustView});
    else if (_reward->type == int(RewardType::Soul))
        showHeroOf(_reward->sheetId);
    else if (_reward->type == int(RewardType::Character) && SoulstoneDB::Get().FindDefIdByCharId(_reward->sheetId) != -1)
        HeroPreviewPopupUi::Show(_reward->sheetId);
    else
        RewardInfoPopUpUiCtrl::Show(*_reward, callerId);
}

void RewardEntryUiCtrl::EnableTouch(bool enabled)
{
    // A slot without a collider is left as it is.
    if (const Ref<Collider> collider = GetObject().FindDown<Collider>(true))
        collider->SetEnabled(enabled);
}
