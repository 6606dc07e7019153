#pragma once
#include "Engine/Scene/Component.h"

// What a help popup shows: some menus as tabs, each with some pages. A layout below "GUI/HelpContent/" says all of it.
class HelpContent : public Component {
public:
    struct Page {
        std::string prefabName;    // a layout beside this one; empty for a page of text
        std::string textKey;       // keys of texts stand in the table of guides
        FIELDS(Page, prefabName, textKey)
    };
    struct Menu {
        std::string desc;    // for whoever writes it
        std::string menuNameKey;
        bool hidePageNavi = false;    // no buttons to turn pages
        std::vector<Page> pages;
        FIELDS(Menu, desc, menuNameKey, hidePageNavi, pages)
    };

    std::string title;    // a key, of the guides or of the interface
    std::vector<Menu> menus;
    FIELDS_ON(HelpContent, Component, title, menus)
};

// The topics, for HelpPopupUi::Show.
namespace HelpContentPaths {
    constexpr const char *Arena = "Arena/ArenaHelp", *Guildwar = "Guildwar/GuildwarHelp", *Raid = "Raid/RaidHelp",
                         *Building = "Etc/BuildingHelp", *Hero = "Etc/HeroHelp", *Alliance = "Alliance/AllianceHelp",
                         *Challenge = "Etc/ChallengeHelp", *Gear = "Etc/GearHelp", *LostTower = "Etc/LostTowerHelp",
                         *Quest = "Etc/QuestHelp", *TypeSummon = "Etc/TypeSummonHelp", *Expedition = "Etc/ExpeditionHelp",
                         *Weekly = "Etc/WeeklyHelp", *NewHeroEvent = "Etc/NewHeroHelp";
}
