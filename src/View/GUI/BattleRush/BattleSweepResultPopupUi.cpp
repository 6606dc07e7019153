/*
 * Shows the rewards of a sweep as rows that appear one after another. ShowResult lets AddRows cut
 * the rewards into _rows and starts the routine Reveal, which scrolls, fades in a row and waits.
 * The list fetches the content of a row by index, and _revealedCnt tells it whether the row may be
 * seen yet. Buttons are locked while _isAnimating is set. A new sweep from the embedded command
 * row replaces the rewards in the parameters and takes the same path through ShowResult.
 */
#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/Tweens.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UISpring.h"
#include "Logic/Item/RewardUtil.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/BattleRush/BattleSweepCmdUi.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/SceneManagers/HomeEventBroker.h"
#include "View/Sound/SoundManager.h"

// What the rows of the list below show: five items, and before the first of them which battle it was and what else it gave.
struct SweepRow {
    std::string title;    // none: goes on with the row above
    int exp = 0, gold = 0;
    // Speaks for the whole battle, not for this row: if false, the row says that there were no
    // items.
    bool hasItems = false;
    std::vector<Reward> items;
};

class BattleSweepRewardsRowUi : public Component {
public:
    void Show(const SweepRow& row, int lootingItemId);
    void SetRevealed(bool isRevealed);
    void Reveal();    // itself, then its items one by one

private:
    Ref<Object> _headGo, _noItemNotiText;
    Ref<UILabel> _titleLb, _expLb, _goldLb;
    std::vector<Ref<RewardEntryUiCtrl>> _entries;
    std::vector<Ref<Object>> _gainItems;    // marks what the player is out for
    FIELDS_ON(BattleSweepRewardsRowUi, Component, _headGo, _noItemNotiText, _titleLb, _expLb, _goldLb, _entries, _gainItems)
};

// What a sweep has won, battle by battle. From here the stage can be swept again.
class BattleSweepResultPopupUi : public UiCtrlT<BattleSweepResultPopupUiParam>, public IBusyScreen {
public:
    void OnTest() override;
    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    // Taken at any time, also after the reveal has ended.
    EscapeKey OnEscapeKey() override { return EscapeKey::Taken; }
    bool IsBusy() const override { return _isAnimating; }

private:
    void ShowResult();
    void AddRows(std::string title, const std::vector<Reward>& rewards);
    Routine Reveal();
    bool ScrollToRow(int index);    // false: it is in view
    void UpdateButtons();

    Ref<UIListView> _list;
    Ref<UISmartButton> _okBt;
    Ref<BattleSweepCmdUi> _resweepCmdUi;
    float _animFirstWaitTime = 0.3f, _animScrollWaitTime = 0.25f, _animScrollSpringStrength = 13;

    std::vector<SweepRow> _rows;
    // Rows with a smaller index are visible, the others are still transparent.
    int _revealedCnt = 0;
    bool _isAnimating = false;
    // Kept so that a new result can stop a reveal that is still going.
    routines::Id _reveal = 0;
    FIELDS_ON(BattleSweepResultPopupUi, UiCtrl, _list, _okBt, _resweepCmdUi, _animFirstWaitTime, _animScrollWaitTime,
        _animScrollSpringStrength)
};

COMPONENT(BattleSweepRewardsRowUi)
COMPONENT(BattleSweepResultPopupUi)

static constexpr size_t itemColumns = 5;
static constexpr float fadeSeconds = 0.3f, itemInterval = 0.08f;

void BattleSweepRewardsRowUi::Show(const SweepRow& row, int lootingItemId)
{
    _headGo->SetActive(!row.title.empty());
    _titleLb->SetText(row.title);
    _expLb->SetText(I18N::Number(row.exp));
    _goldLb->SetText(I18N::Number(row.gold));
    _noItemNotiText->SetActive(!row.hasItems);
    // Entries and marks are paired by index, so the layout needs a mark for each entry. Slots
    // beyond the items are switched off, as the row may have shown more before.
    for (size_t i = 0; i < _entries.size(); i++) {
        const bool isUsed = i < row.items.size();
        _entries[i]->SetActive(isUsed);
        // The id alone is not enough: a reward of another type can't carry the mark, even with the
        // same number.
        _gainItems[i]->SetActive(isUsed && RewardUtil::IsItemReward(row.items[i]) && row.items[i].sheetId == lootingItemId);
        if (isUsed)
            _entries[i]->Setup(row.items[i]);
    }
}

void BattleSweepRewardsRowUi::SetRevealed(bool isRevealed) { GetObject().Get<UIWidget>()->SetAlpha(isRevealed ? 1 : 0); }

static void FadeIn(Object& object, float delay)
{
    TweenAlpha& fade = object.GetOrAdd<TweenAlpha>();
    fade.from = 0;
    fade.duration = fadeSeconds;
    fade.delay = delay;
    // The tween may be left over from an earlier fade, so it is set back before it plays again.
    fade.ResetToBeginning();
    fade.PlayForward();
}

void BattleSweepRewardsRowUi::Reveal()
{
    FadeIn(GetObject(), 0);
    for (size_t i = 0; i < _entries.size(); i++) {
        // The first item starts after 0.08 seconds and the fifth after 0.4, so a full row is done
        // at 0.7. The popup's Reveal waits just as long.
        const float delay = itemInterval * float(i + 1);
        FadeIn(_entries[i]->GetObject(), delay);
        FadeIn(*_gainItems[i], delay);
    }
}

