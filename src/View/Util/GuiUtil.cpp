/*
 * Slides lists to an entry, reads how far a list has been scrolled, and leads back to the two
 * maps. Both maps share one template, which goes back to a map that is still there or else loads a
 * new one.
 */
#include "View/Util/GuiUtil.h"

#include "Engine/Ui/UIScrollView.h"
#include "Engine/Ui/UISpring.h"
#include "Ports/ISceneLoadingManager.h"
#include "View/GUI/Base/GuiManager.h"
#include "View/GUI/World/ChapterMapMainUi.h"
#include "View/GUI/World/WorldMapMainUi.h"

// ---- Lists ----

// Where the view comes to stand after a move, when it may not show more than its content.
static Vec3 FindPlace(UIScrollView& view, Vec3 offset)
{
    // The view is really moved, so that its own limits apply, and then put back: the spring must
    // start from where the view stood.
    const Vec3 before = view.GetObject().GetLocalPosition();
    view.MoveRelative(offset);
    if (view.restrictWithinPanel)
        view.RestrictWithinBounds(true);
    const Vec3 place = view.GetObject().GetLocalPosition();
    view.SetPlace(before);
    return place;
}

void GuiUtil::CenterOn(
    const Object& entry, UIScrollView& view, float halfHeight, CenterAlign align, std::function<void()> onFinished)
{
    UIPanel* panel = view.GetPanel();
    if (!panel)
        return;
    const Vec4 window = panel->GetFinalClip();    // in the space of the entries
    const float side = align == CenterAlign::Top ? 1 : align == CenterAlign::Bottom ? -1 : 0;
    // The distance from the entry's edge to the same edge of the window. With the window at 0 and
    // 400 high, an entry at -500 and halfHeight 50, Top gives 200 - (-450) = 650, Middle 500.
    const float below = window.y + side * window.w / 2 - (entry.GetLocalPosition().y + side * halfHeight);
    // The limits in FindPlace need fresh bounds, and a spring still running would pull against the
    // new one.
    view.MarkBoundsStale();
    view.DisableSpring();
    UISpring::Begin(view.GetObject(), FindPlace(view, {0, below, 0}), 8).onFinished = std::move(onFinished);
}

GuiUtil::ScrollPos GuiUtil::GetScrollViewHorzScrollPos(UIScrollView& view)
{
    const UIPanel& panel = *view.GetPanel();
    const float softness = panel.clipMode == ClipMode::Soft ? panel.clipSoftness.x : 0;
    // The view moves left as one scrolls right, hence the minus: at x = -300 with a softness of
    // 10, pos is 310.
    return {panel.GetFinalClip().z / 2 + 2 * softness, softness - view.GetObject().GetLocalPosition().x};
}

// ---- Maps ----

template<class Map, class Param> static void ReturnToMap(int chapterNumber, Param param)
{
    GuiManager& gui = GuiManager::Get();
    if (const Ref<Map> map{dynamic_cast<Map*>(gui.FindUi(Param::screen).Get())})
        return gui.StackBackTo(Param::screen, UiStackBackMode::KeepLastFrame, [map, chapterNumber] {
            // This runs after the way back, when the map may be gone, so it is tested again. A new
            // map gets its chapter through the parameter instead.
            if (map && chapterNumber >= 0)
                map->TutorialGoChapter(chapterNumber);
        });
    const bool isInBattle = ISceneLoadingManager::Get().GetCurrSceneId() == SceneId::BattleScene;
    gui.LoadMainUi(std::move(param), isInBattle ? UiPush::None : UiPush::Push);
}

void GuiUtil::LoadWorldMainUi(int chapterNumber)
{
    ReturnToMap<WorldMapMainUi>(chapterNumber, WorldMapMainUiParam{._goChapter = chapterNumber});
}

void GuiUtil::LoadChapterMainUi(int chapterNumber)
{
    ReturnToMap<ChapterMapMainUi>(chapterNumber, ChapterMapMainUiParam{.goChapter = chapterNumber});
}
