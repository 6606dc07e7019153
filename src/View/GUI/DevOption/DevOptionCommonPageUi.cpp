/*
 * Fills the columns of a developer menu with check boxes, input boxes, lists and buttons. The
 * page's name selects the method that builds it, and each row carries a callback that writes
 * straight into the developer config or another setting. Some callbacks also call Save, while
 * others change only the value in memory. Two pages go on changing after they are built: lazy
 * ticks rewrite the panel captions, and compare the loaded bundles with the list drawn last to ask
 * for a rebuild when they differ.
 */
#include "View/GUI/DevOption/DevOptionCommonPageUi.h"

#include "Bundle/AssetBundleLoadModule.h"
#include "Engine/Base/Numbers.h"
#include "Framework/Settings/DeveloperConfig.h"
#include "Framework/Text/Format.h"
#include "Framework/Time/TimeSystem.h"
#include "Logic/Option/DevOption.h"
#include "Ports/IContentsLockManager.h"
#include "Ports/ILocalPush.h"
#include "Ports/IPortal.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/DevOption/DevOptionMainUiCtrl.h"
#include "View/GUI/DevOption/FpsHudUiCtrl.h"
#include "View/GUI/Home/HomeBottomUiCtrl.h"
#include "View/GUI/Slots/ItemEntryUiCtrl.h"

#include <algorithm>

COMPONENT(DevOptionCommonPageUi)

static DeveloperConfig& Config() { return DeveloperConfig::Get(); }

void DevOptionCommonPageUi::InitScrollView(UIScrollView& left, UIScrollView& right)
{
    using Page = void (DevOptionCommonPageUi::*)(UIScrollView&, UIScrollView&);
    // The names have to match the pageName that the menu passes in. An unknown name adds no rows.
    static const std::map<std::string, Page> pages = {{"Misc", &DevOptionCommonPageUi::InitMiscPage},
        {"PerfTest", &DevOptionCommonPageUi::InitPerfTestPage}, {"Panels", &DevOptionCommonPageUi::InitPanelsPage},
        {"Bundles", &DevOptionCommonPageUi::InitBundlesPage}, {"Battle", &DevOptionCommonPageUi::InitBattlePage}};
    if (const auto page = pages.find(_uiParam->pageName); page != pages.end())
        (this->*page->second)(left, right);
}

void DevOptionCommonPageUi::OnLazyUpdate(LazyUpdateType type)
{
    if (type == LazyUpdateType::Every1s)
        UpdateBundles();
    else if (type == LazyUpdateType::Every100ms)
        ShowDrawCalls();
}

// Stores a switch at once, and what else it changes.
template<class T> static std::function<void(T)> Saves(T& setting, void (*then)() = nullptr)
{
    // The setting is held by reference, so it has to outlive the menu row: a member of the config
    // will do, a local variable will not. The second step comes last and so already finds the new
    // value stored.
    return [&setting, then](T value) {
        setting = value;
        DeveloperConfig::Save();
        if (then)
            then();
    };
}

// What is no number counts as 0 until it is one.
template<class T> static std::function<void(const std::string&)> SavesNumber(T& setting)
{
    return [&setting](const std::string& text) {
        // The type of the setting picks the parser, so whole numbers and fractions can share this
        // function.
        const auto number = [&] {
            if constexpr (std::is_integral_v<T>)
                return ParseInt(text);
            else
                return ParseDouble(text);
        }();
        // Text that cannot be read sets 0 in memory but is not saved by itself. The stored number
        // stays until the next Save, which any other row may cause.
        setting = T(number.value_or(0));
        if (number)
            DeveloperConfig::Save();
    };
}

// ---- Misc ----

void DevOptionCommonPageUi::AddOverlaySwitches(UIScrollView& column)
{
    using enum FpsHudUiCtrl::Display;
    const std::pair<const char*, FpsHudUiCtrl::Display> displays[] = {
        {"ShowFPS", Fps}, {"ShowServerTime", ServerTime}, {"ShowResolution", Resolution}};
    // The value is copied into the callback, because the binding refers to the local array, which
    // is gone by the time the box is clicked.
    for (const auto& [caption, display] : displays)
        AddMenu_CheckBox(column, caption, FpsHudUiCtrl::IsShown(display),
            [display = display](bool isOn) { FpsHudUiCtrl::Show(display, isOn); });
}

