/*
 * Requests for the home: collecting from buildings and raising them, accepting quests, paying to
 * finish them, taking their rewards, and setting statues. Constructors fill param, and
 * DoRequestOffline makes the reply when no server does. The commands keep no state of their own
 * beyond param and result. A quest has to be accepted, then resolved, before the completer gives
 * its rewards.
 */
#pragma once
#include "Entity/CompleteQuest.h"
#include "Net/NetProtocolGeneric.h"

// The player's home: its buildings, the quests of its inhabitants, its statues.

// ---- Buildings ----

struct BuildingParam : DefaultParam {
    int buildingType = 0;    // a BuildingType
    FIELDS_ON(BuildingParam, DefaultParam, buildingType)
};
struct BuildingActivateResult : DefaultResult {
    // What was collected; offline it stays empty if the player lacks the building or its level has
    // no definition.
    std::vector<Reward> basicRewards;
    FIELDS_ON(BuildingActivateResult, DefaultResult, basicRewards)
};

// Collects what a building has made.
struct NetBuildingActivate : NetProtocolGeneric<BuildingParam, BuildingActivateResult> {
    explicit NetBuildingActivate(int buildingType) : NetProtocolGeneric(RestUri2::BuildingActivate)
    {
        param.buildingType = buildingType;
    }
    void DoRequestOffline() override;
};

// Also puts up a building that the player does not have yet, which starts at level 1.
struct NetBuildingLvUp : NetProtocolGeneric<BuildingParam, DefaultResult> {
    explicit NetBuildingLvUp(int buildingType) : NetProtocolGeneric(RestUri2::BuildingLvUp) { param.buildingType = buildingType; }
    void DoRequestOffline() override;
};

// ---- Quests ----

struct BuildingQuestBeginParam : DefaultParam {
    int sheetId = 0;
    FIELDS_ON(BuildingQuestBeginParam, DefaultParam, sheetId)
};

// Offline the quest must still be NEW; one already going is refused.
struct NetBuildingQuestAcceptor : NetProtocolGeneric<BuildingQuestBeginParam, DefaultResult> {
    explicit NetBuildingQuestAcceptor(int questSheetId) : NetProtocolGeneric(RestUri2::BegineBuildingQuest)
    {
        param.sheetId = questSheetId;
    }
    void DoRequestOffline() override;
};

// Takes the rewards.
struct NetBuildingQuestCompleter : NetProtocolGeneric<CompleteQuestParam, CompleteQuestResult> {
    // Takes a list, so that several finished quests can be cashed in at once.
    explicit NetBuildingQuestCompleter(std::vector<int> questSheetIds) : NetProtocolGeneric(RestUri2::CompleteBuildingQuest)
    {
        param.sheetId = std::move(questSheetIds);
    }
    void DoRequestOffline() override;
};

struct ResolveQuestParam : DefaultParam {
    // Offline, one quest among them that is not going is enough for a refusal.
    std::vector<int> sheetId;
    FIELDS_ON(ResolveQuestParam, DefaultParam, sheetId)
};

// Pays for what is left to do.
struct NetBuildingQuestResolve : NetProtocolGeneric<ResolveQuestParam, DefaultResult> {
    explicit NetBuildingQuestResolve(std::vector<int> questSheetIds) : NetProtocolGeneric(RestUri2::ResolveBuildingQuest)
    {
        param.sheetId = std::move(questSheetIds);
    }
    void DoRequestOffline() override;
};

// ---- Statues ----

struct StatueEquipParam : DefaultParam {
    int slotType = 0;    // a StatueSlotType
    int idx = 0;         // among the slots of its type
    // The statue among the player's items, one of which is used up.
    int64_t itemNo = 0;
    // Offline this is not read: the id comes from the item that itemNo names.
    int itemId_debug = 0;    // the server compares
    FIELDS_ON(StatueEquipParam, DefaultParam, slotType, idx, itemNo, itemId_debug)
};

struct NetStatueEquip : NetProtocolGeneric<StatueEquipParam, DefaultResult> {
    NetStatueEquip(int slotType, int slotIdx, int64_t itemNo, int itemIdForDebug) : NetProtocolGeneric(RestUri2::EquipStatue)
    {
        param.slotType = slotType;
        param.idx = slotIdx;
        param.itemNo = itemNo;
        param.itemId_debug = itemIdForDebug;
    }
    void DoRequestOffline() override;
};
