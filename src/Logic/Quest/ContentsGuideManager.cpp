/*
 * Builds two lists from tables and the player's state: guides to what he could improve now, and
 * contents that open at a later level. Changes only mark the lists as outdated; the next question
 * rebuilds them through MakeIfNeeded, so every public getter starts with it. The pointers handed
 * out lead into these lists and hold only until the next Make. A current order decides which guide
 * is shown, and starts at the highest active one.
 */
#include "Logic/Quest/ContentsGuideManager.h"

#include "DB/ContentsOpenGuideListDB.h"
#include "DB/DailyMissionDB.h"
#include "DB/GuideListDB.h"
#include "Entity/PlayerStatus.h"
#include "Logic/Hero/CharacterUtil.h"
#include "Logic/Hero/PartyUtil.h"
#include "Logic/LogicEvents.h"
#include "Logic/Quest/QuestUtil.h"
#include "Ports/ICharacterManager.h"
#include "Ports/IItemManager.h"
#include "Ports/IMissionManager.h"
#include "Ports/IPlayerManager.h"

#include <algorithm>
#include <tuple>

DATA_MANAGER(ContentsGuideManager)

static constexpr int lastOrder = 6, firstGuidedLevel = 15;

static int GetPlayerLevel() { return IPlayerManager::Get().GetPlayerData().lv; }    // counted from 0

// ---- What each guide looks for ----

// Who sits on the campaign's bench needs no advice.
static bool IsAnyMember(const std::function<bool(ICharacter&)>& matches)
{
    return std::ranges::any_of(ICharacterManager::Get().GetCharacterList(),
        [&](const auto& hero) { return PartyUtil::IsInCampaign(hero->charNo) && matches(*hero); });
}

static bool IsDailyQuestCompletable()
{
    return QuestUtil::ContainsResolvedQuests(IMissionManager::Get().GetQuests(), true, 1, 1);
}

static std::shared_ptr<Item> FindWornItem(ICharacter& hero, size_t slot)
{
    // The number 0 stands for an empty slot.
    const bool isWorn = slot < hero.equipItems.size() && hero.equipItems[slot] != 0;
    return isWorn ? IItemManager::Get().FindItem(hero.equipItems[slot]) : nullptr;
}

// Somebody's gear can be enhanced, and he or an earlier hero wears a piece of a low level.
static bool IsItemEnhancable()
{
    // Filled while IsAnyMember runs, so it must stay on the right of the && below. If the first
    // hero wears a piece of level 3 but cannot enhance, and the second can and wears level 7, the
    // answer is still true. Heroes after the first match are not looked at.
    bool hasLowItem = false;
    return IsAnyMember([&](ICharacter& hero) {
        for (size_t slot = 0; slot < hero.equipItems.size(); slot++)
            if (const auto item = FindWornItem(hero, slot))
                hasLowItem |= item->lv < 5;
        return !hero.equipItems.empty() && CharacterUtil::CanReinforcement(hero);
    }) && hasLowItem;
}

// By the ids of GuideListDB. The shortcuts look for the same heroes.
static constexpr std::pair<int, bool (*)()> guideRules[] = {
    {100001, [] { return IsAnyMember(CharacterUtil::CanLevelUp); }},
    {100002, [] { return IsAnyMember(CharacterUtil::CanSkillLevelUp); }},
    {100003, &IsDailyQuestCompletable},
    {100004, [] { return IsAnyMember(CharacterUtil::HasStrongerGear); }},
    {100005, &IsItemEnhancable},
    {100006, [] { return IsAnyMember([](ICharacter& hero) { return CharacterUtil::IsPromotable(hero); }); }},
};

// ---- The lists ----

// Their texts are in the language in which they were made.
ContentsGuideManager::ContentsGuideManager() : EntityDataManager(DataKeeper::ContentsGuideManager)
{
    // The destructor must take this out again, or the event would call a manager that is gone.
    LogicEvents::onLanguageChanged.Add<&ContentsGuideManager::Outdate>(this);
}

ContentsGuideManager::~ContentsGuideManager() { LogicEvents::onLanguageChanged.Remove<&ContentsGuideManager::Outdate>(this); }

void ContentsGuideManager::MakeIfNeeded()
{
    if (!_isMade)
        Make();
}

void ContentsGuideManager::Make()
{
    _isMade = true;
    // MakeGuiders raises this to the highest active order, so it has to be reset first.
    _guiderOrder = 0;
    _guiders.clear();
    _openers.clear();
    _showGuideBtRedMark = _showContentsOpenBtRedMark = false;
    MakeGuiders();
    MakeOpeners();
}

