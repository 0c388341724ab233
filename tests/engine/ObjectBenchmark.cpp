#include "engine/Loop.h"
#include "engine/object/Register.h"
#include "engine/object/Scenes.h"
#include "engine/object/Template.h"

#include <benchmark/benchmark.h>

namespace {

/// Does something in every frame, like a ball or a lamp.
class Spinner final : public Component {
protected:
    void OnFrame() override { object().SetEuler({0, Time::game, 0}); }
};

} // namespace

REGISTER(Spinner)

namespace {

/// One frame with 2,000 objects. Four out of five have a parent, and every tenth has a tween.
void AFrameOfTwoThousandObjects(benchmark::State& state) {
    Loop::Reset();
    Ref<SceneObject> parent;
    for (int i = 0; i < 2000; ++i) {
        if (i % 5 == 0) parent = nullptr;
        auto object = SceneObject::New("one", parent);
        object->Add<Spinner>();
        if (i % 10 == 0) object->ScaleTo(2, 1e6f);
        parent = object;
    }
    for (auto _ : state) Loop::Step(1 / 60.0f, false);
    Loop::Reset();
}
BENCHMARK(AFrameOfTwoThousandObjects)->Unit(benchmark::kMicrosecond);

void ATemplateBecomesAnObject(benchmark::State& state) {
    Loop::Reset();
    auto original = Templates::Build(*Node::Parse(R"({ is: "Spinner", children: [
        { name: "a", is: "Spinner", position: [1, 2, 3] },
        { name: "b", is: "Spinner", children: [{ name: "c", is: "Spinner" }, { name: "d" }] } ] })",
                                                  "benchmark"));
    for (auto _ : state) {
        Instantiate(original)->Destroy();
        Memory::Free();
    }
    original->Destroy();
    Loop::Reset();
}
BENCHMARK(ATemplateBecomesAnObject)->Unit(benchmark::kMicrosecond);

} // namespace
