/*
 * Runs the guild's courtyard: shows the notice, puts red marks on buildings where something waits,
 * and leads from a click to its screen. Notice and marks are read from the guild manager whenever
 * the UI is enabled. Clicks pass through ContentResetUtil::CheckGuildReset first, and navigation
 * happens in its callback, so a target screen isn't opened before that check calls back.
 */
#include "View/GUI/Guild/GuildLobbyPanelUi.h"

#include "DB/I18N.h"
#include "DB/ShopDB.h"
#include "DB/TutorialTaskDB.h"
#include "Entity/Guild.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/Player/ContentResetUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Ports/IRedMarkManagers.h"
#include "Ports/IShortcutManager.h"
#include "Protocol/GuildHeroCommands.h"
#include "View/Util/ChatTexts.h"
#include "View/Util/GameViewUtil.h"

COMPONENT(GuildLobbyPanelUi)

void GuildLobbyPanelUi::OnInit()
{
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::GuildLobbyEnter);
}

void GuildLobbyPanelUi::OnEnableUI()
{
    noitice->SetText(UiUtil::GetWrittenText(IGuildManager::Get().status().notice));
    UpdateRedMark();
}

std::optional<DashboardModification> GuildLobbyPanelUi::OnModifyDashboard()
{
    return DashboardModification{
        .title = Tr("왕국"), .layout = DashboardLayoutType::Inventory, .backFrameType = DashboardOpacity::SemiAlpha};
}

void GuildLobbyPanelUi::UpdateRedMark()
{
    IGuildManager& guild = IGuildManager::Get();
    // Catapults and walls are both tested with this tower's level, and either of them is enough to
    // mark the one building.
    const int techLevel = GuildUtil::GetTowerLevel(GuildTowerType::Tech);
    guildHeroRent->ShowRedMark(guild.IsExistEmptyLendSlot());
    guildInfo->ShowRedMark(false);
    guildTraining->ShowRedMark(guild.IsTrainingEmptySlot());
    guildCatapult->ShowRedMark(GuildUtil::HasRedMark_Catapult(techLevel) || GuildUtil::HasRedMark_Wall(techLevel));
    guildShop->ShowRedMark(guild.IsExistNobleShopBonus() || IShopRedMarkManager::Get().HasRedMark(ShopProductType::Guild));
    guildTower->ShowRedMark(guild.IsTowerDonationNever());
    guildAttention->ShowRedMark(guild.IsRedMarkVisibleAttention());
}

// ---- Buildings. A new day may have begun for the guild. ----

void GuildLobbyPanelUi::OnClick_HeroRent()
{
    // The flag is ignored here and in the other handlers, so its value never decides whether a
    // screen opens.
    ContentResetUtil::CheckGuildReset([](bool) { GoTo(UiId::GuildLendHeroMainUi); });
}
void GuildLobbyPanelUi::OnClick_GuildInfo()
{
    ContentResetUtil::CheckGuildReset([](bool) { GoTo(UiId::GuildMainUi); });
}
void GuildLobbyPanelUi::OnClick_GuildTraining()
{
    // The training screen opens from the reply handler, so the room info has arrived by then.
    ContentResetUtil::CheckGuildReset(
        [](bool) { NetSend(NetGetGuildTrainingRoomInfo(), [](const TrainingCenterInfo&) { GoTo(UiId::GuildTrainingMainUi); }); });
}
void GuildLobbyPanelUi::OnClick_GuildBorad()
{
    ContentResetUtil::CheckGuildReset([](bool) {});    // nothing hangs there yet
}
void GuildLobbyPanelUi::OnClick_GuildCatapult()
{
    ContentResetUtil::CheckGuildReset([](bool) { GoTo(UiId::GuildSiegeCraftMainUi); });
}
void GuildLobbyPanelUi::OnClick_GuildShop()
{
    ContentResetUtil::CheckGuildReset([](bool) { GoTo(UiId::GuildShopMainUi); });
}
void GuildLobbyPanelUi::OnClilck_GuildTower()
{
    ContentResetUtil::CheckGuildReset([](bool) { GoTo(UiId::GuildTowerMainUi); });
}
void GuildLobbyPanelUi::OnClick_GuildAttention()
{
    // IfOpen wraps this callback because it uses the panel's own button but is handed on and may
    // run after this handler has returned. It reads the state again and touches only that one
    // mark.
    ContentResetUtil::CheckGuildReset([showMark = IfOpen([this] {
        guildAttention->ShowRedMark(IGuildManager::Get().IsRedMarkVisibleAttention());
    })](bool) { IShortcutManager::Get().GoToGuildAttentionPopupUi(showMark); });
}
