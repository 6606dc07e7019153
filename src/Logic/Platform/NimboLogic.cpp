/*
 * Schedules and cancels notifications on both kinds of phones, keeps the player's login data, and
 * turns the store's answers into receipts. A purchase or a restore first keeps its callback; a
 * completion handler later builds the receipt from the result and the product's entry in
 * inAppDecriptionDic, and passes it to that callback. Buying and restoring share one callback, so
 * the later request takes the place of the earlier.
 */
#include "Logic/Platform/NimboLogic.h"

#include "DB/CurrencyCodeDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/I18N.h"
#include "Engine/Base/AtStart.h"
#include "Engine/Base/Numbers.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/Random.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Text/QvTextSymbols.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Platform/NimboFriends.h"
#include "Logic/Platform/QvAndroidPlugin.h"
#include "Logic/Platform/QvIOSPlugin.h"
#include "Logic/Quest/MissionTimes.h"
#include "Net/NetUtil.h"
#include "Ports/INetScreens.h"
#include "Ports/IScreens.h"

#include <algorithm>
#include <cmath>

InAppDescription::InAppDescription(std::string pid, std::string formattedString, std::string localizedTitle,
    std::string localizedDescription, std::string currencyCode, int64_t amountMicros)
    : _pid(std::move(pid)),
      _formattedString(std::move(formattedString)),
      _localizedTitle(std::move(localizedTitle)),
      _localizedDescription(std::move(localizedDescription)),
      _currencyCode(std::move(currencyCode))
{
    const double amount = double(amountMicros) * double(0.000001f);
    QvDebug::Log(Format("InAppDescription {0}: {1}", _pid, amount));
    // The float constant above isn't exactly a millionth: 4990000 gives about 4.98999999. Rounding
    // to thousandths makes it 4.99.
    _amountMicros = std::nearbyint(amount * 1000) / 1000;
    QvDebug::Log(Format("InAppDescription {0}: {1}", _pid, _amountMicros));
}

NimboLogic& NimboLogic::Get()
{
    static NimboLogic platform;
    return platform;
}

// One object fills both ports, so notifications and the store work on the same state.
AT_START([] {
    ILocalPush::Fill(&NimboLogic::Get());
    INimboStore::Fill(&NimboLogic::Get());
})

// ---- Notifications ----

void NimboLogic::RegisterLocalPush(const std::string& title, const std::string& msg, int pushId, int64_t afterSec)
{
    if (QvApplication::IsMobileAndroid()) {
        // The plugins take the delay before the id, the other way round from this method. For
        // Android the delay must also fit an int, which holds about 68 years of seconds.
        QvAndroidPlugin::RegisterNotification(title, msg, int(afterSec), pushId);
        QvDebug::Log(Format("RegisterLocalPush {0}, {1}, {2}, {3}", title, msg, pushId, afterSec));
    } else if (QvApplication::IsMobileIPhone()) {
        QvIOSPlugin::RegisterNotification(title, msg, afterSec, pushId);
    }
}

void NimboLogic::UnregisterLocalPush(int pushId)
{
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::UnregisterNotification(pushId);
    else if (QvApplication::IsMobileIPhone())
        QvIOSPlugin::UnregisterNotification(pushId);
}

// Missions that can only be done at their hours.
struct TimedMission {
    // Finds the mission in DailyMissionDB and is also the id of its first reminder. The next days
    // use id + 1 and id + 2, so two missions with ids closer than remindedDays would share a
    // reminder's id.
    int id;
    // The key that Tr looks up, not the text that the player reads.
    std::string_view text;
};
static constexpr TimedMission timedMissions[] = {
    {LocalPushId::DailyMissionId1, "접속푸시_하루의_시작"},
    {LocalPushId::DailyMissionId2, "접속푸시_활기찬_점심"},
    {LocalPushId::DailyMissionId3, "접속푸시_나른한_저녁"},
    {LocalPushId::DailyMissionId4, "접속푸시_호화로운_야식"},
};
// Cancelling runs over the same number of days. With a lower number, reminders that were
// registered earlier for the dropped days would no longer be cancelled.
static constexpr int remindedDays = 3;

