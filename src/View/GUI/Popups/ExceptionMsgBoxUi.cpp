/*
 * Shows a failure in a small frame and in a big one that adds the details. OnInit fills both at
 * once, so the detail button only has to switch between them. The trace is reworked with colour
 * codes for the label alone; copying starts again from the parameter's own text.
 */
#include "View/GUI/Popups/ExceptionMsgBoxUi.h"

#include "DB/I18N.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Text/QvUtilText.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/Util/ClipboardUtil.h"

COMPONENT(ExceptionMsgBoxUi)

static std::string WithReplaced(std::string text, std::string_view what, std::string_view with)
{
    // Stepping over the inserted text keeps a replacement that contains what was searched, such as
    // "\r\n" for "\n", from being found again without end.
    for (size_t i = 0; (i = text.find(what, i)) != text.npos; i += with.size())
        text.replace(i, what.size(), with);
    return text;
}

// Each call on a line, its place in grey below it. Brackets would colour the label.
static std::string ToReadable(std::string trace)
{
    // The order matters. The trace's own brackets go first, because later entries insert colour
    // codes in brackets, and its newlines go before the entries that insert more of them. "Foo (at
    // Bar)" becomes Foo with a grey "(at Bar)" below it, and the [-] at the line's end stops the
    // grey.
    static constexpr std::pair<std::string_view, std::string_view> replacements[] = {{"[", "<"}, {"]", ">"}, {"\n", "[-]\r\n"},
        {" (at ", "\r\n[CCCCCC]    (at "}, {" in ", "\r\n[CCCCCC]    in "}, {"\\", "/"}};
    for (const auto& [what, with] : replacements)
        trace = WithReplaced(std::move(trace), what, with);
    return trace;
}

void ExceptionMsgBoxUi::OnInit()
{
    _smallFrameRoot->SetActive(true);
    _bigFrameRoot->SetActive(false);
    const bool isError = _uiParam->logType == LogType::Error;
    if (isError)
        for (const Ref<UIWidget>& frame : {_smallFrameRoot, _bigFrameRoot})
            frame->SetColor({1, 1, 0, 1});
    for (const Ref<UISmartButton>& button : _supressMsgBt)
        button->SetActive(isError);
    for (const Ref<UILabel>& title : {_title, _title2})
        title->SetText(_uiParam->title);
    for (const Ref<UILabel>& msg : {_msg, _msg2})
        msg->SetText(QvUtil::Unescape(_uiParam->msg));
    _stackTrace->SetText(ToReadable(_uiParam->stackTrace));
    _scrollView->ResetPosition();
}

void ExceptionMsgBoxUi::OnTest()
{
    ExceptionMsgBoxUiParam sample;
    sample.title = "Test";
    sample.msg = "Msg";
    for (int i = 0; i < 28; i++)
        sample.stackTrace += "Stack\n";
    SetUiParam(sample);
}

void ExceptionMsgBoxUi::OnClickDetailBt()
{
    _smallFrameRoot->SetActive(false);
    _bigFrameRoot->SetActive(true);
    _scrollView->ResetPosition();
}

void ExceptionMsgBoxUi::OnClickCopy()
{
    ClipboardUtil::SetClipboard(_uiParam->msg + "\r\n\r\n" + WithReplaced(_uiParam->stackTrace, "\n", "\r\n"));
    talk::Toast(Tr("클립보드_복사"));
}

void ExceptionMsgBoxUi::OnClickSupressMsg()
{
    ExceptionUtil::SupressErrorMsg(_uiParam->msg);
    Close();
}
