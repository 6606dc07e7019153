#pragma once
#include "Engine/Ui/UITweener.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/World/ChapterIntroMainUiParam.h"

// Introduces a new chapter, and closes by itself.
class ChapterIntroMainUi : public UiCtrlT<ChapterIntroMainUiParam> {
public:
    static void Show(int chapterNo, std::function<void()> onEnd);

    void OnTest() override { SetUiParam(ChapterIntroMainUiParam{.chapterNo = 1}); }
    void OnInit() override;
    void OnUpdate() override;
    EscapeKey OnEscapeKey() override { return EscapeKey::AskToQuit; }

private:
    Ref<Object> _chapterIntroObject;
    Ref<UITweener> _animation;    // its end closes the screen
    FIELDS_ON(ChapterIntroMainUi, UiCtrl)
};
