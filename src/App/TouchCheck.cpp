/*
 * Finds buttons that can't be reached and areas that swallow touches, by asking the real hit test
 * what lies at a point. FindDeadTouches() looks at a screen as it stands and changes nothing on
 * it. OpenFolds() brings up the parts that are hidden at first and hands each to a callback,
 * running frames of the loop in between so that animations and layout can settle.
 */
#include "App/TouchCheck.h"

#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "View/GUI/Base/PopupBackground.h"
#include "View/GUI/Controls/ComboMenuUiCtrl.h"
#include "View/GUI/Controls/DropDownUi.h"
#include "View/GUI/Controls/TabCtrl.h"
#include "View/GUI/Help/HelpPopupUi.h"
#include "View/GUI/Home/CommonSlideUiCtrl.h"

#include <algorithm>

// Looks the handlers up by name in the type info of the components. One component with one of the
// names is enough.
static bool Hears(const Object& object, std::initializer_list<std::string_view> messages)
{
    return std::ranges::any_of(object.GetComponents(), [&](const Component* component) {
        return std::ranges::any_of(
            messages, [&](std::string_view message) { return component->GetType().info->FindMethod(message); });
    });
}
// The rows of an open list of choices are heard by the list.
static bool HearsClicks(const Object& object) { return Hears(object, {"OnClick"}) || object.FindUp<UIPopupList>(); }
static bool HearsAnything(const Object& object)
{
    return HearsClicks(object) || Hears(object, {"OnPress", "OnDrag", "OnDragStart"});
}

// Where a finger would aim. None when the middle can't be seen.
static std::optional<Vec2> FindPixel(const Object& object)
{
    const Ref<UIWidget> widget = object.Get<UIWidget>();
    // An object without a widget is aimed at by its own position.
    const Vec3 middle = widget ? widget->GetWorldCenter() : object.GetPosition();
    const UIPanel* panel = UIPanel::Find(object);
    if ((panel && !panel->IsInClip(middle)) || (widget && widget->GetFinalAlpha() < 0.001f))
        return {};
    for (const Ref<UICamera>& seeing : UICamera::All()) {
        const Ref<Camera> camera = seeing->GetObject().Get<Camera>();
        // The shift binds tighter than the &: for layer 5 this tests bit 5 of the mask.
        if (!camera || !(camera->layerMask >> object.layer & 1))
            continue;
        const Vec3 pixel = camera->WorldToScreen(middle);
        // The first camera that draws the layer and has the point on the screen decides. The right
        // and upper limits are already outside.
        if (pixel.x >= 0 && pixel.y >= 0 && pixel.x < float(screen::Width()) && pixel.y < float(screen::Height()))
            return Vec2{pixel.x, pixel.y};
    }
    return {};
}

// The ground of a screen can be turned or pushed wherever nothing stands on it.
static bool IsGround(const Object& object)
{
    const Ref<UIWidget> widget = object.Get<UIWidget>();
    // Only the width counts, turned from units into pixels: 1280 units at 1.5 pixels each cover a
    // screen 1920 wide.
    return widget && float(widget->GetWidth()) * UIRoot::GetPixelsPerUnit() >= float(screen::Width());
}

// A button that looks disabled may lie below what tells why.
static bool IsEnabled(const Object& object)
{
    const Ref<UISmartButton> button = object.Get<UISmartButton>();
    return !button || button->IsButtonEnabled();
}

// An area with a collider and no handler swallows touches. Finds the object above it that waits for them in vain, if there is one.
static const Object* FindDeaf(const Object& area, const Object& screen)
{
    for (const Object* above = area.GetParent(); above && above != &screen; above = above->GetParent())
        if (above->Get<Collider>())
            return nullptr;
        else if (HearsClicks(*above))
            return above;
    return nullptr;
}

static std::string GetPath(const Object& object)
{
    std::string path = object.name;
    // The path stops below the UIRoot, which is left out.
    for (const Object* above = object.GetParent(); above && !above->Get<UIRoot>(); above = above->GetParent())
        path = above->name + "/" + path;
    return path;
}

