/*
 * Runs the one song preview as a small state machine that OnFrame drives: fetch the file, load the
 * sound, then repeat a part of it. Those who show the song must call Watch each frame, or the
 * preview ends by itself. End hands the music back to the home screen, while Stop leaves it silent
 * for the next one to use.
 */
#include "home/TryPlaySong.h"

#include "engine/time/Time.h"
#include "music/AudioManager.h"
#include "music/HomeMusic.h"
#include "music/SongFiles.h"
#include "services/EventLog.h"
#include "ui/HintBoxWnd.h"

namespace {

constexpr float usualLength = 10, fadeSeconds = 1;
constexpr float lostAfter = 0.25f; ///< lists hide their cards for a moment while they refill

} // namespace

void TryPlaySong::Play(const SongData& song) {
    Stop();
    songId = song.SongId;
    mClipName = song.File;
    mStartTime = song.TryStart;
    // A part from 30 to 45 lasts 15 seconds. If the end isn't after the start, the usual 10
    // seconds are used.
    mLength = song.TryEnd > song.TryStart ? song.TryEnd - song.TryStart : usualLength;
    state = State::Loading;
    unseen = 0;
    coming = SongFiles::Fetch(song);
    load = nullptr;
    OnFrame();
}

void TryPlaySong::Press(const SongData& song) {
    // Another song counts as idle here, so pressing it switches the preview directly, without End
    // starting the home music in between.
    const bool begins = StateOf(song) == State::Idle;
    EventLog::AddForSong(begins ? "btn_listen" : "btn_listen_stop", song.SongId);
    begins ? Play(song) : End();
}

TryPlaySong::State TryPlaySong::Watch(const SongData& song) {
    if (song.SongId == songId) unseen = 0;
    return StateOf(song);
}

void TryPlaySong::End() {
    if (state == State::Idle) return;
    Stop();
    HomeMusic::Play();
}

void TryPlaySong::Stop() {
    state = State::Idle;
    load = nullptr;
    AudioManager::Instance().previewId = -1;
}

float TryPlaySong::share() const {
    if (state == State::Loading) return load ? load->progress() : 0;
    return state == State::Playing ? std::min(mElapsed / mLength, 1.0f) : 0;
}

void TryPlaySong::OnFrame() {
    if (state != State::Idle && (unseen += Time::delta) > lostAfter) return End();
    // The sound is only read once the fetch is no longer running.
    if (state == State::Loading && !load && !coming) load = SongFiles::LoadSound(mClipName);
    if (state == State::Loading && load && load->isDone) {
        const auto loaded = std::exchange(load, nullptr);
        if (!loaded->clip) {
            state = State::Idle;
            HintBoxWnd::Show("@preview_failed");
            return;
        }
        state = State::Playing;
        // A clip of 180 seconds then starts at 60.
        if (mStartTime == 0) mStartTime = float(loaded->clip->seconds) / 3; // the table of songs names no part
        AudioManager::Instance().previewId = songId;
        HomeMusic::isOn = false;
        Begin();
    }
    if (state != State::Playing) return;
    mElapsed += Time::delta;
    // A part of 10 seconds fades once 9 have passed and starts over after 10. The flag keeps the
    // fade from being asked for again in every frame of that last second.
    if (!fades && mElapsed > mLength - fadeSeconds) {
        fades = true;
        AudioManager::Instance().FadeOutMusic(fadeSeconds);
    }
    if (mElapsed > mLength) Begin();
}

void TryPlaySong::Begin() {
    mElapsed = 0;
    fades = false;
    AudioManager::Instance().PlayMusic(mClipName, false, mStartTime, fadeSeconds);
}
