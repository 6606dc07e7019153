/*
 * Starts the client from its command line: reads the options, answers questions about the content
 * without a window, then opens one, prepares the services and runs the loop until the game quits
 * or the wanted number of frames is over. Run() decides before each frame whether it will be drawn
 * and tells DrawFrame() through isFrameSeen. Pictures are saved after the last frame and before
 * the shutdown. The exit code is 0 for success, 2 for options or a folder that can't be used and 1
 * for other failures.
 */
#include "App/Connections.h"
#include "App/ContentCheck.h"
#include "App/Gallery.h"
#include "App/Options.h"
#include "DB/I18N.h"
#include "Engine/Data/Files.h"
#include "Engine/Data/Paths.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Draw/Graphics.h"
#include "Engine/Draw/Picture.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Draw/SpriteRecipe.h"
#include "Engine/Scene/Clocks.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Sound/AudioDevice.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Window/Window.h"
#include "Framework/Log/LogService.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Settings/ClientSettings.h"
#include "Framework/Text/NumberSigns.h"
#include "Logic/BallancingTool.h"
#include "Logic/Battle/BattleRandom.h"
#include "Logic/Guildwar/GuildwarToolUtil.h"
#include "Logic/Option/DeviceConfig.h"
#include "Logic/Platform/ScriptedPhone.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <random>
#include <thread>
#include <utility>

// Without a display nobody sees most frames, and drawing them without a graphics card takes its time.
static constexpr double headlessFrame = 1.0 / 60;
// Frames 1, 11, 21 and so on are drawn, besides the last one and those that the strip needs.
static constexpr int headlessFramesPerPicture = 10;
static bool isFrameSeen = true;

static void DrawFrame()
{
    if (!isFrameSeen)
        return;
    graphics::DrawFrame();
    window::ShowFrame();
}

// The real time since the last frame. Waits for the rest of it when frames come faster than wanted.
static double WaitForFrame()
{
    using Clock = std::chrono::steady_clock;
    // Set at the first call, which therefore waits for one whole frame.
    static Clock::time_point last = Clock::now();
    // A rate of 60 gives 16.7 ms. With a rate of 0 or less there is no waiting at all.
    const auto wanted = std::chrono::duration<double>(clocks.targetFrameRate > 0 ? 1.0 / clocks.targetFrameRate : 0);
    // Returns at once when the moment has passed, so a slow frame isn't made up for by shorter
    // ones.
    std::this_thread::sleep_until(last + std::chrono::duration_cast<Clock::duration>(wanted));
    const Clock::time_point now = Clock::now();
    // Stores the new moment and takes the old one in a single step. The result includes the time
    // slept.
    return std::chrono::duration<double>(now - std::exchange(last, now)).count();
}

static void ClickWhenDue(const std::vector<Vec2>& clicks, int frame)
{
    static constexpr int framesPerClick = 30;
    // Frame 30 gives click 0 and frame 60 click 1. Before frame 30 the subtraction wraps to the
    // largest size_t, which the check below turns away.
    const size_t next = size_t(frame / framesPerClick) - 1;
    if (frame % framesPerClick != 0 || next >= clicks.size())
        return;
    // The height is turned over: on a screen 720 high, a click given at y 100 is pressed at 620.
    UICamera::Press(0, {clicks[next].x, float(screen::Height()) - clicks[next].y});
    UICamera::Release(0);
}

// Opens the screen of --show as soon as the scene stands.
static void ShowWhenDue(const std::string& screen, int frame)
{
    // There is one attempt, in frame 5. If it fails, the run goes on without the screen.
    if (!screen.empty() && frame == 5 && !ShowScreen(screen))
        std::fprintf(stderr, "There is no screen %s. --where WORD finds it; is its class in COMPONENT?\n", screen.c_str());
}

// Several moments of a run in one picture, three a row at a third of their size.
class Strip {
public:
    explicit Strip(const Options& options) : _count(options.strip), _frames(options.frames) {}

    bool IsDue(int frame) const
    {
        // Due when the rounded-down share grows. With 4 moments in 10 frames these are frames 3,
        // 5, 8 and 10; the last frame is always among them. If more moments than frames are
        // wanted, each frame gives only one. An endless run, with 0 frames, has none.
        return _count > 0 && _frames > 0 && frame * _count / _frames != (frame - 1) * _count / _frames;
    }
    void Add()
    {
        const Picture moment = graphics::ReadScreen();
        const int width = moment.width / perRow, height = moment.height / perRow;
        // The first moment fixes the size. The rows are rounded up, so 4 moments need (4 + 2) / 3
        // = 2 rows.
        if (!_picture.width)
            _picture = Picture(width * perRow, height * ((_count + perRow - 1) / perRow));
        // Filled row by row: after 4 moments the next goes to column 1 of row 1, counted from 0.
        _picture.Paint(moment.Resized(width, height), _taken % perRow * width, _taken / perRow * height);
        _taken++;
    }
    // False also when no moment was taken, which lets main() save the whole screen instead.
    bool Save(const std::string& path) const { return _taken && _picture.WritePng(path); }

private:
    static constexpr int perRow = 3;
    int _count, _frames, _taken = 0;
    Picture _picture;
};

static void Run(const Options& options, Strip& strip)
{
    const std::vector<Vec2> clicks = options.GetClicks();
    for (int frame = 1; !loop::IsQuitting(); frame++) {
        // Frames count from 1, so with 0 wanted frames none is the last and only quitting ends the
        // loop.
        const bool isLast = frame == options.frames;
        ShowWhenDue(options.show, frame);
        ClickWhenDue(clicks, frame);
        // Must be settled before RunFrame(), which draws. A moment of the strip has to be drawn,
        // or Add() would read an older picture.
        isFrameSeen = !options.headless || isLast || frame % headlessFramesPerPicture == 1 || strip.IsDue(frame);
        // Without a display each frame counts as 1/60 s, whatever it really took, so a run doesn't
        // depend on the speed of the machine.
        loop::RunFrame(options.headless ? headlessFrame : WaitForFrame());
        if (strip.IsDue(frame))
            strip.Add();
        if (isLast)
            break;
    }
}

