#pragma once
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Guildwar/GuildwarLogModel.h"

class GuildwarLogViewModel : public ViewModelT<GuildwarLogModel> {
    FIELDS_ON(GuildwarLogViewModel, ViewModel)
};

class GuildwarLogEntryUi : public Component {
public:
    void UpdateChanged(const GuildwarLogData::LogData& line);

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

    Ref<GuildwarLogData> logList;    // of the chosen tab

private:
    using GuildwarLogType = GuildwarLogDifinitions::GuildwarLogType;

    void InitLogListView(GuildwarLogType type);
    void ShowLines();
    void OnLogHandler(const NetResponseData& push);
    bool IsAddedListViewEntry();
    GuildwarLogModel& GetModel() { return GetObject().FindUp<GuildwarLogViewModel>()->ConcreateModel(); }

    bool _isWaitForFinishedRequest = false;    // for older lines. It stays after the last page
    Ref<TabCtrl> _tabCtrl;
    Ref<UIListView> _listView;
    Ref<Object> _emptyMark;
    FIELDS_ON(GuildwarLogUi, UiCtrl, _tabCtrl, _listView, _emptyMark)
};

// Hands the chosen lines to the screen above.
class GuildwarLogBinder : public PropertyBinder {
public:
    void OnCreated() override;

private:
    void OnChange() override;

    Ref<GuildwarLogUi> _guildwarLogUi;
    FIELDS_ON(GuildwarLogBinder, PropertyBinder)
};
