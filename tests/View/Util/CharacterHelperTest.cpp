/*
 * Tries the helpers that work on a list of renderers: rim colour, layer and sorting by kind. The
 * fixture gives two renderers one shared material, so a write that reaches the shared one shows up
 * at once.
 */
#include "View/Util/CharacterHelper.h"

#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class CharacterLooks : public SceneTest {
    protected:
        CharacterLooks()
        {
            for (int i = 0; i < 2; i++) {
                MeshRenderer& renderer = world::Create("Body")->Add<MeshRenderer>();
                // The first body is skinned and the second is not, which is what the two searches
                // tell apart.
                renderer.isSkinned = i == 0;
                renderer.SetMaterial(shared);
                renderers.push_back(&renderer);
            }
            // An empty entry, which the helpers must pass over when they get the whole list.
            renderers.push_back(nullptr);
        }
        MaterialRef shared = std::make_shared<Material>(shaders::Find("QV Unlit/Texture"));
        CharacterHelper::Renderers renderers;
        const PropertyId rim = PropertyOf("_RimColor");
    };

    TEST_F(CharacterLooks, TheGameWritesToTheRenderersOwnMaterials)
    {
        CharacterHelper::ApplyRimColorToMaterial(renderers, {1, 0, 0, 1});
        EXPECT_EQ(renderers[0]->GetMaterial()->GetColor(rim), (Color{1, 0, 0, 1}));
        EXPECT_FALSE(shared->Has(rim));
        // Only the second renderer gets green. The first started with the same material and must
        // keep its red.
        CharacterHelper::ApplyRimColorToMaterial({renderers[1]}, {0, 1, 0, 1}, true);
        EXPECT_EQ(renderers[0]->GetMaterial()->GetColor(rim), (Color{1, 0, 0, 1}));
    }

    TEST_F(CharacterLooks, RenderersMoveToALayerAndAreToldApart)
    {
        CharacterHelper::ChangeLayerOfRenderer(renderers, 17);
        EXPECT_EQ(renderers[1]->GetObject().layer, 17);
        EXPECT_FALSE(renderers[1]->usesLightProbes);
        EXPECT_EQ(CharacterHelper::FindAllSkinnedMeshRenderer(renderers).size(), 1u);
        EXPECT_EQ(CharacterHelper::FindAllMeshRenderer(renderers)[0], renderers[1]);
        EXPECT_NE(CharacterHelper::GetHidingShader(), nullptr);
    }
}
