#include "View/GUI/Base/Talk.h"

#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "Framework/Time/ClockManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"

#include <algorithm>
#include <utility>

static Ref<MsgBoxUi> ShowBox(std::string_view text, MsgBoxType type)
{
    return GuiManager::Instance->ShowMsgBox(Tr("알림"), text, type);
}

static void WhenClosed(const Ref<MsgBoxUi>& box, UiCtrl& screen, bool onlyOk, std::function<void()> then)
{
    if (box)
        box->SetResultCb([life = screen.Opening().GetLife(), onlyOk, then = std::move(then)](const UiResult& result) {
            if (life.IsAlive() && (!onlyOk || result.btId == ButtonId::Ok))
                then();
        });
}

void talk::Tell(std::string_view text) { ShowBox(text, MsgBoxType::Ok); }

void talk::Tell(UiCtrl& screen, std::string_view text, std::function<void()> then)
{
    WhenClosed(ShowBox(text, MsgBoxType::Ok), screen, false, std::move(then));
}

void talk::Ask(UiCtrl& screen, std::string_view text, std::function<void()> then)
{
    WhenClosed(ShowBox(text, MsgBoxType::OkCancel), screen, true, std::move(then));
}

void talk::Toast(std::string_view text) { GuiManager::Instance->ShowInstantError(text); }

IResponseErrorProcess talk::HandleErrors(UiCtrl& screen, std::vector<OnError> errors)
{
    return [life = screen.Opening().GetLife(), errors = std::move(errors)](const NetError& error) {
        const auto listed = std::ranges::find(errors, error.code, &OnError::code);
        if (listed == errors.end())
            return NetErrorResult::None;
        if (life.IsAlive())
            listed->then();
        return NetErrorResult::Discard;
    };
}

// ---- Countdowns ----

namespace {
    class LabelCountdown : public Component {
    public:
        int64_t until = 0;
        std::function<std::string(int64_t)> toText;
        std::function<void()> onZero;

        void Show()
        {
            const int64_t left = std::max<int64_t>(0, until - ClockManager::serverTime()), seconds = (left + 999) / 1000;
            if (std::exchange(_shownSeconds, seconds) == seconds)
                return;
            GetObject().Get<UILabel>()->SetText(toText(seconds * 1000));
            if (seconds > 0)
                return;
            SetEnabled(false);
            if (const auto then = std::exchange(onZero, nullptr))
                then();
        }
        void Begin()
        {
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
    auto& countdown = label.GetObject().GetOrAdd<LabelCountdown>();
    countdown.until = until;
    countdown.toText = std::move(toText);
    countdown.onZero = std::move(onZero);
    if (until > 0)
        return countdown.Begin();
    countdown.SetEnabled(false);
    label.SetText("∞");
}
