/*
 * Takes the server's answers apart and passes them to the managers that hold the player's state. A
 * full status and a record of changes each go through TellAll in a fixed order of their own. Once
 * a reply's changes are applied, SendModifiedEvents raises the matching events, so listeners find
 * the new state. Guild and mailbox replies go straight to their manager and raise their own event,
 * and those for the hero board go to its manager without one.
 */
#include "Logic/NetLogic.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "Engine/Base/AtStart.h"
#include "Engine/Base/Gaps.h"
#include "Engine/Scene/Loop.h"
#include "Entity/GetGuildStatusResult.h"
#include "Entity/Mail.h"
#include "Entity/PlayerStatus.h"
#include "Entity/ServerStatus.h"
#include "Entity/UnifiedChanged.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/EntityDataManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/NetProtocolBase.h"
#include "Ports/IGuildManager.h"
#include "Ports/IItemManager.h"
#include "Ports/ILikesHeroManager.h"
#include "Ports/IMailManager.h"
#include "Ports/INetScreens.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IPortal.h"

namespace {
    using enum DataKeeper;

    // Later keepers look at what earlier ones hold by then.
    constexpr DataKeeper statusOrder[] = {
        PlayerManager,
        ItemManager,
        CharacterManager,
        GuildManager,
        WorldManager,
        NetLogic,
        TutorialManager,
        MissionManager,
        AchievementManager,
        ArenaDataManager,
        ChargingEventsManager,
        AttentionDataManager,
        ChatManager,
        MailManager,
        GuardianManager,
        OpenEventsManager,
        StageAccDataManager,
        StageClearDataManager,
        WorldRaidManager,
        GameFriendsManager,
        GuildwarSeasonManager,
        GmsUiManager,
        ContentsGuideManager,
        LotteryManager,
        FacebookManager,
        HotTimeEventManager,
        TerritoryQuestsManager,
        ShopManager,
        PackageShopManager,
        ExpeditionManager,
        PlayTimeEventManager,
        StepPackageManager,
        PersonalizedShopManager,
    };
    // Not the order of a full status: here the guild and the characters come before the items,
    // there the items come second. Some keepers stand in one list only, such as PartyManager here
    // and ChatManager above. Whoever adds a keeper has to choose its place in each list by what it
    // reads from the others.
    constexpr DataKeeper changeOrder[] = {
        PlayerManager,
        GuildManager,
        CharacterManager,
        ItemManager,
        PartyManager,
        MailManager,
        NetLogic,
        MissionManager,
        AchievementManager,
        ArenaDataManager,
        LostTowerManager,
        GuardianManager,
        AttentionDataManager,
        OpenEventsManager,
        StageAccDataManager,
        StageClearDataManager,
        GWarQuestDataManager,
        GameFriendsManager,
        ChargingEventsManager,
        LobbyPopUpEventsManager,
        TutorialManager,
        GuildwarSeasonManager,
        ContentsGuideManager,
        FacebookManager,
        TerritoryQuestsManager,
        ExpeditionManager,
        PlayTimeEventManager,
        StepPackageManager,
        PersonalizedShopManager,
    };

    // What one of them can't take, such as a row that only newer tables have, is reported and keeps nothing from the others.
    template<class F> void TellAll(std::span<const DataKeeper> order, F&& tell)
    {
        for (EntityDataManager* manager : EntityDataManager::Arrange(order))
            loop::Guard("the player's state", [&] { tell(*manager); });
    }

    // What has no keeper of its own: chat settings, abilities and the count of unread mails.
    class LooseEnds : EntityDataManager {
    public:
        // Registers under the NetLogic key, which is how this object gets its place in both
        // orders.
        LooseEnds() : EntityDataManager(DataKeeper::NetLogic) {}

    private:
        void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override
        {
            // A full status has a value for each of these, so they are taken without a test. In a
            // record of changes each may be missing, and then the present value stays.
            NetLogic::activeChannel = status->chatChannel;
            DeviceConfig::instance().isShowAllChat = status->showAllChat;
            DeviceConfig::instance().chatFilterLang = status->chatLangFilter;
        }

