/*
 * Explains a reward or a reward group in a small popup. The static Show methods first ask the
 * re-open check, then close the popup that is open; soulstones and heroes that have one go on to
 * the hero preview, the rest to Open and Setup. Setup fills the rows by the reward's type and ends
 * with FitHeight, which measures what has been made visible and so has to come last. The caller's
 * id and the re-open check are static, so they outlast a single popup.
 */
#include "View/GUI/Rewards/RewardInfoPopUpUiCtrl.h"

#include "DB/CharacterDB.h"
#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/JewelItemDB.h"
#include "DB/NpcDB.h"
#include "DB/RewardGroupDB.h"
#include "DB/SkillDB.h"
#include "DB/SoulstoneDB.h"
#include "Engine/Ui/UIPanel.h"
#include "Framework/Files/ResourcesPath.h"
#include "Logic/Battle/BattleNames.h"
#include "Logic/Common/DisplayNames.h"
#include "Logic/Common/ItemOptNames.h"
#include "Logic/Common/RewardNames.h"
#include "Logic/Common/SkillEffectTextFormatter.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Item/ItemUtil.h"
#include "Logic/Item/RewardUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Rewards/HeroPreviewPopupUi.h"
#include "View/GUI/Rewards/RewardTooltipCtrl.h"
#include "View/GUI/Slots/SkillEntryUi.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/TextureLoader.h"

COMPONENT(RewardInfoPopUpUiCtrl)

// ---- Opening and closing ----

RewardInfoPopUpUiCtrl* RewardInfoPopUpUiCtrl::Open(int callerId)
{
    GuiManager::Get().ShowPopup(UiId::RewardInfoPopUpUiCtrl);
    _callerId = callerId;
    // OnInit sets it when the popup opens. It may be null, so both Show methods test the result.
    return Instance.Get();
}

void RewardInfoPopUpUiCtrl::Show(const Reward& reward, int callerId)
{
    if (CheckFastReOpen(callerId))
        return;
    // Done before the branches below, so this popup does not stay open behind the hero preview.
    if (Instance)
        Instance->Close();
    // The sheet id is looked up among the soulstones only for this type, since other types use it
    // for ids of their own tables.
    const SoulstoneDef* stone = reward.type == int(RewardType::Soul) ? SoulstoneDB::Get().FindDef(reward.sheetId) : nullptr;
    if (stone)
        return HeroPreviewPopupUi::Show(CharacterDB::CharIdToMinRarityCharId(stone->baseCharId));
    // -1 means that the character has no soulstone; it is then explained in this popup by
    // ShowHero.
    if (reward.type == int(RewardType::Character) && SoulstoneDB::Get().FindDefIdByCharId(reward.sheetId) != -1)
        return HeroPreviewPopupUi::Show(reward.sheetId);
    if (RewardInfoPopUpUiCtrl* popup = Open(callerId))
        popup->Setup(reward);
}

void RewardInfoPopUpUiCtrl::Show(const RewardGroupDef& rewardGroupDef, int callerId)
{
    if (CheckFastReOpen(callerId))
        return;
    if (Instance)
        Instance->Close();
    if (RewardInfoPopUpUiCtrl* popup = Open(callerId))
        popup->Setup(rewardGroupDef);
}

void RewardInfoPopUpUiCtrl::CloseAll()
{
    if (Instance)
        Instance->Close();
    if (SkillInfoPopUpUiCtrl::Instance)
        SkillInfoPopUpUiCtrl::Instance->Close();
}

void RewardInfoPopUpUiCtrl::CloseOf(int callerId)
{
    // _callerId is the last opener, so a slot that goes away leaves a popup alone that another
    // slot has opened since.
    if (GuiManager::Instance && Instance && _callerId == callerId)    // at the game's end the screens may be gone first
        CloseAll();
}

