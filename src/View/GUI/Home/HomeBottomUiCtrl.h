#pragma once
#include "Engine/Ui/Tweens.h"
#include "View/GUI/Base/UiCtrl.h"

// The main menu along the bottom of the home realm. It stays loaded until the player logs out and shows while the lobby does. Tutorials,
// shortcuts and other screens open the same places through its static methods.
class HomeBottomUiCtrl : public UiCtrl {
public:
    static inline Ref<HomeBottomUiCtrl> Instance;

    static void HandleMissionMenu();
    static void HandleHeroBag();
    static void HandleSummonMenu();
    static void HandleShopMenu();
    static void HandlePackageShopMenu();
    static void HandleGuildMenu(std::function<void(bool hasOpened)> onEnd = {});
    static void HandleInvenMenu();

    void StartParkingAnimation(bool isParking);
    void OnClickMenuBt();

    void OnInit() override;
    void OnEnableUI() override;
    void OnUpdate() override;
    void OnRefresh(int flags) override;
    void OnClose() override;

private:
    enum MainMenuIdx { Quest, Barrack, Summon, Shop, Package, Guild, Inventory };
    void OnUiEnabled(const UiCtrl& ui, bool enabled);
    void PlaceButtons();
    void ShowEventMarks();

    std::vector<Ref<UISmartButton>> _buttons;
    std::vector<Ref<Object>> _btPosList;    // where the first, the second … button that shows stands
    Ref<TweenPosition> _slideAnim;          // as it comes in
    Ref<Object> _parkingUi;
    Ref<Object> _packageShopNew, _shopEvent, _summonEvent, _packageEvent;    // something is new, or an event runs there
    FIELDS_ON(HomeBottomUiCtrl, UiCtrl, _buttons, _btPosList, _parkingUi, _slideAnim, _packageShopNew, _shopEvent, _summonEvent,
        _packageEvent)
    METHODS(HomeBottomUiCtrl, OnClickMenuBt)
};
