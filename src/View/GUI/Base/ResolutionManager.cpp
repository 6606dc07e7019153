/*
 * Watches the screen's size before each interface update and turns it into two things: a design
 * size for the UIRoot and a rect for the cameras. OnUpdate compares what GetWanted gives with what
 * DoUpdate last recorded in _applied, and calls DoUpdate when they differ or when a postponed
 * reshape may go ahead. DoUpdate chooses the ratio, sets the design size, works out the cut from
 * it, and then moves the anchors, in that order. The camera rect is written anew in each update.
 * The developers' choices live in the preferences, except _forcedForThisRun, which outranks them
 * and is lost at exit.
 */
#include "View/GUI/Base/ResolutionManager.h"

#include "Engine/Data/Preferences.h"
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/Layout/Layouts.h"
#include "Engine/Ui/UIRoot.h"
#include "Engine/Ui/UIViewport.h"
#include "Framework/Log/ExceptionUtil.h"
#include "Framework/Log/QvDebug.h"
#include "Framework/Session/MainFrameFacility.h"
#include "View/Camera/CameraResolutionAnchor.h"
#include "View/Camera/CameraUtil.h"
#include "View/GUI/Base/ResolutionAnchor.h"

#include <algorithm>
#include <climits>

COMPONENT(ResolutionManager)

static const std::vector<ResolutionDef>& Resolutions() { return ResolutionSettings::Get().resolutions; }

// ---- Life ----

void ResolutionManager::OnCreated()
{
    // Instance is set in OnEnabled, not here, so this only catches a second manager while another
    // one is enabled.
    Require(!Instance, "{0}: Instance alreay exists.", GetTypeName());
    UIRoot::onBeforeUpdate.Add<&ResolutionManager::OnUpdate>(this);
    // An empty answer means that there is no ratio to follow: the manager is switched off, or its
    // type is None.
    CameraResolutionAnchor::getCurrentRatio = []() -> std::optional<ScreenRatioType> {
        if (!Instance || Instance->GetOpType() == ResolutionOpType::None)
            return {};
        return Instance->_currRatioType;
    };
    MainFrameLink::onFacilityCreated(MainFrameFacilityFlags::ResolutionMgr);
}

void ResolutionManager::OnEnabled()
{
    // The first one enabled stays in charge; a later one leaves Instance alone, and OnDisabled
    // clears it only for its owner.
    if (Instance && Instance.Get() != this)
        return;
    Instance = this;
    // Taken at once, without the two frames that WatchScreenSize waits for, so that DoUpdate
    // starts from the real size.
    _currScreenWidth = screen::Width();
    _currScreenHeight = screen::Height();
    DoUpdate();
}

void ResolutionManager::OnDisabled()
{
    if (Instance.Get() == this)
        Instance = nullptr;
}

// A turning phone shows one frame of another size: only the second one counts.
void ResolutionManager::WatchScreenSize()
{
    const bool isOther = screen::Width() != _currScreenWidth || screen::Height() != _currScreenHeight;
    if (isOther)
        QvDebug::Log(Format("[ResolutionManager] Resolution will be changed from [{0},{1}] to [{2},{3}].", _currScreenWidth,
            _currScreenHeight, screen::Width(), screen::Height()));
    // From 1280x720, a frame of 720x720 only sets _isSizeChanging; if the next is 720x1280, that
    // size is taken and the flag falls. The two need not be equal, only both differ from the
    // current size. A frame back at 1280x720 clears the flag and nothing changes.
    if (isOther && _isSizeChanging) {
        _prevScreenWidth = _currScreenWidth;
        _prevScreenHeight = _currScreenHeight;
        _currScreenWidth = screen::Width();
        _currScreenHeight = screen::Height();
    }
    _isSizeChanging = isOther && !_isSizeChanging;
}

// With no callback set, reshaping is allowed.
static bool MayReshape() { return !ResolutionManager::mayReshape || ResolutionManager::mayReshape(); }

void ResolutionManager::OnUpdate()
{
    // A size of zero must not get into _currScreenWidth and _currScreenHeight, since
    // ModifyCameraViewport divides by them.
    if (!IsActiveAndEnabled() || screen::Width() <= 0 || screen::Height() <= 0)
        return;
    WatchScreenSize();
    if (GetWanted() != _applied || (_isReshapeDue && MayReshape()))
        DoUpdate();
    UpdateCameraRects();
}

// ---- The shape ----

