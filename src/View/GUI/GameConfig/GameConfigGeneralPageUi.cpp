/*
 * Shows the device's settings and writes each change into the DeviceConfig singleton at once.
 * Frame rate, mutes and switches go through SaveAndApply, which stores the config and has the main
 * frame apply it. The volume sliders reach the sound manager directly and only set
 * _deviceModified, so dragging does not save at every step; OnClose saves what is still pending.
 * The on/off rows come from one table, and a lazy update redraws the clocks.
 */
#include "View/GUI/GameConfig/GameConfigGeneralPageUi.h"

#include "DB/I18N.h"
#include "Engine/Draw/Bloom.h"
#include "Engine/Scene/World.h"
#include "Engine/Window/Window.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/ViewSettings.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Battle/IBattleSimulator.h"
#include "Logic/BattleStreakStatus.h"
#include "Logic/Option/DeviceConfig.h"
#include "Ports/IMainFrame.h"
#include "View/Sound/SoundManager.h"

COMPONENT(GameConfigGeneralPageUi)

static DeviceConfig& Device() { return DeviceConfig::instance(); }

// ---- What a switch does besides being saved ----

static void VibrateOnce(bool isOn)
{
    if (isOn)
        window::Vibrate();
}

static void ApplyBloom(bool isOn)
{
    // Without a battle simulator no Bloom is touched; the choice itself is already in the config
    // by then.
    if (!IBattleSimulator_::Instance)
        return;
    for (const Ref<Bloom>& bloom : world::All<Bloom>())
        bloom->SetEnabled(isOn);
}

static void ApplyFrameDown(bool isOn)
{
    // Takes hold at once only when switched on while a streak is progressing; otherwise this does
    // nothing.
    if (isOn && BattleStreakStatus::IsProgressing())
        BattleStreakStatus::TryRestrictFrameRate();
}

// One on/off row as data: the widget that shows it, its text keys, the config flag it reads and
// writes, and an optional extra step after a change. The pointers to members name no particular
// page, so one static table serves every instance.
struct GameConfigGeneralPageUi::Switch {
    Ref<DeviceOptionEntryUi> GameConfigGeneralPageUi::*row;
    const char *title, *help;
    bool DeviceConfig::*value;
    void (*apply)(bool isOn) = nullptr;
};

// The handlers made in SetupSwitch keep references to these entries, which holds because the table
// is static and outlives every page.
const GameConfigGeneralPageUi::Switch GameConfigGeneralPageUi::switches[] = {
    {&GameConfigGeneralPageUi::_keepScreenOnEntryUi, "화면_꺼짐_방지", "화면_꺼짐_방지_도움말", &DeviceConfig::keepScreenOn},
    {&GameConfigGeneralPageUi::_useNormalBattleVibrationEntryUi, "기본전투_진동_기능", "진동_기능_도움말",
        &DeviceConfig::useNormalBattleVibration, VibrateOnce},
    {&GameConfigGeneralPageUi::_useBattleSteakVibrationEntryUi, "연속전투_진동_기능", "진동_기능_도움말",
        &DeviceConfig::useBattleSteakVibration, VibrateOnce},
    {&GameConfigGeneralPageUi::_bossDirectionEntryUi, "보스연출켜기", "보스연출켜기_도움말", &DeviceConfig::useBossMotion},
    {&GameConfigGeneralPageUi::_skillDirectionEntryUi, "스킬연출켜기", "스킬연출켜기_도움말", &DeviceConfig::useSkillDirection},
    {&GameConfigGeneralPageUi::_bloomEffectEntryUi, "블룸효과켜기", "블룸효과켜기_도움말", &DeviceConfig::useBloomEffect,
        ApplyBloom},
    {&GameConfigGeneralPageUi::_frameDownOnBattleStreakUi, "연속전투시_프레임다운", "연속전투시_프레임다운_도움말",
        &DeviceConfig::useFrameDownOnBattleStreak, ApplyFrameDown},
};

// ---- The page ----

void GameConfigGeneralPageUi::OnInit()
{
    _deviceModified = false;
    Refresh();
    ShowTime();
}

