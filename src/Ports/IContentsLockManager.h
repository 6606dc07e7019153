#pragma once
#include "Engine/Base/Registry.h"
#include "Framework/Port.h"

struct ConstraintDef;

// Where a lockable button stands, and which one it is. The numbers lead to the records that say what opens it.
ENUM(UISceneType, int, ST_Unknow, ST_Battle = 100, ST_Lobby = 200, ST_Hero = 300, ST_Shop = 400, ST_WorldMap = 500, ST_Gear = 600,
    ST_ETC = 700, ST_Quest = 800, ST_LobbyEvent = 300000)
ENUM(ButtonType, int, BT_Unknow, BBT_AutoSkill = 100, BBT_Tactics, BBT_CameraMode, BBT_Guardian, BBT_Chatting, BBT_GameOver,
    BBT_BattleStreak, LBT_Quest = 200, LBT_Shop, LBT_Bagage, LBT_Guild, LBT_War, LBT_Tower, LBT_Arena, LBT_Altar,
    LBT_WeeklyDungeon, LBT_CorpsLv, LBT_MailBox, LBT_Abyss, LBT_Tower2, LBT_Tower3, LBT_Tower4, LBT_Tower5, LBT_Challenge,
    LBT_BossDungeon, LBT_PackageShop, LBT_Expedition, LBT_Elemental, HBT_Guardian = 300, HBT_Preferment, HBT_Gear, HBT_Evolution,
    HBT_SkillTab, HBT_PromoteGroup, HBT_Decomposition, HBT_Level, SBT_Guild = 400, SBT_Arena, SBT_Abyss, WMBT_Raid = 500,
    WMBT_Penance, WMBT_NightMare, WMBT_OnceClear, WMBT_TenthClear, WMBT_World99, GBT_Intension = 600, GBT_Smelt, GBT_Lapidary,
    EBT_CrystalCharging = 700, EBT_Summon, EBT_ItemSummon, EBT_AptitudeSummon, QBT_VVIPQuest = 800)

// The lock on a button whose content the player has not opened yet. Shown means locked.
class ILocker {
public:
    virtual ~ILocker() = default;
    virtual ButtonType GetButtonType() const = 0;
    virtual UISceneType GetSceneType() const = 0;
    virtual void SetShown(bool shown) = 0;

    bool _isLockedByContentsLockManager = false;
};

// Knows what the player has opened, and shows it on the buttons.
class IContentsLockManager : public Port<IContentsLockManager> {
public:
    virtual ~IContentsLockManager() = default;

    virtual void SetDemoBattleMode(bool /*isDemoBattle*/) {}
    virtual void AddLocker(ILocker&) {}
    virtual void RemoveLocker(ILocker&) {}
    virtual void KnockLockerRoom() {}    // looks at every lock anew
    virtual const ConstraintDef* GetConstraintDef(int /*btId*/, int /*constraintIndex*/) const { return nullptr; }
    virtual bool IsLockedByBtnId(ButtonType) const { return false; }
};