// Each mission has three reminders, one a day. One whose hour has passed today comes on the fourth day instead.
static int64_t GetSecondsTo(int64_t beginTimeOfDay, int day, int64_t nowTimeOfDay)
{
    int64_t target = beginTimeOfDay + day * TimeStampConst::Day;
    // For a mission at 08:00, seen at 12:00, day 0 has passed and moves to 68 hours from now; days
    // 1 and 2 are 20 and 44 hours away. A start equal to now counts as passed, and a rest of less
    // than a second becomes 0.
    if (target <= nowTimeOfDay)
        target += remindedDays * TimeStampConst::Day;
    return (target - nowTimeOfDay) / TimeStampConst::Second;
}

void NimboLogic::SetLocalPushDailyMission(bool on)
{
    if (on)
        QvDebug::Log(Format("[test] SetDailyMissionPush QvApplication.IsMobile : {0}", QvApplication::IsMobile()));
    if (!QvApplication::IsMobile())
        return;
    // Read once before the loops, so that all reminders are measured from the same moment. It has
    // to be in the unit of beginTimeOfDay, milliseconds.
    const int64_t now = QuestUtil::GetTimeOfMissions().GetTotalMilliseconds();
    for (int day = 0; day < remindedDays; day++)
        for (const auto& [id, text] : timedMissions) {
            // Cancelling needs nothing but the id, so the mission isn't looked up and no text is
            // made.
            if (!on) {
                UnregisterLocalPush(id + day);
                continue;
            }
            const DailyMissionDef& mission = DailyMissionDB::Get().GetDef(id);
            RegisterLocalPush(mission.Title(), QvTextSymbols::InterpretText(Tr(text)), id + day,
                GetSecondsTo(mission.beginTimeOfDay(), day, now));
        }
}

int NimboLogic::randomPushId() { return 10000 + Random::Below(89999); }

// ---- The player ----

bool NimboLogic::GuestLogin()
{
    loginType = "guest";
    return true;
}

void NimboLogic::FillLoginInfo()
{
    // Without an id, a record that is already there stays as it is.
    if (facebookId.empty())
        return;
    auto& own = NimboFriends::Get().myFacebookInfo;
    // Made only when missing, so that other details in an existing record are kept.
    if (!own)
        own.emplace();
    own->appScopeId = facebookId;
}

bool NimboLogic::ShowReview()
{
    if (QvApplication::IsMobileAndroid())
        QvAndroidPlugin::hasInstalledAndroidMarket();
    return true;
}

// Puts up two things, the message and the waiting display. HideWaitCursor takes both down, so a
// caller who is done before the 60 seconds are over should call it.
void NimboLogic::ShowWaitCursor(const std::string& msg)
{
    constexpr float seconds = 60;
    INetScreens::Get().ShowInstantError(msg, seconds);
    NetUtil::ShowWaitingUI(0, true);
}

void NimboLogic::HideWaitCursor()
{
    IScreens::Get().CloseUi(UiId::InstantErrorUi);
    NetUtil::ShowWaitingUI(0, false);
}

// ---- The store ----

bool NimboLogic::IsSignedIn() const { return QvAndroidPlugin::isLoginedGoogle(); }

void NimboLogic::BuyInApp(const std::string& productId, int quantity, ReceiptDataCallback callback)
{
    // Kept before the plugin is called, so that an answer arriving during the call finds it.
    _receiptDataCallback = std::move(callback);
    QvIOSPlugin::BuyInApp(productId, quantity);    // other phones sell by the portal's orders
}

