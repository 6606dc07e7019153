/*
 * Holds what screens need about the account: experience, the code to copy, web pages and leaving
 * the game. Leaving runs in a strict order: a guild leader is turned away, the player types a
 * random code, on mobile devices the portal unregisters him, and then the server removes the
 * account. Only its answer makes SendRemoval delete the local data, after which a last box leads
 * to the title.
 */
#include "View/GUI/GameConfig/AccountTools.h"

#include "DB/I18N.h"
#include "DB/MiscDB.h"
#include "DB/PlayerLevelDB.h"
#include "Entity/Guild.h"
#include "Entity/PlayerStatus.h"
#include "Framework/Files/PlayerFileManager.h"
#include "Framework/Session/DeviceAccount.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/ClientSettings.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Option/GameOption.h"
#include "Logic/Option/GameStatusData.h"
#include "Logic/Player/PlayerUtil.h"
#include "Ports/IGuildManager.h"
#include "Ports/ILocalPush.h"
#include "Ports/IMainFrame.h"
#include "Ports/IPlayerManager.h"
#include "Ports/IPortal.h"
#include "Ports/SceneId.h"
#include "Protocol/AccountCommands.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Popups/InputBoxUiParam.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/Util/ClipboardUtil.h"

#include <random>

void account::ShowExperience(const Ref<UILabel>& text, const Ref<UIProgressBar>& gauge)
{
    const PlayerStatus& player = IPlayerManager::Get().GetPlayerData();
    // Null at the highest level, and also if the table has no entry for the next one; both show
    // MAX with a full gauge.
    const PlayerLevelDef* next =
        player.lv < MiscDB::Get().maxPlayerLv0b() ? PlayerLevelDB::Get().FindDef(player.lv + 1) : nullptr;
    if (!next) {
        text->SetText("MAX");
        return gauge->SetValue(1);
    }
    text->SetText(Format("{0}/{1}", player.exp, next->exp));
    // Widened to 64 bits first, as exp times 100 could overflow a narrower type. The division
    // rounds down: 150 of 400 gives 37 and a gauge of 0.37. A next exp of 0 would divide by zero,
    // so the gauge stays empty.
    const int64_t percent = next->exp == 0 ? 0 : int64_t(player.exp) * 100 / next->exp;
    gauge->SetValue(float(percent) / 100);
}

void account::TellUnavailable() { talk::Toast(Tr("이_버전에_없음")); }

void account::CopyCode()
{
    const std::string& code = DeviceConfig::instance().csCode;
    if (code.empty())    // a game without a server has none
        return TellUnavailable();
    ClipboardUtil::SetClipboard(code);
    talk::Toast(Tr("클립보드_복사"));
}

void account::ShowWebPage(std::string_view page)
{
    // The page is appended to the host as it stands, with no slash put in between.
    const std::string& host = ClientSettings::Get()._agreementUrl;
    if (host.empty())
        TellUnavailable();
    else
        IPortal::Get().ShowWebPage(host + std::string(page));
}

static void CancelReminders()
{
    // Local pushes belong to the device and not to the account, so they would still come after the
    // removal.
    ILocalPush::Get().UnregisterLocalPush(LocalPushId::SteminaFull);
    ILocalPush::Get().SetLocalPushDailyMission(false);
    PlayerUtil::TurnOffNewUserAttendanceBookLocalPush();
}

// Nothing is left once the player reads of it: he may close the game there.
static void SendRemoval(UiCtrl& screen, std::function<void()> forget)
{
    talk::Send(screen, NetRemoveAccount(), [forget](DefaultResult&) {
        // Waits for the server's answer, so that the data on the device is still there if the
        // account could not be removed.
        forget();
        CancelReminders();
        GameStatusData::Delete();
        PlayerFileManager::DeleteAll();
        GameOption::InvalidateAll();    // they would be written again
        DeviceAccount::EraseKept();
        // Dropping the account and changing the scene wait for the box's result. If there is no
        // box they run at once, or the player would stay in a game whose data is gone.
        const auto leave = [] {
            DeviceAccount::Drop();
            IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
        };
        const Ref<MsgBoxUi> box = talk::ShowBox("", Tr("탈퇴_완료"));
        if (box)
            box->SetResultCb(leave);
        else
            leave();
    });
}

// The portal's account would be gone before the game server can refuse. Without a server nobody needs the king.
static bool IsGuildLeader()
{
    const IGuildManager& guild = IGuildManager::Get();
    // The order matters: self() is used only after isJoined() has said yes.
    return !FrontInfo::_offlineTest() && guild.isJoined() && guild.self()->job == GuildJobType::LEADER;
}

void account::Remove(UiCtrl& screen, std::function<void()> forget)
{
    if (IsGuildLeader()) {
        talk::Tell(Tr("국왕계정_탈퇴불가_알림"), Tr("오류"));
        return;
    }
    std::random_device random;
    // Padded with zeros to seven digits, so 42 becomes 0000042. The input is compared as text, so
    // the zeros must be typed too.
    const std::string code = Format("{0:0000000}", std::uniform_int_distribution(0, 9'999'999)(random));
    screen.Open(InputBoxUiParam{.title = Tr("게임탈퇴"),
                    .mainMsg = Tr("탈퇴_경고"),
                    .subMsg = Tr("다음_키를_입력") + " " + code,
                    .isDangerous = true},
        [&screen, code, forget](const InputBoxUiResult& result) {
            if (result.btId != ButtonId::Ok)
                return;
            if (result.inputText != code) {
                talk::ShowBox("", Tr("탈퇴_키_오류"));
                return;
            }
            // An empty refusal means that the portal agrees; another text is shown and ends the
            // removal. The screen is kept as a Ref and tested, since the portal may answer after
            // it has closed.
            const auto withdraw = [screen = Ref(&screen), forget](const std::string& refusal) {
                if (!refusal.empty())
                    talk::Tell(refusal);
                else if (screen)
                    SendRemoval(*screen, forget);
            };
            // Elsewhere the portal isn't asked, and the empty refusal leads straight on to the
            // server.
            if (QvApplication::IsMobile())
                IPortal::Get().Unregister(withdraw);
            else
                withdraw({});
        });
}
