#pragma once
#include "DB/LevelDB.h"
#include "Entity/DefaultResult.h"
#include "Protocol/HeroCommands.h"

#include <map>

// What the player raises on the pages of a hero is done at once, and the server hears of all of it together when he leaves.
// A batch keeps what was before its first change. When it is sent, the hero gets that back, and the reply makes the change for
// good: so a refusal, a lost session or the game without a server can never count anything twice or not at all.
namespace GrowthBatch {
    using OnEnd = std::function<void(bool isOk)>;    // once, with the final outcome, whatever page is open by then

    bool IsUnderWay();    // growth rests meanwhile
}

// Books that a hero has read.
class BookBatch {
public:
    bool IsEmpty() const { return _uses.empty(); }
    // All for the same hero.
    void Use(const std::vector<UseItem>& uses, const std::function<void(const DefaultResult&)>& onApplied);
    void Send(GrowthBatch::OnEnd onEnd);    // an empty one has ended well; afterwards it is empty

private:
    void Keep(int64_t charNo);
    void Restore();

    std::vector<UseItem> _uses;         // one for each item
    std::map<int64_t, int> _itemIds;    // by item number, for when the last piece is used
    int64_t _charNo = 0;
    LvAndExp _lvAndExp;
};

// Skills that were raised for gold.
class SkillBatch {
public:
    ~SkillBatch();
    bool IsEmpty() const { return _levels.empty(); }
    int GetGold() const { return _gold; }    // to be paid
    void Raise(int64_t charNo, int skillIdx, int levels, int gold);
    void Send(GrowthBatch::OnEnd onEnd);
    // Without a batch: levels by skill, which the reply brings.
    static void Send(int64_t charNo, const std::map<int, int>& levels, GrowthBatch::OnEnd onEnd);
    // For the saved game: the hero in it is as he was paid for.
    static void LeaveOutUnpaid(std::vector<std::shared_ptr<Character>>& heroes);

private:
    std::map<int, int> _levels;    // that each skill has gained
    int64_t _charNo = 0;
    int _gold = 0;
};
