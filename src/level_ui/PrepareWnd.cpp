/*
 * Introduces a song before its run and turns the player's presses into a mode, a ball, a start or
 * a way home. The chosen mode is kept in the level of GameScene, so Choose changes it there and
 * ShowMode redraws the toggles, best score and prizes from it. OnOpen has to set `song` before
 * Fill, since ShowMode reads it. A visit to the shop only hides this window, and OnShow then
 * refreshes the ball.
 */
#include "level_ui/PrepareWnd.h"

#include "content/Collection.h"
#include "content/ShopOffers.h"
#include "content/StarTask.h"
#include "core/Counters.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "core/Switches.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/RemoteDataTable.h"
#include "data/SongRecord.h"
#include "engine/base/Format.h"
#include "engine/object/Register.h"
#include "engine/time/Time.h"
#include "flow/GameFlowManager.h"
#include "level_ui/GuideWnd.h"
#include "level_ui/SensitiveWnd.h"
#include "music/Sounds.h"
#include "services/EventLog.h"
#include "ui/HintBoxWnd.h"
#include "ui/Keyboard.h"

#include <fmt/format.h>

#include <algorithm>

REGISTER(PrepareWnd)

namespace {

constexpr float secondsPerBall = 2;
constexpr float ballSize = 60, startGlow = 56;

} // namespace

void PrepareWnd::OnOpen() {
    Collection::EndLoan();
    const auto game = GameScene::Instance();
    // Retries don't count as another preparation, but opening without a GameScene does.
    if (!game || !game->level.isRetry) ++Counters::timesPrepared;
    song = game ? game->level.song : SongTable::Instance().FindBySortId(1);
    // This counts openings, so a player who leaves without starting has still raised it.
    ++RecordOf(*song).timesPlayed;
    song->hasDot = false;
    Counters::wasOpened[song->SongId] = true;
    EventLog::AddForSong("show_PrepareWnd", song->SongId, {{"name", song->Name}});

    EventLog::Add("boot_OpenPlaygame");

    Fill(*song);
    // Reacts to the press rather than the finished click, so the run can begin while the finger is
    // still down.
    tapArea->onPress = [this](const Pointer&) { OnTapToPlay(); };
    btnHome->onClick = &Leave;
    btnBall->onClick = [this] { OnClickWeapon(); };
    btnSensitivity->onClick = [] { SensitiveWnd::Open(); };
    for (size_t i = 0; i < mode.size(); ++i)
        mode[i]->onChanged = [this, i](bool on) {
            if (on) Choose(SongData::Mode(i));
        };
    After(0.1f, [this] { PreviewNextBall(); }, {.times = 0, .every = secondsPerBall});

    // At 0 the count isn't raised here, so the guide keeps opening until other code raises it.
    if (Counters::prepareWindowsShown == 0)
        GuideWnd::Open(); // GuideWnd closes this window
    else
        ++Counters::prepareWindowsShown;
}

/// Called when the player comes back from the shop, where they may have chosen another ball.
void PrepareWnd::OnShow() {
    // With 0, the preview begins at the ball in use instead of the one after the last preview.
    previewedBall = 0;
    PreviewNextBall();
    if (PlayerAccount::ballInUse != ballBeforeShop) Keyboard::HideRing(); // so that Enter starts the run
}

void PrepareWnd::Fill(const SongData& played) {
    songName->text = played.Name;
    artist->text = played.Author;
    scoreToBeat->text = Format("{0:#,0}", *RecordOf(played).scoreToBeat);
    mode[SongData::Hard]->SetActive(played.ExistHardLevel == 1);
    mode[SongData::Endless]->SetActive(Switches::Now().endlessFeature);
    btnBall->SetActive(Switches::Now().shopFeature);

    const int task = PlayerAccount::StarTask();
    mode[SongData::Endless]->text = task > 0 ? "@endless" : ""; // a locked mode shows its star task, not its name
    for (size_t i = 0; i < starTask.size(); ++i) {
        // Task 0 shows only the first badge. Tasks 1 and 2 show only the second, and only for
        // songs whose id isn't negative. From task 3 on, both are hidden.
        starTask[i]->SetActive(i == 0 ? task == 0 : task > 0 && task < 3 && played.SongId >= 0);
        starsText[i]->text =
            fmt::format("{}/{}", *PlayerAccount::stars, RemoteDataTable::Instance().StarsForCurrentTask());
    }
    starTask[1]->GetOrAdd<Touch>().onClick = [](const Pointer&) { StarTask::ShowNext(); };
    ballDot->SetActive(!ShopOffers::hasSeenBallButton);
    // The first placement is immediate; MoveButtons is for later changes of side, which slide.
    PlaceButtons();
    PlayerAccount::ballSide.Follow(*this, [this](int) { MoveButtons(); });
    ShowMode();
}

SongData::Mode PrepareWnd::chosenMode() const {
    const auto game = GameScene::Instance();
    return game ? game->level.mode : SongData::Normal;
}

void PrepareWnd::ShowMode() {
    const auto now = chosenMode();
    for (size_t i = 0; i < mode.size(); ++i) mode[i]->on = int(i) == now;
    const bool isEndless = now == SongData::Endless;
    const int best = RecordOf(*song).best(now);
    bestScore->text = Format("{0:#,0}", best);
    own->SetActive(best > 0);
    // The goal disappears once the best score reaches it: with a goal of 5000, a best of 4999
    // still shows it and 5000 doesn't.
    toBeat->SetActive(!isEndless && RecordOf(*song).scoreToBeat > best);
    // Changing the mode may interrupt an earlier routine, which would otherwise go on lighting
    // prizes for the new mode.
    prizeAnimation->Stop();
    prizeAnimation = Run(LightUpPrizes());
}

