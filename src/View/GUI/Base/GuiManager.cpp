/*
 * Opens, stacks and closes screens. The ways of opening lead to LoadUi, which finds the layout,
 * makes room, takes a parked screen or builds one, enters it as main screen or popup and then runs
 * Init. CloseUi goes the other way: it takes the screen out of the lists, parks or destroys it,
 * brings back what was hidden and then hands the result to the opener. Main screen, popups, hidden
 * screens and parked ones are kept apart, and the steps in both methods depend on their order.
 */
#include "View/GUI/Base/GuiManager.h"

#include "Engine/Base/AtStart.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/TemplateReader.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIScrollView.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Math/CRC32.h"
#include "Framework/Session/ContentReset.h"
#include "Framework/Session/MainFrameFacility.h"
#include "Framework/Session/QvApplication.h"
#include "Framework/Settings/ViewSettings.h"
#include "Logic/LogicEvents.h"
#include "Ports/IDashboard.h"
#include "Ports/IMainFrame.h"
#include "Ports/ISceneLoadingManager.h"
#include "View/GUI/Base/GuildwarStartPopup.h"
#include "View/GUI/Base/PopupDepth.h"
#include "View/GUI/Base/ResolutionManager.h"
#include "View/GUI/Base/UiLoader.h"
#include "View/GUI/Base/UiPrefabPath.h"
#include "View/GUI/Base/WithoutPopping.h"
#include "View/GUI/Controls/UISmartButton.h"
#include "View/Util/GameViewUtil.h"

#include <algorithm>
#include <ranges>
#include <utility>

COMPONENT(GuiManager)

AT_START([] {
    layoutHooks.depths = EnumInfoOf<GuiLayer>();
    // Screens that are added as children by other code get their Init here. The test for None is
    // the same as in LoadUi, so a screen isn't set up twice.
    QvUtil::onChildAdded.Add([](Object& child) {
        if (const Ref<UiCtrl> ui = child.Get<UiCtrl>(); ui && ui->GetUiState() == UiState::None)
            ui->Init();
    });
})

static bool IsEnding() { return loop::IsQuitting() || IMainFrame::isResetContentGoing; }

// Objects that are there already are kept, along with what hangs below them.
static Ref<Object> FindOrAddChild(Object& parent, std::string_view name)
{
    const Ref<Object> found = parent.FindChild(name);
    return found ? found : world::Create(name, &parent);
}

void GuiManager::OnCreated()
{
    QvDebug::Assert(!Instance, "There is a screen manager already.");
    Instance = this;
    // FindUi, FindSlot and CloseAll all rely on this root, so it has to exist before the first
    // screen opens.
    UiCtrl::rootUiCtrl = GetObject().GetOrAdd<UiCtrl>();
    _uiSlot = FindOrAddChild(GetObject(), "UiSlot");
    _sfxSlot = FindOrAddChild(GetObject(), "UiSfxSlot");
    _systemUiSlot = FindOrAddChild(GetObject(), "SystemUiSlot");
    FindOrAddChild(GetObject(), "DisabledUisRoot")->SetActive(false);
    _userInputLock.MakePanel(GetObject());
    LogicEvents::onLanguageChanged.Add<&GuiManager::OnLanguageChanged>(this);
    layouts::onChanged.Add<&GuiManager::Reopen>(this);
    ContentReset::parts[ContentReset::Screens].Add<&GuiManager::CloseAll>(this);
    ConnectPorts();
    // A popup or an open chat forbids reshaping. A main screen that doesn't belong to the scene
    // forbids it only while others are hidden below it.
    ResolutionManager::mayReshape = [this] {    // the scenes' own screens follow by their anchors
        const bool isOfScene = !_currMainUi || _currMainUi->IsSceneMainUi() || _hiddenUis.IsEmpty();
        return isOfScene && _currPopupUis.empty() && !FindUi(UiId::ChatMainUi);
    };
    // Comes last, so whoever reacts to it finds slots and ports in place.
    MainFrameLink::onFacilityCreated(MainFrameFacilityFlags::GuiMgr);
}

