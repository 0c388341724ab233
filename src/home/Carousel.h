#pragma once
#include "ui/UIItemBase.h"

/// Things side by side in a ring, of which one stands in the middle. A finger turns it; what is nearest then comes to
/// the middle.
///
///     { "name": "balls", "is": "Carousel", "step": 128 }
///
///     balls->Show<ComWeapon>(owned.size(), inUse, [&](ComWeapon& cell, size_t i) { cell.Show(*owned[i]); });
///     balls->onCentered = [&](size_t i) { Use(*owned[i]); };
class Carousel final : public Control {
public:
    static constexpr bool allowsEmptyRefs = false;

    float step = 128; ///< from one middle to the next
    float beside = 0; ///< size of what stands next to the middle one
    float speed = 15; ///< of what slides to the middle
    FIELDS(step, beside, speed)

    template <class Cell, class Fill>
    void Show(size_t number, size_t first, Fill fill) {
        Begin(
            number, first, [](const Ref<SceneObject>& parent) { return Ref(&Create<Cell>(parent)->object()); },
            [fill = std::move(fill)](SceneObject& cell, size_t i) mutable { fill(*cell.Get<Cell>(), i); });
    }
    void SetIndex(size_t index); ///< it slides there, the shorter way round
    size_t index() const;        ///< of what stands in the middle, or is on its way there

    Callback<size_t> onCentered; ///< a finger or `SetIndex` has brought it there

    bool Takes(Pointer::Kind kind) const override;
    void Take(const Pointer& pointer) override;

private:
    template <class Cell>
    static Ref<Cell> Create(const Ref<SceneObject>& parent) {
        return UIItemBase::Create<Cell>(parent);
    }
    void Begin(size_t number, size_t first, Function<Ref<SceneObject>(const Ref<SceneObject>&)> make,
               Function<void(SceneObject&, size_t)> fill);
    void OnFrame() override;
    void Arrange();

    struct Cell {
        Ref<SceneObject> object;
        long shows = 0;
    };
    std::array<Cell, 3> cells; ///< the ring goes on for ever, and each third place has the same one
    Function<void(SceneObject&, size_t)> fillCell;
    size_t count = 0;
    float place = 0, velocity = 0; ///< in steps, and in steps a second
    long target = 0;
    bool drags = false, arrived = true;
};
