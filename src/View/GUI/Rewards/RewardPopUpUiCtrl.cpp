/*
 * Takes the rewards of the parameter as one merged list and lays them out page by page in slots
 * cloned from a template. OnInit fills the first page. With the effect on, OnEnableUI starts a
 * routine that fades the slots in one by one and keeps the button locked until it is through. The
 * close button then leads on: next page, after the last page the new heroes one after the other,
 * and finally Close. _bunchIterator, _isRevealing and _reveal carry the state between these steps,
 * and slots that leave a page wait in a pool for the next.
 */
#include "View/GUI/Rewards/RewardPopUpUiCtrl.h"

#include "DB/GearItemDB.h"
#include "DB/I18N.h"
#include "DB/StockItemDB.h"
#include "Engine/Scene/Tween.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Logic/Item/RewardUtil.h"
#include "View/GUI/Rewards/SceneChange.h"
#include "View/Sound/SoundManager.h"

#include <algorithm>

COMPONENT(RewardPopUpUiCtrl)

void RewardPopUpUiCtrl::OnTest()
{
    // Up to 13 rewards before merging: two of gems, at most nine gears and the same hero twice.
    // Unmerged, that makes pages of 6, 6 and 1.
    std::vector<Reward> samples(2, Reward(RewardType::General, 10, PredefinedItemId::Gem));
    for (const GearItemDef* gear : GearItemDB::Get().GetAllDefs())
        if (samples.size() < 11)
            samples.emplace_back(RewardType::Gear, 1, gear->id);
    constexpr int sampleHero = 110010;
    samples.insert(samples.end(), 2, Reward(RewardType::Character, 1, sampleHero));
    SetUiParam(RewardPopupUiParam{.rewardArray = samples, .effect = bEffectTest});
}

void RewardPopUpUiCtrl::OnInit()
{
    _rewardEntryUiTempl->SetActive(false);
    // Must come before ShowBunch and HasItemForMail, since both read the merged list and not the
    // parameter.
    _totalRewards = RewardUtil::MergeRewards({_uiParam->rewardArray});
    ShowTitle();
    _heroSummonDupChecker.clear();
    _isPresenting = false;
    ShowBunch(0);
    _bunchIterator = 1;
    // With 0 here OnEnableUI knows that the first page's routine has not been started yet.
    _reveal = 0;
    _heroIntoMailDesc->SetActive(_uiParam->effect && _uiParam->heroIntoMail && HasItemForMail());
    _heroIntoMailDesc->SetText(Tr("뽑기아이템_전송"));
}

void RewardPopUpUiCtrl::ShowTitle()
{
    const bool effect = _uiParam->effect;
    const std::string& title = _uiParam->title;
    _on_effect->SetActive(effect);
    _off_effect->SetActive(!effect);
    for (const Ref<UILabel>& label : _titles_on_effect) {
        label->SetActive(effect);
        label->SetText(title.empty() ? Tr("획득") : title);
    }
    _title_off_effect->SetActive(!effect);
    _title_off_effect->SetText(title.empty() ? Tr("보상_정보") : title);
}

// ---- A page of rewards ----

void RewardPopUpUiCtrl::ClearBunch()
{
    // A fade still running on a slot would go on setting its opacity after the slot was reused on
    // the next page, so it is stopped before the slot goes into the pool.
    for (const Ref<RewardEntryUiCtrl>& entry : _entries) {
        tweens::KillOn(entry);
        entry->SetActive(false);
        _rewardObjPool.push_back(entry);
    }
    _entries.clear();
}

Ref<RewardEntryUiCtrl> RewardPopUpUiCtrl::TakeEntry()
{
    // Clones only when no hidden slot is left. ShowBunch empties the old page into the pool first,
    // so turning pages needs no more slots than the fullest page had.
    if (_rewardObjPool.empty())
        return world::Clone(_rewardEntryUiTempl->GetObject(), _rewardEntryUiRoot.Get())->Get<RewardEntryUiCtrl>();
    const Ref<RewardEntryUiCtrl> entry = _rewardObjPool.back();
    _rewardObjPool.pop_back();
    return entry;
}

static void SetAlpha(const RewardEntryUiCtrl& entry, float alpha) { entry.GetObject().Get<UIWidget>()->SetAlpha(alpha); }

void RewardPopUpUiCtrl::ShowBunch(int idx)
{
    ClearBunch();
    // With 13 rewards and pages of 6, page 2 begins at 12 and has clamp(1, 0, 6) = 1 slot. The
    // size is cast to int so that a page past the end gives a negative number, and so 0 slots,
    // instead of a huge unsigned one.
    const int begin = idx * _bunchSize, count = std::clamp(int(_totalRewards.size()) - begin, 0, _bunchSize);
    bool hasChanged = false;
    for (int i = 0; i < count; i++) {
        const Reward& reward = _totalRewards[size_t(begin + i)];
        const Ref<RewardEntryUiCtrl> entry = TakeEntry();
        entry->SetActive(true);
        entry->Setup(reward);
        entry->GetObject().SetLocalPosition({GemRow::CentredX(i, count, float(_xPosInterval)), float(PopupHeight), 0});
        // With the effect a slot is active but invisible until FadeIn raises its opacity; without
        // it nothing else will, so it starts at 1.
        SetAlpha(*entry, _uiParam->effect ? 0 : 1);
        QvUtil::SetActive(entry->_fxObject, false);
        _entries.push_back(entry);
        hasChanged |= reward.changeSheetId > 0;
    }
    _soulStoneDesc->SetActive(hasChanged);
    // Locks the button while slots are still to come. Reveal or ShowAllNow unlocks it; without the
    // effect the page is complete at once.
    _isRevealing = _uiParam->effect;
    _okbt->SetButtonEnabled(!_isRevealing);
    if (_mainAnimation)
        _mainAnimation->Play();
}

