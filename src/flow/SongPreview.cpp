/*
 * Loads the sound of a song and repeats an excerpt of it. `Play` starts the download, and
 * `OnFrame` then moves from step to step: it loads the file, starts the music and restarts it
 * after each pass. The time in `unseenSeconds` grows with each of these frames, so the preview
 * ends by itself unless `KeepPlaying` keeps resetting it.
 */
#include "flow/SongPreview.h"

#include "engine/time/Time.h"
#include "music/AudioManager.h"
#include "music/HomeMusic.h"
#include "music/SongFiles.h"
#include "services/EventLog.h"
#include "ui/HintBoxWnd.h"

namespace {

constexpr float defaultSeconds = 10, fadeSeconds = 1;
constexpr float maxUnseenSeconds = 0.25f; ///< not 0, because lists hide their cards for a moment while they refill

} // namespace

void SongPreview::Play(const SongData& song) {
    HandOver();
    songId = song.SongId;
    file = song.File;
    hasStart = song.TryStart > 0 || song.TryEnd > 0;
    startSeconds = song.TryStart;
    // A start of 30 and an end of 45 give 15 seconds. Without an end after the start, the excerpt
    // lasts 10.
    lengthSeconds = song.TryEnd > song.TryStart ? song.TryEnd - song.TryStart : defaultSeconds;
    state = State::Loading;
    unseenSeconds = 0;
    download = SongFiles::Fetch(song);
    load = nullptr;
    OnFrame();
}

void SongPreview::Press(const SongData& song) {
    // A preview that is still loading isn't idle either, so a second press cancels it.
    const bool isStart = StateOf(song) == State::Idle;
    EventLog::AddForSong(isStart ? "btn_listen" : "btn_listen_stop", song.SongId);
    isStart ? Play(song) : End();
}

SongPreview::State SongPreview::KeepPlaying(const SongData& song) {
    if (song.SongId == songId) unseenSeconds = 0;
    return StateOf(song);
}

void SongPreview::End() {
    // Without this return, ending a preview that never began could start the home music.
    if (state == State::Idle) return;
    HandOver();
    if (!HomeMusic::isOn) HomeMusic::Play();
}

void SongPreview::HandOver() {
    state = State::Idle;
    download->Stop();
    load = nullptr;
    AudioManager::Instance().previewId = -1;
}

float SongPreview::progress() const {
    if (state == State::Loading) return load ? load->progress() : 0;
    return state == State::Playing ? std::min(elapsedSeconds / lengthSeconds, 1.0f) : 0;
}

void SongPreview::OnFrame() {
    if (state != State::Idle && (unseenSeconds += Time::delta) > maxUnseenSeconds) return End();
    if (state == State::Loading && !load && !download) load = SongFiles::LoadSound(file);
    if (state == State::Loading && load && load->isDone) {
        const auto loaded = std::exchange(load, nullptr);
        if (!loaded->clip) {
            End();
            return HintBoxWnd::Show("@preview_failed");
        }
        state = State::Playing;
        // if the table of songs doesn't say where to start, skip a third of the song
        if (!hasStart) startSeconds = float(loaded->clip->seconds) / 3;
        AudioManager::Instance().previewId = songId;
        // Lets `End` know that it has to start the home music again.
        HomeMusic::isOn = false;
        Restart();
    }
    if (state != State::Playing) return;
    elapsedSeconds += Time::delta;
    // An excerpt of 15 seconds starts to fade after 14 and begins again after 15. `isFading` keeps
    // the frames in between from starting the fade anew.
    if (!isFading && elapsedSeconds > lengthSeconds - fadeSeconds) {
        isFading = true;
        AudioManager::Instance().FadeOutMusic(fadeSeconds);
    }
    if (elapsedSeconds > lengthSeconds) Restart();
}

void SongPreview::Restart() {
    elapsedSeconds = 0;
    isFading = false;
    AudioManager::Instance().PlayMusic(file, false, startSeconds, fadeSeconds);
}
