#pragma once
#include "Framework/Compat/QvUtilScene.h"

// Switches of the developer pages for what battles show. They last as long as the run.
namespace DevOption {
    inline bool turnOffBattleSfx = false, turnOffBattleDmgFont = false, turnOffBattleDmgFontPool = false,
                turnOffBattleSound = false, turnOffBattleUiLogic = false, useDummySfx = false;

    inline int waitFrameCntToStartBattle = 1;    // from the battle's first step until the loading screen goes

    inline Ref<Object> dummySfx() { return assets::LoadTemplate("DummySfx"); }    // in place of every effect
}
