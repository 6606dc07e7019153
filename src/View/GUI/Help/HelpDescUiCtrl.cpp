/*
 * Builds one scrolling page from the HelpDB rows of a place. OnInit empties the view, picks and
 * sorts the rows, and has Add clone a template label for each heading and text. _nextY carries the
 * top edge of the next label from one Add to the next.
 */
#include "View/GUI/Help/HelpDescUiCtrl.h"

#include "DB/HelpDB.h"
#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Engine/Scene/World.h"
#include "Framework/Text/QvTextSymbols.h"

#include <algorithm>
#include <cmath>

COMPONENT(HelpDescUiCtrl)

void HelpDescUiCtrl::OnTest() { SetUiParam(HelpDescUiParam{.type = HelpLocType::Guild}); }

void HelpDescUiCtrl::OnInit()
{
    constexpr float belowHeading = 6, belowText = 16;
    // Walks over a copy of the list, since destroying a child may change the original.
    for (const Ref<Object> section : std::vector(scrollView->GetObject().GetChildren()))
        world::Destroy(section);
    std::vector<const HelpDef*> sections;
    // Whole division groups the rows: ids 30100 to 30199 belong to Arena, 301.
    for (const HelpDef* def : HelpDB::Get().GetAllDefs())
        if (def->id / 100 == int(_uiParam->type))
            sections.push_back(def);
    std::ranges::sort(sections, {}, &HelpDef::id);
    _helpTitle->SetText(sections.empty() ? "" : Tr<GuideLocalDB>(sections[0]->title));
    _nextY = 0;
    for (const HelpDef* section : sections) {
        Add(*templateSubTitle, section->servetitle, belowHeading);
        Add(*templateBody, section->descExp, belowText);
    }
    scrollView->MarkBoundsStale();
    scrollView->ResetPosition();
}

void HelpDescUiCtrl::Add(const UILabel& templateLb, const std::string& textKey, float gap)
{
    const Ref<Object> copy = world::Clone(templateLb.GetObject(), &scrollView->GetObject());
    copy->SetActive(true);
    const Ref<UILabel> label = copy->Get<UILabel>();
    label->SetText(QvTextSymbols::InterpretText(Tr<GuideLocalDB>(textKey)));
    constexpr float tails = 4;    // letters like "y" reach below their line
    const float height = std::ceil(label->GetPrintedSize().y) + tails;
    // Centred on x = 0 and hung below _nextY. From 0, a height of 30 and a gap of 6 fill -30 to 0,
    // and the next label starts at -36.
    label->SetRect(-float(label->GetWidth()) / 2, _nextY - height, float(label->GetWidth()), height);
    _nextY -= height + gap;
}
