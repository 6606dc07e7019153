/*
 * Reads object templates from JSON text and checks the copies that world::Clone makes of them, as
 * well as the errors for unknown names. In the text, components are keys of their object and
 * references are written as object names.
 */
#include "Engine/Scene/TemplateReader.h"

#include "Engine/Scene/Animator.h"
#include "SceneTest.h"

// Refers to others by name.
struct Pointer : Component {
    Ref<Object> goal;
    // Also filled by object name: "leaf" gives the Animator on that object.
    std::vector<Ref<Animator>> animators;
    FIELDS(Pointer, goal, animators)
};
COMPONENT(Pointer)

class TemplateReaderTest : public SceneTest {};

TEST_F(TemplateReaderTest, BuildsTheTreeWithComponentsAndReferences)
{
    // A single number for the scale counts for all three axes.
    const Ref<Object> read = TemplateReader("Try.json").Read(R"({"name": "top", "layer": "UI", "pos": [1, 2, 3], "scale": 2,
        "Pointer": {"goal": "leaf", "animators": ["leaf"]},
        "children": [{"name": "leaf", "active": false, "Animator": {"controller": "Animators/Figure", "speed": 0.5}}]})");
    const Ref<Object> copy = world::Clone(*read);
    const Ref<Object> leaf = copy->FindChild("leaf");
    EXPECT_EQ(copy->GetLocalPosition(), (Vec3{1, 2, 3}));
    EXPECT_EQ(copy->GetLocalScale(), (Vec3{2, 2, 2}));
    EXPECT_EQ(leaf->layer, copy->layer);
    EXPECT_FALSE(leaf->IsActive());
    EXPECT_EQ(leaf->Get<Animator>()->speed, 0.5f);
    EXPECT_EQ(copy->Get<Pointer>()->goal, leaf) << "in the copy, not in the template";
    EXPECT_EQ(copy->Get<Pointer>()->animators.front(), leaf->Get<Animator>());
    EXPECT_TRUE(errors.empty());
    world::DestroyNow(read);
}

TEST_F(TemplateReaderTest, NamesTheLineOfWhatIsUnknown)
{
    // What is unknown is reported with its line and skipped; the speed that follows the unknown
    // size is still read.
    const Ref<Object> read =
        TemplateReader("Try.json").Read("{\"Nonsense\": {},\n\"Animator\": {\n\"size\": 3, \"speed\": 2},\n\"layer\": \"Moon\"}");
    EXPECT_EQ(TakeErrors(),
        (std::vector<std::string>{"Try.json:1: no such component: Nonsense", "Try.json:3: Animator has no field size",
            "Try.json:4: no such layer: Moon"}));
    EXPECT_EQ(read->Get<Animator>()->speed, 2);
    world::DestroyNow(read);
}
