/*
 * Describes the tasks of the opening event and the tabs they appear under. A row stores its two
 * tabs as indexes into the constant arrays, and Category() and Contents() turn them into text
 * keys. The order of the arrays is therefore tied to the table data: a key inserted in the middle
 * would shift the tabs of later indexes.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"

#include <array>

// The text keys of an open event's main and side tabs.
struct OECategoryTypeS {
    // Counted from 0: a categoryIdx of 3 gives the fourth key.
    static constexpr std::array<std::string_view, 7> Values = {"오픈이벤트_메인탭_성장", "오픈이벤트_메인탭_용병",
        "오픈이벤트_메인탭_장비", "오픈이벤트_메인탭_투기장", "오픈이벤트_메인탭_왕국", "오픈이벤트_메인탭_보물상자",
        "오픈이벤트_메인탭_달성률"};
};
struct OEContentTypeS {
    static constexpr std::array<std::string_view, 24> Values = {"오픈이벤트_서브탭_군단레벨", "오픈이벤트_서브탭_시나리오",
        "오픈이벤트_서브탭_보스전", "오픈이벤트_서브탭_용병획득", "오픈이벤트_서브탭_용병승급", "오픈이벤트_서브탭_장비강화",
        "오픈이벤트_서브탭_장비제련", "오픈이벤트_서브탭_투기장승점", "오픈이벤트_서브탭_투기장승리", "오픈이벤트_서브탭_정복전",
        "오픈이벤트_서브탭_레이드", "오픈이벤트_서브탭_브론즈", "오픈이벤트_서브탭_실버", "오픈이벤트_서브탭_골드",
        "오픈이벤트_서브탭_달성률10", "오픈이벤트_서브탭_달성률20", "오픈이벤트_서브탭_달성률30", "오픈이벤트_서브탭_달성률40",
        "오픈이벤트_서브탭_달성률50", "오픈이벤트_서브탭_달성률60", "오픈이벤트_서브탭_달성률70", "오픈이벤트_서브탭_달성률80",
        "오픈이벤트_서브탭_달성률90", "오픈이벤트_서브탭_달성률100"};
};

// A task of the event that greets new players.
struct OpenEventDef {
    int id = 0;
    int categoryIdx = 0, contentsIdx = 0;
    std::string desc, rewardsJson;
    int seq = 0, type = 0, min = 0;
    int shortCut = 0;    // of ShortcutDB
    FIELDS(OpenEventDef, id, categoryIdx, contentsIdx, desc, rewardsJson, seq, type, min, shortCut)

    std::string_view Category() const { return OECategoryTypeS::Values.at(categoryIdx); }
    // The index must be from 0 to 23; at() throws for others. The view points to a literal, so it
    // stays valid without the row.
    std::string_view Contents() const { return OEContentTypeS::Values.at(contentsIdx); }
    std::vector<Reward> rewards() const { return FetchRewards(rewardsJson); }
};

class OpenQuestDB : public DictionaryDB<OpenQuestDB, OpenEventDef> {};
