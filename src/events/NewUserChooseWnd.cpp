/*
 * Leads new players through two questions, about style and time, to three free songs. `ShowStep`
 * switches between the panels, and its last step calls `ShowSonglist`, which unlocks the songs of
 * the chosen style and previews them in turn. `isChosen` carries the choice from the first step to
 * the last, whereas the answer about time is only logged. `previewIndex` links the previews to the
 * play button, which starts the song heard last.
 */
#include "events/NewUserChooseWnd.h"

#include "content/Covers.h"
#include "engine/base/Random.h"
#include "engine/object/Register.h"
#include "engine/ui/Touch.h"
#include "flow/GameFlowManager.h"
#include "flow/SongPreview.h"
#include "flow/UISongItem.h"
#include "services/EventLog.h"

REGISTER(StyleCard)
REGISTER(AnswerCard)
REGISTER(NewUserChooseWnd)
const auto Windows::NewUserChooseWnd = ::NewUserChooseWnd::Name();

namespace {

struct StyleOfMusic {
    const char *cover, *text;
    std::array<int, 3> songs;
};
/// The styles to choose from, with three songs each.
constexpr StyleOfMusic stylesOfMusic[] = {
    {"moons", "style_evening", {1003, 1001, 1006}},  {"waves", "style_sea", {1008, 1001, 1007}},
    {"umbrellas", "style_rain", {1010, 1003, 1004}}, {"pines", "style_woods", {1006, 1002, 1005}},
    {"tunnel", "style_drive", {1011, 1009, 1012}},   {"rooftops", "style_roofs", {1012, 1002, 1009}}};
constexpr const char* timeAnswers[][2] = {{"comet", "@time_song"}, {"kite", "@time_while"}, {"lamps", "@time_evening"}};

/// Returns the first style that the player has chosen, or the first in the list if they have skipped the question.
const StyleOfMusic& FirstChosen(std::span<const bool> isChosen) {
    // The order of the table decides, not the order of the taps: with waves and pines chosen,
    // waves wins, even if pines was tapped first.
    const auto chosen = std::ranges::find(isChosen, true);
    return stylesOfMusic[chosen == isChosen.end() ? 0 : chosen - isChosen.begin()];
}

} // namespace

// Only changes the look. The choice itself is kept in the window's `isChosen`.
void StyleCard::Select(bool isSelected) {
    selected->SetActive(isSelected);
    picture->colour = Style::Colour(isSelected ? "white" : "haze");
}

void NewUserChooseWnd::OnOpen() {
    layer = UILayer::Guide;
    FillStyles();
    FillAnswers();
    btnNext->onClick = [this] { ShowStep(1); };
    btnAny->onClick = [this] { ShowStep(2); };
    btnPlay->onClick = [this] {
        // The list is empty until the last step, and stays so if none of the style's songs is in
        // the table.
        if (giftSongs.empty()) return;
        GameFlowManager::EnterGame({.song = giftSongs[previewIndex], .from = "taste"});
    };
    ShowStep(0);
}

/// Shows the styles in random order.
void NewUserChooseWnd::FillStyles() {
    // Needs one index per style. If a seventh style were added without a 6 here, the last entry
    // would be 0 and the first style would appear twice.
    std::array<size_t, std::size(stylesOfMusic)> order{0, 1, 2, 3, 4, 5};
    Random::Shuffle(order);
    for (size_t style : order) {
        auto card = Create<StyleCard>(styles);
        card->picture->sprite = Covers::Get(stylesOfMusic[style].cover);
        card->label->text = fmt::format("@{}", stylesOfMusic[style].text);
        card->Select(false);
        card->object().GetOrAdd<Touch>().onClick = [this, style, card](const Pointer&) {
            // `style` is the index in `stylesOfMusic`, not the position on the screen, so
            // shuffling doesn't affect which style `FirstChosen` finds.
            card->Select(isChosen[style] = !isChosen[style]);
            const bool isAnyChosen = std::ranges::count(isChosen, true) > 0;
            styleHint->SetActive(!isAnyChosen);
            btnNext->SetActive(isAnyChosen);
        };
    }
    btnNext->SetActive(false);
}

void NewUserChooseWnd::FillAnswers() {
    for (auto& [cover, text] : timeAnswers) {
        auto answer = Create<AnswerCard>(answers);
        answer->picture->sprite = Covers::Get(cover);
        answer->label->text = text;
        answer->object().GetOrAdd<Touch>().onClick = [this, text](const Pointer&) {
            EventLog::AddPlain("choose_answer", {{"answer", text}});
            ShowStep(2);
        };
    }
}

void NewUserChooseWnd::ShowStep(size_t now) {
    const Ref<SceneObject> panels[] = {panel1, panel2, panel3};
    for (size_t i = 0; i < step.size(); ++i) {
        // Steps already passed stay lit: for `now` = 1, the first two are cyan and the third is
        // off.
        step[i]->fill = i <= now ? "cyan" : "off";
        panels[i]->SetActive(i == now);
    }
    EventLog::AddPlain("choose_step", {{"step", int(now) + 1}});
    // `ShowSonglist` appends to `giftSongs` and to the cards, so a second call would list the
    // songs twice.
    if (now == 2) ShowSonglist();
}

/// Skips a question instead of closing the window.
void NewUserChooseWnd::OnBack() {
    // Goes from the styles to the question about time, and from there to the songs. On the song
    // panel, it does nothing.
    if (!panel3->isActive()) ShowStep(panel2->isActive() ? 2 : 1);
}

/// Unlocks three songs and plays ten seconds of each.
void NewUserChooseWnd::ShowSonglist() {
    constexpr float previewSeconds = 10;
    const StyleOfMusic& style = FirstChosen(isChosen);
    EventLog::AddPlain("choose_style", {{"style", style.text}});
    for (int id : style.songs)
        if (auto* song = SongTable::Instance().Find(id)) {
            song->SetUnlocked();
            giftSongs.push_back(song);
        }
    for (size_t i = 0; i < giftSongs.size(); ++i)
        songs->Add<UISongItem>([this, i](UISongItem& card) {
            card.Show(*giftSongs[i]);
            card.object().GetOrAdd<Touch>().onClick = [this, i](const Pointer&) {
                previewTimer->Cancel(); // keeps the song that the player has chosen
                PlayPreview(i);
            };
        });
    // Without songs, `PlayPreview(0)` would read past the end of the list, and the timer would
    // compute a remainder by zero.
    if (giftSongs.empty()) return;
    PlayPreview(0);
    // The remainder leads from the last song back to the first: with three songs, index 2 is
    // followed by 3 % 3 = 0.
    previewTimer = After(previewSeconds, [this] { PlayPreview((previewIndex + 1) % giftSongs.size()); }, {.times = 0});
}

void NewUserChooseWnd::PlayPreview(size_t which) {
    previewIndex = which;
    heard->Show(*giftSongs[which]);
    SongPreview::Instance().Play(*giftSongs[which]);
}

void NewUserChooseWnd::OnClose() { SongPreview::Instance().HandOver(); }

void NewUserChooseWnd::ShowSample() {
    // Sets by hand what a tap on the second style would do, so the song step shows the songs of
    // "waves".
    isChosen[1] = true;
    btnNext->SetActive(true);
    styleHint->SetActive(false);
    ShowStep(SampleState() == "time" ? 1 : SampleState() == "songs" ? 2 : 0);
}
