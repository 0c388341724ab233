#include "ui/InfiniteScroll.h"

#include "core/ObjectPool.h"
#include "engine/object/Register.h"
#include "engine/ui/Panel.h"

#include <algorithm>

REGISTER(InfiniteScroll)

static constexpr float labelOffset = 85,
                       releaseOffset = labelOffset * 1.5f; ///< how far the list is pulled past its end

void InfiniteScroll::OnCreate() {
    content = &SceneObject::New("content", &object())->Add<Rect>();
    scroll().content = content->object();
    scroll().onMoved += [this](float) {
        ShowRows();
        ShowPull();
    };
}

void InfiniteScroll::Add(const std::string& name, Function<void(SceneObject&)> fill, float length) {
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
    if (!isPlaced) PlaceEntries();
    const float before = seen->from;
    std::ranges::rotate(entries, entries.end() - ptrdiff_t(count));
    PlaceEntries();
    scroll().offset += seen->from - before;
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
    for (auto& entry : entries) Hide(*entry); // in this order, each row is reused for the same place in the new list
    entries.clear();
    for (auto& one : groups) one->panel->Destroy();
    groups.clear();
    group = nullptr;
    isPlaced = false;
}

void InfiniteScroll::Refresh() {
    for (auto& entry : std::vector(entries)) Fill(entry);
}

void InfiniteScroll::MoveTo(size_t entry, float seconds) {
    if (!isPlaced) PlaceEntries();
    if (entry >= entries.size()) return;
    Tween::To(scroll(), scroll().offset, std::min(entries[entry]->from - paddingTop, scroll().maxOffset()), seconds);
}

float InfiniteScroll::pulled() const {
    const float offset = scroll().offset;
    return offset - glm::clamp(offset, 0.0f, scroll().maxOffset());
}

void InfiniteScroll::OnLateFrame() {
    if (isPlaced) return;
    PlaceEntries();
    ShowRows();
}

void InfiniteScroll::PutAt(float from, Rect& row) const { (scroll().sideways ? row.left : row.top) = from; }

void InfiniteScroll::PlaceEntries() {
    for (auto& one : groups) one->length = 0;
    float from = paddingTop;
    const Group* within = nullptr;
    for (auto& entry : entries) {
        Group* own = entry->group.get();
        if (own != within) {
            from += within ? within->margin : 0;
            if (own) own->from = std::exchange(from, from + own->margin);
            within = own;
        }
        entry->from = from;
        if (entry->row) PutAt(from, *Rect::Of(*entry->row));
        from += entry->length;
        if (own) own->length = from + own->margin - own->from;
        from += gap;
    }
    from += within ? within->margin : 0;
    (scroll().sideways ? content->width : content->height) = entries.empty() ? 0 : from - gap + paddingBottom;
    isPlaced = true;
}

/// Shows the panels in view, behind all rows, and removes the others.
void InfiniteScroll::ShowGroups() {
    const float from = scroll().offset, to = from + scroll().viewLength();
    for (auto& one : groups) {
        if (one->length <= 0 || one->from >= to || one->from + one->length <= from) {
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
        PutAt(one->from, place);
        (sideways ? place.width : place.height) = one->length;
    }
}

void InfiniteScroll::ShowPull() {
    const float far = std::abs(pulled());
    const bool shows = OnPull && far > labelOffset;
    if (!shows) return pullLabel->SetActive(false);
    if (!pullLabel) {
        pullLabel = &SceneObject::New("pull", &object())->Add<Text>();
        pullLabel->style = "small";
        pullLabel->rect().height = labelOffset;
    }
    Rect& place = pullLabel->rect();
    const bool sideways = scroll().sideways, isFirst = pulled() < 0;
    (sideways ? place.left : place.top) = isFirst ? 0 : Rect::unset;
    (sideways ? place.right : place.bottom) = isFirst ? Rect::unset : 0;
    pullLabel->text = far > releaseOffset ? "@list_release" : "@list_pull";
    pullLabel->SetActive(true);
}

void InfiniteScroll::Take(const Pointer&) {
    if (std::abs(pulled()) > releaseOffset) OnPull(ScrollDirection((scroll().sideways ? Left : Top) + (pulled() > 0)));
}

void InfiniteScroll::ShowRows() {
    if (!isPlaced) return; // `OnLateFrame` will do it
    ShowGroups();
    const float from = scroll().offset, to = from + scroll().viewLength();
    std::vector<std::shared_ptr<Entry>> coming;
    for (auto& entry : entries) {
        const bool inView = entry->from < to && entry->from + entry->length > from;
        if (inView && !entry->row) coming.push_back(entry);
        if (!inView) Hide(*entry);
    }
    for (auto& entry : coming) {
        entry->row = ObjectPool::Spawn(Templates::Get(entry->kind->name), &content->object(), {}, {1, 0, 0, 0}, 0);
        if (!entry->row) continue; // already logged
        if (auto* rect = Rect::Of(*entry->row)) PutAt(entry->from, *rect);
        Fill(entry);
    }
}

void InfiniteScroll::Hide(Entry& entry) {
    if (!entry.row) return;
    ObjectPool::Recycle(std::exchange(entry.row, nullptr));
}

void InfiniteScroll::Fill(const std::shared_ptr<Entry>& entry) {
    if (entry->row) Guard(*this, entry->kind->name, [&] { entry->fill(*entry->row); });
}
