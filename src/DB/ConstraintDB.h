#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

// A cleared stage, a level of the player, a guild; or nothing helps.
ENUM(ConstraintType, int, ctStage = 1, ctCorpsLv, ctGuild, ctClose)

// What must be reached before something opens.
struct ConstraintDef {
    int id = 0;
    int type = 0;
    int stageId = 0, corpsLv = 0, union_ = 0;
    std::string descKeyArgs;
    FIELDS(ConstraintDef, id, type, stageId, corpsLv, union_, descKeyArgs)

    ConstraintType constraintType() const { return ConstraintType(type); }
    std::string Desc() const { return I18N::TranslateKeyArgs<GuideLocalDB>(descKeyArgs); }
};

class ConstraintDB : public DictionaryDB<ConstraintDB, ConstraintDef> {};
