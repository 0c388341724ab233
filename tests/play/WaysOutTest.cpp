/*
 * Tries pairs of controls in many parts of the game and checks that two quick presses never have
 * more than one effect. For each place, the test brings the player there, lists the controls with
 * All() and keeps those that do something when pressed. It then presses these in pairs through
 * TryOut(), which compares a Ledger from before with one from after. Each trial changes the game,
 * so the place is set up anew every time, and controls are remembered as a Way rather than by
 * pointer.
 */
#include "core/Counters.h"
#include "core/DebugSettings.h"
#include "core/Messages.h"
#include "core/SceneNames.h"
#include "core/Tutorial.h"
#include "core/Windows.h"
#include "data/PlayerAccount.h"
#include "data/SongRecord.h"
#include "dev/QuickStart.h"
#include "engine/input/Input.h"
#include "engine/object/Scenes.h"
#include "engine/store/Store.h"
#include "flow/LoadingWnd.h"
#include "flow/UISongItem.h"
#include "home/MainUIWnd.h"
#include "level_ui/DiscoverBallWnd.h"
#include "level_ui/PrepareWnd.h"
#include "level_ui/ReviveWnd.h"
#include "level_ui/RewardBreakWnd.h"
#include "support/Play.h"

#include <SDL_keycode.h>
#include <map>

using State = Performance::State;

namespace {

/// Identifies a control, so that it can be found again when its window reopens.
struct Way {
    std::string window, name;
    std::vector<size_t> path; ///< child indices from the window down, or empty for the back key

    bool operator==(const Way&) const = default;
};
const Way backKey{"", "the back key", {}};

/// Counts the effects of pressed controls.
struct Ledger {
    int scenes = 0, starts = 0, replays = 0, revives = 0, resumes = 0, results = 0, videos = 0;

    // Each count stands for one thing the game did, so a sum above 1 means that both presses got
    // through.
    int effects() const { return scenes + starts + replays + revives + resumes + results + videos; }
    Ledger operator-(const Ledger& o) const {
        return {scenes - o.scenes,   starts - o.starts,   replays - o.replays, revives - o.revives,
                resumes - o.resumes, results - o.results, videos - o.videos};
    }
    friend std::ostream& operator<<(std::ostream& out, const Ledger& one) {
        return out << fmt::format("scenes {}, starts {}, replays {}, revives {}, resumes {}, results {}, videos {}",
                                  one.scenes, one.starts, one.replays, one.revives, one.resumes, one.results,
                                  one.videos);
    }
};

struct WaysOut : Play {
    WaysOut() {
        // The store has to be open before the values below are set, so that they belong to this
        // test's saves.
        Store::Open(Files::Saves("songroad.db"));
        Counters::prepareWindowsShown = 1; // the guide has been seen
        Tutorial::Skip();
        PrefsStore::SetInt("WelldoneOrNewbiesReward", 7); // the first gifts have been taken
        Counters::revivesOffered = 1;
        PlayerAccount::starTasksDone = 1; // endless runs are unlocked
        QuickStart::Play(1007);
        Performance::StateChanged.Add(UIRoot::Instance(), [this](State now, State before) {
            seen.starts += now == State::Playing && before == State::Waiting;
            // Relies on the order of the enum: states that compare greater than Waiting belong to
            // a run that has already begun.
            seen.replays += now == State::Waiting && before > State::Waiting;
            // Only a way out of Fallen counts as a revival. Continuing from a pause also leads to
            // Resuming, hence the look at the state before.
            seen.revives += now == State::Resuming && before == State::Fallen;
            seen.resumes += now == State::Resuming && before == State::Paused;
        });
        Scenes::OnSceneReplaced().Add(UIRoot::Instance(), [this] { ++seen.scenes; });
    }

    // Results and videos come from the game's own counters, the rest from the listeners. The
    // totals mean nothing by themselves, as TryOut() only uses differences.
    Ledger Now() const {
        Ledger now = seen;
        now.results = Counters::resultsShown;
        now.videos = PlayerAccount::videosRequested;
        return now;
    }

    // take the player to a part of the game