std::set<std::string> FindDeadTouches(const Object& screen)
{
    std::set<std::string> mistakes;
    for (const Ref<Collider>& collider : screen.FindAllDown<Collider>()) {
        const Object& object = collider->GetObject();
        // The background of a popup may swallow touches without being a mistake.
        if (!collider->IsActiveAndEnabled() || object.Get<PopupBackground>())
            continue;
        if (!HearsAnything(object)) {
            if (const Object* deaf = FindDeaf(object, screen))
                mistakes.insert(GetPath(object) + " keeps touches from " + GetPath(*deaf));
            continue;
        }
        // Only what hears clicks is aimed at; areas for pressing or dragging alone are passed
        // over, as are disabled buttons and grounds.
        const auto pixel = HearsClicks(object) && IsEnabled(object) && !IsGround(object) ? FindPixel(object) : std::nullopt;
        if (!pixel)
            continue;
        const Ref<Object> hit = UICamera::HitTest(*pixel);
        const bool isTakenOver = hit && object.IsBelow(*hit) && HearsClicks(*hit);    // by the row or card that it stands in
        // A hit on the object itself or on a part of it, such as its icon, is fine, and a point
        // where nothing is hit isn't reported.
        if (hit && hit.Get() != &object && !hit->IsBelow(object) && !isTakenOver)
            mistakes.insert(GetPath(*hit) + " lies above " + GetPath(object));
    }
    return mistakes;
}

static void Wait(int frames)
{
    // Frames of fixed length, so 20 of them are a third of a second of game time however fast the
    // machine is.
    for (int i = 0; i < frames; i++)
        loop::RunFrame(1.0 / 60);
}

void OpenFolds(const Object& screen, const std::function<void(const Object& opened)>& check)
{
    constexpr int framesToOpen = 20, framesToArrange = 5;
    const auto openAndClose = [&](const auto& folded, auto open, std::string_view opened, auto close) {
        for (const auto& fold : folded)
            if (fold && fold->GetObject().IsActive()) {
                open(*fold);
                Wait(framesToOpen);
                // A fold whose part isn't found goes unchecked but is still closed again.
                if (const Ref<Object> part = fold->GetObject().FindDeep(opened))
                    check(*part);
                close(*fold);
                Wait(framesToOpen);
            }
    };
    // One call toggles the menu, so it serves for opening and closing, provided that the menu is
    // folded to begin with.
    const auto slide = [](CommonSlideUiCtrl& menu) { menu.OnClickSlideToggleBt(); };
    openAndClose(screen.FindAllDown<CommonSlideUiCtrl>(), slide, "_slideAnim", slide);
    static constexpr std::string_view choices = "_ComboTypeCandyButtonsGo";
    openAndClose(
        screen.FindAllDown<ComboMenuUiCtrl>(), [](ComboMenuUiCtrl& menu) { menu.OnClickSortTypeBt(); }, choices,
        [](ComboMenuUiCtrl& menu) { menu.GetObject().FindDeep(choices)->SetActive(false); });
    openAndClose(
        screen.FindAllDown<UIPopupList>(), [](UIPopupList& list) { list.OnClick(); }, "List",
        [](UIPopupList& list) { list.Close(); });
    const auto turnPages = [&] {
        const Ref<HelpPopupUi> help = screen.Get<HelpPopupUi>();
        const Ref<Object> arrow = help ? screen.FindDeep("_rightPageBt") : nullptr;
        // The last page is known by its disabled arrow. The arrow has to be a UISmartButton:
        // IsEnabled() says true for anything else, and the loop would not end.
        while (arrow && IsEnabled(*arrow)) {
            help->OnClickRightPage();
            Wait(framesToArrange);
            check(screen);
        }
    };
    // The tab that is already open is skipped below, so its pages are turned here.
    turnPages();
    for (const Ref<TabCtrl>& tabs : screen.FindAllDown<TabCtrl>())
        for (int i = 0; tabs && i < int(tabs->buttons.size()); i++)
            if (const Ref<UISmartButton> button = tabs->buttons[size_t(i)].button;
                button && button->GetObject().IsActive() && i != tabs->GetCurrIdx()) {
                // Tabs aren't turned back: the last one visited stays open when the function
                // returns.
                tabs->CustomChangeTab(i);
                Wait(framesToArrange);
                check(screen);
                turnPages();
            }
}
