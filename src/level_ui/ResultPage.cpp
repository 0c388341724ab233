#include "level_ui/ResultPage.h"

#include "content/BestRuns.h"
#include "content/Localize.h"
#include "content/PrizeCards.h"
#include "content/Share.h"
#include "content/SongSuggestions.h"
#include "content/StarBall.h"
#include "content/StarTask.h"
#include "core/Counters.h"
#include "core/Daily.h"
#include "core/Messages.h"
#include "core/SoundNames.h"
#include "core/Switches.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "data/WeaponTable.h"
#include "engine/base/Format.h"
#include "engine/object/Scenes.h"
#include "engine/ui/Touch.h"
#include "flow/Arrivals.h"
#include "flow/GameFlowManager.h"
#include "flow/SongPreview.h"
#include "flow/SongStarter.h"
#include "home/DIYSongRows.h"
#include "home/SongMaker.h"
#include "level_ui/AllSongsItem.h"
#include "level_ui/DiscoverBallWnd.h"
#include "level_ui/FinaleWnd.h"
#include "music/AudioManager.h"
#include "music/HomeMusic.h"
#include "music/Sounds.h"
#include "play/GameScene.h"
#include "services/EventLog.h"
#include "ui/FlyingIcons.h"
#include "ui/UIResourceBar.h"

#include <fmt/format.h>

namespace {

constexpr float countSeconds = 0.9f;
constexpr float secondsToRead = 2.5f;    // after this time, a window about a new ball covers the finished result
constexpr float secondsUntilMusic = 2;   // the last notes have faded by then
constexpr float fireworksSeconds = 1.2f; // after this time, the page appears
constexpr float secondsToFade = 0.3f;    // short, so that players can start the next run quickly
constexpr int iconCount = 4;             // icons that fly to a counter, whatever the amount

bool IsUnplayable(const DIYSongFile& song) { return !SongMaker::ProblemOf(song.file).empty(); }

} // namespace

void ResultPage::OnOpen() {
    sharedBars = HideResources; // the page has its own bar, which shows the old amounts until the icons arrive
    ConnectButtons();
    const auto game = GameScene::Instance();
    if (!game || !Performance::Instance()->HasStarted()) return;
    game->EndRun();
    const RunResult& runResult = game->result;
    const float wait = runResult.isFinished ? fireworksSeconds : 0;
    group().alpha = 0;
    IgnoreTouches(); // players shouldn't press buttons that they can't see yet
    Fade(1)->Wait(wait)->OnComplete([this] {
        touchBlocker->Destroy();
        camera = Scenes::Any<Camera>();
        if (camera) camera->SetEnabled(false); // the page hides the level completely
    });
    After(wait, [] { FinaleWnd::Name().Close(); }); // its score would show through the page
    object().Below<UIResourceBar>(true)->Await(runResult.diamonds, runResult.collectedStars);
    Show(runResult);
    After(runResult.isFinished ? secondsUntilMusic : 0, [] {
        if (AudioManager::Instance().previewId == -1) HomeMusic::Play();
    });
}

void ResultPage::ShowSample() {
    auto* song = SongTable::Instance().Find(1005);
    if (!song || result.song) return; // a real run is already shown
    if (SampleState() != "lent") song->SetUnlocked();
    const bool isFestival = SampleState() == "festival";
    if (isFestival) {
        PlayerAccount::snowflakes = 12480;
        Switches::Now().Xmas_Triple_Snowflake = 1;
    }
    RunScore run;
    run.total = 104052940; // as many digits as a score can have
    BestRuns::SaveIfBest({.song = song, .score = run.total});
    RecordOf(*song).best() = run.total;
    run.perfectPlusCount = 96;
    run.perfectCount = 41;
    run.goodCount = 7;
    Show({.song = song,
          .score = run,
          .stars = 3,
          .newStars = 2,
          .collectedStars = 2,
          .grade = 3,
          .diamonds = 1540,
          .foundDiamonds = 1240,
          .snowflakes = isFestival ? 21 : 0,
          .isNewBest = true,
          .bestBefore = SampleState() == "first" ? 0 : 98765432,
          .keepsStars = SampleState() != "lent",
          .hasFullCombo = SampleState() != "first",
          .progress = 0.94f});
}

