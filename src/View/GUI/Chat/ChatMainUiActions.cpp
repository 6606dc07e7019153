/*
 * Handles a touch on a chat row. The row's index is resolved against what the current tab lists,
 * blocked players or feed lines, and leads to an item, costume or hero for a system link, or else
 * to the writer. For a writer the player's data is requested first, and the popup then gets
 * callbacks for whispering, inviting, changing guild jobs, banishing and blocking. Job changes and
 * banishing are checked locally before they are sent, and the outcome is told in a box.
 */
#include "DB/CostumeItemDB.h"
#include "DB/I18N.h"
#include "DB/ItemDB.h"
#include "Entity/Guild.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/LogicEvents.h"
#include "Net/NetLog.h"
#include "Ports/IChatManager.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildCommands.h"
#include "View/GUI/Arena/UserInfoPopupUiParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Chat/ChatEntryUiCtrl.h"
#include "View/GUI/Chat/ChatMainUi.h"
#include "View/GUI/Item/CostumeItemPopupUiParam.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Rewards/HeroPreviewPopupUi.h"
#include "View/Util/OtherPlayers.h"
#include "View/Util/ViewRules.h"

// What a touch on a line opens: the thing that it tells about, or the player who wrote it with all that can be done to him.

void ChatMainUi::OnClickChatEntry(int index)
{
    const int tab = tabCtrl->GetCurrIdx();
    if (tab == BlockListTab) {
        const std::vector<BlockedPlayer>& players = IChatManager::Get().GetBlockedPlayers();
        // The list can have changed since the row was drawn, so the index is checked again.
        if (index >= 0 && index < int(players.size()))
            OpenWriter(players[size_t(index)].playerId, players[size_t(index)].name);
        return;
    }
    const ChatFeed* feed = GetFeed(tab);
    if (!feed || index < 0 || index >= int(feed->GetLines().size()))
        return;
    const Chat& chat = *feed->GetLines()[size_t(index)];
    // Notices open nothing, neither a link nor a writer.
    if (chat.tickerType == TickerType::Notice)
        return;
    // Tells a touch on the row's link button from one elsewhere on the row. System lines touched
    // elsewhere go to OpenWriter, which ignores uid 0.
    if (tab == SystemTab && UISmartButton::current && UISmartButton::current->_btId == ChatEntryUiCtrl::linkId)
        OpenLink(chat);
    else
        OpenWriter(chat.writerUid, chat.writer);
}

void ChatMainUi::OpenLink(const Chat& chat)
{
    if (GameViewUtil::IsGoingBattleOrShowingResult())
        return talk::Toast(Tr("전투_중엔_이_기능이_제한됩니다"));
    if (chat.tickerType == TickerType::GetTool) {
        // An id without a definition opens nothing.
        if (const ItemDef* item = ItemDB::Get().FindDef(chat.tickerTargetId))
            GuiManager::Get().ShowPopup(this, ItemPopupUiParam::screen, ItemPopupUiParam{.itemDef = item});
    } else if (chat.tickerType == TickerType::GetCostume) {
        if (const CostumeItemDef* costume = CostumeItemDB::Get().FindDef(chat.tickerTargetId))
            GuiManager::Get().ShowPopup(this, CostumeItemPopupUiParam::screen,
                CostumeItemPopupUiParam{.costumeItemDef = costume, .usage = ItemPopupUsage::ForJustView});
    } else if (chat.tickerType == TickerType::GetCharacter)
        HeroPreviewPopupUi::Show(chat.tickerTargetId);    // hides the chat, so it stands beside it
}

// ---- The writer ----

// Lines of the system have none.
void ChatMainUi::OpenWriter(int64_t uid, const std::string& name)
{
    if (uid == 0)
        return;
    // The popup opens when the user's data arrives. uid and name are copied, because the line or
    // list entry that name refers to may be gone by then.
    GameViewUtil::RequestUserInfo(uid, CharacterPartyType::ArenaDefense, IfOpen([this, uid, name](const ArenaUserData& user) {
        GuiManager::Get().ShowPopup(this, UserInfoPopupUiParam::screen, MakeWriterParam(uid, name, user));
    }));
}

