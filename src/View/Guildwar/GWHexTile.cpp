/*
 * Fills the labels, icons and gauge over a war tile from the state of its spot. Setup ties the
 * tile to its place and attributes and must come before Refresh. Refresh first works out the
 * definition for the spot's level, which the other methods read from _spotDef, then shows either
 * the yield or the inner state, adds the gauge during a fight, and ends with buffs and siege
 * weapons.
 */
#include "View/Guildwar/GWHexTile.h"

#include "DB/GuildwarSpotDB.h"
#include "DB/GwarMapInfo.h"
#include "DB/GwarTechDB.h"
#include "DB/I18N.h"
#include "DB/SiegeItemDB.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIProgressBar.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/Guildwar.h"
#include "Framework/Settings/GuildwarSettings.h"
#include "Logic/Guildwar/GuildwarUtil.h"

COMPONENT(GWHexTile)

void GWHexTile::Setup(int col, int row, const GwarTileAttrib& attrib)
{
    _col = col;
    _row = row;
    // Only the address is kept, so the attributes must outlive the tile's use of them.
    _tileAttrib = &attrib;
    _spotDef = &attrib.spotDef();
}

bool GWHexTile::IsInBattleOrPlundered(const GuildwarSpotData& spot)
{
    return spot.state == GuildwarSpotState::Battle || GuildwarSpotDataUtil::IsPlundered(spot.pluderageTeam);
}

void GWHexTile::Refresh(const GuildwarSpotData& spot, bool isShowResource)
{
    // Starts from the tile's own definition each time, not from the last _spotDef, so levels do
    // not build on one another.
    _spotDef = &GuildwarUtil::GetSpotLevelDef(_tileAttrib->spotDef(), spot.lv);
    const bool isFight = IsInBattleOrPlundered(spot);
    _shield->SetActive(spot.state == GuildwarSpotState::Shield);
    _fightRoot->SetActive(isFight);
    if (isFight)
        ShowHp(spot);
    // Hidden first, because only ShowProduct turns it on again; in the other view it stays off.
    _productRoot->SetActive(false);
    // Levels count from zero, so lv 0 reads "Lv.1".
    for (const Ref<UILabel>& level : {_spotLevel, _productLevel})
        level->SetText("Lv." + std::to_string(spot.lv + 1));
    _internalRoot->SetActive(!isShowResource);
    isShowResource ? ShowProduct() : ShowInternals(spot);
    UpdateWithSiegeInfo(spot);
}

// Whatever it yields, a spot shows its level. Open land has none.
void GWHexTile::ShowProduct()
{
    constexpr int openLand = 600;
    const bool hasYield = _spotDef->id != 0 && _spotDef->id != openLand;
    _productRoot->SetActive(_spotDef->category != GwarSpotCategory::Ground);
    _productIcon->SetActive(false);
    _productLabel->SetActive(false);
    const GuildwarResQuantityDef gain = _spotDef->occuResEffect();
    const std::pair<int, const char*> products[] = {
        {gain.mana, "Guild_Icon_Gem"}, {gain.supply, "Guild_Icon_Supply"}, {gain.techPnt, "Guild_Icon_TechPoint"}};
    // The first positive amount in this order wins and the rest are not shown: no mana, 20 supply
    // and 5 tech points give "+20" with the supply icon.
    for (const auto& [amount, icon] : products)
        if (amount > 0 && hasYield) {
            // Needed for ground with a yield, whose root was switched off above.
            _productRoot->SetActive(true);
            _productIcon->SetActive(true);
            _productLabel->SetActive(true);
            _productIcon->SetSpriteName(icon);
            _productLabel->SetText("+" + std::to_string(amount));
            return;
        }
}

