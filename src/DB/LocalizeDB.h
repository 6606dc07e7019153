#pragma once
#include "DB/DBBase.h"

// One text of a language. The id is the hash of its key.
struct LocalizeDef {
    int id = 0;
    std::string text;
    FIELDS(LocalizeDef, id, text)
};

// The text tables. Each has one file for every language.
class UiLocalDB : public DictionaryDB<UiLocalDB, LocalizeDef> {};
class QuestLocalDB : public DictionaryDB<QuestLocalDB, LocalizeDef> {};
class StageLocalDB : public DictionaryDB<StageLocalDB, LocalizeDef> {};
class CharNameLocalDB : public DictionaryDB<CharNameLocalDB, LocalizeDef> {};
class CharStoryLocalDB : public DictionaryDB<CharStoryLocalDB, LocalizeDef> {};
class SkillLocalDB : public DictionaryDB<SkillLocalDB, LocalizeDef> {};
class MaterialItemLocalDB : public DictionaryDB<MaterialItemLocalDB, LocalizeDef> {};
class EquipItemLocalDB : public DictionaryDB<EquipItemLocalDB, LocalizeDef> {};
class GuideLocalDB : public DictionaryDB<GuideLocalDB, LocalizeDef> {};
class DirectionLocalDB : public DictionaryDB<DirectionLocalDB, LocalizeDef> {};
class ShopLocalDB : public DictionaryDB<ShopLocalDB, LocalizeDef> {};

namespace LocalizeDB {
    // Drops the text tables of the old language.
    void ChangeLang(LangType language);
}
