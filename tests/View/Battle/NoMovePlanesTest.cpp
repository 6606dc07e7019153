/*
 * Checks, by rays cast straight down, that NoMovePlanes cover the ground around a tile but not the
 * tile itself, and that they are drawn at an alpha of 0.2 and not at 0.
 */
#include "View/Battle/NoMovePlanes.h"

#include "Engine/Draw/Renderer.h"
#include "Engine/Ui/Collider.h"
#include "Logic/Common/Layers.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class NoMovePlanesTest : public SceneTest {};

    bool IsForbidden(Vec3 place) { return bool(Collider::Pick({place + Vec3{0, 10, 0}, {0, -1, 0}}, LayerMasks::NoMove)); }

    TEST_F(NoMovePlanesTest, SurroundThePresentRoom)
    {
        NoMovePlanes& planes = world::Create("Planes")->Add<NoMovePlanes>();
        // A quarter turn swaps the sides, so the tile reaches 3 from its centre along x and 5
        // along z: x from 97 to 103, z from -5 to 5.
        IPathManager_::Get().CreateTile(10, 6, {100, 0, 0}, 90);    // turned: wide along z
        Frames(1);
        EXPECT_FALSE(IsForbidden({100, 0, 0}));
        EXPECT_FALSE(IsForbidden({102.9f, 0, 4.9f}));
        EXPECT_TRUE(IsForbidden({103.1f, 0, 0}));
        EXPECT_TRUE(IsForbidden({97, 0, -5.1f}));
        EXPECT_TRUE(IsForbidden({103.1f, 0, 5.1f})) << "a corner";

        const auto countShown = [] { return Renderer::All().size(); };
        EXPECT_EQ(countShown(), 0u);
        planes.SetNoMoveAlpha(0.2f);
        EXPECT_EQ(countShown(), 4u);
        planes.SetNoMoveAlpha(0);
        EXPECT_EQ(countShown(), 0u);
    }
}
