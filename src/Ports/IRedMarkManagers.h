#pragma once
#include "Entity/Quest.h"
#include "Framework/Port.h"
#include "Ports/IRedmarkable.h"

enum class ShopProductType : int;

// Who works out the red marks. Managers say when something that they keep has changed.

ENUM(CharRedMarkCommandType, int, LvUp, SkillLvUp, Promotion, Evolution, Gear, Costume, Reinforcement, Smelt, Summon,
    EnhanceSkill_Guardian, Evolution_Guardian, Summon_Guardian)

// The marks of heroes and guardians, each by its charId. Number 0 stands for one that the player does not have yet.
class ICharRedMarkManager : public Port<ICharRedMarkManager> {
public:
    virtual ~ICharRedMarkManager() = default;

    virtual void AddReceiver(int /*charId*/, int64_t /*charNo*/) {}
    virtual void ChangeReceiver(int /*beforeCharId*/, int /*afterCharId*/, int64_t /*charNo*/) {}
    virtual void AddOrChangeReceiver(int /*charId*/, int64_t /*charNo*/) {}
    virtual void RemoveReceiver(int /*charId*/) {}

    // Looks again: at one rule or all, for one hero or all.
    virtual void ExecuteCommand(int /*charId*/, CharRedMarkCommandType) {}
    virtual void ExecuteCommandAll(int /*charId*/) {}
    virtual void ExecuteCommandToAllReceiver(CharRedMarkCommandType) {}
    virtual void ExecuteCommandAllToAllReceivers() {}

    // Buttons that show a mark of one hero, or of a group of them. They must leave before they are destroyed.
    virtual void AddRedMarkListener(int /*charId*/, RedMarkIndex, IRedmarkable&) {}
    virtual void RemoveRedMarkListener(int /*charId*/, RedMarkIndex, IRedmarkable&) {}
    virtual void RemoveRedMarkListeners_All(int /*charId*/, RedMarkIndex) {}
    virtual void AddRedMarkListener_Group(RedMarkIndex, IRedmarkable&) {}
    virtual void RemoveRedMarkListener_Group(RedMarkIndex, IRedmarkable&) {}
    virtual bool HasRedMark_Character(int /*charId*/) const { return false; }
    virtual bool HasRedMark_Guardian(int /*charId*/) const { return false; }
    virtual bool HasRedMark_Group(RedMarkIndex) const { return false; }    // of a group of heroes
};

// The marks of quest lists: lit while a quest's reward waits. With `checkTimeRange` only missions of the two types count, and
// only at their time of day.
class IQuestRedMarkManager : public Port<IQuestRedMarkManager> {
public:
    virtual ~IQuestRedMarkManager() = default;
    virtual void UpdateRedmark(RedMarkIndex, const Quests&, bool /*checkTimeRange*/ = false, int /*type0*/ = 0, int /*type1*/ = 0)
    {
    }
    virtual bool HasRedMark(RedMarkIndex) const { return false; }

    // Buttons that show a mark. They must leave before they are destroyed.
    virtual void AddRedMarkListener(RedMarkIndex, IRedmarkable&) {}
    virtual void RemoveRedMarkListener(RedMarkIndex, IRedmarkable&) {}
};

// The marks of the guild war's diplomacy: diplomacy_quest_0 to 3, lit while a quest of that nation brings a reward, and their
// group. They know only the lists that the screen of the diplomacy showed them.
class IDiplomacyQuestRedMarkManager : public Port<IDiplomacyQuestRedMarkManager> {
public:
    virtual ~IDiplomacyQuestRedMarkManager() = default;
    virtual void UpdateRedmark(RedMarkIndex, const Quests&) {}
    virtual bool HasRedMark(RedMarkIndex) const { return false; }

    // Buttons that show a mark. They must leave before they are destroyed.
    virtual void AddRedMarkListener(RedMarkIndex, IRedmarkable&) {}
    virtual void RemoveRedMarkListener(RedMarkIndex, IRedmarkable&) {}
};

class IShopRedMarkManager : public Port<IShopRedMarkManager> {
public:
    virtual ~IShopRedMarkManager() = default;
    virtual void CheckShopRedMark() {}    // what is for sale may interest the player now
    // A shop sells what the present party needs: the one for goods, those of guild, arena and lost tower.
    virtual bool HasRedMark(ShopProductType) const { return false; }
    virtual bool HasRedMark_Contents() const { return false; }    // one of the last three
    // Crystals or gold bring a bonus now, and the player hasn't looked yet.
    virtual bool HasSidebarRedMark(ShopProductType) const { return false; }
};

// The marks of the attendance books: attention_daily, attention_new and attention_comeback.
class IAttendanceBookRedMarkManager : public Port<IAttendanceBookRedMarkManager> {
public:
    virtual ~IAttendanceBookRedMarkManager() = default;
    virtual void RequestRedMarkRenew(RedMarkIndex) {}
    virtual bool HasRedMark(RedMarkIndex) const { return false; }
    virtual bool HasRedMark_All() const { return false; }    // of any of them

    // Buttons that show a mark. They must leave before they are destroyed.
    virtual void AddRedMarkListener(RedMarkIndex, IRedmarkable&) {}
    virtual void RemoveRedMarkListener(RedMarkIndex, IRedmarkable&) {}
};

class ILotteryRedMarker : public Port<ILotteryRedMarker> {
public:
    virtual ~ILotteryRedMarker() = default;
    virtual bool HasRedMarkAll() const { return false; }    // a summon is free, or can be paid with tickets
};
