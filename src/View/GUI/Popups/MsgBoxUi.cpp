/*
 * Runs the general message box. OnInit picks buttons and texts from the type flags; clicks and the
 * countdown then go through Answer, which marks the box as answered and closes it with a button
 * id. The tutorial's skip button is hidden by OnInit and brought back by OnClose.
 */
#include "View/GUI/Popups/MsgBoxUi.h"

#include "DB/I18N.h"
#include "Framework/Text/Format.h"
#include "Ports/IMainFrame.h"
#include "Ports/ITutorialManager.h"

#include <cmath>

COMPONENT(MsgBoxUi)

void MsgBoxUi::OnTest()
{
    SetUiParam(MsgBoxUiParam{.msgBoxType = MsgBoxType::OkCancel | MsgBoxType::CloseButton,
        .title = Tr("알림"),
        .msg = Tr("게임을_종료하시겠습니까?")});
}

void MsgBoxUi::OnInit()
{
    _isAnswered = false;
    ITutorialManager::Get().ShowOrHideSkipBt(false);
    ShowButtons();
    if (HasType(MsgBoxType::LeftAlign))
        _msgLb->SetAlignment(TextAlignment::Left);
    _closeBt->SetActive(HasType(MsgBoxType::CloseButton));
    if (_titleLb && !_uiParam->title.empty())
        _titleLb->SetText(_uiParam->title);
    if (_titleLb)
        _titleLb->SetActive(!_titleLb->GetText().empty());    // else there is a gap
    _msgLb->SetText(_uiParam->msg);
}

void MsgBoxUi::OnClose() { ITutorialManager::Get().ShowOrHideSkipBt(true); }

void MsgBoxUi::Answer(const char* btId)
{
    _isAnswered = true;
    Close(UiResult{btId});
}

void MsgBoxUi::ShowButtons()
{
    using enum MsgBoxType;
    // A type with none of these flags keeps the buttons as the layout has them.
    if (!HasType(Ok | OkCancel | YesNo | Bt1Bt2))
        return;
    const bool isAlone = HasType(Ok);
    _okBt->SetActive(!isAlone);
    _cancelBt->SetActive(!isAlone);
    _okBt2->SetActive(isAlone);
    // YesNo and Bt1Bt2 begin as yes and no; custom labels, if given, overwrite them below.
    if (!HasType(Ok | OkCancel)) {
        _okLb->SetLocalizeKey("예");
        _cancelLb->SetLocalizeKey("아니오");
    }
    const auto& labels = _uiParam->custumBtLabels;
    if (labels.empty())
        return;
    (isAlone ? _okLb2 : _okLb)->SetText(labels.at(0));
    // A row of two needs two custom labels, because at(1) throws on a shorter list.
    if (!isAlone)
        _cancelLb->SetText(labels.at(1));
}

// In real time: the box may stand above a game that is paused.
void MsgBoxUi::OnUpdate()
{
    if (_autoRetryTimer <= 0)
        return;
    // Clamping makes the countdown end at exactly 0, so DoOK runs once and the check above stops
    // later updates.
    _autoRetryTimer = std::max(0.0f, _autoRetryTimer - clocks.unscaledDelta);
    if (_autoRetryMsg) {
        _autoRetryMsg->SetActive(true);
        // Rounded up, so 2.1 seconds left reads 3, and 0 appears only at the very end.
        _autoRetryMsg->SetText(Tr("{0}초_후_재시도합니다", int(std::ceil(_autoRetryTimer))));
    }
    if (_autoRetryTimer == 0)
        DoOK();
}

void MsgBoxUi::OnLazyUpdate(LazyUpdateType type)
{
    if (onLazyUpdate)
        onLazyUpdate(type, *_msgLb);
}

// Boxes with special flags cannot be cancelled by the back key. It asks whether to quit instead.
EscapeKey MsgBoxUi::OnEscapeKey()
{
    using enum MsgBoxType;
    const MsgBoxType type = _uiParam->msgBoxType;
    // The first three are compared whole: OkCancel with CloseButton asks to quit, whereas Bt1Bt2
    // may carry further flags.
    if (Has(type, IgnoreEscapeKey) || !(type == Ok || type == OkCancel || type == YesNo || Has(type, Bt1Bt2)))
        return EscapeKey::AskToQuit;
    // A lone OK closes without an answer, so IsAnswered stays false.
    if (type == Ok)
        Close();
    else
        Answer(Has(type, Bt1Bt2) ? ButtonId::Close : ButtonId::Cancel);
    return EscapeKey::Taken;
}
