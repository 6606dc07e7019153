#pragma once
#include "Engine/Ui/UIInput.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/GameConfig/PlayerNamePopupUiParam.h"

// Takes a name for the player: his first one for nothing, any other for crystals. It stays open until a name has been accepted.
class PlayerNamePopupUi : public UiCtrlT<PlayerNamePopupUiParam> {
public:
    using Mode = PlayerNamePopupUiParam::Mode;

    void OnClickAutoGen();
    void OnClickOkBt();

    void OnTest() override;
    void OnInit() override;

private:
    std::string FindFault(const std::string& name) const;    // empty: the name may be taken
    void SendCreateNameRequest(const std::string& newName);
    void TakeName(const std::string& newName);

    Mode _mode{};
    Ref<UILabel> _title, _caution;
    Ref<UIInput> _userName;
    Ref<UISmartButton> _closeBt, _autoGenBt;
    FIELDS_ON(PlayerNamePopupUi, UiCtrl, _title, _userName, _caution, _closeBt, _autoGenBt)
    METHODS(PlayerNamePopupUi, OnClickAutoGen, OnClickOkBt)
};