void GuiManager::OnFirstFrame()
{
    // The list is shared by all scroll views and outlives this manager; without clearing, a second
    // manager would append the same factors again.
    UIScrollView::commonFactors.clear();
    for (const auto& [wheel, momentum, damping] : ViewSettings::Get().commonScrollViewFactors)
        UIScrollView::commonFactors.push_back({wheel, momentum, damping});
}

// Whoever writes a layout sees what he has changed within a second, a changed effect at its next use.
void GuiManager::OnFrame()
{
    // In live mode this returns before the clock is even advanced.
    if (QvApplication::IsLiveMode() || !(_reloadClock.Advance(clocks.unscaled) & LazyClock::S1))
        return;
    layouts::ReloadChanged();
    templates::ReloadChanged();
}

void GuiManager::Reopen()
{
    // Popping is held off, else closing the main screen could bring back hidden ones in the middle
    // of this.
    const WithoutPopping guard(_uiPopEanbled);
    // A copy, because CloseUi and ShowPopup both change the list.
    const std::vector<Ref<UiCtrl>> popups = _currPopupUis;
    if (const Ref<UiCtrl> main = _currMainUi) {
        // It must be closed first: LoadMainUi would otherwise just return the screen that is open.
        // The local reference still provides id and param.
        CloseUi(main);
        if (const Ref<UiCtrl> again = LoadMainUi(main->uiId, main->GetUiParam()))
            again->_sceneIdForMainUi = main->_sceneIdForMainUi;
    }
    // Going from the bottom up keeps the order: [A, B] becomes [B, A] after the first round and
    // [A, B] again after the second.
    for (const Ref<UiCtrl>& popup : popups) {
        CloseUi(popup);
        ShowPopup(popup->uiId, popup->GetUiParam());
    }
}

// Tests may have filled them with their own before.
void GuiManager::ConnectPorts()
{
    if (!ISceneScreens::IsFilled())
        ISceneScreens::Fill(&_sceneScreens);
    if (!INetScreens::IsFilled())
        INetScreens::Fill(&_netScreens);
    if (!IScreens::IsFilled())
        IScreens::Fill(&_screens);
}

// Only ports that still point to this manager's own members are emptied, since those members go
// with it. Whatever others have filled in stays.
void GuiManager::OnDestroyed()
{
    if (&ISceneScreens::Get() == &_sceneScreens)
        ISceneScreens::Fill(nullptr);
    if (&IScreens::Get() == &_screens)
        IScreens::Fill(nullptr);
    if (&INetScreens::Get() == &_netScreens)
        INetScreens::Fill(nullptr);
    // The function captured this manager and must not outlive it.
    ResolutionManager::mayReshape = nullptr;
    Instance = nullptr;
}

// The bar at the top carries translated texts.
void GuiManager::OnLanguageChanged() { RestoreDashboard(); }

// The uppermost of those who want the bar in their way gets it: popups such as the mailbox do, too.
void GuiManager::RestoreDashboard()
{
    const auto wantsBar = [](const Ref<UiCtrl>& ui) { return ui && ui->_state.isDashboardModified; };
    // With popups [A, B, C] of which A and B want the bar, B gets it. The main screen is asked
    // only if no popup wants it, and then whatever its own flag says.
    const auto popups = _currPopupUis | std::views::reverse;
    const auto popup = std::ranges::find_if(popups, wantsBar);
    if (popup != popups.end())
        (*popup)->DoModifyDashboard();
    else if (_currMainUi)
        _currMainUi->DoModifyDashboard();
}

// ---- Opening ----

Ref<UiCtrl> GuiManager::LoadMainUi(UiId uiId, UiParamPtr param, UiPush push)
{
    const Ref<UiCtrl> ui = LoadUi({uiId, UiCtrlType::Main, std::move(param), push});
    GuildwarStartPopup::TryShow(uiId);
    return ui;
}

