/*
 * Lets a CameraController move a rig with a camera below it and reads the results back from the
 * two transforms. The fixture tells the controller how much room is wanted through a static
 * callback, so a test steers it by writing `wanted` and running frames. Pulling back acts on the
 * rig, shaking on the camera's local position. The spring formula and the saving of poses are
 * checked without frames.
 */
#include "View/Camera/CameraController.h"

#include "Framework/Math/SpringLerp.h"
#include "View/Camera/CameraUtil.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class CameraRig : public SceneTest {
    protected:
        CameraRig()
        {
            camera->SetParent(rig.Get());
            rig->SetPosition({1, 2, 3});
            controller->_targetCamera = camera;
            CameraController::calcZoomOutAmountForPullshot = [this] { return wanted; };
        }
        // The callback is static and captures this fixture, so it must be cleared before the
        // fixture goes.
        ~CameraRig() override { CameraController::calcZoomOutAmountForPullshot = nullptr; }
        float Back() const { return 3 - rig->GetPosition().z; }

        Vec3 wanted;
        Ref<Object> rig = world::Create("CameraController"), camera = world::Create("Camera");
        Ref<CameraController> controller = rig->Add<CameraController>();
    };

    TEST_F(CameraRig, SpringsBackWhenTheBattleWantsRoom)
    {
        Frames(1);
        wanted = {0, 0, -2};
        Frames(3);
        const float some = Back();
        EXPECT_GT(some, 0);
        EXPECT_LT(some, 2);
        // A hold freezes the way already gone: five frames leave Back() at the same value between
        // 0 and 2, and the spring goes on after the matching resume.
        controller->HoldAutoZoom(AutoZoomHoldFlags::Dialog);
        Frames(5);
        EXPECT_FLOAT_EQ(Back(), some);
        controller->ResumeAutoZoom(AutoZoomHoldFlags::Dialog);
        Frames(400);
        EXPECT_NEAR(Back(), 2, 1e-3f);
        controller->ClearOffset();
        wanted = {};
        Frames(1);
        EXPECT_FLOAT_EQ(Back(), 0);
    }

    TEST_F(CameraRig, LeavesThePlaceToWhoeverHoldsTheCamera)
    {
        Frames(1);
        controller->HoldAutoZoom(AutoZoomHoldFlags::SkillFocus);
        rig->SetPosition({9, 9, 9});
        Frames(2);
        EXPECT_EQ(rig->GetPosition(), (Vec3{9, 9, 9}));
        // The place from the first frame comes back although the SkillFocus hold was not resumed.
        controller->ClearOffsetEventually();
        Frames(1);
        EXPECT_EQ(rig->GetPosition(), (Vec3{1, 2, 3}));
    }

    TEST_F(CameraRig, APlaceSetBeforeTheFirstFrameKeepsTheRotation)
    {
        rig->SetRotation(Quat::Euler({0, 90, 0}));
        const Ref<CameraController> late = rig->Add<CameraController>();
        late->SetBasePosition({4, 5, 6});
        // Both controllers sit on one rig; with the first one off, what is seen comes from `late`
        // alone.
        controller->SetEnabled(false);
        Frames(1);
        EXPECT_NEAR(rig->GetForward().x, 1, 1e-5f);
    }

    TEST_F(CameraRig, ShakesDieAwayToExactlyNothing)
    {
        controller->SetEnabled(false);
        controller->StartShake(false, {1, 1, 0}, 1, 0.2f, 0.1f);
        // Without this flag a shake that never started would pass too.
        bool hasMoved = false;
        for (int i = 0; i < 100; i++) {
            Frames(1, 1 / 30.0);
            hasMoved |= camera->GetLocalPosition() != Vec3{};
        }
        EXPECT_TRUE(hasMoved);
        EXPECT_EQ(camera->GetLocalPosition(), Vec3{});
    }

    TEST(SpringLerp, DoesNotDependOnTheFrameRate)
    {
        float slow = SpringLerp(0.0f, 1.0f, 9, 0.1f), fast = 0;
        for (int i = 0; i < 10; i++)
            fast = SpringLerp(fast, 1.0f, 9, 0.01f);
        // One step of 0.1 s must leave the same rest as ten of 0.01 s, each applied to what the
        // one before left over.
        EXPECT_NEAR(slow, fast, 1e-5f);
        EXPECT_EQ(SpringLerpFactor(2000, 0.01f), 1);
    }

    TEST_F(CameraRig, PosesComeBack)
    {
        Camera& cam = camera->Add<Camera>();
        cam.depth = CameraDepth::WorldCamera;
        camera->tag = "MainCamera";
        EXPECT_EQ(CameraUtil::FindMainCamera().Get(), &cam);
        EXPECT_EQ(CameraUtil::GetCamera(CameraDepth::WorldCamera).Get(), &cam);
        EXPECT_FALSE(CameraUtil::GetCamera(CameraDepth::UICamera));
        camera->SetLocalRotation(Quat::Euler({30, 40, 0}));
        const CameraPose pose = CameraUtil::GetCameraPose(cam);
        camera->SetLocalRotation({});
        cam.fieldOfView = 5;
        CameraUtil::SetCameraPose(cam, pose);
        EXPECT_NEAR(camera->GetLocalRotation().ToEuler().y, 40, 1e-3f);
        // 60 was never set here: it is what a new Camera starts with, kept in the pose before 5
        // replaced it.
        EXPECT_EQ(cam.fieldOfView, 60);
    }
}
