#pragma once
#include "Engine/Ui/UIInput.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPopupList.h"
#include "View/GUI/Base/UiCtrl.h"

// Lets developers choose or type the address of the game server.
class CustomServerAddressFrameUi : public UiCtrl {
public:
    void Setup(std::string formalAddress);    // shows the frame; empty: the address that it knows
    void OnClickSelectServer();
    void OnSelectServerPopupList();
    void OnSummitServerAddress();

private:
    struct Entry {
        std::string alias, url;
    };
    std::vector<Entry> GetEntries() const;
    void Apply(std::string_view alias);

    Ref<UILabel> _serverAliasName;
    Ref<UIInput> _serverAddressInput;
    Ref<UIPopupList> _serverPopupList;
    std::string _formalAddress;
    bool _serverPopupListFilled = false;
    FIELDS_ON(CustomServerAddressFrameUi, UiCtrl, _serverAliasName, _serverAddressInput, _serverPopupList)
    METHODS(CustomServerAddressFrameUi, OnClickSelectServer, OnSelectServerPopupList, OnSummitServerAddress)
};
