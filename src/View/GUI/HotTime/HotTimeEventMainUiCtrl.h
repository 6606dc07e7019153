#pragma once
#include "Engine/Ui/UITexture.h"
#include "Entity/TimedEvent.h"
#include "View/GUI/Base/UiCtrl.h"

// An icon for each bonus of the hot times that run now. Any screen may have it in its layout; without a hot time nothing shows.
class HotTimeEventMainUiCtrl : public UiCtrl {
public:
    void OnEnableUI() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClickIconBt();

private:
    void RefreshHotTimeEventUi();

    struct Buff {
        HotTime hotTime;
        int64_t endTime = 0;
        bool operator==(const Buff& o) const
        {
            return hotTime.hotTimeType == o.hotTime.hotTimeType && hotTime.value == o.hotTime.value && endTime == o.endTime;
        }
    };
    std::vector<Buff> FindBuffs() const;

    std::vector<Ref<UITexture>> _icons;    // each in a button whose id is its place
    std::vector<Buff> buffs;
    FIELDS_ON(HotTimeEventMainUiCtrl, UiCtrl, _icons)
    METHODS(HotTimeEventMainUiCtrl, OnClickIconBt)
};
