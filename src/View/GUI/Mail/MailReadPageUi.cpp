/*
 * Lists the mails that pass the filter and carries out what the rows and the open letter ask for:
 * reading, deleting, taking gifts and answering invitations. OnRefresh builds _mails anew from the
 * mail manager, and a change of the mailbox asks for such a refresh. A row click opens the mail,
 * or marks it in delete mode. Both forms of SendMailAccept meet in SendAccept, which needs no
 * page, so the confirm popup for choices can use it too.
 */
#include "View/GUI/Mail/MailReadPageUi.h"

#include "DB/GachaDB.h"
#include "DB/I18N.h"
#include "DB/StockItemDB.h"
#include "Framework/Settings/ListSettings.h"
#include "Framework/Text/Format.h"
#include "Framework/Text/PlayerText.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Logic/LogicEvents.h"
#include "Logic/Mail/MailUtil.h"
#include "Net/ErrorCode.h"
#include "Net/NetError.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/IMailManager.h"
#include "Protocol/MailCommands.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/Talk.h"
#include "View/GUI/Mail/MailParams.h"
#include "View/GUI/Popups/MsgBoxUi.h"
#include "View/GUI/Rewards/RewardParams.h"
#include "View/Util/DisplayTexts.h"
#include "View/Util/GameViewUtil.h"
#include "View/Util/GuildJoinCoolTime.h"
#include "View/Util/NetErrorHelper.h"

#include <algorithm>

COMPONENT(MailEntryUiCtrl)
COMPONENT(MailReadPageUi)

static constexpr std::string_view gameMaster = "GM";    // his gifts are taken one by one

static bool IsGift(const Mail& mail) { return mail.type == MailType::Gift || mail.type == MailType::Gift_Choice; }
// Gifts that can be taken together. A Gift_Choice is left out, as it needs an item picked for it
// and the request for many mails carries none.
static bool IsForAll(const std::shared_ptr<Mail>& mail) { return mail->type == MailType::Gift && mail->sender != gameMaster; }

static bool Passes(const Mail& mail, int filter)
{
    using enum MailType;
    // Filter 1 keeps guild mail and both kinds of guild requests, filter 2 keeps gifts, and any
    // other number, 0 among them, keeps everything.
    if (filter == 1)
        return mail.type == Guild || mail.type == GuildInvite || mail.type == GuildJoin;
    return filter != 2 || IsGift(mail);
}

// ---- A row ----

static std::string GetExpireText(int64_t expireTime)
{
    // A time of 0 or less means that the mail does not expire.
    if (expireTime <= 0)
        return Tr("편지_기한_없음");
    // Both times are in milliseconds, measured by the server's clock. 90,061,000 left gives 1 day,
    // 1 hour, 1 minute and 1 second; a time that has run out gives an empty text.
    const TimeSpan left = TimeSpan::FromMilliseconds(double(expireTime - ClockManager::serverTime()));
    if (left <= TimeSpan())
        return {};
    return Tr("과금이벤트_2_LimitedSale_1", left.GetDays(), left.GetHours(), left.GetMinutes(), left.GetSeconds());
}

void MailEntryUiCtrl::UpdateWith(const Mail& mail, const Look& look)
{
    _bgFrame->SetColor(look.frame);
    const std::string title = BannedWordsManager::IsIgnored_BannedWord_ForMail(mail.sender)
        ? mail.title
        : BannedWordsManager::Get().MakeFilteredText_All(BannedWordsType::Chat, mail.title);
    _sender->SetText(PlayerText::ToPlain(mail.sender));
    _context->SetText(MailUtil::IsFromPlayer(mail) ? PlayerText::ToPlain(title) : title);
    _recvtime->SetText(UiUtil::GetStringRecvtime(mail.sendTime));
    _expiretime->SetText(GetExpireText(mail.expireTime));
    _rewardEntryUi->SetActive(!mail.rewards.empty());
    // The row has room for the first reward only, and front() must not be called on an empty list.
    if (!mail.rewards.empty())
        _rewardEntryUi->Setup(mail.rewards.front(), true, false, false);
    _check->SetActive(look.isSelected);
    _focused->SetActive(look.isFocused);
}

