#pragma once
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UISprite.h"
#include "Entity/Chat.h"
#include "View/GUI/Controls/UIListView.h"
#include "View/GUI/Slots/UserThumbUi.h"

// A chat line, or a player whose lines are not shown.
class ChatEntryUiCtrl : public UIListEntry {
public:
    static constexpr std::string_view linkId = "MecenaryName";    // the button over what a line of the system tells about

    void UpdateWith(Chat& chat);    // hides banned words in the line itself
    void UpdateWithBlockedPlayer(const BlockedPlayer& player);

private:
    void Show(bool isChat, bool isOwn, bool hasLink);

    Ref<UISprite> _bgFrame;
    Ref<UserThumbUi> _portrait;
    Ref<UILabel> _user, _context, _recvtime, _blockedUserName;
    Ref<Object> _ownMark, _link;
    FIELDS_ON(ChatEntryUiCtrl, UIListEntry, _bgFrame, _user, _context, _recvtime)
    MAYBE(ChatEntryUiCtrl, _portrait, _blockedUserName, _ownMark, _link)
};