namespace {
    void ShowBox(const std::string& title, const std::string& text, std::function<void()> then = {})
    {
        // There may be no box, and then the follow-up doesn't run.
        const Ref<MsgBoxUi> box = talk::ShowBox(title, text);
        if (box && then)
            box->SetResultCb(std::move(then));
    }

    // Text keys of one guild action: the box's title and the two outcomes, which are given the
    // player's name.
    struct GuildAction {
        std::string_view title, success, failure;
    };
    constexpr GuildAction handOver{"직책_위임", "국왕_위임", "위임_실패"}, appoint{"제후_임명", "임명_성공", "임명_실패"},
        banish{"기사_추방", "추방_성공", "추방_실패"};

    // Only the king may do it, and only to his own people.
    bool IsAllowed(const GuildAction& action, const ArenaUserData& user)
    {
        const IGuildManager& guild = IGuildManager::Get();
        const auto refuse = [&](std::string text) {
            ShowBox(Tr(action.title), text);
            return false;
        };
        // Membership is checked first, since self() is dereferenced right after it.
        if (!guild.isJoined() || !guild.leader())
            return refuse(Tr("왕국_미가입"));
        if (guild.self()->job != GuildJobType::LEADER)
            return refuse(Tr("국왕_아님"));
        const auto members = guild.members();
        if (std::ranges::none_of(members, [&](const auto& member) { return member->uid == user.uid; }))
            return refuse(Tr("같은왕국_아님", PlayerText::ToPlain(user.playerName)));
        return true;
    }

    void TellResult(const GuildAction& action, const std::string& name, int result, std::function<void()> then = {})
    {
        // Result 0 is success. A follow-up is passed on just for success, so a failure box closes
        // without further effect.
        ShowBox(Tr(action.title), Tr(result == 0 ? action.success : action.failure, PlayerText::ToPlain(name)),
            result == 0 ? std::move(then) : nullptr);
    }

    // The members' list may stand behind the chat.
    void KeepJob(int64_t uid, int job)
    {
        const auto members = IGuildManager::Get().members();
        // Changes the job in the local list without fetching a new one. A uid that isn't found
        // changes nothing, but the event below fires all the same.
        if (const auto member = std::ranges::find(members, uid, &GuildMember::uid); member != members.end())
            (*member)->job = job;
        LogicEvents::onGuildModified();
    }

    void ChangeJob(const GuildAction& action, std::string_view actionId, int job, const ArenaUserData& user)
    {
        const std::string& name = user.playerName;
        if (!IsAllowed(action, user))
            return;
        // The lambdas copy what they need, as the reply can come after ChangeJob has returned.
        // actionId is a view, so callers must pass text that lives on, such as the literals in
        // MakeWriterParam.
        NetSend(
            NetGuildChangeJob(user.uid, name, job),
            [action, name, uid = user.uid, job](const DefaultResult& result) {
                // The local list changes only once the server has agreed, and before the box
                // appears.
                if (result.result == 0)
                    KeepJob(uid, job);
                TellResult(action, name, result.result);
            },
            [actionId, name](const NetError& error) { return NetGuildChangeJob::DefaultErrorProcess(error, actionId, name); });
    }

    void Banish(const ArenaUserData& user)
    {
        const std::string& name = user.playerName;
        if (IsAllowed(banish, user))
            NetSend(
                NetGuildBanishMember(user.uid, name),
                [name](const DefaultResult& result) { TellResult(banish, name, result.result); },
                [name](const NetError& error) {
                    // None ends the handling here, so a request that is sent again doesn't report
                    // a failure yet.
                    if (IsSentAgain(error))
                        return NetErrorResult::None;
                    TellResult(banish, name, error.code);
                    return NetGuildBanishMember::DefaultErrorProcess(error, name);
                });
    }