static int PrintMistakes()
{
    const std::vector<std::string> mistakes = CheckContent();
    for (const std::string& mistake : mistakes)
        std::printf("%s\n", mistake.c_str());
    return mistakes.empty() ? 0 : 1;
}

// The game as it is on a phone.
static void PretendPhone(const std::string& kind)
{
    // Static, because the handlers below use it long after this function has returned.
    static std::optional<ScriptedPhone> phone;
    BuildSettings& build = QvApplication::Settings();
    build.isAndroid = build.isMobileAndroid = build.usePGS = kind == "android";
    build.isIPhone = build.isMobileIPhone = kind == "iphone";
    phone.emplace();
    phone->answers["quitApplication"] = [](const auto&) {    // its player says yes
        loop::Quit();
        return std::vector<ScriptedPhone::Message>();
    };
    loop::onInput.Add([] { phone->SendAnswers(); });
}

// Questions about the content are answered without a window, and some reasons keep the client from starting. None: the game begins.
static std::optional<int> EndBeforeStart(const Options& options)
{
    if (options.check)
        return PrintMistakes();
    if (!options.where.empty()) {
        PrintScreens(options.where);
        return 0;
    }
    if (options.spots) {
        // A language that isn't known falls back to ENG here.
        I18N::ChangeLanguage(EnumValue<LangType>(options.language).value_or(LangType::ENG));
        return std::fputs(GuildwarToolUtil::DescribeSpots().c_str(), stdout) < 0;
    }
    if (!std::filesystem::exists(paths::content)) {
        std::fprintf(
            stderr, "There is no folder %s. Start the client in the project's folder, or by ./play.\n", paths::content.c_str());
        return 2;
    }
    // Rejects only a language that is known but has no texts. An unknown word passes, and
    // Prepare() then keeps the saved language.
    if (const auto language = EnumValue<LangType>(options.language); language && !I18N::IsValidLang(*language)) {
        std::fprintf(stderr, "There are no texts in %s. Choose ENG or KOR.\n", options.language.c_str());
        return 2;
    }
    if (!scenes::Exists(options.GetScene())) {
        std::fprintf(stderr, "There is no scene %s\n", options.GetScene().c_str());
        return 2;
    }
    // Comes last, so that a run that ends for one of the other reasons never claims the data
    // folder.
    if (!files::Claim(paths::data)) {
        std::fprintf(stderr, "Embervale is already running with the data in %s. --data DIR gives this run its own.\n",
            paths::data.c_str());
        return 1;
    }
    return {};
}

static void Prepare(const Options& options)
{
    if (!options.headless)
        audiodevice::Open();
    LogService::onLine.Add<&LogService::Print>();
    loop::onInput.Add<&window::ReadInput>();
    ClientSettings::frontServerUrl = options.server;
    NumberSigns::Get() = NumberSigns::OfDevice();
    if (!options.phone.empty())
        PretendPhone(options.phone);
    BattleRandom::Init(int(std::random_device{}()));    // rewards of the offline game differ from start to start
    if (options.balance > 0) {
        BallancingTool::useTool = true;
        BallancingTool::battleStreakCnt.SetValue(options.balance);
    }
    // Has to happen before main() hands the saved language to I18N.
    if (const auto language = EnumValue<LangType>(options.language))
        DeviceConfig::instance().Lang = *language;
}

int main(int argc, char** argv)
{
    if (argc > 1 && argv[1] == std::string_view("--help"))
        return std::puts(Options::help) < 0;
    Options options;
    try {
        options = Options::Read({argv + 1, argv + argc});
    } catch (const std::invalid_argument& failure) {
        std::fprintf(stderr, "%s\n%s\n", failure.what(), Options::help);
        return 2;
    }
    // The paths must be in place before EndBeforeStart(), which claims the data folder.
    if (!options.data.empty()) {
        paths::data = options.data;
        paths::cache = options.data + "/cache";
    }
    // Tests whether there is a code, not its value: 0 ends the run as well.
    if (const auto exitCode = EndBeforeStart(options))
        return *exitCode;
    const auto [width, height] = options.GetSize();
    if (!window::Open({width, height, options.headless}))
        return 1;
    Prepare(options);
    if (const SpriteRecipe* icon = atlases::Load("Common")->FindRecipe("AppIcon"))
        window::SetIcon(icon->Draw());
    // The gallery is drawn without the loop: it ends here, before any scene is loaded.
    if (!options.gallery.empty()) {
        const int errors = DrawGallery(options.gallery);
        loop::Shutdown();
        return errors ? 1 : 0;
    }
    loop::onDraw.Add<&DrawFrame>();
    // Also for scenes that have no main frame.
    PrepareLogs();
    ConnectLabels();
    I18N::ChangeLanguage(DeviceConfig::instance().Lang);
    scenes::Load(options.GetScene());
    Strip strip(options);
    Run(options, strip);
    if (!options.show.empty())
        PrintMissingTexts();
    // Tried from left to right: the strip if it has moments, otherwise the screen as the last
    // frame left it.
    const bool isSaved = options.picture.empty() || strip.Save(options.picture) || screen::SavePicture(options.picture);
    if (!isSaved)
        std::fprintf(stderr, "Cannot write %s\n", options.picture.c_str());
    loop::Shutdown();
    audiodevice::Close();
    window::Close();
    return isSaved ? 0 : 1;
}
