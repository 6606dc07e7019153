/*
 * Message boxes for features that cannot be used, and the two steps around filling a scroll view:
 * Begin before its entries are put in, End after them.
 */
#include "View/Util/GameViewUtil.h"

#include "DB/I18N.h"
#include "Engine/Ui/UIScrollView.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Controls/UIVirtualList.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/Util/ScrollViewContent.h"

static void ShowMsg(std::string text, std::function<void()> onClosed)
{
    // There may be no box. Then onClosed is dropped and does not run.
    const Ref<MsgBoxUi> box = talk::ShowBox({}, std::move(text));
    if (box && onClosed)
        box->SetResultCb(std::move(onClosed));
}

void GameViewUtil::ShowMsg_NotImplemented(std::function<void()> onClosed) { ShowMsg(Tr("기능_구현_예정"), std::move(onClosed)); }

void GameViewUtil::ShowMsg_OfflineFeatured(std::function<void()> onClosed)
{
    ShowMsg("This functionality only works in the offline mode.", std::move(onClosed));
}

void GameViewUtil::BeginScrollViewContent(UIScrollView* scrollView)
{
    if (!scrollView)
        return;
    // The list frame above the view, if there is one, is initialised before the view goes back to
    // its start.
    if (const Ref<UIListViewFrame> frame = scrollView->GetObject().FindUp<UIListViewFrame>())
        frame->Init();
    scrollView->ResetPosition();
}

void GameViewUtil::EndScrollViewContent(UIScrollView* scrollView)
{
    if (scrollView)
        scrollView->ResetPosition();
}
