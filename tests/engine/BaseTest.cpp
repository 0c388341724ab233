/*
 * Checks object lifetimes, signals, callbacks, field lists, enum names and resettable globals. The
 * lifetime tests end a Lamp by hand and look at what its references do before and after
 * Memory::Free. The signal and callback tests change the handlers while they run and compare what
 * was called.
 */
#include "engine/base/Fields.h"
#include "engine/base/Global.h"
#include "engine/base/Names.h"
#include "engine/base/Signal.h"

#include <gtest/gtest.h>

namespace {

struct Lamp : Living {
    int light = 1;
    void End() { EndLife(); }
};

struct IdleLamp : Lamp {
    static constexpr bool allowsEmptyRefs = true;
};

TEST(Living, OnlyAKeepCanReadAnEndedObject) {
    auto* lamp = new Lamp;
    Ref<Lamp> ref = lamp;
    Keep<Lamp> keep = ref;
    lamp->End();
    EXPECT_FALSE(ref);
    EXPECT_THROW(ref->light = 2, EmptyRef);
    Memory::Free();
    EXPECT_EQ(1, keep->light);
    Lamp* next = new Lamp; // reuses the memory that `ref` still points to
    EXPECT_FALSE(ref);
    next->End();
    Memory::Free();
}

TEST(Living, ARefToAnInterfaceEqualsARefToItsObject) {
    struct Switch {
        virtual ~Switch() = default;
    };
    struct SwitchedLamp : Lamp, Switch {};
    auto* lamp = new SwitchedLamp;
    // Switch has no life of its own, so the ref is given that of the whole object. The two refs
    // must be equal even if the Switch part lies at another address than the object.
    const Ref<Switch> ref(lamp, lamp->ownLife());
    EXPECT_TRUE(ref == Ref<SwitchedLamp>(lamp));
    lamp->End();
    Memory::Free();
}

TEST(Living, SomeTypesAllowEmptyRefs) {
    Ref<IdleLamp> none;
    none->light = 5;
    // The 5 written through the empty ref must not last: the next read gives the default again.
    EXPECT_EQ(1, none->light);
}

TEST(Signal, SkipsHandlersAddedOrRemovedDuringACall) {
    Signal<> signal;
    std::string calls;
    // Captured by reference, because the first handler needs a token that exists only after the
    // second Add.
    Signal<>::Token second = 0;
    signal.Add([&] {
        calls += "a";
        signal.Remove(second);
        signal.Add([&] { calls += "d"; });
    });
    second = signal.Add([&] { calls += "b"; });
    signal.Add([&] { calls += "c"; });
    signal();
    EXPECT_EQ("ac", calls);
}

TEST(Signal, AFailingHandlerDoesNotStopTheOthers) {
    Signal<> signal;
    int calls = 0;
    // The exception must stay inside the signal, or the call below would throw and the second
    // handler would not count.
    signal.Add([] { throw std::runtime_error("on purpose"); });
    signal.Add([&] { ++calls; });
    signal();
    EXPECT_EQ(1, calls);
}

TEST(Signal, HandlersEndWithTheirOwner) {
    Signal<int> signal;
    auto* lamp = new Lamp;
    int sum = 0;
    signal.Add(*lamp, [&](int n) { sum += n; });
    signal(1);
    lamp->End();
    signal(10);
    EXPECT_EQ(1, sum);
    // The second call must drop the handler or find it gone, so sum stays 1 instead of reaching
    // 11.
    EXPECT_TRUE(signal.empty());
    Memory::Free();
}

TEST(Callback, AReplacedHandlerStillFinishes) {
    Callback<> callback;
    std::string calls;
    callback = [&, text = std::string("a long text that is on the heap, not in the handler")] {
        // This replaces the handler that is running. If that destroyed it at once, the next line
        // would read a text that is gone. The first call adds "a", the second "new".
        callback = [&] { calls += "new"; };
        calls += text.substr(0, 1);
    };
    callback();
    callback();
    EXPECT_EQ("anew", calls);
}

struct Star {
    int count = 1;
    std::string title = "x";
    FIELDS(count, title)
};
struct BigStar : Star {
    float size = 2;
    FIELDS_OF(Star, size)
};

TEST(Fields, OfTheBaseClassComeFirst) {
    std::string names;
    BigStar().EachField([&](const char* name, auto&) { names += name + std::string(" "); });
    EXPECT_EQ("count title size ", names);
}

enum class Ease { Linear, OutQuad = 3 };

TEST(Names, MatchTheSpellingInFiles) {
    EXPECT_EQ(Ease::OutQuad, Names::Find<Ease>("out-quad"));
    EXPECT_EQ("OutQuad", Names::Of(Ease::OutQuad));
    // A name has to match as a whole, and "out" is only the start of "out-quad".
    EXPECT_EQ(std::nullopt, Names::Find<Ease>("out"));
}

Global<int> count;

TEST(Global, ResetRestoresTheDefault) {
    *count = 5;
    Globals::Reset();
    EXPECT_EQ(0, *count);
}

} // namespace
