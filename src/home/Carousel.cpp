/*
 * Turns a ring of any number of items with only three cells. Dragging moves `place` directly;
 * letting go or SetIndex sets `target`, and OnFrame slides `place` there. Arrange then derives
 * each cell's item, position and size from `place`.
 */
#include "home/Carousel.h"

#include "engine/animate/Approach.h"
#include "engine/base/Geometry.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"

REGISTER(Carousel)

namespace {

/// After a flick, the ring keeps turning as far as its speed would take it in this time, but at most to the next item.
constexpr float flickSeconds = 0.1f;

size_t Wrapped(long place, size_t count) { return size_t(Geometry::Wrap(int(place), int(count))); }

} // namespace

// Cells keep the objects made by the first call, so later calls need the same cell type.
// Forgetting the shown places makes Arrange fill them anew.
void Carousel::ShowCells(size_t number, size_t first, Function<Ref<SceneObject>(const Ref<SceneObject>&)> make,
                         Function<void(SceneObject&, size_t)> fill) {
    count = number;
    fillCell = std::move(fill);
    target = long(first);
    place = float(first);
    velocity = 0;
    isDragged = false;
    isCentred = true;
    for (auto& cell : cells) {
        if (!cell.object) cell.object = make(&object());
        cell.shownPlace.reset();
    }
    Arrange();
}

size_t Carousel::index() const { return count ? Wrapped(target, count) : 0; }

void Carousel::SetIndex(size_t index) {
    if (count == 0) return;
    const long ahead = long(Wrapped(long(index) - target, count)), all = long(count);
    // With 5 items, going from 0 to 4 is 4 ahead; 8 > 5, so the target becomes -1, one step back.
    // Exactly half way round goes forward.
    target += ahead * 2 > all ? ahead - all : ahead;
    isDragged = isCentred = false;
}

bool Carousel::Takes(Pointer::Kind kind) const {
    return count > 1 && (kind == Pointer::DragBegin || kind == Pointer::Drag || kind == Pointer::DragEnd);
}

void Carousel::Take(const Pointer& pointer) {
    isDragged = pointer.kind != Pointer::DragEnd;
    isCentred = false;
    if (pointer.kind == Pointer::DragBegin) velocity = 0;
    // At place 2.3, a speed of 4 adds 0.4, and 2.7 rounds to item 3. A speed of 1 only reaches 2.4
    // and falls back to 2.
    if (pointer.kind == Pointer::DragEnd)
        target = std::lround(place + glm::clamp(velocity * flickSeconds, -0.5f, 0.5f));
    if (pointer.kind != Pointer::Drag) return;
    const float moved = -pointer.moved.x / step;
    place += moved;
    if (Time::delta > 0) velocity = glm::mix(velocity, moved / Time::delta, 0.5f);
    Arrange();
}

void Carousel::OnFrame() {
    if (isDragged) Approach(velocity, 0, 10); // a finger that has come to rest doesn't flick
    if (count == 0 || isDragged || isCentred) return;
    Approach(place, float(target), speed);
    // Less than one unit from the middle, it snaps into place, which ends the slide.
    if (std::abs(float(target) - place) * step < 1) {
        place = float(target);
        isCentred = true;
    }
    Arrange();
    // Comes last, so the callback may call SetIndex or Show without its changes being overwritten.
    if (isCentred) onCentred(index());
}

void Carousel::Arrange() {
    const long middle = std::lround(place);
    for (long i = middle - 1; i <= middle + 1; ++i) {
        Cell& cell = cells[Wrapped(i, cells.size())];
        // At place 2.25, item 2 has size 0.75, item 3 has 0.25, and item 1 is hidden.
        const float away = float(i) - place, size = std::max(1 - std::abs(away), 0.0f);
        cell.object->SetActive(count > 0 && size > 0.01f);
        if (!cell.object->isActive()) continue;
        if (std::exchange(cell.shownPlace, i) != i) fillCell(*cell.object, Wrapped(i, count));
        cell.object->position.x = away * step;
        cell.object->scale = vec3(size);
    }
}