void RewardInfoPopUpUiCtrl::OnInit()
{
    Instance = this;
    if (_rewardDisplay)
        _rewardDisplay->EnableTouch(false);
    for (int i = 0; i < int(_skillBtn.size()); i++) {
        _skillBtn[size_t(i)]->_btId = Format("Icon;{0}", i);
        // Each handler keeps its own copy of the index, which ShowSkills uses for button, icon and
        // skill id alike.
        _skillBtn[size_t(i)]->SetClickHandler([this, i] { OnClickBt(i); });
    }
    Reset();
    // Follows Reset, and needs the click handlers no less than a real reward does.
    if (_isSample)
        Setup(Reward(RewardType::Gear, 1, GearItemDB::Get().GetAllDefs().front()->id));
}

void RewardInfoPopUpUiCtrl::OnClose()
{
    _fastReOpen.OnClosed();
    Instance = nullptr;
}

EscapeKey RewardInfoPopUpUiCtrl::OnEscapeKey()
{
    Close();
    return EscapeKey::Taken;
}

// ---- Filling ----

void RewardInfoPopUpUiCtrl::Line::Show(std::string_view text) const
{
    // The row is the caption's parent, so it is switched as a whole.
    GetRow().SetActive(true);
    value->SetText(text);
}

void RewardInfoPopUpUiCtrl::Reset()
{
    // Hides what only some rewards use; the methods that fill the popup turn on what they need.
    // The name stays, as they set it themselves.
    _closeBt->SetActive(false);
    for (const Line& line : Lines())
        line.GetRow().SetActive(false);
    // ShowBirthGrade colours this label, and an item shown afterwards must not keep that colour.
    _level1->SetColor({});
    _desc->SetActive(false);
    _skillList->SetActive(false);
    for (const Ref<UITexture>& icon : _skill_icon)
        icon->SetActive(false);
}

const std::string& RewardInfoPopUpUiCtrl::GetStringRarity2Grade(int rarity) { return ItemRarityNames::GetTypeString(rarity); }

void RewardInfoPopUpUiCtrl::ShowDesc(std::string_view desc)
{
    _desc->SetActive(true);
    _desc->SetText(desc);
}

void RewardInfoPopUpUiCtrl::ShowText(std::string_view name, std::string_view desc)
{
    Reset();
    _name->SetText(name);
    ShowDesc(desc);
}

void RewardInfoPopUpUiCtrl::Setup(const RewardGroupDef& rewardGroupDef)
{
    if (_rewardDisplay)
        _rewardDisplay->Setup(rewardGroupDef);
    ShowText(rewardGroupDef.Name(), rewardGroupDef.Desc());
    FitHeight();
}

void RewardInfoPopUpUiCtrl::Setup(const Reward& reward)
{
    if (_rewardDisplay)
        _rewardDisplay->Setup(reward, {.showCount = false});
    Reset();
    const auto type = RewardType(reward.type);
    if (type == RewardType::Soul) {
        if (const SoulstoneDef* stone = SoulstoneDB::Get().FindDef(reward.sheetId))
            ShowSoulstone(*stone);
    } else if (type == RewardType::Character) {
        if (const CharacterDef* hero = CharacterDB::Get().FindDef(reward.sheetId))
            ShowHero(*hero);
    } else if (RewardUtil::IsItemReward(reward)) {
        // Gear and costumes get rows for class and option; other items have only a quantity and a
        // rarity.
        if (const ItemDef* item = ItemDB::Get().FindDef(reward.sheetId))
            type == RewardType::Gear || type == RewardType::Costume ? ShowGear(*item) : ShowItem(*item);
    } else {
        ShowText(GameViewUtil::GetRewardName(reward), GameViewUtil::GetRewardDescString(reward));
    }
    FitHeight();
}

