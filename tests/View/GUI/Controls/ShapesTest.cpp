/*
 * Calls the fill code of widgets directly and compares the vertices, colours and texture
 * coordinates that come out, without looking at a drawn screen. Fill collects the geometry of one
 * widget, Set changes its fields by name, and MakePicture supplies plain textures. The last test
 * is of another kind: it follows which cells of a shared atlas are taken, shared and given back as
 * icons change their pictures.
 */
#include "Engine/Base/Value.h"
#include "Engine/Draw/Picture.h"
#include "Engine/Scene/Clocks.h"
#include "View/GUI/Controls/UIAtlasTexture.h"
#include "View/GUI/Controls/UICircleTexture.h"
#include "View/GUI/Controls/UIGradient.h"
#include "View/GUI/Controls/UIHoleDimmer.h"
#include "View/GUI/Controls/UILine.h"
#include "View/GUI/Controls/UIStatPolygon.h"
#include "tests/Engine/Ui/Screen.h"

namespace {
    // What widgets draw that are no plain rectangles.
    class ShapesTest : public ScreenTest {
    protected:
        static UIGeometry Fill(UIWidget& widget)
        {
            UIGeometry geometry;
            widget.OnFill(geometry);
            return geometry;
        }
        static void Set(Component& component, std::string_view field, const Value& value)
        {
            // Takes the fields of the object's actual class, not of Component. The dynamic_cast to
            // void* below gives the start of that complete object to match, which the address of
            // the Component part need not be.
            const ClassInfo& info = *component.GetType().info;
            ASSERT_TRUE(SetField(*info.Find(field), dynamic_cast<void*>(&component), value)) << field;
        }
        static TextureRef MakePicture(uint8_t gray, int size = 8)
        {
            Picture picture(size, size);
            // Fills the four channels alike, so the gray value is the opacity too.
            std::ranges::fill(picture.rgba, gray);
            return std::make_shared<Texture>(std::move(picture));
        }
        static uint8_t ReadAt(const Texture& texture, const Rect& uv)
        {
            const int x = int((uv.x + uv.width / 2) * float(texture.GetWidth()));
            // Texture coordinates count from below and pixel rows from above, hence the flip. For
            // the cell {0.5, 0.5, 0.5, 0.5} of a 64 x 32 texture the centre read is x 48, y 8.
            const int y = int((1 - uv.y - uv.height / 2) * float(texture.GetHeight()));
            return texture.GetPixels()[size_t(y * texture.GetWidth() + x) * 4];
        }
    };

    TEST_F(ShapesTest, APictureFadesTowardItsLowerEdge)
    {
        // The opacity at each height, whatever the picture is cut into.
        const auto read = [](UIWidget& widget) {
            std::map<int, float> shares;
            const UIGeometry geometry = Fill(widget);
            for (size_t i = 0; i < geometry.vertices.size(); i++) {
                // The widget is centred on 0, so adding 50 turns -50 to 50 into heights from 0 to
                // 100. The map keeps the first opacity met at a height, and the check below holds
                // the other vertices there to the same value.
                const auto [known, isNew] = shares.emplace(int(std::lround(geometry.vertices[i].y)) + 50, geometry.colors[i].a);
                EXPECT_FLOAT_EQ(known->second, geometry.colors[i].a);
            }
            return shares;
        };
        UIGradientTexture& texture = Make<UIGradientTexture>({}, 100, 100);
        texture.SetTexture(MakePicture(255));
        EXPECT_EQ(read(texture), (std::map<int, float>{{0, 0}, {50, 1}, {100, 1}}));

        texture.type = SpriteType::Sliced;
        texture.border = {2, 10, 2, 10};
        Set(texture, "_bottomAlpha", 0.5);
        // The fade runs from 0.5 at the bottom to 1 at the middle, so the border at height 10 gets
        // 0.5 + 0.5 * 10 / 50 = 0.6.
        EXPECT_EQ(read(texture), (std::map<int, float>{{0, 0.5f}, {10, 0.6f}, {50, 1}, {90, 1}, {100, 1}}));
        // The fade adds a cut at 50 to those of the borders: three columns by four rows are 12
        // quads of four vertices.
        EXPECT_EQ(Fill(texture).vertices.size(), 48u);
        // A middle at the bottom leaves no room for a fade, so the extra cut at 50 is gone and the
        // picture is full everywhere.
        Set(texture, "_midHeight", 0);
        EXPECT_EQ(read(texture), (std::map<int, float>{{0, 1}, {10, 1}, {90, 1}, {100, 1}}));
        Set(texture, "_midHeight", 2);    // never quite full below the upper edge
        // The fade is now 200 units long, twice the height: 0.5 + 0.5 * 10 / 200 = 0.525 and 0.5 +
        // 0.5 * 90 / 200 = 0.725. The top edge itself is expected at 1.
        EXPECT_EQ(read(texture), (std::map<int, float>{{0, 0.5f}, {10, 0.525f}, {90, 0.725f}, {100, 1}}));
    }