Ref<UiCtrl> GuiManager::ShowPopup(UiId uiId, UiParamPtr param, UiPush push)
{
    return LoadUi({uiId, UiCtrlType::Popup, std::move(param), push});
}

Ref<UiCtrl> GuiManager::ShowPopup(Ref<UiCtrl> parentUi, UiId uiId, UiParamPtr param, UiPush push)
{
    return LoadUi({uiId, UiCtrlType::Popup, std::move(param), push, parentUi});
}

Ref<UiCtrl> GuiManager::LoadStaticUi(UiId uiId, UiParamPtr param) { return LoadUi({uiId, UiCtrlType::Child, std::move(param)}); }

Ref<UiCtrl> GuiManager::LoadChildUi(Ref<UiCtrl> parentUi, UiId uiId, UiParamPtr param)
{
    return LoadUi({uiId, UiCtrlType::Child, std::move(param), UiPush::None, parentUi});
}

Ref<UiCtrl> GuiManager::LoadChildUi(Ref<UiCtrl> parentUi, std::string_view uiName, std::string_view assetPath, UiParamPtr param)
{
    return LoadUi({MakeInstantUiId(uiName), UiCtrlType::Child, std::move(param), UiPush::None, parentUi, assetPath});
}

Ref<UiCtrl> GuiManager::LoadSystemUi(UiId uiId)
{
    return LoadUi({uiId, UiCtrlType::Child, {}, UiPush::None, {}, {}, _systemUiSlot});
}

// The same name gives the same id each time, so a child can be looked up again by its name.
UiId GuiManager::MakeInstantUiId(std::string_view uiName) { return UiId(CRC32::GetHash(uiName)); }

Ref<UiCtrl> GuiManager::LoadUi(const Opening& opening)
{
    const auto& [uiId, type, param, push, parentUi, assetPath, slot] = opening;
    // The open screen is returned unchanged: a new param or push has no effect.
    if (type == UiCtrlType::Main && _currMainUi && uiId == _currMainUi->uiId)
        return _currMainUi;
    if (loop::IsQuitting()) {
        QvDebug::Log("Cannot load UI while application quiting.");
        return {};
    }
    QvDebug::Log(LogCat::DebugUI, "Load UI: " + EnumName(uiId));
    // Looks for the layout before anything is closed for it.
    const std::string path = assetPath.empty() ? ResourcesPath::GetUiPrefabPath(uiId) : std::string(assetPath);
    // Parts of another screen, and system screens, skip the message to the player; for them
    // FindLayout alone decides.
    const bool isPart = type == UiCtrlType::Child && (parentUi || slot);
    if (!isPart && !layouts::Load(path)) {
        QvDebug::Log("This build does not have " + path);
        GameViewUtil::ShowMsg_NotImplemented();
        return {};
    }
    const Ref<Object> layout = UiLoader::FindLayout(path);
    if (!layout)
        return {};
    // From here on other screens may be hidden or closed, so everything that can fail for want of
    // a layout stands above.
    if (type == UiCtrlType::Main)
        MakeRoomForMainUi(uiId, push);
    else
        PushUi(push);
    Ref<UiCtrl> ui = TakeFromCache(opening);
    if (!ui)
        ui = Instantiate(opening, *layout);
    // A reused screen gets a new number too, and its type and push are those of this opening.
    // CloseUi reads them later to decide whether to pop.
    ui->_state.instId = _nextInstId++;
    ui->_state.type = type;
    ui->_state.push = push;
    ui->SetUiParam(param);
    if (type == UiCtrlType::Main) {
        _currMainUi = ui;
    } else if (type == UiCtrlType::Popup) {
        // Raised before it joins the list, so the list passed on holds only the other popups.
        RaisePopup(*ui, parentUi.Get(), _currPopupUis);
        _currPopupUis.push_back(ui);
        // The button under the finger now lies below the popup and is let go.
        if (UISmartButton::pressingButton)
            UISmartButton::pressingButton->ForceUnpress();
        if (uiId != UiId::InstantErrorUi && uiId != UiId::InstantErrorUi2)    // those say something and go
            UICamera::Select(nullptr);                                        // keys are for what stands above
    }
    // By now the screen has its param and stands in the lists, so code that runs in Init can
    // already find it or close it.
    if (ui->GetUiState() == UiState::None)
        ui->Init();
    onUiLoaded(type, uiId);
    return ui;
}

