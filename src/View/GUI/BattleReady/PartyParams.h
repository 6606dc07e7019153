#pragma once
#include "Engine/Base/Vec.h"
#include "Entity/LostTower.h"
#include "Logic/Common/DisplayNames.h"
#include "Ports/Party.h"
#include "Ports/UiParam.h"

struct BattleContext;

// What the screen of a party is opened with, and what it answers.

// Who guards a spot of the guild war. The opener owns it; the screen changes it in place.
struct CharacterInfoOnGuildWarSpot {
    std::array<int64_t, 4> gwCurSpotCharNos{};    // by place, 0: empty
    std::vector<int64_t> gwSelectedCharNos;       // who may not be placed
};

struct PartySettingUiResult : UiResult {
    std::array<int64_t, 4> PartySettingCharNos{};
    bool OnStart = false;    // the heroes shall leave now
};

// Heroes for a battle, a defence or an expedition. A main screen:
//   GuiManager::Get().LoadMainUi(PartySettingUiParam{.battleCtx = std::make_shared<BattleContext>(stageId)}, UiPush::Push)
struct PartySettingUiParam : UiParam {
    static constexpr UiId screen = UiId::PartySettingMainUi;
    using Result = PartySettingUiResult;
    int targetPartyType = CharacterPartyType::Default;
    std::shared_ptr<BattleContext> battleCtx;             // the battle that begins from here; null: whoever opened it goes on
    std::optional<std::vector<int64_t>> bannedCharNos;    // who may not join
    CharacterBannedReason bannedReason{};
    std::shared_ptr<CharacterInfoOnGuildWarSpot> chrInfoOnGwSpot;
    std::optional<std::vector<LostTowerCharInfo>> hpMpInfoes;    // what the floors before have left of the heroes
    int atkIncBuff = 0, defIncBuff = 0, hpIncBuff = 0;           // of the lost tower
    int expeditionIndex = -1;                                    // among the places that IExpeditionManager knows
};

struct LeaderSelectPopupUiResult : UiResult {
    int64_t leaderCharNo = 0;
};
struct LeaderSelectPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::LeaderSelectPopupUi;
    using Result = LeaderSelectPopupUiResult;
    Party targetParty;
    std::vector<int64_t> bannedCharNos;
};

struct GuardianDropListPopupUiResult : UiResult {
    int64_t guardianNo = 0;    // 0: none was chosen
};
struct GuardianDropListPopupUiParam : UiParam {
    static constexpr UiId screen = UiId::GuardianDropListPopupUi;
    using Result = GuardianDropListPopupUiResult;
    std::optional<Vec3> place;    // in the world: of the slot that it belongs to. None: the middle
};
