/*
 * Lets a player found a guild: it fills a form with starting values, checks what he entered and
 * sends the request. OnInit puts defaults for region and language into _settings, and ShowForm
 * displays them. A click on create first tests the lock, the waiting time and the name, which is
 * read straight from its input field. Then ReadForm copies the other inputs into _settings, where
 * the level and the nation are checked before CallCreateGuild sends them together with the name.
 */
#include "DB/I18N.h"
#include "DB/LeagueNationDB.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvUtilClient.h"
#include "Framework/Text/QvUtilText.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Logic/Common/GameConst.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IGuildManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Guild/GuildFormUi.h"
#include "View/GUI/Help/HelpDescUiParam.h"
#include "View/GUI/Help/NormalHelpPopupUiParam.h"
#include "View/Util/GuildJoinCoolTime.h"

#include <algorithm>

COMPONENT(GuildCreatePanelUi)

// What a new guild begins with: the hours of the war by the part of the world, the nation by the language.

static int GetUsualWarTime()
{
    switch (ServerRegion(FrontInfo::activeServerRegion())) {
    case ServerRegion::SEA:
    case ServerRegion::CN:
    case ServerRegion::KR: return GuildWarTimeType::GuildWarTimeType3;
    case ServerRegion::US: return GuildWarTimeType::GuildWarTimeType2;
    default: return GuildWarTimeType::GuildWarTimeType1;
    }
}

static int GetUsualNation()
{
    // The position is the language's number, so the order must follow LangType. Two languages
    // share a nation, which is why China stands at both 3 and 4.
    static constexpr std::string_view names[] = {"United Kingdom", "South Korea", "Japan", "China", "China", "Spain", "Germany",
        "France", "Russia", "Portugal", "Vietnam", "Thailand", "Indonesia"};    // by LangType
    const int language = int(I18N::CurrentLang());
    // A language beyond the list gives 0, meaning no nation. The form then opens without one, and
    // OnClickCreateGuild refuses until the player picks.
    if (language < 0 || language >= int(std::size(names)))
        return 0;
    const auto nations = LeagueNationDB::Get().GetAllDefs();
    const auto nation = std::ranges::find(nations, names[language], &LeagueNationDef::name);
    return nation == std::ranges::end(nations) ? 0 : (*nation)->id;
}

void GuildCreatePanelUi::OnInit()
{
    _settings = {};
    // Shape 1, sign 1000 and the first colour for both, in the order that guildbadge reads them.
    _settings.badgeUnits = {1, 1000, 0, 0};
    _settings.joinType = GuildJoinType::OPEN;
    _settings.tendency = GuildTendencyType::WAR;
    _settings.gwarTime = GetUsualWarTime();
    _settings.nationId = GetUsualNation();
    _guildName->SetValue("");
    ShowForm();
}

bool GuildCreatePanelUi::CheckName()
{
    const std::string& name = _guildName->GetValue();
    // Returns false so that a check can show its reason and fail in one statement.
    const auto refuse = [](const std::string& reason) {
        talk::Tell(reason, Tr("에러"));
        return false;
    };
    if (name.empty())
        return refuse(Tr("왕국_이름이_없습니다"));
    std::string bannedWord;
    switch (BannedWordsManager::Get().IsContained_BannedWord_All(BannedWordsType::Name, name, bannedWord)) {
    case BannedWordsCheckResult::WrongWordsFound: return refuse(Tr("입력_오류_부적절한단어"));
    case BannedWordsCheckResult::WrongCharactersFound: return refuse(Tr("입력_오류_특수문자"));
    case BannedWordsCheckResult::BannedWordsFound: return refuse(Tr("입력_오류_금칙어") + "\\n[ffffff][" + bannedWord + "]");
    case BannedWordsCheckResult::OK: break;
    }
    // The limit applies to the weighted length, not to the plain count of characters.
    const int weight = QvUtil::CalcTextWeightLength(name);
    QvDebug::Log(Format("name bytes:{0}", weight));
    return weight <= GameConst::MaxNameBytes || refuse(Tr("이름_오류_글자수초과"));
}

