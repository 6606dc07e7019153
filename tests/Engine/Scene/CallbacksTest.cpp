/*
 * Pins the order in which components hear their callbacks. Each Witness appends its name and the
 * callback to one shared string and then runs its react hook, through which a test can throw,
 * switch or destroy things from inside a callback. Heard() hands over the string and leaves it
 * empty, so a comparison covers what came since the call before; a bare Heard() drops what the
 * setup has said.
 */
#include "tests/Engine/Scene/SceneTest.h"

#include <functional>

namespace {
    // Shared by all witnesses, so that the order between components shows. The fixture clears it
    // when a test begins, because the Shutdown in ~SceneTest still lets the witnesses of the test
    // before write into it.
    std::string heard;

    // Writes down what it is told, with its own name: "a.created a.enabled".
    class Witness : public Component {
    public:
        std::string name = "a";
        std::function<void(std::string_view)> react;

        void OnCreated() override { Hear("created"); }
        void OnEnabled() override { Hear("enabled"); }
        void OnFirstFrame() override { Hear("first"); }
        void OnFixedStep() override { Hear("step"); }
        void OnFrame() override { Hear("frame"); }
        void OnAnimate() override { Hear("animate"); }
        void OnLateFrame() override { Hear("late"); }
        void OnDisabled() override { Hear("disabled"); }
        void OnDestroyed() override { Hear("destroyed"); }
        void OnAppQuit() override { Hear("quit"); }

    private:
        void Hear(std::string_view what)
        {
            // Written before react runs, so that what a reaction causes stands behind its cause,
            // and a callback that throws is still on record.
            heard.append(heard.empty() ? "" : " ").append(name).append(".").append(what);
            if (react)
                react(what);
        }
        FIELDS(Witness, name, react)
    };
    class EarlyWitness : public Witness {
    public:
        static constexpr int componentOrder = -10;
        FIELDS_ON(EarlyWitness, Witness)
    };

    class Callbacks : public SceneTest {
    protected:
        Callbacks() { heard.clear(); }

        static std::string Heard() { return std::exchange(heard, {}); }
        // The name is set only after Add has returned. On an active object the witness has by then
        // reported its creation under the default "a", whatever name it gets; on an inactive one
        // nothing has been said yet, and the new name shows from the start.
        static Witness& Add(Object& object, const std::string& name)
        {
            Witness& witness = object.Add<Witness>();
            witness.name = name;
            return witness;
        }
    };

    TEST_F(Callbacks, ComeInOrderFromCreationToTheEnd)
    {
        const Ref<Object> object = world::Create("Thing");
        const Ref<Witness> witness = object->Add<Witness>();
        EXPECT_EQ(Heard(), "a.created a.enabled");
        Frames(1);
        EXPECT_EQ(Heard(), "a.first a.step a.frame a.animate a.late");
        Frames(1);
        EXPECT_EQ(Heard(), "a.step a.frame a.animate a.late");

        // The second call must add nothing: one disabled and one destroyed are expected below, and
        // both come after the late callback of the frame.
        world::Destroy(object);
        world::Destroy(object);
        EXPECT_TRUE(object) << "it lives until the end of the frame";
        Frames(1);
        EXPECT_EQ(Heard(), "a.step a.frame a.animate a.late a.disabled a.destroyed");
        EXPECT_FALSE(object);
        EXPECT_FALSE(witness);
        EXPECT_EQ(witness.Get(), nullptr);
    }

