/*
 * Shows a row for each crystal subscription, sells it and collects its daily reward. The row's
 * index ties the parts together: it picks the entry in eventQuests::subscriptions, whose quest
 * leads to the product and whose mission pays the crystals. The state of the quest tells whether
 * the subscription is bought, that of the mission whether today's crystals were taken, and ShowRow
 * derives the look of the row from both. Buying and claiming end in a refresh, which draws the
 * rows anew.
 */
#include "View/GUI/Event/ChargingEventsCrystalPageUiCtrl.h"

#include "DB/DailyMissionDB.h"
#include "Engine/Base/Json.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Common/ShortcutIndexer.h"
#include "Logic/Event/EventQuestLists.h"
#include "Ports/IMissionManager.h"
#include "Ports/IPortal.h"
#include "Ports/IShortcutManager.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/PackageShop/PriceText.h"
#include "View/GUI/Quest/MissionRewards.h"
#include "View/GUI/Shop/BuyProduct.h"

#include <algorithm>

COMPONENT(ChargingEventsCrystalPageUiCtrl)

static IChargingEventsManager& Events() { return IChargingEventsManager::Get(); }

// ---- What it shows ----

static std::string GetTimeLeftText(const Quest& subscription, int days)
{
    // The period runs from the completion of the quest: completed at T with 30 days, it ends at T
    // plus 30 days.
    const int64_t end = subscription.completeTime + days * TimeStampConst::Day;
    const int64_t left = std::max<int64_t>(0, end - ClockManager::serverTime());
    static constexpr std::pair<int64_t, std::string_view> units[] = {{TimeStampConst::Day, "크리스탈_충전_이벤트_남은기간_일"},
        {TimeStampConst::Hour, "크리스탈_충전_이벤트_남은기간_시간"},
        {TimeStampConst::Minute, "크리스탈_충전_이벤트_남은기간_분"}};
    // The largest unit that fits wins, rounded down: 2 days and 5 hours give 2 with the text for
    // days. Under a minute no unit fits and the seconds below are used, with 0 once the end has
    // passed.
    for (const auto& [unit, text] : units)
        if (left >= unit)
            return Tr(text, left / unit);
    return Tr("크리스탈_충전_이벤트_남은기간_초", left / TimeStampConst::Second);
}

// That pays the crystals of a day; none before the subscription is bought.
static std::shared_ptr<Quest> FindMission(int index)
{
    const Quests missions = IMissionManager::Get().GetQuests();
    const auto mission = std::ranges::find(missions, eventQuests::subscriptions[index].mission, &Quest::sheetId);
    return mission == missions.end() ? nullptr : *mission;
}

// A mission that can't be found counts as not paid.
static bool IsPaidToday(int index)
{
    const auto mission = FindMission(index);
    return mission && mission->state == QuestState::DONE;
}

// Goes from the quest to its product by number: a quest whose info has seq 2 is bought with the
// product whose sortKey is 2. Without info it searches for -1. Null when no product matches, and
// then the row has no buy button.
std::shared_ptr<ShopProduct> ChargingEventsCrystalPageUiCtrl::FindProduct(int index) const
{
    const QuestInfo* info = Events().GetQuestInfoById(GetType(), eventQuests::subscriptions[index].quest);
    const ShopProducts products = Events().GetChargingCrystalEventProducts();
    const auto product = std::ranges::find(products, info ? info->seq : -1, &ShopProduct::sortKey);
    return product == products.end() ? nullptr : *product;
}

void ChargingEventsCrystalPageUiCtrl::ShowContent(bool)
{
    // Stops at the shorter of the two, so neither a missing row nor a missing subscription is
    // read.
    for (size_t i = 0; i < std::min(_rows.size(), std::size(eventQuests::subscriptions)); i++)
        ShowRow(_rows[i], int(i));
}

