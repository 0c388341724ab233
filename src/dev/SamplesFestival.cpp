/*
 * Fills the festival's windows with fixed example figures, so that each can be looked at without a
 * running festival. A window's ShowSample reads SampleState() to choose a variant, takes gifts,
 * tasks and songs from the shared tables, and hands them to small items through SetData or Show.
 * The items work out from those numbers which of their parts are visible. They keep no progress of
 * their own, so the caller must pass figures that agree with each other.
 */
#include "content/Localize.h"
#include "content/SpriteManager.h"
#include "data/SmallTables.h"
#include "engine/base/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Progress.h"
#include "ui/BestResult.h"
#include "ui/InfiniteScroll.h"
#include "ui/Present.h"
#include "ui/UIBaseIcon.h"
#include "ui/UITimeView.h"
#include "ui/WindowBase.h"

#include <fmt/format.h>

#include <algorithm>

// Stand in for the festival, until it is written.

namespace {

class ChristmasPopUpWnd final : public WindowBase<ChristmasPopUpWnd, WindowKind::Cover> {
public:
    Ref<UITimeView> timeLeft;
    Ref<Button> btnReceive, btnClose;
    FIELDS(timeLeft, btnReceive, btnClose)

protected:
    // The deadline lies 485 hours ahead of the moment of opening, which is 20 days and 5 hours.
    void ShowSample() override { timeLeft->DeadLine = Calendar::Now() + std::chrono::hours(24 * 20 + 5); }
};
SAMPLE(ChristmasPopUpWnd)

class ChristmasDescWnd final : public WindowBase<ChristmasDescWnd, WindowKind::Cover> {
public:
    Ref<Button> btnClose;
    FIELDS(btnClose)

protected:
};
SAMPLE(ChristmasDescWnd)

/// A gift behind a window of the village.
class XmasGiftItem final : public UIItemBase {
public:
    Ref<Panel> glass;
    Ref<Pop> light;
    Ref<SceneObject> iconRoot, limited, locked, received;
    Ref<Text> amount, lockedText;
    Ref<Button> btnClaim;
    FIELDS(glass, light, iconRoot, limited, locked, received, amount, lockedText, btnClaim)

    void SetData(const XmasGiftData& gift, int snow, bool taken) {
        // Indexed by gift.Type, so the order matters. Types 0 to 2 give an amount of a currency;
        // type 3 is a ball and must carry a WeaponId that the weapon table knows. No other type
        // may reach this method.
        constexpr Reward::Kind kinds[] = {Reward::Snowflakes, Reward::ReviveCoins, Reward::Diamonds};
        const bool isBall = gift.Type == 3, ready = snow >= gift.TargetCount;
        const RewardIconData data = isBall ? RewardIconData(*WeaponTable::Instance().GetItem(gift.WeaponId))
                                           : RewardIconData(kinds[gift.Type], gift.Num);
        Create<UIBaseIcon>(iconRoot)->SetIconData(data, isBall ? 196 : 160);
        // Full strength is kept for a gift that can be claimed now; one still locked or already
        // taken fades to 0.4.
        iconRoot->GetOrAdd<Group>().alpha = ready && !taken ? 1 : 0.4f;
        amount->text = isBall ? "@" + data.mInfo : data.mInfo;
        glass->fill = ready ? "window-lit" : "sky";
        // The edge is set only for a lit window; a dark one keeps the edge it already had.
        if (ready) glass->edge = Style::Colour("#FFEDC7E6");
        light->SetActive(ready && !taken);
        // Locked looks at the snow alone and received at `taken` alone. A gift passed as taken
        // must therefore have reached its target, or both marks show at once.
        locked->SetActive(!ready);
        lockedText->text = fmt::format("{}/{}", snow, gift.TargetCount);
        btnClaim->SetActive(ready && !taken);
        received->SetActive(taken);
    }
};
SAMPLE(XmasGiftItem)

class XmasGiftWnd final : public WindowBase<XmasGiftWnd, WindowKind::Cover> {
public:
    Ref<Text> countText, nextText;
    Ref<SceneObject> gifts;
    Ref<Button> btnClose, btnRank;
    FIELDS(countText, nextText, gifts, btnClose, btnRank)

protected:
    void ShowSample() override {
        const bool last = SampleState() == "last";
        const int snow = last ? 612 : 68;
        countText->text = std::to_string(snow);
        nextText->text = last ? "@gifts_all_lit" : Localize::Name("next_gift", 150);
        // With 68 snowflakes only gift 2 counts as taken. In the "last" state all are taken but 1
        // and 6, which leaves those two to show how an untaken gift looks.
        for (auto& gift : XmasGiftTable::Instance().GetAllItem())
            Create<XmasGiftItem>(gifts)->SetData(gift, snow, gift.Id == 2 || (last && gift.Id != 6 && gift.Id != 1));
    }
};
SAMPLE(XmasGiftWnd)

class ShopStarsRoot final : public UIItemBase {
public:
    std::array<Ref<Pop>, 3> star;
    FIELDS(star)

    void Shine() {
        // The stars follow one another, with delays of 0.2, 0.6 and 1.0.
        for (size_t i = 0; i < star.size(); ++i) After(0.2f + 0.4f * float(i), [this, i] { star[i]->Play(); });
    }
};
SAMPLE(ShopStarsRoot)

class TaskItem final : public UIItemBase {
public:
    Ref<Text> rewardText, content, progressText;
    Ref<Progress> progress;
    Ref<SceneObject> btnClaim, running, btnVideo, btnShare, received;
    FIELDS(rewardText, content, progressText, progress, btnClaim, running, btnVideo, btnShare, received)

