/*
 * Draws whole frames into a small hidden window and reads single pixels back to check order,
 * clipping, layers, materials, bloom and texture wrapping. SetUp makes the camera, AddBox and
 * AddModel put shapes before it, Draw renders a frame and ColorAt picks a pixel. Boxes go straight
 * into the draw list, while models are objects in the world. Both are cleared away after each
 * test, but the window stays open for the next one.
 */
#include "Engine/Draw/Bloom.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/DrawList.h"
#include "Engine/Draw/Graphics.h"
#include "Engine/Draw/Renderer.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/Shader.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Window/Window.h"

#include <gtest/gtest.h>

// A screen of 64 × 64 pixels, seen by a flat camera whose units are pixels around the middle.
class Drawing : public testing::Test {
protected:
    // One window for all, since what was sent to the graphics card is kept. It goes with the process.
    struct HiddenWindow {
        const bool isOpen = window::Open({64, 64, true});
        ~HiddenWindow() { graphics::Stop(); }
    };

    void SetUp() override
    {
        // Made by the first test that gets here. Where no window can be opened the tests are
        // skipped with camera still null, so TearDown must not touch it.
        static const HiddenWindow hidden;
        if (!hidden.isOpen)
            GTEST_SKIP() << "no OpenGL here";
        screen::SetSize(64, 64);
        camera = &world::Create("Camera")->Add<Camera>();
        camera->isOrthographic = true;
        // Half the height of the view: 32 units up and 32 down fill the 64 pixels.
        camera->orthographicSize = 32;
        // The shapes lie at z = 0, so the near plane is put behind them.
        camera->nearPlane = -10;
        camera->clearMode = ClearMode::Color;
    }
    void TearDown() override
    {
        // The draw list was given plain pointers, so they are taken out before the calls are
        // freed.
        for (const auto& call : calls)
            drawlist::Remove(call.get());
        loop::Shutdown();
    }

    // The returned reference stays good when more boxes are added, because the vector holds
    // pointers and the calls themselves don't move.
    UIDrawCall& AddBox(int queue, uint32_t color, float left, float bottom, float right, float top)
    {
        UIDrawCall& call = *calls.emplace_back(std::make_unique<UIDrawCall>());
        call.renderQueue = queue;
        call.vertices = {{{left, bottom, 0}, {}, color}, {{left, top, 0}, {}, color}, {{right, top, 0}, {}, color},
            {{right, bottom, 0}, {}, color}};
        drawlist::Add(&call);
        return call;
    }
    void AddModel(int queue, Color color, float left, float right)
    {
        const auto mesh = std::make_shared<Mesh>();
        for (const Vec2 corner : {Vec2{left, -32}, Vec2{left, 32}, Vec2{right, 32}, Vec2{right, -32}})
            mesh->vertices.push_back({{corner.x, corner.y, 0}, {}, PackColor(color), {}});
        MeshRenderer& renderer = world::Create("Model")->Add<MeshRenderer>();
        renderer.SetMesh(mesh);
        renderer.SetMaterial(materials::Plain("QV Unlit/Alpha Blended"));
        // GetMaterial gives the renderer a material of its own, so it is asked for only when the
        // queue differs from the shader's.
        if (queue != renderer.GetSharedMaterial()->shader->queue)
            renderer.GetMaterial()->renderQueue = queue;
    }
    // 0xRRGGBB at a place around the middle, y upwards.
    static uint32_t ColorAt(const Picture& picture, int x, int y)
    {
        // Rows of the picture run downwards, so y = 12 is row 19 and y = 0 is row 31.
        const uint8_t* rgba = picture.At(32 + x, 31 - y);
        return uint32_t(rgba[0]) << 16 | uint32_t(rgba[1]) << 8 | rgba[2];
    }
    static Picture Draw()
    {
        graphics::DrawFrame();
        return graphics::ReadScreen();
    }

    Camera* camera = nullptr;
    std::vector<std::unique_ptr<UIDrawCall>> calls;
};

static constexpr uint32_t red = 0xff0000ff, green = 0xff00ff00;    // a, b, g, r

TEST_F(Drawing, OneNumberOrdersInterfaceAndModels)
{
    // Added out of order on purpose; only the queue may decide. At x = -24 there is just the red
    // box, at -8 the model covers it, and at 8 the green box covers both.
    AddBox(3010, green, 0, -32, 32, 32);
    AddModel(3005, Color::Rgb(0x0000ff), -16, 16);
    AddBox(3000, red, -32, -32, 32, 32);
    const Picture picture = Draw();
    EXPECT_EQ(ColorAt(picture, -24, 0), 0xff0000u);
    EXPECT_EQ(ColorAt(picture, -8, 0), 0x0000ffu) << "the model stands before the first panel";
    EXPECT_EQ(ColorAt(picture, 8, 0), 0x00ff00u) << "and behind the second";
}

