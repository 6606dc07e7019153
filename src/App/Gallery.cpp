#include "App/Gallery.h"

#include "App/MainframeUtil.h"
#include "App/TouchCheck.h"
#include "DB/I18N.h"
#include "Engine/Base/Utf.h"
#include "Engine/Data/Assets.h"
#include "Engine/Draw/Graphics.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Ui/Layout/LayoutBook.h"
#include "Framework/Log/LogService.h"
#include "Logic/Option/DeviceConfig.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/Base/ResolutionManager.h"
#include "View/GUI/Base/UiPrefabPath.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

static constexpr int framesBeforePicture = 40, framesAfterGreetings = 5;    // all has come into view, and nothing has gone yet
static constexpr int framesOfVictory = 200, framesOfScene = 150;

static void RunFrames(int count)
{
    for (int i = 0; i < count; i++)
        loop::RunFrame(1.0 / 60);
}

static bool HasClass(UiId uiId)
{
    try {
        const std::string path = ResourcesPath::GetUiPrefabPath(uiId);
        if (!assets::Exists(path))
            return false;
        const Ref<Object> layout = assets::LoadTemplate(path);
        return LayoutBook::ClassFor(path.substr(path.rfind('/') + 1)) || (layout && layout->FindDown<UiCtrl>());
    } catch (const std::exception&) {
        return false;    // ids that name no screen
    }
}

// What the layout's first line says of it.
static std::string GetComment(const std::string& layout)
{
    const auto text = assets::ReadFile(layout + ".ui");
    return text && text->starts_with('#') ? text->substr(0, text->find('\n')) : "";
}

void PrintScreens(const std::string& text)
{
    for (const UiId uiId : AllScreens()) {
        try {
            const std::string layout = ResourcesPath::GetUiPrefabPath(uiId);
            if (!assets::Exists(layout))
                continue;
            const ComponentType* type = LayoutBook::ClassFor(layout.substr(layout.rfind('/') + 1));
            const std::string line =
                EnumName(uiId) + "  content/" + layout + ".ui  " + std::string(type ? type->info->name : "(see its first line)");
            if (Lower(line + GetComment(layout)).find(Lower(text)) != line.npos)
                std::puts(line.c_str());
        } catch (const std::exception&) {    // ids that name no screen
        }
    }
}

// Whether it takes the place of the scene's screen, below the dashboard. Most names say it.
static bool FillsScreen(UiId uiId)
{
    using enum UiId;
    static constexpr UiId popups[] = {GameConfigMainUi, OpenEventMainUi};
    static constexpr UiId pages[] = {RankingBoardUi, RelationshipChartUi, GuardianInfoUi, SpecialDungeonUi, WeeklyDungeonUi,
        GuildLobbyUi, GwarLog, LikesHeroBoardCtrl, LikesHeroUsrDetailViewUiCtrl};
    const std::string name = EnumName(uiId);
    return std::ranges::count(pages, uiId)
        || (!std::ranges::count(popups, uiId) && (name.find("MainUi") != name.npos || name.ends_with("ProgressUi")));
}

static Ref<UiCtrl> Open(UiId uiId)
{
    GuiManager& gui = *GuiManager::Instance;
    const bool isOverlay = (uiId >= UiId::LoadingUi && uiId <= UiId::ChatFilterPopupUi) || uiId == UiId::DashboardUi;
    return FillsScreen(uiId) ? gui.LoadMainUi(uiId) : isOverlay ? gui.LoadStaticUi(uiId) : gui.ShowPopup(uiId);
}

Ref<UiCtrl> ShowScreen(const std::string& name)
{
    UiCtrl::wantsSamples = true;
    GuiManager::Get().CloseAll();
    const auto uiId = EnumValue<UiId>(name);
    if (uiId && HasClass(*uiId))
        return Open(*uiId);
    const std::string path = LayoutBook::Get().FindPath(name.substr(name.rfind('/') + 1));
    return path.empty() ? nullptr : GuiManager::Get().LoadChildUi({}, name, path);
}

