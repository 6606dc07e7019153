#pragma once
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Forge/ForgePageUi.h"
#include "View/GUI/Item/ItemInfoUi.h"

// Rolls the sub options of a piece of gear anew, for tickets or else for gems.
class ItemOptionPageUi : public ForgePageUi {
public:
    void OnClickOptionChangeBt();

protected:
    void ShowItem() override;

private:
    struct OptDesc {
        Ref<Object> line;
        Ref<UILabel> name, value;
        FIELDS(OptDesc, line, name, value)
    };
    int64_t GetTicketNo() const;    // 0: gems have to pay
    void ShowPrice();

    std::vector<OptDesc> _opts;
    std::vector<SocketLine> _slots;
    Ref<UILabel> _optChangeListLb, _goldCost;
    Ref<UISprite> _goldCostUnit;
    Ref<UISmartButton> _startBt;
    FIELDS_ON(ItemOptionPageUi, ForgePageUi, _opts, _slots, _optChangeListLb, _goldCost, _goldCostUnit, _startBt)
    METHODS(ItemOptionPageUi, OnClickOptionChangeBt)
};
