#pragma once
#include "View/GUI/Base/TabBaseUiCtrl.h"

// Switches for developers and testers. A small button that only their builds have opens it.
class DevOptionMainUiCtrl : public TabBaseUiCtrl {
public:
    const std::string& GetTabName() const;

    void OnTest() override { SetUiParam(TabBaseUiParam{}); }
    void OnClose() override { _currTab = GetMainTabIdx(); }

protected:
    std::vector<Tab> OnSetup() override;
    void OnInit_TabGroup() override;

private:
    static inline int _currTab = 0;    // where the last one was closed
};

class DevOptionOpenBt : public Component {
public:
    void OnClickDevOptionOpen();

private:
    FIELDS_ON(DevOptionOpenBt, Component)
    METHODS(DevOptionOpenBt, OnClickDevOptionOpen)
};