void ContentsGuideManager::MakeGuiders()
{
    // The stored level counts from 0: with 13 the player is at level 14 and gets no guides, with
    // 14 they begin.
    if (GetPlayerLevel() + 1 < firstGuidedLevel)
        return;
    for (const GuideListDef* def : GuideListDB::Get().GetAllDefs()) {
        // A row shows up only if guideRules has its id; a new row needs a rule there as well.
        const auto rule = std::ranges::find(guideRules, def->id, &std::pair<int, bool (*)()>::first);
        if (rule == std::end(guideRules))
            continue;
        GuideInfo& guide = _guiders.emplace_back();
        guide.title = def->name();
        guide.desc = def->desc();
        guide.titleIcon = def->shortCutIcon1;
        guide.descIcon = def->shortCutIcon2;
        guide.order = def->order;
        guide.shortCut = def->shortCut;
        guide.isActive = rule->second();
        if (!guide.isActive)
            continue;
        _showGuideBtRedMark = true;
        // With active guides of order 2 and 5, the one of order 5 comes first.
        _guiderOrder = std::max(_guiderOrder, guide.order);
    }
}

void ContentsGuideManager::MakeOpeners()
{
    const int level = GetPlayerLevel() + 1;
    for (const ContentsOpenGuideListDef* def : ContentsOpenGuideListDB::Get().GetAllDefs()) {
        OpenInfo& opener = _openers.emplace_back();
        opener.image = def->image;
        opener.title = def->name();
        opener.subTitle = def->subName();
        opener.icon = def->shortCutIcon;
        opener.desc = def->desc();
        opener.id = def->id;
        opener.openLv = def->openLv;
        opener.isOpened = level >= def->openLv;
        // With a guide level of 15 and an opening level of 20, the entry is active from 15 to 19;
        // from 20 on it is opened instead.
        opener.isActive = level >= def->guideLv && !opener.isOpened;
        _showContentsOpenBtRedMark |= opener.isActive;
    }
}

// ---- What the home shows ----

const GuideInfo* ContentsGuideManager::GetContentsGuideInfo()
{
    MakeIfNeeded();
    for (const GuideInfo& guide : _guiders)
        if (guide.isActive && guide.order == _guiderOrder)
            return &guide;
    // A miss moves the order on by one and still returns null, so the next call tries the next
    // order. From 0, with the lowest active guide at 2, two calls return null and the third finds
    // it.
    if (!_guiders.empty())
        NextOrder();
    return nullptr;
}

void ContentsGuideManager::NextOrder()
{
    MakeIfNeeded();
    // Stops at the last order and does not start over; that takes ResetOrder or a new Make.
    _guiderOrder = std::min(_guiderOrder + 1, lastOrder);
}

void ContentsGuideManager::ResetOrder()
{
    MakeIfNeeded();
    _guiderOrder = 0;
}

const GuideInfo* ContentsGuideManager::FindGuideBehind(int order)
{
    MakeIfNeeded();
    // False sorts before true: active guides come first, then those behind the given order, then
    // the lowest order. With 2 and 5 active, asking behind 2 gives 5, and asking behind 5 wraps
    // round to 2.
    const auto rank = [order](const GuideInfo& guide) { return std::tuple(!guide.isActive, guide.order <= order, guide.order); };
    const auto next = std::ranges::min_element(_guiders, {}, rank);
    // If even the best one is inactive, no guide is active.
    return next != _guiders.end() && next->isActive ? &*next : nullptr;
}

bool ContentsGuideManager::ShowGuideRedMark()
{
    MakeIfNeeded();
    return _showGuideBtRedMark;
}

bool ContentsGuideManager::ShowContentsGuideRedMark()
{
    MakeIfNeeded();
    return _showContentsOpenBtRedMark;
}

const OpenInfo* ContentsGuideManager::GetContentsOpenGuideInfo()
{
    MakeIfNeeded();
    // Several can be active at once; the first in the table's order wins.
    const auto active = std::ranges::find(_openers, true, &OpenInfo::isActive);
    return active == _openers.end() ? nullptr : &*active;
}

const OpenInfo* ContentsGuideManager::FindContentsOpenGuideInfoById(int id)
{
    MakeIfNeeded();
    const auto found = std::ranges::find(_openers, id, &OpenInfo::id);
    return found == _openers.end() ? nullptr : &*found;
}
