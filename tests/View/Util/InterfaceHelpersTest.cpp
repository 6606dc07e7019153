/*
 * Checks small helpers around the interface: the frame rate display, flags on a label, the root
 * for signs in the world, the list of textures in memory and materials made from text. Each test
 * makes the objects it needs and reads the result as text or as a place in the tree.
 */
#include "Engine/Base/Json.h"
#include "Engine/Draw/Shader.h"
#include "Engine/Draw/Texture.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPanel.h"
#include "Logic/Common/Layers.h"
#include "Ports/IStateView.h"
#include "View/Util/FpsHUD.h"
#include "View/Util/ObsoleteUtil.h"
#include "View/Util/QvUtilView.h"
#include "View/Util/StateView.h"
#include "View/Util/UI3DRoot.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class InterfaceHelpers : public SceneTest {};

    TEST_F(InterfaceHelpers, TheFrameRateIsTheRealOneAtAnySpeed)
    {
        FpsHUD& hud = world::Create("Hud")->Add<FpsHUD>();
        Frames(10, 1 / 30.0);
        // A third of a second is too short for a first value. After another ten frames there is
        // one.
        EXPECT_EQ(hud.GetText(), " FPS");
        Frames(10, 1 / 30.0);
        EXPECT_EQ(hud.GetText(), "30.0 FPS");
        // The display must go by real time, so neither a standstill nor double speed may change
        // the rate it shows.
        clocks.timeScale = 0;
        Frames(30, 1 / 30.0);
        EXPECT_EQ(hud.GetText(), "30.0 FPS");
        clocks.timeScale = 2;
        Frames(40, 1 / 60.0);
        EXPECT_EQ(hud.GetText(), "60.0 FPS");
        clocks.timeScale = 1;
    }

    TEST_F(InterfaceHelpers, DevelopersReadFlagsOnALabel)
    {
        const Ref<Object> object = world::Create("State");
        UILabel& label = object->Add<UILabel>();
        ReadJson(R"({"_name": "battle"})", object->Add<StateView>());
        Frames(1);
        // The text is a number whose bits are the flags: 5 with bit 1 is 7, and without bit 0 it
        // is 6. Bit 63 and the remaining 4 then need the full unsigned 64 bits.
        IStateView::Get().Set("battle", "5");
        IStateView::Get().SetFlag("battle", 1);
        EXPECT_EQ(label.GetText(), "7");
        IStateView::Get().ClearFlag("battle", 0);
        EXPECT_EQ(label.GetText(), "6");
        IStateView::Get().SetFlag("battle", 63);
        IStateView::Get().ClearFlag("battle", 1);
        EXPECT_EQ(label.GetText(), "9223372036854775812");
        IStateView::Get().SetFlag("nobody reads it", 3);
        EXPECT_EQ(IStateView::Get().Get("nobody reads it"), "");
    }

    TEST_F(InterfaceHelpers, ThereIsOneRootOfThingsInTheWorld)
    {
        // This has to come before the tree is made, as it checks that no panel is given without a
        // root.
        EXPECT_EQ(UI3DRootUtil::CreateUI(world::Create("Sign"), Layers::UI3D), nullptr);
        EXPECT_TRUE(UI3DRootUtil::CreateUI3DTree());
        EXPECT_FALSE(UI3DRootUtil::CreateUI3DTree());
        EXPECT_EQ(world::All<UI3DRoot>().size(), 1u);

        const Ref<Object> top = world::Create("Top"), sign = world::Create("Sign", top.Get());
        EXPECT_EQ(UI3DRootUtil::CreateUI(sign, Layers::UI), nullptr);
        const Ref<UIPanel> panel = UI3DRootUtil::CreateUI(sign, Layers::UI3D);
        // The topmost parent moves under the panel, so the sign keeps its place below it.
        EXPECT_EQ(top->GetParent(), &panel->GetObject());
        EXPECT_EQ(sign->layer, Layers::UI3D);
        EXPECT_EQ(QvUtil::FindRenderQueueStartingParentPanel(panel), panel);
    }

    TEST_F(InterfaceHelpers, MemoryIsCountedWhileItIsHeld)
    {
        const auto tells = [](std::string_view part) {
            return QvUtil::ProfileResource("Texture", true).find(part) != std::string::npos;
        };
        {
            Texture large(1024, 1024), own(8, 8);
            large.name = "large";
            own.name = "d_own";
            EXPECT_TRUE(tells(" : large / Instance ID : "));
            // 1024 × 1024 pixels of 4 bytes each.
            EXPECT_TRUE(tells(" / Mem : 4MB \n"));
            EXPECT_FALSE(tells("d_own"));
        }
        // Both textures ended with the block, so the list must have let go of them.
        EXPECT_FALSE(tells("large"));
    }

    TEST_F(InterfaceHelpers, AMaterialIsMadeFromTheTextOfItsShader)
    {
        const MaterialRef glow =
            ObsoleteUtil::CreateMaterialByShaderText(R"({"program": "Flat", "queue": 3500, "values": {"_Glow": [2]}})");
        EXPECT_EQ(glow->shader->queue, 3500);
        EXPECT_EQ(glow->FindValue(PropertyOf("_Glow"))->x, 2);
    }
}
