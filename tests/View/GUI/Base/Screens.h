#pragma once
#include "Framework/Log/QvDebug.h"
#include "Ports/IMainFrame.h"
#include "View/GUI/Base/GuiManager.h"
#include "tests/Engine/Ui/Screen.h"

// A screen manager with the client's test screens: two main ones, a popup and a part of others.
class ScreensTest : public ScreenTest {
protected:
    void SetUp() override
    {
        ScreenTest::SetUp();
        gui = root->Add<GuiManager>();
        GuiManager::onUiClosed.Add([this](UiId uiId) { closed.push_back(uiId); }, gui.Get());
    }

    static bool IsShown(const Ref<UiCtrl>& ui) { return ui && ui->IsShown(); }

    Ref<GuiManager> gui;
    std::vector<UiId> closed;
};
