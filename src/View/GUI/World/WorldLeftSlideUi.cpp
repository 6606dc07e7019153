#include "Logic/Common/ShortcutIndexer.h"
#include "Ports/IShortcutManager.h"
#include "View/GUI/Home/CommonSlideUiCtrl.h"
#include "View/GUI/World/MapParams.h"

// The world map's menu at the left edge: fights beside the campaign.
class WorldLeftSlideUi : public CommonSlideUiCtrl {
public:
    void OnClickBossMap() { GoTo(BossMapMainUiParam{}); }    // and back here
    void OnClickChallenge() { IShortcutManager::Get().GoTo(ShortcutIndexer::challengeTower); }
    void OnClickRaid() { IShortcutManager::Get().GoTo(ShortcutIndexer::raid); }

private:
    FIELDS_ON(WorldLeftSlideUi, CommonSlideUiCtrl)
    METHODS(WorldLeftSlideUi, OnClickBossMap, OnClickChallenge, OnClickRaid)
};
COMPONENT(WorldLeftSlideUi)
