#include "ui/HintBoxWnd.h"

#include "engine/object/Template.h"
#include "engine/time/Time.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

REGISTER(HintBoxWnd)

namespace {
constexpr float pace = 0.3f, between = 16;
constexpr size_t mostWaiting = 3, mostShown = 3;

std::string PageName() {
    const auto page = WindowRegistry::ActiveWindow();
    return page ? page->object().name : "";
}

float PlaceOnPage() {
    const auto page = WindowRegistry::ActiveWindow();
    const auto place = page ? page->object().Find("hintPlace") : nullptr;
    return place ? place->worldPosition().y : 0;
}

void FadeOut(const Ref<SceneObject>& line) {
    auto& group = *line->Get<Group>();
    Tween::KillAll(group);
    Tween::To(group, group.alpha, 0, pace)->OnComplete([line] { line->Destroy(); });
}
} // namespace

void HintBoxWnd::Show(const std::string& text) { HintBoxWnd::Open()->Enqueue(text); }

void HintBoxWnd::Show(const std::string& text, float seconds) {
    HintBoxWnd::Open()->displayTime = seconds;
    Show(text);
}

void HintBoxWnd::OnOpen() { lineTemplate->SetActive(false); }

void HintBoxWnd::Enqueue(const std::string& text) {
    if (waiting.size() < mostWaiting) waiting.push_back(text);
}

void HintBoxWnd::OnFrame() {
    std::erase_if(lines, [](auto& line) { return !line; });
    if (!lines.empty()) FollowPage();
    while (waiting.size() >= mostWaiting) waiting.pop_front(); // of a burst only the newest are read
    pause -= Time::delta;
    if (waiting.empty() || pause > 0) return;
    pause = pace;
    const std::string next = waiting.front();
    waiting.pop_front();
    ShowLine(next);
}

/// What was said about a page ends with it. Only while something loads it is meant for the page that comes.
void HintBoxWnd::FollowPage() {
    const std::string now = PageName(), before = std::exchange(page, now);
    if (now == before || before == "LoadingWnd") return;
    std::ranges::for_each(lines, FadeOut);
    lines.clear();
}

void HintBoxWnd::ShowLine(const std::string& words) {
    if (!lineTemplate) return; // the log has said so
    const Motion motion = "hint";
    page = PageName();
    object().position.y = PlaceOnPage();
    const float way = lines.empty() ? 0 : Rect::Of(*lines.front())->height + between;
    for (auto& line : lines) line->MoveTo(line->position + vec3(0, way, 0), pace / 2);
    for (; lines.size() >= mostShown; lines.pop_back()) FadeOut(lines.back());

    auto line = Instantiate(lineTemplate, &object());
    line->SetActive(true);
    auto text = line->Below<Text>();
    text->text = words;
    Rect& place = *Rect::Of(*line);
    place.width = std::min(text->preferredWidth() + 88, Style::Length("column"));
    place.height += text->preferredHeight() - text->line; // a long hint takes several lines
    auto& group = *line->Get<Group>();
    group.alpha = 0;
    line->position.y = motion.up.at(0);
    line->MoveTo({0, motion.up.at(1), 0}, motion.time.at(0))->Use(motion.ease);
    Tween::To(group, group.alpha, 1, motion.time.at(0));
    Tween::To(group, group.alpha, 0, motion.out)->Wait(motion.time.at(0) + displayTime)->OnComplete([line] {
        line->Destroy();
    });
    lines.insert(lines.begin(), line);
}

void HintBoxWnd::ShowSample() {
    Enqueue("@result_info");
    Enqueue("@video_failed");
}