// Sends nothing itself: the callback waits until RestoreCompletionHandler is run with a result.
void NimboLogic::RestoreInApp(ReceiptDataCallback callback) { _receiptDataCallback = std::move(callback); }

std::string NimboLogic::GetText(const StoreResult& result, const std::string& key)
{
    const auto found = result.find(key);
    return found != result.end() && found->second.IsText() ? found->second.AsText() : "";
}

INimboStore::ReceiptData NimboLogic::MakeReceipt(const std::string& productId, const StoreResult& result) const
{
    ReceiptData receipt{.productId = productId};
    // An Apple receipt is a single text, while one from Google Play comes with a signature. On an
    // iPhone the signature stays empty.
    if (QvApplication::IsMobileIPhone()) {
        receipt.receipt = GetText(result, "APPLE_RECEIPT");
    } else {
        receipt.receipt = GetText(result, "GOOGLEPLAY_RECEIPT");
        receipt.signature = GetText(result, "GOOGLEPLAY_SIGNATURE");
    }
    const auto description = inAppDecriptionDic.find(productId);
    // A product without a description still gets its receipt, with price and currency left at
    // their defaults.
    if (description == inAppDecriptionDic.end())
        return receipt;
    receipt.price = description->second._amountMicros;
    const std::string& currency = description->second._currencyCode;
    // A currency that CurrencyCodeDB doesn't list is left out, but the price set above stays.
    if (!currency.empty() && std::ranges::count(CurrencyCodeDB::Get().GetAllDefs(), currency, &CurrencyCodeDef::code) > 0)
        receipt.currency = currency;
    return receipt;
}

// Passes the receipt on even when its text is empty, so that the buyer hears of the end of the
// purchase. RestoreCompletionHandler stops at an empty one instead.
void NimboLogic::NimboBuyCompletionHandler(const std::string& productId, const StoreResult& result)
{
    const ReceiptData receipt = MakeReceipt(productId, result);
    if (receipt.receipt.empty())
        QvDebug::Log("NimboBuyCompletionHandler: receipt is null");
    // Calls a copy, so the callback may begin another purchase and replace the member while it
    // runs. The member isn't emptied here: a further result reaches the same callback.
    if (const ReceiptDataCallback callback = _receiptDataCallback) {
        QvDebug::Log("_receiptDataCallback()");
        callback({receipt});
    }
}

void NimboLogic::RestoreCompletionHandler(const std::string& productId, const StoreResult& result)
{
    const ReceiptData receipt = MakeReceipt(productId, result);
    if (receipt.receipt.empty())
        return QvDebug::Log("ReceipData Empty");
    if (const ReceiptDataCallback callback = _receiptDataCallback)
        callback({receipt});
}

// Tries each "error" in turn until one is followed by a whole number in brackets, with spaces
// allowed around both. In "error: x, error (12)" the first has a colon where the bracket should
// be, and the second gives 12.
int NimboLogic::ExtractErrorCodeFromModuleErrorMessage(const std::string& msg)
{
    constexpr std::string_view word = "error";
    for (size_t at = msg.find(word); at != msg.npos; at = msg.find(word, at)) {
        at += word.size();
        const size_t open = msg.find_first_not_of(' ', at);
        if (open == msg.npos || msg[open] != '(')
            continue;
        const size_t first = msg.find_first_not_of(' ', open + 1), close = msg.find(')', open);
        // With no closing bracket from here to the end, a later "error" can't have one either.
        if (close == msg.npos)
            break;
        const size_t last = msg.find_last_not_of(' ', close - 1);
        // For empty brackets, first stands on the closing bracket and last on the opening one, so
        // first <= last fails and nothing is parsed.
        const auto code = first <= last ? ParseInt(std::string_view(msg).substr(first, last + 1 - first)) : std::nullopt;
        // A number too large for an int would change in the cast, so it is passed over and the
        // search goes on.
        if (code && *code == int(*code))
            return int(*code);
        at = close;
    }
    return 0;
}
