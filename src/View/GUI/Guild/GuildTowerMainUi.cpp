/*
 * Sets up the two tabs of the tower screen and opens the first one only once the guild's towers
 * are known. If the manager already has tower data the tab opens at once; otherwise the guild info
 * is requested first and the answer opens it.
 */
#include "View/GUI/Guild/GuildTowerMainUi.h"

#include "DB/I18N.h"
#include "DB/TutorialTaskDB.h"
#include "Entity/Guild.h"
#include "Framework/Log/QvDebug.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Protocol/GuildCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/Util/GameViewUtil.h"

COMPONENT(GuildTowerMainUiCtrl)

void GuildTowerMainUiCtrl::OnInit()
{
    mainTabCtrl->Clear();
    AddPage(0, "건설", "GuildTower", "GUI/Guild/GuildConstructionPanelUi");
    AddPage(1, "순위", "GuildTowerRank", "GUI/Guild/GuildConstructionRanking");
    // The mark follows IsTowerDonationNever each time the tab updates, so it needs no refresh from
    // here.
    mainTabCtrl->buttons[0].onUpdate = [](TabBehaviourInfo& tab) {
        tab.button->ShowRedMark(IGuildManager::Get().IsTowerDonationNever());
    };
    const auto showTowers = [this] { mainTabCtrl->Show(0); };
    if (!IGuildManager::Get().status().towers.empty())
        showTowers();
    else
        talk::Send(*this, NetGuildGetInfo(), [showTowers](const GetGuildStatusResult&) { showTowers(); },
            {{ErrorCode::JoinGuildFirst, [] {
                  QvDebug::Error("The player has no guild any more.");
                  GoTo(UiId::GuildMainUi2);
              }}});
    // Reported whether or not the towers had to be requested first.
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::GuildTowerEnter);
}
