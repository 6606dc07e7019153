#pragma once
#include "Framework/Port.h"

#include <functional>
#include <memory>
#include <vector>

struct Mail;
struct MailBoxStatus;

// The player's mailbox, as far as the client knows it.
class IMailManager : public Port<IMailManager> {
public:
    virtual ~IMailManager() = default;

    virtual std::shared_ptr<Mail> GetMail(int64_t /*no*/) const { return nullptr; }
    virtual std::vector<std::shared_ptr<Mail>> GetMails() const { return {}; }
    virtual int GetMailBoxCapacity() const { return 0; }
    virtual int GetUnreadMailCount() const { return 0; }
    virtual void RemoveMail(int64_t /*mailNo*/) {}

    // While somebody shows the number of unread mails.
    virtual void StartUnreadMailCounting() {}
    virtual void StopUnreadMailCounting() {}

    // Whether there is room for what a purchase would send. A request that fails gives no answer.
    virtual void CheckMailCntLimitForPurchase(std::function<void(bool mayBuy)> onResult) { onResult(true); }

    virtual void SetUnreadMailCount(int) {}
    virtual void SetMailList(const MailBoxStatus&) {}
};
