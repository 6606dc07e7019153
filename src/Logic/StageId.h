#pragma once
#include "DB/BattleVocabulary.h"

#include <stdexcept>

// Names a stage in one number: 21103 is chapter 2, stage 11, and a last digit of 3 means hard. The story's own stages are all
// easy. Chapters from 9900 on make up the separate world 99.
class StageId {
public:
    static const StageId Invalid;

    constexpr StageId() = default;
    constexpr StageId(int stageId) : _value(stageId >= 1 ? stageId : -1) {}
    constexpr StageId(int chapterNo, int stageNo, int roundNo) : _value(chapterNo * 10000 + stageNo * 100 + roundNo)
    {
        if (roundNo < 1)
            throw std::runtime_error("RoundNo must be equal or greater than 1.");
    }

    constexpr operator int() const { return _value; }
    constexpr int GetWorldNo() const { return _value == -1 ? -1 : _value / 1000000; }
    constexpr int GetChapterNo() const { return _value == -1 ? -1 : _value / 10000; }
    constexpr int GetStageNo() const { return _value == -1 ? -1 : _value % 10000 / 100; }
    constexpr int GetRoundNo() const { return _value == -1 ? -1 : _value % 100; }
    constexpr StageDifficultyType GetDifficulty() const
    {
        const int roundNo = GetRoundNo();
        return roundNo == 3 ? StageDifficultyType::Hard : roundNo == 2 ? StageDifficultyType::Normal : StageDifficultyType::Easy;
    }

private:
    int _value = 0;
};
inline constexpr StageId StageId::Invalid{-1};