        void OnUnifiedChanged(const UnifiedChanged& changed) override
        {
            // Only a real move is announced: with channel 3 active, a change to 3 does nothing,
            // while one to 5 is stored and shown.
            if (changed.chatChannel && changed.chatChannel->now != NetLogic::activeChannel) {
                NetLogic::activeChannel = changed.chatChannel->now;
                INetScreens::Get().ShowInstantError(Tr("채팅_채널_입장", changed.chatChannel->now), 1);
            }
            if (changed.showAllChat)
                DeviceConfig::instance().isShowAllChat = changed.showAllChat->now;
            if (changed.chatLangFilter)
                DeviceConfig::instance().chatFilterLang = changed.chatLangFilter->now;
            if (changed.abilities)
                MergeAbilities(*changed.abilities);
            // The server's number replaces what the mail manager has counted by itself since.
            if (changed.unreadMailNum)
                IMailManager::Get().SetUnreadMailCount(changed.unreadMailNum->now);
        }

        static void MergeAbilities(const std::vector<AbilityMemberStatus>& abilities)
        {
            // A reference to the pointer in the player's data, so a list made here is stored
            // there.
            auto& status = IPlayerManager::Get().GetPlayerData().abilityListStatus;
            if (!status)
                status = std::make_shared<AbilityListStatus>();
            for (const AbilityMemberStatus& ability : abilities) {
                // The record names only what changed, so the rest must stay: with 1 and 2 held, a
                // record with 2 and 3 leaves 1, the new 2, and 3.
                const auto held = std::ranges::find(status->abilities, ability.abilityId, &AbilityMemberStatus::abilityId);
                if (held == status->abilities.end())
                    status->abilities.push_back(ability);
                else
                    *held = ability;
            }
        }
    } looseEnds;

    // The events in the order in which they are raised, and what raises them in a record of changes. An empty list does, too.
    using Changed = const UnifiedChanged&;
    // The rows' order is the order of the events, whatever the flags' numbers: StageList is 128
    // but comes before Guild with 64. A row whose test returns false, as that of StageList does,
    // is raised only when the caller passes its flag.
    constexpr struct {
        ModifiedFlags flag;
        Event<>& event;
        bool (*isIn)(Changed);
    } events[] = {
        {ModifiedFlags::Player, LogicEvents::onPlayerModified,
            [](Changed c) {
                // Coins, experience, statue slots and buildings all share the player's event.
                return c.cash || c.mileage || c.exp || c.gold || c.guildCoin || c.arenaCoin || c.ancientCoin || c.statueSlots
                    || c.buildings;
            }},
        {ModifiedFlags::Characters, LogicEvents::onCharactersModified, [](Changed c) { return c.characters || c.addCharacters; }},
        {ModifiedFlags::Parties, LogicEvents::onPartiesModified, [](Changed c) { return c.parties || c.addParties; }},
        {ModifiedFlags::Items, LogicEvents::onItemsModified,
            [](Changed c) { return c.addItems || c.removeItemNos || c.equipItems || c.equipJewels || c.stackItems || c.sieges; }},
        {ModifiedFlags::InvenSize, LogicEvents::onInvenSizeModified,
            [](Changed c) { return c.gearInventorySize || c.JewelInventorySize; }},
        {ModifiedFlags::StageList, LogicEvents::onStageListModified, [](Changed) { return false; }},
        {ModifiedFlags::Guild, LogicEvents::onGuildModified, [](Changed c) { return bool(c.guild); }},
    };
}

// The state must be changed before the events go out, as handlers run at once and would otherwise
// read the old values.
AT_START([] {
    NetProtocolBase::applyResult = [](std::string_view cmd, const DefaultResult& result) {
        NetLogic::DoProcessDefaultResult(cmd, result);
        NetLogic::SendModifiedEvents(result);
    };
})

void NetLogic::DoProcessDefaultResult(std::string_view cmd, const DefaultResult& result)
{
    DoProcessUnifiedChanged(cmd, result.changed);
}

void NetLogic::DoProcessUnifiedChanged(std::string_view cmd, const std::shared_ptr<UnifiedChanged>& changed)
{
    // Without a record nothing was changed, and currCmd keeps the command before.
    if (!changed)
        return;
    // Set before the keepers are told, so that they can see which command their changes come from.
    currCmd = cmd;
    if (!EntityDataManager::Find(PlayerManager))    // nobody has logged in
        return;
    // Works on the shared record itself, so it has to come before the first keeper reads it.
    CloseGaps(*changed);
    TellAll(changeOrder, [&](EntityDataManager& manager) { manager.OnUnifiedChanged(*changed); });
}

void NetLogic::SendModifiedEvents(const DefaultResult& result, ModifiedFlags flags)
{
    // What the record shows is added to the caller's flags. StageList with a record that has gold
    // gives 128 and 2, so the player's event comes first and then the stage list's. Without a
    // record the caller's flags still count.
    if (result.changed)
        for (const auto& event : events)
            if (event.isIn(*result.changed))
                flags |= event.flag;
    if (flags == ModifiedFlags::None)
        return;
    // A second pass, after all flags are gathered, raises each event at most once, however many
    // fields call for it.
    for (const auto& event : events)
        if (Has(flags, event.flag))
            event.event.Raise();
}

