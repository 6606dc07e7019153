#include "App/TouchCheck.h"
#include "Framework/Compat/QvUtilScene.h"
#include "View/GUI/World/ChapterMapPanel.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

class ChapterMapTest : public OfflineScreensTest {};

TEST_F(ChapterMapTest, TheWordAtTheNextStageCoversNoOtherStageAndNoChest)
{
    for (const char* layout : {"GUI/World/ChapterMapPanel1", "GUI/World/ChapterMapPanel2"}) {
        const Ref<Object> map = QvUtil::InstantiatePrefab(layout, Ref<Object>(Make({}, 1280, 720).GetObject()));
        const Ref<ChapterMapPanel> panel = map->Get<ChapterMapPanel>();
        panel->Init();
        panel->UpdateStageButtonUis();
        const std::vector<Ref<StageButton>> stages = map->FindAllDown<StageButton>();
        ASSERT_EQ(stages.size(), 10u);
        for (const Ref<StageButton>& next : stages) {
            for (const Ref<StageButton>& stage : stages)
                stage->SetNext(stage == next);
            next->KeepNextOff(stages);
            Wait(0.1);
            for (const std::string& mistake : FindDeadTouches(*map))
                ADD_FAILURE() << int(next->GetStageId()) << ": " << mistake;
        }
        world::DestroyNow(map);
    }
}
