/*
 * Holds the achievements of the lost tower with their rewards as JSON, which rewards() parses at
 * each call. A title arrives as a JSON list of a key and its arguments, and OnFieldsRead replaces
 * it with the finished text.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

// The title is translated when it is read.
struct LostTowerAchievementDef {
    int id = 0;
    std::string titleExp;
    int value = 0;
    std::string rewardJson;
    FIELDS(LostTowerAchievementDef, id, titleExp, value, rewardJson)

    std::vector<Reward> rewards() const { return FetchRewards(rewardJson); }
    // Defined below the table class, because it calls BuildLocalizeKey there. Afterwards titleExp
    // no longer holds JSON, so it must not run twice on one record.
    void OnFieldsRead();
};

class LostTowerAchievementDB : public DictionaryDB<LostTowerAchievementDB, LostTowerAchievementDef> {
public:
    static std::string BuildLocalizeKey(std::string_view keyArgsJ) { return I18N::TranslateKeyArgs<QuestLocalDB>(keyArgsJ); }
};

inline void LostTowerAchievementDef::OnFieldsRead() { titleExp = LostTowerAchievementDB::BuildLocalizeKey(titleExp); }