    void Prepare() {
        // Replays the song if it is still loaded, which avoids loading the level for each trial. A
        // press may have led to another song or to the home scene, and then the level has to be
        // started afresh.
        if (game() && game()->level.song->SongId == 1007 && Scenes::IsLoaded("level")) {
            WindowRegistry::CloseAll();
            Messages::LevelRePlay(Replay::AsBefore);
        } else {
            WindowRegistry::CloseAll();
            QuickStart::Play(1007);
        }
        ASSERT_TRUE(WaitUntil([] { return PrepareWnd::Instance() && !LoadingWnd::Instance(); }, 8)) << log;
    }
    void Run() {
        Prepare();
        PrepareWnd::Instance()->Close();
        DebugSettings::steersItself = true; // there is no player to steer in this test
        Messages::LevelStart();
    }
    void Fall() {
        // Filled up for each trial, so that a revival can be paid for with coins.
        PlayerAccount::reviveCoins = 3;
        Run();
        Messages::LevelGameMiss();
        ASSERT_TRUE(WaitUntil([] { return bool(ReviveWnd::Instance()); }, 5)) << log;
    }
    // Ends the run right after its start, so the diamonds set here are all it has to offer. A ball
    // of 0 means that none was found.
    void End(int ball = 0) {
        Run();
        Relock();
        game()->run.score.diamonds = 7;
        game()->run.score.foundBall = ball;
        game()->EndRun();
    }
    void Home() {
        Relock();
        Scenes::Load(SceneNames::home);
        // The window of an earlier visit could satisfy the wait below at once, so the game gets a
        // step to act on the load first.
        Step();
        ASSERT_TRUE(WaitUntil([] { return bool(MainUIWnd::Instance()); }, 5)) << log;
    }
    // Makes purchases possible again: there are plenty of diamonds, every listed song but 1007 is
    // locked, and no song counts as bought, so Spent() starts from 0.
    static void Relock() {
        PlayerAccount::diamonds = 5000;
        for (auto* song : SongTable::Instance().Listed()) {
            if (song->SongId != 1007) song->SetUnlocked(false);
            RecordOf(*song).wasBought = false;
        }
    }
    // Adds up the prices of bought songs. Diamonds plus this sum stay constant through a purchase:
    // 5000 + 0 becomes 4500 + 500 for a song that costs 500.
    static int Spent() {
        int all = 0;
        for (auto* song : SongTable::Instance().Listed()) all += RecordOf(*song).wasBought ? song->UnlockNumber(0) : 0;
        return all;
    }

    // controls the player can press

    static std::vector<Way> All() {
        std::vector<Way> all{backKey};
        std::map<std::string, Ref<UISongItem>> cards; // one card of each kind is enough
        for (auto& one : Reachable()) {
            if (auto card = one->object().Above<UISongItem>()) {
                const auto kind = card->btnPlay->isShown()     ? "play"
                                  : card->btnUnlock->isShown() ? card->btnUnlock->icon
                                                               : "";
                // Within a card, only the card itself and its preview button are taken. The map
                // keeps the first card of each kind, and controls of any later card of that kind
                // are skipped.
                const bool isWay = one->object().Get<UISongItem>() || one->object().name == "btnPreview";
                if (!isWay || cards.try_emplace(kind, card).first->second != card) continue;
            }
            Way way{{}, one->object().name, {}};
            Ref<SceneObject> object = &one->object();
            // Climbs from the control to the window, which is a direct child of "safe", and puts
            // each index in front, so the path reads from the top down. A control outside "safe"
            // would make this loop run past the root.
            for (; object->parent()->name != "safe"; object = object->parent())
                way.path.insert(way.path.begin(), object->index());
            way.window = object->name;
            if (std::ranges::find(all, way) == all.end()) all.push_back(way);
        }
        return all;
    }
    static std::optional<vec2> PlaceOf(const Way& way) {
        if (way == backKey) return {};
        auto object = UIRoot::Instance().object().Find(way.window);
        // The window may have reopened with fewer children, so every index is checked, and the
        // object stays null once a step fails.
        for (size_t child : way.path) object = object && child < object->childCount() ? object->Child(child) : nullptr;
        if (!object || !object->isShown()) return {};
        return Canvas::ToPixels(Rect::Of(*object)->inCanvas().middle());
    }
    /// Presses one control and then another, `apart` seconds later.
    void Take(const Way& one, const Way& other, float apart) {
        // Both places are looked up before the first press, as that press may close the window
        // that holds the other control.
        const std::optional<vec2> places[] = {PlaceOf(one), PlaceOf(other)};
        const auto touch = [&](int finger, bool isDown) {
            if (auto place = places[finger])
                Input::Feed({.kind = isDown ? InputEvent::Press : InputEvent::Release,
                             .finger = finger + 1,
                             .position = *place});
            else
                Input::Feed({.kind = isDown ? InputEvent::KeyDown : InputEvent::KeyUp, .key = SDLK_ESCAPE});
        };
        // With no time apart, both presses arrive in the same step and are released after it.
        // Otherwise the first finger is lifted before the second one goes down.
        touch(0, true);
        if (apart > 0) {
            Step();
            touch(0, false);
            Wait(apart);
        }
        touch(1, true);
        Step();
        if (apart == 0) touch(0, false);
        touch(1, false);
        Step();
    }

