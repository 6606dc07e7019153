/*
 * Shows a guide as tabs of pages. OnInit fetches the pages by category and sets up a tab for each;
 * an enabled tab leads through ShowCategory to its first page, and the arrows call ShowPage with a
 * neighbouring index. ShowPage first removes what the last page left, then fills a ready frame or
 * builds the page's own layout.
 */
#include "View/GUI/CommonGuide/CommonGuidePopupUi.h"

#include "DB/I18N.h"
#include "Engine/Data/Assets.h"
#include "Engine/Scene/World.h"
#include "Framework/Compat/QvUtilScene.h"
#include "View/Util/TextureLoader.h"

COMPONENT(CommonGuidePopupUi)

// Its texts stand among those of the interface or of the guides.
static std::string GetGuideString(const std::string& key)
{
    // Must come back empty for an unknown key, as that alone leads on to the guide texts.
    const std::string text = I18N::Translate(key, I18N::TranslationOption::ReturnEmptyIfNoVaue);
    return text.empty() ? I18N::Translate<GuideLocalDB>(key) : text;
}

void CommonGuidePopupUi::OnInit()
{
    _dicAdviceData = AdviceGuideDB::Get().GetDefsByTitleID(_uiParam->guideType);
    tabCtrl->Clear();
    labelTitle->SetText("");
    nextButtons->SetActive(false);    // until there is a page
    for (const auto& [category, pages] : _dicAdviceData) {
        if (labelTitle->GetText().empty())
            labelTitle->SetText(GetGuideString(pages[0]->adviceGuideTitleLocalId));
        // Categories count from 1 and tabs from 0, so category 3 gets tab 2.
        tabCtrl->Setup(category - 1, GetGuideString(pages[0]->categoryLocalId), TabState::Enable,
            [this, category = category](int, TabState state) {
                if (state == TabState::Enable)
                    ShowCategory(category);
            });
    }
    // The map is sorted, so the lowest category opens first.
    if (!_dicAdviceData.empty())
        tabCtrl->Show(_dicAdviceData.begin()->first - 1);
}

void CommonGuidePopupUi::ShowCategory(int category)
{
    _category = category;
    ShowPage(0);
}

void CommonGuidePopupUi::ShowPage(int page)
{
    const auto& pages = _dicAdviceData.at(_category);
    const int count = int(pages.size());
    // Adding count keeps the remainder from going negative: of 4 pages, -1 gives 3 and 4 gives 0.
    _pageIdx = (page + count) % count;
    nextButtons->SetActive(count > 1);
    for (const Frame& frame : frames)
        frame.root->SetActive(false);
    // Loops over a copy, because destroying a child may change the list.
    for (const Ref<Object> child : std::vector(customPrefabRoot->GetChildren()))
        world::Destroy(child);

    const AdviceGuideDef& def = *pages[size_t(_pageIdx)];
    const std::string layout = "GUI/CommonGuide/" + def.adviceGuideResourceName;
    // The frames must stand in the order of GuideType, beginning with OnlyText at 0. A type
    // outside them shows a layout only if it is Custom and the file exists.
    const int frame = int(def.adviceGuideType) - int(GuideType::OnlyText);
    if (frame >= 0 && frame < int(frames.size()))
        Fill(frames[size_t(frame)], def);
    else if (def.adviceGuideType == GuideType::Custom && assets::HasFile(layout + ".ui"))
        QvUtil::InstantiatePrefab(layout, customPrefabRoot, true);
}

void CommonGuidePopupUi::Fill(const Frame& frame, const AdviceGuideDef& page) const
{
    frame.root->SetActive(true);
    if (frame.texture && page.adviceGuideResourceType != GuideImageType::Sprite && !page.adviceGuideResourceName.empty())
        TextureLoader::Load(*frame.texture, "Images/CommonGuide/" + page.adviceGuideResourceName);
    if (!frame.label)
        return;
    frame.label->SetPivot(Pivot(page.adviceGuideTextArray));
    frame.label->SetText(GetGuideString(page.adviceGuideTextId));
}
