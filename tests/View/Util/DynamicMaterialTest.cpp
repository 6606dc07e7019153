/*
 * Reads a DynamicMaterial from JSON, moves its textures and checks the values in its own copy of
 * the material. The copy is there once the object is active, OnUpdate writes the offsets and
 * Execute replaces the copy.
 */
#include "View/Util/DynamicMaterial.h"

#include "Engine/Base/Json.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class ScrollingMaterial : public SceneTest {};

    TEST_F(ScrollingMaterial, HasItsOwnCopyThatMoves)
    {
        const Ref<Object> object = world::Create("Water");
        // Kept inactive until the fields are read, so the copy is made from them.
        object->SetActive(false);
        DynamicMaterial& water = object->Add<DynamicMaterial>();
        ReadJson(R"({"_material":"Shaders/Materials/CH_GoldenFx","_renderQueue":3100,
            "_uvAnims":[{"speed":[0.5,-0.25],"properties":["_MainTex","_MaskTex"]}],
            "_uvAnims2":[{"tiling":[2,3],"speed":[1.5,0],"properties":["_NoiseTex_ST"]}],
            "_color":[{"color":"ff0000","properties":["_TintColor"]},{"color":"00ff00","properties":["_RimColor"]}]})",
            water);
        object->SetActive(true);
        ASSERT_TRUE(water.materialInstance());
        EXPECT_EQ(water.materialInstance()->renderQueue, 3100);
        water.materialInstance()->SetVector(PropertyOf("_MaskTex_ST"), {4, 5, 0, 0});
        // Speed times 3 gives 1.5 and -0.75, of which the whole part is dropped: 0.5 and -0.75.
        // The tiling of 4 and 5 set above must survive.
        water.OnUpdate(3);
        const Material& copy = *water.materialInstance();
        EXPECT_EQ(copy.textureOffset, (Vec2{0.5f, -0.75f}));
        EXPECT_EQ(copy.GetVector(PropertyOf("_MaskTex_ST")), (Vec4{4, 5, 0.5f, -0.75f}));
        EXPECT_EQ(copy.GetVector(PropertyOf("_NoiseTex_ST")), (Vec4{2, 3, 0.5f, 0}));
        EXPECT_EQ(copy.GetColor(PropertyOf("_TintColor")), (Color{1, 0, 0, 1}));
        EXPECT_EQ(copy.GetColor(PropertyOf("_RimColor")), (Color{0, 1, 0, 1}));

        int replaced = 0;
        const auto handler = water.onReplaced.Add([&] { replaced++; });
        // Taken before Execute, since the old copy may be gone afterwards.
        const int id = copy.GetInstanceId();
        water.Execute();
        EXPECT_EQ(replaced, 1);
        EXPECT_NE(water.materialInstance()->GetInstanceId(), id);
    }
}
