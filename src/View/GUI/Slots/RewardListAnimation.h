#pragma once
#include "Engine/Scene/Routine.h"
#include "View/GUI/Controls/UIVirtualList.h"

// Brings the rewards of a list into view one by one, each with its shine at the end.
//   UiUtil::InitRewardListAnimation(*_list);       hides them, once the list is filled
//   routines::Start(this, UiUtil::PlayRewardListAnimation(_list));
namespace UiUtil {
    void InitRewardListAnimation(UIVirtualList& list);
    Routine PlayRewardListAnimation(Ref<UIVirtualList> list);
}
