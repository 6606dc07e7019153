/*
 * Checks that one fader serves a layer, that its fade stops while game time stands still, and that
 * its callback comes at the end.
 */
#include "View/Effect/SfxScreenFader.h"

#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class ScreenFader : public SceneTest {};

    TEST_F(ScreenFader, FadesInGameTimeAndCallsBackAtTheEnd)
    {
        SfxScreenFader& fader = SfxScreenFader::Get(GuiLayer::PopupUiOverlay);
        EXPECT_EQ(&fader, &SfxScreenFader::Get(GuiLayer::PopupUiOverlay));
        EXPECT_EQ(fader.GetSharedMaterial()->renderQueue, 20899);
        bool isDone = false;
        fader.StartFadeOut(0.5f, [&] { isDone = true; });
        Frames(5);
        // Five frames of 0.05 s are half of 0.5 s; six more make 0.55 s, and alpha stops at 1.
        EXPECT_NEAR(fader.GetAlpha(), 0.5f, 1e-4f);
        clocks.timeScale = 0;
        Frames(20);
        EXPECT_NEAR(fader.GetAlpha(), 0.5f, 1e-4f);
        EXPECT_FALSE(isDone);
        clocks.timeScale = 1;
        Frames(6);
        EXPECT_EQ(fader.GetAlpha(), 1);
        EXPECT_TRUE(isDone);
        SfxScreenFader::ClearAllFaders(0);
        EXPECT_EQ(fader.GetAlpha(), 0);
    }
}