void DevOptionCommonPageUi::AddNetworkFaults(UIScrollView& column)
{
    DeveloperConfig::Network& network = Config().network;
    AddMenu_InputBox(column, "강제 NetError 발생", std::to_string(network.forceNetError), SavesNumber(network.forceNetError));
    // Takes the text as it is, so it needs a callback of its own in place of SavesNumber.
    AddMenu_InputBox(column, "NetError 조건 필터", network.forceNetErrorFilterCmd, [](const std::string& text) {
        Config().network.forceNetErrorFilterCmd = text;
        DeveloperConfig::Save();
    });
    AddMenu_InputBox(column, "네트웍 타임아웃 직접 지정", Format("{0}", network.overrideNetworkTimeout),
        SavesNumber(network.overrideNetworkTimeout));
}

void DevOptionCommonPageUi::InitMiscPage(UIScrollView& left, UIScrollView& right)
{
    // Captures nothing, and so converts to the plain function pointer that Saves takes. Both
    // switches that use it have the locks examined again right after the change.
    constexpr auto lookAtLocks = [] { IContentsLockManager::Get().KnockLockerRoom(); };
    DeveloperConfig::Misc& misc = Config().misc;
    AddOverlaySwitches(left);
    AddMenu_CheckBox(left, "컨텐츠 잠금 해제", misc.contentsUnlock, Saves(misc.contentsUnlock, lookAtLocks));
    AddMenu_CheckBox(left, "던전 재화소모 없음", misc.dungeonFree, Saves(misc.dungeonFree, lookAtLocks));
    AddMenu_CheckBox(left, "튜토리얼 스킵 버튼 켬", misc.tutorialSkipBt, Saves(misc.tutorialSkipBt));
    AddMenu_CheckBox(left, "빠른 Victory 버튼", misc.useFastVictory, Saves(misc.useFastVictory));
    // Asked here to decide whether the row appears, and again in the callback, since the time
    // system may be gone when an entry is picked. An entry that cannot be read counts as normal
    // speed, 1.
    if (TimeSystem::Instance)
        AddMenu_DropList(left, "Time Scale", {"0.1", "0.2", "0.5", "1", "2", "5", "10", "20"},
            Format("{0}", TimeSystem::Get()._globalTimeScale), [](const std::string& text) {
                if (TimeSystem::Instance)
                    TimeSystem::Get()._globalTimeScale = float(ParseDouble(text).value_or(1));
            });
    AddMenu_CheckBox(left, "정복전 개발자모드 켬", misc.gwarDevMode, Saves(misc.gwarDevMode));
    AddNetworkFaults(left);
    AddMenu_InputBox(
        left, "BattleWaitFrameCnt", std::to_string(DevOption::waitFrameCntToStartBattle), [](const std::string& text) {
            // Unlike SavesNumber, this keeps the former count while the text is no number.
            if (const auto count = ParseInt(text))
                DevOption::waitFrameCntToStartBattle = int(*count);
        });
    AddMenu_CheckBox(
        left, "수호신 MP소모없음", Config().dontConsumeGuardianMP, [](bool isOn) { Config().dontConsumeGuardianMP = isOn; });
    // The pairs hold references to the preferences themselves. The callback's reference therefore
    // leads to the lasting preference and not into this local array.
    const std::pair<const char*, PrefBool&> itemSwitches[] = {{"ItemBag Redmark off", ItemEntryUiCtrl::redmarkOff},
        {"ItemBag Dia off", ItemEntryUiCtrl::diaOff}, {"ItemBag ETC off", ItemEntryUiCtrl::etcOff}};
    for (const auto& [caption, preference] : itemSwitches)
        AddMenu_CheckBox(left, caption, preference.GetValue(), [&stored = preference](bool isOn) { stored.SetValue(isOn); });
    AddMenu_CheckBox(
        left, "Show Button Collider", UISmartButton::showBoxCollider, [](bool isOn) { UISmartButton::showBoxCollider = isOn; });
    AddMenu_CheckBox(left, "Tutorial Skippable", misc.tutorialSkipBt, [](bool isOn) { Config().misc.tutorialSkipBt = isOn; });
    AddMenu_OneButton(left, "카페 공지탭 열기 테스트", [] { IPortal::Get().ShowCommunityPage(2); });

    static const std::vector<std::string> serverRegions = {"강제안함", "SEA", "US", "EU", "CN", "KR"};
    // A number outside the list would index past its end: -1 becomes 0 and 9 becomes 5.
    const auto region = size_t(std::clamp(misc.forceRegion, 0, int(serverRegions.size()) - 1));
    AddMenu_DropList(right, "강제 서버 리전", serverRegions, serverRegions[region], [](const std::string& text) {
        // The setting is the place in the list, so US gives 2. Reordering the names would change
        // what an existing number means.
        Config().misc.forceRegion = int(std::ranges::find(serverRegions, text) - serverRegions.begin());
    });
    AddMenu_CheckBox(
        right, "언어교체시 타이틀씬으로 이동안함", misc.dontMoveTitleOnChangeLang, Saves(misc.dontMoveTitleOnChangeLang));
    AddMenu_CheckBox(right, "왕국재가입 쿨타임 체크안함(클라)", misc.dontCheckGuildJoinCool, Saves(misc.dontCheckGuildJoinCool));
    constexpr int pushDelay = 10;
    AddMenu_OneButton(right, "LocalPush After 10 sec", [] {
        ILocalPush::Get().RegisterLocalPush(
            "LocalPushTest10", "This is Local Notification Test. 10sec.", LocalPushId::Test, pushDelay);
    });
    AddMenu_OneButton(right, "LocalPush Unregister", [] { ILocalPush::Get().UnregisterLocalPush(LocalPushId::Test); });
    AddMenu_OneButton(right, "OpenShop", [] { HomeBottomUiCtrl::HandleShopMenu(); });
    AddMenu_OneButton(right, "Unload bundles", [] {
        if (AssetBundleLoadModule::Instance)
            AssetBundleLoadModule::Get().UnLoadAllBundles();
    });
}