    // Unlike the actions wrapped by closing, this one leaves the popup open during the request.
    // The popup closes after the success box, and a failure leaves it open.
    void Invite(UiCtrl& popup, int64_t uid, const std::string& name)
    {
        talk::Send(popup, NetGuildInvite(uid, name),
            [&popup, name](const DefaultResult& result) {
                const std::string text = "[ffffff]" + PlayerText::ToPlain(name) + "[-] ";
                if (result.result == 0)
                    ShowBox(Tr("왕국_초대"), text + Tr("초대_성공"), [shown = Ref<UiCtrl>(popup)] {
                        // The popup may have been closed while the box was up.
                        if (shown)
                            shown->Close();
                    });
                else
                    ShowBox(Tr("왕국_초대"), text + Tr("초대_실패"));
            },
            {{ErrorCode::JoinGuildFirst, Tr("초대_불가_알림")}, {ErrorCode::JoinedAnotherGuild, Tr("왕국_가입_불가")},
                {ErrorCode::AlreadyExistGuildMember, Tr("초대_불가_알림")},    // invited before
                {ErrorCode::GuildMemberFull, Tr("왕국_가입불가_정원")}});
    }
}

UserInfoPopupUiParam ChatMainUi::MakeWriterParam(int64_t uid, const std::string& name, const ArenaUserData& user)
{
    // The popup closes first; what follows speaks for itself.
    const auto closing = [user](void (*act)(const ArenaUserData&)) {
        // user is held by value, because the popup keeps this callback after MakeWriterParam has
        // returned. act is a plain function pointer, so the lambdas passed in can't capture
        // anything.
        return [user, act](UiCtrl& popup) {
            popup.Close();
            act(user);
        };
    };
    UserInfoPopupUiParam param{.mode = UserInfoPopupUiParam::ChatUser, ._userdata = user};
    // If the chat window is gone by the time of the click, the popup just closes.
    param.cbClickedWhisperButton = [window = Ref<ChatMainUi>(this), name](UiCtrl& popup) {
        if (window)
            window->WhisperTo(name);
        popup.Close();
    };
    param.cbClickedInviteButton = [uid, name](UiCtrl& popup) { Invite(popup, uid, name); };
    param.cbClickedMandateButton =
        closing([](const ArenaUserData& chosen) { ChangeJob(handOver, "delegate", GuildJobType::LEADER, chosen); });
    param.cbClickedBossButton =
        closing([](const ArenaUserData& chosen) { ChangeJob(appoint, "appoint", GuildJobType::ELDER, chosen); });
    param.cbClickedKickoutButton = closing(&Banish);
    // Doesn't close the popup, so that ToggleBlock can refresh it afterwards.
    param.cbClickedBlockButton = [window = Ref<ChatMainUi>(this), uid, name](UiCtrl& popup) {
        if (window)
            window->ToggleBlock(popup, uid, name);
    };
    return param;
}

void ChatMainUi::ToggleBlock(UiCtrl& popup, int64_t uid, const std::string& name)
{
    // Decided at the click and kept for the reply, so that the message fits what was asked even if
    // the block list changes meanwhile.
    const bool block = !IChatManager::Get().FindBlockedPlayer(uid);
    const auto onResult = [this, shown = Ref<UiCtrl>(popup), block, name](const DefaultResult& result) {
        const std::string plainName = PlayerText::ToPlain(name);
        if (result.result != 0)
            return talk::Tell(Tr(block ? "블록_실패" : "블록해제_실패", plainName));
        // The block list is updated before the box is shown; the rows and the popup are redrawn
        // from the box's callback, and the popup only if it still exists.
        IChatManager::Get().UpdateBlockedList();
        talk::Tell(*this, Tr(block ? "블록_성공" : "블록해제_성공", plainName), [this, shown] {
            RefreshList();
            if (shown)
                shown->Refresh();
        });
    };
    talk::Send(*this, NetChatBlock(uid, block), onResult);
}
