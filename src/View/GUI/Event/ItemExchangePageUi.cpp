/*
 * Shows the exchanges of an event as a list and sends the one that the player picks. The page has
 * the manager update its quests, pairs each with its exchange data and hands both to the rows. A
 * row decides from the quest's state and the player's stock which of three looks it takes, and its
 * click comes back to the page as a sheet id. One request runs at a time, and the known errors get
 * texts of their own.
 */
#include "View/GUI/Event/ItemExchangePageUi.h"

#include "DB/I18N.h"
#include "Logic/Player/PlayerUtil.h"
#include "Protocol/QuestCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Quest/MissionRewards.h"

#include <algorithm>

COMPONENT(ChargingEventsItemExchangeListEntry)
COMPONENT(ChargingEventsItemExchangePageUiCtrl)

static bool IsHeld(const Reward& cost) { return PlayerUtil::GetPlayerAmount(cost) >= cost.quantity; }

void ChargingEventsItemExchangeListEntry::UpdateData(
    const Quest& quest, const ExchangeQuestInfo& info, std::function<void()> onExchange)
{
    // Open needs both: a resolved quest and enough of every item asked for. With costs of 30 and 5
    // and a stock of 30 and 4 the row stays unresolved.
    const bool isDone = quest.state == QuestState::DONE,
               isOpen = quest.state == QuestState::RESOLVED && std::ranges::all_of(info.goalItems, &IsHeld);
    _onExchange = std::move(onExchange);
    _xchCnt->SetText(info.descMissionKey.empty() || isDone ? "" : I18N::Translate<QuestLocalDB>(info.descMissionKey[0]));
    _unresolved->SetActive(!isDone && !isOpen);
    _getRewardBt->SetActive(isOpen);
    _completed->SetActive(isDone);
    // The row has a fixed number of slots. Those beyond the costs are hidden, since a row may have
    // shown a longer exchange before.
    for (size_t i = 0; i < _srcEntries.size(); i++) {
        const Cost& slot = _srcEntries[i];
        const bool isUsed = i < info.goalItems.size();
        slot._entry->SetActive(isUsed);
        slot._cnt->SetActive(isUsed);
        if (!isUsed)
            continue;
        const Reward& cost = info.goalItems[i];
        slot._entry->Setup(cost, {.showCount = false});
        slot._cnt->SetText("x" + I18N::Number(cost.quantity));
        slot._cnt->SetColor(IsHeld(cost) ? Color::Rgb(0xf4f0e4) : Color::Rgb(0xe2605a));
    }
    missionRewards::ShowIn(_destEntries, info.rewards);
}

void ChargingEventsItemExchangePageUiCtrl::ShowContent(bool keepScrollPos)
{
    IChargingEventsManager& events = IChargingEventsManager::Get();
    events.UpdateItemExchangeQuests(GetType());
    struct Exchange {
        std::shared_ptr<Quest> quest;
        ExchangeQuestInfo info;    // a copy: a new login brings other lists while this one shows
    };
    std::vector<Exchange> exchanges;
    for (int i = 0; i < events.GetQuestCount(GetType()); i++) {
        const auto quest = events.GetQuestByIndex(GetType(), i);
        // A quest without exchange data is left out, so from here on a row's index counts in this
        // vector and not in the manager.
        if (const ExchangeQuestInfo* info = events.GetItemExchangeEventInfoById(GetType(), quest->sheetId))
            exchanges.push_back({quest, *info});
    }
    // The list calls this after the function has returned, so it holds the exchanges by value.
    const auto fill = [this, exchanges](Object& entry, int index) {
        const auto& [quest, info] = exchanges.at(size_t(index));
        layouts::FindPart<ChargingEventsItemExchangeListEntry>(entry)->UpdateData(
            *quest, info, [this, id = quest->sheetId] { this->Exchange(id); });
    };
    _xchListView->Init(int(exchanges.size()), fill, {}, {}, keepScrollPos);
}

void ChargingEventsItemExchangePageUiCtrl::Exchange(int sheetId)
{
    if (IsWaiting())
        return;
    talk::Send(*this, NetExchangeItem({sheetId}), [this](const CompleteQuestResult& result) { ShowTaken(result.basicRewards); },
        {{ErrorCode::NoPermission, Tr("수호신_사용불가")}, {ErrorCode::NotEnoughCash, Tr("크리스탈_부족")},
            {ErrorCode::NotEnoughMoney, Tr("골드가_부족합니다.")},
            {ErrorCode::NotEnoughCompostion, Tr("필요_자원이_부족합니다.")},
            {ErrorCode::NotEnoughGuildMoney, Tr("왕국주화가_부족합니다.")},
            {ErrorCode::NotEnoughArenaMoney, Tr("투기장_주화가_부족합니다.")},
            {ErrorCode::NotEnoughAncientCoin, Tr("고대_주화_부족")}});
}