// What comes up by itself on the first visit, such as a help, hides what is to be seen.
static void CloseGreetings(const Ref<UiCtrl>& screen)
{
    const auto popups = GuiManager::Get().GetPopupUis();
    for (const Ref<UiCtrl>& popup : popups)
        if (popup && popup != screen)
            popup->Close();
}

// At three ratios, and with all that the screen can unfold. Pictures of another size than the usual one tell of that size alone.
static std::set<std::string> LayFingersOn(const Ref<UiCtrl>& screen)
{
    constexpr int framesToArrange = 3;
    constexpr std::pair<int, int> sizes[] = {{1560, 720}, {1024, 768}, {1280, 720}};    // the last one is usual, and stays
    const std::pair<int, int> drawn{screen::Width(), screen::Height()};
    ResolutionManager::mayReshape = nullptr;
    std::set<std::string> mistakes;
    const auto check = [&](const Object& part) { mistakes.merge(FindDeadTouches(part)); };
    for (const auto& size : sizes) {
        if (drawn != std::end(sizes)[-1] && drawn != size)
            continue;
        screen::SetSize(size.first, size.second);
        RunFrames(framesToArrange);
        if (screen)
            check(screen->GetObject());
    }
    if (screen)
        OpenFolds(screen->GetObject(), check);
    return mistakes;
}

// Pages and popups that no screen brings by itself.
static constexpr std::string_view loosePages[] = {"ItemBreakPageUi", "ShopPageUi", "ShopPackageBuyPopUpUi"};

void PrintMissingTexts()
{
    for (const std::string& key : I18N::GetMissingKeys())
        std::printf("No text for %s\n", key.c_str());
}

// These screens only make sense in their scene, which opens them by itself.
struct OwnScene {
    UiId screen;
    const char* scene;
};
static constexpr OwnScene screensWithScene[] = {
    {UiId::GuildwarMainUi, "GuildwarScene"}, {UiId::GuildwarSpotCmdUi, "GuildwarScene"}, {UiId::BattleMainUi, "BattleScene"}};

int DrawGallery(const std::string& folder)
{
    std::filesystem::create_directories(folder);
    const LangType language = DeviceConfig::instance().Lang;
    int failures = 0;
    LogService::onLine.Add([&](std::string_view, std::string_view, LogType type) {
        failures += type == LogType::Error || type == LogType::Exception;
    });
    scenes::Load("Demo");
    RunFrames(5);
    int failuresBefore = 0;
    const auto draw = [&](const std::string& name, const Ref<UiCtrl>& screen) {
        CloseGreetings(screen);
        MainframeUtil::SettingDevOption(false);    // the developers' title brings it
        RunFrames(framesAfterGreetings);
        graphics::DrawFrame();
        graphics::DrawFrame();    // with the pictures that other cameras drew for the interface
        screen::SavePicture(folder + "/" + name + ".png");
        std::printf("%s%s\n", name.c_str(), failures > failuresBefore ? ": errors" : "");
        for (const std::string& mistake : LayFingersOn(screen)) {
            std::printf("%s: errors: %s\n", name.c_str(), mistake.c_str());
            failures++;
        }
        failuresBefore = failures;
    };
    const auto show = [&](const std::string& name) {
        const Ref<UiCtrl> screen = ShowScreen(name);
        if (screen)
            screen->SetNeedRefresh();    // pages of other screens leave that to them
        RunFrames(name == "BattleResultMainUi" ? framesOfVictory : framesBeforePicture);
        draw(name, screen);
    };
    for (const UiId screenId : AllScreens())
        if (HasClass(screenId) && std::ranges::find(screensWithScene, screenId, &OwnScene::screen) == std::end(screensWithScene))
            show(EnumName(screenId));
    for (std::string_view page : loosePages)
        show(std::string(page));
    for (const auto& [screenId, scene] : screensWithScene) {
        UiCtrl::wantsSamples = false;
        loop::Shutdown();    // what ran in the scene before
        DeviceConfig::instance().Lang = language;
        scenes::Load(scene);
        RunFrames(framesOfScene);
        UiCtrl::wantsSamples = true;
        const Ref<UiCtrl> screen = GuiManager::Get().FindUi(screenId);
        draw(EnumName(screenId), screen ? screen : Open(screenId));
    }
    PrintMissingTexts();
    return failures;
}
