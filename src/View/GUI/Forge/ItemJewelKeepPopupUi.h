#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Forge/KeepingGemPopUpUiParam.h"
#include "View/GUI/Item/ItemInfoUi.h"

// Lets the player tick the sockets to keep, and says how many protection stones that takes.
class ItemJewelKeepPopupUi : public UiCtrlT<KeepingGemPopUpUiParam> {
public:
    static bool IsOffered();    // there is gear whose sockets can be kept

    // Asks only where stones help: for precious gear, and a player who has enough of them. Else `then` runs at once.
    static void AskSocketProtection(
        UiCtrl& screen, const std::shared_ptr<IItem>& gear, std::function<void(const KeepingGemPopUpUiResult&)> then);

    // Only lets him look at sockets and prices, or says why there is nothing to protect.
    static void ShowSocketProtection(UiCtrl& screen, const std::shared_ptr<IItem>& gear);

    void OnTest() override;
    void OnInit() override;

    void OnClickProtectCheckBt(int hole);
    void OnClickApplyBt();

private:
    static int GetPrice(int holeCount);    // of so many sockets together
    void ShowSlots();

    std::vector<SocketLine> _slots;
    std::vector<Ref<UISmartButton>> _slotChecker;
    Ref<UILabel> _stoneCount;
    std::vector<int> _holeIdx;
    FIELDS_ON(ItemJewelKeepPopupUi, UiCtrl, _slots, _slotChecker, _stoneCount)
    METHODS(ItemJewelKeepPopupUi, OnClickProtectCheckBt, OnClickApplyBt)
};
