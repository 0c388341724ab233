#include "ui/InfiniteScroll.h"

#include "engine/object/Template.h"
#include "engine/ui/Panel.h"

#include <algorithm>

REGISTER(InfiniteScroll)

static constexpr float labelOffset = 85, releaseOffset = labelOffset * 1.5f; ///< of a pull

void InfiniteScroll::OnCreate() {
    content = &SceneObject::New("content", &object())->Add<Rect>();
    scroll().content = content->object();
    scroll().onMoved += [this](float) {
        ShowRows();
        ShowPull();
    };
}

void InfiniteScroll::Add(const std::string& name, Function<void(SceneObject&)> fill, float height) {
    Kind& kind = kinds[name];
    if (kind.name.empty()) {
        kind.name = name;
        if (auto original = Templates::Get(name)) kind.height = Rect::Of(*original)->size().y;
    }
    entries.push_back(
        std::make_shared<Entry>(&kind, std::move(fill), std::isnan(height) ? kind.height : height, 0.0f, group));
    isPlaced = false;
}

void InfiniteScroll::BeginGroup(std::string_view panelKind, float margin) {
    group = groups.emplace_back(std::make_shared<Group>(std::string(panelKind), margin));
}

void InfiniteScroll::Remove(const SceneObject& row) {
    auto found = std::ranges::find_if(entries, [&](auto& entry) { return entry->row == &row; });
    if (found == entries.end()) return;
    Hide(**found);
    entries.erase(found);
    isPlaced = false;
}

void InfiniteScroll::Clear() {
    for (size_t i = entries.size(); i-- > 0;) Hide(*entries[i]); // each row shows its old place again, if it is there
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
    Tween::To(scroll(), scroll().offset, std::min(entries[entry]->top - paddingTop, mostOffset()), seconds);
}

float InfiniteScroll::mostOffset() const { return std::max(content->height - scroll().viewHeight(), 0.0f); }
float InfiniteScroll::pulled() const {
    const float offset = scroll().offset;
    return offset - glm::clamp(offset, 0.0f, mostOffset());
}

void InfiniteScroll::OnLateFrame() {
    if (isPlaced) return;
    PlaceEntries();
    ShowRows();
}

void InfiniteScroll::PlaceEntries() {
    for (auto& one : groups) one->height = 0;
    float top = paddingTop;
    const Group* within = nullptr;
    for (auto& entry : entries) {
        Group* own = entry->group.get();
        if (own != within) {
            top += within ? within->margin : 0;
            if (own) own->top = std::exchange(top, top + own->margin);
            within = own;
        }
        entry->top = top;
        if (entry->row) Rect::Of(*entry->row)->top = top;
        top += entry->height;
        if (own) own->height = top + own->margin - own->top;
        top += gap;
    }
    top += within ? within->margin : 0;
    content->height = entries.empty() ? 0 : top - gap + paddingBottom;
    isPlaced = true;
}

/// Each panel lies behind all rows, and exists only while it is in view.
void InfiniteScroll::ShowGroups() {
    const float from = scroll().offset, to = from + scroll().viewHeight();
    for (auto& one : groups) {
        if (one->height <= 0 || one->top >= to || one->top + one->height <= from) {
            one->panel->Destroy();
            continue;
        }
        if (!one->panel) {
            one->panel = SceneObject::New("group", &content->object());
            one->panel->Add<Panel>().kind = one->panelKind.c_str();
            one->panel->ToFirst();
        }
        Rect& place = *Rect::Of(*one->panel);
        place.left = place.right = 0;
        place.top = one->top;
        place.height = one->height;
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
    place.top = pulled() < 0 ? 0 : Rect::unset;
    place.bottom = pulled() < 0 ? Rect::unset : 0;
    pullLabel->text = far > releaseOffset ? "@list_release" : "@list_pull";
    pullLabel->SetActive(true);
}

void InfiniteScroll::Take(const Pointer&) {
    if (std::abs(pulled()) > releaseOffset) OnPull(pulled() < 0 ? Top : Bottom);
}

void InfiniteScroll::ShowRows() {
    if (!isPlaced) return; // soon
    ShowGroups();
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
