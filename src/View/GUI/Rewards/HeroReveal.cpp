/*
 * Plays the summoning effect with the figure in it and calls onImpact once, at the effect's impact
 * or at once if the effect can't be loaded. Start resets the state for a new figure, CloseScreen
 * leaves the screen and End unloads the effect.
 */
#include "View/GUI/Rewards/HeroReveal.h"

#include "DB/CharacterDef.h"
#include "Engine/Base/Numbers.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Rewards/SceneChange.h"
#include "View/Model/HeroViewForHeroChange.h"

#include <utility>

void HeroReveal::Start(
    UiCtrl& screen, const CharacterDef& figure, std::optional<AnimatorStateId> anim, std::function<void()> onImpact)
{
    _screen = screen;
    _onImpact = std::move(onImpact);
    _isRevealed = _isClosing = false;
    const bool isGuardian = figure.charType == CharacterType::Guardian;
    const Ref<Sfx> sfx = SfxManager::Get().LoadSfxById(isGuardian ? "SfxGuardianSummon" : "SfxHeroSummon");
    if (!sfx)
        return Reveal();
    _play = sfx->GetPlay();
    sfx->eventCallback = screen.IfOpen([this](Sfx&, SfxEventType type, const std::string& slotName) {
        // Impacts of slots other than 0 do not reveal anything.
        if (type == SfxEventType::Impact && ParseInt(slotName) == 0)
            Reveal();
    });
    if (const Ref<HeroViewForHeroChange> view = sfx->GetObject().FindDown<HeroViewForHeroChange>(true)) {
        view->LoadModel2(-1);
        view->LoadModel1(figure.id);
        if (anim)
            view->PlayAnimForChar1(*anim);
    }
}

void HeroReveal::Reveal()
{
    // The flag is set before the call, so a further impact, even one during the callback, does
    // nothing.
    if (!std::exchange(_isRevealed, true))
        _onImpact();
}

void HeroReveal::CloseScreen(bool withSceneChange)
{
    // A second request, such as one made during the scene change, is ignored.
    if (std::exchange(_isClosing, true) || !_screen)
        return;
    if (!withSceneChange)
        return _screen->Close();
    GameViewUtil::ShowSceneChangeSfx(_screen->IfOpen([screen = _screen] { screen->Close(); }));
}

void HeroReveal::End()
{
    if (_play)
        _play->sfx.Unload();
}
