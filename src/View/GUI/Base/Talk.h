#pragma once
#include "Framework/Log/LogType.h"
#include "Net/NetProtocolGeneric.h"
#include "Ports/MsgBoxType.h"
#include "View/GUI/Base/UiCtrl.h"

class ExceptionMsgBoxUi;
class MsgBoxUi;
class UILabel;

// What screens say and ask, in one line each. Texts come translated. What should happen afterwards only happens while the screen is
// still open.
//
//   talk::Ask(*this, Tr("탈퇴_경고"), [this] {
//       talk::Send(*this, NetRemoveAccount(), [this](const DefaultResult&) { Close(); }, {{ErrorCode::InvalidID, Tr("탈퇴한_계정")}});
//   });
namespace talk {
    // The title is "Notice" unless you give another.
    void Tell(std::string_view text, std::string_view title = {});    // a box with an OK button
    void Tell(UiCtrl& screen, std::string_view text, std::function<void()> then, std::string_view title = {});
    void Ask(UiCtrl& screen, std::string_view text, std::function<void()> then, std::string_view title = {});    // only after OK

    // A line that goes away by itself. While one shows, others are dropped unless they replace it.
    void Toast(std::string_view text, float seconds = 1, bool replacesOther = false, float delay = 0);
    void PlainToast(std::string_view text);    // without movement
    void HideToast();
    inline Ref<UiCtrl> toast;    // that shows

    // Boxes with a title, a kind or buttons of their own. The answer comes by SetResultCb.
    Ref<MsgBoxUi> ShowBox(std::string_view title, std::string_view text, MsgBoxType type = MsgBoxType::Ok,
        std::vector<std::string> buttons = {}, Ref<UiCtrl> parent = {});
    // Above everything, even tutorials.
    Ref<MsgBoxUi> ShowSystemBox(
        std::string_view title, std::string_view text, MsgBoxType type = MsgBoxType::Ok, std::vector<std::string> buttons = {});
    // A failure, unless a worse one is shown already.
    Ref<ExceptionMsgBoxUi> ShowFailure(LogType type, std::string_view text, std::string_view stackTrace);
    // A text that an effect brings into view, such as "InstantMsgPopup". The effects fill it in; until then it is a line.
    void ShowWithEffect(std::string_view text, std::string_view sfxId, Vec3 place);
    inline std::function<void(std::string_view text, std::string_view sfxId, Vec3 place)> showTextEffect;

    // An error of the server that the screen expects: a box with that text, or whatever else it does.
    struct OnError {
        int code;
        std::function<void()> then;
        OnError(int code, std::string text) : code(code), then([text = std::move(text)] { Tell(text); }) {}
        OnError(int code, std::function<void()> then) : code(code), then(std::move(then)) {}
    };
    IResponseErrorProcess HandleErrors(UiCtrl& screen, std::vector<OnError> errors);
    // Any refusal. Not a connection that fails: then the session asks again, and the outcome is still open.
    using OnRefused = std::function<NetErrorResult(const NetError&)>;    // None: the session tells the player
    IResponseErrorProcess HandleRefusal(UiCtrl& screen, OnRefused onRefused);

    // Sends a command. The screen IsWaiting until it has come to any end. Errors that are not listed are the session's.
    template<class Command> bool SendWith(
        UiCtrl& screen, Command command, std::function<void(typename Command::Result&)> onOk, IResponseErrorProcess onError)
    {
        const auto waiting = std::make_shared<UiCtrl::Waiting>(screen);
        return NetSend(
            std::move(command),
            [waiting, life = screen.Opening().GetLife(), onOk](typename Command::Result& result) {
                waiting->End();
                if (onOk && life.IsAlive())
                    onOk(result);
            },
            [waiting, onError = std::move(onError)](const NetError& error) { return onError(error); });
    }
    template<class Command> bool Send(UiCtrl& screen, Command command, std::function<void(typename Command::Result&)> onOk = {},
        std::vector<OnError> errors = {})
    {
        return SendWith(screen, std::move(command), std::move(onOk), HandleErrors(screen, std::move(errors)));
    }
    //   talk::Send(*this, NetArenaStart(), [this](…) { Begin(); }, [this](const NetError&) { return ShowWayBack(); });
    template<class Command, class F>
    requires std::is_invocable_r_v<NetErrorResult, F, const NetError&>
    bool Send(UiCtrl& screen, Command command, std::function<void(typename Command::Result&)> onOk, F onRefused)
    {
        return SendWith(screen, std::move(command), std::move(onOk), HandleRefusal(screen, std::move(onRefused)));
    }

    // Writes the time that is left until a moment of the server's clock, in milliseconds, whenever another second has passed.
    // "∞" for a moment of 0 or less. A label counts down to one thing at a time.
    void Countdown(
        UILabel& label, int64_t until, std::function<std::string(int64_t left)> toText, std::function<void()> onZero = {});
}
