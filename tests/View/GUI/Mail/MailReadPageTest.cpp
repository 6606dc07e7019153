/*
 * Tests that a letter can be removed once its gift was taken. Letters with a gift to choose are
 * removed first; then the rest are checked, their gifts received and the chosen ones removed.
 */
#include "View/GUI/Mail/MailReadPageUi.h"

#include "Ports/IMailManager.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

TEST_F(OfflineScreensTest, AGiftThatWasTakenNoLongerKeepsTheChosenLettersFromGoing)
{
    IMailManager& mails = IMailManager::Get();
    for (const auto& mail : mails.GetMails())
        if (mail->type == MailType::Gift_Choice)
            mails.RemoveMail(mail->id);
    const Ref<UiCtrl> mailbox = gui->LoadMainUi(UiId::MailMainUi);
    Wait();
    const Ref<MailReadPageUi> page = mailbox->GetObject().FindDown<MailReadPageUi>();
    ASSERT_TRUE(page);
    page->OnClickSelectBt();
    page->GetObject().FindDeep("_checkAll")->Get<UIToggle>()->SetValue(true);
    page->OnClickCheckAllBt();
    page->OnClickItemRecvAllBt();
    Wait();
    // Taking the gifts leaves one letter, which the next click has to remove.
    ASSERT_EQ(mails.GetMails().size(), 1u);
    page->OnClickExcuteBt();
    Wait();
    EXPECT_TRUE(mails.GetMails().empty());
}
