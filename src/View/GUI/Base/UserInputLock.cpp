#include "View/GUI/Base/UserInputLock.h"

#include "Engine/Scene/World.h"
#include "Engine/Ui/Collider.h"
#include "Engine/Ui/UIPanel.h"
#include "Engine/Ui/UIRoot.h"
#include "View/GUI/Base/UiTypes.h"

// Those who lead the player through a scene change or the greetings at home: their word counts, whatever the count says.
static bool IsForced(UserInputLockReason reason)
{
    return reason == UserInputLockReason::SceneLoading || reason == UserInputLockReason::Broker;
}

void UserInputLock::MakePanel(Object& root)
{
    _panel = world::Create("BigCollider", &root);
    UIPanel& panel = _panel->Add<UIPanel>();
    panel.queueMode = QueueMode::StartAt;
    panel.startingRenderQueue = int(GuiLayer::UserInputBlockPanel);
    panel.SetDepth(int(GuiLayer::UserInputBlockPanel));

    const Ref<Object> object = world::Create("Widget", _panel.Get());
    UIWidget& widget = object->Add<UIWidget>();
    widget.SetSize(4096, 4096);    // more than any screen's design size
    object->Add<Collider>().is2D = true;
    widget.ResizeCollider();
    _panel->SetActive(false);
}

void UserInputLock::Lock(UserInputLockReason reason)
{
    if (++_counts[size_t(reason)] == 1 || IsForced(reason))
        _panel->SetActive(true);
}

void UserInputLock::Unlock(UserInputLockReason reason)
{
    if (--_counts[size_t(reason)] == 0 || IsForced(reason))
        _panel->SetActive(false);
}