void GuiManager::MakeRoomForMainUi(UiId uiId, UiPush push)
{
    RemoveStackByMainUiId(uiId);    // a main screen exists only once
    // The push comes before the close, so the current main screen can be hidden instead of closed.
    // Popping is forbidden because the new screen is about to take the place.
    PushUi(push);
    CloseUi(_currMainUi, {}, false);
    using enum UiId;
    static constexpr UiId withoutDashboard[] = {
        LiveTitleSceneMainUi, OrvantaCIMainUi, DuskMoorCIMainUi, DevTitleSceneMainUi, FilePatchPopupUi};
    // These screens don't cause the bar to be made; a bar that exists already is left alone.
    if (std::ranges::find(withoutDashboard, uiId) == std::end(withoutDashboard))
        ValidateDashboard();
}

void GuiManager::SetAsMainUi(Ref<UiCtrl> ui)
{
    // Only the reference changes hands: the former main screen is neither closed nor hidden here.
    _currMainUi = ui;
    ValidateDashboard();
}

void GuiManager::ValidateDashboard()
{
    // A build without that class simply has no bar.
    if (IDashboard::Get().Exists() || !FindComponentType("DashboardUi"))
        return;
    // It loads as a child, so LoadUi doesn't come back here through MakeRoomForMainUi.
    LoadStaticUi(UiId::DashboardUi);
    if (_currMainUi)
        _currMainUi->DoModifyDashboard();
}

Ref<Object> GuiManager::FindSlot(const Opening& opening)
{
    // A parent takes precedence over a slot. The root counts as no parent, so its children go to
    // the common slot.
    if (opening.parentUi && opening.parentUi != UiCtrl::rootUiCtrl)
        return FindOrAddChild(opening.parentUi->GetObject(), "__children");
    return opening.slot ? opening.slot : _uiSlot;
}

// Init is left to LoadUi, which first sets the param and enters the screen in the lists.
Ref<UiCtrl> GuiManager::Instantiate(const Opening& opening, const Object& layout)
{
    const Ref<UiCtrl> ui = UiLoader::Make(layout, *FindSlot(opening));
    ui->uiId = opening.uiId;
    ui->UpdateAllAnchors();
    return ui;
}

Ref<UiCtrl> GuiManager::TakeFromCache(const Opening& opening)
{
    const auto found = _cachedUis.find(opening.uiId);
    if (found == _cachedUis.end())
        return {};
    const Ref<UiCtrl> ui = found->second;
    // Taken out at once, so one parked screen isn't handed out twice. An entry whose screen is
    // gone counts as not found.
    _cachedUis.erase(found);
    if (!ui)
        return {};
    QvDebug::Log("[UI CACHE] UI Reused: " + EnumName(opening.uiId));
    const Ref<Object>& object = ui->GetMadeObject();
    // The new opener may have another parent than the last one.
    if (const Ref<Object> slot = FindSlot(opening); object->GetParent() != slot.Get())
        object->SetParent(slot.Get(), false);
    object->SetActive(true);
    return ui;
}

// ---- Closing ----

