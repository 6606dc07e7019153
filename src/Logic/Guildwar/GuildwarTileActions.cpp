/*
 * Decides from the manager's current war status whether the player may fight on a tile, use a
 * weapon on it or place another hero. Tiles are looked up by index or by x and y, and the index is
 * the same for the spot's status and the map's attributes. The battle check needs some neighbour
 * held by the player's team, whereas an attack weapon needs the tile to border the player's own
 * position. All of these only read the status and change nothing.
 */
#include "DB/GuildwarSpotDB.h"
#include "DB/GwarTechDB.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Math/BitFlags.h"
#include "Logic/Guildwar/GuildwarManager.h"
#include "Logic/Guildwar/GuildwarUtil.h"
#include "Ports/ICharacterManager.h"

#include <algorithm>
#include <unordered_set>

// What the player may do on a tile. The server asks the same again.

bool GuildwarManager::HasAdjacentSpotOfTeam(int tileIdx, int teamIdx, bool needBaseConnected) const
{
    const GuildwarSpotNode* tile = GetSpotNode(tileIdx);
    // An index without a node counts as having no neighbours. With needBaseConnected, a neighbour
    // of the right team that is cut off from its base does not count.
    return tile && std::ranges::any_of(tile->neighbours, [&](const GuildwarSpotNode* next) {
        return next->occuTeam() == teamIdx && (!needBaseConnected || next->isConnectedToBase);
    });
}

bool GuildwarManager::IsAdjancentSpot(int tileIdx) const
{
    const IntPoint2 player = GetMyPosition();
    const GuildwarSpotNode* tile = GetSpotNode(player.x, player.y);
    return tile && std::ranges::find(tile->neighbours, tileIdx, &GuildwarSpotNode::index) != tile->neighbours.end();
}

bool GuildwarManager::CanBattleOnTile(int x, int y) const
{
    const auto spot = GetSpotData(x, y);
    if (!spot)
        return false;
    const GwarSpotCategory category = GetSpotDef(x, y)->category;
    // A monster spot is closed to battle as soon as one of its HP values is zero.
    if (category == GwarSpotCategory::None
        || (category == GwarSpotCategory::Monster && GuildwarSpotDataUtil::IsAtLeastOneHPZero(*spot)))
        return false;
    return spot->occuTeam != GetMyTeamIdx() && spot->state != GuildwarSpotState::Shield
        && HasAdjacentSpotOfTeam(FindTileIdx(x, y), GetMyTeamIdx(), false);
}

GwarWeaponForbidReason GuildwarManager::CanUseWeaponForTile(const GwarTechDef& tech, int x, int y) const
{
    using enum GwarWeaponForbidReason;
    constexpr int fireArrows = 1;    // the only weapon against monsters
    const int tileIdx = FindTileIdx(x, y);
    const auto spot = GetSpotStatus(tileIdx);
    // A tile without a status is an error of the caller, unlike in CanBattleOnTile, which answers
    // false.
    Require(spot, "invalid tile index : {0}, {1}", x, y);
    const GwarTileAttrib& tile = _mapInfo->tileAttribs[tileIdx];
    const GwarSpotCategory category = tile.spotDef().category;
    const bool isMine = spot->occuTeam == GetMyTeamIdx();
    // The first rule that fails gives the reason, so the order of the checks decides what the
    // player is told. A base is refused before the weapon's flags or kind are looked at.
    if (tile.IsBase())
        return NotToBase;
    if (category == GwarSpotCategory::Ground
        && !IntBitFlags::HasFlagIndex(tech.flags, int(GwarWeaponFlagType::CanUseOnGroundSpot)))
        return NotToGroundSpot;
    if (tech.category == GwarTechCategory::Defense) {
        const IntPoint2 player = GetMyPosition();
        // A defence weapon works only on the tile where the player stands, and only if his team
        // holds it.
        if (tileIdx != FindTileIdx(player.x, player.y))
            return NotCurrStandSpot;
        return isMine ? None : NotToEnemySpot;
    }
    Require(tech.category == GwarTechCategory::Attack, "Invalid call.");
    if (isMine)
        return NotToAllySpot;
    if (spot->state == GuildwarSpotState::Shield)
        return NotToShieldSpot;
    // Two cases share this reason: a tile that does not border the player's, and a monster spot
    // attacked with any technology other than fireArrows.
    if (!IsAdjancentSpot(tileIdx) || (category == GwarSpotCategory::Monster && tech.id != fireArrows))
        return NotAdjOppySpot;
    return None;
}

bool GuildwarManager::CanHeroPlace() const
{
    if (!_gameStatus)
        return false;
    // Places on all tiles are gone through before the answer, because a hero placed on one spot
    // must not count as available for another. A charUId of 0 is an empty place.
    std::unordered_set<int64_t> placed;
    bool hasFreePlace = false;
    for (size_t i = 0; i < _gameStatus->spotStats.size(); i++) {
        const GwarSpotCategory category = _mapInfo->tileAttribs[i].spotDef().category;
        if (_gameStatus->spotStats[i]->occuTeam != GetMyTeamIdx() || category == GwarSpotCategory::Monster
            || category == GwarSpotCategory::Base || category == GwarSpotCategory::Potal)
            continue;
        for (const GuildwarSpotPlayerCharacter& hero : _gameStatus->spotStats[i]->nominatedChars)
            if (hero.charUId)
                placed.insert(hero.charUId);
            else
                hasFreePlace = true;
    }
    // Both are needed: an empty place on a spot of the team, and at least one hero whose number is
    // not placed yet.
    return hasFreePlace
        && !ICharacterManager::Get().GetCharacterList([&](ICharacter& hero) { return !placed.contains(hero.charNo); }).empty();
}
