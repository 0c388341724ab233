/*
 * Compares the newest write time of the templates and the style sheet at most four times a second.
 * When it differs, both caches are dropped before listeners are told, so that windows they open
 * again use the new files.
 */
#include "engine/ui/TemplateWatcher.h"

#include "engine/Loop.h"
#include "engine/object/Template.h"
#include "engine/store/Files.h"
#include "engine/time/Time.h"
#include "engine/ui/Style.h"

static std::filesystem::file_time_type NewestChange() {
    std::filesystem::file_time_type latest{};
    auto files = Files::List(Files::Assets("templates"), "*.json");
    files.push_back(Files::Assets("style.json"));
    std::error_code error;
    // On an error, last_write_time returns the smallest possible time, which can't win here.
    for (const auto& file : files) latest = std::max(latest, std::filesystem::last_write_time(file, error));
    return latest;
}

Signal<>& TemplateWatcher::OnSaved() {
    static Signal<> saved;
    static const auto watching = Loop::OnLayout().Add([known = NewestChange(), next = Time::real]() mutable {
        if (Time::real < next) return;
        next = Time::real + 0.25;
        if (auto now = NewestChange(); std::exchange(known, now) == now) return;
        Style::Reload();
        Templates::Forget();
        saved();
    });
    (void)watching;
    return saved;
}
