#pragma once
#include "Engine/Ui/UILabel.h"
#include "Framework/Fills.h"
#include "Ports/ITitleScreen.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/GUI/Title/CustomServerAddressFrameUi.h"

// The title: shows how far the way to the realm has come, and takes the touch that begins it. See TitleFlow.
class LiveTitleSceneMainUi : public UiCtrl, public Fills<ITitleScreen> {
public:
    void OnClickServerSelectBt();
    void OnClickLangSelectBt();
    void OnClickDevTitleUiShowBt();
    bool ReInitialize() override;
    bool DoKelmoReLogin() override;
    void ShowDeveloperFeatures();    // for developers who know where to drag

    void OnInit() override;
    void OnUpdate() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void Show();
    std::string MakeBundleVersionText() const;

    Ref<UILabel> _applicationVersion, _bundleVersion, _csCode, _currServerNameLb, _currLangNameLb, _statusIndicator;
    Ref<Object> _touchScreen, _devTitleUiGo;
    Ref<CustomServerAddressFrameUi> _customServerAddressFrameUi;
    Ref<UISmartButton> _devTitleUiShowBt, _serverSelectBt, _langSelectBt;
    std::vector<Ref<Object>> _Bi;    // the game's name, by LangType
    bool _developerFeatureShow = false;
    FIELDS_ON(LiveTitleSceneMainUi, UiCtrl, _applicationVersion, _bundleVersion, _csCode, _currServerNameLb, _currLangNameLb,
        _statusIndicator, _touchScreen, _devTitleUiGo, _customServerAddressFrameUi, _devTitleUiShowBt, _serverSelectBt,
        _langSelectBt, _Bi)
    METHODS(LiveTitleSceneMainUi, OnClickServerSelectBt, OnClickLangSelectBt, OnClickDevTitleUiShowBt)
};

// The whole screen, behind its buttons: a touch begins the game.
class TitleTouchArea : public Component {
public:
    void OnClick();

private:
    FIELDS_ON(TitleTouchArea, Component)
    METHODS(TitleTouchArea, OnClick)
};