// The description follows the rows that there are, and the frame ends below it, in the middle of the screen.
void RewardInfoPopUpUiCtrl::FitHeight()
{
    constexpr float head = 140, rowHeight = 27, cardPad = 10, gap = 14, pad = 24;
    // Measured against the popup's own object, so moving the popup at the end does not alter the
    // result. Y grows upwards: y starts below the head and falls with each block.
    const UIBounds box = UIBounds::Of(*_frame, &GetObject());
    const float left = box.min.x, width = box.GetSize().x, top = box.max.y;
    const auto rows = std::ranges::count_if(Lines(), [](const Line& line) { return line.GetRow().IsActiveSelf(); });
    float y = top - head;
    _card->SetActive(rows > 0);
    if (rows > 0) {
        // Three rows make 3 * 27 + 20 = 101. With the top at 300, y is 160, the card reaches from
        // 59 to 160, and y goes on at 45.
        const float height = float(rows) * rowHeight + 2 * cardPad;
        _card->SetRect(left + pad, y - height, width - 2 * pad, height);
        y -= height + gap;
    }
    // An empty description takes no room, even if its label is on.
    if (_desc->GetObject().IsActiveSelf() && !_desc->GetText().empty()) {
        const float height = std::ceil(_desc->GetPrintedSize().y);
        _desc->SetRect(left + pad, y - height, float(_desc->GetWidth()), height);
        y -= height + gap;
    }
    // The last block has already taken a gap below itself; it is given back and replaced by the
    // margin. In the example without a description that is 45 + 14 - 24 = 35, so the frame is 265
    // high.
    const float bottom = y + gap - pad;
    _frame->SetRect(left, bottom, width, top - bottom);
    // The middle of the frame goes to 0: with the edges at 300 and 35 the popup moves by -167.5.
    GetObject().SetLocalPosition({0, -(top + bottom) / 2, 0});
}

void RewardInfoPopUpUiCtrl::ShowItem(const ItemDef& item)
{
    // Has to come before the rows, because ShowText calls Reset, which would hide them again.
    ShowText(item.Name(), item.Desc());
    Have().Show(I18N::Number(IItemManager::Get().GetItemQuantity(item.id)));
    Level().Show(GetStringRarity2Grade(item.rarity));
}

void RewardInfoPopUpUiCtrl::ShowGear(const ItemDef& item)
{
    _name->SetText(item.Name());
    const IItemManager::Items owned = IItemManager::Get().GetItems(item.type);
    // Counts the entries with this id, one for each copy, where ShowItem asks for a quantity.
    Have().Show(I18N::Number(std::ranges::count(owned, item.id, &Item::itemId)));
    Level().Show(GetStringRarity2Grade(item.rarity));
    Class().Show(BattleTypeS::GetTypeString(item.battleMask));
    const std::string option = item.mainOptType == ItemOptType::None ? "" : ItemOptTypeS::GetNameAlone(item.mainOptType);
    // The row is shown even without an option, with a dash in place of the name.
    Option().Show(option.empty() ? "-" : option);
    // A costume gets no description, and gear gets one only if its skill id is 1 or more.
    const GearItemDef* gear = item.type == ItemType::Gear ? GearItemDB::Get().FindDef(item.id) : nullptr;
    if (gear && gear->GetSkillAttrib().id >= 1)
        ShowDesc(SkillEffectTextFormatter::DoFormatSkillModEffectForItem(item));
}

void RewardInfoPopUpUiCtrl::ShowBirthGrade(int birthGrade)
{
    // 1 and 2 have texts of their own; every other grade takes the third.
    Level().Show(Tr(birthGrade == 1 ? "일반" : birthGrade == 2 ? "고급" : "영웅"));
    _level1->SetColor(UiUtil::GetBirthGradeColor(birthGrade));
}

