/*
 * Lets the player pick guild members and send them a letter. TakeMembers copies the names out of
 * the guild manager, the rows and the "check all" toggle change _selectedMembers, and
 * OnClickSendBt turns that selection into receivers. A row is found by its index in _receiverList,
 * but a selection is kept by name, so both lists must hold the names in the same raw form.
 */
#include "View/GUI/Mail/MailWritePageUi.h"

#include "DB/I18N.h"
#include "Framework/Text/Format.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Text/QvUtilText.h"
#include "Net/ErrorCode.h"
#include "Ports/IGuildManager.h"
#include "Protocol/GuildCommands.h"
#include "Protocol/MailCommands.h"
#include "View/GUI/Base/Talk.h"

#include <algorithm>

COMPONENT(MailReceiverRow)
COMPONENT(MailWritePageUi)

void MailWritePageUi::OnInit()
{
    TakeMembers();
    // The server is asked only when the manager has no members yet. The reply itself is not read:
    // TakeMembers looks into the manager again. The handler for JoinGuildFirst does nothing, so a
    // player without a guild just keeps an empty list.
    if (_receiverList.empty())
        talk::Send(*this, NetGuildGetInfo(), [this](const GetGuildStatusResult&) { TakeMembers(); },
            {{ErrorCode::JoinGuildFirst, [] {}}});
}

void MailWritePageUi::TakeMembers()
{
    _receiverList.clear();
    for (const std::shared_ptr<GuildMember>& member : IGuildManager::Get().members())
        _receiverList.push_back(member->name);
    SetNeedRefresh();
}

void MailWritePageUi::OnRefresh(int)
{
    ShowCount();
    _mainListView->Rows<MailReceiverRow>(
        _receiverList,
        [this](MailReceiverRow& row, const std::string& name) {
            // Only the label gets the plain form. The raw name remains the key for the selection
            // and the address for sending.
            row._name->SetText(PlayerText::ToPlain(name));
            row._toggle->SetValue(std::ranges::count(_selectedMembers, name) > 0);
        },
        [this](MailReceiverRow&, int index) { ToggleMember(size_t(index)); });
}

void MailWritePageUi::ToggleMember(size_t index)
{
    // std::erase returns how many names it removed. 0 means the name was not selected, so it is
    // added: a first click selects, a second one deselects.
    if (!std::erase(_selectedMembers, _receiverList[index]))
        _selectedMembers.push_back(_receiverList[index]);
    _mainListView->Refresh();
    ShowCount();
}

void MailWritePageUi::ShowCount() { _checkedCount->SetText(Format("{0}/{1}", _selectedMembers.size(), _receiverList.size())); }

void MailWritePageUi::OnClickCheckAllBt()
{
    _selectedMembers = _checkAll->GetValue() ? _receiverList : std::vector<std::string>();
    SetNeedRefresh();
}

// What the player wrote stays until it has been sent.
void MailWritePageUi::OnClickSendBt()
{
    if (_selectedMembers.empty())
        return talk::Toast(Tr("보낼_곳을_선택하세요"));
    if (QvUtil::Trim(_title->GetValue()).empty() || QvUtil::Trim(_body->GetValue()).empty())
        return talk::Toast(Tr("제목이나_본문이_비어있습니다"));
    // Equal sizes count as everybody: 30 of 30 sends one receiver, "@" and the guild's name, while
    // 29 of 30 sends 29 names.
    const bool isForAll = _selectedMembers.size() == _receiverList.size();
    if (isForAll && IGuildManager::Get().members().empty())
        return;
    const std::vector<std::string> receivers = isForAll ? std::vector{"@" + IGuildManager::Get().guildName()} : _selectedMembers;
    talk::Send(*this, NetMailWrite(receivers, _title->GetValue(), _body->GetValue()), [this](const DefaultResult& result) {
        // On an error the fields are left alone, so the player can try again with the same text.
        if (result.result != 0)
            return talk::Toast(Tr("메일_전송시에_에러가_발생했습니다"));
        _title->SetValue("");
        _body->SetValue("");
        // Either warning bit is enough for the "partly sent" text. The title and body are already
        // cleared by then, but the selection is kept.
        const bool isPartial = result.warning & (WarningCode::PartialMsgSent | WarningCode::PartialMsgAccepted);
        talk::Toast(Tr(isPartial ? "일부_메시지가_전송되지_못했습니다." : "메시지가_정상적으로_전송되었습니다."), 1, true);
    });
}
