#include "View/GUI/Test/TestPopupUi.h"

#include "DB/I18N.h"
#include "Framework/Text/Format.h"
#include "View/GUI/Base/GuiManager.h"

COMPONENT(TestChildUi)
COMPONENT(PopupTestUi1)

void TestChildUi::OnRefresh(int) { _count->SetText(Tr("시험_횟수_{0}_{1}", _clickCount, _seconds)); }

void TestChildUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s)
        return;
    _seconds++;
    SetNeedRefresh();
}

void PopupTestUi1::OnInit()
{
    _msg->SetText(Format("InstId:{0}", GetInstId()));
    GuiManager::Get().LoadChildUi(this, UiId::TestChildUi);
}

void PopupTestUi1::OnClickAnother() { Open(UiId::TestPopupUi1); }
