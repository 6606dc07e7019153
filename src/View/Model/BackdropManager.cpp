/*
 * Keeps a list of which screen uses which scene, and lets screens with the same sfxId share one.
 * BindSfx adds to the list; the screen events then switch a scene on with any of its screens, off
 * when none of them is active, and unload it once its last binding is gone.
 */
#include "View/Model/BackdropManager.h"

#include "Engine/Base/AtStart.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Logic/LogicEvents.h"
#include "View/Effect/SfxManager.h"
#include "View/GUI/Base/TabBaseUiCtrl.h"
#include "View/Model/HeroViewFor4Hero.h"

namespace {
    struct Binding {
        std::string sfxId;
        Ref<Sfx> sfx;
        Ref<UiCtrl> screen;
    };
    std::vector<Binding> bindings;

    void HideIfNobodyLooks(const std::string& sfxId)
    {
        for (const Binding& binding : bindings)
            if (binding.sfxId == sfxId && binding.screen && binding.screen->IsActiveAndEnabled())
                return;
        const auto known = std::ranges::find(bindings, sfxId, &Binding::sfxId);
        if (known != bindings.end() && known->sfx)
            known->sfx->SetActive(false);
    }

    // Hears of every screen; most have no backdrop.
    void OnUiEnabled(UiCtrl& screen, bool isEnabled)
    {
        // The loop runs over a copy and so stays valid if a call within it changes the list.
        for (const Binding& binding : std::vector(bindings)) {
            if (!(binding.screen == Ref<UiCtrl>(screen)) || !binding.sfx)
                continue;
            if (isEnabled)
                binding.sfx->SetActive(true);
            else
                HideIfNobodyLooks(binding.sfxId);
        }
    }

    void OnUiStateChanged(UiCtrl& screen, UiState state)
    {
        if (state != UiState::WillDestroy)
            return;
        const std::vector<Binding> before = bindings;
        // The screen's bindings go first, or HideIfNobodyLooks could still count it as looking.
        // The copy keeps hold of scenes whose last binding vanishes here, so they can be unloaded.
        // If two screens share a scene, the first to go at most hides it and the second unloads
        // it.
        std::erase_if(bindings, [&](const Binding& binding) { return binding.screen == Ref<UiCtrl>(screen); });
        for (const Binding& binding : before) {
            if (std::ranges::find(bindings, binding.sfxId, &Binding::sfxId) != bindings.end())
                HideIfNobodyLooks(binding.sfxId);
            else
                SfxManager::UnloadSfx(binding.sfx);
        }
    }
}

Ref<Sfx> BackdropManager::BindSfx(UiCtrl& screen, const std::string& sfxId)
{
    const auto known = std::ranges::find(bindings, sfxId, &Binding::sfxId);
    const Ref<Sfx> sfx = known != bindings.end() && known->sfx ? known->sfx : SfxManager::Get().LoadSfxById(sfxId);
    if (!sfx)
        return nullptr;
    sfx->_isDestorySceneLoading = false;
    // Shows at once, without waiting for the screen's next enabling.
    sfx->SetActive(true);
    bindings.push_back({sfxId, sfx, screen});
    return sfx;
}

Ref<HeroViewFor4Hero> BackdropManager::BindHeroes(
    UiCtrl& screen, const std::string& sfxId, const Ref<Object>& topLeft, const Ref<Object>& bottomRight)
{
    const Ref<Sfx> sfx = BindSfx(screen, sfxId);
    const Ref<HeroViewFor4Hero> heroView = sfx ? sfx->GetObject().FindDown<HeroViewFor4Hero>(true) : nullptr;
    // Null both when the scene did not load and when it has no such view.
    Require(heroView, "heroView is null");
    heroView->SetViewport(topLeft, bottomRight);
    return heroView;
}

AT_START([] {
    LogicEvents::onUiEnabled.Add<OnUiEnabled>();
    LogicEvents::onUiStateChanged.Add<OnUiStateChanged>();
    TabBaseUiCtrl::bindBackdropSfx = [](UiCtrl& screen, const std::string& sfxId) -> AnyRef {
        return BackdropManager::BindSfx(screen, sfxId);
    };
})
