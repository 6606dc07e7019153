#pragma once
#include "Framework/Port.h"

struct MailBoxStatus;

// The player's mailbox.
class IMailManager : public Port<IMailManager> {
public:
    virtual ~IMailManager() = default;

    virtual void SetUnreadMailCount(int) {}
    virtual void SetMailList(const MailBoxStatus&) {}
};
