/*
 * Hands functions and objects of the upper layers to hooks that the lower ones call, so that these
 * needn't know who answers. ConnectLayers fills the hooks and DisconnectLayers empties them again;
 * a hook added to one needs its line in the other. News of the game file waits in a queue, from
 * which a listener shows it in boxes.
 */
#include "App/Connections.h"

#include "DB/I18N.h"
#include "DB/LocalizeDB.h"
#include "Engine/Ui/UILabel.h"
#include "Entity/ServerStatus.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/LogService.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Settings/LogSettings.h"
#include "Framework/Text/QvTextSymbols.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/GameLogic.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Player/CacheDataManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/ISceneLoadingManager.h"
#include "Ports/ISceneScreens.h"
#include "View/GUI/Title/PatchScreens.h"
#include "View/SceneManagers/SceneManager.h"

void PrepareLogs()
{
    const DeveloperConfig::Misc& developer = DeveloperConfig::Get().misc;
    LogService::enableLog = LogSettings::Get()._enableLog;
    // The developer's tags replace those of the settings, they aren't added to them.
    LogService::LogTagMask = developer.useCustomLogTagFlags ? LogCat(developer.customLogTagFlags) : LogSettings::Get()._tagFlags;
}

static void ConnectTime()
{
    // Asked anew at each call, since the game logic may come and go while the hook stays.
    ClockManager::hasGameLogic = [] { return GameLogic::Instance != nullptr; };
    DateUtil::getServerZones = [] {
        const ServerStatus& server = IPlayerManager::Get().GetServerStatus();
        return DateUtil::ServerZones{server.timeZoneSeconds, server.gwarTimeZoneSeconds};
    };
    // Without a scene manager nothing is paused.
    TimeSystem::isPausedByScene = [] { return SceneManager::Instance && SceneManager::Get().WantTimePause(); };
}

void ConnectLabels()
{
    using Translation = std::string (*)(std::string_view, I18N::TranslationOption);
// Makes one function for each text table, in the order of TEXT_TABLES. The lambdas below take a
// table's number as the index, so LocalDBType must keep the same order.
#define TRANSLATE_BY(Unused, LocalDB) I18N::Translate<LocalDB>,
    static constexpr Translation tables[] = {FOR_EACH(TRANSLATE_BY, , TEXT_TABLES)};
    using enum I18N::TranslationOption;
    UILabel::texts.translate = [](LocalDBType table, const std::string& key) { return tables[int(table)](key, None); };
    // A key whose text is empty counts as missing.
    UILabel::texts.hasKey = [](LocalDBType table, std::string_view key) {
        return !tables[int(table)](key, ReturnEmptyIfNoVaue | SupressTransMaker).empty();
    };
    UILabel::texts.interpretSymbols = QvTextSymbols::InterpretText;
    UILabel::texts.marksTranslated = QvApplication::UseTranslatedMaker();
}

// The game is loaded and first saved on the way to the realm, where a change of scenes closes all boxes.
static std::vector<std::string> gameFileNews;

// Shows at most one text at each tick of a second, and none while a scene loads. A box that is
// closed unread puts its text at the end of the queue: of A and B, an unread A comes again after
// B.
static void TellOfGameFile(LazyUpdateType type)
{
    if (type != LazyUpdateType::Every1s || gameFileNews.empty() || ISceneLoadingManager::Get().IsLoading())
        return;
    // Copied, since erase destroys the front one.
    const std::string text = gameFileNews.front();
    gameFileNews.erase(gameFileNews.begin());
    INetScreens::Get().ShowSystemMsgBox({.text = text, .onClosed = [text](bool isRead) {
                                             if (!isRead)
                                                 gameFileNews.push_back(text);
                                         }});
}

static void ConnectBoxes()
{
    ExceptionUtil::showMsgBox = [](LogType type, const std::string& msg, const std::string& stackTrace) {
        ISceneScreens::Get().ShowExceptionMsgBox(type, msg, stackTrace);
    };
    // Static, since only its address is handed over and must hold until DisconnectLayers.
    static PatchScreens patchScreens;
    IPatchScreens::Fill(&patchScreens);
    GameStatusData::showMsgBox = [](const std::string& text) { gameFileNews.push_back(text); };
    LogicEvents::onLazyUpdate.Add<&TellOfGameFile>();
}

static std::unique_ptr<CacheDataManager> cacheDataManager;    // for all sessions

void ConnectLayers()
{
    ConnectTime();
    ConnectLabels();
    ConnectBoxes();
    cacheDataManager = std::make_unique<CacheDataManager>();
}

void DisconnectLayers()
{
    ClockManager::hasGameLogic = nullptr;
    DateUtil::getServerZones = nullptr;
    TimeSystem::isPausedByScene = nullptr;
    UILabel::texts = {};
    ExceptionUtil::showMsgBox = nullptr;
    IPatchScreens::Fill(nullptr);
    GameStatusData::showMsgBox = nullptr;
    LogicEvents::onLazyUpdate.Remove<&TellOfGameFile>();
    gameFileNews.clear();
    cacheDataManager = nullptr;
}
