/*
 * Runs the scene helpers on live objects: singletons made on demand, an object pool, scene paths,
 * attaching, and method calls by name. A Ref tests false once its object is gone, which is how the
 * tests see destruction. Ordinary destruction takes effect at the end of a frame, so Frames(1) has
 * to run before such a check, while DestroyNow works at once. Jukebox and Listener are minimal
 * components that record what was done to them.
 */
#include "Framework/Compat/QvUtilScene.h"
#include "Framework/Compat/SceneHelper.h"
#include "Framework/Scene/MonoSingleton.h"
#include "Framework/Scene/ObjectCall.h"
#include "Framework/Scene/SceneObjectPool.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    class Jukebox : public MonoSingleton<Jukebox> {
    public:
        int initCount = 0;
        // The parent is looked up by name, so MainFrame has to exist before the first call of
        // Instance.
        Ref<Object> GetSingletonParent() override { return world::Find("MainFrame"); }
        void init() override { initCount++; }
        FIELDS(Jukebox, initCount)
    };

    class SceneTools : public SceneTest {};

    TEST_F(SceneTools, ASingletonComesWithTheFirstQuestionAndNotWhileItDies)
    {
        const Ref<Object> mainFrame = world::Create("MainFrame");
        const Ref<Jukebox> first = Jukebox::Instance();
        // The first question creates the object, names it after the class and runs init once.
        // Later questions return the same one.
        EXPECT_EQ(first->initCount, 1);
        EXPECT_EQ(first->GetObject().name, "Jukebox");
        EXPECT_EQ(first->GetObject().GetParent(), mainFrame.Get());
        EXPECT_EQ(Jukebox::Instance(), first);
        world::DestroyNow(first->GetObject());
        EXPECT_FALSE(Jukebox::Instance());

        Jukebox& placed = world::Create("By hand")->Add<Jukebox>();
        EXPECT_EQ(Jukebox::Instance().Get(), &placed);
        // A component placed by hand is adopted as the instance, but init is not run for it.
        EXPECT_EQ(placed.initCount, 0);
        Jukebox::DestroyInstance();
        EXPECT_NE(Jukebox::Instance().Get(), &placed);    // forgotten at once, gone at the end of the frame
    }

    TEST_F(SceneTools, PoolsHandOutTheLastOneBackFirst)
    {
        const Ref<Object> original = world::Create("Doll");
        original->SetLocalScale({2, 2, 2});
        // The pool is built with 2 but hands out three, so it has to grow. Its size then counts 3,
        // including c, which is still out.
        SceneObjectPool pool(std::make_shared<SceneObjectFactory>(original, world::Create("Shelf")), 2);
        const Ref<Object> a = pool.AcquireObject(), b = pool.AcquireObject(), c = pool.AcquireObject();
        EXPECT_EQ(a->GetLocalScale(), (Vec3{2, 2, 2}));
        pool.ReleaseObject(a);
        pool.ReleaseObject(b);
        EXPECT_FALSE(b->IsActive());
        EXPECT_EQ(pool.GetCurrrentPoolSize(), 3);
        // Objects come back in reverse order: b was released last, so it is handed out before a.
        EXPECT_EQ(pool.AcquireObject(), b);
        EXPECT_TRUE(b->IsActive());
        pool.Destroy();
        Frames(1);
        // Destroying the pool takes the objects lying in it. c was handed out and survives.
        EXPECT_FALSE(a);
        EXPECT_TRUE(c);
    }

    TEST_F(SceneTools, PathsNameTheWayFromTheTop)
    {
        const Ref<Object> a = world::Create("A"), b = QvUtil::AddChild(a, "B"), c = QvUtil::AddChild(b, "C");
        // The flag says whether the starting object is part of the path. GetPathInScene then
        // begins with a slash, GetRelPathInScene does not.
        EXPECT_EQ(QvUtil::GetPathInScene(c, true), "/A/B/C");
        EXPECT_EQ(QvUtil::GetPathInScene(a, c, false), "B/C");
        EXPECT_EQ(QvUtil::GetPathInScene(c, c, true), "/");
        EXPECT_EQ(QvUtil::GetRelPathInScene(a, c, true), "A/B/C");
        EXPECT_EQ(QvUtil::GetRelPathInScene(a, a, false), "");
        EXPECT_THROW(QvUtil::InstantiatePrefab("No/Such/Template"), std::runtime_error);
    }

    TEST_F(SceneTools, AttachingTakesThePlaceAndTheLayer)
    {
        const Ref<Object> parent = world::Create("parent"), child = world::Create("child");
        parent->SetPosition({5, 0, 0});
        parent->layer = 7;
        // Without a parent the child simply stays at the top of the scene.
        SceneHelper::AttachTo(nullptr, child);
        EXPECT_EQ(child->GetParent(), nullptr);
        // Layer 40 is not applied and the child keeps 0, yet it still moves to the parent's place.
        // Without a layer argument, as below, it takes the parent's 7.
        SceneHelper::AttachTo(parent, child, 40);
        EXPECT_EQ(child->layer, 0);
        EXPECT_EQ(child->GetPosition(), (Vec3{5, 0, 0}));
        SceneHelper::AttachTo(parent, child);
        EXPECT_EQ(child->layer, 7);
        // The child has no Jukebox, and the whole object is destroyed all the same.
        SceneHelper::Destroy<Jukebox>(child);
        Frames(1);
        EXPECT_FALSE(child);
    }

    class Listener : public Component {
    public:
        std::string heard;
        void Hear(const std::string& a, const std::string& b) { heard = a + b; }
        FIELDS(Listener, heard)
        METHODS(Listener, Hear)
    };

    TEST_F(SceneTools, LayoutsCallMethodsByName)
    {
        const Ref<Object> object = world::Create("Caller");
        Listener& listener = object->Add<Listener>();
        ObjectCall& call = object->Add<ObjectCall>();
        call._target = &listener;
        call._method = "Hear";
        call.CallArg2();
        // Without parameters the call does not throw and leaves the text empty.
        EXPECT_EQ(listener.heard, "");
        call._params = {"a", "b"};
        call.CallArg2();
        EXPECT_EQ(listener.heard, "ab");
    }
}