void ChargingEventsCrystalPageUiCtrl::ShowRow(const Row& row, int index)
{
    const auto quest = Events().GetChargingCrystalEventByIndex(index);
    const QuestInfo* info = quest ? Events().GetQuestInfoById(GetType(), quest->sheetId) : nullptr;
    // Either a missing quest or missing info hides the row, and its other parts are then left
    // untouched.
    row._listItem->SetActive(info);
    if (!info)
        return;
    constexpr int crystalsADay = 100;
    // The number is the place of the text's key in descMissionKey. A list that is too short or an
    // empty key hides that label.
    const std::pair<const Ref<UILabel>&, size_t> texts[] = {{row._eventTitle, 0}, {row._eventSubTitle, 1}, {row._rewardDesc, 2}};
    for (const auto& [label, place] : texts) {
        const bool hasText = place < info->descMissionKey.size() && !info->descMissionKey[place].empty();
        label->SetActive(hasText);
        if (hasText)
            label->SetText(Format(I18N::Translate<QuestLocalDB>(info->descMissionKey[place]), crystalsADay));
    }
    // Not bought: dimmed, with a buy button if there is a product. Bought but not yet paid today:
    // the claim button with its red mark. Paid today: the complete mark and neither button.
    const bool isBought = quest->state == QuestState::DONE, isPaid = isBought && IsPaidToday(index);
    const auto product = FindProduct(index);
    row._activateWord->SetActive(isBought);
    row._backDimmer->SetActive(!isBought);
    // A quest that is no longer DONE but was completed once keeps its counter.
    row._activateCounter->SetActive(isBought || quest->completeTime != 0);
    row._activateCounter->SetText(GetTimeLeftText(*quest, info->repeatDay));
    row._buyBt->SetActive(!isBought && product);
    row._buyBt->SetText(product ? priceText::GetWithUnit(product->price, product->price_us) : "");
    row._questCompleteBt->SetActive(isBought && !isPaid);
    row._questCompleteBt->ShowRedMark(isBought && !isPaid);
    row._complete->SetActive(isPaid);
}

// ---- Buying, and being paid ----

static int GetTouchedRow() { return UISmartButton::current->_btId == "1" ? 1 : 0; }

void ChargingEventsCrystalPageUiCtrl::OnClickBuyBt()
{
    // Read at once, while UISmartButton::current is still the tapped button; the callback below
    // gets the row by value.
    const int row = GetTouchedRow();
    const auto product = FindProduct(row);
    if (!product || IsWaiting())
        return;
    shop::TryBuyShopProduct(*this, {.product = product, .then = [this, row](const BuyShopProductResult&) {
                                        IPortal::Get().SendCustomTracking(
                                            row == 0 ? "Monthly Subscription" : "Premium Monthly Subscription");
                                        Refresh();
                                        talk::Tell(Tr("구매를_완료하였습니다"));
                                    }});
}

void ChargingEventsCrystalPageUiCtrl::OnClickMissionReward()
{
    if (IsWaiting())
        return;
    const int row = GetTouchedRow();
    talk::Send(*this, NetMissionReward({eventQuests::subscriptions[row].mission}, false, false),
        [this, row](const CompleteQuestResult& result) {
            if (result.result != 0)
                return missionRewards::TellFailure();
            // Looked up only now that the answer is here. If the mission is gone, no rewards are
            // shown, but the page is refreshed all the same. An answer without rewards falls back
            // to those that the table lists for the mission.
            if (const auto mission = FindMission(row))
                missionRewards::ShowTaken(*mission,
                    result.basicRewards.empty()
                        ? FromJson<std::vector<Reward>>(DailyMissionDB::Get().GetDef(mission->sheetId).reward)
                        : result.basicRewards);
            Refresh();
        });
}

void ChargingEventsCrystalPageUiCtrl::OnClickReward() { IShortcutManager::Get().GoTo(ShortcutIndexer::dailyMission); }

void ChargingEventsCrystalPageUiCtrl::OnClickCharging() { IShortcutManager::Get().GoTo(ShortcutIndexer::crystalShop); }
