/*
 * Runs the training centre: the player's own room, the list of members and the list of guests,
 * each on its own tab. A tab callback loads its panel on entry and disables it on leaving; both
 * lists are requested from the server at each entry and filled when the answer arrives. A click on
 * a row fetches that member's heroes and opens them in a popup. Guild changes mark the screen's
 * counters and the own room for a refresh, but don't refill the lists.
 */
#include "View/GUI/Guild/GuildTrainingMainUi.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/TutorialTaskDB.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Framework/Time/DateUtil.h"
#include "Logic/Guild/GuildUtil.h"
#include "Logic/LogicEvents.h"
#include "Ports/IGuildManager.h"
#include "Ports/IHomeEventBroker.h"
#include "Protocol/GuildHeroCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/Model/BackdropManager.h"
#include "View/Model/HeroViewFor4Hero.h"

COMPONENT(GuildTrainingMainUiCtrl)
COMPONENT(GuildTrainingHeroUiCtrl)
COMPONENT(TrainingCommonListEntryUi)
COMPONENT(GuildTrainingCommonList)

// ---- The screen ----

void GuildTrainingMainUiCtrl::OnInit()
{
    // Hidden up front, because the first tab may be one whose callback never touches this label.
    _otherUserName->SetActive(false);
    _mainTabCtrl->Clear();
    _mainTabCtrl->Setup(
        0, Tr("내 훈련장"), TabState::Enable, [this](int, TabState state) { ShowMyRoom(state); },
        [](TabBehaviourInfo& tab) { tab.button->ShowRedMark(IGuildManager::Get().IsTrainingEmptySlot()); });
    _mainTabCtrl->Setup(1, Tr("타 훈련장"), TabState::Enable, [this](int, TabState state) { ShowOtherRooms(state); });
    _mainTabCtrl->Setup(2, Tr("방문자"), TabState::Enable, [this](int, TabState state) { ShowGuestBook(state); });
    // Comes after the three Setup calls, since tabIdx may ask for any of these tabs.
    _mainTabCtrl->Show(_uiParam->tabIdx);
    IHomeEventBroker::Get().OnTutorialCustomCondition(TutorialCustomConditionType::GuildTrainingEnter);
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

void GuildTrainingMainUiCtrl::OnRefresh(int)
{
    _helpSendCount->SetText(GuildUtil::GetTrainingHelpSendCount());
    _helpRecvCount->SetText(GuildUtil::GetTrainingHelpRecvCount());
}

std::optional<DashboardModification> GuildTrainingMainUiCtrl::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("왕국"), .layout = DashboardLayoutType::Inventory};
}

void GuildTrainingMainUiCtrl::ShowMyRoom(TabState state)
{
    // Set before the early return, so that leaving the room brings the background back for the
    // lists.
    _BG->SetActive(state != TabState::Enable);
    if (state != TabState::Enable)
        return _ctrlManager.Disable("MyTrainingRoom");
    // Refreshed at each entry, so that the slots match the guild data of that moment.
    _ctrlManager.LoadPanel("MyTrainingRoom", "GUI/Guild/GuildTraining_HeroUi_1")->Refresh();
}

void GuildTrainingMainUiCtrl::ShowOtherRooms(TabState state)
{
    _otherUserName->SetActive(state == TabState::Enable);
    if (state != TabState::Enable)
        return _ctrlManager.Disable("OtherTrainingRoom");
    _otherUserName->SetText(PlayerText::ToPlain(IGuildManager::Get().guildName()));
    talk::Send(
        *this, NetGuildTrainingMember(IGuildManager::Get().guildId()), [this](const TrainingCenterMemberListResult& result) {
            // The player may have changed tabs while the request was running. Without this check a
            // late answer would put the member list over another tab.
            if (_mainTabCtrl->GetCurrIdx() == 1)
                _ctrlManager.LoadPanel<GuildTrainingCommonList>("OtherTrainingRoom", "GUI/Guild/GuildTraining_ListUi")
                    ->InitGuildMemberList(result.memberList);
        });
}

void GuildTrainingMainUiCtrl::ShowGuestBook(TabState state)
{
    if (state != TabState::Enable)
        return _ctrlManager.Disable("TrainingRoomGuestBook");
    talk::Send(*this, NetGetGuildTrainingGuest(), [this](const TrainingCenterHelpListResult& result) {
        // The same guard as for the members: an answer that arrives after the tab was left is
        // dropped, and the next visit asks again.
        if (_mainTabCtrl->GetCurrIdx() == 2)
            _ctrlManager.LoadPanel<GuildTrainingCommonList>("TrainingRoomGuestBook", "GUI/Guild/GuildTraining_ListUi")
                ->InitGuestBook(result.helpList);
    });
}

// ---- The own room ----

void GuildTrainingHeroUiCtrl::OnInit()
{
    // Has to be bound before Refresh, because OnRefresh passes a hero for each place to this view.
    _heroView = BackdropManager::BindHeroes(*this, "GuildTrainingBackDrop", _viewportTopLeft, _viewportBottomRight);
    Listen(LogicEvents::onGuildModified, [this] { SetNeedRefresh(); });
    Refresh();
}