ScreenRatioType ResolutionManager::DetermineScreenRatio(bool& exactMatch, int screenWidth, int screenHeight)
{
    exactMatch = false;
    // Ratios are compared as whole thousandths: 1366x768 gives 1778 and a 1280x720 entry 1777, a
    // difference of 1. A height of 0 counts as ratio 0. Without an enabled entry the result is
    // SR_16_9, not exact.
    const int64_t wanted = screenHeight ? int64_t(screenWidth) * 1000 / screenHeight : 0;
    int64_t bestDifference = INT_MAX;
    ScreenRatioType best = ScreenRatioType::SR_16_9;
    for (const ResolutionDef& def : Resolutions()) {
        if (!def.enabled)
            continue;
        const int64_t difference = std::abs(wanted - int64_t(def.width) * 1000 / def.height);
        // On a tie the earlier entry in the settings wins.
        if (difference >= bestDifference)
            continue;
        bestDifference = difference;
        best = def.ratioType;
        // Multiplied crosswise, because the thousandths are cut off and can't prove equality: 1366
        // * 720 = 983520 against 768 * 1280 = 983040, so that screen is close to 16:9 but not
        // exact.
        exactMatch = int64_t(screenWidth) * def.height == int64_t(screenHeight) * def.width;
        if (exactMatch)
            return best;
    }
    return best;
}

// While MayReshape says no, the old ratio stays and the result is false, so DoUpdate cuts bars for
// the old shape. _isReshapeDue then makes OnUpdate try again once reshaping is allowed.
bool ResolutionManager::TakeClosestRatio()
{
    bool isExact = false;
    const ScreenRatioType closest = DetermineScreenRatio(isExact, _currScreenWidth, _currScreenHeight);
    _isReshapeDue = closest != _currRatioType && !MayReshape();
    if (!_isReshapeDue)
        _currRatioType = closest;
    return isExact && !_isReshapeDue;
}

void ResolutionManager::DoUpdate()
{
    QvDebug::Log("[ResolutionManager] DoUpdate()");
    // Recorded ahead of the early returns; otherwise OnUpdate would find a difference and come
    // back here in each update.
    _applied = GetWanted();
    if (GetOpType() == ResolutionOpType::None) {
        _needViewportCut = false;
        return;
    }
    bool isExact = false;
    const int forcedRatio = _forcedForThisRun.value_or(forceRatioType());
    if (GetOpType() == ResolutionOpType::FixTo_16_9)
        _currRatioType = ScreenRatioType::SR_16_9;
    else if (forcedRatio >= 0)
        _currRatioType = ScreenRatioType(forcedRatio);
    else
        isExact = TakeClosestRatio();
    // A fixed or forced ratio leaves isExact false even if the screen has that very shape. The cut
    // then comes out as the whole screen: 1920x1080 with a 1280x720 design uses 1920 * 720 / 1280
    // = 1080 rows.
    _needViewportCut = !isExact;
    if (!UIRoot::First())
        return;
    // Goes before the cut, which reads the design size back from the root.
    ApplyDesignSize();
    ModifyCameraViewport();
    // Works on a copy, since moving an anchor may enable or disable others and so change the list.
    // One may also be gone by the second loop, hence its check.
    const std::vector<Ref<ResolutionAnchor>> anchors = ResolutionAnchor::list;
    for (const Ref<ResolutionAnchor>& anchor : anchors)    // before any moves, since some hang below others
        anchor->TakePlace();
    for (const Ref<ResolutionAnchor>& anchor : anchors)
        if (anchor)
            anchor->UpdateResolutionAnchor();
    for (const Ref<CameraResolutionAnchor>& anchor : world::All<CameraResolutionAnchor>(true))
        anchor->UpdateResolutionAnchor();
}

void ResolutionManager::ApplyDesignSize()
{
    UIRoot& root = *UIRoot::First();
    const auto def = std::ranges::find_if(
        Resolutions(), [this](const ResolutionDef& d) { return d.ratioType == _currRatioType && d.enabled; });
    const Vec2 size = def != Resolutions().end() ? Vec2{float(def->width), float(def->height)} : Vec2{1280, 720};
    // With the size unchanged, the layouts made so far stay valid and are kept.
    if (Vec2{float(root.manualWidth), float(root.manualHeight)} == size)
        return;
    root.manualWidth = int(size.x);
    root.manualHeight = int(size.y);
    root.UpdateScale();
    layouts::ForgetAll();    // they were made for the other size
}

// ---- The cut ----

