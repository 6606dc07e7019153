#include "View/GUI/Rewards/CommonRewardPopupUi.h"

#include "Framework/Compat/QvUtilScene.h"

COMPONENT(CommonRewardPopupUi)

void CommonRewardPopupUi::OnTest()
{
    const Reward gems(RewardType::General, 10, PredefinedItemId::Gem);
    SetUiParam(CommonRewardPopupUiParam{.rewardArray = std::vector<Reward>(5, gems)});
}

void CommonRewardPopupUi::OnInit()
{
    QvUtil::SetActive(_effect, _uiParam->effect);
    _reward->SetActive(false);
    for (const Ref<Object>& entry : std::exchange(_entries, {}))
        world::Destroy(entry);
    const int count = int(_uiParam->rewardArray.size());
    for (int i = 0; i < count; i++) {
        const Ref<Object> entry = world::Clone(_reward->GetObject(), &GetObject());
        entry->SetLocalPosition({GemRow::CentredX(i, count, PopupWidth), PopupHeight, 0});
        entry->SetActive(true);
        const Ref<RewardEntryUiCtrl> slot = entry->Get<RewardEntryUiCtrl>();
        slot->Setup(_uiParam->rewardArray[size_t(i)]);
        QvUtil::SetActive(slot->_fxObject, false);
        _entries.push_back(entry);
    }
}