void GuildTrainingHeroUiCtrl::OnRefresh(int)
{
    const auto& slots = IGuildManager::Get().GetTrainingCenterInfo().slotInfo;
    const std::vector<int>& neededLevels = MiscDB::Get().towerLevelByTrainingSlotCount();
    // Places open from the front: with 2 open, places 0 and 1 show the player's slots and those
    // from 2 on are locked.
    const int open = GuildUtil::GetGrowthSlotCount();
    for (int i = 0; i < int(_heroEntries.size()); i++) {
        GuildTraningHeroEntryUi& entry = *_heroEntries[size_t(i)];
        // An index past the end or an unset slot is replaced by a default slot, so the code below
        // needs no further checks.
        const TrainingSlotInfo slot = size_t(i) < slots.size() && slots[size_t(i)] ? *slots[size_t(i)] : TrainingSlotInfo();
        const bool isOpen = i < open;
        if (isOpen)
            entry.ShowOwn(slot);
        else
            entry.ShowLocked(size_t(i) < neededLevels.size() ? neededLevels[size_t(i)] : 0);
        // Set on locked places too, but ShowLocked hides their button.
        entry._trainingBtn->SetClickHandler([this, i] { Open(GTrainingSelectHeroParam{.slotIdx = i}); });
        // Locked and empty places are passed on as well, with -1 for the sheet id, so that a hero
        // who has left doesn't stay in view.
        _heroView->SetCharId(i, isOpen && slot.characterId ? slot.sheetId : -1);
    }
}

// ---- Others ----

void TrainingCommonListEntryUi::ShowPlayer(int portrait, int badge, int nobility, int lv, const std::string& name)
{
    _userThumbUi->Setup(portrait, badge, nobility, UserThumbUi::hidden, true);
    // Player levels count from 0 in the data and from 1 on the screen: 44 is shown as 45.
    _level->SetText(std::to_string(lv + 1));
    _userName->SetText(PlayerText::ToPlain(name));
}

void TrainingCommonListEntryUi::UpdateWith_Member(const TrainingMember& member)
{
    constexpr int maxHelp = 5;
    ShowPlayer(member.portrait, member.badge, member.nobility, member.lv, member.name);
    // Members have no time to show; the guest book uses this label for its entries.
    _time->SetText("");
    _btn->SetText(Tr("도움주기"));
    // Help needs at least one hero and fewer than 5 helps received: a member with 2 heroes and 4
    // helps can be opened, with 5 helps no longer.
    _btn->SetButtonEnabled(member.characCount >= 1 && member.recvHelpCount < maxHelp);
}

void TrainingCommonListEntryUi::UpdateWith_Guest(const TrainingCenterHelpList& helper)
{
    ShowPlayer(helper.portrait, helper.badge, helper.nobility, helper.lv, helper.name);
    // The value is the time gone by since the entry, not the time left: an entry at 1000 seen at
    // 4600 gives 3600.
    _time->SetText(DateUtil::FormatTimeLeft_HMMSS(ClockManager::serverTime() - helper.time, true));
    _btn->SetText(Tr("보답하기"));
}

// Sample rows that cover both reasons for a disabled button: members 1, 5 and 9 have no heroes,
// and member 6 has already received 5 helps.
void GuildTrainingCommonList::OnTest()
{
    std::vector<TrainingMember> members;
    for (int i = 0; i < 9; i++)
        members.push_back({.id = i + 1,
            .lv = 44 - i * 3,
            .portrait = 220011,
            .nobility = 9 - i,
            .name = Format("Member {0}", i + 1),
            .characCount = i % 4,
            .recvHelpCount = i % 6});
    InitGuildMemberList(members);
}

void GuildTrainingCommonList::InitGuildMemberList(std::vector<TrainingMember> members)
{
    // Read before the move below, after which the vector's content can't be relied on.
    _emptyMark->SetActive(members.empty());
    _listView->Rows<TrainingCommonListEntryUi>(
        std::move(members), [this](TrainingCommonListEntryUi& row, const TrainingMember& member) {
            row.UpdateWith_Member(member);
            // Id and level are copied into the handler, because the click comes after the
            // reference to the member may have gone.
            row._btn->SetClickHandler([this, id = member.id, lv = member.lv] {
                OpenRoom(id, lv, ErrorCode::ERROR_TRAINING_CENTER_HELP_SEND_LIMIT_COUNT, "도움주기 5회 초과");
            });
        });
}

void GuildTrainingCommonList::InitGuestBook(std::vector<TrainingCenterHelpList> helpers)
{
    _emptyMark->SetActive(helpers.empty());
    _listView->Rows<TrainingCommonListEntryUi>(
        std::move(helpers), [this](TrainingCommonListEntryUi& row, const TrainingCenterHelpList& helper) {
            row.UpdateWith_Guest(helper);
            // No count is checked for guests beforehand; the limit comes back as a server error
            // when the room is requested.
            row._btn->SetClickHandler([this, id = helper.helperId, lv = helper.lv] {
                OpenRoom(id, lv, ErrorCode::ERROR_TRAINING_CENTER_HELP_RECEIVE_LIMIT_COUNT, "도움받기 5회 초과");
            });
        });
}

// Both lists open a room through here and differ only in the error that gets a message of its own.
// The text is copied into the error handler, because a string_view may not live until the answer
// arrives.
void GuildTrainingCommonList::OpenRoom(int64_t playerId, int playerLv, int limitError, std::string_view limitText)
{
    // Ignores further clicks while a request is running, which would otherwise stack several
    // popups.
    if (IsWaiting())
        return;
    talk::Send(*this, NetGuildTrainingOtherUserDetailInfo(IGuildManager::Get().guildId(), playerId),
        [this, playerId, playerLv](const TrainingCenterMemberCharacterListResult& result) {
            GuiManager::Get().ShowPopup(
                TrainingOtherUserHeroParam{
                    .guildMemberID = playerId, .guildMemberLv = playerLv, .characterList = result.characterList},
                UiPush::Push);
        },
        {{limitError, [text = std::string(limitText)] { talk::Tell(Tr(text)); }}});
}
