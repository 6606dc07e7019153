#pragma once
#include "Framework/Compat/QvUtilScene.h"

// Switches of the developer pages for what battles show. They last as long as the run.
namespace DevOption {
    inline bool turnOffBattleSfx = false, turnOffBattleDmgFont = false, turnOffBattleDmgFontPool = false,
                turnOffBattleSound = false, turnOffBattleUiLogic = false, useDummySfx = false;

    inline Ref<Object> dummySfx() { return assets::LoadTemplate("DummySfx"); }    // in place of every effect
}
