/*
 * Puts fixed results, a countdown and tutorial texts into windows of the game itself. Each
 * ShowSample writes its values straight into the window's fields; none reads SampleState(), so
 * every window has a single look. InGameMainWnd sets only its style and otherwise appears as laid
 * out.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Progress.h"
#include "home/UISongItem.h"
#include "ui/InfiniteScroll.h"
#include "ui/NumberText.h"
#include "ui/Stars.h"
#include "ui/WindowBase.h"

// Stand in for older forms of windows, which only the workshop opens, until these are written.

namespace {

class SettlementWnd final : public WindowBase<SettlementWnd> {
public:
    Ref<Text> songName, author, bestScore;
    Ref<NumberText> score, reward;
    Ref<Progress> processFill;
    std::array<Ref<UIPrize>, 3> star;
    Ref<Pop> newRecord;
    Ref<InfiniteScroll> scroll;
    Ref<Button> btnTriple, btnBack, btnEndless, btnFavorite, btnShare, btnReplay, btnNext;
    FIELDS(songName, author, bestScore, score, reward, processFill, star, newRecord, scroll, btnTriple, btnBack,
           btnEndless, btnFavorite, btnShare, btnReplay, btnNext)

protected:
    void OnOpen() override { WinStyle = ShowResources; }
    void ShowSample() override {
        auto& songs = SongTable::Instance();
        songName->text = songs.GetItem(1005)->Name;
        author->text = songs.GetItem(1005)->Author;
        score->value = 48210;
        // Lower than the score of 48210, to agree with the new record played below.
        bestScore->text = "46,900";
        reward->value = 224;
        btnTriple->text = "+72";
        processFill->value = 0.94f;
        // The first two stars are shown as won, the third as missed.
        for (size_t i = 0; i < star.size(); ++i) star[i]->Show("star", i < 2);
        newRecord->Play();
        // The row captures the song pointer by value, so it needs neither `id` nor `songs` later.
        for (int id : {1008, 1004, 1002})
            scroll->Add<UISongItem>([song = songs.GetItem(id)](UISongItem& card) { card.Show(*song); });
    }
};
SAMPLE(SettlementWnd)

class ReviveNewWnd final : public WindowBase<ReviveNewWnd> {
public:
    Ref<Progress> countdownFill;
    Ref<Button> btnContinue2, btnBack, btnRetry;
    FIELDS(countdownFill, btnContinue2, btnBack, btnRetry)

protected:
    void ShowSample() override {
        // A still picture of the countdown: nothing here lowers the value.
        countdownFill->value = 0.62f;
        btnBack->SetActive(true);
    }
};
SAMPLE(ReviveNewWnd)

class InGameMainWnd final : public WindowBase<InGameMainWnd> {
public:
    Ref<Button> btnConfirm, btnLogA, btnLogB;
    FIELDS(btnConfirm, btnLogA, btnLogB)

protected:
    void OnOpen() override { WinStyle = ShowResources; }
};
SAMPLE(InGameMainWnd)

class InGameTutorialWnd final : public WindowBase<InGameTutorialWnd> {
public:
    std::array<Ref<SceneObject>, 2> imageBg, slot;
    std::array<Ref<Text>, 2> text;
    Ref<SceneObject> steps, storyPanel;
    Ref<Text> storyText;
    Ref<Button> btnFirstSong, btnSkip, btnLeave;
    FIELDS(imageBg, slot, text, steps, storyPanel, storyText, btnFirstSong, btnSkip, btnLeave)

protected:
    void ShowSample() override {
        // Slot and text go together by index, here 0; the picture is chosen separately and is the
        // second one. The story panel is shown along with the step.
        imageBg[1]->SetActive(true);
        slot[0]->SetActive(true);
        text[0]->text = "@miss_hint";
        storyPanel->SetActive(true);
        storyText->text = "@guide_done";
    }
};
SAMPLE(InGameTutorialWnd)

} // namespace
