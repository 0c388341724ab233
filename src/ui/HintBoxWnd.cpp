#include "ui/HintBoxWnd.h"

#include "engine/object/Template.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Text.h"

REGISTER(HintBoxWnd)

namespace {
constexpr float pace = 0.3f, between = 16, low = 0.36f;
constexpr size_t mostWaiting = 3, mostShown = 3;
} // namespace

void HintBoxWnd::Show(const std::string& text) {
    auto window = HintBoxWnd::Open();
    window->object().position.y = 0;
    window->Enqueue(text);
}

void HintBoxWnd::ShowLow(const std::string& text) {
    Show(text);
    Instance()->object().position.y = -low * Canvas::Size().y;
}

void HintBoxWnd::Show(const std::string& text, float seconds) {
    HintBoxWnd::Open()->displayTime = seconds;
    Show(text);
}

void HintBoxWnd::OnOpen() { lineTemplate->SetActive(false); }

void HintBoxWnd::Enqueue(const std::string& text) {
    if (waiting.size() < mostWaiting) waiting.push_back(text);
}

void HintBoxWnd::OnFrame() {
    while (waiting.size() >= mostWaiting) waiting.pop_front(); // of a burst only the newest are read
    pause -= Time::delta;
    if (waiting.empty() || pause > 0) return;
    pause = pace;
    const std::string next = waiting.front();
    waiting.pop_front();
    ShowLine(next);
}

void HintBoxWnd::ShowLine(const std::string& words) {
    if (!lineTemplate) return; // the log has said so
    const Motion motion = "hint";
    std::erase_if(lines, [](auto& line) { return !line; });
    const float way = lines.empty() ? 0 : Rect::Of(*lines.front())->height + between;
    for (auto& line : lines) line->MoveTo(line->position + vec3(0, way, 0), pace / 2);
    for (; lines.size() >= mostShown; lines.pop_back()) {
        auto& group = *lines.back()->Get<Group>();
        Tween::KillAll(group);
        Tween::To(group, group.alpha, 0, pace)->OnComplete([line = lines.back()] { line->Destroy(); });
    }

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
