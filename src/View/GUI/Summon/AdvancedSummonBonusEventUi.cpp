/*
 * Shows one running item event, the one at index 0, with its first reward and first goal, and lets
 * the player claim it. UpdateUis fills the panel and keeps sheetId, which OnClickAcceptBt then
 * sends. Once the reward popup closes, the panel is filled again and the callback given to Init is
 * run.
 */
#include "View/GUI/Summon/AdvancedSummonBonusEventUi.h"

#include "DB/I18N.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Item/RewardUtil.h"
#include "Net/ErrorCode.h"
#include "Ports/IChargingEventsManager.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Rewards/RewardParams.h"

COMPONENT(AdvancedSummonBonusEventUi)

void AdvancedSummonBonusEventUi::Init(std::function<void()> onShow)
{
    onShowAdvancedSummonBonusEventUi = std::move(onShow);
    UpdateUis();
}

void AdvancedSummonBonusEventUi::UpdateUis()
{
    const IChargingEventsManager& events = IChargingEventsManager::Get();
    const auto quest = events.GetItemAcquisitionEventByIndex(0);
    if (!quest)
        return;
    sheetId = quest->sheetId;
    const QuestInfo* info = events.GetItemAcquisitionEventInfoById(sheetId);
    const auto event = events.GetEventListByType(CashEventType::ItemAcquisition);
    // Whatever is lacking ends the update here, with the panel left as it was, so rewards[0] and
    // goals[0] below are there when they are read.
    if (!info || info->rewards.empty() || !event || quest->goals.empty())
        return;
    _rewardEntryUi->Setup(info->rewards[0]);
    _title->SetText(event->title);
    _countLb->SetText(Format("{0} / {1}", quest->goals[0].done, quest->goals[0].cnt));
    _acceptBt->SetButtonEnabled(quest->state == QuestState::RESOLVED);
}

void AdvancedSummonBonusEventUi::OnClickAcceptBt()
{
    talk::Send(*this, NetCrystalUseReward({sheetId}),
        [this](const CompleteQuestResult& result) {
            Open(RewardPopupUiParam{.rewardArray = RewardUtil::MergeRewards({result.basicRewards})}, [this](const UiResult&) {
                UpdateUis();
                if (onShowAdvancedSummonBonusEventUi)
                    onShowAdvancedSummonBonusEventUi();
            });
        },
        {{ErrorCode::NoPermission, Tr("수호신_사용불가")}});
}

void AdvancedSummonBonusEventUi::LiftPosition(bool lift)
{
    // A repeated call with the same value moves nothing; without this the offset below would add
    // up.
    if (std::exchange(_lifted, lift) == lift)
        return;
    const float distance = GameConst::AdvancedSummonBonusUiLiftLengthY * (lift ? 1.f : -1.f);
    _content->SetLocalPosition(_content->GetLocalPosition() + Vec3{0, distance, 0});
}