// ---- Bringing it into view ----

Routine RewardPopUpUiCtrl::Reveal()
{
    // With the default times and six slots the button is free after 0.3 + 6 * 0.1 = 0.9 seconds.
    // The last fade, begun at 0.8 and 0.3 long, is then still running; ClearBunch stops it if the
    // page is turned.
    SoundManager::Get().PlaySoundId("sfx_popup");
    co_await Seconds(fStartDelayTime);
    for (size_t i = 0; i < _entries.size(); i++) {
        FadeIn(*_entries[i]);
        co_await Seconds(fShowIntervalTime);
        _entries[i]->PlayRewardChangeFx();
    }
    _isRevealing = false;
    _okbt->SetButtonEnabled(true);
}

void RewardPopUpUiCtrl::FadeIn(RewardEntryUiCtrl& entry)
{
    // Runs on after FadeIn has returned, so it holds the slot by a Ref of its own and not by the
    // parameter. The tween is bound to the entry, which is how ClearBunch finds it.
    const auto show = IfOpen([this, slot = Ref<RewardEntryUiCtrl>(entry)](float alpha) {
        SetAlpha(*slot, alpha);
        if (alpha >= _fObjectFxTime)
            QvUtil::SetActive(slot->_fxObject, true);
    });
    tweens::Number(&entry, 0, 1, show, {.duration = 0.3f, .isUnscaled = true});
}

void RewardPopUpUiCtrl::OnEnableUI()
{
    // A page without the effect, or one already revealed, needs nothing when the screen is enabled
    // again.
    if (!_isRevealing)
        return;
    if (_reveal == 0)
        _reveal = routines::Start(this, Reveal());
    else
        ShowAllNow();    // it was hidden meanwhile, and the routine is gone
}

void RewardPopUpUiCtrl::ShowAllNow()
{
    // Brings the slots in one step to full opacity. It must also unlock the button, because the
    // routine that would have done so no longer runs.
    for (const Ref<RewardEntryUiCtrl>& entry : _entries) {
        SetAlpha(*entry, 1);
        entry->PlayRewardChangeFx();
    }
    _isRevealing = false;
    _okbt->SetButtonEnabled(true);
}

void RewardPopUpUiCtrl::ShowNextBunch()
{
    // The count of pages shown is also the index of the next one: after the first page it is 1, so
    // page 1 is shown and the count becomes 2.
    ShowBunch(_bunchIterator++);
    if (_isRevealing)
        _reveal = routines::Start(this, Reveal());
}

// ---- Closing ----

void RewardPopUpUiCtrl::OnClickCloseBt()
{
    // With 13 rewards, 13 > 6 and 13 > 12 each bring another page, while 13 > 18 does not. Exactly
    // 12 rewards end after the second page, as 12 > 12 is false.
    if (int(_totalRewards.size()) > _bunchIterator * _bunchSize)
        return ShowNextBunch();
    if (!_uiParam->effect || _uiParam->heroIntoMail)
        return Close();
    PresentHeroes(0);
}

// One after the other; each hero once, and none that was turned into soul stones.
void RewardPopUpUiCtrl::PresentHeroes(size_t from)
{
    // Leaves at the first hero to present and is entered again behind him when his screen is done.
    // When none is left, or the list is empty, the loop runs out and the popup closes.
    for (size_t i = from; i < _totalRewards.size(); i++) {
        const Reward& reward = _totalRewards[i];
        const bool isNewHero =
            reward.type == int(RewardType::Character) && reward.changeSheetId == 0 && reward.changeQuantity == 0;
        if (!isNewHero || std::ranges::count(_heroSummonDupChecker, reward.sheetId))
            continue;
        _heroSummonDupChecker.push_back(reward.sheetId);
        _okbt->SetButtonEnabled(false);    // a second touch would leave the next heroes out
        _isPresenting = true;
        return GameViewUtil::ShowSummonProgressUi(reward.sheetId, IfOpen([this, i] { PresentHeroes(i + 1); }));
    }
    Close();
}

// His opener goes on after the last hero.
EscapeKey RewardPopUpUiCtrl::OnEscapeKey() { return _isPresenting ? EscapeKey::Taken : UiCtrl::OnEscapeKey(); }

bool RewardPopUpUiCtrl::HasItemForMail() const
{
    // A hero or soul counts only if it was not changed into something else, and is decided here
    // without a lookup. Other rewards count if they are items with a known definition that let the
    // player select a character or gear.
    return std::ranges::any_of(_totalRewards, [](const Reward& reward) {
        if (reward.type == int(RewardType::Character) || reward.type == int(RewardType::Soul))
            return reward.changeSheetId == 0;
        const StockItemDef* item = RewardUtil::IsItemReward(reward) ? StockItemDB::Get().FindDef(reward.sheetId) : nullptr;
        return item && (item->useType == StockItemUseType::CharSelect || item->useType == StockItemUseType::GearSelect);
    });
}

void RewardPopUpUiCtrl::OnReuse()
{
    // The slots go back to the pool and stay there, so the next opening clones only what the pool
    // lacks.
    _bunchIterator = 0;
    ClearBunch();
    _heroSummonDupChecker.clear();
}