// ---- The list ----

void MailReadPageUi::OnInit()
{
    Listen(LogicEvents::onMailBoxModified, [this] { SetNeedRefresh(); });
}

void MailReadPageUi::ShowMails(int filter)
{
    _filter = filter;
    _mainListView->ResetPosition();
    // Also drops the marks, which belonged to the list of the former filter.
    SetDeleteMode(false);
    Refresh();
}

void MailReadPageUi::OnRefresh(int)
{
    const std::vector<std::shared_ptr<Mail>> all = IMailManager::Get().GetMails();
    // Counts the whole mailbox, not just the mails that pass the filter.
    _mailCount->SetText(Format("{0}/{1}", all.size(), IMailManager::Get().GetMailBoxCapacity()));
    _mails.clear();
    std::ranges::copy_if(all, std::back_inserter(_mails), [this](const auto& mail) { return Passes(*mail, _filter); });
    // Highest id first: 3, 7, 5 becomes 7, 5, 3.
    std::ranges::sort(_mails, std::greater(), &Mail::id);
    // Has to follow the filling of _mails. Otherwise a mail that has left the list would still go
    // into the removal request. Mails are compared by pointer, not by id.
    std::erase_if(_selectedMails, [this](const auto& mail) { return !std::ranges::count(_mails, mail); });    // taken meanwhile
    _emptyMark->SetActive(_mails.empty());
    _mainListView->Rows<MailEntryUiCtrl>(
        _mails,
        [this](MailEntryUiCtrl& row, const std::shared_ptr<Mail>& mail) {
            const auto& colors = ListSettings::Get().uiAttrib;
            row.UpdateWith(*mail,
                {.isSelected = std::ranges::count(_selectedMails, mail) > 0,
                    .isFocused = mail == _focusedMail,
                    .frame = row.index % 2 ? colors.listRowColorB : colors.listRowColorA});
        },
        [this](MailEntryUiCtrl&, int index) { OnClickMail(_mails[size_t(index)]); });
    _excuteAllBt->SetButtonEnabled(std::ranges::any_of(_mails, IsForAll));
}

void MailReadPageUi::OnClickMail(const std::shared_ptr<Mail>& mail)
{
    if (!_isDeleteMode)
        return OpenMail(mail);
    // A toggle: erase returns how many it removed, and 0 means that the mail was not marked, so it
    // is added.
    if (!std::erase(_selectedMails, mail))
        _selectedMails.push_back(mail);
    _mainListView->Refresh();
}

// ---- Deleting ----

void MailReadPageUi::SetDeleteMode(bool isOn)
{
    // Turning the mode on or off starts with no marks and an empty check-all box.
    _isDeleteMode = isOn;
    _selectBt->SetActive(!isOn);
    _deletePart->SetActive(isOn);
    _selectedMails.clear();
    _checkAll->SetValue(false);
    SetNeedRefresh();
}

void MailReadPageUi::OnClickSelectBt()
{
    _focusedMail = nullptr;
    SetDeleteMode(true);
}

void MailReadPageUi::OnClickCheckAllBt()
{
    // Outside delete mode the box jumps back to unchecked.
    if (!_isDeleteMode)
        return _checkAll->SetValue(false);
    // All means all mails of the current filter.
    _selectedMails = _checkAll->GetValue() ? _mails : std::vector<std::shared_ptr<Mail>>();
    SetNeedRefresh();
}

