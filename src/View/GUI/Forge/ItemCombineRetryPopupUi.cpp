/*
 * Shows the price and the remaining attempts that its opener passes in, and reports a press of the
 * retry button as its result; charging is left to others.
 */
#include "View/GUI/Forge/ItemCombineRetryPopupUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"

COMPONENT(ItemCombineRetryPopupUi)

void ItemCombineRetryPopupUi::OnTest() { SetUiParam(ItemCombineRetryPopupUiParam{._retryCnt = 1, ._cash = 20}); }

void ItemCombineRetryPopupUi::OnInit()
{
    const int limit = MiscDB::Get().maxRetryCombineCnt();
    // Includes the attempt on offer: one failure out of 3 gives 3/3.
    _remainingCntLb->SetText(Tr("남은_횟수_({0}/{1})", limit - _uiParam->_retryCnt + 1, limit));
    _priceLb->SetText(std::to_string(_uiParam->_cash));
}

void ItemCombineRetryPopupUi::OnClickRetryBt() { Close(ItemCombineRetryPopupUiResult{{ButtonId::Ok}, true}); }
