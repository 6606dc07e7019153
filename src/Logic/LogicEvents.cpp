/*
 * Gives the language event its place among the logic events and writes a log line when one of the
 * listed events is raised. At the start LogRaises adds one handler to each of them. The events
 * themselves live in the header.
 */
#include "Logic/LogicEvents.h"

#include "DB/I18N.h"
#include "Engine/Base/AtStart.h"
#include "Framework/Log/QvDebug.h"

// An alias and no second event: a handler added here runs when I18N raises its own.
Event<>& LogicEvents::onLanguageChanged = I18N::onLanguageChanged;

// The handler drops the event's arguments, so one template fits events of any signature. It keeps
// the pointer and not a copy of the text, so the line must live as long as the event; literals do.
template<class... A> static void LogRaises(Event<A...>& event, const char* line)
{
    // The switch is read at each raise and not here, so it can be turned at any time.
    event.Add([line](A...) {
        if (LogicEvents::showLog)
            QvDebug::Log(line);
    });
}

// Handlers run in the order of adding, so the log line comes before the work of listeners added
// later. Events not named here, such as onLazyUpdate and onGameMsg, get no line from this list.
AT_START([] {
    using namespace LogicEvents;
    LogRaises(onSceneWillChange, "LogicEvents - onSceneWillChange");
    LogRaises(onReconnected, "LogicEvents - onReconnected");
    LogRaises(onLanguageChanged, "LogicEvents - OnLanguageChanged");
    LogRaises(onApplicationResumed, "LogicEvents - onApplicationResumed");
    LogRaises(onApplicationPaused, "LogicEvents - onApplicationPaused");
    LogRaises(onPlayerModified, "LogicEvent - onPlayerModified");
    LogRaises(onCharactersModified, "LogicEvent - onCharactersModified");
    LogRaises(onPartiesModified, "LogicEvent - onPartiesModified");
    LogRaises(onItemsModified, "LogicEvent - onItemsModified");
    LogRaises(onInvenSizeModified, "LogicEvent - onInvenSizeModified");
    LogRaises(onStageListModified, "LogicEvent - onStageListModified");
    LogRaises(onGuildModified, "LogicEvent - onGuildModified");
    LogRaises(onMailBoxModified, "LogicEvent - onMailBoxModified");
    LogRaises(onQuestModified, "LogicEvent - onQuestModified");
    LogRaises(onArenaDataModified, "LogicEvent - onArenaDataModified");
    LogRaises(onAttentionDataModified, "LogicEvent - onAttentionDataModified");
    LogRaises(onGuardianModified, "LogicEvent - onGuardianModified");
    LogRaises(onLostTowerStatusModified, "LogicEvent - OnLostTowerStatusModified");
    LogRaises(onLostTowerQuestModified, "LogicEvent - OnLostTowerQuestModified");
    LogRaises(onTerritoryQuestModified, "LogicEvent - OnTerritoryQuestModified");
    LogRaises(onEstateBuildingModified, "LogicEvent - onEstateBuildingModified");
    LogRaises(onGuildwarStatusModified, "LogicEvent - onGuildwarStatusModified");
    LogRaises(onGuildwarPlayerDataModified, "LogicEvent - onGuildwarPlayerDataModified");
    LogRaises(onGuildwarSpotConnectivityModified, "LogicEvent - OnGuildwarSpotConnectivityModified");
})
