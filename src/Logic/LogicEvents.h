#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Registry.h"
#include "Framework/Time/LazyUpdateType.h"

struct CombatResult;
struct FieldDropBoxInfo;
struct GameMsg;
struct GuildwarPlayerDataChange;
struct GuildwarSpotDataChange;
struct GuildwarStatusChange;
struct GuildwarTeamDataChange;
struct GwarDisconnectAlarmInfo;
class IActor;
class UiCtrl;
enum class UiState : int;

ENUM(CustomCmdFacility, int, TriggerSystem)

// Tells screens and scenes that something has changed. Handlers run at once, in the order in which they were added.
//   LogicEvents::onItemsModified.Add<&ForgeMainUi::Refresh>(this);      a screen: Listen(LogicEvents::onItemsModified, …)
namespace LogicEvents {
    inline bool showLog = true;    // most events leave a line in the log

    // ---- The application ----

    inline Event<> onSceneWillChange;    // the scene's manager is about to end
    inline Event<> onReconnected;        // the connection is back, or the player's status is new
    extern Event<>& onLanguageChanged;
    inline Event<> onApplicationResumed, onApplicationPaused;
    inline Event<LazyUpdateType> onLazyUpdate;
    inline Event<UiCtrl&, bool /*enabled*/> onUiEnabled;
    inline Event<UiCtrl&, UiState> onUiStateChanged;
    inline Event<int /*tutorialId*/> onTutorialSkip;
    inline Event<bool /*isStarted*/> onTutorialStartStop;

    // ---- Battles ----

    inline Event<const GameMsg&> onGameMsg;
    inline Event<int /*delta*/, int /*final*/> onGuardianMPChanged;
    inline Event<IActor&, const CombatResult&> onCreateFontMove;    // a number rises from the actor
    inline Event<bool /*show*/> onShowWorldSpaceUI;
    inline Event<IActor&, const FieldDropBoxInfo&, int /*totalCnt*/> onItemDropped;
    inline Event<IActor&> onDragEndActorToTarget;
    inline Event<CustomCmdFacility, const std::string& /*cmd*/> onCustomCmd;
    inline Event<> onRaidContextModfied, onRaidStatusModified;

    // ---- What the player has. After a reply the events come in this order: the player's first. ----

    inline Event<> onPlayerModified, onCharactersModified, onPartiesModified, onItemsModified, onInvenSizeModified,
        onStageListModified, onGuildModified;
    inline Event<> onMailBoxModified, onQuestModified, onArenaDataModified, onAttentionDataModified, onGuardianModified,
        onLostTowerStatusModified, onLostTowerQuestModified, onTerritoryQuestModified;
    inline Event<> onArenaRankingOutdated;    // the board asks the server again
    // Screens listen to these, though so far nobody raises them.
    inline Event<> onCommonDailyReset, onEstateBuildingModified;

    // ---- The guild war ----

    inline Event<const GuildwarStatusChange&> onGuildwarStatusModified;
    inline Event<const GuildwarPlayerDataChange* /*or none*/> onGuildwarPlayerDataModified;
    inline Event<const GuildwarTeamDataChange&> onGuildwarTeamDataModified;
    inline Event<const std::vector<GuildwarSpotDataChange>&> onGuildwarSpotDataModified;
    // Teams whose spots changed hands, and whether the player's team or its victim lost the way to a base.
    inline Event<const std::vector<int>& /*teams*/, const GwarDisconnectAlarmInfo* /*or none*/>
        onGuildwarSpotConnectivityModified;
}
