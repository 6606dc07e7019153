#pragma once
#include "View/GUI/Controls/UISmartTab.h"
#include "View/GUI/GameConfig/DeviceOptionEntryUi.h"
#include "View/GUI/GameConfig/OptionVolumeUi.h"

// Sound, picture and battle settings of the device. Each works at once; volumes are saved when the page closes.
class GameConfigGeneralPageUi : public UiCtrl {
public:
    void OnClickBgmMute();
    void OnClickFxMute();

    void OnInit() override;
    void OnRefresh(int flags) override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnClose() override;
    void OnAppQuit() override { OnClose(); }    // the window may close while the page is open

private:
    struct Switch;
    static const Switch switches[];

    void SetupVolumes();
    void SetupSwitch(const Switch& option);
    void SaveAndApply();
    void ShowTime();

    bool _deviceModified = false;    // a volume is not saved yet
    Ref<UISmartTab> _frameRateRadio;
    Ref<OptionVolumeUi> _bgmVolumeUi, _fxVolumeUi;
    Ref<UISmartButton> _bgmSoundMuteBt, _fxSoundMuteBt;
    Ref<DeviceOptionEntryUi> _bloomEffectEntryUi, _keepScreenOnEntryUi, _useNormalBattleVibrationEntryUi,
        _useBattleSteakVibrationEntryUi, _bossDirectionEntryUi, _skillDirectionEntryUi, _frameDownOnBattleStreakUi;
    Ref<UILabel> _timeDesc;
    FIELDS_ON(GameConfigGeneralPageUi, UiCtrl, _frameRateRadio, _bgmVolumeUi, _fxVolumeUi, _bgmSoundMuteBt, _fxSoundMuteBt,
        _bloomEffectEntryUi, _keepScreenOnEntryUi, _useNormalBattleVibrationEntryUi, _useBattleSteakVibrationEntryUi,
        _bossDirectionEntryUi, _skillDirectionEntryUi, _frameDownOnBattleStreakUi, _timeDesc)
    METHODS(GameConfigGeneralPageUi, OnClickBgmMute, OnClickFxMute)
};
