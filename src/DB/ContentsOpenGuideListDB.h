/*
 * Holds the levels and pictures of each entry, found by id. The name, subName and desc are no
 * fields of the record: they are looked up at each call under numbered text keys, so a new id
 * needs its three texts too.
 */
#pragma once
#include "DB/DBBase.h"
#include "DB/I18N.h"

// What opens at which level of the player.
struct ContentsOpenGuideListDef {
    int id = 0, openLv = 0, guideLv = 0;
    std::string shortCutIcon, image;
    FIELDS(ContentsOpenGuideListDef, id, openLv, guideLv, shortCutIcon, image)

    std::string name() const { return I18N::TranslateNumbered<GuideLocalDB>("컨텐츠_가이드_이름_{0}", id); }
    std::string subName() const { return I18N::TranslateNumbered<GuideLocalDB>("컨텐츠_오픈_레벨_안내_{0}", id); }
    std::string desc() const { return I18N::TranslateNumbered<GuideLocalDB>("컨텐츠_설명_{0}", id); }
};

class ContentsOpenGuideListDB : public DictionaryDB<ContentsOpenGuideListDB, ContentsOpenGuideListDef> {};
