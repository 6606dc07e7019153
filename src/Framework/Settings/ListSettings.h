/*
 * Supplies the two row colours of lists, both noColor until a settings file gives them.
 */
#pragma once
#include "Engine/Base/Vec.h"
#include "Framework/Settings/SettingsObject.h"

struct ListSettings : SettingsObject<ListSettings> {
    struct UiAttrib {
        Color listRowColorA = noColor, listRowColorB = noColor;    // of rows in turn
        FIELDS(UiAttrib, listRowColorA, listRowColorB)
    };
    UiAttrib uiAttrib;
    FIELDS(ListSettings, uiAttrib)
};
