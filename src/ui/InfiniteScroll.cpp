/*
 * Keeps a record of each entry, and gives it a row only while it is in view. Adding, removing and
 * clearing just mark the list as not placed; `OnLateFrame` then computes all positions at once in
 * `PlaceEntries`, and `ShowRows` recycles the rows that have left the view and fills those that
 * enter it. Scrolling doesn't place the entries again. `Clear` parks its rows in `cleared`, and
 * the next `ShowRows` hands them to new entries or recycles them.
 */
#include "ui/InfiniteScroll.h"

#include "core/ObjectPool.h"
#include "engine/object/Register.h"
#include "engine/ui/Panel.h"

#include <algorithm>

REGISTER(InfiniteScroll)

/// How many units the player has to pull a list past its end before it shows a label, and before it loads more.
static constexpr float showLabelFrom = 85, releaseFrom = showLabelFrom * 1.5f;

void InfiniteScroll::OnCreate() {
    content = &SceneObject::New("content", &object())->Add<Rect>();
    scroll().content = content->object();
    scroll().onMoved += [this](float) {
        ShowRows();
        ShowPull();
    };
}

void InfiniteScroll::Add(const std::string& name, Function<void(SceneObject&)> fill, float length) {
    // Entries keep a pointer to this. That works because a `std::map` doesn't move its elements
    // when it grows.
    Kind& kind = kinds[name];
    if (kind.name.empty()) {
        kind.name = name;
        if (auto original = Templates::Get(name)) kind.length = Rect::Of(*original)->size()[scroll().sideways ? 0 : 1];
    }
    entries.push_back(
        std::make_shared<Entry>(&kind, std::move(fill), std::isnan(length) ? kind.length : length, 0.0f, group));
    isPlaced = false;
}

void InfiniteScroll::BeginGroup(std::string_view panelKind, float margin) {
    group = groups.emplace_back(std::make_shared<Group>(std::string(panelKind), margin));
}

void InfiniteScroll::ToFront(size_t count) {
    if (count == 0 || count >= entries.size()) return;
    const auto seen = entries.front();
    // Entries added in this frame have no position yet, and `before` needs a valid one.
    if (!isPlaced) PlaceEntries();
    const float before = seen->start;
    // With a count of 2, A B C D E becomes D E A B C.
    std::ranges::rotate(entries, entries.end() - ptrdiff_t(count));
    PlaceEntries();
    // Scrolls by as much as the formerly first entry has moved, so the view shows the same rows as
    // before.
    scroll().offset += seen->start - before;
    ShowRows();
}

void InfiniteScroll::Remove(const SceneObject& row) {
    auto found = std::ranges::find_if(entries, [&](auto& entry) { return entry->row == &row; });
    if (found == entries.end()) return;
    Hide(**found);
    entries.erase(found);
    isPlaced = false;
}

void InfiniteScroll::Clear() {
    for (auto& entry : entries) {
        if (!entry->row) continue;
        // Only hides the row instead of recycling it, so that `TakeRow` can find it by its kind.
        entry->row->SetActive(false);
        cleared.push_back(entry);
    }
    entries.clear();
    for (auto& one : groups) one->panel->Destroy();
    groups.clear();
    group = nullptr;
    isPlaced = false;
}

void InfiniteScroll::Refresh() {
    // Loops over a copy, because a fill function may add or remove entries.
    for (auto& entry : std::vector(entries)) Fill(entry);
}

void InfiniteScroll::MoveTo(size_t entry, float seconds) {
    // Places entries that were added just before this call, because their `start` isn't known yet.
    OnLateFrame();
    if (entry >= entries.size()) return;
    Tween::To(scroll(), scroll().offset, std::min(entries[entry]->start - paddingTop, scroll().maxOffset()), seconds);
}

// With a `maxOffset` of 1000, an offset of 1090 gives 90, one of -40 gives -40, and anything from
// 0 to 1000 gives 0.
float InfiniteScroll::pulledPastEnd() const {
    const float offset = scroll().offset;
    return offset - glm::clamp(offset, 0.0f, scroll().maxOffset());
}

void InfiniteScroll::OnLateFrame() {
    if (isPlaced) return;
    PlaceEntries();
    ShowRows();
}

void InfiniteScroll::MoveRowTo(float start, Rect& row) const { (scroll().sideways ? row.left : row.top) = start; }

// Example with a gap of 24 and no top padding: two rows of 100 in a group with margin 12 start at
// 12 and 136. Their panel starts at 0 and is 248 long, and the next row outside the group starts
// at 272.
void InfiniteScroll::PlaceEntries() {
    for (auto& one : groups) one->length = 0;
    float start = paddingTop;
    const Group* within = nullptr;
    for (auto& entry : entries) {
        Group* own = entry->group.get();
        if (own != within) {
            start += within ? within->margin : 0;
            // The panel starts at the old position, and its first row one margin further on.
            if (own) own->start = std::exchange(start, start + own->margin);
            within = own;
        }
        entry->start = start;
        if (entry->row) MoveRowTo(start, *Rect::Of(*entry->row));
        start += entry->length;
        if (own) own->length = start + own->margin - own->start;
        start += gap;
    }
    // A group at the end of the list hasn't had its last margin added yet.
    start += within ? within->margin : 0;
    (scroll().sideways ? content->width : content->height) = entries.empty() ? 0 : start - gap + paddingBottom;
    isPlaced = true;
}

