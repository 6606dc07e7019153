/*
 * Fills the exchange popup once from its parameters: the texts, the day's usage count, and the two
 * sides of the trade, which share one helper. No rate is applied here; both amounts arrive
 * ready-made.
 */
#include "View/GUI/Popups/ChargingPopUpUiCtrl.h"

#include "DB/I18N.h"
#include "Framework/Text/Format.h"
#include "Logic/Common/RewardNames.h"

COMPONENT(ChargingPopUpUiCtrl)

void ChargingPopUpUiCtrl::OnTest()
{
    SetUiParam(ChargingPopUpUiParam{.title = Tr("시험_환전"),
        .message = Tr("시험_환전_설명"),
        .buttonLabel = Tr("확인"),
        .dayCount = 2,
        .dayCountLimit = 5,
        .src = {30, PriceUnitType::Gem},
        .dest = {12000, PriceUnitType::Gold}});
}

static void ShowGoods(const ChargingPopUpUiParam::Goods& goods, UISprite& icon, UILabel& unit, UILabel& count)
{
    // Icon and written unit take each other's place: Unknown hides the sprite and shows
    // goods.unit, while other types blank the text.
    const bool hasIcon = goods.type != PriceUnitType::Unknown;
    icon.GetObject().SetActive(hasIcon);
    if (hasIcon)
        icon.SetSpriteName(GameViewUtil::GetPriceIconSpriteName(goods.type));
    unit.ShowText(hasIcon ? "" : goods.unit);
    count.SetText(I18N::Number(goods.count));
}

void ChargingPopUpUiCtrl::OnInit()
{
    // None used of a limit of 5 still shows 0/5; only 0 and 0 leaves the label blank.
    const bool isCounted = _uiParam->dayCount || _uiParam->dayCountLimit;
    _title->SetText(_uiParam->title);
    _message->SetText(_uiParam->message);
    _usage->ShowText(_uiParam->usage);
    _usageLimit->ShowText(isCounted ? Format("{0}/{1}", _uiParam->dayCount, _uiParam->dayCountLimit) : "");
    ShowGoods(_uiParam->src, *_srcUnit, *_srcUnit1, *_srcCount);
    ShowGoods(_uiParam->dest, *_destUnit, *_destUnit1, *_destCount);
    _btLabel->SetText(_uiParam->buttonLabel);
}
