#include "level_ui/LifeRow.h"

#include "engine/object/Register.h"
#include "engine/object/Template.h"
#include "engine/ui/Style.h"

#include <fmt/format.h>

REGISTER(LifeRow)

static constexpr size_t inRow = 3;

void LifeRow::Show(int left, int total) {
    const int before = std::exchange(mCurLife, left);
    hpTxt->text = fmt::format("{}/{}", left, total);
    hpTxt->colour = Style::Colour(left < 2 ? "lives-low" : "lives");
    hpTxt->SetActive(size_t(total) > inRow); // players can count a single row at a glance
    ShowHearts(size_t(total));
    if (left < before) ShowLoss(before - left);
}

void LifeRow::ShowHearts(size_t total) {
    while (hpObjs.size() < total) {
        constexpr float pitch = 62;
        auto heart = Instantiate(hpTemplate, &object())->Get<Image>();
        heart->rect().left = pitch * float(hpObjs.size() % inRow);
        heart->rect().top = pitch * float(hpObjs.size() / inRow);
        hpObjs.push_back(heart);
    }
    for (size_t i = 0; i < hpObjs.size(); ++i) {
        hpObjs[i]->SetActive(i < total);
        hpObjs[i]->colour = Style::Colour(int(i) < mCurLife ? "rose" : "off");
    }
}

void LifeRow::ShowLoss(int lost) {
    if (size_t(mCurLife) >= hpObjs.size()) return;
    const Ref<Image>& heart = hpObjs[size_t(mCurLife)];
    heart->object().Get<Pop>()->Play();
    hpReduceTxt->rect().left = heart->rect().inParent().low.x;
    hpReduceTxt->object().Get<Text>()->text = std::to_string(-lost);
    hpReduceTxt->Play();
}
