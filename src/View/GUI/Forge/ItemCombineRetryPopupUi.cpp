#include "View/GUI/Forge/ItemCombineRetryPopupUi.h"

#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "DB/MiscDB.h"
#include "Ports/IItemManager.h"

COMPONENT(ItemCombineRetryPopupUi)

void ItemCombineRetryPopupUi::OnTest()
{
    SetUiParam(ItemCombineRetryPopupUiParam{
        .item = IItemManager::Get().CreateItem(ItemDB::Inst().GetDef(110405), 0, true), ._retryCnt = 1, ._cash = 20});
}

void ItemCombineRetryPopupUi::OnInit()
{
    const int limit = MiscDB::Inst().maxRetryCombineCnt();
    if (_uiParam->item)
        _failResultItemUi->UpdateWith(*_uiParam->item);
    _failInfoLb->SetText(Tr("합성실패_재료장비_파괴_루비소모_최대{0}회까지_재합성가능", limit));
    _remainingCntLb->SetText(Tr("남은_횟수_({0}/{1})", limit - _uiParam->_retryCnt + 1, limit));
    _priceLb->SetText(std::to_string(_uiParam->_cash));
}

void ItemCombineRetryPopupUi::OnClickRetryBt() { Close(ItemCombineRetryPopupUiResult{{ButtonId::Ok}, true}); }
