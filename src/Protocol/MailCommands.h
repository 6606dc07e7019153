/*
 * Declares one command for each request to the mailbox. The template arguments give the types of
 * param and result, the constructor picks the address and fills param, and the overrides say how a
 * reply is handled, replaced offline and checked.
 */
#pragma once
#include "Entity/Mail.h"
#include "Net/NetProtocolGeneric.h"

// The mailbox: reading it, opening a mail, taking what came with it, and throwing it away.

struct NetMailGetList : NetProtocolGeneric<DefaultParam, GetMailBoxStatusResult> {
    NetMailGetList() : NetProtocolGeneric(RestUri2::GetMailBoxStatus) {}
    void HandleResult() override;
    void DoRequestOffline() override;
    void DoUnitTest() override;
};

// The new read time and unread count come back in result.changed, and no HandleResult is declared
// for them.
struct NetMailRead : NetProtocolGeneric<ReadMailParam, ReadMailResult> {
    explicit NetMailRead(int64_t mailNo) : NetProtocolGeneric(RestUri2::ReadMail) { param.id = mailNo; }
    void DoRequestOffline() override;
    void DoUnitTest() override;
};

// Takes the rewards, and accepts an invitation.
struct NetMailAccept : NetProtocolGeneric<AcceptMailParam, AcceptMailResult> {
    explicit NetMailAccept(std::vector<int64_t> mailNos) : NetProtocolGeneric(RestUri2::AcceptMail)
    {
        param.ids = std::move(mailNos);
    }
    // A chosenItemId other than 0 asks for that item in place of the mail's rewards; 0 takes the
    // rewards as they are.
    NetMailAccept(int64_t mailNo, int chosenItemId) : NetMailAccept({mailNo}) { param.itemId = chosenItemId; }
    void HandleResult() override;
    void DoRequestOffline() override;
    void DoUnitTest() override;
    NetErrorResult OnNetError(const NetError& error) override;    // tells why an invitation cannot be accepted
};

struct NetMailRemove : NetProtocolGeneric<RemoveMailParam, DefaultResult> {
    explicit NetMailRemove(std::vector<int64_t> mailNos) : NetProtocolGeneric(RestUri2::RemoveMail)
    {
        param.ids = std::move(mailNos);
    }
    void HandleResult() override;
    void DoRequestOffline() override;
    void DoUnitTest() override;
};

// It overrides nothing, so handling, offline answer and checks are those of NetProtocolGeneric.
struct NetMailWrite : NetProtocolGeneric<SendMailParam, DefaultResult> {
    NetMailWrite(std::vector<std::string> receivers, std::string title, std::string body) : NetProtocolGeneric(RestUri2::SendMail)
    {
        param.receivers = std::move(receivers);
        param.title = std::move(title);
        param.body = std::move(body);
    }
};