void ResultPage::ConnectButtons() {
    for (auto& button : btnReplay) button->onClick = [this] { PlayAgain(result.mode); };
    for (auto& button : btnNext) button->onClick = [this] { OnClickNextLevel(); };
    btnHome->onClick = [this] { OnBack(); };
    btnEndless->SetActive(Switches::Now().endlessFeature);
    btnEndless->onClick = [this] { OnClickEndless(); };
    btnFavourite->onClick = [this] { OnClickFavourite(); };
    btnTriple->onClick = [this] { OnClickTripleReward(); };
    object().GetOrAdd<Touch>().onWheel = [this](const Pointer& wheel) { recommendList->scroll().Take(wheel); };
    Daily::NewDay.Add(*this, [this] { // different songs are free now
        if (!result.song) return;
        ShowSonglist();
        if (nextSong && !OfferOf(*nextSong, true).isOpen()) nextSong = SongSuggestions::Next();
        ShowButtons();
    });
    btnShare->onClick = [this] {
        EventLog::Add("btn_result_share");
        Share::Invite(Localize::Text("share_song", result.song->Name, result.score.total));
    };
}

void ResultPage::Show(const RunResult& runResult) {
    result = runResult;
    songName->text = result.song->Name;
    artist->text = result.song->Author;
    for (size_t i = 0; i < star.size(); ++i)
        star[i]->Show(SongData::PrizeIcon(result.mode), int(i) < result.stars - result.newStars);
    btnTriple->text = Format("+{0:#,0}", VideoDiamonds(result));
    btnTriple->SetActive(result.foundDiamonds > 0);
    ShowSnowflakes();
    ShowBest();
    ShowFavourite();
    numbers = {{reward, result.diamonds}, {snowflakes, result.snowflakes}};
    if (result.isFinished) // FinaleWnd has already counted the score up
        score->value = result.score.total;
    else
        CountUp(score, result.score.total);
    ShowExtras();
    ChooseNextSong();
    ShowSonglist();
    ShowButtons();
    if (result.song->SongId < 0) ReadAlbum();
    animation = Run(ShowResult());
}

void ResultPage::ChooseNextSong() {
    for (const auto* song : DIYSongImporter::NextAfter(*result.song))
        nextOwnSongs.push_back({song->File, song->Name, song->Author});
    if (nextOwnSongs.empty()) nextSong = SongSuggestions::Next();
}

void ResultPage::ShowButtons() {
    // after a lent song, the large button starts the next one, because a restart costs a video
    const bool isLent = !OfferOf(*result.song, true).isOpen();
    const bool isNextLarge = result.stars == 3 || Counters::resultsShown < 2 || isLent;
    layout[0]->SetActive(isNextLarge);
    layout[1]->SetActive(!isNextLarge);
    for (auto& button : btnReplay) button->icon = isLent ? "video" : "replay";
    btnEndless->icon = isLent ? "video" : "endless";
    if (PlayerAccount::StarTask() == 0) { // endless runs are still locked
        btnEndless->icon = "lock";
        btnEndless->colour = btnEndless->letters.colour = Style::Colour("haze");
    }
    ShowNextIcon();
}

void ResultPage::ShowNextIcon() {
    const bool needsVideo = nextOwnSongs.empty() && nextSong && !OfferOf(*nextSong, true).isOpen();
    for (auto& button : btnNext) button->icon = needsVideo ? "video" : "next";
}

