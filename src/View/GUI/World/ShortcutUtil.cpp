#include "View/GUI/World/ShortcutUtil.h"

#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/World/ChapterMapMainUi.h"

#include <algorithm>

void ShortcutUtil::GoToChapterMap(int chapterNo, Callback onComplete)
{
    if (const Ref<UiCtrl> map = GuiManager::Get().FindUi(UiId::ChapterMapMainUi)) {
        if (const Ref<ChapterMapMainUi> chapters = map->GetObject().Get<ChapterMapMainUi>())
            chapters->GoChapter(chapterNo);
        return GuiManager::Get().StackBackTo(
            UiId::ChapterMapMainUi, UiStackBackMode::KeepLastFrameButClosePopupUis, std::move(onComplete));
    }
    StackBackToReadyUi(true, [chapterNo, onComplete = std::move(onComplete)] {
        GuiManager::Get().LoadMainUi(ChapterMapMainUiParam{.goChapter = chapterNo}, UiPush::Push);
        if (onComplete)
            onComplete();
    });
}

void ShortcutUtil::StackBackToReadyUi(bool closeReadyUi, Callback onComplete)
{
    static constexpr UiId readyPopups[] = {
        UiId::BattleReadyPopupUi, UiId::SDBattleReadyPopupUi, UiId::BossBattleReadyPopupUi, UiId::WDBattleReadyPopupUi};
    const auto* open = std::ranges::find_if(readyPopups, [](UiId id) { return bool(GuiManager::Get().FindUi(id)); });
    if (open != std::end(readyPopups))
        GuiManager::Get().StackBackTo(*open,
            closeReadyUi ? UiStackBackMode::KeepLastFrameButClosePopupUis : UiStackBackMode::KeepLastFrame,
            std::move(onComplete));
    else if (onComplete)
        onComplete();
}
