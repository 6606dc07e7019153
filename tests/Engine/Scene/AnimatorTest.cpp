/*
 * Drives an Animator with the Figure controller through triggers and frames of 0.3 seconds, and
 * checks which state it is in. Trigger sets the Index integer before the trigger, because
 * SetTrigger changes the state inside the call and would otherwise read an old index.
 */
#include "Engine/Scene/Animator.h"

#include "SceneTest.h"

static constexpr auto Hash = AnimHash;

class AnimatorTest : public SceneTest {
protected:
    void SetUp() override
    {
        animator = &world::Create("Model")->Add<Animator>();
        animator->controller = "Animators/Figure";
    }
    void Trigger(std::string_view name, int index = 0)
    {
        animator->SetInt(Hash("Index"), index);
        animator->SetTrigger(Hash(name));
    }
    Animator* animator = nullptr;
};

TEST_F(AnimatorTest, TriggersActInsideTheCall)
{
    EXPECT_EQ(animator->GetCurrent().id, Hash("Base Layer.Idle"));
    Trigger("DoSpecial", 2);
    EXPECT_EQ(animator->GetCurrent().id, Hash("Base Layer.Special2"));
    EXPECT_FALSE(animator->IsTriggered(Hash("DoSpecial")));
    animator->SetTrigger(Hash("DoUnknown"));
    EXPECT_TRUE(animator->IsTriggered(Hash("DoUnknown"))) << "nothing has consumed it";
}

TEST_F(AnimatorTest, IndexesPastTheEnd)
{
    Trigger("DoAttack", 7);
    EXPECT_EQ(animator->GetPose(), "Attack0");
    // The same index of 7 ends differently for each trigger: attacks go to Attack0, casts to
    // Cast3.
    Trigger("DoCast", 7);
    EXPECT_EQ(animator->GetPose(), "Cast3");
}

TEST_F(AnimatorTest, StatesLoopGoOnOrHold)
{
    Trigger("DoAttack");
    loop::RunFrame(0.3);
    EXPECT_EQ(animator->GetPose(), "Attack0");
    for (int i = 0; i < 3; i++)
        loop::RunFrame(0.3);
    EXPECT_EQ(animator->GetPose(), "Idle");
    // Unlike Attack0, which gave way to Idle within 1.2 seconds, Dying holds at its end through 3
    // seconds.
    Trigger("DoDie");
    for (int i = 0; i < 10; i++)
        loop::RunFrame(0.3);
    EXPECT_EQ(animator->GetPose(), "Dying");
    EXPECT_EQ(animator->GetCurrent().normalizedTime, 1);
}