/// After one of the player's own songs, offers the files that follow in its folder, even if they have no road yet.
void ResultPage::ReadAlbum() {
    SongMaker::FindNext(*this, *result.song, [this](std::vector<DIYSongFile> files) {
        if (files.empty()) return;
        nextOwnSongs = std::move(files);
        ShowNextIcon();
        if (!isComplete) ShowSonglist(); // later, rows mustn't change while the player is choosing one
    });
}

/// Removes files that turned out to be unplayable after a press on their row or on the next song's button.
void ResultPage::RemoveUnplayableSongs() {
    if (std::erase_if(nextOwnSongs, &IsUnplayable) == 0) return;
    if (nextOwnSongs.empty() && !nextSong) nextSong = SongSuggestions::Next();
    ShowNextIcon();
    ShowSonglist();
}

/// Shows the snowflakes of the run next to its diamonds, and the snowflake counter next to the other counters.
void ResultPage::ShowSnowflakes() {
    const bool hasSnowflakes = result.snowflakes > 0;
    snow->SetActive(hasSnowflakes);
    gemWord->SetActive(!hasSnowflakes);
    tripled->SetActive(Switches::Now().Xmas_Triple_Snowflake == 1);
    snowCount->object().SetActive(hasSnowflakes);
    snowCount->icon->object().GetOrAdd<FlightTarget>().kind = Reward::Snowflakes;
    snowCount->Put(PlayerAccount::snowflakes - result.snowflakes);
}

/// Fills the line below the score with the best score or a hint.
void ResultPage::ShowBest() {
    newBest->SetActive(false);
    const bool isOwn = result.song->SongId < 0 && result.mode == SongData::Normal;
    if ((!result.keepsStars || isOwn) && result.newStars > 0) {
        bestWord->text = isOwn ? "@own_song_stars" : "@lent_stars";
        best->SetActive(false);
        return;
    }
    const int goal = RecordOf(*result.song).scoreToBeat;
    if (result.mode != SongData::Endless && result.bestBefore < goal && result.score.total >= goal) {
        bestWord->text = Localize::Text("goal_beaten", goal);
        best->SetActive(false);
        return;
    }
    const bool isFirst = result.bestBefore == 0;
    const bool missesOneStar = result.stars == 2 && result.mode == SongData::Normal && RecordOf(*result.song).stars < 3;
    const bool isUnfinished = !result.isFinished && result.mode != SongData::Endless;
    const bool isHint = isFirst && isUnfinished && Counters::SeesFirstResults();
    bestWord->text = isHint             ? "@result_hint"
                     : missesOneStar    ? "@one_star_more"
                     : result.isNewBest ? "@before"
                                        : "@best";
    bestWord->SetActive(isHint || missesOneStar || !isFirst);
    best->SetActive(!isFirst && !missesOneStar);
    best->text =
        Format("{0:#,0}", result.isNewBest ? result.bestBefore : std::max(result.bestBefore, result.score.total));
}

void ResultPage::ShowFavourite() {
    const bool isFavourite = RecordOf(*result.song).isFavourite;
    btnFavourite->colour = Style::Colour(isFavourite ? "gold" : "white");
    btnFavourite->SetActive(result.song->SongId > 0);
}

SongList ResultPage::MoreSongs() { return SongSuggestions::Recommended(); }

/// Call this before `ShowButtons`: on a new day, it also chooses the free songs.
void ResultPage::ShowSonglist() {
    constexpr size_t maxOwnSongs = 3;
    recommendList->Clear();
    for (const auto& song : std::span(nextOwnSongs).first(std::min(nextOwnSongs.size(), maxOwnSongs)))
        recommendList->Add<DIYSongItem>([song](DIYSongItem& row) {
            row.Show(song.title, song.file, song.artist);
            row.btnEnter->onClick = [file = song.file] { SongMaker::Instance().PlayFile(file); };
        });
    for (auto* song : MoreSongs())
        recommendList->Add<UISongItem>([song](UISongItem& card) {
            card.afterLevel = true;
            card.Show(*song);
        });
    recommendList->Add<AllSongsItem>([](auto&) {});
}

