/*
 * Collects growth that is shown at once and sends it in a single request. Use and Raise change the
 * hero on the spot and note what they changed; Send takes that change back, empties the batch and
 * then asks the server. The requests share a token, by which IsUnderWay sees the latest of them,
 * and an error handler, which chooses between a retry, silence and a message.
 */
#include "Logic/Hero/GrowthBatch.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Logic/LogicEvents.h"
#include "Net/Outcome.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/INetScreens.h"

using GrowthBatch::OnEnd;

static std::weak_ptr<int> underWay;    // kept by the callbacks of the request

bool GrowthBatch::IsUnderWay() { return !underWay.expired(); }

// The token lives as long as the callback does, so a request whose callback is destroyed uncalled
// does not stay under way. It is let go before onEnd runs, because onEnd may ask IsUnderWay or
// begin the next request.
static OnEnd BeginRequest(OnEnd onEnd)
{
    auto token = std::make_shared<int>();
    underWay = token;
    return [token, onEnd = std::move(onEnd)](bool isOk) mutable {
        token = nullptr;
        onEnd(isOk);
    };
}

// Errors of the session, not of the request, which is sent again once the session is back.
static bool IsOfSession(int code)
{
    using namespace ErrorCode;
    constexpr int codes[] = {
        ConnectWebSocketFirst, InspectingServer, Accountkick, IdBlocked, InvalidVersion, SessionExpired, LoggedInAnother};
    return std::ranges::count(codes, code);
}

static NetErrorResult HandleError(const NetError& error, std::string_view rolledBackKey)
{
    if (error.code == ErrorCode::RetryRequest)
        return NetErrorResult::Retry;
    if (error.code < 1 || IsOfSession(error.code))
        return NetErrorResult::None;
    // A batch has taken its change back before sending, so open pages are told here to show the
    // older values.
    LogicEvents::onCharactersModified();
    LogicEvents::onItemsModified();
    INetScreens::Get().ShowSystemMsgBox(
        {.text = Format("{0} (CODE: {1})\\n\\n{2}", Tr("서버오류_발생"), error.code, Tr(rolledBackKey))});
    return NetErrorResult::Discard;
}

// ---- Books ----

void BookBatch::Use(const std::vector<UseItem>& uses, const std::function<void(const DefaultResult&)>& onApplied)
{
    // Level and experience must be kept before the command below changes them, and only for the
    // first use of a batch. The list must not be empty then.
    if (IsEmpty())
        Keep(uses.front().targetId);
    for (const UseItem& use : uses) {
        if (const auto item = IItemManager::Get().FindItem(use.itemNo))
            _itemIds[use.itemNo] = item->itemId;
        // Repeated uses of an item are added up: 3 pieces and later 2 become one entry of 5.
        const auto known = std::ranges::find(_uses, use.itemNo, &UseItem::itemNo);
        if (known == _uses.end())
            _uses.push_back(use);
        else
            known->stack += use.stack;
    }
    const auto command = std::make_shared<NetStockItemUse>(uses);
    // The callback refers to locals, so it has to run before Use returns.
    command->DoRequest([&] { onApplied(command->result); }, {}, OnlineModeOpt::Offline);
}

void BookBatch::Keep(int64_t charNo)
{
    const auto hero = ICharacterManager::Get().GetCharacter(charNo);
    _charNo = charNo;
    _lvAndExp = {hero->lv, hero->exp};
}

void BookBatch::Restore()
{
    if (const auto hero = ICharacterManager::Get().FindCharacter(_charNo)) {
        hero->lv = _lvAndExp.lv;
        hero->exp = _lvAndExp.exp;
    }
    // Adds to the stack instead of setting it: of 10 books 4 are read and 2 arrive, so 8 + 4 gives
    // 12. An item that is gone is made again under its old number.
    for (const UseItem& use : _uses) {    // more may have come meanwhile
        if (const auto item = IItemManager::Get().FindItem(use.itemNo))
            item->stack += use.stack;
        else
            IItemManager::Get().CreateItem(ItemDB::Get().GetDef(_itemIds.at(use.itemNo)), use.itemNo, false)->stack = use.stack;
    }
}

void BookBatch::Send(OnEnd onEnd)
{
    if (IsEmpty())
        return onEnd(true);
    // Has to come before the exchange below, which empties the list that Restore reads.
    Restore();
    const auto outcome = std::make_shared<Outcome>(BeginRequest(std::move(onEnd)));
    NetSend(
        NetStockItemUse(std::exchange(_uses, {})), [outcome](const DefaultResult&) { outcome->Tell(true); },
        [outcome](const NetError& error) { return HandleError(error, "경험치물약_롤백_안내"); });
}

// ---- Skills ----

static const SkillBatch* unpaid = nullptr;

SkillBatch::~SkillBatch()
{
    // Otherwise LeaveOutUnpaid would read a batch that no longer exists.
    if (unpaid == this)
        unpaid = nullptr;
}

// Swaps the raised hero in the list for a copy and lowers only that, so the hero on the page keeps
// his levels. A skill at 7 with 2 levels unpaid is saved as 5.
void SkillBatch::LeaveOutUnpaid(std::vector<std::shared_ptr<Character>>& heroes)
{
    const auto raised = unpaid ? std::ranges::find(heroes, unpaid->_charNo, &Character::charNo) : heroes.end();
    if (raised == heroes.end())
        return;
    *raised = std::make_shared<Character>(**raised);
    for (const auto& [skillIdx, gained] : unpaid->_levels)
        (*raised)->skillLvs.at(size_t(skillIdx)) -= gained;
}

// One batch serves one hero: the levels add up by skill, but only the last charNo is kept. The
// gold is merely counted here.
void SkillBatch::Raise(int64_t charNo, int skillIdx, int levels, int gold)
{
    unpaid = this;
    _charNo = charNo;
    _levels[skillIdx] += levels;
    _gold += gold;
    ICharacterManager::Get().GetCharacter(charNo)->skillLvs.at(size_t(skillIdx)) += levels;
}

void SkillBatch::Send(OnEnd onEnd)
{
    // The batch is empty and no longer unpaid before the request starts, so onEnd may already
    // raise skills again.
    const auto levels = std::exchange(_levels, {});
    _gold = 0;
    unpaid = nullptr;
    if (const auto hero = levels.empty() ? nullptr : ICharacterManager::Get().FindCharacter(_charNo))
        for (const auto& [skillIdx, gained] : levels)
            hero->skillLvs.at(size_t(skillIdx)) -= gained;
    Send(_charNo, levels, std::move(onEnd));
}

void SkillBatch::Send(int64_t charNo, const std::map<int, int>& levels, OnEnd onEnd)
{
    std::vector<SkillupCharacter> skillUps;
    for (const auto& [skillIdx, gained] : levels)
        if (gained > 0)
            skillUps.push_back({skillIdx, gained});
    if (skillUps.empty())
        return onEnd(true);
    ICharacterManager::Get().SendSkillLevelUp(charNo, skillUps, {}, BeginRequest(std::move(onEnd)),
        [](const NetError& error) { return HandleError(error, "스킬레벨업_롤백_안내"); });
}
