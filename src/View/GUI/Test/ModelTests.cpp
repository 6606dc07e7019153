/*
 * Puts a character model on a stage and shows it through a texture, with buttons for its motions
 * and a list of camera places. OnInit finds or makes the stage, loads the model and fills the
 * list; OnLateFrame then moves the camera to the chosen place in each frame. OnClickLookCenter
 * suspends that through _looksAtCenter until another place is chosen.
 */
#include "Engine/Draw/Camera.h"
#include "Engine/Draw/Screen.h"
#include "Engine/Ui/UILabel.h"
#include "Engine/Ui/UIPopupList.h"
#include "Engine/Ui/UITexture.h"
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Settings/ViewSettings.h"
#include "View/GUI/Base/UiCtrl.h"
#include "View/Model/DollViewController.h"
#include "View/Model/DollViewDrag.h"

#include <algorithm>
#include <cmath>

// Models under a finger: from every camera place that the settings name, and in each of their motions.
class DollViewSceneScript : public UiCtrl {
public:
    void OnInit() override;
    void OnLateFrame() override;
    void OnClickLookCenter();
    void OnClickResetRotation() { _drag->ResetRotation(); }
    void OnClickMotion(const std::string& trigger);

private:
    // Looked up afresh at each call. It can come back null, which both callers check.
    Ref<Camera> GetCamera() const { return _controller->GetObject().FindDown<Camera>(true); }

    Ref<UITexture> _picture;
    Ref<DollViewDrag> _drag;
    Ref<UIPopupList> _cameraList;
    Ref<UILabel> _notSquareLb;
    Ref<DollViewController> _controller;
    bool _looksAtCenter = false;
    FIELDS_ON(DollViewSceneScript, UiCtrl, _picture, _drag, _cameraList, _notSquareLb)
    METHODS(DollViewSceneScript, OnClickLookCenter, OnClickResetRotation, OnClickMotion)
};
COMPONENT(DollViewSceneScript)

void DollViewSceneScript::OnInit()
{
    constexpr int hero = 110011;
    _controller = DollViewController::Find();
    if (!_controller)    // a scene without the main frame
        _controller = QvUtil::InstantiatePrefab("DollViewController")->Get<DollViewController>();
    _controller->isInGame = true;
    _controller->LoadCharacterModel(hero);
    _picture->SetTexture(_controller->renderTex);
    for (const auto& attrib : ViewSettings::Get().modelCamAttribs)
        _cameraList->items.push_back(attrib.name);
    // With no places in the settings the list stays empty, and OnLateFrame leaves the camera
    // alone.
    if (!_cameraList->items.empty())
        _cameraList->SetValue(_cameraList->items.front());
    // Choosing a place ends the look at the centre, so OnLateFrame takes over the camera again.
    _cameraList->onChange.Add([this] { _looksAtCenter = false; });
}

// After the stage has placed its camera.
void DollViewSceneScript::OnLateFrame()
{
    UiCtrl::OnLateFrame();
    _notSquareLb->SetActive(screen::Width() != screen::Height());
    const auto& attribs = ViewSettings::Get().modelCamAttribs;
    // Places are told apart by name alone; of two with the same name, the first is used.
    const auto chosen = std::ranges::find(attribs, _cameraList->GetValue(), &ViewSettings::ModelCamAttrib::name);
    const Ref<Camera> camera = _controller ? GetCamera() : nullptr;
    // While the centre is looked at, writing the place here would undo what OnClickLookCenter has
    // set.
    if (!camera || chosen == attribs.end() || _looksAtCenter)
        return;
    camera->GetObject().SetLocalPosition(chosen->lookPos);
    camera->GetObject().SetLocalRotation(Quat::Euler(chosen->lookRot));
}

void DollViewSceneScript::OnClickLookCenter()
{
    const Ref<IModel> model = _controller->GetCurrModel();
    const Ref<Camera> camera = GetCamera();
    if (!model || !camera)
        return;
    _looksAtCenter = true;
    constexpr float radians = 3.14159265f / 180;
    const float middle = model->GetModelHeight() * model->GetObject().GetLocalScale().y / 2;
    // At this distance half the model's height fills half the field of view. A model 2 high under
    // a field of 60 degrees gives a middle of 1 and a distance of 1 / tan(30°), about 1.73.
    camera->GetObject().SetLocalPosition({0, middle, middle / std::tan(camera->fieldOfView / 2 * radians)});
    // The camera stands on the positive z side, so it needs half a turn to face the model.
    camera->GetObject().SetLocalRotation(Quat::Euler({0, 180, 0}));
}

void DollViewSceneScript::OnClickMotion(const std::string& trigger)
{
    // The button passes the trigger's name, and its hash serves as the parameter id.
    _controller->PlayAnim(AnimatorParamId(AnimHash(trigger)), {});
}
