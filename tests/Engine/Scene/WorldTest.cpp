/*
 * Checks the tree of objects: cloning, templates, places in space, lookup by name and calls by
 * message. Bag holds the kinds of fields that a copy has to deal with, such as references into its
 * own tree and out of it, an array and a vector of structs. Its FIELDS list decides what a clone
 * takes over, its METHODS list what a message can reach.
 */
#include "Engine/Base/Value.h"
#include "tests/Engine/Scene/SceneTest.h"

namespace {
    struct Slot {
        Ref<Object> icon;
        int count = 0;
        FIELDS(Slot, icon, count)
    };
    class Bag : public Component {
    public:
        std::string title;
        int prices[3]{};
        std::vector<Slot> slots;
        Ref<Bag> below;
        Ref<Object> outside;
        Value argument;
        int notNamed = 0;
        bool wasReadyWhenCreated = false;

        // Records whether the references were already filled in when the callback came. Empty
        // slots count as ready, so the flag turns true for a plain new Bag as well.
        void OnCreated() override { wasReadyWhenCreated = slots.empty() || slots[0].icon; }
        void Rename(const std::string& to) { title = to; }
        int Sum() { return notNamed; }
        // Leaves out notNamed and wasReadyWhenCreated, which therefore start from their defaults
        // in a clone.
        FIELDS(Bag, title, prices, slots, below, outside, argument)
        METHODS(Bag, Rename, Sum)
    };

    class WorldTest : public SceneTest {};

    void ExpectNear(Vec3 got, Vec3 wanted) { EXPECT_LT((got - wanted).Length(), 1e-4f) << got.x << " " << got.y << " " << got.z; }

    TEST_F(WorldTest, CopiesPointIntoThemselves)
    {
        const Ref<Object> friendly = world::Create("Friend");
        const Ref<Object> original = world::Create("Bag");
        const Ref<Object> icon = world::Create("Icon", original.Get());
        icon->SetActive(false);
        icon->SetLocalPosition({1, 2, 3});
        Bag& bag = original->Add<Bag>();
        bag.title = "full";
        bag.prices[2] = 7;
        bag.slots = {{icon, 5}, {nullptr, 6}};
        bag.below = icon->Add<Bag>();
        bag.outside = friendly;
        bag.argument = Value(icon);
        bag.notNamed = 9;

        // References to something inside the original must lead to its counterpart in the copy,
        // also from within a struct, a component reference or a Value. The friend stands outside
        // the copied tree, so the reference to it stays as it is.
        const Ref<Object> copy = world::Clone(*original, friendly.Get());
        const Bag& copied = *copy->Get<Bag>();
        const Ref<Object> copiedIcon = copy->FindChild("Icon");
        EXPECT_EQ(copy->name, "Bag(Clone)");
        EXPECT_EQ(copy->GetParent(), friendly.Get());
        EXPECT_FALSE(copiedIcon->IsActiveSelf());
        ExpectNear(copiedIcon->GetLocalPosition(), {1, 2, 3});
        EXPECT_EQ(copied.title, "full");
        EXPECT_EQ(copied.prices[2], 7);
        EXPECT_EQ(copied.slots[0].icon, copiedIcon);
        EXPECT_EQ(copied.slots[1].count, 6);
        EXPECT_EQ(copied.below, copiedIcon->Get<Bag>());
        EXPECT_EQ(copied.outside, friendly);
        EXPECT_EQ(copied.argument.AsHandle().Get(), copiedIcon.Get());
        EXPECT_EQ(copied.notNamed, 0);
        // The flag itself is not copied, so it was set by the copy's own OnCreated, which found
        // the icon in its slot.
        EXPECT_TRUE(copied.wasReadyWhenCreated);
        // The clone becomes a child of what it is made from. Its single child, the icon, shows
        // that it does not contain itself.
        EXPECT_EQ(world::Clone(*original, original.Get())->GetChildren().size(), 1u) << "also into itself";
    }

    TEST_F(WorldTest, TemplatesStandInNoSceneAndStaySilent)
    {
        const Ref<Object> original = world::CreateTemplate("Bag");
        original->Add<Bag>().title = "read without a copy";
        world::Create("Child", original.Get());
        Frames(1);
        EXPECT_TRUE(world::Roots().empty());
        // OnCreated would have set this, as the slots are empty; it has not run for the template,
        // even after a frame.
        EXPECT_FALSE(original->Get<Bag>()->wasReadyWhenCreated);
        EXPECT_TRUE(original->FindDown<Bag>());
        const Ref<Object> copy = world::Clone(*original);
        EXPECT_TRUE(copy->Get<Bag>()->wasReadyWhenCreated);
        EXPECT_TRUE(copy->FindChild("Child")->IsActive());
        // An object of the scene may not move below a template.
        EXPECT_THROW(copy->SetParent(original.Get()), std::logic_error);
        EXPECT_EQ(world::Roots(), std::vector<Object*>{copy.Get()});
        // The template is not among the roots, so the test ends it by hand.
        world::DestroyNow(original);
    }

