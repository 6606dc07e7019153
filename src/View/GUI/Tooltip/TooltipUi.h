#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Tooltip/TooltipPlacement.h"

// What all tooltips share: of each kind one is open at a time, and the back key closes it. The touch that closed it does not open
// it again.
template<class Self, class Param> class TooltipUi : public UiCtrlT<Param> {
public:
    static inline Ref<Self> Instance;
    static bool CheckFastReOpen(int targetId) { return _fastReOpen.Check(targetId); }

    // In place of the one that is open
    static void Replace(const Object& touched, Param param)
    {
        if (Instance)
            Instance->Close();
        UiUtil::OpenTooltip(Param::screen, std::move(param), touched);
    }
    // The same for icons that are tapped, not held
    static void ShowFor(const Object& touched, Param param)
    {
        if (!CheckFastReOpen(touched.GetInstanceId()))
            Replace(touched, std::move(param));
    }

    void OnInit() override { Instance = static_cast<Self*>(this); }
    void OnClose() override
    {
        _fastReOpen.OnClosed();
        Instance = nullptr;
    }
    EscapeKey OnEscapeKey() override
    {
        this->Close();
        return EscapeKey::Taken;
    }

private:
    static inline FastReOpen _fastReOpen;
};
