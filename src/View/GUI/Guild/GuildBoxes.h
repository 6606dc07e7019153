#pragma once
#include "View/GUI/Base/UiCtrl.h"

// Boxes of the guild's screens, which have titles. A title is a key, a text comes translated.
namespace guildbox {
    void Tell(std::string_view title, std::string_view text);
    void Tell(UiCtrl& screen, std::string_view title, std::string_view text, std::function<void()> then);
    void Ask(UiCtrl& screen, std::string_view title, std::string_view text, std::function<void()> then);    // only after OK
}

// On the layout of each screen that is for members: whoever is none any more is told so, and taken home.
class GuildMembersOnly : public Component {
public:
    void OnFrame() override;
    FIELDS_ON(GuildMembersOnly, Component)
};