void RewardInfoPopUpUiCtrl::ShowSoulstone(const SoulstoneDef& stone)
{
    const std::shared_ptr<ICharacter> owned = ICharacterManager::Get().FindCharacterRegardlessRarity(stone.baseCharId);
    // An owned hero is taken at its present rarity, so the count below is for its next evolution.
    // One that is not owned is taken at the lowest rarity, with the count for summoning.
    const CharacterDef& hero =
        CharacterDB::Get().GetDef(owned ? owned->charId : CharacterDB::CharIdToMinRarityCharId(stone.baseCharId));
    const int needed =
        owned ? CharacterUtil::GetSoulStoneCountForEvolution(hero) : CharacterUtil::GetSummonableNeedSoulStoneCount(hero);
    _name->SetText(stone.Name() + Tr("조각"));
    const int held = ItemUtil::GetSoulItemCnt(stone.baseCharId);
    // At rarity 5 the held and needed counts give way to the MAX text.
    Have().Show(hero.rarity == 5 ? Tr("MAX") : Format("{0} / {1}", held, needed));
    ShowBirthGrade(hero.birthGrade);
    Class().Show(BattleTypeS::GetTypeString(hero.battle));
    ShowDesc(stone.Desc());
}

void RewardInfoPopUpUiCtrl::ShowHero(const CharacterDef& hero)
{
    _closeBt->SetActive(true);
    _name->SetText(hero.Name());
    // Other kinds of characters get no count, and their row stays hidden from Reset.
    if (hero.charType == CharacterType::PC) {
        // The id includes the rarity, so the same hero owned at another rarity is not counted
        // here.
        const auto isSame = [&](ICharacter& owned) { return owned.charId == hero.id; };
        Have().Show(I18N::Number(ICharacterManager::Get().GetCharacterList(isSame).size()));
    }
    ShowBirthGrade(hero.birthGrade);
    Class().Show(BattleTypeS::GetTypeString(hero.battle));
    // Ids that the NPC table knows keep their own skills. Others show those of their highest
    // rarity, or their own if no such definition is found.
    const CharacterDef* best = NpcDB::Get().FindDef(hero.id) ? nullptr : CharacterUtil::GetMaxRarityCharDef(hero.id);
    ShowSkills(best ? *best : hero);
}

void RewardInfoPopUpUiCtrl::ShowSkills(const CharacterDef& hero)
{
    _skillList->SetActive(true);
    _skillIds = hero.skillIds;
    _skillIds.insert(_skillIds.end(), hero.exSkillIds.begin(), hero.exSkillIds.end());
    // The extra skills stand at the end, so they are cut first: 5 skills and 2 extra ones with 6
    // icons lose the last extra one.
    _skillIds.resize(std::min(_skillIds.size(), _skill_icon.size()));
    for (size_t i = 0; i < _skillBtn.size(); i++)
        _skillBtn[i]->SetActive(i < _skillIds.size());
    for (size_t i = 0; i < _skillIds.size(); i++) {
        const SkillDef* skill = SkillDB::Get().FindDef(_skillIds[i]);
        // Switched on even if the skill or its icon name is missing, so that the places still
        // match _skillIds.
        _skill_icon[i]->SetActive(true);
        if (skill && !skill->icon.empty())
            TextureLoader::Load(*_skill_icon[i], ResourcesPath::skillIconRootDir + skill->icon);
    }
}

void RewardInfoPopUpUiCtrl::OnClickBt(int index)
{
    // _skillIds is empty until a hero has been shown, so every index is refused before that.
    if (index < 0 || size_t(index) >= _skillIds.size())
        return;
    const UISmartButton& button = *_skillBtn[size_t(index)];
    if (RewardTooltipCtrl::CheckFastReOpen(button.GetObject().GetInstanceId()))
        return;
    QvDebug::Log(Format("OnClickRewardSlot :{0}", index));
    SkillInfoPopUpUiCtrl::Show(_skillIds[size_t(index)]);
    const Ref<UIPanel> panel =
        SkillInfoPopUpUiCtrl::Instance ? SkillInfoPopUpUiCtrl::Instance->GetObject().Get<UIPanel>() : nullptr;
    // Raise is given the difference in depth: with the button's panel at 10 and the skill popup at
    // 4 it is 7, which puts the skill popup at 11, just above this one.
    if (panel)
        panel->Raise(UIPanel::Find(button.GetObject())->GetDepth() + 1 - panel->GetDepth());
}
