/*
 * Declares the courtyard panel: a click handler for each building, the overrides that fill the
 * panel, and the controls they work on. The handlers keep no state of their own, and UpdateRedMark
 * sets the marks in one go.
 */
#pragma once
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Controls/UISmartButton.h"

// The guild's courtyard: the notice, and a building for each thing to do.
class GuildLobbyPanelUi : public UiCtrl {
public:
    void OnClick_HeroRent();
    void OnClick_GuildInfo();
    void OnClick_GuildTraining();
    void OnClick_GuildBorad();
    void OnClick_GuildCatapult();
    void OnClick_GuildShop();
    void OnClilck_GuildTower();
    void OnClick_GuildAttention();

    void OnInit() override;
    void OnEnableUI() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    void UpdateRedMark();

    Ref<UILabel> noitice;
    Ref<UISmartButton> guildHeroRent, guildInfo, guildTraining, guildBoard, guildCatapult, guildShop, guildTower, guildAttention;
    // These lists repeat the names declared above, unusual spellings included, so a rename has to
    // be made in both places.
    FIELDS_ON(GuildLobbyPanelUi, UiCtrl, noitice, guildHeroRent, guildInfo, guildTraining, guildBoard, guildCatapult, guildShop,
        guildTower, guildAttention)
    METHODS(GuildLobbyPanelUi, OnClick_HeroRent, OnClick_GuildInfo, OnClick_GuildTraining, OnClick_GuildBorad,
        OnClick_GuildCatapult, OnClick_GuildShop, OnClilck_GuildTower, OnClick_GuildAttention)
};