    TEST_F(WorldTest, PlacesFollowTheirParents)
    {
        const Ref<Object> parent = world::Create("Parent");
        const Ref<Object> child = world::Create("Child", parent.Get());
        child->SetLocalPosition({0, 0, 1});
        // The version has to change when only a parent moves, as the child itself is not touched
        // again before the check.
        const uint32_t before = child->GetPlaceVersion();
        parent->SetLocalPosition({10, 0, 0});
        parent->SetLocalRotation(Quat::Euler({0, 90, 0}));
        parent->SetLocalScale({2, 2, 2});
        EXPECT_NE(child->GetPlaceVersion(), before);
        // The child's (0, 0, 1) is doubled to (0, 0, 2), turned by 90 degrees about y to (2, 0, 0)
        // and moved by 10.
        ExpectNear(child->GetPosition(), {12, 0, 0});
        ExpectNear(child->GetForward(), {1, 0, 0});
        ExpectNear(child->GetWorldScale(), {2, 2, 2});

        // By default an object keeps its place in the world, so its local values are worked out
        // anew: they become the world's here and return to (0, 0, 1) under the old parent.
        child->SetParent(nullptr);
        ExpectNear(child->GetLocalPosition(), {12, 0, 0});
        ExpectNear(child->GetLocalScale(), {2, 2, 2});
        child->SetParent(parent.Get());
        ExpectNear(child->GetLocalPosition(), {0, 0, 1});
        // With false the local values are kept instead, and the object jumps from (12, 0, 0) to
        // (0, 0, 1).
        child->SetParent(nullptr, false);
        ExpectNear(child->GetPosition(), {0, 0, 1});
        EXPECT_THROW(parent->SetParent(parent.Get()), std::logic_error);
    }

    TEST_F(WorldTest, FindsByNameAndPath)
    {
        const Ref<Object> root = world::Create("MainFrame");
        const Ref<Object> slot = world::Create("UiSlot", world::Create("UI Root", root.Get()).Get());
        const Ref<Object> off = world::Create("Off", root.Get());
        off->SetActive(false);
        EXPECT_EQ(world::Find("/MainFrame/UI Root/UiSlot"), slot);
        EXPECT_EQ(world::Find("UI Root/UiSlot"), slot);
        EXPECT_EQ(world::Find("UiSlot"), slot);
        // A leading slash ties the path to a root, and UiSlot is none. Without the slash a path
        // may begin deeper in the tree, as above.
        EXPECT_FALSE(world::Find("/UiSlot"));
        // The search through the world passes over inactive objects, while FindChild on the parent
        // finds them.
        EXPECT_FALSE(world::Find("Off"));
        EXPECT_EQ(root->FindChild("Off"), off);
        EXPECT_EQ(root->FindDeep("UiSlot"), slot);
        EXPECT_EQ(root->FindDeep("MainFrame"), root);
        off->Add<Bag>();
        // Component searches skip inactive objects too, unless they are told to include them.
        EXPECT_FALSE(root->FindDown<Bag>());
        EXPECT_TRUE(root->FindDown<Bag>(true));
        EXPECT_FALSE(world::First<Bag>());
        EXPECT_EQ(world::All<Bag>(true).size(), 1u);
    }

    TEST_F(WorldTest, MessagesCallRegisteredMethodsOnly)
    {
        const Ref<Object> root = world::Create("Root");
        Bag& below = world::Create("Child", root.Get())->Add<Bag>();
        const Value name = "new";
        root->Broadcast("Rename", {&name, 1});
        EXPECT_EQ(below.title, "new");
        // Unlike Broadcast, Send does not go down to the children, and the root has no component
        // of its own to answer.
        EXPECT_FALSE(root->Send("Rename", {&name, 1}));
        // Bag has this method but does not list it in METHODS.
        EXPECT_FALSE(below.GetObject().Send("OnCreated"));
        EXPECT_FALSE(below.GetObject().Send("Rename")) << "it wants an argument";
        EXPECT_TRUE(below.GetObject().Send("Sum", {&name, 1})) << "it takes fewer";
    }
}
