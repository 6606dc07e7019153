#pragma once
#include "Entity/ArenaBattlePlayer.h"

// The lost tower: floor after floor against other players' parties, with heroes that keep their wounds.

// What stone slates add to a party.
struct LostTowerBuff {
    int attack = 0, defense = 0, strength = 0;
    FIELDS(LostTowerBuff, attack, defense, strength)
};

struct CharHpMpInfo {
    int64_t charNo = 0;
    int hp = 0, mp = 0;    // what is left, in ten-thousandths
    int revivalCnt = 0;    // how often tickets have revived the hero
    FIELDS(CharHpMpInfo, charNo, hp, mp, revivalCnt)
};
struct LostTowerCharInfo : CharHpMpInfo {
    FIELDS_ON(LostTowerCharInfo, CharHpMpInfo)
};

struct LostTowerCharacter : ArenaCharacter {
    int hp = 0, mp = 0;
    FIELDS_ON(LostTowerCharacter, ArenaCharacter, hp, mp)
};
struct LostTowerEnemy {
    int lv = 0, battleLv = 0;    // battleLv: the difficulty
    std::vector<LostTowerCharacter> party;
    std::optional<LostTowerBuff> npcBuff;
    FIELDS(LostTowerEnemy, lv, battleLv, party, npcBuff)
};

struct LostTowerStatus {
    int dayNo = 0, dailyScore = 0, accScore = 0;
    int curFloor = 0;    // counted from 0
    int accTreasureBox = 0;
    int battleLv = -1;    // difficulty of the present run, -1 before it is chosen
    int goldKey = 0;
    std::vector<int> treasureBoxAccRewards;    // by tier; -1: not taken yet
    LostTowerBuff accBuff;
    std::vector<int> boxFloor{0, 0, 0, 0};
    std::vector<LostTowerCharInfo> useCharInfo;    // the heroes that have fought
    std::vector<LostTowerEnemy> enemies;           // of the next floors
    int prevBattleLv = -1;
    FIELDS(LostTowerStatus, dayNo, dailyScore, accScore, curFloor, accTreasureBox, battleLv, goldKey, treasureBoxAccRewards,
        accBuff, boxFloor, useCharInfo, enemies, prevBattleLv)
};