void BattleSweepResultPopupUi::OnTest()
{
    const std::vector<Reward> one{Reward(RewardType::General, 260, PredefinedItemId::Gold), Reward(RewardType::PlayerExp, 14),
        Reward(RewardType::General, 10, PredefinedItemId::Gem)};
    SetUiParam(BattleSweepResultPopupUiParam{.rewardsList = {one, one, {one[0]}},
        .extraRewards = std::vector<Reward>(7, one[2]),
        ._stageDef = &StageDB::Get().GetDef(IWorldManager::InitialTutorialStageId)});
}

void BattleSweepResultPopupUi::OnInit()
{
    // With this handler a new sweep refills the open popup instead of opening another.
    _resweepCmdUi->DoInit(true, [this](const SweepStageResult& result) {
        _uiParam->rewardsList = result.defaultRewards;
        _uiParam->extraRewards = result.extRewards;
        _resweepCmdUi->DoUpdate(*_uiParam->_stageDef, _uiParam->_partyType);    // it took tickets
        ShowResult();
    });
    _resweepCmdUi->DoUpdate(*_uiParam->_stageDef, _uiParam->_partyType);
    ShowResult();
}

void BattleSweepResultPopupUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every100ms)
        UpdateButtons();
}

// Nothing can be touched until everything has been seen.
void BattleSweepResultPopupUi::UpdateButtons()
{
    // Left out during the reveal, when the buttons are locked anyway. It has to come before
    // SetMenuEnabled, because it sets the second sweep button by itself.
    if (!_isAnimating)
        _resweepCmdUi->DoUpdate(*_uiParam->_stageDef, _uiParam->_partyType);
    _resweepCmdUi->SetMenuEnabled(!_isAnimating);
    _okBt->SetButtonEnabled(!_isAnimating);
}

void BattleSweepResultPopupUi::AddRows(std::string title, const std::vector<Reward>& rewards)
{
    SweepRow row{.title = std::move(title)};
    std::vector<Reward> items;
    for (const Reward& reward : rewards) {
        if (reward.type == int(RewardType::PlayerExp))
            row.exp += reward.quantity;
        else if (reward.type == int(RewardType::General) && reward.sheetId == PredefinedItemId::Gold)
            row.gold += reward.quantity;
        else
            items.push_back(reward);
    }
    row.hasItems = !items.empty();
    // Twelve items make rows of 5, 5 and 2. The test for 0 lets the loop run once without items,
    // so a battle that gave just gold still gets its row.
    for (size_t begin = 0; begin == 0 || begin < items.size(); begin += itemColumns) {
        const size_t end = std::min(begin + itemColumns, items.size());
        row.items.assign(items.begin() + long(begin), items.begin() + long(end));
        _rows.push_back(row);
        // The rows that follow carry no title and no sums, which hides their head. They have items
        // by definition, so the notice stays off.
        row = {.hasItems = true};
    }
}

void BattleSweepResultPopupUi::ShowResult()
{
    _rows.clear();
    for (size_t i = 0; i < _uiParam->rewardsList.size(); i++)
        AddRows(Tr("소탕_순번", i + 1), _uiParam->rewardsList[i]);
    // Gets a row even when there are no extra rewards, with the notice that there were no items.
    AddRows(Tr("추가_보상"), _uiParam->extraRewards);
    // Set before UpdateButtons, which locks the buttons by it.
    _isAnimating = true;
    UpdateButtons();
    // Two routines at once would both count up _revealedCnt.
    routines::Stop(_reveal);
    _reveal = routines::Start(this, Reveal());
}

bool BattleSweepResultPopupUi::ScrollToRow(int index)
{
    // How far the lower edge of the row lies under the view. With cells of 100, a view of 450 and
    // no scrolling, row 4 ends at 500 and needs 50 more, while row 3 ends at 400 and is in view.
    const float below = float(index + 1) * _list->cellHeight - _list->GetPanel()->GetViewSize().y - _list->GetCurrScrollPos();
    if (below <= 0)
        return false;
    Object& content = _list->GetObject();
    // The spring moves the content itself, so the list is told of its new position at each step.
    UISpring::Begin(content, content.GetLocalPosition() + Vec3{0, below, 0}, _animScrollSpringStrength).onStep = [this] {
        _list->UpdateCurrentPosition();
    };
    return true;
}

Routine BattleSweepResultPopupUi::Reveal()
{
    _revealedCnt = 0;
    // The count is read when the list asks for a row, not when the list is set up, so a row drawn
    // again later gets its present state.
    _list->Init(int(_rows.size()), [this](Object& entry, int index) {
        const auto row = entry.FindDown<BattleSweepRewardsRowUi>(true);
        row->Show(_rows[size_t(index)], _uiParam->lootingItemId);
        row->SetRevealed(index < _revealedCnt);
    });
    co_await RealSeconds(_animFirstWaitTime);
    while (_revealedCnt < int(_rows.size())) {
        SoundManager::Get().PlaySoundId("sfx_popup");
        if (ScrollToRow(_revealedCnt))
            co_await RealSeconds(_animScrollWaitTime);
        const Ref<Object> entry = _list->GetListEntry(_revealedCnt);
        // The count goes up before the fade. If the list has no entry for the row at this moment,
        // the fade is skipped, and the row is drawn visible once the list asks for it.
        const size_t itemCnt = _rows[size_t(_revealedCnt++)].items.size();
        if (entry)
            entry->FindDown<BattleSweepRewardsRowUi>(true)->Reveal();
        co_await RealSeconds(fadeSeconds + itemInterval * float(itemCnt));
    }
    // Reached after the last row has had its time; from here the stage can be swept again and the
    // popup confirmed.
    _isAnimating = false;
    UpdateButtons();
}
