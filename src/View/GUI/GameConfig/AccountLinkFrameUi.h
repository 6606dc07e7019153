#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Ports/IPortal.h"
#include "View/GUI/Base/UiCtrl.h"

// The accounts of other services that the player has linked, as the screens show them.
namespace accountlinks {
    void ShowGoogleOrGameCenter(const Ref<UISprite>& icon, const Ref<UILabel>& state);
    void ShowState(const Ref<UILabel>& state, bool isConnected);
    // Links, or releases, an account. What the portal has to say comes in a box; then `onTold`.
    void Link(IPortal::LinkingType type, std::function<void()> onTold = {});
}

// Both buttons that link an account, for screens to embed. It is hidden until it is set up.
class AccountLinkFrameUi : public UiCtrl {
public:
    std::function<void()> onLinkUpdated;    // the portal has answered

    void Setup();
    void RefreshState() { IPortal::Get().AskForLinks(); }
    void OnClick_LinkedGoogle() { Link(IPortal::LinkingType::LINKINGTYPE_GOOGLEPLUSORGAMECENTER); }
    void OnClick_LinkedFaceBook() { Link(IPortal::LinkingType::LINKINGTYPE_FACEBOOK); }

    void OnInit() override;

private:
    void Link(IPortal::LinkingType type);

    Ref<UISprite> _googleBtSp;
    Ref<UILabel> _googleBtLb, _facebookBtLb;
    FIELDS_ON(AccountLinkFrameUi, UiCtrl, _googleBtSp, _googleBtLb, _facebookBtLb)
    METHODS(AccountLinkFrameUi, OnClick_LinkedGoogle, OnClick_LinkedFaceBook)
};
