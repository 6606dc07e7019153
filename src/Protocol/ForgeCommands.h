/*
 * Declares the requests that enhance, alchemize, combine, craft, evolve, reroll and socket items,
 * each as a parameter struct and a command on top of NetProtocolGeneric. A constructor fills param
 * and names the endpoint, and DoRequestOffline fills result where no server does. Crafting and
 * option renewal also override HandleResult to draw a reward out of the result. Crafting and
 * evolving share one parameter struct.
 */
#pragma once
#include "Entity/Item.h"
#include "Logic/UnifiedReward.h"
#include "Net/NetProtocolGeneric.h"

// What the forge does with gear, costumes and jewels. The reply's changes say how it went: an item whose id is the same as
// before did not turn into another.

struct MaterialItem {
    // Names one particular item, while itemId names its kind, which several items can share.
    int64_t itemNo = 0;
    int itemId = 0;
    FIELDS(MaterialItem, itemNo, itemId)
};

struct EnhanceItemParam : DefaultParam {
    int64_t itemNo = 0;
    // Offline, a single entry with the gear's own stone means growing by stones; otherwise the
    // entries are used up for experience.
    std::vector<MaterialItem> matItems;
    bool maxEnhance = false;    // as far as it goes, else one level
    FIELDS_ON(EnhanceItemParam, DefaultParam, itemNo, matItems, maxEnhance)
};

struct NetItemEnhance : NetProtocolGeneric<EnhanceItemParam, DefaultResult> {
    NetItemEnhance(int64_t baseItemNo, const std::vector<int64_t>& mtrlItemNos, bool maxEnhance);
    void DoRequestOffline() override;
};

struct AlchemizeGearParam : DefaultParam {
    int64_t gearNo = 0;
    FIELDS_ON(AlchemizeGearParam, DefaultParam, gearNo)
};

struct NetItemAlchemize : NetProtocolGeneric<AlchemizeGearParam, DefaultResult> {
    explicit NetItemAlchemize(int64_t itemNo) : NetProtocolGeneric(RestUri2::AlchemizeGear) { param.gearNo = itemNo; }
    void DoRequestOffline() override;
};

struct CombineGearParam : DefaultParam {
    int64_t gearNo = 0;
    std::vector<MaterialItem> matGears;
    int retryCnt = 0;
    FIELDS_ON(CombineGearParam, DefaultParam, gearNo, matGears, retryCnt)
};

struct NetItemCombine : NetProtocolGeneric<CombineGearParam, DefaultResult> {
    // Expects materials whose item ids are already filled in, whereas NetItemEnhance looks them up
    // itself.
    NetItemCombine(int64_t baseItemNo, std::vector<MaterialItem> matGears, int retryCnt)
        : NetProtocolGeneric(RestUri2::CombineGear)
    {
        param.gearNo = baseItemNo;
        param.matGears = std::move(matGears);
        param.retryCnt = retryCnt;
    }
    void DoRequestOffline() override;
};

struct EvolveGearParam : DefaultParam {
    int64_t gearNo = 0;
    int evolveType = 0;                         // 0
    // One entry for each socket, 1 for those to keep. Offline, nothing is protected if this has no
    // value or itemNo is 0.
    std::optional<std::vector<int>> holeIdx;    // sockets that keep their kind
    int64_t itemNo = 0;                         // the stone that protects them, 0: none
    FIELDS_ON(EvolveGearParam, DefaultParam, gearNo, evolveType, holeIdx, itemNo)
};
using HoleIdx = std::optional<std::vector<int>>;

struct NetItemCraft : NetProtocolGeneric<EvolveGearParam, DefaultResult> {
    NetItemCraft(const Item& item, HoleIdx holeIdx, int64_t itemNo);
    void HandleResult() override { ur = NetLogic::ExtractReward(result); }
    void DoRequestOffline() override;

    // Stays as default-made until HandleResult has run.
    UnifiedReward ur;
};

struct NetItemEvolve : NetProtocolGeneric<EvolveGearParam, DefaultResult> {
    NetItemEvolve(const Item& item, HoleIdx holeIdx, int64_t itemNo);
    void DoRequestOffline() override;
};

struct CombineJewelParam : DefaultParam {
    int64_t jewelNo = 0;
    // The offline answer charges what JewelItemDB asks for the jewel and doesn't go by this list.
    std::vector<MaterialItem> matGears;
    FIELDS_ON(CombineJewelParam, DefaultParam, jewelNo, matGears)
};

struct NetItemLapidary : NetProtocolGeneric<CombineJewelParam, DefaultResult> {
    NetItemLapidary(int64_t jewelNo, std::vector<MaterialItem> materials) : NetProtocolGeneric(RestUri2::CombineJewel)
    {
        param.jewelNo = jewelNo;
        param.matGears = std::move(materials);
    }
    void DoRequestOffline() override;
};

struct RenewOptionGearParam : DefaultParam {
    int64_t gearNo = 0;
    int64_t optionRenewNo = 0;    // the ticket that pays, 0: gems
    FIELDS_ON(RenewOptionGearParam, DefaultParam, gearNo, optionRenewNo)
};

struct NetRenewOptionGear : NetProtocolGeneric<RenewOptionGearParam, DefaultResult> {
    // Anything but gear is sent with gearNo 0.
    NetRenewOptionGear(const Item& item, int64_t ticketNo);
    void HandleResult() override { ur = NetLogic::ExtractReward(result); }
    void DoRequestOffline() override;

    UnifiedReward ur;
};

struct EquipToolItem {
    // Counts from 0. The offline answer works with three sockets and so takes 0 to 2.
    int idx = 0;           // of the socket
    int64_t itemNo = 0;    // the jewel that goes in, 0: it comes out
    FIELDS(EquipToolItem, idx, itemNo)
};

struct EquipToolJewelParam : DefaultParam {
    int64_t toolNo = 0;
    // Offline, sockets without an entry keep their jewels, so only changes need to be listed.
    std::vector<EquipToolItem> items;
    FIELDS_ON(EquipToolJewelParam, DefaultParam, toolNo, items)
};

struct NetItemCarve : NetProtocolGeneric<EquipToolJewelParam, DefaultResult> {
    NetItemCarve(int64_t gearNo, std::vector<EquipToolItem> items);
    void DoRequestOffline() override;
};
