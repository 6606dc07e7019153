/*
 * Plays the offline tower up to a floor with slates, then clicks the slates one after another and
 * checks that a single one shows its bonus.
 */
#include "DB/LostTowerDB.h"
#include "Engine/Ui/UILabel.h"
#include "Ports/ILostTowerManager.h"
#include "Protocol/LostTowerCommands.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

#include <algorithm>

// The others would open with "+0%".
TEST_F(OfflineScreensTest, OneSlateOfTheTowerIsChosenAndTheOthersStayClosed)
{
    NetSend(NetGetLostTowerStatus());
    const auto getAction = [] {
        return LostTowerDB::Get().GetDef(ILostTowerManager::Get().GetLostTowerStatus()->curFloor).action;
    };
    // Each turn wins a battle, and getAction reads the current floor anew, so the loop ends at the
    // first floor without one.
    while (getAction() == LostTowerFloorAction::Battle) {
        NetSend(NetEnterLostTowerBattle(StageDifficultyType::Easy, Party()));
        NetSend(NetExitLostTowerBattle(VictoryType::Win, {}, {}, 5, nullptr));
    }
    ASSERT_EQ(LostTowerFloorAction::Buff, getAction());
    const Ref<UiCtrl> ui = gui->ShowPopup(UiId::LostTowerSlateSelectionUi, {});
    Wait();
    for (const Ref<UISmartButton>& slate : ui->GetObject().FindAllDown<UISmartButton>()) {
        slate->OnClick();
        Wait();
    }
    const auto labels = ui->GetObject().FindAllDown<UILabel>();
    // A plus at the start of a label marks a slate that was opened.
    EXPECT_EQ(1, std::ranges::count_if(labels, [](const Ref<UILabel>& label) { return label->GetText().starts_with('+'); }));
}
