/*
 * Lets a test play levels with a simulated sound card, input fed by hand and time that passes
 * frame by frame. `OpenLevel` builds a fresh game around one level and adds an autopilot; `Tap`,
 * `TurnWheelOn` and `WaitUntil` then drive it through `Step`. The fake window keeper and the test
 * share the set `windows`: the keeper writes the names, the test reads them. `ExpectInTime`
 * compares the last sound output with the song itself.
 */
#include "support/Play.h"

#include "core/Settings.h"
#include "core/Windows.h"
#include "dev/QuickStart.h"
#include "engine/input/Input.h"
#include "engine/object/Hooks.h"
#include "engine/sound/Sound.h"
#include "engine/store/Store.h"
#include "music/SongFiles.h"

namespace {

// Holds only a reference to the set, which belongs to the test.
struct FakeWindows final : Windows::Keeper {
    explicit FakeWindows(std::set<std::string, std::less<>>& open) : open(open) {}
    // Reports success without calling the function that would show the window.
    bool Open(std::string_view name, Function<void()>) override {
        open.emplace(name);
        return true;
    }
    void Close(std::string_view name) override { open.erase(std::string(name)); }
    void CloseAll(std::initializer_list<std::string_view>) override { open.clear(); }
    std::set<std::string, std::less<>>& open;
};

} // namespace

Play::Play() {
    Sound::Start(Sound::Card::Simulated);
    // This is static and would carry over to later tests. The destructor of `StartedGame`, which
    // runs after the one of `Play`, turns it off again.
    Loop::waitsForJobs = true;
}

Play::~Play() {
    Loop::Reset();
    Sound::Stop();
}

void Play::PretendWindows() { Windows::Use(std::make_unique<FakeWindows>(windows)); }

void Play::OpenLevel(int song, SongData::Mode mode) {
    Store::Flush();
    Loop::Reset();
    log.clear();
    windows.clear();
    Store::Open(Files::Saves("songroad.db"));
    Calendar::Set(ordinaryDay);
    QuickStart::Play(song, mode);
    PretendWindows();
    auto object = SceneObject::New("pilot");
    object->SurviveSceneChanges();
    pilot = &object->Add<Autopilot>();
    // The fake keeper is in place by now, so the level's request for this window only adds its
    // name to `windows`. Seeing the name means that the level is ready to start.
    ASSERT_TRUE(WaitUntil([this] { return windows.contains("PrepareWnd"); }, 5)) << log;
}

void Play::Tap(const Control& control) {
    // Controls are measured in canvas units, but input arrives in pixels.
    const vec2 place = Canvas::ToPixels(control.rect().inCanvas().middle());
    for (auto kind : {InputEvent::Press, InputEvent::Release})
        Input::Feed({.kind = kind, .finger = 1, .position = place});
    Wait(0.1f);
}

void Play::TurnWheelOn(const Control& control) {
    // The hover tells the game where the mouse is, because the `position` of the wheel event holds
    // the turn, not a place.
    Input::Feed({.kind = InputEvent::Hover, .position = Canvas::ToPixels(control.rect().inCanvas().middle())});
    Input::Feed({.kind = InputEvent::Wheel, .position = {0, -1}});
    Wait(0.5f);
}

std::vector<Ref<Control>> Play::Reachable() {
    std::vector<Ref<Control>> all;
    for (auto& one : UIRoot::Instance().object().AllBelow<Control>()) {
        if (!one->Takes(Pointer::Click) && !one->Takes(Pointer::Press)) continue;
        // Something else may cover the control. The object that is hit can also be a child, such
        // as a label on a button, so walk up its parents; reaching the root without meeting the
        // control means that it is covered.
        auto hit = Canvas::Hit(one->rect().inCanvas().middle());
        while (hit && hit != &one->object()) hit = hit->parent();
        if (hit) all.push_back(one);
    }
    return all;
}

bool Play::WaitUntil(const std::function<bool()>& condition, float seconds) {
    for (int frame = 0; frame < int(seconds * 60); ++frame) {
        if (condition()) return true;
        Step();
    }
    // Checks once more after the last frame. With 5 seconds, that is up to 300 frames and 301
    // checks, and with 0 seconds still one check.
    return condition();
}

void Play::Minimise() {
    Hooks::Pause(true);
    Sound::Pause(true);
    Hooks::Pause(false);
    Sound::Pause(false);
}

void Play::ExpectInTime(const std::string& when) {
    const auto clip = SongFiles::LoadSound(game()->level.song->File)->clip;
    const auto heard = Sound::LastOutput();
    // The output holds two samples per frame, left and right. `reach` is a fiftieth of a second,
    // so shifts of up to 20 ms either way are tried.
    const int frames = int(heard.size() / 2), reach = clip->rate / 50;
    const double speed = performance()->clock.speed;
    const double end = performance()->clock.seconds - Settings::musicDelay / 1000.0;
    // `end` is the place in the song where the output stops. Going back by its length, scaled by
    // the speed, gives the place where it starts, counted in the clip's own samples.
    const auto from = int64_t((end - frames * speed / Sound::rate) * clip->rate);
    std::vector<float> song(size_t(2 * (int(frames * speed) + 2 * reach + 2)));
    clip->Read(from - reach, int(song.size() / 2), song.data());

    // find out by how many samples the song has to be shifted to match what was heard
    float loudest = 0, smallest = 1e9f;
    int bestShift = 0;
    for (int shift = -reach; shift <= reach; ++shift) {
        float difference = 0;
        // Every seventh frame of the left channel is enough to compare. Adding `reach` keeps the
        // index from going below 0 at the smallest shift.
        for (int i = 0; i < frames; i += 7)
            difference += std::abs(heard[size_t(2 * i)] - song[size_t(2 * (int(i * speed) + reach + shift))]);
        // Has to come before `smallest` is updated, or no shift would ever count as better.
        if (difference < smallest) bestShift = shift;
        smallest = std::min(smallest, difference);
    }
    // Silence has no meaningful best shift, so make sure that something was heard.
    for (float sample : heard) loudest = std::max(loudest, std::abs(sample));
    EXPECT_GT(loudest, 0.001f) << when << ": silence at " << end;
    EXPECT_LT(std::abs(bestShift), clip->rate / 200) << when << ": the music is out of time at " << end;
    EXPECT_LT(std::abs(performance()->clockError()), 0.005) << when;
}
