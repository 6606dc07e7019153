#pragma once
#include "DB/LangType.h"
#include "Engine/Base/Delegate.h"

// Settings of the device, whoever plays on it. Whoever changes one saves them all.
//   DeviceConfig::instance().bgmVolume = 0.5f;
//   DeviceConfig::Save();
struct DeviceConfig {
    static constexpr int CURRENT_VERSION = 101;

    LangType Lang = LangType::INVALID;    // in effect; SetLang changes it
    int version = CURRENT_VERSION;
    int frameRateType = 3;                     // 20, 30, 40 or 60 pictures a second
    bool useFrameDownOnBattleStreak = true;    // fewer of them while battles repeat by themselves
    float bgmVolume = 1, fxVolume = 1;         // 0 to 1; voices are as loud as effects
    bool bgmSoundOff = false, fxSoundOff = false;
    bool keepScreenOn = true;
    bool useNormalBattleVibration = true, useBattleSteakVibration = true;
    bool useBossMotion = false;       // the first scenes of bosses
    bool useSkillDirection = true;    // the camera looks at who casts a skill
    bool useBloomEffect = false;
    bool useSteminaAlarm = true, useNewUserAttentionAlarm = true, useGuildwarAlarm = true, useMissionAlarm = true;
    bool cancelPgsLogin = false;
    uint32_t chatLangBits = ~0u;          // by LangType
    int langIdx = -1;                     // the chosen LangType; -1: the device's own counts
    int loc = 0;                          // the chosen server location; 0: none
    bool firstLanguageSetting = false;    // the player has chosen a language
    int idType = -1;
    std::string csCode;    // the account's code, from the login
    std::string devAccount;
    bool isShowSpotResource = true;
    int chatFilterLang = -1;      // a LangType; -1: every language
    bool isShowAllChat = true;    // of all channels
    bool demoBattleDone = false;
    FIELDS(DeviceConfig, Lang, version, frameRateType, useFrameDownOnBattleStreak, bgmVolume, fxVolume, bgmSoundOff, fxSoundOff,
        keepScreenOn, useNormalBattleVibration, useBattleSteakVibration, useBossMotion, useSkillDirection, useBloomEffect,
        useSteminaAlarm, useNewUserAttentionAlarm, useGuildwarAlarm, useMissionAlarm, cancelPgsLogin, chatLangBits, langIdx, loc,
        firstLanguageSetting, idType, csCode, devAccount, isShowSpotResource, chatFilterLang, isShowAllChat, demoBattleDone)

    static DeviceConfig& instance();    // loaded at the first question
    static DeviceConfig Load();
    static void Save();     // a failure tells the player and leaves the old file
    static void Reset();    // everything as on a new device

    static inline Event<> onApply;    // who plays sounds takes their volume from here

    void SetLang(LangType lang);    // the texts follow with I18N::ChangeLanguage
    int serverLoc() const { return loc; }
    void SetServerLoc(int locType);

    // The publisher's notices, as the phone has them switched: in general, and at night.
    static bool useServerPush();
    static bool useNightPush();

private:
    void Upgrade();
    void ChooseLang();
};