void ResolutionManager::ModifyCameraViewport()
{
    _modCamRect = {0, 0, 1, 1};
    if (!_needViewportCut)
        return;
    const UIRoot& root = *UIRoot::First();
    const int w = _currScreenWidth, h = _currScreenHeight, mw = root.manualWidth, mh = root.manualHeight;
    // Above 1 the screen is wider than the design, and the bars go left and right: 2400x1080 with
    // 1280x720 gives 1.25, used = 1920, so x = 0.1 and width = 0.8. Otherwise they go above and
    // below: 1024x768 gives used = 576, so y = 0.125 and height = 0.75. The 64-bit products keep
    // large sizes from overflowing.
    if (float(w) * float(mh) / float(int64_t(mw) * h) > 1) {
        const float used = float(h) * float(mw) / float(mh);
        _modCamRect = {std::max(0.0f, float(w) - used) / 2 / float(w), 0, used / float(w), 1};
    } else {
        const int used = std::max(1, int(int64_t(w) * mh / mw));
        _modCamRect = {0, float(std::max(0, h - used)) / 2 / float(h), 1, float(used) / float(h)};
    }
}

// The bars belong to the camera that clears the screen.
void ResolutionManager::UpdateCameraRects() const
{
    // Repeated in each update, so cameras added later get the rect too, and lose it once no cut is
    // needed. Cameras that draw to a target or have a UIViewport keep their own.
    const Rect rect = _needViewportCut ? _modCamRect : Rect{0, 0, 1, 1};
    for (const Ref<Camera>& camera : Camera::All())
        if (camera->depth != CameraDepth::ClearCamera && !camera->target && !camera->GetObject().Get<UIViewport>())
            camera->viewport = rect;
}

// ---- Facts ----

const ResolutionDef& ResolutionManager::GetCurrResolutionDef() const
{
    // Finds disabled entries too, unlike ApplyDesignSize. An unknown ratio gives the first entry,
    // so the settings need at least one: at(0) throws on an empty list.
    const auto def = std::ranges::find(Resolutions(), _currRatioType, &ResolutionDef::ratioType);
    return def != Resolutions().end() ? *def : Resolutions().at(0);
}

Vec2 ResolutionManager::GetScreenBounds(ScreenRatioType ratio)
{
    const auto def = std::ranges::find(Resolutions(), ratio, &ResolutionDef::ratioType);
    return def != Resolutions().end() ? Vec2{float(def->width), float(def->height)} : Vec2{1280, 720};
}

ResolutionOpType ResolutionManager::GetOpType() const
{
    // A value here means Dynamic even when it is -1, which stands for the closest shape.
    if (_forcedForThisRun)
        return ResolutionOpType::Dynamic;
    return enableOverrideOpType() ? overrideOpType() : ResolutionSettings::Get().opType;
}

// ---- The developers' choice ----

static constexpr const char* forceRatioKey = "ResolutionManager.ForceRatioType";
static constexpr const char* enableOverrideKey = "ResolutionManager.EnableOverrideOpType";
static constexpr const char* overrideKey = "ResolutionManager.OverrideOpType";

int ResolutionManager::forceRatioType() { return preferences::GetInt(forceRatioKey, -1); }
void ResolutionManager::SetForceRatioType(int ratio)
{
    preferences::SetInt(forceRatioKey, ratio);
    if (Instance && Instance->_forcedForThisRun)
        Instance->_forcedForThisRun = ratio;    // the later choice holds
}
bool ResolutionManager::enableOverrideOpType() { return preferences::GetInt(enableOverrideKey) == 1; }
void ResolutionManager::SetEnableOverrideOpType(bool enabled) { preferences::SetInt(enableOverrideKey, enabled); }
void ResolutionManager::SetOverrideOpType(ResolutionOpType type) { preferences::SetInt(overrideKey, int(type)); }

ResolutionOpType ResolutionManager::overrideOpType()
{
    // A stored number above Dynamic is read as Dynamic.
    return ResolutionOpType(
        std::min(preferences::GetInt(overrideKey, int(ResolutionOpType::FixTo_16_9)), int(ResolutionOpType::Dynamic)));
}

// Clearing _applied forces a DoUpdate at the next OnUpdate. The comparison alone would miss a
// switch from the closest shape to 3:2, as the type is Dynamic both times and the ratio isn't part
// of Applied.
void ResolutionManager::ForceSetOpDynamic(bool enable, bool force3_2)
{
    _forcedForThisRun.reset();
    if (enable)
        _forcedForThisRun = force3_2 ? int(ScreenRatioType::SR_3_2) : -1;
    _applied = {};
}