/// Lights up the player's prizes one by one, once the loading screen is gone.
Routine PrepareWnd::LightUpPrizes() {
    for (auto& one : record) one->Show(SongData::PrizeIcon(chosenMode()), false);
    co_await Until([] { return !WindowRegistry::Find(Windows::LoadingWnd); });
    // The cap keeps the index within the three prize slots.
    const size_t won = std::min(size_t(RecordOf(*song).prizes(chosenMode())), record.size());
    for (size_t i = 0; i < won; ++i) {
        record[i]->lit->Play();
        co_await Seconds(Motion("star").every);
    }
}

void PrepareWnd::Choose(SongData::Mode wanted) {
    const bool wasEndless = chosenMode() == SongData::Endless;
    if (wanted == SongData::Endless && PlayerAccount::StarTask() == 0)
        StarTask::ShowNext();
    else if (auto game = GameScene::Instance())
        game->ChooseMode(wanted);
    // Read again instead of relying on `wanted`, because a locked endless mode or a missing
    // GameScene leaves the mode as it was. The hint therefore appears only when endless is really
    // entered or left, not between normal and hard.
    const bool isEndless = chosenMode() == SongData::Endless;
    if (isEndless != wasEndless) HintBoxWnd::Show(isEndless ? "@endless_on" : "@endless_off");
    // Needed even after a refused choice, to put the pressed toggle back to the actual mode.
    ShowMode();
}

/// Each call shows another of the player's balls, first the one in use. This reminds players that they can choose.
void PrepareWnd::PreviewNextBall() {
    auto& balls = WeaponTable::Instance();
    previewedBall = previewedBall ? balls.NextOwned(previewedBall) : *PlayerAccount::ballInUse;
    auto* ball = balls.Find(previewedBall);
    ballModel->wears = Collection::OrnamentModels();
    // The ornaments are updated before this check, so they change even if the ball doesn't. A
    // player with a single ball sees no repeated pop, and an unknown id keeps the previous model.
    if (!ball || ballModel->ball == ball->Model()) return;
    ballModel->ball = ball->Model();
    ballModel->object().scale = vec3(0.3f * ballSize);
    ballModel->object().ScaleTo(ballSize, 0.4f)->Use(Ease::OutBack);
}

// The sine makes the blur swing between 0.8 and 1.5 times startGlow, from 44.8 to 84, about once
// every 2.1 seconds.
void PrepareWnd::OnFrame() { btnStart->glow.blur = startGlow * (1.15f + 0.35f * float(std::sin(Time::game * 3))); }

void PrepareWnd::OnTapToPlay() {
    if (chosenMode() == SongData::Hard) Counters::suggestsHardRoad = false;
    Messages::LevelStart();
    Close();
}

void PrepareWnd::Leave() {
    // If going home is refused, the tutorial must not be marked as skipped.
    if (!GameFlowManager::GoHome()) return;
    Tutorial::Skip(); // players who leave the tutorial already know the game
    EventLog::Add("guide_back");
}

void PrepareWnd::OnClickWeapon() {
    Sounds::Play(SoundNames::click);
    EventLog::Add("show_gameplay_weapon");
    Windows::ShopWnd.Open({.kind = Reward::Ball});
    auto shop = WindowRegistry::Find(Windows::ShopWnd);
    // Without a shop window nothing would bring this one back, so it must stay visible.
    if (!shop) return;
    ShopOffers::hasSeenBallButton = true;
    ballDot->SetActive(false);
    // OnShow compares this with the ball in use to notice a new choice.
    ballBeforeShop = PlayerAccount::ballInUse;
    shop->returnsTo.emplace_back(this);
    Hide();
}

// Measures the old centres, applies the new layout, then offsets each button back to where it was
// and lets the offset run to 0. A button going from centre 40 to 360 starts at an offset of -320.
// Measuring after PlaceButtons would lose the starting point.
void PrepareWnd::MoveButtons() {
    const std::array buttons{&btnBall->object(), btnOwnPicture.get()};
    const auto centreX = [](SceneObject* button) { return Rect::Of(*button)->inParent().middle().x; };
    std::array<float, buttons.size()> before{};
    std::ranges::transform(buttons, before.begin(), centreX);
    PlaceButtons();
    for (size_t i = 0; i < buttons.size(); ++i) {
        buttons[i]->position.x = before[i] - centreX(buttons[i]);
        buttons[i]->MoveTo(vec3(0), 0.35f)->Use(Ease::OutCubic);
    }
}

/// Puts the ball button on the side that the player has chosen, and the image button on the other side.
void PrepareWnd::PlaceButtons() {
    const bool isRight = PlayerAccount::ballSide == 1;
    const auto place = [](Rect& rect, bool right) {
        // The opposite edge has to be unset, or the previous side would still hold the button.
        rect.left = right ? Rect::unset : 0;
        rect.right = right ? 0 : Rect::unset;
    };
    place(btnBall->rect(), isRight);
    place(*Rect::Of(*btnOwnPicture), !isRight);
}
