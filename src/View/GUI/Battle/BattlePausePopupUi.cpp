#include "View/GUI/Battle/BattlePausePopupUi.h"

#include "DB/I18N.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(BattlePausePopupUi)

void BattlePausePopupUi::OnClickConfig() { Open(UiId::GameConfigMainUi); }

void BattlePausePopupUi::OnClickQuit()
{
    SetActive(false);
    GuiManager::Get()
        .ShowMsgBox({}, Tr("전투_포기"), MsgBoxType::YesNo)
        ->SetResultCb([self = Ref<BattlePausePopupUi>(this)](const UiResult& result) {
            if (!self)
                return;
            self->SetActive(true);
            if (result.btId == ButtonId::Ok)
                self->Close(UiResult{quit});
        });
}