    TEST_F(ShapesTest, AllButTheHoleIsDark)
    {
        UIHoleDimmer& dimmer = Make<UIHoleDimmer>({}, 200, 100);
        dimmer.SetTexture(MakePicture(255, 64));
        dimmer.border = {16, 16, 16, 16};
        const UIGeometry geometry = Fill(dimmer);
        // How many quads lie over a point: one, and none in the hole.
        const auto countAt = [&](float x, float y) {
            int count = 0;
            // Relies on the first and third vertex of each quad being its lower left and upper
            // right corner. Points on an edge count for neither neighbour, so the test points keep
            // off the edges.
            for (size_t i = 0; i < geometry.vertices.size(); i += 4) {
                const Vec3 low = geometry.vertices[i], high = geometry.vertices[i + 2];
                count += x > low.x && x < high.x && y > low.y && y < high.y;
            }
            return count;
        };
        for (const Vec2 dark : {Vec2{-90, 0}, {90, 45}, {0, 45}, {-1400, 700}, {1400, -700}, {0, 300}, {50, -300}})
            EXPECT_EQ(countAt(dark.x, dark.y), 1) << dark.x << "," << dark.y;
        // The borders of 16 put the inner edges at 84 and 34, so these points lie just inside the
        // hole.
        EXPECT_EQ(countAt(83, 33), 0);
        EXPECT_EQ(countAt(-83, -33), 0);

        Material material(nullptr);
        dimmer.onRender.Raise(material);
        // Both values are inverse to the size: the widget is twice as wide as high, so the one for
        // the width is half the one for the height.
        EXPECT_FLOAT_EQ(material.GetFloat(PropertyOf("_InvHoleH")), 25.6f);
        EXPECT_FLOAT_EQ(material.GetFloat(PropertyOf("_InvHoleW")), 12.8f);
        dimmer.SetEnabled(false);
        EXPECT_TRUE(dimmer.onRender.IsEmpty());
    }

    TEST_F(ShapesTest, ALineTurnsAtItsPointsAndItsTextureRunsAlong)
    {
        UILineTexture& line = Make<UILineTexture>({}, 100, 100);
        line.SetTexture(MakePicture(255));
        // One point makes no segment, so nothing may be drawn.
        line.SetLinePoints({{0, 0}});
        EXPECT_TRUE(Fill(line).vertices.empty());
        line.SetLinePoints({{0, 0}, {100, 0}, {100, 100}});
        Set(line, "_texcoordHorz", true);
        Set(line, "_wrapSize", 50);
        const UIGeometry geometry = Fill(line);
        // The line reaches 10 units to each side. The second segment begins with the edge on which
        // the first one ended, so the corner has no gap, and only its far end lies square to the
        // new direction.
        EXPECT_EQ(geometry.vertices,
            (std::vector<Vec3>{{0, -10}, {0, 10}, {100, 10}, {100, -10}, {100, -10}, {100, 10}, {90, 100}, {110, 100}}));
        // Each segment is 100 long and the texture repeats after 50, so the first runs from 0 to 2
        // and the second goes on from 2 to 4.
        EXPECT_EQ(geometry.uvs, (std::vector<Vec2>{{0, 0}, {0, 1}, {2, 1}, {2, 0}, {2, 0}, {2, 1}, {4, 1}, {4, 0}}));

        Set(line, "_speed", 1);
        for (int i = 0; i < 5; i++)
            Frame(0.25);
        // Five frames of 0.25 s make a shift of 1.25, of which whole repeats are dropped. With the
        // game delta at 0, the Fill by hand cannot move the texture any further.
        clocks.gameDelta = 0;
        EXPECT_FLOAT_EQ(Fill(line).uvs[0].x, -0.25f);    // a whole repeat later it looks the same
    }