// ---- Panels ----

void DevOptionCommonPageUi::InitPanelsPage(UIScrollView& left, UIScrollView&)
{
    // The rows of an earlier build are forgotten. Otherwise RefreshPanels would take their panels
    // for known and give them no row in the new page.
    _allPanels.clear();
    // Kept for ShowDrawCalls, which runs from a lazy tick and is given no column.
    _panelsColumn = left;
    AddMenu_OneButton(left, "Refresh Panels", [this, &left] { RefreshPanels(left); });
}

void DevOptionCommonPageUi::RefreshPanels(UIScrollView& column)
{
    const Ref<UiCtrl> screen = GuiManager::Get().FindUi(UiId::DevOptionMainUi);
    const Object* const own = screen ? &screen->GetObject() : nullptr;
    const auto isOwn = [&](const Object* object) {
        // Climbs from the panel to its parents until it meets the menu's own object or runs out of
        // them.
        while (object && object != own)
            object = object->GetParent();
        // Without a menu both pointers would be null at the end of the climb and compare equal, so
        // the first test keeps every panel from counting as its own.
        return own && object == own;
    };
    for (const Ref<UIPanel>& panel : world::All<UIPanel>(true)) {
        // Refreshing only adds. Panels that already have a row keep it, along with their number.
        // The menu's own panels are left out, so no box here can switch off the menu itself.
        const bool isKnown = std::ranges::any_of(_allPanels, [&](const auto& entry) { return entry.first == panel; });
        if (!panel || isKnown || panel->GetObject().name == "UI Root" || isOwn(&panel->GetObject()))
            continue;
        // The caption starts empty and is written by the next ShowDrawCalls. The callback tests
        // the panel again, because it may be destroyed while its row remains.
        DevOptionMenuEntryUi_CheckBox& entry = AddMenu_CheckBox(column, "", panel->GetObject().IsActive(), [panel](bool isOn) {
            if (panel)
                panel->SetActive(isOn);
        });
        entry.GrowWithCaption();
        _allPanels.emplace_back(panel, entry);
    }
    column.MarkBoundsStale();
}

