#pragma once
#include "Entity/ValueChange.h"

// Attendance books: a reward for each day that the player comes.

struct AttentionStatusBase {
    int accCnt = 0;    // days in all
    int cnt = 0;       // days in this book
    int64_t lastCheckTime = 0;
    FIELDS(AttentionStatusBase, accCnt, cnt, lastCheckTime)
};

struct AttentionStatus : AttentionStatusBase {
    int doneAcc = 0, doneContinue = 0;    // rewards taken for days in all and for days in a row
    int cntContinue = 0;                  // days in a row
    int groupNo = 0;                      // which rewards the book has
    FIELDS_ON(AttentionStatus, AttentionStatusBase, doneAcc, doneContinue, cntContinue, groupNo)
};

// The book of a new player, or of one who came back.
struct NewUserAttention : AttentionStatusBase {
    int dayNo = 0;
    std::vector<int> attentionCheck;    // a mark for each day
    int64_t validTime = 0;              // when the book closes
    FIELDS_ON(NewUserAttention, AttentionStatusBase, dayNo, attentionCheck, validTime)
};

struct AttentionChangeBase {
    std::optional<IntChange> accCnt, cnt;
    std::optional<LongChange> lastCheckTime;
    FIELDS(AttentionChangeBase, accCnt, cnt, lastCheckTime)
};

struct AttentionChange : AttentionChangeBase {
    std::optional<IntChange> doneAcc, doneContinue, cntContinue, groupNo;
    FIELDS_ON(AttentionChange, AttentionChangeBase, doneAcc, doneContinue, cntContinue, groupNo)
};

struct NewUserAttentionChange : AttentionChangeBase {
    std::optional<IntChange> dayNo;
    std::optional<IntChangeIndexed> attentionCheck;
    FIELDS_ON(NewUserAttentionChange, AttentionChangeBase, dayNo, attentionCheck)
};
