#pragma once
#include "View/Effect/Sfx.h"
#include "View/GUI/Base/UiCtrl.h"

// The 3D scenes behind screens: a hero on a dais, a party, a merchant. Screens that ask for the same one share it. It shows
// while one of them does, and goes with the last.
//
//   _heroView = BackdropManager::BindSfx(*this, "PortraitBackdrop")->GetObject().FindDown<HeroViewWithViewport>();
class HeroViewFor4Hero;

namespace BackdropManager {
    Ref<Sfx> BindSfx(UiCtrl& screen, const std::string& sfxId);
    // One with places for heroes, in the middle of that part of the screen.
    Ref<HeroViewFor4Hero> BindHeroes(
        UiCtrl& screen, const std::string& sfxId, const Ref<Object>& topLeft, const Ref<Object>& bottomRight);
}
