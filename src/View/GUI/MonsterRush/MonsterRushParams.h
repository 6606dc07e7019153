#pragma once
#include "Logic/Common/SpecialLobbyType.h"
#include "Ports/UiParam.h"
#include "Protocol/ExpeditionCommands.h"
#include "View/GUI/MonsterRush/MonsterRushHeroes.h"

struct SpecialLobbyDef;

// What the screens of the monster rush are opened with.

struct MonsterRushReadyPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::MonsterRushReadyPopupUi;
    const ::SpecialLobbyDef* SpecialLobbyDef = nullptr;
    ::SpecialLobbyType SpecialLobbyType = ::SpecialLobbyType::MonsterRush;
};

struct MonsterRushRankingMainUiParam : UiParam {
    static constexpr UiId screen = UiId::MonsterRushRankingMainUi;
    GetMonsterRushRankingResult rankingResult;    // the page asks the cache
};

// The groups as the player leaves them. "Cancel": they stay as they were.
struct MonsterRushPartySettingUiResult : UiResult {
    std::vector<MonsterRushHeroes> Heroes;
};
struct MonsterRushPartySettingPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::MonsterRushPartySettingPopupUi;
    using Result = MonsterRushPartySettingUiResult;
    std::vector<MonsterRushHeroes> Heroes;
    int Slot = 0;    // the group that shows first
};
