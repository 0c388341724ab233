#include "music/AudioManager.h"

#include "core/Settings.h"
#include "engine/base/Log.h"
#include "engine/time/Time.h"
#include "music/SongFiles.h"

namespace {

/// Returns the volume of all music. While music is switched off, only previews can be heard.
float MusicStrength() {
    const bool isPreview = AudioManager::Instance().mAuditionId != -1;
    return Settings::musicOn || isPreview ? *Settings::musicVolume : 0;
}

} // namespace

void AudioManager::PlayMusic(std::string_view name, bool loop, double startTime, float fadeSeconds) {
    awaited = SongFiles::LoadSound(name);
    loops = loop;
    from = startTime;
    rises = fadeSeconds;
    if (awaited->isDone) Begin();
}

void AudioManager::Begin() {
    auto song = std::exchange(awaited, nullptr);
    if (!song->clip) return Log::Warning("No music: {}", song->error);
    if (now().source.clip != song->clip) {
        const bool silent = !now().source.playing;
        if (silent || !now().rises()) { // a song that has only just begun is replaced without a fade
            if (!silent) now().aim = 0, current = 1 - current;
            now().strength = 0;
            now().softly = silent;
        }
        now().source.clip = song->clip;
    }
    now().aim = 1;
    now().fadeSeconds = rises;
    now().source.loop = loops;
    now().source.Play(from);
}

void AudioManager::Lend(const Ref<Component>& owner, const Source& source) {
    lender = owner;
    lent = &source;
}

void AudioManager::StopMusic() {
    awaited = nullptr;
    for (auto& deck : decks) deck.source.Stop();
}

void AudioManager::FadeOutMusic(float seconds) {
    awaited = nullptr;
    now().aim = 0;
    now().fadeSeconds = seconds;
}

void AudioManager::OnFrame() {
    if (awaited && awaited->isDone) Begin();
    for (auto& deck : decks) {
        float step = Time::realDelta / deck.fadeSeconds;
        deck.strength += std::clamp(deck.aim - deck.strength, -step, step);
        if (deck.strength == 1) deck.softly = false;
        deck.source.volume = deck.volume() * MusicStrength();
        if (deck.strength == 0 && deck.aim == 0) deck.source.Stop();
    }
}
