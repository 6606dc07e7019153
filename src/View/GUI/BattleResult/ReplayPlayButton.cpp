#include "Engine/Base/Value.h"
#include "Logic/Platform/ReplayKit.h"
#include "View/GUI/Base/UiCtrl.h"

// Part of the screens after a fight: shows the film of it, while there is one. The film goes with the screen.
class ReplayPlayButton : public UiCtrl {
public:
    void OnClickReplayPlayBt()
    {
        if (ReplayKit::recordingAvailable())
            ReplayKit::Preview();
    }

    void OnInit() override { _replayPlayBt->SetActive(ReplayKit::recordingAvailable()); }
    void OnClose() override
    {
        if (ReplayKit::recordingAvailable())
            ReplayKit::Discard();
    }

private:
    Ref<Object> _replayPlayBt;
    FIELDS_ON(ReplayPlayButton, UiCtrl, _replayPlayBt)
    METHODS(ReplayPlayButton, OnClickReplayPlayBt)
};
COMPONENT(ReplayPlayButton)
