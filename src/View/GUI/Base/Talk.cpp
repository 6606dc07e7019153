/*
 * Opens boxes and short-lived lines for screens, builds their handlers for server errors and runs
 * countdowns on labels. Boxes go through GuiManager, and their answers come back by SetResultCb.
 * Callbacks given with a screen hold the life of its current opening, so they do nothing once it
 * has closed. Two things are shared between calls: the toast on show and the last failure box.
 */
#include "View/GUI/Base/Talk.h"

#include "DB/I18N.h"
#include "Engine/Scene/Routine.h"
#include "Engine/Ui/UILabel.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Time/ClockManager.h"
#include "Ports/ITutorialManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/ExceptionMsgBoxUi.h"
#include "View/GUI/Popups/InstantErrorUiParam.h"
#include "View/GUI/Popups/MsgBoxUi.h"

#include <algorithm>
#include <utility>

// The cast is unchecked, so the UiId that was opened has to belong to class T.
template<class T> static Ref<T> As(const Ref<UiCtrl>& ui) { return static_cast<T*>(ui.Get()); }

// ---- Boxes ----

static MsgBoxUiParam MakeParam(std::string_view title, std::string_view text, MsgBoxType type, std::vector<std::string> buttons)
{
    return {.msgBoxType = type, .title = std::string(title), .msg = std::string(text), .custumBtLabels = std::move(buttons)};
}

// A tutorial covers all but the system's boxes, and would wait for one that cannot be touched.
Ref<MsgBoxUi> talk::ShowBox(
    std::string_view title, std::string_view text, MsgBoxType type, std::vector<std::string> buttons, Ref<UiCtrl> parent)
{
    // Only boxes with a lone OK are moved. One with a parent loses both parent and title, and
    // ShowSystemBox gives it the default title.
    if (type == MsgBoxType::Ok && ITutorialManager::Get().HasActiveTutorial())
        return ShowSystemBox(parent ? "" : title, text, type, std::move(buttons));
    return As<MsgBoxUi>(GuiManager::Get().ShowPopup(parent, UiId::MsgBoxUi, MakeParam(title, text, type, std::move(buttons))));
}

Ref<MsgBoxUi> talk::ShowSystemBox(
    std::string_view title, std::string_view text, MsgBoxType type, std::vector<std::string> buttons)
{
    const std::string shown = title.empty() ? Tr("알림") : std::string(title);
    return As<MsgBoxUi>(GuiManager::Get().ShowPopup(UiId::SystemMsgBoxUi, MakeParam(shown, text, type, std::move(buttons))));
}

// The engine counts its kinds of lines upwards from errors to exceptions.
Ref<ExceptionMsgBoxUi> talk::ShowFailure(LogType type, std::string_view text, std::string_view stackTrace)
{
    static Ref<ExceptionMsgBoxUi> box;
    // A box that is closing no longer counts as open, so the next failure gets a new one.
    const bool isOpen = box && box->GetUiState() != UiState::WillDestroy;
    // An equal or worse failure keeps its place: an error during an exception returns the
    // exception's box, while an exception during an error opens another.
    if (isOpen && box->GetLogType() >= type)
        return box;
    const bool isException = type == LogType::Exception;
    box = As<ExceptionMsgBoxUi>(GuiManager::Get().ShowPopup(ExceptionMsgBoxUiParam{.logType = type,
        .title = isException ? Tr("예외발생") : "개발자 에러창[aaaaaa](이 창은 게임을 중단시키지 않음)[-]",
        .msg = std::string(text),
        .stackTrace = std::string(stackTrace)}));
    return box;
}

static void WhenClosed(const Ref<MsgBoxUi>& box, UiCtrl& screen, bool onlyOk, std::function<void()> then)
{
    // If no box could be opened, the callback is never called.
    if (box)
        box->SetResultCb([life = screen.Opening().GetLife(), onlyOk, then = std::move(then)](const UiResult& result) {
            // With onlyOk false, any way of closing the box counts as an answer.
            if (life.IsAlive() && (!onlyOk || result.btId == ButtonId::Ok))
                then();
        });
}

static std::string TitleOrNotice(std::string_view title) { return title.empty() ? Tr("알림") : std::string(title); }

void talk::Tell(std::string_view text, std::string_view title) { ShowBox(TitleOrNotice(title), text); }

void talk::Tell(UiCtrl& screen, std::string_view text, std::function<void()> then, std::string_view title)
{
    WhenClosed(ShowBox(TitleOrNotice(title), text), screen, false, std::move(then));
}

void talk::Ask(UiCtrl& screen, std::string_view text, std::function<void()> then, std::string_view title)
{
    WhenClosed(ShowBox(TitleOrNotice(title), text, MsgBoxType::OkCancel), screen, true, std::move(then));
}

// ---- Lines that go away by themselves ----

