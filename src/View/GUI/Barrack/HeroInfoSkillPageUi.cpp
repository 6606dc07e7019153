/*
 * Lists a hero's skills and lets the player raise those of an owned hero. MyInit builds the list
 * and UpdateEntry fills each row. A press on a row goes through OnPressingLvUp to LevelUp, which
 * only adds to _batch. The batch goes out later, when the player clicks elsewhere, presses escape
 * or the page is disabled. Until then the dashboard shows the pending gold. The button for the
 * maximum takes another way: it sends what its popup returns at once, without _batch.
 */
#include "View/GUI/Barrack/HeroInfoSkillPageUi.h"

#include "DB/CharacterDB.h"
#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/SkillDB.h"
#include "Engine/Ui/UIPanel.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IDashboard.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IScreens.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Barrack/HeroMainUi.h"
#include "View/GUI/Barrack/HeroPortraitPanelUi.h"
#include "View/GUI/Barrack/MaxSkillPopUpUiParam.h"
#include "View/GUI/Barrack/ShowOnce.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Slots/SkillEntryUi.h"
#include "View/GUI/Tooltip/SkillTooltipUi.h"
#include "View/GUI/Tooltip/TooltipManager.h"
#include "View/Sound/SoundManager.h"

#include <cmath>

COMPONENT(HeroInfoSkillPageUi)

static constexpr const char* ownButtons = "SkillEntryUi";

void HeroInfoSkillPageUi::OnTest()
{
    const auto hero = ICharacterManager::Get().EnsureExisting4CharsForOfflineTest(1).front();
    // Skills rise no further than the hero's level, so a level below 12 is lifted to 12.
    hero->lv = std::max(hero->lv, 12);
    Init(hero);
}

void HeroInfoSkillPageUi::Init(std::shared_ptr<ICharacter> hero)
{
    _hero = std::move(hero);
    _charId = _hero->charId;
    MyInit();
}

void HeroInfoSkillPageUi::Init(int charId)
{
    _hero = nullptr;
    _charId = charId;
    MyInit();
}

void HeroInfoSkillPageUi::MyInit()
{
    _charDef = &CharacterDB::Get().GetDef(_charId);
    const CharacterDef* const best = CharacterUtil::GetMaxRarityCharDef(_charId);
    // Without a definition of a higher rarity the hero's own one serves.
    const CharacterDef& source = best ? *best : *_charDef;
    _skillIds = source.skillIds;
    // A skill's place in this list is also its index in the hero's skillLvs and in the batch, so
    // the order, ex skills last, must not change.
    _skillIds.insert(_skillIds.end(), source.exSkillIds.begin(), source.exSkillIds.end());
    _skillUpMax->SetActive(bool(_hero));
    _skillListView->Init(int(_skillIds.size()), 0, [this](Object& entry, int index) { UpdateEntry(entry, index); });
}

void HeroInfoSkillPageUi::OnRefresh(int)
{
    const int highest = MiscDB::Get().charMaxLv0b();
    // Measured against the highest level of the game, not the hero's: a hero whose skills merely
    // wait for its own level keeps the button, and OnClickMaxLvUpBt tells the reason.
    const bool canGrow = !_hero || std::ranges::any_of(_hero->skillLvs, [highest](int lv) { return lv < highest; });
    _skillUpMax->SetClickMsgForDiabledState(canGrow ? "" : Tr("이미_최대_레벨입니다"));
    _skillUpMax->SetButtonEnabled(canGrow);
    // An owned hero whose charId no longer matches _charId needs a new skill list and definition,
    // so the page starts over instead of refreshing rows. Before the first Init neither branch
    // runs.
    if (_charDef && (!_hero || _hero->charId == _charId))
        _skillListView->Refresh();
    else if (_hero)
        Init(_hero);    // it has evolved
}

// ---- The list ----

int HeroInfoSkillPageUi::GetSkillLv(int index) const
{
    // 0 for nobody's hero and for skills beyond the hero's levels. The cast turns a negative index
    // into a huge one, so it ends up as 0, too.
    return _hero && size_t(index) < _hero->skillLvs.size() ? _hero->skillLvs[size_t(index)] : 0;
}

