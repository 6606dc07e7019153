/*
 * Shows which outside accounts are linked and lets the player change that. OnInit subscribes to
 * onLinkingState before it asks for the links, so that no answer is missed; Setup fills the labels
 * from the links that the portal holds already. After a click the portal's message goes into a
 * box, and the box's result makes the frame ask again and call onLinkUpdated.
 */
#include "View/GUI/GameConfig/AccountLinkFrameUi.h"

#include "DB/I18N.h"
#include "Framework/Session/QvApplication.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/GameConfig/AccountTools.h"
#include "View/GUI/Popups/MsgBoxUi.h"

COMPONENT(AccountLinkFrameUi)

void accountlinks::ShowState(const Ref<UILabel>& state, bool isConnected)
{
    state->SetText(Tr(isConnected ? "연결됨" : "연결안됨"));
}

void accountlinks::ShowGoogleOrGameCenter(const Ref<UISprite>& icon, const Ref<UILabel>& state)
{
    const IPortal::Links links = IPortal::Get().GetLinks();
    const bool isIPhone = QvApplication::IsIPhone();
    // Other devices keep the icon they have and show as not linked, as both tests for the state
    // fail there.
    if (isIPhone || QvApplication::IsAndroid())
        icon->SetSpriteName(isIPhone ? "Btn_GameCenter" : "Btn_Google");
    ShowState(state, isIPhone ? links.gameCenter : QvApplication::IsAndroid() && links.google);
}

void accountlinks::Link(IPortal::LinkingType type, std::function<void()> onTold)
{
    if (!QvApplication::IsMobile())
        return account::TellUnavailable();
    IPortal::Get().Link(type, [onTold = std::move(onTold)](const std::string& message) {
        // Neither of these is news for the player, so there is no box and `onTold` isn't called.
        if (message.empty() || message == PortalLinkingDefine::OnLoadFromServer)
            return;
        const Ref<MsgBoxUi> box = talk::ShowBox(Tr("알림"), message);
        if (box && onTold)
            box->SetResultCb(onTold);
    });
}

void AccountLinkFrameUi::OnInit()
{
    Listen(IPortal::onLinkingState, [this](IPortal::LinkingType type, bool isConnected) {
        if (type == IPortal::LinkingType::LINKINGTYPE_FACEBOOK)
            accountlinks::ShowState(_facebookBtLb, isConnected);
        else if (type == IPortal::LinkingType::LINKINGTYPE_GOOGLEPLUSORGAMECENTER)
            accountlinks::ShowState(_googleBtLb, isConnected);
    });
    RefreshState();
}

void AccountLinkFrameUi::Setup()
{
    SetActive(true);
    accountlinks::ShowGoogleOrGameCenter(_googleBtSp, _googleBtLb);
    accountlinks::ShowState(_facebookBtLb, IPortal::Get().GetLinks().facebook);
}

void AccountLinkFrameUi::Link(IPortal::LinkingType type)
{
    // The portal may answer after the frame is gone. A Ref can be tested for that, a bare `this`
    // could not.
    accountlinks::Link(type, [frame = Ref(this)] {
        if (!frame)
            return;
        frame->RefreshState();
        if (frame->onLinkUpdated)
            frame->onLinkUpdated();
    });
}