    TEST_F(ShapesTest, CornersOfAChartStandClockwiseFromTheTop)
    {
        UIStatPolygon& chart = Make<UIStatPolygon>({}, 200, 200);
        chart.SetSpriteName("white");
        chart.SetVertPosition(2, 0);
        UIGeometry geometry = Fill(chart);
        // Six corners stand 60 degrees apart at radius 100, so the second is at 100 * sin 60 =
        // 86.6 and 100 * cos 60 = 50. The third was set to 0 and falls onto the centre.
        const Vec3 corners[] = {{0, 100}, {86.6025f, 50}, {0, 0}, {0, -100}, {-86.6025f, -50}, {-86.6025f, 50}};
        ASSERT_EQ(geometry.vertices.size(), 24u);
        for (size_t i = 0; i < 6; i++)
            EXPECT_LT((geometry.vertices[i * 4 + 1] - corners[i]).Length(), 0.001f) << i;
        EXPECT_THROW(chart.SetVertPosition(6, 1), std::out_of_range);

        UICircleTexture& circle = Make<UICircleTexture>({}, 100, 50);
        circle.SetTexture(MakePicture(255));
        // One unit gives eight quads, or 32 vertices. 100 is held to 64 quads, which is eight
        // units, and zero or less draws nothing.
        for (const auto& [eighths, count] : {std::pair(1, 32u), {100, 256u}, {0, 0u}, {-1, 0u}}) {
            Set(circle, "_division8x", eighths);
            EXPECT_EQ(Fill(circle).vertices.size(), count);
        }
    }

    TEST_F(ShapesTest, AnAtlasGivesCellsBackOnceNobodyShowsThem)
    {
        const auto atlas = std::make_shared<SimpleTextureAtlas>("Icons", 64, 32);
        const TextureRef dark = MakePicture(50), light = MakePicture(200);
        UIAtlasTexture* icons[6];
        for (int i = 0; i < 6; i++) {
            icons[i] = &Make<UIAtlasTexture>({}, 32, 32);
            icons[i]->SetSimpleTextureAtlas(atlas);
            // Integer division gives the keys 0, 0, 10, 10, 20, 20: each pair shares a cell, so
            // three of the four cells are in use.
            icons[i]->SetSourceTexture(i / 2 * 10, dark);
        }
        EXPECT_EQ(icons[3]->GetUvRect(), (Rect{0.5f, 0, 0.5f, 0.5f}));
        icons[0]->SetSourceTexture(30, light);
        // Setting the same source again must leave the icon in its cell. Key 0 keeps its own cell
        // too, because icon 1 still shows it.
        icons[0]->SetSourceTexture(30, light);
        EXPECT_EQ(icons[0]->GetUvRect(), (Rect{0.5f, 0.5f, 0.5f, 0.5f}));
        EXPECT_EQ(ReadAt(*atlas->GetRenderTarget(), icons[0]->GetUvRect()), 200);
        EXPECT_EQ(ReadAt(*atlas->GetRenderTarget(), icons[1]->GetUvRect()), 50);

        // Full: the picture itself. Whoever got no cell gives none back.
        icons[2]->SetSourceTexture(40, light);
        EXPECT_EQ(icons[2]->GetTexture(), light);
        // Icon 1 was the last to show key 0, so its end frees the first cell, which icon 3 gets
        // below.
        world::Destroy(Ref<Object>(icons[1]->GetObject()));
        Frame();
        icons[3]->SetSourceTexture(40, light);
        EXPECT_EQ(icons[3]->GetUvRect(), (Rect{0, 0, 0.5f, 0.5f}));
        // Icon 2 carries key 40 too but never had a cell. If it gave one back here, it would free
        // the cell of icon 3, and the last Register would succeed instead of finding the atlas
        // full.
        icons[2]->ClearSourceTexture();
        EXPECT_EQ(atlas->Register(50, dark), (Rect{0.5f, 0, 0.5f, 0.5f}));
        EXPECT_EQ(atlas->Register(60, dark), std::nullopt);
    }
}
