/*
 * Shows the history of the war in tabs and keeps the list view in step with the model's lines. A
 * tab leads through InitLogListView to the model, and GuildwarLogBinder hands the chosen lines
 * back as logList, which must be set before ShowLines reads it. OnUpdate asks for older pages and
 * OnLogHandler adds pushed lines; both then tell the list view at which end it has grown.
 */
#include "View/GUI/Guildwar/GuildwarLogUi.h"

#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Net/NetEventBroker.h"
#include "Protocol/GuildwarCommands.h"
#include "View/GUI/Guildwar/GuildwarSamples.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(GuildwarLogViewModel)
COMPONENT(GuildwarLogBinder)
COMPONENT(GuildwarLogUi)
COMPONENT(GuildwarLogEntryUi)

void GuildwarLogBinder::OnCreated()
{
    // Looked up before the base class starts, so that an OnChange raised from there finds its
    // screen.
    _guildwarLogUi = GetObject().FindUp<GuildwarLogUi>();
    QvDebug::Assert(bool(_guildwarLogUi), "GuildwarLogBinder: there is no GuildwarLogUi.");
    PropertyBinder::OnCreated();
}

void GuildwarLogBinder::OnChange()
{
    if (_guildwarLogUi)
        _guildwarLogUi->logList = GetProperty<Ref<GuildwarLogData>>();
}

void GuildwarLogEntryUi::UpdateChanged(const GuildwarLogData::LogData& line)
{
    static constexpr const char* icons[] = {
        "ic_history", "ic_trophy", "ic_flag", "ic_forum", "ic_paw", "ic_sword"};    // by GuildwarLogType
    _icon->SetSpriteName(icons[int(line.type)]);
    _message->SetText(line.msg);
    _time->SetText(UiUtil::GetStringRecvtime(line.time));
}

void GuildwarLogUi::OnTest() { gwarSamples::BeginWar(); }

void GuildwarLogUi::OnInit()
{
    // The position becomes a GuildwarLogType, so the captions must keep the order of that enum.
    static constexpr const char* captions[] = {"모두", "랭킹", "점령", "외교", "보스", "토벌"};
    NetEventBroker::Add("noti", IResponseProcess::Bind<&GuildwarLogUi::OnLogHandler>(this));
    _tabCtrl->Clear();
    for (int i = 0; i < int(std::size(captions)); i++)
        _tabCtrl->Setup(i, Tr(captions[i]), TabState::Enable, [this](int idx, TabState state) {
            if (state == TabState::Enable)
                InitLogListView(GuildwarLogType(idx));
        });
    _tabCtrl->Show(0);
}

void GuildwarLogUi::OnClose() { NetEventBroker::Remove("noti", IResponseProcess::Bind<&GuildwarLogUi::OnLogHandler>(this)); }

std::optional<DashboardModification> GuildwarLogUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("기록"), .layout = DashboardLayoutType::Guildwar};
}

void GuildwarLogUi::InitLogListView(GuildwarLogType type)
{
    GetModel().SetSelectedLogData(type);
    _isWaitForFinishedRequest = false;
    ShowLines();    // none yet: those of the other kind are gone
    // ShowLines has just switched the mark on for 0 lines. It stays hidden until the answer shows
    // whether there are any.
    _emptyMark->SetActive(false);
    GetModel().DoRequestNet(0, [this](int) { ShowLines(); });
}

void GuildwarLogUi::ShowLines()
{
    const int lines = int(logList->LogDatas().size());
    _emptyMark->SetActive(lines == 0);
    _listView->Init(lines, lines - 1, [this](Object& entry, int index) {
        entry.Get<GuildwarLogEntryUi>()->UpdateChanged(logList->LogDatas().at(size_t(index)));
    });
}

void GuildwarLogUi::OnUpdate()
{
    // The list must be pulled more than one cell beyond its start: with a cell height of 80, below
    // -80. The flag keeps later updates from asking for the same page again.
    if (!logList || logList->LogDatas().empty() || _isWaitForFinishedRequest
        || _listView->GetCurrScrollPos() >= -_listView->cellHeight)
        return;
    _isWaitForFinishedRequest = true;
    GetModel().DoRequestNet(logList->LogDatas()[0].id, [this](int lines) {
        _listView->AddPrevEntry(lines);
        _isWaitForFinishedRequest = lines == 0;    // there are no older ones
    });
}

void GuildwarLogUi::OnLogHandler(const NetResponseData& push)
{
    const GuildwarLogType type = GetModel().GetSelectedType();
    for (const GuildwarLog& log : ReadPushedLogs(push)) {
        // Under a single kind other logs are skipped, since its generator has no words for them.
        if (type != GuildwarLogType::Whole && type != GuildwarLogDifinitions::Helper::ConvertType(log.logType))
            continue;
        GetModel().AddLogData(log);
        // The very first line needs the whole ShowLines, which also takes the empty mark away.
        if (logList->LogDatas().size() == 1)
            ShowLines();
        else
            _listView->AddNextEntry(IsAddedListViewEntry());
    }
}

// Only who reads the end of the list is taken along to the new line.
bool GuildwarLogUi::IsAddedListViewEntry()
{
    // With cells of 80 and an end at 1000, any position above 840 follows. It is measured before
    // the new entry is added.
    return _listView->GetCurrScrollPos() > _listView->GetScrollMaxPos() - 2 * _listView->cellHeight;
}
