#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

// A task that one of the home's inhabitants gives. Its texts are translated when they are read.
struct BuildingQuestDef {
    int id = 0, seq = 0;
    std::string desc, title, subtitle, rewardsJson;
    int shortCut = 0;    // of ShortcutDB
    int type = 0, min = 0, clearPnt = 0;
    std::string icon, npcTx;
    int npcTxPos = 0;
    std::string npcNameId;
    std::optional<std::vector<int>> npcDialogueId0;    // of TerritoryDialogDB: before it is done
    std::optional<std::vector<int>> npcDialogueId1;    // and after
    std::optional<std::vector<int>> resolveCash;       // the price to be done at once, and the steps in which it falls
    int requireStageToResolve = 0;
    FIELDS(BuildingQuestDef, id, seq, desc, title, subtitle, rewardsJson, shortCut, type, min, clearPnt, icon, npcTx, npcTxPos,
        npcNameId, npcDialogueId0, npcDialogueId1, resolveCash, requireStageToResolve)

    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
    void OnFieldsRead();
};

// Index map 1 gives the first quest of each chain.
class BuildingQuestDB : public DictionaryDB<BuildingQuestDB, BuildingQuestDef> {};
