/*
 * Presents a popup list as a choice by index. Setup and SetupBirthGrades fill the list and report
 * a pick as the position of its text, while DownMenuItemfocus shows an entry without reporting it.
 */
#include "View/GUI/Controls/DropDownUi.h"

#include "Logic/Common/DisplayNames.h"

#include <algorithm>
#include <utility>

COMPONENT(DropDownUi)

void DropDownUi::Setup(std::vector<std::string> captions, int focus, OnChangeActionIndex onPick)
{
    items = std::move(captions);
    onChange.Clear();
    DownMenuItemfocus(focus);
    // Of two equal captions, the first one's index is reported for both.
    onChange.Set([this, onPick = std::move(onPick)] { onPick(int(std::ranges::find(items, GetValue()) - items.begin())); });
}

void DropDownUi::SetupBirthGrades(int focus, OnChangeActionIndex onPick)
{
    std::vector<std::string> captions;
    for (int grade = 0; grade < int(BirthGrade::NumOfTypes); grade++)
        captions.push_back(BirthGradeFilterS::GetTypeString(BirthGrade(grade)));
    Setup(std::move(captions), focus, std::move(onPick));
}

void DropDownUi::DownMenuItemfocus(int dropidx)
{
    const UIEventList handlers = std::exchange(onChange, {});
    SetValue(items.at(size_t(dropidx)));
    onChange = handlers;
}