void DevOptionCommonPageUi::ShowDrawCalls()
{
    bool isGrown = false;
    for (size_t i = 0; i < _allPanels.size(); i++) {
        const auto& [panel, entry] = _allPanels[i];
        // A destroyed panel is passed over but keeps its place, so the numbers of the others do
        // not shift.
        if (!panel || !entry)
            continue;
        const auto& drawCalls = panel->GetDrawCalls();
        std::string text = Format("({0}) {1} dc:{2}\n", i, panel->GetObject().name, drawCalls.size());
        // Adds one group for each draw call: widgets, half the vertices, version. With four
        // vertices to a quad, that half is the number of triangles, so 400 vertices show as 200.
        for (size_t call = 0; call < drawCalls.size(); call++)
            text += Format(
                "({0},{1},{2}) ", panel->GetWidgetCount(call), drawCalls[call]->vertices.size() / 2, drawCalls[call]->version);
        entry->GetCaption().SetText(text);
        // This operator always evaluates its right side. With a short-circuiting "or", the rows
        // after the first grown one would not be fitted.
        isGrown |= entry->FitCaption();
    }
    // Stacked once after the loop, however many rows have grown, and not at all when none has. The
    // column is set by then, as rows exist only after InitPanelsPage.
    if (isGrown)
        Stack(*_panelsColumn);
}

// ---- Bundles ----

void DevOptionCommonPageUi::InitBundlesPage(UIScrollView& left, UIScrollView&)
{
    constexpr float lineHeight = 25;
    // Draws the list that UpdateBundles collected and does not ask the loader, so the page is
    // empty until the first tick has found something.
    for (const std::string& bundle : _prevBundleList)
        AddMenu_Label(left, bundle, lineHeight);
}

void DevOptionCommonPageUi::UpdateBundles()
{
    const auto* const screen = dynamic_cast<DevOptionMainUiCtrl*>(GetOwnerTabBaseUi().Get());
    // The list is collected only while this page is the one open in the menu and the loader
    // exists.
    if (_uiParam->pageName != "Bundles" || !screen || screen->GetTabName() != "Bundles" || !AssetBundleLoadModule::Instance)
        return;
    std::vector<std::string> list;
    for (const auto& [bundle, parent] : AssetBundleLoadModule::Get().ListLoadedBundles())
        list.push_back(parent.empty() ? bundle : bundle + " [ffffff]" + parent);
    // An unchanged list ends here, or the page would be rebuilt every second.
    if (list == _prevBundleList)
        return;
    // Stored before the refresh is requested, because the rebuilt page reads its rows from this
    // member.
    _prevBundleList = std::move(list);
    SetNeedRefresh();
}

// ---- Battle ----

void DevOptionCommonPageUi::InitBattlePage(UIScrollView& left, UIScrollView&)
{
    DeveloperConfig& config = Config();
    // Needs its own callback, since Saves takes a function without captures and this one calls a
    // method of the page. The rebuild makes the rows below appear or vanish with the switch.
    AddMenu_CheckBox(left, "Enable Cheat", config.battleCheat, [this](bool isOn) {
        Config().battleCheat = isOn;
        DeveloperConfig::Save();
        SetNeedRefresh();
    });
    // With cheats off the page ends after this one box. The settings below keep their values, they
    // are only out of reach.
    if (!config.battleCheat)
        return;
    constexpr float space = 5;
    AddMenu_CheckBox(left, "아군 무적", config.allyImmortal, Saves(config.allyImmortal));
    AddMenu_CheckBox(left, "적군 무적", config.enemyImmortal, Saves(config.enemyImmortal));
    AddMenu_Space(left, space);
    AddMenu_InputBox(left, "아군 공격력 배수", Format("{0}", config.allyAtkMul), SavesNumber(config.allyAtkMul));
    AddMenu_InputBox(left, "적군 공격력 배수", Format("{0}", config.enemyAtkMul), SavesNumber(config.enemyAtkMul));
}
