// What the scene kernel costs: components that are called every frame, and copies of templates.
#include "Engine/Scene/Loop.h"
#include "Engine/Scene/World.h"

#include <benchmark/benchmark.h>

#include <memory>

// Does as little as a component can in its frame, so the time is that of the calling and not of
// the work.
class Counter : public Component {
public:
    int count = 0;
    void OnFrame() override { count++; }
    FIELDS(Counter, count)
};

static void ComponentsWithAFrame(benchmark::State& state)
{
    for (int i = 0; i < 10000; i++)
        world::Create("Thing")->Add<Counter>();
    // The first frame after creating the objects is left out of the measurement.
    loop::RunFrame(0.01);
    for (auto _ : state)
        loop::RunFrame(0.01);
    loop::Shutdown();
}
BENCHMARK(ComponentsWithAFrame)->Unit(benchmark::kMicrosecond);

// The same number of virtual calls on plain objects, to compare with.
struct Plain {
    int count = 0;
    virtual ~Plain() = default;
    virtual void Call() { count++; }
};
static void PlainCalls(benchmark::State& state)
{
    // Each object is allocated on its own and reached through a pointer, so the calls cannot
    // simply run along one array of objects.
    std::vector<std::unique_ptr<Plain>> things(10000);
    for (auto& thing : things)
        thing = std::make_unique<Plain>();
    for (auto _ : state)
        for (const auto& thing : things)
            thing->Call();
}
BENCHMARK(PlainCalls)->Unit(benchmark::kMicrosecond);

// Stands for a widget: a dozen fields of several kinds.
class Element : public Component {
public:
    int width = 100, height = 40, depth = 0;
    float alpha = 1;
    Color color, effect;
    Vec3 offset;
    bool isOn = true;
    std::string text = "Some text of a label", sprite = "button";
    // Points to another object of the same template, so copying also has a reference to deal with
    // and not just values.
    Ref<Object> anchor;
    std::vector<int> numbers{1, 2, 3};
    FIELDS(Element, width, height, depth, alpha, color, effect, offset, isOn, text, sprite, anchor, numbers)
};

static void CloneOf100(benchmark::State& state)
{
    const Ref<Object> original = world::CreateTemplate("Screen");
    Ref<Object> group;
    for (int i = 0; i < 99; i++) {
        // Ten of the 99 passes make a group and the other 89 an element; with the screen that is
        // 100 objects. The pass for i = 0 makes a group, so an element finds one to hang under.
        if (i % 10 == 0)
            group = world::CreateTemplate("Group", original.Get());
        else
            world::CreateTemplate("Element", group.Get())->Add<Element>().anchor = group;
    }
    for (auto _ : state) {
        const Ref<Object> copy = world::Clone(*original);
        state.PauseTiming();
        world::DestroyNow(copy);
        // The frame after destroying runs with the clock stopped too, so what it does is not
        // charged to the next copy.
        loop::RunFrame(0.01);
        state.ResumeTiming();
    }
    loop::Shutdown();
}
BENCHMARK(CloneOf100)->Unit(benchmark::kMicrosecond);
