#include "ui/InfiniteScroll.h"

#include "engine/object/Template.h"

REGISTER(InfiniteScroll)

void InfiniteScroll::OnCreate() {
    content = &SceneObject::New("content", &object())->Add<Rect>();
    scroll().content = content->object();
    scroll().onMoved += [this](float) { ShowRows(); };
}

void InfiniteScroll::Add(const std::string& name, Function<void(SceneObject&)> fill, float height) {
    Kind& kind = kinds[name];
    if (kind.name.empty()) {
        kind.name = name;
        if (auto original = Templates::Get(name)) kind.height = Rect::Of(*original)->size().y;
    }
    entries.push_back(std::make_shared<Entry>(&kind, std::move(fill), std::isnan(height) ? kind.height : height));
    isPlaced = false;
}

void InfiniteScroll::Remove(const SceneObject& row) {
    auto found = std::ranges::find_if(entries, [&](auto& entry) { return entry->row == &row; });
    if (found == entries.end()) return;
    Hide(**found);
    entries.erase(found);
    isPlaced = false;
}

void InfiniteScroll::Clear() {
    for (auto& entry : entries) Hide(*entry);
    entries.clear();
    isPlaced = false;
}

void InfiniteScroll::Refresh() {
    for (auto& entry : std::vector(entries)) Fill(entry);
}

void InfiniteScroll::MoveTo(size_t entry, float seconds) {
    if (!isPlaced) PlaceEntries();
    if (entry >= entries.size()) return;
    const float most = std::max(content->height - scroll().viewHeight(), 0.0f);
    Tween::To(scroll(), scroll().offset, std::min(entries[entry]->top - paddingTop, most), seconds);
}

void InfiniteScroll::OnLateFrame() {
    if (isPlaced) return;
    PlaceEntries();
    ShowRows();
}

void InfiniteScroll::PlaceEntries() {
    float top = paddingTop;
    for (auto& entry : entries) {
        entry->top = top;
        if (entry->row) Rect::Of(*entry->row)->top = top;
        top += entry->height + gap;
    }
    content->height = entries.empty() ? 0 : top - gap + paddingBottom;
    isPlaced = true;
}

void InfiniteScroll::ShowRows() {
    if (!isPlaced) return; // soon
    const float from = scroll().offset, to = from + scroll().viewHeight();
    std::vector<std::shared_ptr<Entry>> coming;
    for (auto& entry : entries) {
        const bool inView = entry->top < to && entry->top + entry->height > from;
        if (inView && !entry->row) coming.push_back(entry);
        if (!inView) Hide(*entry);
    }
    for (auto& entry : coming) {
        auto& idle = entry->kind->idle;
        if (idle.empty()) {
            entry->row = Instantiate(entry->kind->name, &content->object());
        } else {
            entry->row = idle.back();
            idle.pop_back();
            entry->row->SetActive(true);
        }
        if (auto* rect = Rect::Of(*entry->row)) rect->top = entry->top;
        Fill(entry);
    }
}

void InfiniteScroll::Hide(Entry& entry) {
    if (!entry.row) return;
    entry.row->SetActive(false);
    entry.kind->idle.push_back(std::exchange(entry.row, nullptr));
}

void InfiniteScroll::Fill(const std::shared_ptr<Entry>& entry) {
    if (entry->row) Guard(*this, entry->kind->name, [&] { entry->fill(*entry->row); });
}