void GameConfigGeneralPageUi::OnRefresh(int)
{
    // The stored value is the tab's index itself, so reordering the tabs in the layout would
    // change what saved settings mean.
    _frameRateRadio->Setup(
        Device().frameRateType,
        [this] {
            Device().frameRateType = _frameRateRadio->GetTabIdx();
            SaveAndApply();
        },
        false);
    SetupVolumes();
    _bgmSoundMuteBt->Select(Device().bgmSoundOff);
    _fxSoundMuteBt->Select(Device().fxSoundOff);
    for (const Switch& option : switches)
        SetupSwitch(option);
    // On mobile the two vibration rows appear only where the device can vibrate. Apple devices are
    // judged by machine name, where one containing "iPad" means no; others are asked directly.
    // Elsewhere the rows stay as they are.
    if (QvApplication::IsMobile()) {
        const bool canVibrate = QvApplication::IsMobileIPhone()
            ? QvApplication::GetMachineName().find("iPad") == std::string::npos
            : window::CanVibrate();
        _useNormalBattleVibrationEntryUi->SetActive(canVibrate);
        _useBattleSteakVibrationEntryUi->SetActive(canVibrate);
    }
    RefreshUiLabels();
}

static void PlayTestSound()
{
    // The music slider plays this same effect as its sample, so with effects muted neither slider
    // gives one.
    if (!Device().fxSoundOff)
        SoundManager::Get().PlaySoundId(ViewSettings::Get().sounds.volumeChangeTestSoundId);
}

void GameConfigGeneralPageUi::SetupVolumes()
{
    _bgmVolumeUi->Setup(
        Device().bgmVolume,
        [this](float volume) {
            Device().bgmVolume = volume;
            SoundManager::Get().SetBgmVolume(volume);
            QvDebug::Log("BgmVolume changed.");
            _deviceModified = true;
        },
        PlayTestSound);
    _fxVolumeUi->Setup(
        Device().fxVolume,
        [this](float volume) {
            // Effects and voices share one slider and one stored value.
            Device().fxVolume = volume;
            SoundManager::Get().SetSfxVolume(volume);
            SoundManager::Get().SetVoiceVolume(volume);
            QvDebug::Log("FxVolume changed.");
            _deviceModified = true;
        },
        PlayTestSound);
}

void GameConfigGeneralPageUi::SetupSwitch(const Switch& option)
{
    (this->*option.row)->Setup(Tr(option.title), Tr(option.help), Device().*option.value, [this, &option](bool isOn) {
        // The flag has to be set before SaveAndApply, which stores it. The extra step comes last,
        // when the new value is already in force.
        Device().*option.value = isOn;
        SaveAndApply();
        if (option.apply)
            option.apply(isOn);
    });
}

void GameConfigGeneralPageUi::OnClickBgmMute()
{
    Device().bgmSoundOff = !Device().bgmSoundOff;
    _bgmSoundMuteBt->Select(Device().bgmSoundOff);
    QvDebug::Log("_bgmSoundMute changed.");
    SaveAndApply();
}

void GameConfigGeneralPageUi::OnClickFxMute()
{
    Device().fxSoundOff = !Device().fxSoundOff;
    _fxSoundMuteBt->Select(Device().fxSoundOff);
    QvDebug::Log("_sfxSoundMute changed.");
    SaveAndApply();
    // Comes after the flag is flipped, so the sample is heard on unmuting and not on muting.
    PlayTestSound();
}

void GameConfigGeneralPageUi::SaveAndApply()
{
    DeviceConfig::Save();
    // The save has taken any pending volume with it, so OnClose need not save again.
    _deviceModified = false;
    IMainFrame::Get().ApplyDeviceOption();
}

void GameConfigGeneralPageUi::OnClose()
{
    // OnAppQuit comes here too. SaveAndApply clears the flag, so a second call does not save
    // twice.
    if (_deviceModified)
        SaveAndApply();
}

// ---- The clocks ----

void GameConfigGeneralPageUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every100ms)
        ShowTime();
}

void GameConfigGeneralPageUi::ShowTime()
{
    const Ref<ClockManager>& clock = ClockManager::Instance;
    // Until there is a clock the label keeps its text; the next 100 ms tick tries again.
    if (!clock)
        return;
    // The offset format has a part each for positive, negative and zero: 9 gives +9, -5 gives -5
    // and 0 gives +0.
    _timeDesc->SetText(
        Format("{0} [CCFFCC]{1}[-] [AACCAA](UTC{2:+#;-#;+0})[-]    {3} [CCFFCC]{4}[-] [AACCAA](UTC{5:+#;-#;+0})[-]",
            Tr("서버시각"), DateUtil::FormatTime_HHMMSS(clock->serverDateTime()), clock->serverUtcOffsetHour(), Tr("현지시각"),
            DateUtil::FormatTime_HHMMSS(clock->clientDateTime()), DateUtil::deviceUtcOffsetHour()));
}
