#pragma once
#include "ui/UIItemBase.h"

/// Shows items side by side in a ring, one of them in the middle. Players turn it with a finger, and the nearest item
/// then slides to the middle.
///
///     { "name": "balls", "is": "Carousel", "step": 128 }
///
///     balls->Show<ComWeapon>(owned.size(), inUse, [&](ComWeapon& cell, size_t i) { cell.Show(*owned[i]); });
///     balls->onCentred = [&](size_t i) { Use(*owned[i]); };
class Carousel final : public Control {
public:
    static constexpr bool allowsEmptyRefs = false;

    float step = 128; ///< units between two items
    float speed = 15; ///< how fast items slide to the middle, see `Approach`
    FIELDS(step, speed)

    /// Shows `number` items, with item `first` in the middle. `fill` is called for each item that becomes visible.
    template <class Cell, class Fill>
    void Show(size_t number, size_t first, Fill fill) {
        ShowCells(
            number, first, [](const Ref<SceneObject>& parent) { return Ref(&Create<Cell>(parent)->object()); },
            [fill = std::move(fill)](SceneObject& cell, size_t i) mutable { fill(*cell.Get<Cell>(), i); });
    }
    void SetIndex(size_t index); ///< not used yet; slides to this item, the shorter way round
    size_t index() const;        ///< returns the item in the middle, or the one on its way there

    Callback<size_t> onCentred; ///< called when an item has reached the middle, after a swipe or `SetIndex`

    bool Takes(Pointer::Kind kind) const override;
    void Take(const Pointer& pointer) override;

private:
    template <class Cell>
    static Ref<Cell> Create(const Ref<SceneObject>& parent) {
        return UIItemBase::Create<Cell>(parent);
    }
    void ShowCells(size_t number, size_t first, Function<Ref<SceneObject>(const Ref<SceneObject>&)> make,
                   Function<void(SceneObject&, size_t)> fill);
    void OnFrame() override;
    void Arrange();

    struct Cell {
        Ref<SceneObject> object;
        /// Place of its item. It keeps counting after a full turn, and is below 0 to the left of the first item.
        std::optional<long> shownPlace;
    };
    std::array<Cell, 3> cells; ///< three are enough, because only the middle item and its neighbours are visible
    Function<void(SceneObject&, size_t)> fillCell;
    size_t count = 0;
    float place = 0;    ///< which item is in the middle; 0.5 is halfway between the first two
    float velocity = 0; ///< items per second
    long target = 0;    ///< place where the ring comes to rest
    bool isDragged = false, isCentred = true;
};