void GuiManager::CloseUi(Ref<UiCtrl> ui, UiResultPtr result, bool allowPop)
{
    // A second request to close the same screen, perhaps from its own cleanup, ends here.
    if (!ui || ui->GetUiState() == UiState::WillDestroy)
        return;
    // These are read before Forget: once the screen is out of the lists, isHidden would be true
    // for any screen.
    const bool wasMain = ui->_state.type == UiCtrlType::Main, hadDashboard = ui->_state.isDashboardModified;
    const bool hidOthers = wasMain || (ui->_state.type == UiCtrlType::Popup && ui->_state.push != UiPush::None);
    const bool isHidden = ui != _currMainUi && !std::ranges::count(_currPopupUis, ui);    // others have come above it
    // Only a visible screen that hid others brings them back. A popup opened with UiPush::None
    // closes without touching the stack.
    const bool mayPop = allowPop && _uiPopEanbled && hidOthers && !isHidden;
    const UiId uiId = ui->uiId;
    Forget(ui);
    ui->OnWillDestroy();
    ui->LeaveParent();
    // Taken out of the state, so a parked screen doesn't call its former opener when it is used
    // and closed again.
    const auto resultCb = std::exchange(ui->_state.resultCb, nullptr);
    const UiResultPtr ownKind = ui->MakeResult();
    if (!result) {
        result = ui->uiResult();    // what it holds by now
        // A screen closed without a choice answers as if cancelled. A result passed in by the
        // caller is left as it is.
        if (result->btId.empty())
            result->btId = ButtonId::Cancel;
    }
    Remove(*ui);
    // Checked only if somebody waits for the result, and after Remove, so a wrong type doesn't
    // leave the screen standing.
    Require(!resultCb || result.GetType() == ownKind.GetType(), "ResultType must be '{0}' not '{1}'.", ownKind.GetTypeName(),
        result.GetTypeName());
    // At the end of the application or during a reset nothing is popped and nobody is told.
    if (IsEnding())
        return;
    // The flag is read again because OnWillDestroy may have run code that switched popping off.
    const bool pops = mayPop && _uiPopEanbled && HasStackedUi();
    // If the pop is handled by PopSceneBelow, the opener's callback is not called; only the
    // closing is told.
    if (pops && PopSceneBelow())
        return TellClosed(uiId);
    if (pops)
        PopUi();
    else if (hadDashboard)
        RestoreDashboard();
    result->uiCtrl = ui;
    // The screens below are back by now, so the callback can open something above them. The guard
    // lets the closing be told even if the callback fails.
    if (resultCb)
        loop::Guard("result of a screen", [&] { resultCb(result); });
    TellClosed(uiId);
    if (wasMain && _currMainUi)
        GuildwarStartPopup::TryShow(_currMainUi->uiId);
}

// Removes the screen from wherever the manager keeps it: main screen, popups or hidden screens.
void GuiManager::Forget(const Ref<UiCtrl>& ui)
{
    if (ui == _currMainUi)
        _currMainUi = nullptr;
    else if (!std::erase(_currPopupUis, ui))
        _hiddenUis.Forget(ui);
}

// Parks the screen, or destroys exactly what was made for it.
void GuiManager::Remove(UiCtrl& ui)
{
    const Ref<Object> object = ui._state.madeObject ? ui._state.madeObject : Ref<Object>(ui.GetObject());
    object->SetActive(false);
    const auto parked = _cachedUis.find(ui.uiId);
    // One screen is parked for each id; a second one with the same id is destroyed, as is one
    // without a valid id.
    const bool isParkedAlready = parked != _cachedUis.end() && parked->second;
    if (!ui._useCache || ui.uiId == UiId::Invalid || isParkedAlready)
        return world::Destroy(object);
    ui.Cache();
    _cachedUis[ui.uiId] = ui;
    QvDebug::Log("[UI CACHE] UI Has Cached: " + EnumName(ui.uiId));
}

