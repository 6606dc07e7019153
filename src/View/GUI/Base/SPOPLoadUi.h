#pragma once
#include "View/GUI/Base/GuiManager.h"

// Something to do once another scene is there. It serves as the callback of a scene change.
struct SPOP {
    virtual ~SPOP() = default;
    virtual void operator()() const {}
};

// Opens a screen:
//   LoadScene(SceneNames::Home, {}, ScenePush::None, SPOPLoadUi(UiCtrlType::Main, UiId::ForgeMainUi));
struct SPOPLoadUi : SPOP {
    UiCtrlType type;
    UiId uiId;
    UiParamPtr uiParam;
    UiPush uiPush;

    SPOPLoadUi(UiCtrlType type, UiId uiId, UiParamPtr uiParam = {}, UiPush uiPush = UiPush::None)
        : type(type),
          uiId(uiId),
          uiParam(std::move(uiParam)),
          uiPush(uiPush)
    {
    }
    void operator()() const override
    {
        if (type == UiCtrlType::Main)
            GuiManager::Get().LoadMainUi(uiId, uiParam, uiPush);
        else
            GuiManager::Get().ShowPopup(uiId, uiParam, uiPush);
    }
};