void GWHexTile::ShowInternals(const GuildwarSpotData& spot)
{
    _spotStability->SetText(GuildwarUtil::GetStabilityString(spot.stability));
    _spotGrowth->SetText(GuildwarUtil::GetGrowthString(spot.expDelta));
    const int heroes = spot.GetHeroCountOnSpot();
    _spotHero->SetText(heroes ? "♟" + std::to_string(heroes) : "");
    _winPntLabel->SetText(_spotDef->occuVictoryScore > 0 ? std::to_string(_spotDef->occuVictoryScore) : "-");
}

// The gauge shows whoever is nearest to taking the spot.
void GWHexTile::ShowHp(const GuildwarSpotData& spot)
{
    const auto [lowestHp, teamIdx] = GuildwarSpotDataUtil::CalcLowestHP(spot);
    // A negative team means that nobody has a claim, so the full strength stands. With 250 of 1000
    // left for team 2, the gauge is a quarter full in team 2's color; untouched, it is full in the
    // player's own.
    const int64_t hp = teamIdx < 0 ? _spotDef->hp : lowestHp;
    const bool isUntouched = teamIdx < 0 || hp == _spotDef->hp;
    const auto& colors = GuildwarSettings::Get().teamColors;
    _hpLb->SetText(Format("{0}/{1}", I18N::NumberWithKMG(hp), I18N::NumberWithKMG(_spotDef->hp)));
    // A spot without strength shows an empty gauge instead of dividing by zero.
    _hpGauge->SetValue(_spotDef->hp == 0 ? 0 : float(hp) / float(_spotDef->hp));
    _hpGauge->foreground->SetColor(EntryOrFirst(colors, isUntouched ? IGuildwarManager::Get().GetMyTeamIdx() : teamIdx).flag);
}

void GWHexTile::UpdateWithSiegeInfo(const GuildwarSpotData& spot)
{
    bool hasAttack = false, hasDefense = false;
    // Buffs with a value of zero or an unknown tech count for nothing; several of one category
    // still light a single icon.
    for (const GuildwarSpotBuff& buff : spot.buffs)
        if (const GwarTechDef* tech = buff.buffVal != 0 ? GwarTechDB::Get().FindDef(buff.techId) : nullptr) {
            hasAttack |= tech->category == GwarTechCategory::Attack;
            hasDefense |= tech->category == GwarTechCategory::Defense;
        }
    _attackBuffIcon->SetActive(hasAttack);
    _defenseBuffIcon->SetActive(hasDefense);

    const int myTeam = IGuildwarManager::Get().GetMyTeamIdx();
    // The team may be negative or beyond the list, so both are checked before indexing. An own
    // catapult goes before the defender's weapon: for team 1, ids {0, 7} choose 7, while {0} falls
    // back to defenseSiegeId.
    const bool hasCatapult = myTeam >= 0 && myTeam < int(spot.attackSiegeIds.size()) && spot.attackSiegeIds[myTeam] != 0;
    const SiegeItemDef* siege = SiegeItemDB::Get().FindDef(hasCatapult ? spot.attackSiegeIds[myTeam] : spot.defenseSiegeId);
    // The icon goes by the ids alone; power and team color also need a definition to be found.
    _catapultIcon->SetActive(hasCatapult || spot.defenseSiegeId != 0);
    _catapultIcon->SetSpriteName(hasCatapult ? "Icon_SiegeWeapon" : "Icon_Wall");
    const GuildwarSpotSiegeInfo info{.teamIdx = hasCatapult ? myTeam : spot.occuTeam, .power = siege ? siege->siegePower : 0};
    UpdateSiegeInfo(siege ? &info : nullptr, *_siegePower, *_siegeTeam);
}

void GWHexTile::UpdateSiegeInfo(const GuildwarSpotSiegeInfo* info, UILabel& label, UISprite& sprite)
{
    // The pointer serves as the switch: null hides both parts and leaves their old contents alone.
    label.GetObject().SetActive(info);
    sprite.GetObject().SetActive(info);
    if (!info)
        return;
    label.SetText(std::to_string(info->power));
    sprite.SetColor(EntryOrFirst(GuildwarSettings::Get().teamColors, info->teamIdx).flag);
}