    TEST_F(Callbacks, InactiveObjectsStaySilentAndSeeTheFieldsSetMeanwhile)
    {
        const Ref<Object> object = world::Create("Thing");
        object->SetActive(false);
        Witness& first = Add(*object, "a");
        Witness& second = Add(*object, "b");
        second.SetEnabled(false);
        Frames(2);
        EXPECT_EQ(Heard(), "");

        // OnCreated has not run yet, so it already sees this name.
        first.name = "x";
        object->SetActive(true);
        EXPECT_EQ(Heard(), "x.created x.enabled b.created") << "a component that is off is created, not enabled";
        second.SetEnabled(true);
        // The object is active already, so this call is silent and only b's own switch is heard.
        object->SetActive(true);
        EXPECT_EQ(Heard(), "b.enabled");

        object->SetActive(false);
        // Both have heard their disabled from SetActive, so destruction does not repeat it.
        world::DestroyNow(object);
        EXPECT_EQ(Heard(), "x.disabled b.disabled x.destroyed b.destroyed");
    }

    TEST_F(Callbacks, NeverCreatedMeansNeverDestroyed)
    {
        const Ref<Object> object = world::Create("Thing");
        object->SetActive(false);
        Add(*object, "a");
        world::DestroyNow(object);
        EXPECT_EQ(Heard(), "");
    }

    TEST_F(Callbacks, ParentsComeBeforeChildrenAndSwitchThemToo)
    {
        const Ref<Object> parent = world::Create("Parent");
        const Ref<Object> child = world::Create("Child", parent.Get());
        // The child's witness is added first, so the order below comes from the tree and not from
        // the order of adding.
        Add(*child, "child");
        Add(*parent, "parent");
        Heard();
        parent->SetActive(false);
        EXPECT_FALSE(child->IsActive());
        EXPECT_TRUE(child->IsActiveSelf());
        EXPECT_EQ(Heard(), "parent.disabled child.disabled");
        parent->SetActive(true);
        EXPECT_EQ(Heard(), "parent.enabled child.enabled");
        // Switched off by itself, the child has nothing to hear when its parent goes off, and the
        // parent's return does not wake it.
        child->SetActive(false);
        parent->SetActive(false);
        parent->SetActive(true);
        EXPECT_EQ(Heard(), "child.disabled parent.disabled parent.enabled");
    }

    TEST_F(Callbacks, WhatAFirstFrameMakesHasItsOwnInTheSameFrame)
    {
        // The new witness is made while the first callbacks are being handed out. It still gets
        // its own before any step of that frame, and from then on takes its place behind a.
        Add(*world::Create("Config"), "a").react = [](std::string_view what) {
            if (what == "first")
                Add(*world::Create("MainFrame"), "b");
        };
        Heard();
        Frames(1);
        EXPECT_EQ(Heard(), "a.first a.created a.enabled b.first a.step b.step a.frame b.frame a.animate b.animate a.late b.late");
    }

    TEST_F(Callbacks, LowerOrderComesFirstWhenATreeWakes)
    {
        const Ref<Object> parent = world::Create("Parent");
        parent->SetActive(false);
        Add(*parent, "late");
        // The order of -10 puts this witness ahead of the one on its parent, which would otherwise
        // come first.
        world::Create("Child", parent.Get())->Add<EarlyWitness>().name = "early";
        parent->SetActive(true);
        EXPECT_EQ(Heard(), "early.created early.enabled late.created late.enabled");
        Frames(1);
        EXPECT_TRUE(Heard().starts_with("early.first late.first early.step late.step"));
    }

    TEST_F(Callbacks, SwitchingOffAndOnKeepsTheOrder)
    {
        Witness& first = Add(*world::Create("First"), "a");
        Add(*world::Create("Second"), "b");
        Frames(1);
        // The frame run while a is off gives b the chance to move ahead; the check below shows
        // that a gets its old place back.
        first.SetEnabled(false);
        Frames(1);
        first.SetEnabled(true);
        Heard();
        Frames(1);
        EXPECT_TRUE(Heard().starts_with("a.step b.step a.frame b.frame"));
    }

