#pragma once
#include "Engine/Ui/UIPopupList.h"

// A filter above a list. What counts is the place of the choice, not its text:
//   _gradeFilter->Setup(captions, 0, [this](int index) { ShowGrade(index); });
class DropDownUi : public UIPopupList {
public:
    using OnChangeActionIndex = std::function<void(int index)>;

    void Setup(std::vector<std::string> captions, int focus, OnChangeActionIndex onPick);
    void SetupBirthGrades(int focus, OnChangeActionIndex onPick);    // all heroes, then each grade
    void DownMenuItemfocus(int dropidx);                             // shows it and tells nobody

private:
    FIELDS_ON(DropDownUi, UIPopupList)
};
