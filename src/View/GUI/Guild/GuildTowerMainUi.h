#pragma once
#include "View/GUI/Guild/GuildMainUi.h"

// The guild's towers, and who gave most for them.
class GuildTowerMainUiCtrl : public GuildTabsUi {
public:
    void OnInit() override;
    FIELDS_ON(GuildTowerMainUiCtrl, GuildTabsUi)
};
