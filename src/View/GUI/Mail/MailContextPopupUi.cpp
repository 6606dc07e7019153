/*
 * Shows one letter, with the mail's type deciding in OnInit which text, rewards and buttons
 * appear. The buttons do no work here: each passes the mail or its id to the MailReadPageUi that
 * opened the letter, and does nothing if there is no such parent.
 */
#include "View/GUI/Mail/MailContextPopupUi.h"

#include "Framework/Text/PlayerText.h"
#include "Logic/Chat/BannedWordsManager.h"
#include "Logic/Common/GameConst.h"
#include "Logic/Mail/MailUtil.h"
#include "View/GUI/Mail/MailReadPageUi.h"
#include "View/GUI/Quest/MissionRewards.h"

COMPONENT(MailContextPopupUi)

void MailContextPopupUi::OnTest()
{
    Mail mail{
        .id = 1, .type = MailType::Gift, .sender = "GM", .title = "A gift for a long and faithful journey through the valley"};
    mail.rewards = {
        Reward(RewardType::General, 120000, PredefinedItemId::Gold), Reward(RewardType::General, 300, PredefinedItemId::Gem)};
    SetUiParam(MailContextPopupUiParam{.mail = std::make_shared<Mail>(mail),
        .body = "Thank you for playing. The valley is a warmer place since you came, and everybody says so."});
}

void MailContextPopupUi::OnInit()
{
    using enum MailType;
    // Without a mail the type is None, which belongs to none of the groups below, so body, rewards
    // and buttons stay empty or hidden.
    const MailType type = _uiParam->mail ? _uiParam->mail->type : None;
    const bool isFromPlayer = _uiParam->mail && MailUtil::IsFromPlayer(*_uiParam->mail);
    // Banned words are filtered first, unless the type is exempt; only then is a player's text
    // turned into plain lines. Other text skips the second step.
    const auto filtered = [type, isFromPlayer](const std::string& text) {
        const std::string allowed = BannedWordsManager::IsIgnored_BannedWord_ForMail(type)
            ? text
            : BannedWordsManager::Get().MakeFilteredText_All(BannedWordsType::Chat, text);
        return isFromPlayer ? PlayerText::ToPlainLines(allowed) : allowed;
    };
    // The groups do not overlap, so a mail can be received, answered or removed, but only one of
    // these. A type outside them shows just its title.
    const bool isGift = type == Gift || type == Gift_Choice, isInvitation = type == GuildInvite || type == GuildJoin,
               isLetter = type == Normal || type == Guild;
    _title->SetText(_uiParam->mail ? filtered(_uiParam->mail->title) : "");
    _normalMailBody->SetText(isGift || isInvitation || isLetter ? filtered(_uiParam->body) : "");
    // isGift implies a mail, as the type would be None without one; that is why the pointer is
    // followed untested.
    missionRewards::ShowIn(_rewardEntries, isGift ? _uiParam->mail->rewards : std::vector<Reward>());
    _itemRecvBt->SetActive(isGift);
    _acceptBt->SetActive(isInvitation);
    _rejectBt->SetActive(isInvitation);
    _removeBt->SetActive(isLetter);
}

void MailContextPopupUi::OnClickItemRecvBt()
{
    // The whole mail is passed, because the page looks at its rewards to tell a choice ticket from
    // a plain gift.
    if (_uiParam->parent)
        _uiParam->parent->OnClickItemRecvBt(_uiParam->mail);
}

void MailContextPopupUi::OnClickAcceptBt()
{
    if (_uiParam->parent)
        _uiParam->parent->OnClickAcceptBt(_uiParam->mail->id);
}

void MailContextPopupUi::OnClickRejectBt()
{
    if (_uiParam->parent)
        _uiParam->parent->OnClickRejectBt(_uiParam->mail->id);
}

void MailContextPopupUi::OnClickRemoveBt()
{
    // The letter does not close itself; the page does that once the removal is answered.
    if (_uiParam->parent)
        _uiParam->parent->OnClickRemoveBt(_uiParam->mail->id);
}
