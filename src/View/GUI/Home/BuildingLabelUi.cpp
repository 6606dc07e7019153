/*
 * Keeps a building's floating label in step with its level and, for the castle, with the
 * free-reward box. Init has to run before Setup, since it stores the type and resets the cached
 * level and rewards that Setup compares with its arguments. A difference in a cache is what causes
 * the texts or the box to be written again. Setting _rewards.got to -1 therefore makes the next
 * castle Setup redraw the box.
 */
#include "View/GUI/Home/BuildingLabelUi.h"

#include "DB/BuildingDB.h"
#include "DB/I18N.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/DateUtil.h"
#include "Protocol/HomeCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Rewards/RewardParams.h"

#include <algorithm>

COMPONENT(BuildingLabelUi)

void BuildingLabelUi::Init(const HomeBuildingAttrib& attrib)
{
    _type = attrib.type;
    _lv0 = -1;
    _rewards = {.got = -1};
    _name->SetText(Tr(attrib.nameKey));
    if (_rewardRoot)
        _rewardRoot->SetActive(_type == BuildingType::LordCastle);
}

void BuildingLabelUi::Setup(int lv0, bool canLevelUp, const home::FreeRewards& rewards)
{
    // The exchange stores the new level and yields the old one, so the test and the update are one
    // step. For lv0 2 the label reads "Lv 3" and the cost comes from the definition with lv0 3.
    if (std::exchange(_lv0, lv0) != lv0) {
        _lv->SetText(Format("Lv {0}", lv0 + 1));
        if (const BuildingDef* next = BuildingDB::Get().FindDefByTypeAndLv(_type, lv0 + 1); next && _levelupCost)
            _levelupCost->SetText(I18N::NumberWithKMG(next->upgradeCost));
        _rewards.got = -1;    // the castle's box grows with it
    }
    _levelupRoot->SetActive(canLevelUp);
    if (_type != BuildingType::LordCastle || !_rewardRoot)
        return;
    constexpr int64_t second = 1000;
    home::FreeRewards shown = rewards;
    // Rounds up to a full second: 1 to 1000 become 1000, 1001 becomes 2000, and 0 stays 0. Without
    // this the comparison below would differ on nearly every frame, and the countdown could read
    // zero with time still left.
    shown.remainingTime = (rewards.remainingTime + second - 1) / second * second;
    if (std::exchange(_rewards, shown) != shown)
        ShowRewards();
}

void BuildingLabelUi::ShowRewards()
{
    static constexpr std::string_view closed[] = {"Reward_Box_Steel_Close", "Reward_Box_Silver_Close", "Reward_Box_Gold_Close"},
                                      opened[] = {"Reward_Box_Steel_Open", "Reward_Box_Silver_Open", "Reward_Box_Gold_Open"};
    // A max of 0 means there is nothing to take. Without that test 0 >= 0 would show the box as
    // emptied.
    const bool areAllTaken = _rewards.max != 0 && _rewards.got >= _rewards.max;
    // lv0 0, 1 and 2 pick steel, silver and gold; higher levels stay gold, and the unset -1 falls
    // back to steel.
    const size_t look = size_t(std::clamp(_lv0, 0, int(std::size(closed)) - 1));
    if (const Ref<UISprite> box = _rewardIconSp->GetObject().Get<UISprite>())
        box->SetSpriteName(areAllTaken || _isRewardPopupUiOpened ? opened[look] : closed[look]);
    _rewardIconSp->ShowRedMark(_rewards.IsReady());
    _rewardFlareGo->SetActive(_rewards.IsReady());
    _rewardIconTween->SetEnabled(_rewards.IsReady());
    // Switching the tween off leaves the icon at whatever scale it had reached, so it is put back
    // to the start.
    if (!_rewards.IsReady())
        _rewardIconTween->SetFactor(0);
    const std::string state = areAllTaken ? Tr("보상_완료")
        : _rewards.IsReady()              ? Tr("획득_가능")
        : _rewards.remainingTime > 0      ? DateUtil::FormatTimeLeft_HMMSS(_rewards.remainingTime, true)
                                          : std::string();
    // The count is what remains: max 3 and got 1 give "(2/3)". An empty state leaves the whole
    // label empty, without a count.
    _remainingTime->SetText(
        state.empty() ? state : Format("{0} ({1}/{2})", state, std::max(_rewards.max - _rewards.got, 0), _rewards.max));
}

void BuildingLabelUi::OnClickRewardBt()
{
    if (!_rewards.IsReady())
        return talk::Toast(Tr("지금은_획득이_불가능합니다"));
    if (_type != BuildingType::LordCastle)
        return;
    // The answer arrives later, when the label may be gone, so both callbacks test self before
    // they touch it.
    NetSend(NetBuildingActivate(int(_type)), [self = Ref<BuildingLabelUi>(this)](const BuildingActivateResult& result) {
        if (!self || result.basicRewards.empty())
            return;
        self->_isRewardPopupUiOpened = true;
        const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(RewardPopupUiParam{.rewardArray = result.basicRewards});
        popup->SetResultCb([self] {
            if (!self)
                return;
            self->_isRewardPopupUiOpened = false;
            self->_rewards.got = -1;    // the box closes again
        });
    });
}

void BuildingLabelUi::OnClickLevelUp() { home::TryLevelUp(_type); }
