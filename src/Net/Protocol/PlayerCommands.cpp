#include "Net/Protocol/PlayerCommands.h"

#include "DB/ShopDB.h"
#include "Framework/Session/ContentReset.h"
#include "Logic/LogicEvents.h"
#include "Net/Protocol/UnifiedChangedUtil.h"
#include "Ports/IPlayerManager.h"

void NetChangeIcon::HandleResult()
{
    IPlayerManager::Get().OnChangePortraitIcon(result.selectedIconId);
}

void NetChangePlayerName::HandleResult()
{
    IPlayerManager::Get().ChangePlayerName(param.name);
    LogicEvents::onPlayerModified();
    ContentReset::parts[ContentReset::RankingBoards]();    // they show the old name
}

void NetTutorialCheckPurchase::DoRequestOffline()
{
    const auto rewards = ShopDB::Inst().GetDef(param.productId).rewards();
    Require(!rewards.empty(), "Product {0} gives nothing.", param.productId);
    UnifiedChangedUtil::ModifyGem(*result.changed, rewards[0].quantity);
}