bool GuildCreatePanelUi::CheckLevel()
{
    // lvLimit is one less than the number typed. With a highest level of 50, typing 50 gives 49
    // and passes, while 51 gives 50 and is refused. Typing 0 or something unreadable gives -1,
    // which the first branch catches.
    const int highest = GetHighestLevel();
    if (_settings.lvLimit < 0)
        talk::Tell(Tr("군단_레벨이_1이상이어야_합니다", 1), Tr("왕국_관리"));
    else if (_settings.lvLimit >= highest)
        talk::Toast(Tr("군단_레벨이_이하여야_합니다", highest));
    else
        return true;
    return false;
}

void GuildCreatePanelUi::OnClickCreateGuild()
{
    if (IContentsLockManager::Get().IsLockedByBtnId(ButtonType::LBT_Guild))
        return talk::Toast(Tr("왕국_가입실패3"));
    // The order matters: the tests stop at the first that fails, so the player gets one message
    // and not several.
    if (IsWaiting() || UiUtil::CheckGuildJoinCoolTimeAndShowMsg(GameConst::GuildCreateLimitMsg) || !CheckName())
        return;
    // Must come before CheckLevel, which looks at _settings and not at the input field. The nation
    // isn't read here, because ShowNation already keeps it up to date.
    ReadForm();
    if (!CheckLevel())
        return;
    if (_settings.nationId == 0)
        return talk::Tell(Tr("국가_선택_실패"), Tr("왕국_건국"));
    CallCreateGuild();
}

void GuildCreatePanelUi::CallCreateGuild()
{
    CreateGuildParam guild;
    // Copies the settings into the base part of the request; the name is not among them and
    // follows separately.
    static_cast<ChangeGuildSettingParam&>(guild) = _settings;
    guild.name = _guildName->GetValue();
    const auto waiting = std::make_shared<Waiting>(*this);    // until both callbacks are gone
    NetSend(
        NetGuildCreate(guild),
        [this, life = Opening().GetLife(), waiting, name = "[ffffff]" + guild.name + "[-] "](const GetGuildStatusResult& result) {
            waiting->End();
            if (result.result != 0)
                return talk::Tell(name + Tr("왕국_건국_실패"), Tr("왕국_건국"));
            IGuildManager::Get().SetJoinTodayUpdate(true);
            // The answer can come after the panel has gone, so this is touched only once life
            // confirms it. The guild exists by then in either case, hence the update of the
            // manager before the test.
            if (life.IsAlive())
                talk::Tell(
                    *this, name + Tr("왕국_건국_성공"),
                    [this] {
                        if (cbClickedGuildCreateButton)
                            cbClickedGuildCreateButton();
                    },
                    Tr("왕국_건국"));
        },
        [waiting](const NetError& error) { return NetGuildCreate::DefaultErrorProcess(error); });
}

void GuildCreatePanelUi::OnClickNameCheck()
{
    if (_guildName->GetValue().empty())
        return talk::Tell(Tr("왕국_이름이_없습니다"), Tr("에러"));
    // Merely informs the player. Creating a guild doesn't depend on this check having been made.
    talk::Send(*this, NetGuildCheckName(_guildName->GetValue()), [](const DefaultResult& result) {
        talk::Tell(Tr(result.result ? "이미_사용중입니다" : "사용_가능합니다"), Tr("중복확인"));
    });
}

void GuildCreatePanelUi::OnClickTendencyHelpIcon()
{
    Open(NormalHelpPopupUiParam{.title = Tr("성향"), .text = Tr("왕국_성향_도움말")});
}
void GuildCreatePanelUi::OnClickJoinTypeHelpIcon()
{
    Open(NormalHelpPopupUiParam{.title = Tr("가입방식"), .text = Tr("왕국_가입방식_도움말")});
}
void GuildCreatePanelUi::OnClickRoundHelp() { Open(HelpDescUiParam{.type = HelpLocType::GuildBattleRound}); }
