/*
 * Puts one gift letter at the front of the mail box, stores the list again with one more unread
 * letter, and only then tells the listeners that the box has changed.
 */
#include "Protocol/OfflineMails.h"

#include "DB/I18N.h"
#include "Entity/Mail.h"
#include "Framework/Time/ClockManager.h"
#include "Logic/LogicEvents.h"
#include "Ports/IMailManager.h"

#include <algorithm>

void OfflineMails::Send(std::string_view textKey, std::vector<Reward> gifts)
{
    IMailManager& box = IMailManager::Get();
    auto mails = box.GetMails();
    // Ids begin at 100'001; if the largest one there is 100'004, the new letter gets 100'005.
    int64_t id = 100'000;    // behind all that were there
    for (const auto& mail : mails)
        id = std::max(id, mail->id);
    mails.insert(mails.begin(),
        std::make_shared<Mail>(Mail{.id = id + 1,
            .type = MailType::Gift,
            .sender = Tr("견본우편_보낸이"),
            .title = Tr(textKey),
            .sendTime = ClockManager::serverTime(),
            .rewards = std::move(gifts)}));
    box.SetMailList(
        {.size = std::max(100, box.GetMailBoxCapacity()), .mails = mails, .unreadMailNum = box.GetUnreadMailCount() + 1});
    LogicEvents::onMailBoxModified();
}
