#pragma once
#include "View/GUI/Base/UiCtrl.h"

// On the layout of each screen that is for members: whoever is none any more is told so, and taken home.
class GuildMembersOnly : public Component {
public:
    void OnFrame() override;
    FIELDS_ON(GuildMembersOnly, Component)
};
