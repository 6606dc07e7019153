#pragma once
#include "DB/DBBase.h"

#include <map>

// How a page of a guide looks, and what kind of picture it has.
ENUM(GuideType, int, None = -1, Custom, OnlyText, OnlyImage, TextAndImage)
ENUM(GuideImageType, int, None = -1, Sprite, Texture)

// A page of a guide.
struct AdviceGuideDef {
    int id = 0;
    int adviceGuideTitleId = 0;    // the guide
    std::string adviceGuideTitleLocalId;
    int categoryNum = 0;
    std::string categoryLocalId;
    int categoryPageNum = 0;
    GuideType adviceGuideType{};
    int adviceGuideTextArray = 0;    // where its text stands: 0 top left, 4 centre, 8 bottom right
    std::string adviceGuideTextId;
    GuideImageType adviceGuideResourceType{};
    std::string attlasFilePath, adviceGuideResourceName;
    FIELDS(AdviceGuideDef, id, adviceGuideTitleId, adviceGuideTitleLocalId, categoryNum, categoryLocalId, categoryPageNum,
        adviceGuideType, adviceGuideTextArray, adviceGuideTextId, adviceGuideResourceType, attlasFilePath,
        adviceGuideResourceName)
};

class AdviceGuideDB : public DictionaryDB<AdviceGuideDB, AdviceGuideDef> {
public:
    // The pages of a guide by category, in the order of the table.
    std::map<int, std::vector<const AdviceGuideDef*>> GetDefsByTitleID(int titleID)
    {
        std::map<int, std::vector<const AdviceGuideDef*>> categories;
        for (const AdviceGuideDef* page : GetAllDefs())
            if (page->adviceGuideTitleId == titleID)
                categories[page->categoryNum].push_back(page);
        return categories;
    }
};
