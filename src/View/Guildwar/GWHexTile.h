#pragma once
#include "Engine/Scene/Object.h"
#include "Framework/Math/SmallTypes.h"

class UILabel;
class UIProgressBar;
class UISprite;
struct GuildwarSpotData;
struct GuildwarSpotDef;
struct GuildwarSpotSiegeInfo;
struct GwarTileAttrib;

// What floats over a tile of the war's map: what it yields or how it fares, its armies, and the fight for it. The ground itself is
// drawn by GwarLand.
class GWHexTile : public Component {
public:
    void Setup(int col, int row, const GwarTileAttrib& attrib);
    void Refresh(const GuildwarSpotData& spot, bool isShowResource);
    void UpdateWithSiegeInfo(const GuildwarSpotData& spot);    // what helps there, and the weapon or the wall

    int row() const { return _row; }
    int col() const { return _col; }
    const GuildwarSpotDef& spotDef() const { return *_spotDef; }    // as its level makes it

    static bool IsInBattleOrPlundered(const GuildwarSpotData& spot);

private:
    void ShowProduct();
    void ShowInternals(const GuildwarSpotData& spot);
    void ShowHp(const GuildwarSpotData& spot);
    static void UpdateSiegeInfo(const GuildwarSpotSiegeInfo* info, UILabel& label, UISprite& sprite);

    int _row = 0, _col = 0;
    const GwarTileAttrib* _tileAttrib = nullptr;
    const GuildwarSpotDef* _spotDef = nullptr;

    Ref<Object> _productRoot, _internalRoot, _fightRoot;
    Ref<UISprite> _productIcon, _shield, _attackBuffIcon, _defenseBuffIcon, _catapultIcon, _siegeTeam;
    Ref<UILabel> _productLabel, _productLevel, _spotLevel, _spotStability, _spotGrowth, _spotHero, _winPntLabel, _hpLb,
        _siegePower;
    Ref<UIProgressBar> _hpGauge;
    FIELDS_ON(GWHexTile, Component, _productRoot, _internalRoot, _fightRoot, _productIcon, _shield, _attackBuffIcon,
        _defenseBuffIcon, _catapultIcon, _productLabel, _productLevel, _spotLevel, _spotStability, _spotGrowth, _spotHero,
        _winPntLabel, _hpLb, _hpGauge, _siegeTeam, _siegePower)
};
