/*
 * Sends the typed coupon code to the portal on mobile; elsewhere a toast says where it can be
 * used, and nothing is sent.
 */
#include "View/GUI/Popups/CouponInputPopupUiCtrl.h"

#include "DB/I18N.h"
#include "Framework/Session/QvApplication.h"
#include "Ports/IPortal.h"
#include "View/GUI/Base/Talk.h"

COMPONENT(CouponInputPopupUiCtrl)

void CouponInputPopupUiCtrl::OnClickOkBt()
{
    if (!QvApplication::IsMobile())
        return talk::Toast(Tr("스마트폰에서 사용가능한 기능입니다."));
    IPortal::Get().SendCouponNumber(_couponInput->GetValue());
}
