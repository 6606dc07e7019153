#pragma once
#include "Engine/Ui/Tweens.h"
#include "View/GUI/Base/UiCtrl.h"

// A menu that slides out of the screen's edge and back.
class CommonSlideUiCtrl : public UiCtrl {
public:
    void OnClickSlideToggleBt();
    void ForceSlideFolded();      // from folded: it comes out
    void ForceSlideUnFolded();    // from open: it goes back

    void OnEnableUI() override;    // it is in again whenever its screen shows
    void OnUpdate() override;
    EscapeKey OnEscapeKey() override;

private:
    enum class State { Folded, Folding, Unfolding, Unfolded };
    void Slide(bool isOut);

    State _state = State::Folded;
    Ref<TweenPosition> _slideAnim;
    std::vector<Ref<Object>> _UnFoldList, _FoldList;    // what only shows while it is out, and while it is in
    FIELDS_ON(CommonSlideUiCtrl, UiCtrl, _slideAnim)
    MAYBE(CommonSlideUiCtrl, _UnFoldList, _FoldList)
    METHODS(CommonSlideUiCtrl, OnClickSlideToggleBt)
};
