#pragma once
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guild/GuildMemberClassification.h"
#include "View/GUI/Item/InvenSortMenuUiCtrl.h"

class GuildMemberEntryUiCtrl : public UIListEntry {
public:
    void UpdateWith(const GuildMember& member, GuildMemberClassification::ClassifyType type);

private:
    void ShowCount(UILabel& label, int64_t count, const std::string& text);

    Ref<UILabel> userName, level, job, peearage, connectTime, guildServicePoint;
    FIELDS_ON(GuildMemberEntryUiCtrl, UIListEntry, userName, level, job, peearage, connectTime, guildServicePoint)
};

// The members, as who they are or as what they did. The leader appoints and sends away from here.
class GuildMemberUiCtrl : public UiCtrl {
public:
    void OnInit() override;
    void OnRefresh(int flags) override;

private:
    using Member = std::shared_ptr<GuildMember>;

    void InitRankings();
    void ShowView(GuildMemberClassification::ClassifyType type);
    void OpenMember(const Member& member);
    // What the leader does with a member. `then` follows when the server agreed and the player has read so.
    struct JobChange {
        int job;
        std::string_view action, title, failed, done;
    };
    void ChangeJob(UiCtrl& popup, const Member& member, const JobChange& change, std::function<void(UiCtrl& popup)> then);
    void Banish(UiCtrl& popup, const Member& member);

    Ref<UIListView> listView;
    std::vector<Ref<UILabel>> guildWarRanks, guildRaidRanks, itemTitleLabels;
    Ref<InvenSortMenuUiCtrl> _sortMenuUiCtrl;
    Ref<TabCtrl> memberInfosTab;

    GuildMemberClassification::ClassifyType _classifyType{};
    GuildMemberClassification _classifications[GuildMemberClassification::Max];
    FIELDS_ON(
        GuildMemberUiCtrl, UiCtrl, listView, guildWarRanks, guildRaidRanks, itemTitleLabels, _sortMenuUiCtrl, memberInfosTab)
};
