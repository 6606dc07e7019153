/*
 * Creates the player of a new account by sending a name to the server, and asks again after an
 * empty or taken one. ShowCreatePlayerUi sends a name at once or opens the popup;
 * RequestCreatePlayerByName passes a refusal to ErrorCreatePlayer, which may open the popup again.
 * onEnd travels along this circle and is called with true once the server answers 0.
 */
#include "View/Util/CreatePlayer.h"

#include "DB/I18N.h"
#include "Framework/Log/QvDebug.h"
#include "Net/ErrorCode.h"
#include "Net/Networks.h"
#include "Ports/IMainFrame.h"
#include "Ports/SceneId.h"
#include "Protocol/NetBehaviour.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/GameConfig/PlayerNamePopupUiParam.h"
#include "View/GUI/Popups/MsgBoxUi.h"

using OnEnd = std::function<void(bool)>;

static void Tell(std::string_view title, const std::string& text, std::function<void()> then = {})
{
    const Ref<MsgBoxUi> box = talk::ShowBox(Tr(title), text);
    if (box && then)
        box->SetResultCb(std::move(then));
}

static void ErrorCreatePlayer(int errorCode, const std::string& name, const OnEnd& onEnd)
{
    QvDebug::Warning("CreatePlayer Error ; " + std::to_string(errorCode));
    const auto quit = [] { IMainFrame::Get().QuitApplication(); };
    // Only a taken name leads back to the popup, with the refused name filled in. The other errors
    // quit once the box is answered, without a call of onEnd.
    if (errorCode == ErrorCode::PlayerNameAlreadyExist) {
        Tell("에러", Tr("플레이어_이름중복"));
        UiUtil::ShowCreatePlayerUi(true, name, onEnd);
    } else if (errorCode == ErrorCode::CooldownTimeCreatePlayer) {
        Tell("알림", Tr("재가입_경고"), quit);
    } else {
        Tell("에러", Tr("오류_발생") + "\\nCreatePlayer Error:" + std::to_string(errorCode), quit);
    }
}

static void RequestCreatePlayerByName(const std::string& name, const OnEnd& onEnd)
{
    Networks::netBehaviours[0]->SendCreatePlayer(name, [name, onEnd](int errorCode) {
        if (errorCode == 0)
            onEnd(true);
        else
            ErrorCreatePlayer(errorCode, name, onEnd);
    });
}

void UiUtil::ShowCreatePlayerUi(bool showInput, const std::string& defaultName, OnEnd onEnd)
{
    // With the default name Bo, E_Bo is sent without asking. An empty default name opens the popup
    // even if showInput is false.
    if (!showInput && !defaultName.empty())
        return RequestCreatePlayerByName("E_" + defaultName, onEnd);
    const Ref<UiCtrl> popup =
        GuiManager::Get().ShowPopup(PlayerNamePopupUiParam{.title = Tr("계정_이름"), .prevUserName = defaultName});
    if (!popup)
        return;
    popup->SetResultCb([onEnd](const PlayerNamePopupUiResult& result) {
        if (!result.newUserName.empty())
            return RequestCreatePlayerByName(result.newUserName, onEnd);
        Tell("에러", Tr("이름_없음_경고"));
        ShowCreatePlayerUi(true, "", onEnd);
    });
}

void UiUtil::ErrorGetPlayerStatus(int errorCode, OnEnd onEnd)
{
    // onEnd hears of the failure first, then the scene changes.
    Tell("에러", Tr("오류_발생") + "\\nGetPlayerStatus Error:" + std::to_string(errorCode), [onEnd] {
        onEnd(false);
        IMainFrame::Get().MoveToTitleScene(SceneNames::LiveTitle);
    });
}
