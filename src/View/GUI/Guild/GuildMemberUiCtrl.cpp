/*
 * Shows the guild's members in a list with two views, who they are and what they did, and lets a
 * job be changed or a member be banished. Each view has its own GuildMemberClassification and so
 * remembers its own sorting. OnRefresh sorts the manager's members and fills the rows, and a click
 * on a row opens the user popup. Its buttons lead to ChangeJob and Banish, whose replies may
 * arrive when the screen or the popup is gone, so they check before touching either.
 */
#include "View/GUI/Guild/GuildMemberUiCtrl.h"

#include "DB/I18N.h"
#include "Framework/Text/PlayerText.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildCommands.h"
#include "View/GUI/Arena/UserInfoPopupUiParam.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Chat/ChatMainUi.h"

COMPONENT(GuildMemberEntryUiCtrl)
COMPONENT(GuildMemberUiCtrl)

using enum GuildMemberClassification::ClassifyType;

// ---- A member ----

void GuildMemberEntryUiCtrl::ShowCount(UILabel& label, int64_t count, const std::string& text)
{
    label.SetText(text);
    // A count of zero or less stands out in red.
    label.SetColor(count > 0 ? Color::Rgb(0xf4f0e4) : Color::Rgb(0xe2605a));
}

void GuildMemberEntryUiCtrl::UpdateWith(const GuildMember& member, GuildMemberClassification::ClassifyType type)
{
    userName->SetText(PlayerText::ToPlain(member.name));
    // Levels are stored from 0 and shown from 1, so a stored 0 reads as 1.
    level->SetText(std::to_string(member.lv + 1));
    const Ref<UILabel> values[] = {job, peearage, connectTime, guildServicePoint};
    // Text and colour are reset first, since an earlier fill may have left a label red, and a
    // member with fewer than four counts doesn't fill them all.
    for (const Ref<UILabel>& label : values) {
        label->SetText("");
        label->SetColor(Color::Rgb(0xf4f0e4));
    }
    if (type == ParticipationInfo) {
        for (size_t i = 0; i < std::min(member.contents.size(), std::size(values)); i++)
            ShowCount(*values[i], member.contents[i], std::to_string(member.contents[i]));
        return;
    }
    job->SetText(GuildUtil::GetStringJob(member.job));
    peearage->SetText(GuildUtil::GetStringNobility(member.nobility));
    connectTime->SetText(GuildUtil::GetStringModifiedTime(member.modifiedTime));
    ShowCount(*guildServicePoint, member.GetAccumPnt(), I18N::NumberWithKMG(member.GetAccumPnt()));
}

// ---- The list ----

void GuildMemberUiCtrl::OnInit()
{
    InitRankings();
    // The views must exist before a tab is shown, because ShowView takes its titles and sort
    // labels from them.
    for (int type = 0; type < Max; type++)
        _classifications[type] = GuildMemberClassification::Create(GuildMemberClassification::ClassifyType(type));
    static constexpr std::string_view titles[] = {"연맹원_정보", "연맹원_현황"};
    memberInfosTab->Clear();
    for (int type = 0; type < Max; type++)
        memberInfosTab->Setup(type, Tr(titles[type]), TabState::Enable, [this, type](int, TabState state) {
            if (state == TabState::Enable)
                ShowView(GuildMemberClassification::ClassifyType(type));
        });
    // The menu acts on the view on display. An index that is chosen already causes no refresh, so
    // setting the menu from OnRefresh doesn't set off another one.
    _sortMenuUiCtrl->onSortMenuTypeChanged = [this](int idx) {
        if (_classifications[_classifyType].OnChangedItemSortTypeMenu(idx))
            Refresh();
    };
    _sortMenuUiCtrl->onSortMenuDirChanged = [this](int idx) {
        if (_classifications[_classifyType].OnChangedItemSortDirMenu(idx))
            Refresh();
    };
    memberInfosTab->Show(DefaultInfo);
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
}

void GuildMemberUiCtrl::InitRankings()
{
    const auto show = [](const std::vector<Ref<UILabel>>& labels, const std::vector<std::string>& names) {
        // Places without a ranked name show a dash: with three labels and one name, the last two
        // read "-".
        for (size_t i = 0; i < labels.size(); i++)
            labels[i]->SetText(i < names.size() ? PlayerText::ToPlain(names[i]) : "-");
    };
    show(guildWarRanks, IGuildManager::Get().status().gwarRanker);
    show(guildRaidRanks, IGuildManager::Get().status().raidRanker);
}

void GuildMemberUiCtrl::ShowView(GuildMemberClassification::ClassifyType type)
{
    // Must be set before Refresh, which picks the view by it.
    _classifyType = type;
    const std::vector<std::string> titles = _classifications[type].ItemTitles();
    for (size_t i = 0; i < std::min(titles.size(), itemTitleLabels.size()); i++)
        itemTitleLabels[i]->SetText(titles[i]);
    _sortMenuUiCtrl->SetSortTypeCaptions(_classifications[type].SortLabels());
    Refresh();
    listView->SetFocusIndex(0);
}