/// Shows the panels in view, behind all rows, and removes the others.
void InfiniteScroll::ShowGroups() {
    const float start = scroll().offset, to = start + scroll().viewLength();
    for (auto& one : groups) {
        // A length of 0 means that no entry belongs to the group any more, since `PlaceEntries`
        // resets all lengths first.
        if (one->length <= 0 || one->start >= to || one->start + one->length <= start) {
            one->panel->Destroy();
            continue;
        }
        if (!one->panel) {
            one->panel = SceneObject::New("group", &content->object());
            one->panel->Add<Panel>().kind = one->panelKind.c_str();
            one->panel->ToFirst();
        }
        Rect& place = *Rect::Of(*one->panel);
        const bool sideways = scroll().sideways;
        (sideways ? place.top : place.left) = (sideways ? place.bottom : place.right) = 0;
        MoveRowTo(one->start, place);
        (sideways ? place.width : place.height) = one->length;
    }
}

void InfiniteScroll::ShowPull() {
    const float far = std::abs(pulledPastEnd());
    const bool isPulled = OnPull && far > showLabelFrom;
    if (!isPulled) return pullLabel->SetActive(false);
    if (!pullLabel) {
        pullLabel = &SceneObject::New("pull", &object())->Add<Text>();
        pullLabel->style = "small";
        pullLabel->rect().height = showLabelFrom;
    }
    Rect& place = pullLabel->rect();
    // The label sticks to the end that is being pulled: one edge is set to 0 and the opposite one
    // is unset.
    const bool sideways = scroll().sideways, isFirst = pulledPastEnd() < 0;
    (sideways ? place.left : place.top) = isFirst ? 0 : Rect::unset;
    (sideways ? place.right : place.bottom) = isFirst ? Rect::unset : 0;
    pullLabel->text = far > releaseFrom ? "@list_release" : "@list_pull";
    pullLabel->SetActive(true);
}

void InfiniteScroll::Take(const Pointer&) {
    if (std::abs(pulledPastEnd()) > releaseFrom)
        OnPull(ScrollDirection((scroll().sideways ? Left : Top) + (pulledPastEnd() > 0)));
}

void InfiniteScroll::ShowRows() {
    if (!isPlaced) return; // `OnLateFrame` places the entries first
    ShowGroups();
    const float start = scroll().offset, to = start + scroll().viewLength();
    // Rows enter only after the loop has recycled those that left, so the pool can reuse them.
    // Filling must also wait, because it may change `entries`.
    std::vector<std::shared_ptr<Entry>> entering;
    for (auto& entry : entries) {
        const bool inView = entry->start < to && entry->start + entry->length > start;
        if (inView && !entry->row) entering.push_back(entry);
        if (!inView) Hide(*entry);
    }
    for (auto& entry : entering) {
        if (!std::ranges::count(entries, entry)) continue; // filling an earlier row has removed this one
        entry->row = TakeRow(*entry->kind);
        if (!entry->row) continue; // already logged
        if (auto* rect = Rect::Of(*entry->row)) MoveRowTo(entry->start, *rect);
        Fill(entry);
    }
    // Recycles the rows that the new list had no use for.
    for (auto& entry : std::exchange(cleared, {})) Hide(*entry);
}

/// Returns a row for an entry that comes into view. After `Clear`, each row gets the same place in the new list, so
/// that the keyboard's ring stays where it is.
Ref<SceneObject> InfiniteScroll::TakeRow(const Kind& kind) {
    // `cleared` keeps the order of the old list, so the first new entry of a kind gets the first
    // old row of that kind.
    const auto former = std::ranges::find_if(cleared, [&](auto& entry) { return entry->kind == &kind; });
    if (former == cleared.end())
        return ObjectPool::Spawn(Templates::Get(kind.name), &content->object(), {}, {1, 0, 0, 0}, 0);
    auto row = (*former)->row;
    cleared.erase(former);
    row->SetActive(true);
    return row;
}

void InfiniteScroll::Hide(Entry& entry) {
    if (!entry.row) return;
    ObjectPool::Recycle(std::exchange(entry.row, nullptr));
}

// Callers must hold their own shared pointer to the entry: if the fill function removes its entry,
// it would otherwise be destroyed while it runs.
void InfiniteScroll::Fill(const std::shared_ptr<Entry>& entry) {
    if (entry->row) Guard(*this, entry->kind->name, [&] { entry->fill(*entry->row); });
}
