/*
 * Declares the keeper of the player's mailbox, which other code reaches through IMailManager. The
 * list comes whole from SetMailList, while the unread count is also raised by arrivals that the
 * list doesn't have yet. So the two needn't agree until the next list comes.
 */
#pragma once
#include "Framework/Fills.h"
#include "Logic/EntityDataManager.h"
#include "Ports/IMailManager.h"

struct NetResponseData;

// Keeps the mails of the last reply, and counts what has come since.
class MailManager final : public EntityDataManager, public Fills<IMailManager> {
public:
    MailManager();
    ~MailManager() override;

    void OnPlayerStatus(const std::shared_ptr<PlayerStatus>& status) override;
    void OnUnifiedChanged(const UnifiedChanged& changed) override;
    void SaveForOffline(GameStatusData& data) const override;
    void LoadForOffline(GameStatusData& data) override;

    std::shared_ptr<Mail> GetMail(int64_t no) const override;
    // A copy of the list, so it stays whole while mails are removed here. The mails in it are
    // shared, not copied.
    std::vector<std::shared_ptr<Mail>> GetMails() const override { return _mails; }
    int GetMailBoxCapacity() const override { return _mailBoxCapacity; }
    int GetUnreadMailCount() const override { return _unreadMailCount; }
    void RemoveMail(int64_t mailNo) override;
    void StartUnreadMailCounting() override;
    void StopUnreadMailCounting() override;
    void CheckMailCntLimitForPurchase(std::function<void(bool mayBuy)> onResult) override;
    void SetUnreadMailCount(int count) override { _unreadMailCount = count; }
    void SetMailList(const MailBoxStatus& status) override;

private:
    void OnUnreadMail(const NetResponseData&);
    int CountLastingMails() const;    // those without expiry

    std::vector<std::shared_ptr<Mail>> _mails;
    int _mailBoxCapacity = 0, _unreadMailCount = 0;
    // True from the start, as no list has come yet. OnUnreadMail sets it near the limit, and only
    // SetMailList clears it.
    bool _needCheckExactMailCntForPurchase = true;    // the list may be out of date
};