// It adds something that only works in some contents.
static bool IsJobBuffSkill(const SkillDef& def)
{
    return std::ranges::any_of(def.addSkill, [](int id) {
        const SkillDef* const added = SkillDB::Get().FindDef(id);
        // Ids without a definition don't count, nor do skills with no condition at all or with the
        // one that covers all contents.
        return added && added->dungeonCond != DungeonConditionFlags{} && added->dungeonCond != DungeonConditionFlags::All;
    });
}

// Null if no button of the row has the id "Icon"; both callers check for it.
static Ref<UISmartButton> FindIconButton(const Object& entry)
{
    for (const Ref<UISmartButton>& button : entry.FindAllDown<UISmartButton>(true))
        if (button->_btId == "Icon")
            return button;
    return nullptr;
}

void HeroInfoSkillPageUi::UpdateEntry(Object& entry, int index)
{
    // Set before the early return below, so that the tooltip opens for nobody's heroes as well.
    if (const Ref<UISmartButton> icon = FindIconButton(entry))
        icon->SetClickHandler([this, index] { ShowTooltip(index); });
    const int skillId = _skillIds[size_t(index)];
    const SkillDef& def = SkillDB::Get().GetDef(skillId);
    SkillEntryUi& ui = *layouts::FindPart<SkillEntryUi>(entry);
    if (!_hero)
        return ui.UpdateWithMob(def);
    // The list comes from the highest rarity but _charDef is the present one, so a skill missing
    // here is still locked.
    const bool isOwned = std::ranges::count(_charDef->skillIds, skillId) || std::ranges::count(_charDef->exSkillIds, skillId);
    const std::vector<int>& lent = _charDef->colleagueSkills;
    ui.UpdateWith(def,
        {.skillLv0 = GetSkillLv(index),
            .locked = !isOwned,
            .colleagueSkill = !lent.empty() && lent.front() == skillId,
            .jobType = IsJobBuffSkill(def) ? _charDef->job : JobType::None},
        [this, index](UISmartButton&, int, int inc) { OnPressingLvUp(index, inc); });
}

void HeroInfoSkillPageUi::ShowTooltip(int index) const
{
    // The icon is taken from the button being clicked, so this works only from within a click
    // handler.
    const Object& icon = UISmartButton::current->GetObject();
    if (!SkillTooltipUi::CheckFastReOpen(icon.GetInstanceId()))
        TooltipManager::ShowTooltip(*UIPanel::Find(GetObject()),
            {.skillDef = &SkillDB::Get().GetDef(_skillIds[size_t(index)]),
                .iconWidget = icon.FindDown<UIWidget>(true),
                .spaceWithIcon = 10,
                .skillLv = GetSkillLv(index)});
}

// ---- Raising skills ----

void HeroInfoSkillPageUi::OnPressingLvUp(int index, int levels)
{
    switch (LevelUp(index, levels)) {
    case LevelUpResult::NotEnoughMoney: return IScreens::Get().GoToGoldShop();
    case LevelUpResult::ReachedPlayerLv: return talk::Toast(Tr("스킬레벨_제한"));
    case LevelUpResult::LogicError: return;
    case LevelUpResult::Success: break;
    }
    // Reached only on success. The portrait is refreshed if HeroMainUi is there; the red marks are
    // updated in either case.
    if (HeroMainUi::Instance)
        HeroMainUi::Instance->heroPortrait->ShowPresentPower();
    ICharRedMarkManager::Get().ExecuteCommand(_hero->charId, CharRedMarkCommandType::SkillLvUp);
}

// All levels of a step or none.
HeroInfoSkillPageUi::LevelUpResult HeroInfoSkillPageUi::LevelUp(int index, int levels)
{
    const Ref<Object> entry = _skillListView->GetListEntry(index);
    // No raise may join while a batch is being sent. A row without an entry or without a level of
    // its own is turned down silently, as LogicError shows no message.
    if (GrowthBatch::IsUnderWay() || !entry || size_t(index) >= _hero->skillLvs.size())
        return LevelUpResult::LogicError;
    // The step is first cut to the hero's level: with the hero at 12, the skill at 10 and 5 levels
    // asked for, gained is 2.
    const int lv = GetSkillLv(index), gained = std::min(_hero->lv - lv, levels);
    if (gained <= 0)
        return LevelUpResult::ReachedPlayerLv;
    const std::vector<int>& prices = MiscDB::Get().skillupGolds();
    int64_t price = 0;
    // prices[i] is the cost of going from level i to i + 1, so 10 to 12 adds up prices[10] and
    // prices[11].
    for (int i = lv; i < lv + gained; i++)
        price += prices.at(size_t(i));
    // Gold of the unsent batch is taken off first: with 1000 gold, 700 of it pending, a price of
    // 400 is refused because only 300 are left.
    if (IPlayerManager::Get().GetPlayerData().gold - _batch.GetGold() < price)
        return LevelUpResult::NotEnoughMoney;
    _batch.Raise(_hero->charNo, index, gained, int(price));
    ShowPendingGold();
    UpdateEntry(*entry, index);
    ShowLevelUpEffect(*entry, gained);
    return LevelUpResult::Success;
}