    /// Returns true if the game reacts to a finger.
    static bool Answers() { return (game() && performance()->IsPlaying()) || !Reachable().empty(); }

    /// Presses both controls and returns how many effects that had.
    int TryOut(const std::string& what, const Way& one, const Way& other, float apart) {
        // Messages from setting up the place are dropped, so the check for errors only covers the
        // presses.
        log.clear();
        const Ledger then = Now();
        const int diamonds = PlayerAccount::diamonds, coins = PlayerAccount::reviveCoins, spent = Spent();
        Take(one, other, apart);
        Wait(0.9f);
        const Ledger happened = Now() - then;
        EXPECT_LE(happened.effects(), 1) << what << ": " << happened;
        // A coin may only go when a revival happened, so two presses can't cost two coins.
        EXPECT_LE(coins - PlayerAccount::reviveCoins, happened.revives) << what;
        EXPECT_EQ(diamonds + spent, PlayerAccount::diamonds + Spent()) << what; // a run of one second pays nothing
        if (happened.videos == 1) {
            EXPECT_TRUE(WaitUntil([] { return !RewardBreakWnd::Instance(); }, 6)) << what;
            Wait(0.5f);
            const Ledger paid = Now() - then;
            // A video is only a promise at first. Once it has ended, it must have led to exactly
            // one thing: another scene, a revival, or the 21 diamonds that belong to the 7 that
            // End() puts into the run.
            EXPECT_EQ(1, paid.scenes + paid.revives + (PlayerAccount::diamonds == diamonds + 21))
                << what << ": " << paid;
        }
        EXPECT_TRUE(WaitUntil(&Answers, 8)) << what;
        EXPECT_FALSE(WasLogged("error:") || WasLogged("warning:")) << what << "\n" << log;
        return happened.effects();
    }

    Ledger seen;
};

TEST_F(WaysOut, OnlyOneOfTwoPressedButtonsCounts) {
    const struct {
        const char* name;
        std::function<void()> go;
    } places[] = {
        {"prepare", [this] { Prepare(); }},
        {"sensitivity", [this] { Prepare(), WindowRegistry::Open("SensitiveWnd"); }},
        {"guide", [this] { Prepare(), WindowRegistry::Open("GuideWnd"); }},
        {"run", [this] { Run(); }},
        {"pause", [this] { Run(), Messages::LevelPause(); }},
        {"revive", [this] { Fall(); }},
        {"video", [this] { Fall(), Wait(0.5f), Tap(*ReviveWnd::Instance()->btnContinue); }},
        {"result", [this] { End(); }},
        {"found ball", [this] { End(4029), WaitUntil([] { return bool(DiscoverBallWnd::Instance()); }, 5); }},
        {"home", [this] { Home(); }},
        {"loading",
         [this] {
             Home();
             Windows::ShowLoading(true);
             LoadingWnd::Instance()->ShowHomeButton();
         }},
        {"calibration", [this] { Home(), WindowRegistry::Open("AdjustDelayWnd"); }},
    };
    // seconds until the first press: the window is still opening, counting up, or finished
    constexpr float moments[] = {0.05f, 0.4f, 1.5f};
    for (auto& [place, go] : places) {
        const auto tryOut = [&](const Way& one, const Way& other, size_t variant) {
            // The variant picks the moment by its remainder of 3 and the gap by being even or odd.
            // Variant 4, for example, waits 0.4 seconds and presses both at once.
            const float moment = moments[variant % 3], apart = variant % 2 == 0 ? 0 : 0.1f;
            go();
            Wait(moment);
            return TryOut(
                fmt::format("{}: {} and {}, {} s apart, after {} s", place, one.name, other.name, apart, moment), one,
                other, apart);
        };
        go();
        Wait(2);
        std::vector<Way> out;
        for (auto& way : All())
            if (tryOut(way, way, 5) > 0) out.push_back(way);
        for (size_t i = 0; i < out.size(); ++i)
            for (size_t j = 0; j < i; ++j) {
                // Each pair is tried once, with an order and a variant that change from pair to
                // pair, instead of in all combinations. For i = 2 and j = 1 the sum is odd, so
                // control 2 goes first, with variant 2 + 2 × 1 = 4.
                const bool isReversed = (i + j) % 2 == 1;
                const size_t variant = i + 2 * j;
                const int taken = tryOut(out[isReversed ? i : j], out[isReversed ? j : i], variant);
                // A remainder of 2 means the longest wait. The window is ready by then, so one
                // press must count, while a window that is still opening may ignore both.
                if (variant % 3 == 2) EXPECT_EQ(1, taken) << place << ": " << out[i].name << " and " << out[j].name;
            }
    }
}

} // namespace