TEST_F(Drawing, ClipsCutAwayAndFade)
{
    UIDrawCall& call = AddBox(3000, red, -32, -32, 32, 32);
    // Centre and half size, then the width of the fade: x = 20 lies outside the half width of 16
    // and is cut away.
    call.clips.push_back({{}, {0, 0, 16, 32}, {0, 0}});
    call.clips.push_back({{}, {0, 0, 32, 16}, {0, 8}});
    const Picture picture = Draw();
    EXPECT_EQ(ColorAt(picture, 0, 0), 0xff0000u);
    EXPECT_EQ(ColorAt(picture, 20, 0), 0x000000u);
    // The pixel's middle is at 12.5, which is 3.5 from the edge at 16. In a fade 8 wide that
    // leaves 3.5 / 8 of the red, about 112 of 255.
    const uint32_t faded = ColorAt(picture, 0, 12) >> 16;
    EXPECT_TRUE(faded > 90 && faded < 140) << faded;
}

TEST_F(Drawing, CamerasSeeTheirLayersInTheirPartOfTheScreen)
{
    camera->layerMask = 1 << 5;
    camera->viewport = {0.5f, 0, 0.5f, 1};
    AddBox(3000, red, -32, -32, 32, 32).layer = 5;
    // Its higher queue would put green over the red if the layer mask let it through.
    AddBox(3010, green, -32, -32, 32, 32).layer = 6;
    const Picture picture = Draw();
    EXPECT_EQ(ColorAt(picture, 16, 0), 0xff0000u);
    EXPECT_EQ(ColorAt(picture, -16, 0), 0x000000u);
}

TEST_F(Drawing, WritingToAMaterialTouchesNoOtherRenderer)
{
    AddModel(3000, {}, -32, 0);
    AddModel(3000, {}, 0, 32);
    const auto renderers = world::All<MeshRenderer>();
    // Both models began with the same plain material, so the left one turns green too if this
    // writes to the shared one.
    renderers[1]->GetMaterial()->SetColor(PropertyOf("_Color"), Color::Rgb(0x00ff00));
    const Picture picture = Draw();
    EXPECT_EQ(ColorAt(picture, -16, 0), 0xffffffu);
    EXPECT_EQ(ColorAt(picture, 16, 0), 0x00ff00u);
}

TEST_F(Drawing, BrightPartsShineOverTheirSurroundings)
{
    // The box ends at x = 8, so whatever shows at 12 or 20 comes from the bloom.
    AddBox(3000, ~0u, -8, -8, 8, 8);
    EXPECT_EQ(ColorAt(Draw(), 12, 0), 0x000000u);
    Bloom& bloom = camera->GetObject().Add<Bloom>();
    bloom.threshold = 0;
    const uint32_t shine = ColorAt(Draw(), 12, 0) & 0xff;
    EXPECT_GT(shine, 20u);
    EXPECT_LT(ColorAt(Draw(), 20, 0) & 0xff, shine) << "less farther away";
    // Switching it off has to bring back the plain picture, with nothing left over from the frames
    // before.
    bloom.SetEnabled(false);
    EXPECT_EQ(ColorAt(Draw(), 12, 0), 0x000000u);
}

TEST_F(Drawing, ATextureThatMovesGoesOnOverItsEdges)
{
    AddModel(3000, {}, -32, 32);
    const MaterialRef material = world::First<MeshRenderer>()->GetMaterial();
    // One red and one green pixel: red covers 0 to 0.5 of the width and green 0.5 to 1. An offset
    // of 3.25 wraps to 0.25, which is red, and -0.25 wraps to 0.75, which is green.
    material->mainTexture = std::make_shared<Texture>(2, 1, std::vector<uint8_t>{255, 0, 0, 255, 0, 255, 0, 255});
    material->mainTexture->isSmooth = false;
    material->textureOffset = {3.25f, 0};    // every corner takes this place of the texture
    EXPECT_EQ(ColorAt(Draw(), 0, 0), 0xff0000u);
    // The same offset as textureOffset, written as a shader property: scale in the first two
    // numbers, offset in the last two.
    material->SetVector(PropertyOf("_MainTex_ST"), {1, 1, -0.25f, 0});
    EXPECT_EQ(ColorAt(Draw(), 0, 0), 0x00ff00u);
}