void MailReadPageUi::OnClickExcuteBt()
{
    if (!_isDeleteMode)
        return;
    if (_selectedMails.empty())
        return talk::Toast(Tr("삭제할_메일을_선택하세요"));
    // One gift among the marked mails stops the whole removal; the letters beside it stay as well.
    if (std::ranges::any_of(_selectedMails, [](const auto& mail) { return IsGift(*mail); }))
        return talk::Toast(Tr("보상_메일은_삭제할_수_없습니다"));
    std::vector<int64_t> mailNos;
    std::ranges::transform(_selectedMails, std::back_inserter(mailNos), &Mail::id);
    // The page may be gone when the answer comes, so the callback holds a Ref and tests it.
    SendMailRemove(std::move(mailNos), [self = Ref<MailReadPageUi>(this)] {
        if (self)
            self->OnClickCancelBt();
    });
}

void MailReadPageUi::SendMailRemove(std::vector<int64_t> mailNos, std::function<void()> onEnd)
{
    // onEnd is called untested, so callers must pass a real function.
    NetSend(NetMailRemove(std::move(mailNos)), [onEnd = std::move(onEnd)](const DefaultResult&) { onEnd(); });
}

void MailReadPageUi::OnClickRemoveBt(int64_t mailNo)
{
    SendMailRemove({mailNo}, [self = Ref<MailReadPageUi>(this)] {
        if (!self)
            return;
        self->CloseContextPopup();
        self->OnClickCancelBt();
    });
}

// ---- Reading ----

void MailReadPageUi::OpenMail(const std::shared_ptr<Mail>& mail)
{
    // No row is in focus until the answer comes; the mail gets the focus only if it really opens.
    _focusedMail = nullptr;
    _mainListView->Refresh();
    talk::Send(*this, NetMailRead(mail->id), [this, mail](const ReadMailResult& result) {
        SetNeedRefresh();
        // With this warning the mail leaves the local mailbox and a toast takes the place of the
        // letter.
        if (result.warning == WarningCode::PartialMsgAccepted) {
            IMailManager::Get().RemoveMail(mail->id);
            return talk::Toast(Tr("우편_보상시간_아님"));
        }
        _focusedMail = mail;
        // A mail without rewards opens on a second screen with the same parameter, which is why
        // CloseOpenMail looks for both.
        _contextPopup = Open(mail->rewards.empty() ? UiId::MailContextPopupUi2 : UiId::MailContextPopupUi,
            MailContextPopupUiParam{.parent = this, .mail = mail, .body = result.body});
    });
}

void MailReadPageUi::CloseContextPopup()
{
    if (_contextPopup)
        _contextPopup->Close();
}

// ---- Taking ----

static void CloseOpenMail()
{
    // Finds the letter by its screen id, so it also works from callbacks that hold no page.
    for (const UiId screen : {UiId::MailContextPopupUi, UiId::MailContextPopupUi2})
        if (const Ref<UiCtrl> open = GuiManager::Get().FindUi(screen))
            open->Close();
}

static void SendAccept(NetMailAccept command, MailReadPageUi::OnRewards onEnd)
{
    NetSend(
        std::move(command),
        [onEnd = std::move(onEnd)](const AcceptMailResult& result) {
            // The callback may be empty, and it gets only the basic rewards of the answer.
            if (onEnd)
                onEnd(result.basicRewards);
        },
        [](const NetError& error) {
            // Meant for the two errors listed below: once their message is answered, the letter
            // closes too.
            const auto close = [](const UiResult&) { CloseOpenMail(); };
            return NetErrorHelper::ShowErrorMsg(error,
                {{ErrorCode::IdDeprecated, Tr("알림"), Tr("탈퇴한_계정"), close},
                    {ErrorCode::GuildMemberFull, Tr("알림"), Tr("가입불가_인원제한"), close}});
        });
}

void MailReadPageUi::SendMailAccept(const Mail& mail, int chosenItemId, OnRewards onEnd)
{
    // Callers in this page pass 0 as chosenItemId when there is nothing to choose.
    SendAccept(NetMailAccept(mail.id, chosenItemId), std::move(onEnd));
}

void MailReadPageUi::SendMailAccept(std::vector<int64_t> mailNos, OnRewards onEnd)
{
    SendAccept(NetMailAccept(std::move(mailNos)), std::move(onEnd));
}

