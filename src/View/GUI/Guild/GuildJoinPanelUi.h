/*
 * Declares the guild search and its list entry. The panel keeps one page of results, a selection
 * on it and the filters of the current tab; its buttons either ask for another page or join a
 * guild from this one, and an answer replaces page and selection together.
 */
#pragma once
#include "Engine/Ui/UIInput.h"
#include "Protocol/GuildCommands.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildFlagImg.h"

// A found guild in the list. It keeps no guild of its own: everything shown is passed in again
// whenever the list fills the entry.
class GuildJoinEntryUiCtrl : public UIListEntry {
public:
    // The index decides the row colour, even and odd alternating; showTendency puts the tendency
    // where the join type otherwise stands.
    void UpdateWith(const GuildIntroStatus& guild, int index, bool isSelected, bool showTendency);

private:
    Ref<UISprite> _bgFrame;
    Ref<Object> _selected;
    Ref<GuildFlagImg2> _flag;
    Ref<UILabel> _name, _cntDesc, _joinType, _league, _ranking;
    FIELDS_ON(GuildJoinEntryUiCtrl, UIListEntry, _bgFrame, _selected, _flag, _name, _cntDesc, _joinType, _league, _ranking)
};

// Finds guilds, page by page, and joins one.
class GuildJoinPanelUi : public UiCtrl {
public:
    // A new text starts at page 0, since the current page number belongs to the old search.
    void OnSearchGuild() { RequestPage(0); }
    void GetGuildPrevPage();
    void GetGuildNextPage();
    void OnClickJoinButton();
    void AutoJoinGuild();

    // Also called after a mere application, so the owner can't take it as proof of membership.
    std::function<void()> cbClickedGuildJoinButton;    // he is in one

    void OnTest() override;
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    void ShowTab(int tab);
    void RequestPage(int page);
    void UpdateGuildList();
    void UpdateGuildDetail();
    void CallJoinGuild(const GuildIntroStatus& guild);
    // Null if nothing is selected; otherwise good until _guildPage changes.
    const GuildIntroStatus* GetSelected() const;

    Ref<TabCtrl> _tabCtrl;
    Ref<UIListView> _mainListView;
    Ref<UIInput> _searchInput;
    Ref<UILabel> _headerCol, _pageLb, _guildName, _memberCnt, _foundation, _leaderName, _description, _tendency, _joinType,
        _limitLevel, _selectBattleField;
    Ref<UISprite> _nationalFlag;
    Ref<GuildFlagImg> _flag;
    Ref<UISmartButton> _joinBt;
    Ref<Object> _emptyMark;

    FindGuildResult _guildPage;
    int _selected = -1;    // on this page
    // Set by ShowTab and compared again when an answer arrives, to tell whether it is still
    // wanted.
    int _joinTypeFilter = 0, _tendencyFilter = 0;
    FIELDS_ON(GuildJoinPanelUi, UiCtrl, _tabCtrl, _mainListView, _searchInput, _headerCol, _pageLb, _guildName, _memberCnt,
        _foundation, _leaderName, _description, _tendency, _joinType, _limitLevel, _selectBattleField, _nationalFlag, _flag,
        _joinBt, _emptyMark)
    METHODS(GuildJoinPanelUi, OnSearchGuild, GetGuildPrevPage, GetGuildNextPage, OnClickJoinButton, AutoJoinGuild)
};
