#pragma once
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Title/CustomServerAddressFrameUi.h"

// The developers' way into the game: any account name, any server, or none. A screen of its own, and a part of the live title.
class DevTitleSceneMainUi : public UiCtrl {
public:
    void Setup() { _waitingLoginAck = false; }    // it shows again

    void OnClickStartOnlineWithoutTutorial();
    void OnClickStartOnlineWithTutorial();
    void OnClickStartOffline();
    void OnClickDemoBattle();
    void OnClickCutSceneTest();
    void OnClickStartNimbo();
    void OnClickResolutionCheckBox2();
    void OnSummitAccountName();

    void OnInit() override;

private:
    void StartOnline();
    void BeginSession(bool isOnline);
    void OnLogin(int errorCode);
    static void CreatePlayer(const Ref<DevTitleSceneMainUi>& screen, const std::string& name);
    static void GetPlayerStatus(const Ref<DevTitleSceneMainUi>& screen, void (*onSuccess)());
    static void EnterHome();

    Ref<UILabel> _buildInfo;
    Ref<UIInput> _accountName;
    Ref<CustomServerAddressFrameUi> _customServerAddressFrameUi;
    Ref<UISmartButton> _resolutionCheckBox2;
    bool _waitingLoginAck = false;    // a start is under way
    bool _forceResolution_3_2 = false;
    FIELDS_ON(DevTitleSceneMainUi, UiCtrl, _buildInfo, _accountName, _customServerAddressFrameUi, _resolutionCheckBox2)
    METHODS(DevTitleSceneMainUi, OnClickStartOnlineWithoutTutorial, OnClickStartOnlineWithTutorial, OnClickStartOffline,
        OnClickDemoBattle, OnClickCutSceneTest, OnClickStartNimbo, OnClickResolutionCheckBox2, OnSummitAccountName)
};
