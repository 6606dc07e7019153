#include "DB/I18N.h"
#include "DB/StageDB.h"
#include "Engine/Scene/Routine.h"
#include "Logic/Item/RewardUtil.h"
#include "Ports/IWorldManager.h"
#include "View/GUI/BattleRush/BattleSweepCmdUi.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/RewardEntryUiCtrl.h"
#include "View/Sound/SoundManager.h"

// What the rows of the list below show: five items, and before the first of them which battle it was and what else it gave.
struct SweepRow {
    std::string title;    // none: goes on with the row above
    int exp = 0, gold = 0;
    bool hasItems = false;
    std::vector<Reward> items;
};

class BattleSweepRewardsRowUi : public Component {
public:
    void Show(const SweepRow& row, int lootingItemId);

private:
    Ref<Object> _headGo, _noItemNotiText;
    Ref<UILabel> _titleLb, _expLb, _goldLb;
    std::vector<Ref<RewardEntryUiCtrl>> _entries;
    std::vector<Ref<Object>> _gainItems;    // marks what the player is out for
    FIELDS_ON(BattleSweepRewardsRowUi, Component, _headGo, _noItemNotiText, _titleLb, _expLb, _goldLb, _entries, _gainItems)
};

// What a sweep has won, battle by battle. From here the stage can be swept again.
class BattleSweepResultPopupUi : public UiCtrlT<BattleSweepResultPopupUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    EscapeKey OnEscapeKey() override { return EscapeKey::Taken; }

private:
    void ShowResult();
    void AddRows(std::string title, const std::vector<Reward>& rewards);
    Routine Reveal();
    void UpdateButtons();

    Ref<UIListView> _list;
    Ref<UISmartButton> _okBt;
    Ref<BattleSweepCmdUi> _resweepCmdUi;
    float _animFirstWaitTime = 0.3f, _animPerRowWaitTime = 0.45f;

    std::vector<SweepRow> _rows;
    bool _isAnimating = false;
    routines::Id _reveal = 0;
    FIELDS_ON(BattleSweepResultPopupUi, UiCtrl, _list, _okBt, _resweepCmdUi, _animFirstWaitTime, _animPerRowWaitTime)
};

COMPONENT(BattleSweepRewardsRowUi)
COMPONENT(BattleSweepResultPopupUi)

static constexpr size_t itemColumns = 5;

void BattleSweepRewardsRowUi::Show(const SweepRow& row, int lootingItemId)
{
    _headGo->SetActive(!row.title.empty());
    _titleLb->SetText(row.title);
    _expLb->SetText(I18N::Number(row.exp));
    _goldLb->SetText(I18N::Number(row.gold));
    _noItemNotiText->SetActive(!row.hasItems);
    for (size_t i = 0; i < _entries.size(); i++) {
        const bool isUsed = i < row.items.size();
        _entries[i]->GetObject().SetActive(isUsed);
        _gainItems[i]->SetActive(isUsed && RewardUtil::IsItemReward(row.items[i]) && row.items[i].sheetId == lootingItemId);
        if (isUsed)
            _entries[i]->Setup(row.items[i]);
    }
}

void BattleSweepResultPopupUi::OnTest()
{
    const std::vector<Reward> one{Reward(RewardType::General, 260, PredefinedItemId::Gold), Reward(RewardType::PlayerExp, 14),
        Reward(RewardType::General, 10, PredefinedItemId::Gem)};
    SetUiParam(BattleSweepResultPopupUiParam{.rewardsList = {one, one, {one[0]}},
        .extraRewards = std::vector<Reward>(7, one[2]),
        ._stageDef = &StageDB::Inst().GetDef(IWorldManager::InitialTutorialStageId)});
}

void BattleSweepResultPopupUi::OnInit()
{
    _resweepCmdUi->DoInit(true, [this](const SweepStageResult& result) {
        _uiParam->rewardsList = result.defaultRewards;
        _uiParam->extraRewards = result.extRewards;
        ShowResult();
    });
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
    for (size_t begin = 0; begin == 0 || begin < items.size(); begin += itemColumns) {
        const size_t end = std::min(begin + itemColumns, items.size());
        row.items.assign(items.begin() + long(begin), items.begin() + long(end));
        _rows.push_back(row);
        row = {.hasItems = true};
    }
}

void BattleSweepResultPopupUi::ShowResult()
{
    _rows.clear();
    for (size_t i = 0; i < _uiParam->rewardsList.size(); i++)
        AddRows(Tr("소탕_순번", i + 1), _uiParam->rewardsList[i]);
    AddRows(Tr("추가_보상"), _uiParam->extraRewards);
    _isAnimating = true;
    UpdateButtons();
    routines::Stop(_reveal);
    _reveal = routines::Start(this, Reveal());
}

Routine BattleSweepResultPopupUi::Reveal()
{
    _list->Init(0, {});
    co_await RealSeconds(_animFirstWaitTime);
    for (size_t count = 1; count <= _rows.size(); count++) {
        SoundManager::Instance()->PlaySoundId("sfx_popup");
        _list->Init(int(count), int(count) - 1, [this](Object& entry, int index) {
            entry.FindDown<BattleSweepRewardsRowUi>(true)->Show(_rows[size_t(index)], _uiParam->lootingItemId);
        });
        co_await RealSeconds(_animPerRowWaitTime);
    }
    _isAnimating = false;
    UpdateButtons();
}
