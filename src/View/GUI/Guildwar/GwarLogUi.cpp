/*
 * Fills a list with made-up lines to show how a long log looks. OnInit writes the texts into
 * _testMsgList, and the list's callback later copies them by index into the labels of an entry.
 */
#include "DB/I18N.h"
#include "Engine/Ui/UILabel.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Controls/UIListView.h"

// A line of the log below.
class GwarLogEntryUi : public UIListEntry {
public:
    Ref<UILabel> _log, _time;
    FIELDS_ON(GwarLogEntryUi, UIListEntry, _log, _time)
};
COMPONENT(GwarLogEntryUi)

struct TestLogMessgae {
    std::string message, time;
};

// How a long history looks: a hundred lines that nothing has happened for. The war's own history is GuildwarLog.
class GwarLogUiCtrl : public UiCtrl {
public:
    void OnInit() override;
    std::optional<DashboardModification> OnModifyDashboard() override
    {
        return DashboardModification{.layout = DashboardLayoutType::Guildwar, .backFrameType = DashboardOpacity::Opaque};
    }

private:
    Ref<UIListView> _listView;
    Ref<TabCtrl> _tabCtrl;
    // The row callback reads from here, so this must hold as many lines as the list is told of and
    // stay unchanged while it is shown.
    std::vector<TestLogMessgae> _testMsgList;
    FIELDS_ON(GwarLogUiCtrl, UiCtrl, _listView, _tabCtrl)
};
COMPONENT(GwarLogUiCtrl)

void GwarLogUiCtrl::OnInit()
{
    static constexpr const char* titles[] = {"모두", "성장", "점령", "외교", "보스"};
    constexpr int lines = 100;
    // Without this, a second OnInit would append another hundred lines behind the old ones.
    _testMsgList.clear();
    for (int i = 0; i < lines; i++)
        _testMsgList.push_back({Format("테스트 로그_{0}", i), "10:00"});
    _tabCtrl->Clear();
    for (int i = 0; i < int(std::size(titles)); i++)
        _tabCtrl->Setup(i, Tr(titles[i]), TabState::Enable);
    _tabCtrl->Show(0);
    // The indices run from 0 to 99, matching the stored lines.
    _listView->Init(lines, lines - 1, [this](Object& entry, int index) {
        const Ref<GwarLogEntryUi> line = layouts::FindPart<GwarLogEntryUi>(entry);
        line->_log->SetText(_testMsgList[size_t(index)].message);
        line->_time->SetText(_testMsgList[size_t(index)].time);
    });
}
