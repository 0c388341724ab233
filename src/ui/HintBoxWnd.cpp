#include "ui/HintBoxWnd.h"

#include "engine/object/Register.h"
#include "engine/object/Template.h"
#include "engine/time/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"

REGISTER(HintBoxWnd)
const auto Windows::HintBoxWnd = ::HintBoxWnd::Name();

namespace {
constexpr float fadeSeconds = 0.3f, lineGap = 16;
constexpr size_t maxWaiting = 2, maxShown = 3;

std::string PageName() {
    const auto page = WindowRegistry::ActiveWindow();
    return page ? page->object().name : "";
}

/// True for controls so large that they must be scenery or a glow behind the page.
bool IsBackdrop(const Control& control, vec2 size) {
    return size.x > Style::Length("column") || size.y > 0.6f * Canvas::Size().y ||
           (size.x > 800 && dynamic_cast<const Image*>(&control));
}

/// Returns the areas of everything on the page and in front of it, except for backdrops.
std::vector<Area> TakenAreas(const Window& page) {
    std::vector<Area> taken;
    bool isInFront = false;
    for (auto& control : UIRoot::Instance().object().AllBelow<Control>()) {
        isInFront |= &control->object() == &page.object();
        const Area area = control->rect().inCanvas();
        if (isInFront && !IsBackdrop(*control, area.size())) taken.push_back(area);
    }
    return taken;
}

/// Returns the top edge of the free place nearest to the middle of the screen. If nothing is free, returns a place at
/// the bottom of the page's list, or in the middle if there is no list.
float FindFreeTop(vec2 size) {
    constexpr float step = 8, margin = 12;
    const auto page = WindowRegistry::ActiveWindow();
    if (!page) return size.y / 2;
    const std::vector<Area> taken = TakenAreas(*page);
    const vec2 half = size / 2.0f + margin;
    for (float distance = 0; distance < Canvas::Size().y / 2 - half.y; distance += step)
        for (const float middle : {-distance, distance}) {
            const Area line{vec2(0, middle) - half, vec2(0, middle) + half};
            if (std::ranges::none_of(taken, [&](const Area& one) { return one.Overlaps(line); }))
                return middle + size.y / 2;
        }
    const auto list = page->object().Below<ScrollRect>();
    return list ? list->rect().inCanvas().low.y + margin + size.y : size.y / 2;
}

void FadeOut(const Ref<SceneObject>& line) {
    auto& group = *line->Get<Group>();
    Tween::KillAll(group);
    Tween::To(group, group.alpha, 0, fadeSeconds)->OnComplete([line] { line->Destroy(); });
}
} // namespace

void HintBoxWnd::Show(const std::string& text) { HintBoxWnd::Open()->Enqueue(text); }

void HintBoxWnd::Show(const std::string& text, float seconds) {
    HintBoxWnd::Open()->shownSeconds = seconds;
    Show(text);
}

void HintBoxWnd::OnOpen() { lineTemplate->SetActive(false); }

/// Adds a hint to the queue, even if `maxWaiting` hints are already in it: `OnFrame` then drops the oldest one.
void HintBoxWnd::Enqueue(const std::string& text) {
    if (waiting.size() <= maxWaiting) waiting.push_back(text);
}

void HintBoxWnd::OnFrame() {
    std::erase_if(lines, [](auto& line) { return !line; });
    if (!lines.empty()) HideOldHints();
    if (waiting.size() > maxWaiting) waiting.pop_front();
    secondsToNext -= Time::delta;
    if (waiting.empty() || secondsToNext > 0) return;
    secondsToNext = fadeSeconds;
    const std::string next = waiting.front();
    waiting.pop_front();
    ShowLine(next);
}

/// Hides the hints of a page when the player leaves it. Hints shown while something loads are meant for the next page.
void HintBoxWnd::HideOldHints() {
    const std::string now = PageName(), before = std::exchange(page, now);
    if (now == before || before == Windows::LoadingWnd.text) return;
    std::ranges::for_each(lines, FadeOut);
    lines.clear();
}

void HintBoxWnd::ShowLine(const std::string& words) {
    if (!lineTemplate) return; // already logged
    const Motion motion = "hint";
    page = PageName();
    const auto same = std::ranges::find(lines, words, [](auto& line) { return line->template Below<Text>()->text; });
    if (same != lines.end()) return RestartTime(*same);
    const float distance = lines.empty() ? 0 : Rect::Of(*lines.front())->height + lineGap;
    for (auto& line : lines) line->MoveTo(line->position + vec3(0, distance, 0), fadeSeconds / 2);
    for (; lines.size() >= maxShown; lines.pop_back()) FadeOut(lines.back());

    auto line = Instantiate(lineTemplate, &object());
    line->SetActive(true);
    auto text = line->Below<Text>();
    text->text = words;
    Rect& place = *Rect::Of(*line);
    place.width = std::min(text->preferredWidth() + 88, Style::Length("column"));
    place.height += text->preferredHeight() - text->line; // long hints take several lines
    line->Get<Group>()->alpha = 0;
    if (lines.empty()) object().position.y = FindFreeTop({place.width, place.height});
    line->position.y = motion.up.at(0);
    line->MoveTo({0, motion.up.at(1), 0}, motion.time.at(0))->Use(motion.ease);
    lines.insert(lines.begin(), line);
    RestartTime(line);
}

void HintBoxWnd::RestartTime(const Ref<SceneObject>& line) {
    const Motion motion = "hint";
    auto& group = *line->Get<Group>();
    Tween::KillAll(group);
    Tween::To(group, group.alpha, 1, motion.time.at(0));
    Tween::To(group, group.alpha, 0, motion.out)->Wait(motion.time.at(0) + shownSeconds)->OnComplete([line] {
        line->Destroy();
    });
}

void HintBoxWnd::ShowSample() {
    Enqueue("@result_info");
    Enqueue("@video_failed");
}
