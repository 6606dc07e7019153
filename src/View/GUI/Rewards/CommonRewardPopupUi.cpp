/*
 * Lays out copies of one hidden template entry, centred in one or two rows. OnInit can run again
 * on the same popup, so it first destroys the copies it made before.
 */
#include "View/GUI/Rewards/CommonRewardPopupUi.h"

#include "Framework/Compat/QvUtilScene.h"

#include <algorithm>

COMPONENT(CommonRewardPopupUi)

void CommonRewardPopupUi::OnTest()
{
    const Reward gems(RewardType::General, 10, PredefinedItemId::Gem);
    SetUiParam(CommonRewardPopupUiParam{.rewardArray = std::vector<Reward>(9, gems)});
}

void CommonRewardPopupUi::OnInit()
{
    QvUtil::SetActive(_effect, _uiParam->effect);
    _reward->SetActive(false);
    for (const Ref<Object>& entry : std::exchange(_entries, {}))
        world::Destroy(entry);
    constexpr int mostInRow = 7, rowHeight = 146;
    // Up to seven rewards stand in one row. Nine give two rows of (9 + 1) / 2 = 5, that is five
    // and four. With none, inRow is 0, but the loop that divides by it doesn't run.
    const int count = int(_uiParam->rewardArray.size()), rows = count > mostInRow ? 2 : 1, inRow = (count + rows - 1) / rows;
    _secondRow->SetActive(rows > 1);
    for (int i = 0; i < count; i++) {
        const Ref<Object> entry = world::Clone(_reward->GetObject(), &GetObject());
        const int row = i / inRow;
        // A row is centred by its own count: the second of nine has min(5, 9 - 5) = 4.
        entry->SetLocalPosition({GemRow::CentredX(i % inRow, std::min(inRow, count - row * inRow), PopupWidth),
            PopupHeight - GemRow::CentredX(row, rows, rowHeight), 0});
        entry->SetActive(true);
        const Ref<RewardEntryUiCtrl> slot = entry->Get<RewardEntryUiCtrl>();
        slot->Setup(_uiParam->rewardArray[size_t(i)]);
        QvUtil::SetActive(slot->_fxObject, false);
        _entries.push_back(entry);
    }
}
