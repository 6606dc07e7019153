/*
 * Binds the backdrop effect to the screen, puts the hero into the view found inside it and plays
 * skills on that same view, so PlaySkill does nothing until Show has found one.
 */
#include "View/GUI/Rewards/HeroOnDais.h"

#include "View/Model/BackdropManager.h"

void HeroOnDais::Show(UiCtrl& screen, int charId, const Place& place)
{
    const Ref<Sfx> backdrop = BackdropManager::BindSfx(screen, "SfxHeroChoicePortraitBackdrop");
    _view = backdrop ? backdrop->GetObject().FindDown<HeroViewWithViewport>(true) : nullptr;
    place.drag->heroView = _view;
    if (!_view)
        return;
    _view->SetCharId(charId);
    _view->PlayAnim(AnimatorStateId::Idle);
    _view->SetViewport(place.topLeft, place.bottomRight);
}

void HeroOnDais::PlaySkill(int skillId)
{
    // A skill asked for before the model has loaded is dropped, not queued.
    if (!_view || !_view->GetLoadedModel())
        return;
    _skills.Play(*_view->GetLoadedModel(), _view->GetCostumeDef(), skillId);
    _view->RestartActionTimer();
}