void GuildMemberUiCtrl::OnRefresh(int)
{
    const GuildMemberClassification& view = _classifications[_classifyType];
    _sortMenuUiCtrl->SetSortTypeIdx(view.GetSortType());
    _sortMenuUiCtrl->SetSortDirIdx(view.IsAscending() ? 0 : 1);
    const GuildMemberClassification::Members members = view.Sort(IGuildManager::Get().members());
    // The click handler holds its own copy of the sorted list, so a row's index still finds the
    // member shown there even if the manager's list has changed since.
    listView->Rows<GuildMemberEntryUiCtrl>(
        members, [this](GuildMemberEntryUiCtrl& row, const Member& member) { row.UpdateWith(*member, _classifyType); },
        [this, members](GuildMemberEntryUiCtrl&, int index) { OpenMember(members.at(size_t(index))); });
}

// ---- What is done with a member ----

void GuildMemberUiCtrl::OpenMember(const Member& member)
{
    // Static, so the button callbacks can use these after OpenMember has returned.
    static constexpr JobChange delegate = {GuildJobType::LEADER, "delegate", "직책_위임", "위임_실패", "국왕_위임"};
    static constexpr JobChange appoint = {GuildJobType::ELDER, "appoint", "제후_임명", "임명_실패", "임명_성공"};
    static constexpr JobChange dismiss = {
        GuildJobType::NORMAL, "dismiss", "부연맹장_해임", "부연맹장_해임실패", "부연맹장_해임성공"};

    UserInfoPopupUiParam param{
        .mode = UserInfoPopupUiParam::GuildMember, .member = member, .guildName = IGuildManager::Get().guildName()};
    param.cbClickedDelegateButton = [this, member](UiCtrl& popup) {
        // Giving the crown away ends on the home screen; the other two changes leave the popup
        // open and refresh it.
        ChangeJob(popup, member, delegate, [](UiCtrl& open) {
            open.Close();
            GuiManager::Get().StackBackTo(UiId::HomeMainUi);
        });
    };
    param.cbClickedAppointButton = [this, member](UiCtrl& popup) {
        ChangeJob(popup, member, appoint, [](UiCtrl& open) { open.Refresh(); });
    };
    param.cbClickedDismissButton = [this, member](UiCtrl& popup) {
        ChangeJob(popup, member, dismiss, [](UiCtrl& open) { open.Refresh(); });
    };
    param.cbClickedBanishButton = [this, member](UiCtrl& popup) { Banish(popup, member); };
    param.cbClickedWhisperButton = [name = member->name](UiCtrl& popup) {
        ChatMainUi::Whisper(name);
        popup.Close();
    };
    Open(std::move(param));
}

void GuildMemberUiCtrl::ChangeJob(
    UiCtrl& popup, const Member& member, const JobChange& change, std::function<void(UiCtrl& popup)> then)
{
    // A failed handover of the crown closes the popup; after any other failed change it stays
    // open.
    const bool closes = change.job == GuildJobType::LEADER;
    NetSend(
        NetGuildChangeJob(member->uid, member->name, change.job),
        [this, life = Opening().GetLife(), open = Ref<UiCtrl>(&popup), member, change, closes, then](
            const GetGuildStatusResult& result) {
            if (result.result != 0) {
                talk::Tell(Tr(change.failed, PlayerText::ToPlain(member->name)), Tr(change.title));
                if (open && closes)
                    open->Close();
                return;
            }
            // Set before the life check, since the captured pointer keeps the member valid even if
            // this screen is gone. What follows the check uses the screen itself.
            member->job = change.job;
            if (!life.IsAlive())
                return;
            SetNeedRefresh();
            talk::Tell(
                *this, Tr(change.done, PlayerText::ToPlain(member->name)),
                [open, then] {
                    if (open)
                        then(*open);
                },
                Tr(change.title));
        },
        [open = Ref<UiCtrl>(&popup), name = member->name, change, closes](const NetError& error) {
            // For an error that leads to another attempt the popup stays as it is and nothing is
            // told.
            if (IsSentAgain(error))
                return NetErrorResult::None;
            if (open && closes)
                open->Close();
            // The message of this screen is shown only if the default handling returned None; the
            // error is discarded in both cases.
            if (NetGuildChangeJob::DefaultErrorProcess(error, change.action, name) == NetErrorResult::None)
                talk::Tell(Tr(change.failed, PlayerText::ToPlain(name)), Tr(change.title));
            return NetErrorResult::Discard;
        });
}

void GuildMemberUiCtrl::Banish(UiCtrl& popup, const Member& member)
{
    NetSend(
        NetGuildBanishMember(member->uid, member->name),
        [this, life = Opening().GetLife(), open = Ref<UiCtrl>(&popup), member](const DefaultResult& result) {
            // The member leaves the local list here, ahead of the refresh below. The captured
            // pointer keeps his name usable for the message.
            if (result.result == 0)
                IGuildManager::Get().RemoveMemberManually(member);
            talk::Tell(Tr(result.result == 0 ? "추방_성공" : "추방_실패", PlayerText::ToPlain(member->name)), Tr("기사_추방"));
            if (open)
                open->Close();
            // Message and popup don't depend on this screen, but SetNeedRefresh does.
            if (life.IsAlive())
                SetNeedRefresh();
        },
        [open = Ref<UiCtrl>(&popup), name = member->name](const NetError& error) {
            if (IsSentAgain(error))
                return NetErrorResult::None;
            if (open)
                open->Close();
            // Here the failure is told whatever the default handling returns, and its result is
            // passed on.
            talk::Tell(Tr("추방_실패", PlayerText::ToPlain(name)), Tr("기사_추방"));
            return NetGuildBanishMember::DefaultErrorProcess(error, name);
        });
}
