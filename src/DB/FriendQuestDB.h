/*
 * Holds the friend quests; texts are translated and rewards parsed at each call, so keep the
 * result where it is needed often.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

struct FriendQuestDef {
    int id = 0, seq = 0, type = 0;
    std::string title, desc, rewardsJson;
    FIELDS(FriendQuestDef, id, seq, type, title, desc, rewardsJson)

    std::string Title() const { return Tr(title); }
    std::string Desc() const { return Tr(desc); }
    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class FriendQuestDB : public DictionaryDB<FriendQuestDB, FriendQuestDef> {};
