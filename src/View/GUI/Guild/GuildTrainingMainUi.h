/*
 * Declares the training centre screen and the panels that it loads into its tabs. The own room
 * reads the guild data by itself, whereas a list stays unfilled until the screen passes it the
 * server's answer through one of the Init methods.
 */
#pragma once
#include "View/GUI/Base/CtrlManager.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildTrainingParams.h"
#include "View/GUI/Guild/GuildTrainingSlot.h"
#include "View/GUI/Slots/UserThumbUi.h"

class HeroViewFor4Hero;

class GuildTrainingMainUiCtrl : public UiCtrlT<GuildTrainingMainUiParam> {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    // These callbacks run on entering and on leaving a tab; any state but Enable disables the
    // panel.
    void ShowMyRoom(TabState state);
    void ShowOtherRooms(TabState state);
    void ShowGuestBook(TabState state);

    Ref<TabCtrl> _mainTabCtrl;
    Ref<UILabel> _otherUserName, _helpSendCount, _helpRecvCount;
    Ref<Object> _BG;    // behind the lists; the room has a scene of its own
    // Keeps panels under the names that the Show methods use, so a tab can disable what it loaded.
    CtrlManager _ctrlManager{*this};
    FIELDS_ON(GuildTrainingMainUiCtrl, UiCtrl, _mainTabCtrl, _otherUserName, _helpSendCount, _helpRecvCount, _BG)
};

// The player's own room.
class GuildTrainingHeroUiCtrl : public UiCtrl {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    // The position is the slot number, which is also sent to the popup that selects a hero.
    std::vector<Ref<GuildTraningHeroEntryUi>> _heroEntries;
    Ref<Object> _viewportTopLeft, _viewportBottomRight;
    // Comes from BindHeroes in OnInit and is therefore not among the bound fields.
    Ref<HeroViewFor4Hero> _heroView;
    FIELDS_ON(GuildTrainingHeroUiCtrl, UiCtrl, _heroEntries, _viewportTopLeft, _viewportBottomRight)
};

// A member whose heroes can be helped, or one who helped the player.
class TrainingCommonListEntryUi : public UIListEntry {
public:
    void UpdateWith_Member(const TrainingMember& member);
    void UpdateWith_Guest(const TrainingCenterHelpList& helper);

    // Public, because the list sets the click handler after filling the row.
    Ref<UISmartButton> _btn;

private:
    void ShowPlayer(int portrait, int badge, int nobility, int lv, const std::string& name);

    Ref<UILabel> _level, _userName, _time;
    Ref<UserThumbUi> _userThumbUi;
    FIELDS_ON(TrainingCommonListEntryUi, UIListEntry, _btn, _level, _userName, _time, _userThumbUi)
};

// Serves two tabs, loaded once under each name; the Init method that is called decides what the
// rows show and which limit error is explained.
class GuildTrainingCommonList : public UiCtrl {
public:
    void InitGuildMemberList(std::vector<TrainingMember> members);
    void InitGuestBook(std::vector<TrainingCenterHelpList> helpers);

    void OnTest() override;

private:
    void OpenRoom(int64_t playerId, int playerLv, int limitError, std::string_view limitText);

    Ref<UIListView> _listView;
    Ref<Object> _emptyMark;
    FIELDS_ON(GuildTrainingCommonList, UiCtrl, _listView, _emptyMark)
};
