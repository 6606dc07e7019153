/*
 * Sets up the small scene that interface tests run in: a root, an orthographic camera with
 * UICamera, and one panel. Widgets made by the helpers hang under that panel unless a parent is
 * given, and Frame runs the loop so that changes take effect.
 */
#pragma once
#include "Engine/Draw/Screen.h"
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"
#include "Engine/Ui/UICamera.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"

#include <gtest/gtest.h>

// An interface of 1280 x 720 units on as many pixels, with one panel to put things on.
class ScreenTest : public testing::Test {
protected:
    void SetUp() override
    {
        screen::SetSize(1280, 720);
        root = world::Create("UI Root");
        const Ref<Object> camera = world::Create("UiCamera", root.Get());
        auto& seeing = camera->Add<Camera>();
        seeing.isOrthographic = true;
        // Widgets stand at z 0, so the range has to reach to both sides of it.
        seeing.nearPlane = -10;
        seeing.farPlane = 10;
        camera->Add<UICamera>();
        root->Add<UIRoot>();
        panel = &MakePanel(0);
    }
    void TearDown() override { loop::Shutdown(); }

    // Without a parent the panel hangs under the root.
    UIPanel& MakePanel(int depth, Object* parent = nullptr)
    {
        auto& made = world::Create("Panel", parent ? parent : root.Get())->Add<UIPanel>();
        made.SetDepth(depth);
        return made;
    }
    template<class T = UIWidget> T& Make(Vec3 position, int width, int height, Object* parent = nullptr)
    {
        const Ref<Object> object = world::Create("Widget", parent ? parent : &panel->GetObject());
        object->SetLocalPosition(position);
        T& widget = object->Add<T>();
        widget.SetSize(width, height);
        return widget;
    }
    // The same with a touch area.
    template<class T = UIWidget> T& MakeTouchable(Vec3 position, int width, int height, Object* parent = nullptr)
    {
        T& widget = Make<T>(position, width, height, parent);
        widget.GetObject().template Add<Collider>().is2D = true;
        // Comes after Make has set the size, which the touch area follows.
        widget.ResizeCollider();
        return widget;
    }
    // Pass more seconds to let time jump in one step.
    void Frame(double seconds = 1.0 / 60) { loop::RunFrame(seconds); }

    Ref<Object> root;
    Ref<UIPanel> panel;
};
