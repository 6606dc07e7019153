/*
 * Lets the guild's settings be edited and sends them to the server. OnInit copies the current
 * values into _settings, and OnClickSave reads the form back into that copy, checks it and sends
 * it whole. After a reply the texts are filtered again and the form is redrawn.
 */
#include "DB/I18N.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Ports/IGuildManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Guild/GuildFormUi.h"

COMPONENT(GuildManagePanelUi)

void GuildManagePanelUi::OnInit()
{
    const GuildStatus& guild = IGuildManager::Get().status();
    const GuildSettingStatus& setting = IGuildManager::Get().setting();
    _settings = {};
    _settings.notice = guild.notice;
    _settings.intro = setting.intro;
    _settings.joinType = setting.joinType;
    _settings.tendency = setting.tendency;
    _settings.lvLimit = setting.lvLimit;
    _settings.badgeUnits = guild.badgeUnits;
    _settings.nationId = guild.nationId;
    _settings.gwarTime = guild.gwarTime;
    ShowFiltered();
}

// What is shown is what gets saved.
void GuildManagePanelUi::ShowFiltered()
{
    for (std::string* text : {&_settings.notice, &_settings.intro})
        *text = BannedWordsManager::Get().MakeFilteredText_All(BannedWordsType::Chat, *text);
    _guildNotice->SetValue(_settings.notice);
    ShowForm();
}

void GuildManagePanelUi::ShowBadge()
{
    const GuildStatus& guild = IGuildManager::Get().status();
    // The badge comes from the edited copy, league and level from the guild as it is, so a new
    // badge can be seen before it is saved.
    _flag->Setup(_settings.badgeUnits, guild.league, guild.lv + 1, 0);
}

void GuildManagePanelUi::OnClickSave()
{
    if (IsWaiting())
        return;
    ReadForm();
    _settings.notice = _guildNotice->GetValue();
    if (_settings.lvLimit < 0)
        return talk::Toast(Tr("군단_레벨이_1이상이어야_합니다", 1));
    // The limit runs from 0 to GetHighestLevel() - 1: with a highest level of 100, 99 passes and
    // 100 is refused.
    if (_settings.lvLimit >= GetHighestLevel())
        return talk::Toast(Tr("군단_레벨이_이하여야_합니다", GetHighestLevel()));
    if (_settings.nationId == 0)
        return talk::Tell(Tr("국가_변경_실패"), Tr("왕국_관리"));
    talk::Send(*this, NetGuildSetInfo(_settings), [this](const DefaultResult& result) {
        talk::Tell(Tr(result.result == 0 ? "왕국관리_저장완료" : "왕국관리_저장실패"), Tr("왕국_관리"));
        ShowFiltered();
    });
}
