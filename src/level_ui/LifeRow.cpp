/*
 * Keeps a grid of heart images in step with the lives of a run and animates a loss. Show is the
 * entry point: it stores the new count first, because both ShowHearts and ShowLoss read
 * `remaining`.
 */
#include "level_ui/LifeRow.h"

#include "engine/object/Register.h"
#include "engine/object/Template.h"
#include "engine/ui/Style.h"

#include <fmt/format.h>

REGISTER(LifeRow)

static constexpr size_t heartsPerRow = 3;

void LifeRow::Show(int left, int total) {
    const int before = std::exchange(remaining, left);
    livesText->text = fmt::format("{}/{}", left, total);
    livesText->colour = Style::Colour(left < 2 ? "lives-low" : "lives");
    livesText->SetActive(size_t(total) > heartsPerRow); // a single row of hearts needs no number
    ShowHearts(size_t(total));
    if (left < before) ShowLoss(before - left);
}

void LifeRow::ShowHearts(size_t total) {
    while (hearts.size() < total) {
        constexpr float distance = 62; // units from one heart to the next
        auto heart = Instantiate(heartTemplate, &object())->Get<Image>();
        // Index 4, the fifth heart, gets column 1 and row 1, so it sits at 62, 62.
        heart->rect().left = distance * float(hearts.size() % heartsPerRow);
        heart->rect().top = distance * float(hearts.size() / heartsPerRow);
        hearts.push_back(heart);
    }
    for (size_t i = 0; i < hearts.size(); ++i) {
        // Surplus hearts are hidden, not destroyed, so a later run with more lives can reuse them.
        hearts[i]->SetActive(i < total);
        hearts[i]->colour = Style::Colour(int(i) < remaining ? "rose" : "off");
    }
}

void LifeRow::ShowLoss(int lost) {
    if (size_t(remaining) >= hearts.size()) return;
    // The first lost heart has the index of the new count: going from 3 to 1 plays heart 1 and
    // shows "-2".
    const Ref<Image>& heart = hearts[size_t(remaining)];
    heart->object().Get<Pop>()->Play();
    lostText->rect().left = heart->rect().inParent().low.x;
    lostText->object().Get<Text>()->text = std::to_string(-lost);
    lostText->Play();
}