    void SetData(const TaskData& task, int now, bool taken) {
        // Tests for equality, so the caller must cap `now` at the target: 5 of 3 would count as
        // unfinished. DailyTaskWnd does this with std::min.
        const bool done = now == task.TargetCount;
        rewardText->text = fmt::format("+{}", task.RewardNum);
        content->text = Localize::Name(task.Info, task.TargetCount);
        // Moves the text into the room left by the hidden progress bar. Nothing moves it back, so
        // SetData expects a newly created item.
        if (done) content->object().position.y = -20;
        if (taken) content->colour = Style::Colour("haze");
        progress->value = float(now) / float(task.TargetCount);
        progress->SetActive(!done);
        progressText->text = fmt::format("{}/{}", now, task.TargetCount);
        progressText->SetActive(!done);
        btnClaim->SetActive(done && !taken);
        received->SetActive(taken);
        // At most one of these three shows, and only while the task is unfinished. A task of a
        // type other than 0, 2 or 6 shows none of them.
        btnShare->SetActive(!done && task.Type == 0);
        btnVideo->SetActive(!done && task.Type == 6);
        running->SetActive(!done && task.Type == 2);
    }
};
SAMPLE(TaskItem)

class DailyTaskWnd final : public WindowBase<DailyTaskWnd, WindowKind::Cover> {
public:
    Ref<Present> giftBox;
    Ref<ShopStarsRoot> shine;
    Ref<SceneObject> light, ready, rows, hint, opened;
    Ref<Progress> progressFill;
    Ref<Text> progressText;
    Ref<Button> btnGiftBox, btnClose;
    FIELDS(giftBox, shine, light, ready, rows, hint, opened, progressFill, progressText, btnGiftBox, btnClose)

protected:
    void ShowSample() override {
        const bool isReady = SampleState() == "ready", isOver = SampleState() == "over", runs = !isReady && !isOver;
        // Progress by position in the task table. at() throws past the fourth entry, so a longer
        // table needs more numbers here; the other two states never read them.
        const std::array now{3, 5, 1, 0};
        int done = 0;
        size_t index = 0;
        for (auto& task : TaskTable::Instance().GetAllItem()) {
            const int count = runs ? std::min(now.at(index), task.TargetCount) : task.TargetCount;
            // In the "ready" state every task is done but only the first three are taken, so a
            // fourth still offers its claim button.
            Create<TaskItem>(rows)->SetData(task, count, isOver || (isReady && index < 3));
            done += count == task.TargetCount;
            ++index;
        }
        // `index` now holds the number of tasks. It must not be zero, because the percentage below
        // is a whole-number division; one task done out of three gives 33%.
        progressFill->value = float(done) / float(index);
        progressText->text = fmt::format("{}%", 100 * done / int(index));
        ready->SetActive(isReady);
        light->SetActive(isReady);
        progressFill->SetActive(runs);
        progressText->SetActive(runs);
        hint->SetActive(runs);
        opened->SetActive(isOver);
        if (isOver)
            giftBox->Open();
        else
            shine->Shine();
    }
};
SAMPLE(DailyTaskWnd)

/// A song on a block of ice.
class PodiumPlace final : public UIItemBase {
public:
    Ref<Image> cover;
    Ref<Text> score, place;
    Ref<SceneObject> light, frame;
    FIELDS(cover, score, place, light, frame)

    void Show(int number, int song, int points) {
        // Zero points mean an empty place: the cover and the number stay, while score, frame and
        // light are hidden. The song must exist in the table even then.
        place->text = std::to_string(number);
        frame->SetActive(points > 0);
        score->SetActive(points > 0);
        score->text = Format("{0:#,0}", points);
        light->SetActive(number == 1 && points > 0);
        cover->sprite = SpriteManager::GetCover(SongTable::Instance().GetItem(song)->Cover);
    }
};
SAMPLE(PodiumPlace)

class ChristmasRankWnd final : public WindowBase<ChristmasRankWnd, WindowKind::Cover> {
public:
    Ref<SceneObject> empty;
    Ref<PodiumPlace> first, second, third;
    Ref<InfiniteScroll> rows;
    Ref<Button> btnClose, btnService;
    FIELDS(empty, first, second, third, rows, btnClose, btnService)

protected:
    void ShowSample() override {
        const bool isEmpty = SampleState() == "empty";
        empty->SetActive(isEmpty);
        btnService->SetActive(!isEmpty);
        first->Show(1, 1005, isEmpty ? 0 : 61480);
        second->Show(2, 1007, isEmpty ? 0 : 58210);
        third->Show(3, 1001, isEmpty ? 0 : 52940);
        if (isEmpty) return;
        rows->BeginGroup("card");
        // Places 4 to 8. Scores fall from 49310 to 37510, below the third place's 52940, and dates
        // run back from 14 to 10 December.
        for (int place = 4; int id : {1002, 1008, 1003, 1006, 1007}) {
            // Place and song are captured by value, since `place` goes on counting after the row
            // is added.
            rows->Add<BestResult>([place, song = SongTable::Instance().GetItem(id)](BestResult& row) {
                row.Show(place, *song, fmt::format("{} December", 18 - place), 61110 - 2950 * place);
            });
            ++place;
        }
        rows->EndGroup();
    }
};
SAMPLE(ChristmasRankWnd)

} // namespace
