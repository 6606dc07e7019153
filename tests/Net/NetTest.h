#pragma once
#include "DB/MiscDB.h"
#include "Framework/Session/FrontInfo.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Time/DateUtil.h"
#include "Net/NetManager.h"
#include "Net/NetUtil.h"
#include "Net/Networks.h"
#include "Protocol/AccountCommands.h"
#include "Protocol/NetBehaviour.h"
#include "tests/Engine/Scene/SceneTest.h"
#include "tests/Net/TestScreens.h"
#include "tests/Net/TestServer.h"

#include <chrono>
#include <thread>
#include <utility>

// A client with its request queue and its session, and a server on this machine.
class NetTest : public SceneTest {
protected:
    NetTest()
    {
        server.LoadAnswers("tests/Net/session.json");
        INetScreens::Fill(&screens);
        DateUtil::getServerZones = [] { return DateUtil::ServerZones(); };
        FrontInfo::SetOnlineForUnitTest();
        FrontInfo::gameServerAddress = FrontInfo::loginSeverAddress = server.GetAddress();
        Object& object = *world::Create("NetManager");
        queue = object.Add<NetManager>();
        session = object.Add<NetBehaviour>();
        queue->SetNetServiceProxy(&*session);
        NetJoin::isFirst = true;
        loop::Guard("parameters that the tests do without", [] { MiscDB::Get(); });
        MiscDB::Get().loginSessionTimeoutMSec.Set(3'600'000);
        NetUtil::ResetAutoRetryCnts();
    }
    ~NetTest() override
    {
        while (!screens.boxes.empty())
            screens.Answer(false);
        Networks::CloseAll();
        INetScreens::Fill(nullptr);
        DateUtil::getServerZones = nullptr;
        FrontInfo::ClearOnlineMode();
        SetClient(BuildMode::Dev, ClientType::CLIENT_TYPE_UNKNOWN);
    }

    static void SetClient(BuildMode mode, ClientType type)
    {
        QvApplication::Settings().buildMode = mode;
        FrontInfo::remotedClientType = type;
    }

    // Runs frames until something is true. They last as long as they really do, so that a busy machine is not taken for a
    // silent server; only countdowns of boxes are over at once. False when nothing comes of it.
    template<class F> bool RunUntil(F&& isTrue, std::chrono::microseconds pause = std::chrono::milliseconds(1))
    {
        using Clock = std::chrono::steady_clock;
        const auto start = Clock::now();
        for (auto last = start; !isTrue();) {
            screens.EndCountdown();
            const auto now = Clock::now();
            if (now > start + std::chrono::minutes(2)) {
                ADD_FAILURE() << "in state " << EnumName(session->GetState()) << "; errors: " << testing::PrintToString(errors)
                              << "; asked: " << (screens.boxes.empty() ? "" : screens.boxes[0].text);
                return false;
            }
            loop::RunFrame(std::chrono::duration<double>(now - std::exchange(last, now)).count());
            std::this_thread::sleep_for(pause);    // for the server's thread
        }
        return true;
    }

    // From the title to the home scene.
    bool LogIn()
    {
        bool isReady = false;
        session->StartLogin([&](int) { session->GetPlayerStatus([&](int) { isReady = true; }); }, true);
        return RunUntil([&] { return isReady && session->GetState() == NetState::READY; });
    }

    TestServer server;
    TestScreens screens;
    Ref<NetManager> queue;
    Ref<NetBehaviour> session;
};
