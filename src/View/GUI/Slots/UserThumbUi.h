#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Engine/Ui/UITexture.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/GUI/Binding/IUserThumbUi.h"

// The portrait of a player: in lists, chats and rankings. Its frame shows a badge or the rank of nobility.
class UserThumbUi : public UiCtrl, public IUserThumbUi {
public:
    static constexpr int unchanged = -1, hidden = -1;

    std::function<void()> OnClickAction;    // none: a touch does nothing
    int portraitId = 0;                     // that was shown last

    void Setup(int portraitId, int badge, int nobility, int level, bool activated) override;
    void Setup(int portraitId, int level, bool activated);
    void Setup(int portraitId, bool activated);
    void Prepare(bool activated) override;
    void SetupCharIcon(int playerPortraitId) override;
    void SetupLevel(int level);
    void SetupFrame(int badge, int nobility);
    void OnClicked();

private:
    Ref<UITexture> _iconTx;
    Ref<UILabel> _lv;
    Ref<UISprite> _frameLeft, _frameRight;
    FIELDS_ON(UserThumbUi, UiCtrl)
    MAYBE(UserThumbUi, _iconTx, _lv, _frameLeft, _frameRight)
    METHODS(UserThumbUi, OnClicked)
};
