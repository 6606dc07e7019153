#pragma once
#include "Engine/Base/Delegate.h"
#include "Engine/Base/Vec.h"
#include "Framework/Port.h"
#include "Logic/TS/IScenarioView.h"

// The one line that somebody says during a battle. Without its owner a line is over at once.
class IBattleDialog : public Port<IBattleDialog> {
public:
    virtual ~IBattleDialog() = default;

    // Where the world camera goes back to after the conversation.
    virtual void SetCameraOrigPos(Vec3 /*position*/, const Quat& /*rotation*/, float /*nearClip*/) {}
    virtual void StartSay(const ScenarioTalk&, std::function<void()> onEndSay)
    {
        if (onEndSay)
            onEndSay();
    }
    virtual void TerminateDialog(bool /*keepDialogUiActivated*/) {}
    virtual bool IsDialogPlaying() const { return false; }

    static inline Event<IActor* /*or none*/, bool /*isBegin*/> onActorDialogEvent;
};