Routine ResultPage::ShowResult() {
    co_await Seconds(0.1f + (result.isFinished ? fireworksSeconds : 0));
    for (auto& [number, value] : numbers) {
        number->value = 0;
        Tween::To(*number, number->value, value, countSeconds);
    }
    Messages::ShowExpText();
    if (result.stars == 0) Sounds::Play(SoundNames::failed);
    co_await Seconds(0.2f);
    for (int i = result.stars - result.newStars; i < result.stars; ++i) {
        star[size_t(i)]->lit->Play();
        Sounds::Play(SoundNames::star);
        co_await Seconds(Motion("star").every);
    }
    ShowNewStars(false);
    if (result.isNewBest) {
        newBest->Play();
        Sounds::Play(SoundNames::best);
    }
    if (result.stars == 3) {
        cheer->object().SetActive(true);
        Sounds::Play(SoundNames::cheer);
        co_await Seconds(0.1f);
    }
    co_await Seconds(0.1f);
    FlyDiamonds();
}

/// Opens the window about a new ball or prize card, once players have had time to read the result.
void ResultPage::FinishResult() {
    if (!std::exchange(isComplete, true)) After(secondsToRead, [this] { OpenRewardWindow(); });
}

/// Opens one window about a new ball or a full prize card. If there are more, they wait for the next result. Does
/// nothing while another page is open.
void ResultPage::OpenRewardWindow() {
    if (GameFlowManager::IsLeaving() || WindowRegistry::ActiveWindow().get() != this ||
        std::exchange(hasOpenedRewardWindow, true))
        return;
    const auto show = [](Stored<int>& id, const auto& window) {
        auto* ball = WeaponTable::Instance().Find(id);
        if (!ball) id = 0; // an update may have removed the ball
        return ball && Arrivals::Open(window, ball);
    };
    if (show(foundBall, DiscoverBallWnd::Name()) || show(taskBall, Windows::GetPropsWnd)) return;
    if (StarBall::IsEarned())
        Arrivals::Open(Windows::SketchRateWnd);
    else if (const int prize = PrizeCards::GiveBigPrize())
        Arrivals::Open(Windows::CardRewardWnd, prize);
    else if (PrizeCards::IsFull())
        Arrivals::Open(Windows::CardRewardWnd);
}

void ResultPage::OnActive() {
    RemoveUnplayableSongs();
    if (isComplete) After(0, [this] { OpenRewardWindow(); });
}

/// Shows a new ball to players who are about to leave the page. Returns true if there was one.
bool ResultPage::ShowNewBallFirst() {
    SkipAnimations();
    if (hasOpenedRewardWindow || (foundBall == 0 && taskBall == 0 && !StarBall::IsEarned())) return false;
    OpenRewardWindow();
    return hasOpenedRewardWindow;
}

/// Lets the diamonds of the run fly to their counter, followed by the snowflakes.
void ResultPage::FlyDiamonds() {
    const auto onArrival = [window = Ref(this)] {
        Messages::UpdateResource();
        if (window) window->FlySnowflakes();
    };
    if (result.diamonds == 0) return onArrival();
    FlyingIcons::Instance().Fly(Reward::Diamonds, iconCount, gem->worldPosition(), onArrival);
}

void ResultPage::FlySnowflakes() {
    if (result.snowflakes == 0 || isComplete) return FinishResult();
    FlyingIcons::Instance().Fly(Reward::Snowflakes, iconCount, flake->worldPosition(), [window = Ref(this)] {
        if (!window) return;
        window->snowCount->Show(PlayerAccount::snowflakes);
        window->FinishResult();
    });
}