    TEST_F(Callbacks, AnExceptionEndsOnlyItsOwnCallback)
    {
        int reports = 0;
        const auto handler = loop::onException.Add([&](const std::exception&, std::string_view where) {
            reports++;
            EXPECT_EQ(where, "Witness.OnFrame");
        });
        // Hear has written "a.frame" before this throws. Afterwards b still gets its frame and a
        // its animate and late.
        Add(*world::Create("First"), "a").react = [](std::string_view what) {
            if (what == "frame")
                throw std::runtime_error("broken");
        };
        Add(*world::Create("Second"), "b");
        Heard();
        Frames(1);
        EXPECT_EQ(Heard(), "a.first b.first a.step b.step a.frame b.frame a.animate b.animate a.late b.late");
        EXPECT_EQ(reports, 1);
        // The error has to be taken here, or ~SceneTest fails the test for it.
        EXPECT_EQ(TakeErrors(), std::vector<std::string>{"broken"});
        // The handler refers to the local variable reports, so it has to go before the test
        // returns.
        loop::onException.Remove(handler);
    }

    TEST_F(Callbacks, MaySwitchOffDestroyAndMakeOthers)
    {
        const Ref<Object> second = world::Create("Second");
        Witness& first = Add(*world::Create("First"), "a");
        Add(*second, "b");
        const Ref<Object> third = world::Create("Third");
        Add(*third, "c");
        Frames(1);
        // b and c are still waiting for this same frame callback when a acts on them, so neither
        // gets it. The fourth witness gets no frame callback either, but its first comes before
        // the animate round, which it joins. It reports its creation as "a", since Add names it
        // later.
        first.react = [&](std::string_view what) {
            if (what != "frame")
                return;
            second->SetActive(false);
            world::DestroyNow(third);
            Add(*world::Create("Fourth"), "d");
        };
        Heard();
        Frames(1);
        EXPECT_EQ(Heard(),
            "a.step b.step c.step a.frame b.disabled c.disabled c.destroyed a.created a.enabled "
            "d.first a.animate d.animate a.late d.late");
    }

    TEST_F(Callbacks, TheOwnObjectMayBeDestroyedAtOnce)
    {
        const Ref<Object> object = world::Create("Thing");
        // Destroys the object while a's own callback is still running on it. b has not had its
        // frame yet and hears only its end. The second frame must add nothing, as the check is on
        // the end of the text.
        Add(*object, "a").react = [&](std::string_view what) {
            if (what == "frame")
                world::DestroyNow(object);
        };
        Add(*object, "b");
        Frames(2);
        EXPECT_TRUE(heard.ends_with("a.frame a.disabled a.destroyed b.disabled b.destroyed"));
    }

    TEST_F(Callbacks, WhatComesBelowADyingTreeGoesWithIt)
    {
        const Ref<Object> parent = world::Create("Parent"), first = world::Create("First", parent.Get());
        const Ref<Object> guest = world::Create("Guest");
        Add(*guest, "guest");
        Ref<Witness> late;
        // In the middle of the destruction, this moves an outside object below the dying tree and
        // adds a component to its root. Neither may survive: both references must be empty, and
        // two more frames must stay silent.
        Add(*world::Create("Second", parent.Get()), "a").react = [&](std::string_view what) {
            if (what != "destroyed")
                return;
            guest->SetParent(first.Get());
            late = parent->Add<Witness>();
        };
        Frames(1);
        world::DestroyNow(parent);
        EXPECT_FALSE(guest);
        EXPECT_FALSE(late);
        Heard();
        Frames(2);
        EXPECT_EQ(Heard(), "");
    }

    TEST_F(Callbacks, QuitTellsEverybodyBeforeAnythingEnds)
    {
        Add(*world::Create("First"), "a");
        Add(*world::Create("Second"), "b");
        Heard();
        // All quits come before the first disabled, and then each object ends completely before
        // the next. The fixture's destructor calls Shutdown once more, so it has to bear being
        // called on an empty world.
        loop::Shutdown();
        EXPECT_EQ(Heard(), "a.quit b.quit a.disabled a.destroyed b.disabled b.destroyed");
        EXPECT_TRUE(world::Roots().empty());
    }
}
