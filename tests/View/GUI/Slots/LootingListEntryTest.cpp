#include "DB/StageDB.h"
#include "Framework/Compat/QvUtilScene.h"
#include "View/GUI/Slots/LootingListEntryUi.h"
#include "tests/View/GUI/Base/Screens.h"

// A row is used for many places: none may keep the red and the lock of the one before.
TEST_F(ScreensTest, PlacesThatAreClosedAreRedAndLocked)
{
    const Ref<Object> object = QvUtil::InstantiatePrefab("GUI/Slots/LootingListEntryUi", Ref<Object>(panel->GetObject()), true);
    const Ref<LootingListEntryUi> row = object->Get<LootingListEntryUi>();
    const StageDef* stage = StageDB::Get().GetAllDefs().front();
    const auto name = object->FindDeep("_stageName")->Get<UILabel>();
    const Color normal = name->GetColor();
    for (const bool isOpen : {false, true, false}) {
        row->UpdateWith(LootingItem{.locationID = stage->id, .isOpen = isOpen, .stageDef = stage});
        EXPECT_EQ(isOpen, row->IsStageActive());
        EXPECT_EQ(!isOpen, object->FindDeep("_stageLockImg")->IsActiveSelf());
        EXPECT_EQ(isOpen ? normal : Color::Rgb(0xe2605a), name->GetColor());
    }
    row->UpdateWith(stage->id);    // the first one of a chapter follows no other: closed
    EXPECT_FALSE(row->IsStageActive());
}