static void ShowRewards(const std::vector<Reward>& rewards)
{
    // With nothing to show the letter closes at once; otherwise it stays until the reward popup
    // gives its result.
    if (rewards.empty())
        return CloseOpenMail();
    if (const Ref<UiCtrl> popup = GuiManager::Get().ShowPopup(RewardPopupUiParam{.rewardArray = rewards}))
        popup->SetResultCb([] { CloseOpenMail(); });
}

// What a ticket leaves to choose from.
static std::vector<int> GetChoices(const Mail& mail)
{
    std::vector<int> itemIds;
    // The ticket's useParam is the group of GachaDefs to choose from. front() needs a reward,
    // which OnClickItemRecvBt makes sure of. A group of -1 leaves the list empty, even if a
    // GachaDef has -1 itself.
    const int group = StockItemDB::Get().GetDef(mail.rewards.front().sheetId).useParam;
    for (const GachaDef* def : GachaDB::Get().GetAllDefs())
        if (group != -1 && def->groupId == group)
            itemIds.push_back(def->itemId);
    return itemIds;
}

void MailReadPageUi::OnClickItemRecvBt(const std::shared_ptr<Mail>& mail)
{
    constexpr int firstStockItem = 600000, afterStockItems = 700000;
    // Only a mail with exactly one reward can open a choice; one with two is accepted as it
    // stands.
    if (mail->rewards.size() == 1) {
        const int item = mail->rewards.front().sheetId;
        // The upper bound is excluded: 600000 to 699999 are stock items. The range is tested
        // first, since GetChoices looks the id up in StockItemDB.
        const bool isStock = item >= firstStockItem && item < afterStockItems;
        if (isStock && MailUtil::IsAttachedCharacterSelectItem(*mail)) {
            GuiManager::Get().ShowPopup(
                UiId::HeroChoicePopupUi, HeroChoicePopupUiParam{.mail = mail, .itemIds = GetChoices(*mail)}, UiPush::PushAll);
            return;
        }
        if (isStock && MailUtil::IsAttachedGearSelectItem(*mail)) {
            Open(GearChoicePopupUiParam{.mail = mail, .itemIds = GetChoices(*mail)});
            return;
        }
    }
    // Whatever is no choice ticket is accepted directly, with 0 for the chosen item.
    SendMailAccept(*mail, 0, ShowRewards);
}

void MailReadPageUi::OnClickItemRecvAllBt()
{
    // Goes through the whole mailbox, whatever filter is on, and sends nothing if no mail
    // qualifies.
    std::vector<int64_t> mailNos;
    for (const std::shared_ptr<Mail>& mail : IMailManager::Get().GetMails())
        if (IsForAll(mail))
            mailNos.push_back(mail->id);
    if (!mailNos.empty())
        SendMailAccept(std::move(mailNos), ShowRewards);
}

void MailReadPageUi::OnClickAcceptBt(int64_t mailNo)
{
    const std::shared_ptr<Mail> mail = IMailManager::Get().GetMail(mailNo);
    // The mail may have left the mailbox while the letter was open.
    if (!mail)
        return;
    // Only an invitation has to pass the content lock and the cool time; other mails go straight
    // on to the request.
    if (mail->type == MailType::GuildInvite) {
        if (IContentsLockManager::Get().IsLockedByBtnId(ButtonType::LBT_Guild))
            return talk::Toast(Tr("왕국_가입실패3"));
        // A true result means that the player has been told already, so it is enough to stop here.
        if (UiUtil::CheckGuildJoinCoolTimeAndShowMsg("{0}_후에_왕국에_가입가능"))
            return;
    }
    // The rewards are ignored, as an answer to an invitation only has to close the letter.
    SendMailAccept(*mail, 0, [self = Ref<MailReadPageUi>(this)](const std::vector<Reward>&) {
        if (self)
            self->CloseContextPopup();
    });
}
