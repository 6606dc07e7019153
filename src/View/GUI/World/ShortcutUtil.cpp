/*
 * Leads from any screen to one of the campaign's maps and runs the caller's callback at the end.
 * The world and boss maps are reached through the chapter map, so they open on top of it. If the
 * chapter map is already open, the screens above it are closed; if not, the guild war scene and
 * the popup before a battle are left first. Each step starts in the callback of the one before.
 */
#include "View/GUI/World/ShortcutUtil.h"

#include "Ports/ISceneLoadingManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/World/ChapterMapMainUi.h"
#include "View/Guildwar/GuildwarSceneManager.h"

static void Run(const ShortcutUtil::Callback& callback)
{
    if (callback)
        callback();
}

// The map may lie below other screens.
void ShortcutUtil::GoToChapterMap(int chapterNo, Callback onComplete)
{
    GuiManager& gui = GuiManager::Get();
    if (const Ref<ChapterMapMainUi> map{dynamic_cast<ChapterMapMainUi*>(gui.FindUi(UiId::ChapterMapMainUi).Get())}) {
        // The chapter changes before the screens above are closed, so the right one is there when
        // the map comes into view.
        if (chapterNo != -1)
            map->GoChapter(chapterNo);
        return gui.StackBackTo(
            UiId::ChapterMapMainUi, UiStackBackMode::KeepLastFrameButClosePopupUis, [onComplete] { Run(onComplete); });
    }
    // The order matters: the scene is left first, then the popup closes, and only then does the
    // map open.
    TryExitGuildwarScene([=] {
        StackBackToReadyUi(true, [=] {
            UiCtrl::GoTo(ChapterMapMainUiParam{.goChapter = chapterNo});
            Run(onComplete);
        });
    });
}

void ShortcutUtil::GoToWorldMap(int chapterNo, Callback onComplete)
{
    GoToChapterMap(chapterNo, [=] {
        UiCtrl::GoTo(WorldMapMainUiParam{._goChapter = chapterNo});
        Run(onComplete);
    });
}

void ShortcutUtil::GoToBossMap(Callback onComplete)
{
    // With -1 an open chapter map keeps its chapter, and a new one chooses for itself.
    GoToChapterMap(-1, [=] {
        UiCtrl::GoTo(BossMapMainUiParam{});
        Run(onComplete);
    });
}

void ShortcutUtil::GoToRealm()
{
    ISceneLoadingManager& scenes = ISceneLoadingManager::Get();
    if (scenes.GetCurrSceneId() == SceneId::HomeScene)
        GuiManager::Get().StackBackTo(UiId::HomeMainUi, UiStackBackMode::KeepLastFrameButClosePopupUis, [] {});
    else
        scenes.LoadScene(SceneNames::Home);
}

void ShortcutUtil::StackBackToReadyUi(bool closeReadyUi, Callback onComplete)
{
    using enum UiId;
    // Goes back to the first of these popups that is found and looks no further.
    for (const UiId ready : {BattleReadyPopupUi, SDBattleReadyPopupUi, BossBattleReadyPopupUi, WDBattleReadyPopupUi})
        if (GuiManager::Get().FindUi(ready))
            return GuiManager::Get().StackBackTo(ready,
                closeReadyUi ? UiStackBackMode::KeepLastFrameButClosePopupUis : UiStackBackMode::KeepLastFrame,
                [onComplete] { Run(onComplete); });
    // With no such popup open there is nothing to wait for, and the callback runs at once.
    Run(onComplete);
}

void ShortcutUtil::TryExitGuildwarScene(Callback onComplete)
{
    // Outside the guild war scene the callback runs at once, without a test for an empty one, so
    // callers must pass a real function.
    if (ISceneLoadingManager::Get().GetCurrSceneId() != SceneId::GuildwarScene)
        return onComplete();
    LeaveGuildwar(std::move(onComplete));
}