void HeroInfoSkillPageUi::ShowPendingGold() const { IDashboard::Get().SetTempConsumedGold(_batch.GetGold()); }

void HeroInfoSkillPageUi::ShowLevelUpEffect(Object& entry, int levels) const
{
    const Ref<Object> text = ShowOnce(*_changedValues, GetObject());
    text->SetPosition(entry.GetPosition());
    const float power = float(levels) * MiscDB::Get().charPowerMulFactors().skillLv;
    text->FindDown<UILabel>(true)->SetText(Format("{0} +{1}", Tr("전투력"), int(std::nearbyint(power))));
    SoundManager::Get().PlaySoundId("sfx_char_skillup");
    const Ref<Sfx> light = SfxManager::Get().LoadSfxById("SkillIconLvUp");
    const Ref<UISmartButton> icon = FindIconButton(entry);
    if (light && icon)
        light->GetObject().SetPosition(icon->GetObject().GetPosition());
}

// ---- What is sent, and when ----

void HeroInfoSkillPageUi::Send(GrowthBatch::OnEnd onEnd)
{
    // Nothing to send counts as success and is reported at once, before Send returns.
    if (_batch.IsEmpty())
        return onEnd(true);
    _batch.Send(std::move(onEnd));
    ShowPendingGold();
}

void HeroInfoSkillPageUi::OnEnableUI()
{
    // With nothing pending, or on a click on the page's own skill buttons, the answer is false
    // right away. Otherwise the batch goes first, and the answer is true only if that failed.
    ListenWhileEnabled(UISmartButton::commonHandler, [this](std::function<void(bool)> onEnd) {
        if (_batch.IsEmpty() || !HeroMainUi::IsClickElsewhere(ownButtons))
            return onEnd(false);
        Send([onEnd](bool isOk) { onEnd(!isOk); });
    });
}

void HeroInfoSkillPageUi::OnDisableUI()
{
    // Raises still pending go out with the page. The callback is empty, so a late answer touches
    // nothing here.
    Send([](bool) {});
}

EscapeKey HeroInfoSkillPageUi::OnEscapeKey()
{
    if (_batch.IsEmpty())
        return EscapeKey::Pass;
    // The key is held back until the answer comes. After a success it is handled again from the
    // main frame; after a failure the page stays as it is.
    Send([](bool isOk) {
        if (isOk)
            IMainFrame::Get().HandleEscapeKey(false);
    });
    return EscapeKey::Taken;
}

// ---- As far as the gold goes ----

void HeroInfoSkillPageUi::OnClickMaxLvUpBt()
{
    if (GrowthBatch::IsUnderWay())
        return;
    // Also true for a hero without skill levels. The message depends on what stops it: the highest
    // level of the game, or just the hero's own level.
    if (std::ranges::none_of(_hero->skillLvs, [this](int lv) { return lv < _hero->lv; }))
        return talk::Toast(Tr(_hero->lv >= MiscDB::Get().charMaxLv0b() ? "이미_최대_레벨입니다" : "스킬레벨_제한"));
    Open(MaxSkillPopUpUiParam{.character = _hero}, [this](const MaxSkillPopUpUiResult& result) {
        if (result.btId != ButtonId::Ok)
            return;
        SkillBatch::Send(_hero->charNo, result.levels, IfOpen([this, levels = result.levels](bool isOk) {
            if (!isOk)
                return;
            // Pairs of skill index and levels gained; a row that has no entry object is passed
            // over.
            for (const auto& [index, gained] : levels)
                if (const Ref<Object> entry = _skillListView->GetListEntry(index)) {
                    UpdateEntry(*entry, index);
                    ShowLevelUpEffect(*entry, gained);
                }
        }));
    });
}
