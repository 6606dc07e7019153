#pragma once
#include "DB/CharacterDef.h"
#include "DB/DBBase.h"

// What one step of a hero's promotion costs.
struct UpgradeDef {
    int id = 0;
    int mat1Id = 0, mat1Num = 0, mat2Id = 0, mat2Num = 0, mat3Id = 0, mat3Num = 0, mat4Id = 0, mat4Num = 0;
    int gold = 0, limitLevel = 0;
    FIELDS(UpgradeDef, id, mat1Id, mat1Num, mat2Id, mat2Num, mat3Id, mat3Num, mat4Id, mat4Num, gold, limitLevel)
};

class UpgradeDB : public DictionaryDB<UpgradeDB, UpgradeDef> {
public:
    // Heroes of one birth grade, job and way of fighting are promoted alike.
    static int GetId(const CharacterDef& hero, int grade)
    {
        return 1'000'000 + hero.birthGrade * 10'000 + int(hero.job) * 1'000 + int(hero.battle) * 100 + grade;
    }
};
