/*
 * Loads the effect definitions of SfxDB and checks that each one's template exists, then plays a
 * few of them for fifty frames and counts the Impact events they send.
 */
#include "DB/SfxDB.h"
#include "Engine/Data/Assets.h"
#include "View/Effect/SfxManager.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class EffectContent : public SceneTest {};

    TEST_F(EffectContent, EveryNamedEffectIsThere)
    {
        for (const SfxDef* def : SfxDB::Get().GetAllDefs())
            EXPECT_TRUE(SfxManager::LoadTemplate("Effects/Sfx/" + def->prefabName)) << def->prefabName;
    }

    // Flows wait for these: a hero is shown when the screen is covered, a fight begins when its banner has gone.
    TEST_F(EffectContent, AwaitedEffectsSendTheirImpactOnce)
    {
        struct Case {
            const char* sfxId;
            int impacts;
            // Whether the effect is gone by itself after the fifty frames; a Ref to a destroyed
            // object turns false.
            bool ends;
        };
        for (const auto& [sfxId, impacts, ends] : {Case{"SfxUiSceneChange", 1, true}, {"SfxHeroSummon", 1, false},
                 {"SfxGuardianSummon", 1, false}, {"ItemBreak", 1, true}, {"BattleStart", 0, true}}) {
            const Ref<Object> templ = assets::LoadTemplate(SfxDB::Get().GetSfxPrefabName(sfxId));
            const Ref<Sfx> sfx = world::Clone(*templ)->Get<Sfx>();
            int heard = 0;
            // A comparison counts as 0 or 1, so the other event types add nothing.
            sfx->eventCallback = [&](Sfx&, SfxEventType type, const std::string&) { heard += type == SfxEventType::Impact; };
            Frames(50);
            EXPECT_EQ(heard, impacts) << sfxId;
            EXPECT_EQ(!sfx, ends) << sfxId;
        }
    }
}
