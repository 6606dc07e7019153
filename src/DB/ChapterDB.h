/*
 * Describes a chapter and what follows its end. Name and description are not columns: they are
 * looked up by the chapter's id when first asked for, then kept in the record.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/FetchObject.h"
#include "DB/I18N.h"

// What follows the end of a chapter.
struct ChapterEndingDialogAttrib {
    bool goHome = false;
    std::vector<int> dialog;    // of ChapterDialogDB
    int callTutorial = 0;
    bool nextIntro = false;
    FIELDS(ChapterEndingDialogAttrib, goHome, dialog, callTutorial, nextIntro)
};

struct ChapterDef {
    int id = 0;
    std::string icon;
    int chapterEndId1 = 0, chapterEndId2 = 0;
    int playerLvs[3]{};    // required, by difficulty
    std::string endingDialogJson;
    FIELDS(ChapterDef, id, icon, chapterEndId1, chapterEndId2, playerLvs, endingDialogJson)

    const std::string& Name() const { return I18N::TranslateOnce<StageLocalDB>(_nameCache, "챕터_이름_{0}", id); }
    // For id 3 the key is "챕터_설명_3".
    const std::string& Desc() const { return I18N::TranslateOnce<StageLocalDB>(_descCache, "챕터_설명_{0}", id); }
    // Built from the JSON at each call and returned by value.
    ChapterEndingDialogAttrib endingDialogAttrib() const { return FetchObject<ChapterEndingDialogAttrib>(endingDialogJson); }

private:
    // Mutable, as the const getters fill them; left out of FIELDS, as the table has no such
    // columns.
    mutable std::string _nameCache, _descCache;
};

class ChapterDB : public DictionaryDB<ChapterDB, ChapterDef, DBLoad::Whole> {};
