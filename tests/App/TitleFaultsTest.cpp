// Whatever goes wrong between the title and the realm, the player learns it and has a way on.
#include "DB/I18N.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Ui/UILabel.h"
#include "Framework/Settings/ClientSettings.h"
#include "Logic/Option/DeviceConfig.h"
#include "Net/ErrorCode.h"
#include "Net/RestUri2.h"
#include "View/GUI/Base/UiCtrl.h"
#include "tests/App/Road.h"
#include "tests/Bundle/ContentServer.h"
#include "tests/Logic/Platform/PhoneTest.h"
#include "tests/Net/TestServer.h"
#include "tools/bundles/BundlePacker.h"

#include <algorithm>
#include <chrono>
#include <gtest/gtest.h>
#include <thread>

// One thing that goes wrong: the request at path gets this answer. If field is set, the answer's
// body is the recorded one with that single field changed, so a row names only what differs from
// an ordinary session.
struct TitleFault {
    std::string_view path;
    TestServer::Answer answer;
    std::string_view told;          // a text's key, or the text itself
    bool isEnd = false;             // the game closes: he can't play now
    std::string_view field = {};    // of the ordinary answer, has this value instead
    std::string_view value = {};
};

// Replaces what stands between the colon after the first such name and the next comma. With the
// field clientVer and the value 99900, {"clientVer":"1","x":2} becomes {"clientVer":99900,"x":2}.
// The value goes in as it is, so a string must bring its own quotes. The field must exist, have a
// comma after it and hold none in its old value.
static std::string Change(std::string record, std::string_view field, std::string_view value)
{
    const size_t name = record.find("\"" + std::string(field) + "\""), begin = record.find(':', name) + 1;
    return record.replace(begin, record.find(',', begin) - begin, value);
}

// A part of a label is enough, so the text may stand inside a longer message. The caller must make
// sure that there is a root to search.
static bool IsShown(const std::string& text)
{
    return std::ranges::any_of(UiCtrl::rootUiCtrl->GetObject().FindAllDown<UILabel>(),
        [&](const Ref<UILabel>& label) { return label->GetText().find(text) != std::string::npos; });
}

// Touches the title and says yes to each box; to the same question for the fourth time no.
static std::string GoHome(Road& road, std::string_view told)
{
    constexpr double patience = 90;
    bool isTold = false;
    int boxes = 0;
    DeviceConfig& device = DeviceConfig::instance();
    device.firstLanguageSetting = device.demoBattleDone = true;
    scenes::Load("Splash");
    for (double t = 0; t < patience && !loop::IsQuitting() && !road.IsOpen(UiId::HomeMainUi); t += Road::frame) {
        road.Wait(Road::frame);
        // Without a root there is nothing to search or touch, but the frame still counts against
        // his patience.
        if (!UiCtrl::rootUiCtrl)
            continue;
        // Looked for before the tap below, which may close the box that holds the text. Once seen
        // it stays seen, though later frames no longer show it.
        isTold |= IsShown(Tr(told));
        // The first three boxes get _okBt, later ones _cancelBt; this ends a question that would
        // come back forever. The other two buttons are tried either way, and the search stops at
        // the first one that is there, so a frame answers one box at most.
        const bool saysYes = boxes < 3;
        const auto answer = {saysYes ? "_okBt" : "_cancelBt", "_okBt2", "Ok"};
        if (std::ranges::any_of(answer, [&](const char* button) { return road.TapIfThere(button); }))
            boxes++;
        else
            road.TapIfThere("_touchScreen");
    }
    const std::string end = loop::IsQuitting() ? "the end"
        : road.IsOpen(UiId::HomeMainUi)        ? "home"
                                               : "stuck at " + road.Describe();
    // A missing message changes the result as well: reaching home without it gives "no word,
    // home", which differs from the expected "home". One comparison thus checks both the way on
    // and the text.
    return (isTold ? "" : "no word, ") + end;
}

TEST(TitleFaultsTest, ThePlayerLearnsWhatHappenedAndGoesOn)
{
    constexpr std::string_view serverError = "서버오류_발생", noConnection = "네트웍_연결_이상";
    // Rows marked as the end must close the game. The others must still reach home, so there the
    // fault has to pass when he tries again.
    const TitleFault faults[] = {
        {RestUri2::CheckVersion, {.status = 502}, "잠시_점검중입니다", true},
        {RestUri2::CheckVersion, {.status = 500}, "오류_발생"},
        {RestUri2::CheckVersion, {}, "서버_점검", true, "inspectionType", "1"},
        {RestUri2::CheckVersion, {}, "버전이_낮아_접속할_수_없습니다.", true, "clientVer", "99900"},
        {RestUri2::CheckVersion, {.text = "<html>"}, noConnection},
        {RestUri2::Login, {.isLost = true}, noConnection},
        {RestUri2::Login, {.code = ErrorCode::InspectingServer}, "잠시_점검중입니다", true},
        {RestUri2::Login, {.code = ErrorCode::IdBlocked}, "오류_블럭된_계정", true},
        {RestUri2::Login, {.code = ErrorCode::InvalidVersion}, "오류_버전_불일치"},
        {RestUri2::Login, {.code = ErrorCode::LoggedInAnother}, "중복_로그아웃_알림"},
        {RestUri2::Login, {.code = ErrorCode::RetryRequest}, serverError},
        {RestUri2::CreateAccount, {.code = ErrorCode::PlayerLimitExceeded}, "플레이어_생성_불가", true},
        {RestUri2::CreateAccount, {.resp = R"({"result": 5})"}, serverError},
        {RestUri2::Login, {.code = ErrorCode::IdNotFound}, serverError},    // although it has just been made
        {RestUri2::Join, {.code = ErrorCode::Internal}, serverError},
        {RestUri2::GetPlayerStatus, {.code = ErrorCode::Internal}, serverError},
    };
    for (const TitleFault& fault : faults) {
        TestServer server;
        server.LoadAnswers("tests/Net/session.json");
        TestServer::Answer answer = fault.answer;
        if (!fault.field.empty())
            answer.resp = Change(server.GetAnswer(fault.path), fault.field, fault.value);
        // The client asks for a new account only after a login that finds none, so a fault in the
        // creation needs this answer first. The row with IdNotFound at Login gets it twice: once
        // to have the account made, and once more after that.
        if (fault.path == RestUri2::CreateAccount || answer.code == ErrorCode::IdNotFound)
            server.AddAnswer(RestUri2::Login, {.code = ErrorCode::IdNotFound});
        server.AddAnswer(fault.path, answer);
        ClientSettings::frontServerUrl = server.GetAddress();
        Road road;
        road.onFrame = [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); };    // the server has a clock of its own
        EXPECT_EQ(fault.isEnd ? "the end" : "home", GoHome(road, fault.told)) << fault.path << " " << fault.told;
        // The game is shut down while its server still exists. The address is cleared too, so the
        // next game doesn't look for a server that is gone.
        loop::Shutdown();
        ClientSettings::frontServerUrl.clear();
    }
}

