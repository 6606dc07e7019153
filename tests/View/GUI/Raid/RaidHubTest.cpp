/*
 * Tests that a raid tab whose request was refused opens at the next try. StubbornServer takes the
 * place of the connection: Send() puts a reply aside, and CollectReplies() hands it to the
 * NetManager later. The hub is loaded offline first; online mode is switched on after that, so
 * that the tabs' requests go to this server.
 */
#include "Engine/Scene/World.h"
#include "Net/NetManager.h"
#include "Net/NetServiceProxy.h"
#include "Protocol/RaidCommands.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Raid/RaidRankPageUiCtrl.h"
#include "tests/View/GUI/Base/OfflineScreens.h"

// Answers with empty records, or refuses.
struct StubbornServer : NetServiceProxy {
    Ref<NetManager> queue;
    std::vector<NetResponseData> replies;
    std::string going;
    bool refuses = false;

    bool IsConnecting() const override { return false; }
    bool IsShowingMsgBoxState() const override { return false; }
    const std::string& GetGoingProtocol() const override { return going; }
    void CollectReplies() override
    {
        // The list is emptied before the loop, so a request sent while a reply is handled goes
        // into the new list and can't disturb the loop.
        for (const NetResponseData& reply : std::exchange(replies, {}))
            queue->Recv(reply);
    }
    bool Send(SendInfo& request) override
    {
        // The reply carries the number and protocol of its own request, as several may be waiting.
        replies.push_back({.reqNo = request.reqNo,
            .protocolId = request.command->protocolId,
            .result = refuses ? int(ErrorCode::NoPermission) : 0,
            .data = R"({"resp":{}})"});
        // A refusal is told in the reply, so sending succeeds in both cases.
        return true;
    }
    void CloseSocket() override {}
    NetErrorResult DefaultErrorCallback(SendInfo&, const NetError&, ServerErrorHandlingType) override
    {
        return NetErrorResult::Discard;
    }
    void DefaultExceptionCallback(const std::exception&) override {}
};

TEST_F(OfflineScreensTest, ATabOfTheRaidThatWasRefusedCanBeTriedAgain)
{
    StubbornServer server;
    server.queue = world::Create("NetManager")->Add<NetManager>();
    server.queue->SetNetServiceProxy(&server);
    const Ref<UiCtrl> hub = gui->LoadMainUi(UiId::RaidMainUi);
    Wait();
    FrontInfo::SetOnlineForUnitTest();
    const auto choose = [&](int tab) {
        hub->GetObject().FindDown<TabCtrl>()->buttons.at(size_t(tab)).button->OnClick();
        Wait();
        return bool(hub->GetObject().FindDown<RaidRankPageUiCtrl>());    // which is active
    };
    constexpr int kingdoms = 1;
    server.refuses = true;
    EXPECT_FALSE(choose(kingdoms));
    server.refuses = false;
    EXPECT_TRUE(choose(kingdoms));
    // The mode doesn't belong to this test's objects and would otherwise stay on after it.
    FrontInfo::ClearOnlineMode();
}
