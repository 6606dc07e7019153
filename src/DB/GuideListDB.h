/*
 * Lists the guides, whose names and descriptions come from GuideLocalDB by id.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

// A way to grow stronger, with the road there.
struct GuideListDef {
    int id = 0, order = 0;
    int shortCut = 0;    // of ShortcutDB
    std::string shortCutIcon1, shortCutIcon2;
    FIELDS(GuideListDef, id, order, shortCut, shortCutIcon1, shortCutIcon2)

    const std::string& name() const { return I18N::TranslateOnce<GuideLocalDB>(_nameCache, "성장_가이드_이름_{0}", id); }
    const std::string& desc() const { return I18N::TranslateOnce<GuideLocalDB>(_descCache, "성장_가이드_설명_{0}", id); }

private:
    // Filled by the const getters on first use; a text that comes out empty is looked up again at
    // the next call.
    mutable std::string _nameCache, _descCache;
};

class GuideListDB : public DictionaryDB<GuideListDB, GuideListDef> {};
