#pragma once
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guildwar/GuildwarLogMessage.h"

struct GuildwarLog;

class GuildwarLogEntryUi : public Component {
public:
    void UpdateChanged(const GuildwarLog& log);

private:
    Ref<UILabel> _message, _time;
    Ref<UISprite> _icon;
    FIELDS_ON(GuildwarLogEntryUi, Component, _message, _time, _icon)
};

// The history of the guild war, the newest line at the bottom. Whoever pulls the list beyond its beginning reads what was before.
class GuildwarLogUi : public UiCtrl {
public:
    void OnTest() override;
    void OnInit() override;
    void OnUpdate() override;
    void OnClose() override;
    std::optional<DashboardModification> OnModifyDashboard() override;

private:
    using GuildwarLogType = GuildwarLogDifinitions::GuildwarLogType;

    void SelectType(GuildwarLogType type);
    void AskForOlder();
    void InsertPage(std::vector<GuildwarLog> page);
    void OnLogHandler(const NetResponseData& push);

    GuildwarLogType _type{};
    std::vector<GuildwarLog> _logs;
    bool _mayHaveOlder = false;    // not while the server is asked, and not after its last page
    int _selections = 0;           // a page that comes after another tab was chosen is of no use

    Ref<TabCtrl> _tabCtrl;
    Ref<UIListView> _listView;
    Ref<Object> _emptyMark;
    FIELDS_ON(GuildwarLogUi, UiCtrl, _tabCtrl, _listView, _emptyMark)
};
