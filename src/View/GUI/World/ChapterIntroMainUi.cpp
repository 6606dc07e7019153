/*
 * Shows a chapter's intro as a main screen and closes it once its motion is no longer enabled.
 */
#include "View/GUI/World/ChapterIntroMainUi.h"

#include "Engine/Data/Assets.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Logic/Option/GeneralOption.h"
#include "View/GUI/Base/GuiManager.h"

COMPONENT(ChapterIntroMainUi)

void ChapterIntroMainUi::Show(int chapterNo, std::function<void()> onEnd)
{
    // Saved before the screen opens, so an intro that is cut short is still recorded.
    GeneralOption::Get().chapterIntroState = chapterNo;
    GeneralOption::Get().Save();
    const Ref<UiCtrl> intro = GuiManager::Get().LoadMainUi(ChapterIntroMainUiParam{.chapterNo = chapterNo}, UiPush::PushAll);
    // If the screen fails to load, onEnd runs at once; a tutorial step waiting for it would
    // otherwise hang.
    if (intro)
        intro->SetResultCb(std::move(onEnd));
    else if (onEnd)
        onEnd();
}

void ChapterIntroMainUi::OnInit()
{
    const std::string path = "GUI/ChapterIntro/ChapterIntro" + std::to_string(_uiParam->chapterNo);
    _chapterIntroObject =
        assets::HasFile(path + ".ui") ? QvUtil::InstantiatePrefab(path, Ref<Object>(GetObject()), true) : nullptr;
    _animation = _chapterIntroObject ? _chapterIntroObject->Get<UITweener>() : nullptr;
}

// A chapter without a picture or a motion is introduced at once.
void ChapterIntroMainUi::OnUpdate()
{
    if (!_animation || !_animation->IsEnabled())
        Close();
}
