/*
 * A menu of help topics, held as pairs of a button and the content path that it opens. OnInit
 * connects them.
 */
#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

// Lists all topics of the help.
class TopHelpPopupUi : public UiCtrl {
public:
    void OnInit() override;

private:
    struct ButtonEntry {
        Ref<UISmartButton> button;
        std::string helpContentPath;
        FIELDS(ButtonEntry, button, helpContentPath)
    };
    std::vector<ButtonEntry> _buttonEntries;
    FIELDS_ON(TopHelpPopupUi, UiCtrl, _buttonEntries)
};
