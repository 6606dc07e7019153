#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

ENUM(GwarSpotCategory, int, None, Base, ExBase, ResourceSpot, SpecialSpot, Castle, Ground, Monster, Potal, NumOfTypes_)
ENUM(GuildwarSpotFlags, int, NoOccu = 1)    // nobody can take it
FLAGS(GuildwarSpotFlags)

// What a guild owns in the guild war, and how much it can own.
struct GuildwarResQuantityDef {
    int mana = 0, maxMana = 0, supply = 0, maxSupply = 0, techPnt = 0, maxTechPnt = 0;
    FIELDS(GuildwarResQuantityDef, mana, maxMana, supply, maxSupply, techPnt, maxTechPnt)
};

// A kind of place on the guild-war map. Its id is the category times 100 plus its number there.
struct GuildwarSpotDef {
    int id = 0;
    GwarSpotCategory category{};
    int subId = 0;
    std::string illust;
    std::string _buildingConditionJson, _occuResEffectJson;
    int occuSteadyScore = 0, occuVictoryScore = 0;
    int64_t hp = 0;
    int stageId = 0, mobTechId = 0, npcLv = 0;
    std::vector<int> party;    // who defends it
    int reqSupply = 0;
    std::vector<int> party2;    // never read
    int party2RespawnSec = 0;
    std::vector<int> mobIds;    // never read
    int respawnMobSec = 0, castleGate = 0;
    GuildwarSpotFlags flags{};
    int playTimeoutSec = 0, reqExp = 0;
    std::string spriteName;
    int baseLv = 0, start = 0;
    FIELDS(GuildwarSpotDef, id, category, subId, illust, _buildingConditionJson, _occuResEffectJson, occuSteadyScore,
        occuVictoryScore, hp, stageId, mobTechId, npcLv, party, reqSupply, party2, party2RespawnSec, mobIds, respawnMobSec,
        castleGate, flags, playTimeoutSec, reqExp, spriteName, baseLv, start)

    const std::string& name() const { return I18N::TranslateOnce<SkillLocalDB>(_nameCache, "SPOT_NAME_{0}", id); }
    const std::string& desc() const { return I18N::TranslateOnce<SkillLocalDB>(_descCache, "SPOT_DESC_{0}", id); }
    // What it takes to build there, and what its owner gains.
    GuildwarResQuantityDef buildingCondition() const { return FetchObject<GuildwarResQuantityDef>(_buildingConditionJson); }
    GuildwarResQuantityDef occuResEffect() const { return FetchObject<GuildwarResQuantityDef>(_occuResEffectJson); }

    void OnFieldsRead()
    {
        party2.clear();
        mobIds.clear();
    }

private:
    mutable std::string _nameCache, _descCache;
};

class GuildwarSpotDB : public DictionaryDB<GuildwarSpotDB, GuildwarSpotDef> {
public:
    using DictionaryDB::FindDef, DictionaryDB::GetDef;
    const GuildwarSpotDef* FindDef(GwarSpotCategory category, int subId) { return FindDef(GetId(category, subId)); }
    const GuildwarSpotDef& GetDef(GwarSpotCategory category, int subId) { return GetDef(GetId(category, subId)); }

private:
    static int GetId(GwarSpotCategory category, int subId) { return int(category) * 100 + std::max(subId, 0); }
};
