/*
 * Opens the settings, or hides the window behind a yes/no question and closes it with the quit
 * result once the answer is Ok.
 */
#include "View/GUI/Battle/BattlePausePopupUi.h"

#include "DB/I18N.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"

#include <utility>

COMPONENT(BattlePausePopupUi)

void BattlePausePopupUi::OnClickConfig() { Open(UiId::GameConfigMainUi); }

void BattlePausePopupUi::OnClickQuit()
{
    SetActive(false);
    _question = talk::ShowBox({}, Tr("전투_포기"), MsgBoxType::YesNo);
    _question->SetResultCb([self = Ref<BattlePausePopupUi>(this)](const UiResult& result) {
        // Emptying _question first lets one answer count. OnClose empties it before closing the
        // box, so a late result ends here.
        if (!self || !std::exchange(self->_question, {}))
            return;
        self->SetActive(true);
        if (result.btId == ButtonId::Ok)
            self->Close(UiResult{quit});
    });
}

// The battle may end while the question is open, for example when others win the spot.
void BattlePausePopupUi::OnClose()
{
    if (const Ref<UiCtrl> question = std::exchange(_question, {}))
        question->Close();
}