void NetLogic::DoProcessPlayerStatus(std::string_view, const std::shared_ptr<PlayerStatus>& status)
{
    if (!status)
        return;
    CloseGaps(*status);
    // Keepers get the shared_ptr itself, so one that wants the status for longer can hold on to
    // it.
    TellAll(statusOrder, [&](EntityDataManager& manager) { manager.OnPlayerStatus(status); });
    // Comes after the round, when the keepers have had their turn with the new status.
    IPortal::Get().SendPlayerInfos();
}

void NetLogic::DoProcessOfflinePlayer()
{
    // Points at the player's data without owning it: the empty owner means that nothing is deleted
    // when the last copy goes. It is valid only as long as the player manager's data.
    const std::shared_ptr<PlayerStatus> player(std::shared_ptr<void>(), &IPlayerManager::Get().GetPlayerData());
    // The player manager would be handed its own data, and the items are there from the saved
    // game, so these two are left out. Find may give null here, which does no harm, since the
    // address of a manager never equals it.
    const EntityDataManager* const theirOwn[] = {
        EntityDataManager::Find(DataKeeper::PlayerManager), EntityDataManager::Find(DataKeeper::ItemManager)};
    TellAll(statusOrder, [&](EntityDataManager& manager) {
        if (std::ranges::count(theirOwn, &manager) == 0)
            manager.OnPlayerStatus(player);
    });
}

void NetLogic::DoProcessServerStatus(std::string_view, const std::shared_ptr<ServerStatus>& status)
{
    if (!status)
        return;
    IPlayerManager::Get().OnServerStatus(status);
    // Either list may be missing, and then the table keeps the values that it has.
    if (status->guildShopRenewGold)
        MiscDB::Get().guildShopRenewGolds.Set(*status->guildShopRenewGold);
    if (status->guildShopRenewTime)
        MiscDB::Get().guildShopRenewTimes.Set(*status->guildShopRenewTime);
    // The status may come while there is no clock; then the time is left out and the rest still
    // applied.
    if (ClockManager::Instance) {
        ClockManager::Get().SetServerTime(status->curServerTime);
        // Seconds become milliseconds: nine hours are 32400 and give 32400000. The cast comes
        // first, so the product is made in 64 bits.
        ClockManager::Get().SetServerUtcOffset(int64_t(status->timeZoneSeconds) * 1000);
    }
    IItemManager::Get().OnServerStatus(*status);
}

void NetLogic::DoProcessGetGuildStatusResult(std::string_view, const GetGuildStatusResult& result)
{
    // Without a status neither the guild nor the screens hear of the reply.
    if (!result.status)
        return;
    IGuildManager::Get().OnGuildStatus(result);
    LogicEvents::onGuildModified();
}

void NetLogic::DoProcessGetMailBoxStatusResult(std::string_view, const GetMailBoxStatusResult& result)
{
    if (!result.status)
        return;
    // Also clears the mail manager's mark that its list may be out of date, so the next purchase
    // check can answer at once.
    IMailManager::Get().SetMailList(*result.status);
    // The table of events has no row for the mailbox, so it must be raised here.
    LogicEvents::onMailBoxModified();
}

void NetLogic::Respond_NetLHGetBoardInfo(
    int64_t charNo, const CharacterDef* def, const Comments& bestComments, const Comments& comments)
{
    ILikesHeroManager::Get().SetCharacterDefine(charNo, def);
    // Both lists are handed over even when empty, unlike in Respond_NetLHFindComment.
    ILikesHeroManager::Get().SetTop3(bestComments);
    ILikesHeroManager::Get().SetComments(comments);
}

void NetLogic::Respond_NetLHFindComment(const Comments& bestComments, const Comments& comments)
{
    // A search may bring no best comments, and then those shown before stay. What it found is
    // added one by one and doesn't replace the list.
    if (!bestComments.empty())
        ILikesHeroManager::Get().SetTop3(bestComments);
    for (const auto& comment : comments)
        ILikesHeroManager::Get().AddComment(comment);
}

void NetLogic::Respond_NetLHGetHeroInfo(const std::shared_ptr<ArenaBattlePlayer>& player)
{
    // Passed on as it came, null included.
    ILikesHeroManager::Get().SetPlayerInfo(player);
}
