/*
 * Plays menu music through two players that swap roles, so that one fades out while the other
 * fades in. PlayMusic only notes the request, and StartLoaded carries it out once the file is
 * loaded, at once or from OnFrame. OnFrame moves each player's strength towards its target and
 * sets the volume.
 */
#include "music/AudioManager.h"

#include "core/Settings.h"
#include "engine/base/Log.h"
#include "engine/time/Time.h"
#include "music/SongFiles.h"

namespace {

/// Returns the volume of the music in the menus. While music is switched off, only previews can be heard.
float MusicVolume() {
    const bool isPreview = AudioManager::Instance().previewId != -1;
    return Settings::isMusicOn || isPreview ? *Settings::musicVolume : 0;
}

} // namespace

void AudioManager::PlayMusic(std::string_view name, bool loops, double startTime, float fadeSeconds) {
    // Replaces a load that is still waiting, so the latest request wins.
    loading = SongFiles::LoadSound(name);
    isLooping = loops;
    startSeconds = startTime;
    fadeInSeconds = fadeSeconds;
    if (loading->isDone) StartLoaded();
}

void AudioManager::StartLoaded() {
    auto song = std::exchange(loading, nullptr);
    if (!song->clip) return Log::Warning("No music: {}", song->error);
    // A song that the current player already holds keeps its strength, so it jumps without dipping
    // in volume.
    if (currentPlayer().source.clip != song->clip) {
        const bool isSilent = !currentPlayer().source.isPlaying;
        if (isSilent || !currentPlayer().isFadingIn()) { // a song that is still fading in is replaced at once
            if (!isSilent) {
                // The old song fades out over its own `fadeSeconds`, since the new time goes to
                // the other player.
                currentPlayer().target = 0;
                current = 1 - current;
            }
            currentPlayer().strength = 0;
            currentPlayer().startsSlowly = isSilent;
        }
        currentPlayer().source.clip = song->clip;
    }
    currentPlayer().target = 1;
    currentPlayer().fadeSeconds = fadeInSeconds;
    currentPlayer().source.loops = isLooping;
    currentPlayer().source.Play(startSeconds);
}

void AudioManager::Follow(const Ref<Component>& owner, const Source& source) {
    sourceOwner = owner;
    levelSource = &source;
}

void AudioManager::StopMusic() {
    // Without this, a song that is still loading would start after the stop.
    loading = nullptr;
    for (auto& player : players) player.source.Stop();
}

void AudioManager::FadeOutMusic(float seconds) {
    loading = nullptr;
    currentPlayer().target = 0;
    currentPlayer().fadeSeconds = seconds;
}

void AudioManager::OnFrame() {
    if (loading && loading->isDone) StartLoaded();
    for (auto& player : players) {
        float step = Time::realDelta / player.fadeSeconds;
        // In a fade of 0.5 seconds, a frame of 0.02 seconds moves the strength by 0.04. The clamp
        // keeps it from overshooting the target.
        player.strength += std::clamp(player.target - player.strength, -step, step);
        if (player.strength == 1) player.startsSlowly = false;
        player.source.volume = player.volume() * MusicVolume();
        // A song that is just starting also has strength 0, but its target of 1 keeps it playing.
        if (player.strength == 0 && player.target == 0) player.source.Stop();
    }
}