// The last one first. A screen that fails to close doesn't keep the others open.
void GuiManager::CloseBackwards(const std::vector<Ref<UiCtrl>>& uis)
{
    // Runs over a copy, since each CloseUi may change the list that was passed in.
    for (const Ref<UiCtrl>& ui : std::vector(uis) | std::views::reverse)
        loop::Guard("closing screens", [&] { CloseUi(ui); });
}

void GuiManager::TellClosed(UiId uiId)
{
    if (uiId == UiId::Invalid)
        return;
    // While going back through the stack the ids are collected, so listeners don't react to
    // screens that close on the way.
    if (_isGoingStackBack)
        _closedUisWhileStackBack.push_back(uiId);
    else
        onUiClosed(uiId);
}

void GuiManager::CloseAll()
{
    // Otherwise each closed main screen could bring back the hidden ones that are to go as well.
    _uiPopEanbled = false;
    for (const auto& [uiId, ui] : std::exchange(_cachedUis, {}))
        if (ui)
            world::Destroy(ui->_state.madeObject);
    // The root's children go first, the last one before the others; the search below then catches
    // screens that stand elsewhere in the tree.
    CloseBackwards(UiCtrl::rootUiCtrl->GetChildUis());
    for (const Ref<UiCtrl>& ui : GetObject().FindAllDown<UiCtrl>(true))
        if (ui != UiCtrl::rootUiCtrl)
            CloseUi(ui);
    _hiddenUis.Clear();
    EndStackBack({});    // if one was under way
}

// ---- Finding ----

Ref<UiCtrl> GuiManager::FindCurrPopupUi(UiId uiId) const
{
    const auto found = std::ranges::find_if(_currPopupUis, [&](const Ref<UiCtrl>& ui) { return ui && ui->uiId == uiId; });
    return found != _currPopupUis.end() ? *found : nullptr;
}

Ref<UiCtrl> GuiManager::FindCurrPopupUi(std::string_view uiIdString) const
{
    // A name that isn't in the enum gives null, not an error.
    const auto uiId = EnumValue<UiId>(uiIdString);
    return uiId ? FindCurrPopupUi(*uiId) : nullptr;
}

static Ref<UiCtrl> FindInOrBelow(const Ref<UiCtrl>& ui, UiId uiId)
{
    if (!ui)
        return {};
    return ui->uiId == uiId ? ui : ui->FindChildUi(uiId);
}

Ref<UiCtrl> GuiManager::FindUi(UiId uiId) const
{
    // What shows comes before what is hidden: popups, the main screen with its children, the
    // root's children, and only then the stack.
    if (const Ref<UiCtrl> found = FindCurrPopupUi(uiId))
        return found;
    if (const Ref<UiCtrl> found = FindInOrBelow(_currMainUi, uiId))
        return found;
    if (const Ref<UiCtrl> found = UiCtrl::rootUiCtrl->FindChildUi(uiId))
        return found;
    return _hiddenUis.Find(uiId);
}

// What tutorials look for.

static bool IsOverlooked(const Ref<UiCtrl>& popup)
{
    using enum UiId;
    // Boxes and tooltips that may lie above the real target don't block the search.
    static constexpr UiId overlooked[] = {SystemMsgBoxUi, ExceptionMsgBoxUi, InstantErrorUi, InstantErrorUi2, SkillTooltipUi};
    return !popup || std::ranges::find(overlooked, popup->uiId) != std::end(overlooked);
}

bool GuiManager::FindButtonForTutorial(ButtonFindParam& param)
{
    if (IDashboard::Get().FindButtonForTutorial(param))
        return true;
    // The uppermost popup that counts answers alone, even with no. With [A, SkillTooltipUi] the
    // tooltip is passed over and A decides; the main screen is asked only if no popup counts.
    for (const Ref<UiCtrl>& popup : _currPopupUis | std::views::reverse)
        if (!IsOverlooked(popup))
            return popup->FindButtonForTutorial(param);
    return _currMainUi && _currMainUi->FindButtonForTutorial(param);
}
