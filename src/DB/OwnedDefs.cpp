// What heroes, items and guild members know from the data tables.
#include "DB/CharacterDB.h"
#include "DB/CostumeItemDB.h"
#include "DB/ExternalStat.h"
#include "DB/GearItemDB.h"
#include "DB/ItemDB.h"
#include "DB/NobilityDB.h"
#include "Entity/Guild.h"

#include <functional>

// The definition is looked up at the first call and kept. An unknown charId leaves null, so the
// next call searches again. A found one stays, even if charId changes afterwards.
const CharacterDef* Character::charDefCache() const
{
    if (!_charDefCache)
        _charDefCache = CharacterDB::Get().FindDef(charId);
    return _charDefCache;
}

const ItemDef* Item::itemDefCache() const
{
    if (!_itemDefCache)
        _itemDefCache = ItemDB::Get().FindDef(itemId);
    return _itemDefCache;
}

// Only an item with a row in GearItemDB gets a spec; for others the result is null. The item keeps
// ownership of what the pointer refers to.
const SkillModSpec* Item::skillModSpecCache() const
{
    if (!_skillModSpecCache)
        if (const GearItemDef* gear = GearItemDB::Get().FindDef(itemId))
            _skillModSpecCache = std::make_shared<SkillModSpec>(gear->GetSkillAttrib());
    return _skillModSpecCache.get();
}

// The value grows evenly from level 0: a base of 100, a step of 5 and lv 3 give 115. Without a
// definition the base alone counts.
int Item::mainOptValWithLv() const
{
    const ItemDef* def = itemDefCache();
    return mainOptVal0 + (def ? def->mainOptValU * lv : 0);
}

const CostumeItemDef* ArenaBattlePlayer::FindCostumeItemDef(int idx) const
{
    constexpr size_t costumeSlot = 7;
    const auto hero = GetCharacter(idx);
    if (!hero || hero->equipItems.size() <= costumeSlot || hero->equipItems[costumeSlot] <= 0)
        return nullptr;
    // Slot 7 holds an item number, not an item id, so it is searched among the items of the hero's
    // own player. This player stands in when that one is gone.
    const auto owner = hero->battlePlayer.lock();
    const auto costume = (owner ? *owner : *this).FindItem(hero->equipItems[costumeSlot]);
    Require(costume != nullptr, "[ArenaBattlePlayer] EquipItems contains no costume ItemNo:{0}", hero->equipItems[costumeSlot]);
    return CostumeItemDB::Get().FindDef(costume->itemId);
}

static bool HasLeaderSkill(const CharacterDef* def) { return def && !def->leaderSkills().empty(); }

// The one that was sent, or the first who can lead.
static int ChooseLeader(int sent, size_t count, const std::function<bool(size_t)>& canLead)
{
    // The range is tested first, because canLead uses the index to reach into the party.
    if (sent >= 0 && size_t(sent) < count && canLead(size_t(sent)))
        return sent;
    for (size_t i = 0; i < count; i++)
        if (canLead(i))
            return int(i);
    // The callers keep -1 as well, so a party without a leader is searched only once.
    return -1;
}

int ArenaBattlePlayer::fixedLeaderIdx() const
{
    if (!_fixedLeaderIdx)
        _fixedLeaderIdx = ChooseLeader(leaderIdx, characters ? characters->size() : 0, [this](size_t i) {
            const auto hero = GetCharacter(int(i));
            return hero && HasLeaderSkill(hero->charDefCache());
        });
    return *_fixedLeaderIdx;
}

int ArenaEnemy::fixedLeaderIdx() const
{
    if (!_fixedLeaderIdx)
        _fixedLeaderIdx = ChooseLeader(
            leaderIdx, party.size(), [this](size_t i) { return HasLeaderSkill(CharacterDB::Get().FindDef(party[i].charId)); });
    return *_fixedLeaderIdx;
}

// Adds the points of earlier ranks to those of the present one. With nobility 3 and pnt 20, a
// pntSum of 100 in row 2 gives 120. Without a row before, pnt stands alone. The sum is kept, so
// later changes to pnt or nobility don't show here.
int64_t GuildMember::GetAccumPnt() const
{
    if (!_accumPnt) {
        const NobilityDef* before = NobilityDB::Get().FindDef(nobility - 1);
        _accumPnt = pnt + (before ? before->pntSum : 0);
    }
    return *_accumPnt;
}
