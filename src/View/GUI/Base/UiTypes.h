#pragma once
#include "Engine/Base/Registry.h"

// What a screen is opened as. There is one main screen at a time; popups stand above it; a child lives in another screen.
ENUM(UiCtrlType, int, Main, Popup, Child)

// What opening a screen does to those that are shown: nothing; hides them until it closes; hides everything else too.
ENUM(UiPush, int, None, Push, PushAll)

ENUM(UiState, int, None /* new, or parked */, PrepareLoad, Inited, WillDestroy)

// How a popup closes without a button: not at all; by a touch beside it; by any touch elsewhere, which also reaches what is
// there; by itself after a while.
ENUM(TouchCloseType, int, None, UseCollider, TooltipLike, AutoClose)

// How far GuiManager::StackBackTo goes: to the target as it was; without its popups; the target is closed too.
ENUM(UiStackBackMode, int, KeepLastFrame, KeepLastFrameButClosePopupUis, CloseLastFrameAllUis)

// Depths of the interface's panels. Layouts name them: "MsgBoxUi: 640x360 depth=MsgBoxUi".
ENUM(GuiLayer, int, Undefined, _RootUi3D = 2999, _RootUi, World, WorldFx = 3100, WorldBattleNameplate = 4000,
    WorldCombatPopup = 5000, WorldBalloonTalk = 6000, WorldOverlay = 9900, ContentUi = 10000, ContentUiFx = 11000,
    ContentUiFx2 = 12000, ContentOverlay = 14900, MainframeUi = 15000, MainframeUiFx = 16000, MainframeOverlay = 16900,
    PopupUiBgFx = 19900, PopupUi = 20000, PopupUiOverlay = 20900, PopupUiFx = 21000, ChatUi = 23000, PopupUiOverChatUi = 24000,
    MsgBoxUi = 25000, UserInputBlockPanel = 27999, TutorialMainUi = 28000, TutorialStepUi = 28100, DollModel = 29000,
    EventUi = 30000, WaitingUi = 31800, ConnectingUi = 31900, SystemMsgBoxUi = 32000, ExceptionMsgBoxUi = 32050,
    SfxEditMode = 32100, FPSHUD = 32190, _LastValue = 32190)
