#pragma once
#include "DB/BattleVocabulary.h"
#include "DB/DBBase.h"
#include "Framework/Session/ServiceType.h"

// Four pieces of gear that give more when they are worn together.
struct SetItemDef {
    int id = 0;
    ServiceType serviceType{};
    std::string localizeId;
    int gear0 = 0, gear1 = 0, gear2 = 0, gear3 = 0;
    ItemOptType opt0{};
    int opt0Val = 0;
    ItemOptType opt1{};
    int opt1Val = 0;
    ItemOptType opt2{};
    int opt2Val = 0;
    FIELDS(SetItemDef, id, serviceType, localizeId, gear0, gear1, gear2, gear3, opt0, opt0Val, opt1, opt1Val, opt2, opt2Val)
};

class SetItemDB : public DictionaryDB<SetItemDB, SetItemDef> {};
