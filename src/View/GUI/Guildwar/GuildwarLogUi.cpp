#include "View/GUI/Guildwar/GuildwarLogUi.h"

#include "DB/I18N.h"
#include "Net/NetEventBroker.h"
#include "Net/Protocol/GuildwarCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Guildwar/GuildwarSamples.h"
#include "View/Util/DisplayTexts.h"

COMPONENT(GuildwarLogUi)
COMPONENT(GuildwarLogEntryUi)

void GuildwarLogEntryUi::UpdateChanged(const GuildwarLog& log)
{
    static constexpr const char* icons[] = {
        "ic_history", "ic_trophy", "ic_flag", "ic_forum", "ic_paw", "ic_sword"};    // by GuildwarLogType
    _icon->SetSpriteName(icons[int(GuildwarLogDifinitions::ConvertType(log.logType))]);
    _message->SetText(GenerateLogMessage(log));
    _time->SetText(UiUtil::GetStringRecvtime(log.time));
}

void GuildwarLogUi::OnTest() { gwarSamples::BeginWar(); }

void GuildwarLogUi::OnInit()
{
    static constexpr const char* captions[] = {"모두", "랭킹", "점령", "외교", "보스", "토벌"};
    NetEventBroker::Add("noti", IResponseProcess::Bind<&GuildwarLogUi::OnLogHandler>(this));
    _tabCtrl->Clear();
    for (int i = 0; i < int(std::size(captions)); i++)
        _tabCtrl->Setup(i, Tr(captions[i]), TabState::Enable, [this](int idx, TabState state) {
            if (state == TabState::Enable)
                SelectType(GuildwarLogType(idx));
        });
    _tabCtrl->Show(0);
}

void GuildwarLogUi::OnClose() { NetEventBroker::Remove("noti", IResponseProcess::Bind<&GuildwarLogUi::OnLogHandler>(this)); }

std::optional<DashboardModification> GuildwarLogUi::OnModifyDashboard()
{
    return DashboardModification{.title = Tr("기록"), .layout = DashboardLayoutType::Guildwar};
}

void GuildwarLogUi::SelectType(GuildwarLogType type)
{
    _type = type;
    _selections++;
    _logs.clear();
    _emptyMark->SetActive(false);
    AskForOlder();
}

void GuildwarLogUi::AskForOlder()
{
    _mayHaveOlder = false;
    const int64_t lastId = _logs.empty() ? 0 : _logs.front().uid;
    talk::Send(*this, NetGwarLog(GuildwarLogDifinitions::ConvertType(_type), lastId),
        [this, selection = _selections](GetGuildwarTimeLineResult& result) {
            if (selection != _selections)
                return;
            _mayHaveOlder = !result.logs.empty();
            if (!_logs.empty())    // one may have been pushed meanwhile
                std::erase_if(result.logs, [oldest = _logs[0].uid](const GuildwarLog& log) { return log.uid >= oldest; });
            InsertPage(std::move(result.logs));
        });
}

void GuildwarLogUi::InsertPage(std::vector<GuildwarLog> page)
{
    const bool isFirst = _logs.empty();
    _logs.insert(_logs.begin(), page.begin(), page.end());
    _emptyMark->SetActive(_logs.empty());
    if (!isFirst)
        return _listView->AddPrevEntry(int(page.size()));
    _listView->Init(int(_logs.size()), int(_logs.size()) - 1,
        [this](Object& entry, int index) { entry.Get<GuildwarLogEntryUi>()->UpdateChanged(_logs[size_t(index)]); });
}

void GuildwarLogUi::OnUpdate()
{
    if (_mayHaveOlder && _listView->GetCurrScrollPos() < -_listView->cellHeight)
        AskForOlder();
}

// Only who reads the end of the list is taken along to the new line.
void GuildwarLogUi::OnLogHandler(const NetResponseData& push)
{
    for (const GuildwarLog& log : ReadPushedLogs(push)) {
        if (_type != GuildwarLogType::Whole && _type != GuildwarLogDifinitions::ConvertType(log.logType))
            continue;
        if (_logs.empty()) {
            InsertPage({log});
            continue;
        }
        const bool isAtEnd = _listView->GetCurrScrollPos() > _listView->GetScrollMaxPos() - 2 * _listView->cellHeight;
        _logs.push_back(log);
        _listView->AddNextEntry(isAtEnd);
    }
}
