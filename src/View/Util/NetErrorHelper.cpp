/*
 * Looks up an error code in the caller's list and shows the box that belongs to it.
 */
#include "View/Util/NetErrorHelper.h"

#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/MsgBoxUi.h"

#include <algorithm>

NetErrorResult NetErrorHelper::ShowErrorMsg(const NetError& error, const std::vector<NetErrorParam>& paramList)
{
    const auto param = std::ranges::find(paramList, error.code, &NetErrorParam::code);
    if (param == paramList.end())
        return NetErrorResult::None;
    const Ref<MsgBoxUi> box = talk::ShowBox(param->title, param->message, param->type);
    if (box && param->onPerform)
        box->SetResultCb(param->onPerform);
    // A listed error counts as dealt with even if no box came up. Then onPerform does not run.
    return NetErrorResult::Discard;
}
