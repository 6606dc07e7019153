#pragma once
#include "Engine/Base/Ref.h"
#include "Framework/Fills.h"
#include "Framework/Settings/BattleVisualSettings.h"
#include "Logic/Battle/IActor.h"
#include "View/Battle/IBattleDialog.h"
#include "View/Camera/CameraPlace.h"

class CharacterAgent;

// Lets one fighter after the other speak on the dialog screen, while the camera looks him in the face. The HUD has it while it
// is open.
class BattleDialogProcess : public Tracked, public Fills<IBattleDialog> {
public:
    BattleDialogProcess();
    ~BattleDialogProcess() override;

    void SetCameraOrigPos(Vec3 position, const Quat& rotation, float nearClip) override;
    void StartSay(const ScenarioTalk& talk, std::function<void()> onEndSay) override;
    void TerminateDialog(bool keepDialogUiActivated) override;
    bool IsDialogPlaying() const override { return _isShowing; }

    // "[101,102]" names lines of the chapter dialogs. A coloured text also begins with a bracket.
    static std::vector<int> ReadDialogIds(const std::string& text);

private:
    void StartDialogUi(const ScenarioTalk& talk);
    void OnSceneWillChange();
    void Tell(bool isBegin);
    const BattleVisualSettings::ActorTalk& GetLook() const;
    CameraPlace CalcCameraPos(const CharacterAgent& speaker) const;
    void MoveCameraTo(const CameraPlace& place, float nearClip);
    void RestoreCamera();

    bool _isShowing = false, _cameraPosModified = false, _hasNextTalk = false;
    Ref<IActor> _actor;
    ActorTalkLookType _lookType{};
    std::function<void()> _onEndSay;
    CameraPlace _camOrig;
    float _camOrigNearClip = 0;
};
