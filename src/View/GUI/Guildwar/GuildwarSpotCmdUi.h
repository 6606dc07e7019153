#pragma once
#include "Engine/Base/Value.h"
#include "Logic/Guildwar/GwarGameStatus.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/FeeButton.h"
#include "View/GUI/Guildwar/GuildwarParams.h"
#include "View/GUI/Guildwar/GwarWeaponEntryUi.h"

class UIProgressBar;
class UITexture;
enum class GwarTechCategory : int;
struct EnterGuildwarSpotBattleResult;
struct GuildwarSpotDef;
struct GwarTechDef;
struct GWPath;

// What one technology has put on a spot: several teams may have used it, and take turns.
class GwarCmdUiBuffThumbUi : public Component {
public:
    void Setup(const GwarTechDef& tech, std::vector<GuildwarSpotBuff> buffs);
    void ShowTooltip();

    // One icon for each technology of these kinds. Icons that are left over hide.
    static void ShowIn(const std::vector<Ref<GwarCmdUiBuffThumbUi>>& icons, const GuildwarSpotData& spot,
        std::initializer_list<GwarTechCategory> categories);

    void OnFrame() override;

private:
    void Draw(const GuildwarSpotBuff& buff);

    Ref<UITexture> _icon;
    Ref<UILabel> _buffVal;
    const GwarTechDef* _techDef = nullptr;
    std::vector<GuildwarSpotBuff> _spotBuffs;
    size_t _shown = 0;
    FIELDS_ON(GwarCmdUiBuffThumbUi, Component, _icon, _buffVal)
    METHODS(GwarCmdUiBuffThumbUi, ShowTooltip)
};

// How much of a spot one team has still before it.
class GwarSpotCmdUiHpGauge : public Component {
public:
    void Setup(int teamIdx, float realVal, float gaugeVal, int labelDepth);

private:
    Ref<UILabel> _label;
    Ref<UISprite> _mark;
    FIELDS_ON(GwarSpotCmdUiHpGauge, Component, _label, _mark)
};

// A fight for a spot on its way from the party to the battle's scene. It outlives the screens.
struct GuildwarSpotBattle {
    std::shared_ptr<GuildwarSpotData> spot;
    const GuildwarSpotDef* spotDef;
    std::shared_ptr<BattleContext> battleCtx;
    Ref<UiCtrl> spotPopup;    // closes when the battle begins

    void Begin() const;

private:
    void Enter(std::vector<int64_t> rentCharNos) const;
    std::shared_ptr<GuildwarBattleCtx> MakeContext(const EnterGuildwarSpotBattleResult& reply, bool isConnected) const;
};

// A spot of the war's map: what is known of it, and around it what the player can do there. GuildwarSpotWeapons.cpp has the
// technologies that he can use on it, GuildwarSpotBattle.cpp the fight for it.
class GuildwarSpotCmdUi : public UiCtrlT<GuildwarSpotCmdUiParam> {
public:
    void OnTest() override;
    void OnInit() override;
    void OnClose() override;
    void OnUpdate() override;
    void OnLazyUpdate(LazyUpdateType type) override;
    void OnRefresh(int flags) override;

    void OnClick_Move();
    void OnClick_Attack();
    void OnClick_SpotDetailInfo();
    void OnClick_GarrisonInfo();
    void OnClick_Catapult();
    void OnClick_Target();
    void OnClick_Help();
    void OnClick_ForceWin() { ForceEnd(true); }
    void OnClick_ForceLose() { ForceEnd(false); }

private:
    struct Options {
        bool canMove = false, canAttack = false, isConnected = true;
        int moveEnergy = 0, battleEnergy = 0;    // supplies
        std::shared_ptr<const GWPath> path;
    };
    Options FindOptions() const;
    void ShowSpot();
    void ShowHps();
    void ShowCommands();
    void ShowSiegeButtons();
    void PlaceRing();
    bool CanPay(int supplies) const;
    void AskForDetails(std::function<void(std::shared_ptr<GuildwarSpotDetailData>)> then);

    void DrawTechIcons();
    void UpdateWeapons();
    GwarWeaponForbidReason CanUseTech(const GwarTechDef& tech, bool regardingCool) const;
    void OnClickWeapon(const GwarTechDef& tech);
    void UseWeapon(const GwarTechDef& tech);

    void ForceEnd(bool doWin);

    std::shared_ptr<GuildwarSpotData> _spotData;
    const GuildwarSpotDef* _spotDef = nullptr;    // as its level makes it
    Options _options;
    struct Offer {
        const GwarTechDef* tech;
        int level;    // -1: not learned
        bool operator==(const Offer&) const = default;
    };
    std::vector<Offer> _offers;    // by slot
    struct WeaponSlot {
        Ref<UISmartButton> button;
        Ref<GwarWeaponEntryUi> entry;
        FIELDS(WeaponSlot, button, entry)
    };
    std::vector<WeaponSlot> _weapons;
    float _gaugeSpace = 0;    // marks of the same height move apart

    Ref<UILabel> _spotCoord, _spotName, _spotLevel, _spotState, _occuGuild, _spotHp, _stability, _growth, _winPnt, _spotDesc;
    Ref<UISprite> _occuMark, _hpBar;
    Ref<Object> _noticeBaseDisconnected, _ring, _testRoot, _hpRoot, _btnGarrison, _btnCatapult, _btnWall;
    Ref<FeeButton> _moveBt, _attackBt;
    std::vector<Ref<GwarSpotCmdUiHpGauge>> _hpGauges;
    std::vector<Ref<GwarCmdUiBuffThumbUi>> _buffIcons;
    FIELDS_ON(GuildwarSpotCmdUi, UiCtrl, _spotCoord, _spotName, _spotLevel, _spotState, _occuGuild, _spotHp, _stability, _growth,
        _winPnt, _spotDesc, _occuMark, _hpBar, _noticeBaseDisconnected, _ring, _testRoot, _hpRoot, _btnGarrison, _btnCatapult,
        _btnWall, _moveBt, _attackBt, _hpGauges, _buffIcons, _weapons)
    METHODS(GuildwarSpotCmdUi, OnClick_Move, OnClick_Attack, OnClick_SpotDetailInfo, OnClick_GarrisonInfo, OnClick_Catapult,
        OnClick_Target, OnClick_Help, OnClick_ForceWin, OnClick_ForceLose)
};