/// Shows the final state at once, and then the window about a new ball or prize card.
void ResultPage::SkipAnimations() {
    if (std::exchange(isComplete, true)) return;
    animation->Stop();
    FlyingIcons::Instance().Clear();
    for (auto& [number, value] : numbers) {
        Tween::KillAll(*number);
        number->value = value;
    }
    for (int i = 0; i < result.stars; ++i) star[size_t(i)]->lit->SetActive(true);
    newBest->SetActive(result.isNewBest);
    ShowNewStars(true);
    snowCount->Show(PlayerAccount::snowflakes);
    Messages::UpdateResource();
    After(0, [this] { OpenRewardWindow(); }); // a frame later, because the same tap may leave the page
}

void ResultPage::OnClose() {
    if (camera) camera->SetEnabled(true);
    FlyingIcons::Instance().Clear();
    SongPreview::Instance().HandOver();
    AudioManager::Instance().FadeOutMusic();
    HomeMusic::isOn = false;
}

void ResultPage::PlayAgain(SongData::Mode mode) {
    if (GameFlowManager::IsLeaving() || ShowNewBallFirst()) return;
    if (const auto offer = OfferOf(*result.song, true); !offer.isOpen())
        return SongStarter::Play(*this, *result.song, offer, mode);
    if (auto game = GameScene::Instance()) game->ChooseMode(mode);
    EventLog::AddForSong("btn_result_replay", result.song->SongId);
    Counters::AddStartedLevel();
    GameFlowManager::BlockDuring(*this);
    Messages::LevelRePlay(Replay::AsBefore);
    animation->Stop();
    FlyingIcons::Instance().Clear();
    Tween::KillAll(group()); // the page may still be fading in
    if (camera) camera->SetEnabled(true);
    object().ToLast(); // the page fades out on top of the level
    FadeClose(secondsToFade);
}

void ResultPage::OnClickEndless() {
    if (GameFlowManager::IsLeaving()) return;
    if (PlayerAccount::StarTask() == 0) return StarTask::ShowNext();
    EventLog::AddForSong("track_button_play", result.song->SongId, {{"source", "endless"}});
    PlayAgain(SongData::Endless);
}

void ResultPage::OnClickNextLevel() {
    if (GameFlowManager::IsLeaving() || ShowNewBallFirst()) return;
    RemoveUnplayableSongs();
    if (!nextOwnSongs.empty()) return SongMaker::Instance().PlayFirst(nextOwnSongs);
    if (!nextSong) return;
    if (const auto offer = OfferOf(*nextSong, true); !offer.isOpen()) return SongStarter::Play(*this, *nextSong, offer);
    GameFlowManager::EnterGame({.song = nextSong, .from = "next"});
}

void ResultPage::OnBack() {
    if (!ShowNewBallFirst() && GameFlowManager::GoHome()) EventLog::Add("btn_result_back");
}

void ResultPage::OnClickFavourite() {
    if (!isComplete) return SkipAnimations();
    const SongRecord record = RecordOf(*result.song);
    record.isFavourite = !record.isFavourite;
    record.favouriteSince = Calendar::Now();
    ShowFavourite();
}

void ResultPage::OnClickTripleReward() {
    SkipAnimations();
    if (GameFlowManager::IsLeaving()) return;
    EventLog::Add("btn_triple_reward");
    Video::Ask(*this, RewardAdType::DoubleReward, "result",
               {.pay = [run = result] { GiveVideoDiamonds(run); }, .then = [this] { ShowTripled(); }});
}

void ResultPage::ShowTripled() {
    const int gems = VideoDiamonds(result);
    EventLog::Add("btn_triple_reward_success", {{"gems", gems}});
    EventLog::AddForSong(
        "btn_result_triple", result.song->SongId,
        {{"progress", int(result.progress * 100)}, {"accuracy", int(result.score.Accuracy() * 100)}, {"gems", gems}});
    Tween::To(*reward, reward->value, result.diamonds + gems, countSeconds);
    FlyingIcons::Instance().Fly(Reward::Diamonds, 2 * iconCount, btnTriple->object().worldPosition(),
                                [] { Messages::UpdateResource(); });
    btnTriple->SetActive(false);
}