// One at a time, also of several in the same frame.
static void OpenToast(UiId uiId, std::string text, float seconds)
{
    // Toast checks this before its delay; by now another line may have opened.
    if (talk::toast)
        return;
    const Ref<UiCtrl> ui = GuiManager::Get().ShowPopup(uiId, InstantErrorUiParam{.msg = std::move(text), .timeout = seconds});
    if (!ui)
        return;
    talk::toast = ui;
    ui->GetObject().SetLocalPosition(ui->GetObject().GetLocalPosition() + Vec3{0, -109, 0});
    // The line may have been replaced before its result arrives, and then the newer one must stay
    // registered.
    ui->SetResultCb([ui] {
        if (talk::toast == ui)
            talk::toast = nullptr;
    });
}

void talk::Toast(std::string_view text, float seconds, bool replacesOther, float delay)
{
    QvDebug::Log(Format("ShowInstantError: {0}", text));
    if (replacesOther)
        HideToast();
    // The text is copied because the view may no longer be valid after the delay.
    if (!toast)
        routines::After(
            &GuiManager::Get(), delay, [seconds, text = std::string(text)] { OpenToast(UiId::InstantErrorUi, text, seconds); });
}

void talk::PlainToast(std::string_view text)
{
    if (!toast)
        OpenToast(UiId::InstantErrorUi2, std::string(text), 1);
}

void talk::HideToast()
{
    // Cleared before closing, so a new line can open right away without waiting for the old one to
    // end.
    if (const Ref<UiCtrl> ui = std::exchange(toast, nullptr))
        ui->Close();
}

void talk::ShowWithEffect(std::string_view text, std::string_view sfxId, Vec3 place)
{
    if (showTextEffect)
        showTextEffect(text, sfxId, place);
    else
        Toast(text);
}

// ---- Requests ----

IResponseErrorProcess talk::HandleErrors(UiCtrl& screen, std::vector<OnError> errors)
{
    return [life = screen.Opening().GetLife(), errors = std::move(errors)](const NetError& error) {
        // If a code is listed twice, the first entry wins.
        const auto listed = std::ranges::find(errors, error.code, &OnError::code);
        if (listed == errors.end())
            return NetErrorResult::None;
        if (life.IsAlive())
            listed->then();
        // A listed error is used up even when the screen has closed, so the session does not
        // report it later.
        return NetErrorResult::Discard;
    };
}

IResponseErrorProcess talk::HandleRefusal(UiCtrl& screen, OnRefused onRefused)
{
    // Unlike HandleErrors, a closed screen leaves the error to the session here.
    return [life = screen.Opening().GetLife(), onRefused = std::move(onRefused)](
               const NetError& error) { return life.IsAlive() && !IsSentAgain(error) ? onRefused(error) : NetErrorResult::None; };
}

// ---- Countdowns ----

namespace {
    // Sits on the label's own object and rewrites its text each time the count of seconds changes,
    // until it reaches zero and disables itself.
    class LabelCountdown : public Component {
    public:
        int64_t until = 0;
        std::function<std::string(int64_t)> toText;
        std::function<void()> onZero;

        void Show()
        {
            // Rounded up, so zero appears only when the time is really over: 1500 ms left gives 2
            // and the text for 2000 ms, 1 ms left still gives 1.
            const int64_t left = std::max<int64_t>(0, until - ClockManager::serverTime()), seconds = (left + 999) / 1000;
            if (std::exchange(_shownSeconds, seconds) == seconds)
                return;
            GetObject().Get<UILabel>()->SetText(toText(seconds * 1000));
            if (seconds > 0)
                return;
            // Disabled before the callback runs, because that may start a new countdown on this
            // label, which must stay enabled. Taking onZero out first makes it run once and keeps
            // the new countdown's callback from being overwritten.
            SetEnabled(false);
            if (const auto then = std::exchange(onZero, nullptr))
                then();
        }
        void Begin()
        {
            // No count is ever -1, so the first Show writes the text even if the previous
            // countdown ended on the same number.
            _shownSeconds = -1;
            SetEnabled(true);
            Show();
        }
        void OnFrame() override { Show(); }

    private:
        int64_t _shownSeconds = -1;
        FIELDS_ON(LabelCountdown, Component)
    };
}

void talk::Countdown(UILabel& label, int64_t until, std::function<std::string(int64_t left)> toText, std::function<void()> onZero)
{
    // A label that has counted before reuses its component, so the new moment and callbacks
    // replace the old ones.
    auto& countdown = label.GetObject().GetOrAdd<LabelCountdown>();
    countdown.until = until;
    countdown.toText = std::move(toText);
    countdown.onZero = std::move(onZero);
    // A positive moment that has already passed shows zero and calls onZero within this very call.
    // At 0 or less onZero is never called.
    if (until > 0)
        return countdown.Begin();
    countdown.SetEnabled(false);
    label.SetText("∞");
}