// A phone whose server asks for version 12 of the content, to be had at the address.
class PatchedPhone {
public:
    explicit PatchedPhone(std::string_view bundleUrl)
    {
        server.LoadAnswers("tests/Net/session.json");
        // The second change works on the result of the first, so one reply carries both the
        // version and the address. Both values are strings and bring their quotes along.
        const std::string reply = Change(server.GetAnswer(RestUri2::CheckVersion), "bundleVer", "\"12\"");
        server.SetAnswer(RestUri2::CheckVersion, {.resp = Change(reply, "bundleUrl", "\"" + std::string(bundleUrl) + "\"")});
        ClientSettings::frontServerUrl = server.GetAddress();
        // The lambda keeps a pointer to this object, which must therefore stay where it is while
        // the road runs.
        road.onFrame = [this] {
            on.phone.SendAnswers();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        };
    }
    // This runs before the members are destroyed, so the loop ends while the road, the server and
    // the phone are still there.
    ~PatchedPhone()
    {
        loop::Shutdown();
        ClientSettings::frontServerUrl.clear();
    }
    // Can be called again to start the game anew on the same phone: it ends the running game first
    // and leaves the server and its answers as they are. The box is tapped only if it is there,
    // since a later start may have nothing to ask.
    void Start()
    {
        loop::Shutdown();
        DeviceConfig::instance().firstLanguageSetting = true;
        scenes::Load("Splash");
        road.Wait(8);
        road.TapIfThere("_okBt");    // to the download
        road.Wait(5);
    }

    // The road is declared last and so goes first, as its onFrame uses the phone.
    OnPhone on;
    TestServer server;
    Road road;
};

TEST(TitleFaultsTest, APhoneFindsItsPatchWhetherTheAddressEndsWithASlashOrNot)
{
    // Only the list of the patch is served, as the request for it is the whole check. Both forms
    // of the address must lead to the same path, without a doubled or missing slash.
    ContentServer bundles;
    bundles.Put("bundles/12/android/masterfile.txt", "12\n");
    for (const char* end : {"", "/"}) {
        PatchedPhone phone(bundles.GetAddress() + "bundles" + end);
        phone.Start();
        const std::vector<std::string> asked = bundles.TakeRequests();
        EXPECT_TRUE(std::ranges::count(asked, "bundles/12/android/masterfile.txt")) << end << phone.road.Describe();
    }
}

// Tables hold their texts in two bytes a letter.
static std::string Widen(std::string_view text)
{
    // Adds a zero after each letter, low byte first: "ab" becomes the four bytes a, 0, b, 0. This
    // holds for plain ASCII only.
    std::string wide;
    for (const char letter : text)
        wide.append({letter, '\0'});
    return wide;
}

// The title stands before the patch is there.
TEST(TitleFaultsTest, ThePatchChangesTheTitlesTextsAtOnceAndAtEachStart)
{
    // Both texts have 11 letters, 22 bytes when widened, so the replacement moves nothing else in
    // the table. Texts of different lengths would shift all that follows.
    const std::string file = "DB/Local_Ui/UiLocalDB_en.bin", old = Widen("embers wake"), patched = "embers glow";
    std::string table = files::Read(paths::built + "/" + file).value();
    table.replace(table.find(old), old.size(), Widen(patched));
    ContentServer bundles;
    for (const auto& [name, bytes] : bundle_packer::Pack("12", {{file, table}}))
        bundles.Put("12/android/" + name, bytes);
    PatchedPhone phone(bundles.GetAddress());
    // The first start must fetch the package. The second must not ask for it again and still show
    // the new text, so it has to come from what the phone has kept.
    for (const bool isFirst : {true, false}) {
        phone.Start();
        EXPECT_EQ(isFirst, std::ranges::count(bundles.TakeRequests(), "12/android/db_local_ui.qvzp") > 0);
        EXPECT_TRUE(IsShown(patched)) << phone.road.Describe();
    }
}
