/*
 * Event pages made of goals with progress and rewards. The shared ShowContent gathers the goals of
 * the event's type and fills a row for each; the derived pages answer through IsBought whether
 * rewards can be taken and through Claim how they are requested. The level page adds a purchase
 * that unlocks them, limited by the player's level. A claim that succeeds ends in ShowTaken, which
 * opens the reward popup and refreshes the page.
 */
#include "View/GUI/Event/EventQuestPages.h"

#include "DB/I18N.h"
#include "Entity/PlayerStatus.h"
#include "Net/ErrorCode.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IPortal.h"
#include "Protocol/EventCommands.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Shop/BuyProduct.h"

#include <algorithm>

COMPONENT(ChargingEventsListEntryType1)
COMPONENT(ChargingEventsDepletionPageUiCtrl)
COMPONENT(ChargingEventsListPageUiCtrl)

static IChargingEventsManager& Events() { return IChargingEventsManager::Get(); }

// ---- A goal ----

static std::string GetGoalText(const QuestInfo& info)
{
    const auto& words = info.descMissionKey;
    // The first word is the key of the text, the second the number put into it: "500" gives 500. A
    // missing second word, or one that doesn't start with a number, gives 0.
    const int64_t number = words.size() > 1 ? std::strtoll(words[1].c_str(), nullptr, 10) : 0;
    return words.empty() ? "" : I18N::NumberWithFormat(I18N::Translate<QuestLocalDB>(words[0]), number);
}

void ChargingEventsListEntryType1::UpdateData(
    const Quest& quest, const QuestInfo& info, bool isBought, std::function<void()> onClaim)
{
    const QuestGoal goal = quest.goals.empty() ? QuestGoal() : quest.goals[0];
    const bool isDone = quest.state == QuestState::DONE, isReached = quest.state == QuestState::RESOLVED;
    _onClaim = std::move(onClaim);
    _eventDesc->SetText(GetGoalText(info));
    _count->SetText(Format("{0} / {1}", I18N::Number(goal.done), I18N::Number(goal.cnt)));
    // A target of 0 would divide by zero, so it shows no progress. 30 of 120 gives 0.25.
    _progress->SetValue(goal.cnt > 0 ? float(goal.done) / float(goal.cnt) : 0);
    // A goal that is reached and bought has the claim button; one that is DONE has the complete
    // mark and no button. In all other cases the disabled button shows, also for a goal reached
    // without the purchase, which stays dimmed.
    _dimmer->SetActive(!isBought || isDone);
    _complete->SetActive(isDone);
    _getRewardBt->SetActive(isBought && isReached);
    _disabledRewardBt->SetActive(!isDone && !(isBought && isReached));
    missionRewards::ShowIn(_entries, info.rewards);
}

// ---- All goals ----

void EventQuestPageUi::ShowContent(bool keepScrollPos)
{
    struct Goal {
        std::shared_ptr<Quest> quest;
        QuestInfo info;    // a copy: a new login brings other lists while this one shows
    };
    std::vector<Goal> goals;
    for (int i = 0; i < Events().GetQuestCount(GetType()); i++) {
        const auto quest = Events().GetQuestByIndex(GetType(), i);
        // A quest without info is left out, so a row's index can differ from the quest's; the rows
        // therefore go by goals.
        if (const QuestInfo* info = Events().GetQuestInfoById(GetType(), quest->sheetId))
            goals.push_back({quest, *info});
    }
    // Holds its own copy of the goals, because the list calls it again after this method has
    // returned. The claim handler copies the info for the same reason: the tap comes later.
    const auto fill = [this, goals](Object& entry, int index) {
        const Goal& goal = goals.at(size_t(index));
        layouts::FindPart<ChargingEventsListEntryType1>(entry)->UpdateData(
            *goal.quest, goal.info, IsBought(), [this, info = goal.info] {
                if (!IsWaiting())
                    Claim(info);
            });
    };
    _eventListView->Init(int(goals.size()), fill, {}, {}, keepScrollPos);
}

void ChargingEventsDepletionPageUiCtrl::Claim(const QuestInfo& info)
{
    talk::Send(*this, NetCrystalUseReward({info._id}),
        [this](const CompleteQuestResult& result) { ShowTaken(result.basicRewards); },
        {{ErrorCode::NoPermission, Tr("수호신_사용불가")}});
}

// ---- Levels ----

bool ChargingEventsListPageUiCtrl::IsBought() const { return Events().GetLevelInvestEventBuyWhether(GetType()); }

void ChargingEventsListPageUiCtrl::ShowContent(bool keepScrollPos)
{
    const auto product = Events().GetLevelInvestEventsCrystalProduct(GetType());
    _buyBt->SetActive(product && !IsBought());
    if (product)
        _buyBt->SetText(priceText::GetWithUnit(product->price, product->price_us));
    EventQuestPageUi::ShowContent(keepScrollPos);
}

void ChargingEventsListPageUiCtrl::Claim(const QuestInfo& info)
{
    // The rewards to show are those of the quest info, copied into the callback; the answer isn't
    // read for them.
    talk::Send(*this, NetCompleteLevelInvestReward(GetType(), {info._id}),
        [this, rewards = info.rewards](const DefaultResult&) { ShowTaken(rewards); },
        {{ErrorCode::NoPermission, Tr("수호신_사용불가")}});
}

void ChargingEventsListPageUiCtrl::OnClickBuyBt()
{
    const std::vector<int>& levels = _uiParam->event->level;    // the least and the most; 0: any
    // With levels 10 and 30, lv 10 and lv 30 can both buy, 9 and 31 can't. A bound that is missing
    // counts as 0, and 0 as the upper one means no limit.
    const int level = IPlayerManager::Get().GetPlayerData().lv, least = levels.empty() ? 0 : levels[0],
              most = levels.size() < 2 ? 0 : levels[1];
    if (most > 0 && level > most)
        return talk::Tell(I18N::NumberWithFormat(Tr("레벨 {0}이하만 구입할수 있는 상품입니다."), most + 1));
    if (level < least)
        return talk::Tell(I18N::NumberWithFormat(Tr("레벨 {0}이상만 구입할수 있는 상품입니다."), least + 1));
    if (!IsWaiting())
        Buy();
}

void ChargingEventsListPageUiCtrl::Buy()
{
    const auto product = Events().GetLevelInvestEventsCrystalProduct(GetType());
    if (!product)
        return;
    const auto tell = [this](const BuyShopProductResult&) {
        IPortal::Get().SendCustomTracking("Level Achievement");
        Refresh();
        // Success is read from the manager, not from the answer: if the event still doesn't count
        // as bought, the player gets the failure text.
        talk::Tell(Tr(IsBought() ? "구매를_완료하였습니다" : "정상적으로_처리되지_못했습니다."));
    };
    shop::TryBuyShopProduct(*this, {.product = product, .then = tell, .order = shop::By(NetBuyLvInvestProduct(product->_id))});
}
