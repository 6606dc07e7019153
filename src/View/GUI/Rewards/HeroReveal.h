#pragma once
#include "View/Effect/Sfx.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/Model/IModel.h"

struct CharacterDef;

// The stage on which new and evolved heroes are presented: an effect with the figure in its light. At its impact the texts come and
// the screen may be left, once.
class HeroReveal {
public:
    // `anim` is what the figure does, none for standing.
    void Start(UiCtrl& screen, const CharacterDef& figure, std::optional<AnimatorStateId> anim, std::function<void()> onImpact);
    bool IsRevealed() const { return _isRevealed; }
    void CloseScreen(bool withSceneChange);
    void End();    // the screen closes

private:
    void Reveal();

    Ref<UiCtrl> _screen;
    Ref<SfxPlay> _play;
    std::function<void()> _onImpact;
    bool _isRevealed = false, _isClosing = false;
};
