#pragma once
#include "DB/BattleVocabulary.h"

// What a stage is visited for.
ENUM(StageSpec, int, None, Exp, Item, Gold, Soulstone)

// A battle that the player can enter: its rewards and monsters, what it costs, where and how it is fought.
struct StageDef {
    int id = 0;
    StageType type{};
    StageGoalType goalType{};
    std::vector<int> maxScores;
    int rewExp = 0, rewGold = 0;
    std::vector<int> rewItemID, mobID;    // what it can drop, who can be met
    int _feeKind = 0, fee = 0;
    int timeOut = 0;    // seconds
    std::string scene, scenario;
    int roundCnt = 0;
    int rewPExp = 0;    // for the player
    int prevStageId = 0, nextStageId = 0;
    std::string stageIcon;
    int reqLv = 0, reqPower = 0;
    int dailyLimit = 0;
    int dailyLimitKey = 0;    // the stage with which it shares limit and count, 0 for none
    int sweepOff = 0;         // not 0: can only be fought
    std::string camName, camView;
    std::string star0CondTitleKey, star1CondTitleKey;
    StarAcquisitionCondition star1CondType{};
    std::string star1CondArgsJson, star2CondTitleKey;
    StarAcquisitionCondition star2CondType{};
    std::string star2CondArgsJson;
    StageDifficultyType difficulty{};
    StageSpec _stageSpec{};
    JobType job{};
    int stageLv = 0;
    std::string scoreFormatJson;
    int reqCharPower = 0, reqEquipPower = 0;

    const std::string& Name() const;
    const std::string& SubName() const;
    const std::string& Desc() const;
    std::string BossDungeonName() const;
    int feeKind() const;
    std::vector<std::string> StarDescs() const;    // of the three stars
    std::vector<std::string> Star1CondArgs() const;
    std::vector<std::string> Star2CondArgs() const;
    std::vector<std::string> scoreFormatArray() const;    // how each score of the battle is written

    FIELDS(StageDef, id, type, goalType, maxScores, rewExp, rewGold, rewItemID, mobID, _feeKind, fee, timeOut, scene, scenario,
        roundCnt, rewPExp, prevStageId, nextStageId, stageIcon, reqLv, reqPower, dailyLimit, dailyLimitKey, sweepOff, camName,
        camView, star0CondTitleKey, star1CondTitleKey, star1CondType, star1CondArgsJson, star2CondTitleKey, star2CondType,
        star2CondArgsJson, difficulty, _stageSpec, job, stageLv, scoreFormatJson, reqCharPower, reqEquipPower)

private:
    mutable std::string _nameCache, _subNameCache, _descCache;
};
