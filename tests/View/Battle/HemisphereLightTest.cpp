/*
 * Checks which characters a HemisphereLight tints, and how its sky colour gives way to that of the
 * group with distance.
 */
#include "View/Battle/HemisphereLight.h"

#include "Engine/Draw/Renderer.h"
#include "Engine/Ui/Collider.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class HemisphereLightTest : public SceneTest {};

    TEST_F(HemisphereLightTest, TintsCharactersThatTouchItsBox)
    {
        const Color red{1, 0, 0, 1}, blue{0, 0, 1, 1};
        world::Create("HemisphereLightGroup")->Add<HemisphereLightGroup>().GlobalSkyColor = blue;
        const Ref<Object> place = world::Create("Light");
        place->SetPosition({10, 0, 0});
        place->Add<Collider>().size = {8, 2, 8};
        HemisphereLight& light = place->Add<HemisphereLight>();
        light._skyColor = red;
        light._areaSize = 4;

        // The light stands at x = 10 and fades over half its area, 4 / 2 = 2: at 11 the colours
        // mix in halves, and from 12 on only the group's blue is left. Its box ends at 14 and a
        // body reaches 0.5 further, so 14.4 still touches and 14.6 does not. An empty colour means
        // that no tint is expected.
        const struct {
            const char* tag;
            float x;
            Color expected;
        } cases[] = {{"Player", 10, red}, {"Enemy", 11, {0.5f, 0, 0.5f, 1}}, {"Player", 12, blue}, {"Enemy", 13.5f, blue},
            {"Player", 14.4f, blue}, {"Player", 14.6f, {}}, {"Untagged", 10, {}}};
        const PropertyId sky = PropertyOf("_SkyColor");
        std::vector<Ref<Renderer>> bodies;
        for (const auto& [tag, x, expected] : cases) {
            const Ref<Object> character = world::Create("Character");
            character->tag = tag;
            character->SetPosition({x, 0, 0});
            character->Add<Collider>().shape = Collider::Shape::Capsule;    // half a metre to each side
            MeshRenderer& body = world::Create("Body", &*character)->Add<MeshRenderer>();
            // Each body has a material of its own, so one tint cannot show on another.
            body.SetMaterial(std::make_shared<Material>(shaders::Find("QV Unlit/Texture")));
            bodies.emplace_back(&body);
        }
        Frames(2);
        for (size_t i = 0; i < bodies.size(); i++) {
            const bool isTinted = cases[i].expected != Color{};
            ASSERT_EQ(bodies[i]->GetMaterial()->Has(sky), isTinted) << i;
            if (isTinted) {
                EXPECT_EQ(bodies[i]->GetMaterial()->GetColor(sky), cases[i].expected) << i;
            }
        }
    }
}
