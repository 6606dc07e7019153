#pragma once
#include "View/Model/BackdropManager.h"
#include "View/Model/HeroViewWithViewportDrag.h"

// Puts a hero on the dais behind a screen, between two corners of it. Drags turn him. None: there is no dais.
inline Ref<HeroViewWithViewport> ShowHeroOnDais(
    UiCtrl& screen, int charId, HeroViewWithViewportDrag& drag, const Ref<Object>& topLeft, const Ref<Object>& bottomRight)
{
    const Ref<Sfx> backdrop = BackdropManager::BindSfx(screen, "SfxHeroChoicePortraitBackdrop");
    const Ref<HeroViewWithViewport> view = backdrop ? backdrop->GetObject().FindDown<HeroViewWithViewport>(true) : nullptr;
    drag.heroView = view;
    if (!view)
        return nullptr;
    view->AllowZoom(false);
    view->AllowShowcase(true);
    view->SetCharId(charId);
    view->PlayAnim(AnimatorStateId::Idle);
    view->SetViewport(topLeft, bottomRight);
    return view;
}
