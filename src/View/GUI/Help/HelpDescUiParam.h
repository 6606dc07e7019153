#pragma once
#include "Engine/Base/Registry.h"
#include "Ports/UiParam.h"

// A place of the game that HelpDB explains. Its rows have the place times 100 in their ids.
ENUM(HelpLocType, int, None, Quest = 101, LoadCastle = 201, Barrack, Forge, Guild, Inn, Arena = 301, Raid = 401, GuildDesc,
    Theif = 501, Guard, Altar, CastleAttack = 505, HeroInfo = 601, Guardian, Equip = 701, LostTower = 801, Attention = 901,
    Worldmap = 1001, GwarLobby = 1101, GuildBattleRound = 1202, NewMercenary = 1401)

// ShowPopup(HelpDescUiParam{.type = HelpLocType::Attention})
struct HelpDescUiParam : UiParam {
    static constexpr UiId screen = UiId::HelpPopupUi;
    HelpLocType type{};
};
